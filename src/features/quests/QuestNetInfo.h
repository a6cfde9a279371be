#pragma once
#include <vector>

#include "lang/Lang.h"

class NewQuestInfo;

// What the own hero has done in a duel.
struct PVPCount {
  int32 HattackCount = 0, LongattackCount = 0, LattackCount = 0;
  int32 HattackBreakCount = 0, dodgeCount = 0;
  int32 CattackCount = 0, FattackCount = 0;  // changes of stance, final skills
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
};

// The role's quests, and deeds in fights that quests count; those are reported with the result of a level.
class QuestNetInfo {
 public:
  std::vector<Shared<NewQuestInfo>> dailyQuestList, chapterQuestList;
  std::vector<Shared<QuestChestData>> dailyChestList;
  int32 ActivityValue = 0;  // of today
  int32 CurrentChapter = 0;  // whose quests are to be done

  static void SendTTOBPass();  // the deeds of a trial

  static inline int32 dodgeCount = 0, jobSkillUseCount = 0, stateChange = 0, breakUse = 0;
  static inline PVPCount pvPCount;
  static inline Map<TTOBQuestType, int32> TTOBQuestTypeInfo{
      {TTOBQuestType::buyDisBuffCount, 0}, {TTOBQuestType::buyBuffCount, 0}, {TTOBQuestType::refreshStoreCount, 0},
      {TTOBQuestType::levelBuffCount, 0},  {TTOBQuestType::longAttack, 0},   {TTOBQuestType::sendChatCount, 0}};
};
