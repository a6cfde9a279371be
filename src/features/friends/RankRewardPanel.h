#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

// What each place in the turntable's ranking brings, and where the player stands.
class RankRewardPanel final : public Component {
 public:
  void Init(const std::vector<Shared<Proto::CS::TLRankReward>>& rankList,
            Shared<Proto::CS::TurntableLotteryRankInfo> myRank) {
    NOT_SHOWN;
  }
  void InitMyRankInfo(Shared<Proto::CS::TurntableLotteryRankInfo> myRank) { NOT_SHOWN; }
};
