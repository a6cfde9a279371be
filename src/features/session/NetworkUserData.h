#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

// What everybody in a relay room knows of one member. Each client fills it from the member's role record.
class NetworkUserData final : public Component {
 public:
  int32 RoleId = 0;  // job
  std::string UserName;
  int32 UserLevel = 0;
  int32 UserTopLevel = 0;
  int32 JobId = 0;  // skill type within the job
  uint64 UID = 0;
  int32 Camp = 0;
  int32 DifficultyMode = 0;
  int32 FightForce = 0;
  int32 DisconnectType = 0;  // 1: the host has left in the middle of a fight, 2: a guest has
  Shared<Proto::CS::OtherRoleInfoRes> mOtherRoleInfoRes;  // the whole record; absent until it has come
};
