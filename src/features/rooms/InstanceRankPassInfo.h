#pragma once
#include "engine/scene/Component.h"

// A floor of the ranked tower: how fast it was passed, what it gives.
class InstanceRankPassInfo : public Component {
 public:
  enum class ShowState : int32 { Normal, FastPassInfo, RewardShow, SelfPassInfoShow };
  void InitRankId(int32 id) { NOT_SHOWN; }
  void SetShowState(ShowState state) { NOT_SHOWN; }
};
