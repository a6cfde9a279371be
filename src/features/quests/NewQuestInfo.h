#pragma once
#include <optional>
#include <string>
#include <vector>

#include "Forward.h"
#include "features/quests/RewardState.h"
#include "lang/Lang.h"

enum class QuestCompleteType : int32;
namespace DataMgr {
struct DropItem;
}

// One quest of whatever kind: its row with what the server says of it. Progress that is added here is seen by whoever
// else holds the server's record.
class NewQuestInfo {
 public:
  using Type = Proto::Com::QuestType;
  NewQuestInfo(Type type, Shared<Proto::Com::QuestInfo> info, const Data::QuestDaily& row, bool isInCamp);
  NewQuestInfo(Type type, Shared<Proto::Com::QuestInfo> info, const Data::QuestPart& row);
  NewQuestInfo(Type type, Shared<Proto::DB::ActivityQuest> info, const Data::QuestPassport& row, bool isRecommend);
  NewQuestInfo(Type type, const Proto::DB::SeasonQuest& info, const Data::QuestSeason& row);
  NewQuestInfo(Type type, const Proto::CS::HookQuestInfo& info, const Data::QuestOnhook& row);
  NewQuestInfo(Type type, Shared<Proto::Com::QuestInfo> info, const Data::QuestActivity& row);

  const Type type;
  bool IsNewSeasonQuest = false;  // not seen yet
  bool ShowGuideFinger = false;
  struct Unlock {
    bool isAsked = false;  // there is nothing to do but to open the next chapter, at an NPC
    int32 npc = 0, plot = 0;
  } ChapterUnlockInfo;

  int32 QuestId() const;
  std::string QuestName() const { return row_.name; }  // a key
  std::string QuestDes() const;
  int32 GuideId() const { return row_.guide; }  // the way to where it is done
  QuestCompleteType CompleteType() const;       // what it counts
  int32 Param2() const;
  int32 GroupId() const { return group_; }
  const std::string& QuestOpen() const { return questOpen_; }
  const std::vector<DataMgr::DropItem>& QuestRewardList();
  bool IsUnLock() const;

  int32 CompleteCount() const;
  int32 MaxCount() const { return row_.target; }
  void SetCompleteCount(int32 progress);  // adds to the count
  bool IsReceive() const;
  void SetIsReceive(bool isReceive);
  bool IsAbleClaim() const;
  RewardState ClaimState() const;
  std::pair<int32, int32> RecevieInfo() const;  // how often its reward has been taken, and may be

  // Of the daily quests of the season.
  bool IsRecommend() const { return isRecommend_; }
  bool IsAllDayActivity() const { return isAllDay_; }
  int32 QuestActivityType() const { return activityType_; }

  int32 CompareTo(const NewQuestInfo& other) const;  // below 0: this one first

 private:
  struct Row {
    int32 kind, target, param2, param3, rewardGroup, guide;
    std::string desc, name;
  };
  template <class T>
  static Row RowOf(const T& row);
  void SetLevelLimit(int32 least, int32 most) { leastLevel_ = least, mostLevel_ = most; }
  void SetInstanceLimit(const std::string& text);  // "difficulty,instance"
  int32 Unclaimed() const;

  const Row row_;
  Shared<Proto::Com::QuestInfo> info_;
  Shared<Proto::DB::ActivityQuest> passportInfo_;  // in its place for daily quests of the season
  std::vector<std::pair<int32, int32>> extraRewards_;
  std::vector<DataMgr::DropItem> rewards_;
  bool hasRewards_ = false;

  int32 leastLevel_ = 0, mostLevel_ = 1000;
  struct Level {
    int32 difficulty, instance;
  };
  std::optional<Level> passedLevel_;  // that must have been passed
  std::optional<int32> openFunction_;
  bool isInCamp_ = true;
  int32 partnum_ = 0, order_ = 0;  // of a chapter's quest

  bool isRecommend_ = false, isAllDay_ = false;
  int32 activityType_ = 0, group_ = 0;
  std::string questOpen_;
};
