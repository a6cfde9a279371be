#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

// The lottery with its two wheels, as the server has told it. The second turns when the first is empty.
class TurntableLotteryInfoManager {
 public:
  struct Token {
    int32 id = 0, price = 0;
  };
  struct SoulCore {
    int32 count = 0;
    Ptr<Data::Soulcore> row;
  };
  Shared<Proto::CS::ResShopTurntableLotteryInfo> info;

  void HandleTurntableLotteryInfoRes(Shared<Proto::CS::ResShopTurntableLotteryInfo> res) { info = res; }
  void HandleTurntableLotteryDrawRes(Shared<Proto::CS::ResShopTurntableLotteryDraw> res);

  bool IsActive() const;
  int32 GetCurrentStep() const;  // 1 or 2; 0 before the server has told anything
  // The great soul cores of the last draw, by prize: screens show them one by one and take them away.
  Map<int32, SoulCore>& DrawSoulCoreDic() { return drawSoulCoreDic; }

  // ---- Of a step; another one than 1 and 2 has nothing
  Shared<Proto::CS::TurntableStepInfo> GetStepInfo(int32 step) const;
  int32 GetTokenId(int32 step) const;
  int32 GetDrawTimes(int32 step) const;
  std::string GetRuleDes(int32 step) const;
  int32 GetRemainLotteryCount(int32 step) const;  // draws; prizes without an end count for ten
  int32 GetFinalSoulCoreId(int32 step) const;     // the item that the wheel is about
  Token OneToken(int32 step) const;               // what a draw costs, and ten
  Token TenToken(int32 step) const;

  // ---- Only while it is active
  int32 StepOneTokenId() const { return GetTokenId(1); }
  int32 StepTwoTokenId() const { return GetTokenId(2); }
  int32 ActivityId() const;
  std::vector<Shared<Proto::CS::TurntableLotteryRankInfo>> RankList() const;
  std::vector<Shared<Proto::CS::TLRankReward>> RankRewardList() const;
  Shared<Proto::CS::TurntableLotteryRankInfo> MyRank() const;  // absent: the player has no place
  std::pair<int64, int64> ActivityDate() const;                // s
  int64 GetRemainSecond() const;

 private:
  void UpdateDrawSoulCoreDic(int32 step, const std::vector<int32>& idList);
  Map<int32, SoulCore> drawSoulCoreDic;
};
