/*
 * Names the kinds of deeds that quests count and declares the requests that report them, claim
 * rewards and handle tasks. A caller fills a QuestDeed, or passes its four values, and the kind is
 * sent to the server as its plain number. The numbers in QuestCompleteType are therefore part of
 * the protocol: a name put in the middle would shift those after it, up to the next explicit
 * value. There is a gap, too: TTOBPassOneLayer is 88 and DefBossGuild 93.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "lang/NamedEnum.h"
#include "lang/Types.h"

// What a quest counts.
NAMED_ENUM(QuestCompleteType, None = 0, InstanceLeaveById, StateChange, RingBell, DigGrave, InstanceLeaveByType,
           LevelUp = 6, EquipWear, EquipStrengthen, EquipWash, EquipEvolute, SoulCoreLevelUp, SoulCoreEquip,
           SoulCoreYoke = 13, SoulCoreUpgrade, SoulCoreSetpUp, TrialOfBrave, MonsterKillByInstanceType, ChestOpen,
           InstanceLeaveInTimeLimit = 19, ItemGetByType, PowerConsume, GuildJoin, EquipWearByQualityAndCount,
           DodgeUse = 24, JobSkillUse, BreakJudgeUse, SoulCoreHaveByQualityAndLevel, SoulCoreHaveBySkillLevel,
           FriendAdd = 29, SoulCoreEquipByQuality, EntryWashByQuality, SkillLinkLength, SkillLevelUp, JobSkillEquip,
           DailyQuestFinish = 35, EndlessCloisterArrive, RoleJobChange, SoulCoreSetpUpAt, EquipWearByCountAndLevel,
           RuneEquipByCountAndLevel = 40, RuneYoke, RuneEquipByCount, MasterEquipGet, EquipStrengthendAtLevel,
           DailyLogin = 45, FriendApply, CampGrave, CampLuanru, CampSendMsg, GuildAltarContend, GuildHURewardGet,
           GuildHURewardHelp = 52, GuildHURewardPlunder, CampRewardGet, SacrifeCoinGet, ResuceCoinGet, ShopScreenOpen,
           ShopGoodsBuy = 58, MultiPlay, SoulCoreDraw, SoulCoreStarUp, DailyGiftBuy, TTOBAction, TTOBDifficult,
           TTOBBuff = 65, RankAction, RankPassWithTimeLimit, RankPassWithTeam, BossJoinWithCount, BossSuccess,
           BossDamage = 71, BossJoinGuild, BossDamageGuild, BossSoulCoreSkillUse, PVPWithFriend, PVPAction,
           PVPSuccessWithTimeLimit = 77, PVPLikeOther, PVPContinueSuccess, PVPSuccessWithSoulCore, WorldTreeProgress,
           HeighChaosLevelComplete = 82, HandBookReceiveReward, GuildPlunder, HaveSoulCoreByQuality, DefBossGetReward,
           MonsterKillByInstanceId = 87, TTOBPassOneLayer, DefBossGuild = 93, TeamBattleActivity, DrawCardByPoolType);
// Filled by position from braces, so the order of the fields matters: swapped parameters would
// still compile. A param1 left at 0 keeps the deed from being sent.
struct QuestDeed {
  QuestCompleteType type{};
  int32 param1 = 0, param2 = 0, param3 = 0;
};

namespace CClientSendMessage {
// Deeds that quests may count; those without a first parameter are not sent.
void SendQuestInfoUpdateReq(const std::vector<QuestDeed>& deeds);
// For a single deed; a param1 of 0 sends nothing here either.
void SendQuestInfoUpdateReq(QuestCompleteType type, int32 param1, int32 param2, int32 param3);
void SendQuestChapterRewardGetReq(int32 quest);
void SendQuestDailyRewardGetReq(int32 quest);
void SendQuestDailyChestRewardGetReq(int32 index);
void SendQuestChapterUnlockReq();  // the next chapter
// Waits with Quietly(), unlike the reward requests above.
void SendQuestInfoListReq();
// The servers count such events themselves.
inline void SendQuestEvtNty(const std::vector<Proto::CS::EventInfo>&) {}

// Tasks
void SendQuestCommint(int32 task);
// Goes out as a QuestAcceptReq, with the task as its data_id.
void SendQuestAcceptNty(int32 task);
}  // namespace CClientSendMessage
