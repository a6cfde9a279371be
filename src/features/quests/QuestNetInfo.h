#pragma once
#include "lang/Map.h"

// What the own hero has done in a duel.
struct PVPCount {
  int32 HattackCount = 0, LongattackCount = 0, LattackCount = 0;
  int32 HattackBreakCount = 0;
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

// Deeds in fights that quests count; reported with the result of a level.
class QuestNetInfo {
 public:
  static inline int32 breakUse = 0, stateChange = 0, jobSkillUseCount = 0, dodgeCount = 0;
  static inline PVPCount pvPCount;
  static inline Map<TTOBQuestType, int32> TTOBQuestTypeInfo{
      {TTOBQuestType::buyDisBuffCount, 0}, {TTOBQuestType::buyBuffCount, 0}, {TTOBQuestType::refreshStoreCount, 0},
      {TTOBQuestType::levelBuffCount, 0},  {TTOBQuestType::longAttack, 0},   {TTOBQuestType::sendChatCount, 0}};
};
