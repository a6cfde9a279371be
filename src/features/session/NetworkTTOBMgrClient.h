#pragma once
#include "Forward.h"
#include "features/session/RelaySceneClient.h"
#include "lang/Map.h"

struct WarriorTrialBuffVo;

// The trial of the brave, played together.
class NetworkTTOBMgrClient final : public RelaySceneClient {
 public:
  // A run as the host has it, and what each has bought.
  void SetTrialOrder(int32 order) { NOT_BUILT; }
  void ShareTrial(::Shared<Proto::CS::EnterWarriorRes> state) { NOT_BUILT; }
  void ShareTrialBuffs(const Map<int32, ::Shared<WarriorTrialBuffVo>>& buffs) { NOT_BUILT; }
};
