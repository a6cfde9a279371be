#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

// A large event that comes with a version: it has a screen of its own.
class VersionActivityManager {
 public:
  void Init(Shared<Proto::CS::VersionActivityRes> reply);
  bool bVersionActivityActive() const;  // it runs now
  void UpdateInvadeScore(int32 zhixu, int32 hunluan, int32 tianming);

 private:
  Shared<Proto::CS::VersionActivityRes> info_;
  int32 scores_[3] = {1, 1, 1};  // of the three camps
};
