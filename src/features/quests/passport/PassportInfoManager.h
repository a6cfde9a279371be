#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

class NewQuestInfo;

Ptr<Data::FashionInfo> FashionOf(int32 item);  // that this reward can be worn as; absent for others

// The role's season: its level, rewards and quests. Level -1 stands for all above the highest one.
class PassportInfoManager {
 public:
  using Quests = std::vector<Shared<NewQuestInfo>>;
  using LevelRewards = Map<int32, Shared<Proto::CS::PassportLevelReward>>;
  static constexpr int32 PayListId = 1;  // this group of challenges is only for owners of an edition

  PassportInfoManager();

  void HandlePassportInfoGetRes(Shared<Proto::CS::ResPassportInfo> reply);
  void HandlePassportBuyRes(Shared<Proto::CS::ResPassportHighBuy> reply);
  void HandlePassportBuyExpRes(Shared<Proto::CS::ResPassportBuyExp> reply);
  void HandlePassportOneRewardGetRes(Shared<Proto::CS::ResPassportOneRewardGet> reply);
  void HandlePassportAllRewardGetRes(Shared<Proto::CS::ResPassportAllRewardGet> reply);
  void HandlePassportOneQuestRewardGet(Shared<Proto::CS::ResPassportOneTaskRewardGet> reply);
  void HandlePassportAllQuestRewardGet(Shared<Proto::CS::ResPassportAllTaskRewardGet> reply);
  void HandlePassportQuestInfoTrap(Shared<Proto::CS::TrapPassportQuestInfo> trap);

  // ---- The season, and what has been bought
  bool IsInActivity() const;       // a season runs
  int64 LeftActivityTime() const;  // s
  std::string ActivityDes() const;
  Proto::CS::PassportBuyType BuyType() const;
  bool IsBuy() const;  // any edition
  Shared<Proto::CS::PassportBuyInfo> NormalBuyInfo() const { return Offer(1); }
  Shared<Proto::CS::PassportBuyInfo> HighBuyInfo() const { return Offer(2); }
  Shared<Proto::CS::PassportBuyInfo> UpgradeBuyInfo() const { return Offer(3); }
  std::pair<int32, int32> ExpBuyPrice() const;  // currency item, amount

  // ---- Levels and their rewards
  int32 MaxLevel() const;  // -1 before the first reply
  int32 CurrentLevel() const;
  int32 CurrentExp() const;
  int32 ExpNextLevel() const;
  int32 WeekReceiveExp() const;
  int32 MaxWeekReceiveExp();
  const LevelRewards& LevelRewardDic() const { return rewards_; }
  bool IsHaveReward() const;
  bool IsHaveRepeatReward() const;                            // from the highest level on
  std::pair<bool, bool> IsLevelReawrdGet(int32 level) const;  // the normal one has been claimed, the high one
  int32 GetLevelByItemId(int32 itemId) const;                 // whose rewards hold it, or -1
  int32 GetFashionClothLevel() const;                         // that brings the season's clothes
  // What the levels still bring to who buys an edition: the last one's great rewards, and the most valued of all
  // others.
  Map<int32, int32> StillToCome() const;
  // What a level of the pass is worth in the role's own experience; absent without rows. A role whose top level is
  // higher than the given one is measured by that.
  std::optional<float> RoleExpOfLevel(int32 level) const;

  // ---- Quests
  Quests GetPassportQuestListByType(Proto::Com::QuestType type) const;  // for a screen: one of each group of challenges
  Shared<NewQuestInfo> GetCurrentPassportQuest() const;                 // to be done next
  bool IsHavePassportQuestReward() const;
  int32 QuestRefreshDayCount() const;
  int64 QuestRefreshTime() const;                                // s until there are new challenges
  std::vector<int32> TakeNewSeasonQuests(const Quests& quests);  // those not seen yet; now they are

  int32 DailyReceiveExp() const;
  std::vector<Shared<Proto::CS::PassportChestReward>> DailyReceiveChestRewards() const;

 private:
  Shared<Proto::CS::PassportBuyInfo> Offer(int32 key) const;
  void FilterReward();
  void UpdateRewardReceiveInfo();
  void UpdatePassportQuestList();
  void CheckLevelUp(int32 before, int32 now, bool isRoleExp);
  template <class Reply>
  void TakeLevel(const Reply& reply);  // out of the reward of a quest
  void MarkRepeatReward(bool isReceive);

  Shared<Proto::CS::ResPassportInfo> info_;
  LevelRewards rewards_;  // parts of it
  Quests dailyQuests_;
  Map<int32, Quests> seasonQuests_;                    // by group, the present one of each first
  int32 maxWeekReceiveExp_ = 0;                        // 0: not told yet
  std::optional<Map<int32, int32>> seenSeasonQuests_;  // the last one of each group
};
