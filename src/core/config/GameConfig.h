#pragma once
#include <string>

#include "lang/Types.h"

namespace GameConfig {
inline constexpr int32 MaxPower = 300;
inline constexpr int32 HAttackPowerUse[] = {100, 100, 100};
}  // namespace GameConfig

// Where a configuration lies on this machine, and what the program came with.
class LocalFilePath {
 public:
  virtual ~LocalFilePath() = default;
  virtual std::string GetLocalConfigFilePath() = 0;
  virtual std::string GetConfigFromResource() = 0;
};

namespace GameConfigRepository {
std::string LoadBytes(LocalFilePath& localFilePath);  // the local file if there is one, even an empty one
}
