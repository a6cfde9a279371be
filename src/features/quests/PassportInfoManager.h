#pragma once
#include <utility>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

class NewQuestInfo;

// The role's season: its level, rewards and quests.
class PassportInfoManager {
 public:
  void HandlePassportInfoGetRes(Shared<Proto::CS::ResPassportInfo> reply);
  bool IsInActivity() const;  // a season runs
  bool IsBuy() const { NOT_BUILT; }
  int32 MaxLevel() const { NOT_BUILT; }
  int32 CurrentLevel() const { NOT_BUILT; }
  std::pair<int32, int32> ExpBuyPrice() const { NOT_BUILT; }  // currency item, amount
  bool IsHaveRepeatReward() const { NOT_BUILT; }
  Map<int32, Shared<Proto::CS::PassportLevelReward>> LevelRewardDic() const { NOT_BUILT; }  // by level
  Shared<NewQuestInfo> GetCurrentPassportQuest() const {                                    // to be done next
    NOT_SHOWN;
    return nullptr;
  }
  std::vector<Shared<NewQuestInfo>> GetPassportQuestListByType(Proto::Com::QuestType type) const { NOT_BUILT; }

 private:
  Shared<Proto::CS::ResPassportInfo> info_;
};
