#pragma once
#include <vector>

#include "lang/Types.h"

// What a quest counts.
enum class QuestCompleteType : int32 {
  StateChange = 2,
  MonsterKillByInstanceType = 17,
  DodgeUse = 24,
  JobSkillUse,
  BreakJudgeUse,
  RoleJobChange = 37,
  CampGrave = 47,
  CampLuanru,
  ShopGoodsBuy = 58,
  MultiPlay,
  RankAction = 66,
  RankPassWithTimeLimit,
  MonsterKillByInstanceId = 87
};
struct QuestDeed {
  QuestCompleteType type{};
  int32 param1 = 0, param2 = 0, param3 = 0;
};

namespace CClientSendMessage {
// Deeds that quests may count; those without a first parameter are not sent.
void SendQuestInfoUpdateReq(const std::vector<QuestDeed>& deeds);
void SendQuestInfoUpdateReq(QuestCompleteType type, int32 param1, int32 param2, int32 param3);
}  // namespace CClientSendMessage
