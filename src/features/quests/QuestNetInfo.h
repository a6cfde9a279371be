#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

class NewQuestInfo;
namespace DataMgr {
struct DropItem;
}
struct ChapterQuestInfo;
struct QuestInfo;
struct ResQuestCampRandomList;
struct ResQuestChapterUnlock;
struct ResQuestDailyChestRewardGet;
struct ResQuestInfoList;
struct ResQuestReward;
struct TrapQuestInfoChange;

// What the own hero has done in a duel.
struct PVPCount {
  int32 HattackCount = 0, LongattackCount = 0, LattackCount = 0;
  int32 HattackBreakCount = 0, dodgeCount = 0;
  int32 CattackCount = 0, FattackCount = 0;  // changes of stance, final skills
  void SendDataToServer(bool win) const;
};

enum class TTOBQuestType : int32 {
  refreshStoreCount = 1,
  longAttack,
  sendChatCount,
  buyDisBuffCount,
  levelBuffCount,
  buyBuffCount
};

// A chest for the activity of a day.
struct QuestChestData {
  int32 Index = 0;
  int32 ActivityValue = 0;  // that opens it
  bool IsComplete = false;  // claimed today
  int32 DropGroup = 0;
  std::vector<DataMgr::DropItem> RewardList() const;
};

// The role's quests, and deeds in fights that quests count; those are reported with the result of a level.
class QuestNetInfo {
 public:
  using Quests = std::vector<Shared<NewQuestInfo>>;
  bool isInit = false;  // the server has told them
  int32 chapterId = 1;
  bool isAllFinish = false;  // the reward of the chapter has been taken
  Quests dailyQuestList, chapterQuestList, hookQuestList;
  std::vector<Shared<QuestChestData>> dailyChestList;
  std::vector<int32> randomCampList;  // daily quests of the camp that the role has drawn
  int32 ActivityValue = 0;            // of today
  int32 ActivityMaxValue();

  void HandleQuestInfoRes(Shared<ResQuestInfoList> reply);
  void HandleQuestInfoChangeTrap(const TrapQuestInfoChange& trap);  // its type is a Proto::Com::QuestType by now
  void HandleQuestReward(ResQuestReward& reply);                    // its list gets what it names by itself
  void HandleDailyChestReward(Shared<ResQuestDailyChestRewardGet> reply);
  void HandleNewChapterUnlock(Shared<ResQuestChapterUnlock> reply);
  void HandleHookQuestChangeTrap(const Proto::CS::ChapterHookRewardsInfoGetRes& reply);
  void HandleCampRandomList(Shared<ResQuestCampRandomList> reply);

  Shared<NewQuestInfo> GetQuestByIdAndType(int32 id, Proto::Com::QuestType type) const;
  Shared<QuestChestData> GetChestByIndex(int32 index) const;
  Shared<NewQuestInfo> GetHookQuetData(int32 id) const;
  // To be done now. When a chapter has none left, one that stands for the next chapter.
  Shared<NewQuestInfo> GetCurrentChapterQuest() const;
  Shared<NewQuestInfo> GetCurrentDailyQuest() const;
  // Whether the chapter gathers rewards by itself; the quest that decides it, or -1.
  bool TryGetHookUnlockQuestByChapterId(int32 difficulty, int32 chapter, int32& quest) const;
  bool CheckLevelHookUnlockByChapterId(int32 difficulty, int32 chapter) const;
  const Map<int32, int32>& QuestTypeDic();  // quests in the tables, by what they count

  static void SendDeeds();     // what the own hero has done in fights since the last time
  static void SendTTOBPass();  // the deeds of a trial

  static inline int32 killCount = 0, dodgeCount = 0, jobSkillUseCount = 0, stateChange = 0, breakUse = 0;
  static inline PVPCount pvPCount;
  static inline Map<TTOBQuestType, int32> TTOBQuestTypeInfo{
      {TTOBQuestType::buyDisBuffCount, 0}, {TTOBQuestType::buyBuffCount, 0}, {TTOBQuestType::refreshStoreCount, 0},
      {TTOBQuestType::levelBuffCount, 0},  {TTOBQuestType::longAttack, 0},   {TTOBQuestType::sendChatCount, 0}};

 private:
  void ReadChapter(const ChapterQuestInfo& list);
  void ReadDaily(const std::vector<QuestInfo>& states);
  void ReadChests(const std::vector<int32>& claimed);
  int32 activityMaxValue_ = 0;  // 0: not read yet
  Map<int32, int32> questTypeDic_;
};
