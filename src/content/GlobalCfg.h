#pragma once
#include <string>

#include "core/Digest.h"
#include "lang/Text.h"

// Bundles are stored under digests of their names.
class ABNameHash {
 public:
  static inline bool EnableABName2Hash = true;
  static std::string StoredName(std::string_view name) {
    return EnableABName2Hash ? Md5Text(Lower(name)) : Lower(name);
  }
};

// Files that start-up looks for among the bundles.
namespace GlobalCfg {
inline constexpr const char* DATA = "data.bundle3d";                      // tables and XML
inline constexpr const char* HASH = "ab_hash.cfg";                        // bundles and their stored names
inline constexpr const char* PERSIST_ENCRYPT = "persist_encrypt_ab.cfg";  // which bundles stand behind a prefix
inline std::string DATA_ABNAME() { return ABNameHash::StoredName(DATA); }
inline std::string HASH_ABNAME() { return Md5Text(HASH); }
inline std::string PERSIST_ENCRYPT_ABNAME() { return Md5Text(PERSIST_ENCRYPT); }
inline constexpr const char* PlatformLst[] = {"Android", "Windows", "iOS"};
}  // namespace GlobalCfg
