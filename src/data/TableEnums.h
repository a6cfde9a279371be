/*
 * Names the numbers that link code to table data: keys of global values, kinds of items, affixes,
 * buffs, quests and buildings. Code casts a number from a row to one of these types, or passes a
 * name as the key of a lookup, as the getters for treasure and buildings do. A name without a
 * number gets the one before it plus one, so both the order of names and the gaps are part of the
 * data format. Put a new name at the end of a run, because one put in the middle shifts those
 * after it up to the next explicit number.
 */
#pragma once
#include "lang/NamedEnum.h"

// Numbers that the tables use. Some names are keys of the language table.

NAMED_ENUM(GlobalType, BS_MAX_TIME = 1, CRIT_CONST_VALUE, DODGE_COLDTIME = 4, FRIEND_POWER_SEND,
           MYSTERIOUS_MALL_REFRESH_ITEM, MasterForgeReqQuality, MasterForgeCostGold, MasterForgeTimesToFill,
           StrengthFailAddProbability = 20, skilLinkMinCD, SoulCoreExpGain, skilPointLavelUp, RuneUnlockCost,
           RuneResharpen, PowerBuyCost, PowerBuyGet, PowerBuyLimit, PowerLimit, ACTIVITY_VAL,
           ACTIVITY_CHEST_REWARD = 35, DailyTaskExPrizeItem = 42, DailyActiveMaxNum, SyncMoveParam = 51,
           GOG_PUBLIC_COLD_TIME = 60, UI3D_WEAPON_EFF = 62, GEM_INLAID_RATIO, GEM_ACTIVITY_RATIO, TTOB_SCREEN_SHOW_ITEM,
           LONG_PRESS_ATTACK_PARAM, UNLOCK_GAME_SCREEN_MOVIE, HP_MAX_CD, DODGE_ENERGY_PARAM, GREED_AWARD_RATIO,
           END_MOVIE, TTOB_SCREEN_SHOW_ITEM_1002, InitialCoreCost = 76, PerCoreCostUp, MaxCoreCost, OPENBOX,
           cherichSoulCoreAdd, PowerRecoveryLimit, EndLessMaxTimes, SkilLinkBaseCD = 85, BattleLevelBase,
           PASSPORT_WEEK_EXP_MAX, PASSPORT_SEASONQUEST_REFRESH_INTERVAL, NoCombatEntryNum = 93, NoCombatEntryFunc,
           GuideFreeGift, roleBattleReduceDamage = 103, AUTO_FIGHT_OPEN_LEVEL = 111, AUTO_FIGHT_OPEN_INSTANCE, AUTO_AI,
           IS_DEBUG_MODE = 200, FIGHT_GUIDE_EQUIP, NEED_UNLOCK_GAME_LEVEL = 220, ANGLE4QUAD = 300,
           MC_RESTRAIN_HURT_CHANGE, MC_ENEMY_COST_ADD, MC_POWER_RECOVERY, MC_POWER_STIFLE, NORMAL_PARAM_ROLE = 400,
           EXCEPT_PARAM_ROLE, NORMAL_PARAM_MONSTER, EXCEPT_PARAM_MONSTER, NORMAL_PARAM_BOSS, EXCEPT_PARAM_BOSS,
           TTOBSceneInfo = 500, TTOBEnter, TTOBLevelTime, TTOBBuffSellPerc, TTOBHelpScoreRatio, TTOBbuffLimit,
           ReceivedRewardsMax = 507, TTOBBuffPriceAdd, COGrefreshCost = 603, TreasureNumToLuckRatio = 702,
           PVPRewardMaxTimes = 800, InstanceRankItem = 900, TeamBattleMinLevelLimit = 903, TeamBattleMaxLevelLimit,
           SoulCoreQuality = 10001, SoulCoreLevel, SoulCoreStat, SoulCoreSkillLevel, TeamBattleHurtScore = 20001,
           FriendCountMax = 40000, RecentChatCountMax, BlackListCountMax, ChineseMsgLengthMax, RecommendFriendCountMax,
           RecommendListRefreshInterval, RecommendRefreshCountMax, ChapterHookTimeLimit, ChaosLevelMinLimit,
           ChaosLevelUpdateTime, ChaosLevelNumForPass, GuildSaHelpAddtion, GuildAltarBuff, SwitchCampCost,
           GUILD_CREATE_CONSUME, GuildGraceOpenTime = 40030, GuildGraceRewards, SacrificeRedemptionGiftTimes,
           GuildMemberMaxCount, RecommendGrade1, RecommendGrade2, RecommendGrade3, RecommendGrade4, RecommendGrade5,
           EnglishMsgLengthMax, WorldChatConsume, WorldChatCoolDown, HandbookMaterialLimit, HandbookMaterialCost,
           HandbookActiveReward, HeigChaosLevel = 40051, HeigChaosBossPilotPool, HeighChaosGuideLevel,
           TeamBattlePlotGetRewardMaxCount, TeamBattleActivityGetRewardMaxCount, TeamBattleExGetRewardCount,
           DefBossHelpOpen = 40062, NewPlayerLoginReward = 50004, AccountBindMailReward, AccountBindPhoneReward,
           TeamBattleAIReward = 60041, EquipStrength1Limit = 70101, EquipStrength2Limit, EquipStrength3Limit,
           Role01PerformanceModel = 100100, Role02PerformanceModel = 100200, Role03PerformanceModel = 100300,
           Role04PerformanceModel = 100400, Role05PerformanceModel = 100500, Role06PerformanceModel = 100600,
           Role07PerformanceModel = 100700, Role08PerformanceModel = 100800);
// Max counts on from the last name and is 179 now, so new names go before it. It is an upper bound
// and not a count, because the numbers have gaps, such as 43 to 109. Some names also occur in
// other enums with other values: RuneResharpen is 129 here and 25 in GlobalType.
NAMED_ENUM(FunctionType, None = 0, EquipStrength, Skill, Mail, Role, Spirits, TTOB = 7, EndlessCloister, COG, WorldTree,
           Compound, Fashion, InLay, GemPlate, Compose = 21, Achievement, COGQuick, COGSingle, Role1002Open = 26,
           BetterGemOpen = 28, WorldChange = 30, WanFa, GuildSystem, QuestSystem, Shop, Friend, Converse, DailyQuest,
           ChapterQuest, WorldChat, GuildChat, CampChat, FriendChat, SkillLink = 110, SkillTree, EquipPosSix, SoulCore,
           EquipPosEight = 115, SoulCoreAdvance, JobChange, AdvForging, WashEquip, EquipPosTen, SoulCoreSublime,
           LegForging, MasterForging, LandOfLust, SoulOfSecrtArea, TreasureOfSecrtArea, MonsterDispatch, MonsterFight,
           RuneResharpen, Rune, SoulCoreAwaken, DrawCard, SoulcoreShop, ShopTad01, ShopTad02, ShopTad03, ShopTad04,
           ExchangeShop, FashionSystem, Job1Open, Job2Open, NutralMode, PVP, Teambattle, Event, MultiPlay, YLN_Job1Open,
           YLN_Job2Open, RecommendFunc, RankFunc, Handbook, Camp, Storage, WorldTreeProgress, Passport,
           ActivityCalendar, ExLvAdvForging, ChangeHardMode, FunctionTips, BreachShortcut, EquipStrength2,
           EquipStrength3, EquipPosLife, EquipPosRelic, RecCollocate, RuneWords = 170, TopTalent = 175, LuckyDrawRefrsh,
           SkillUpResetOpen, ChargeReward, Max);
// The equipment ratings aren't one run: 1 to 4 and then 11 and 12, with soul cores and runes
// between them. A range check can't pick them out.
NAMED_ENUM(SystemRatingType, EQUIP_LEVEL = 1, EQUIP_ENTRY, EQUIP_STRENGTH, EQUIP_MASTER_STRENGTH, SOULCORE_LEVEL,
           SOULCORE_QUALITY, SOULCORE_ADVANCE_LEVEL, SOULCORE_START, SOULCORE_SKILL_LEVEL, RUNE_LEVEL, EQUIP_QUALITY,
           EQUIP_TOPLEVEL, ROLE_LEVEL, ROLE_TOPLEVEL, SOULCORE_QUALITY_RATIO);
NAMED_ENUM(InstanceRankGlobalType, HelpReward = 1, ContaminateWin, ContaminateLose, HelpLimit, CostItem);

// Quality numbers don't carry over between the enums. Orange is 4 here and in ENTRY_QUALITY but 5
// in SoulCore_QUALITY, where Gold takes 4. Max is 9, one past Colorful.
NAMED_ENUM(ItemOREquipQuality, ItemOREquipQuality_None, ItemOREquipQuality_White, ItemOREquipQuality_Blue,
           ItemOREquipQuality_Purple, ItemOREquipQuality_Orange, ItemOREquipQuality_Green, ItemOREquipQuality_Red,
           ItemOREquipQuality_Yellow, ItemOREquipQuality_Colorful, ItemOREquipQuality_Max);
// Starts at 1, so a field left at 0 names no slot. Remains (7) and Relic (8) are separate types.
NAMED_ENUM(RoleEquipType, RoleEquipType_Weapon = 1, RoleEquipType_Halo, RoleEquipType_Helmet, RoleEquipType_Armor,
           RoleEquipType_Boot, RoleEquipType_Ornament, RoleEquipType_Remains, RoleEquipType_Relic, RoleEquipType_Chaos,
           RoleEquipType_Creature);
NAMED_ENUM(RoleSoulType, attack_soulcorebag = 1, defend_soulcorebag, resume_soulcorebag, skill_soulcorebag,
           material_soulcorebag);
// Spelling is uneven, as in the lower-case red; names can serve as language keys, so changing the
// case is not just a matter of style.
NAMED_ENUM(SoulCore_QUALITY, White = 1, Blue, Purple, Gold, Orange, red);

// Elements start at 2 here, after real and physical damage, but at 1 in ELEMENT_RESIST_TYPE and
// MagicType. Going from a hurt type to its resistance means taking off one: FIRE_TYPE is 3, FIRE
// is 2. A direct cast would land on POISON.
NAMED_ENUM(HurtType, REALHURT_TYPE, PHYSICS_TYPE, ICE_TYPE, FIRE_TYPE, POISON_TYPE, ELECTRIC_TYPE);
NAMED_ENUM(ELEMENT_RESIST_TYPE, NONE, ICE, FIRE, POISON, ELECTRIC);
NAMED_ENUM(ELEMENT_RESIST_STATUS, NONE, NORMAL, EXCEPT);

// Affixes: what one grants, when it is looked at, what must hold then, what a function affix does.
NAMED_ENUM(ENTRY_TYPE, None, ATTR_ENTRY, BUFF_ENTRY, FUNC_ENTRY);
// Has no name for 0, unlike the other affix enums that start with a none value.
NAMED_ENUM(ENTRY_QUALITY, WHITE = 1, BLUE, violet, orange);
// No explicit numbers at all, so a new trigger belongs at the end. Being hit (6) and
// ETT_BE_HIT_DAMAGE (15) are two different triggers.
NAMED_ENUM(ENTRY_TRIGGER_TYPE, ETT_NONE, ETT_USE_SKILL, ETT_ATTRIBUTE_UPDATE, ETT_STATUS_CHANGE, ETT_BREAK_SKILL,
           ETT_HIT_SOMEONE, ETT_BE_HIT, ETT_SKILL_CD, ETT_ENTITY_DIE, ETT_FRIEND_DIE, ETT_DO_ZANSHIN, ETT_SWITCH_WEAPON,
           ETT_TRIGGER_CRIT, ETT_USE_DEPEND_SKILL, ETT_DEPEND_SKILL_NONE, ETT_BE_HIT_DAMAGE, ETT_AFTER_FINIAL_SKILL,
           ETT_USE_DOGE, ETT_Normal_Attack, ETT_Enter_StatePVE, ETT_UNFRIEND_DIE, ETT_Stage_Explosion, ETT_AttackDamage,
           ETT_USE_YOKE_SKILL);
// The comparisons of one value are scattered: ECT_HP_LESS is 3, ECT_HP_EQUAL 7 and ECT_HP_BIG 18.
// One can't be worked out from another, and each needs its own case.
NAMED_ENUM(ENTRY_CONDITION_TYPE, ECT_Uncondition, ECT_PROBABILITY, ECT_DEBUFF_STATE, ECT_HP_LESS, ECT_ENERGY_EQUAL,
           ECT_ENEMY_STATE, ECT_HITS_COUNT, ECT_HP_EQUAL, ECT_SP_LESS, ECT_MSP_LESS, ECT_MSP_GREATER, ECT_MSP_EQUAL,
           ECT_ENERGY_GREATER, ECT_EMPTY_SKILL_COUNT, ECT_USE_SKILL_LINK, ECT_JOB_FORM, ECT_EQUIP_SKILL_COUNT,
           ECT_Mental_yoke, ECT_HP_BIG, ECT_SP_BIG, ECT_SP_EQUAL, ECT_BE_HIT_TYPE, ECT_SKILL_TYPE, ECT_HP_BIGER_TARGET,
           ECT_HP_LESS_TARGET, ECT_SKILL_ID, ECT_TRIGGER_SPANE, ECT_TRIGGERTIME_LIMIT, ECT_BUFF_Count,
           ECT_Area_TargetCheck, ECT_ATTack_TargetCheck, ECT_TRIGGER_CD, ECT_COST_BUFF_Count);
// 0 has no name, so a comparison left unset in a row matches none of these.
NAMED_ENUM(ENTRY_Equal, Big = 1, less, BigEqual, LessEqual, Equal, UnEqual, Betwen);
// Mind the prefixes, since they are part of the name: EETSkillCdLess is 14 and EFTSkillCdLess is
// 35, two different effects. EFTAddAttritube (46) and EFTAddAttr (61) are just as easy to mix up.
// The explicit numbers keep gaps such as 2 to 4, 12, 21 and 26.
NAMED_ENUM(ENTRY_FUCTION_TYPE, EFTElementECAdd = 1, EETFinalHurtBonus = 5, EETFinalHurtReduction, EETWeaponElement,
           EETEnergyGetAdd, EETDeductEnduranceAdd, EETDamageAddByAttribute, EETKillTarget, EFTReflexDamage = 13,
           EETSkillCdLess, EETSuitNeedEquipLess, EETLessWeaponLevel, EETPlayEmission, EETRevive, EFTAtackSpeed,
           EFTLessSoulCost, EFTAllSkillCd = 22, EETUpSkillHurt, EFTBreakSkillCd, EFTLifeToDamage, EFTClearCampEc = 27,
           EFTAddComble, EFTHealingPerSecond, EFTAbnormalStateTime, EFTAddEnergy, EFTALLSoulLevelUp, EFTCallMonster,
           EFTHealing, EFTSkillCdLess, EFTSkillSpLess, EFTSoulCoreAttr, EFAddBaseEnergy, EFTCreaterPlayMonster,
           EFTAbnormal, EFTChangeAttribute, EFTAbnormalStateExDamage, EFTDodgeSpLess, EFTAddEndurance,
           EFTActivitySuitPos, EFTAddAttritube, EFTBloodSucking, EFTDefenPerAdd, EFTSKillCdLessOnce, EFTEmptySkillCore,
           EFTChangeTargetAttr, EFTExchangeRealHurt, EFTAddTagToTarget, EFTAddXBuffALv, EFTAddOldBuff,
           EETReductEndurance, ETWitchTime, EFTSkillEx, EFTMoveSpeed, EFTCallMonsterSelfAttr, EFTAddAttr,
           EFTAddMultBuffXLv, EFTAddRandomBuffXLv, EFTGetHpRecAdd, EFTSendHpRecAdd, EFTAllSkillSpLess, EFTPutABuffArea,
           EFTAllUseSpLess, EFTDependSkillHurtAdd, EFTBeHurtLessPerMaxHp);

// Elements of a buff, and what it does.
NAMED_ENUM(MagicType, NONE, ICE, FIRE, POISON, ELECTRIC);
// Health loss has two kinds far apart, MINUS_HP_PERCENT at 2 and MINUS_HP_FIX at 26. All numbers
// come from the order of names, so a new buff goes last.
NAMED_ENUM(BuffHurtType, NONE, MINUS_SPEED_PERCENT, MINUS_HP_PERCENT, MINUS_ATTACK_PERCENT, FAINT, ADD_SPEED_PERCENT,
           SET_ALL_PROPERTY_PERCENT, ADD_CRIT_RADIO, ADD_ENERMY_CRIT_RADIO, INVINCIBLE, ADD_MOVE_SPEED_PERCENT,
           ADD_NORMAL_ATK_PERCENT, ADD_HP_RECOVER_PERCENT, ADD_MAGIC_ATK_PERCENT, ADD_HP_PERCENT, MOVING_AREA, FROZEN,
           ADD_STEEL, MaxHurtReduce, ROLL_COMBO_ATTACK, SENIOR_ROLL_COMBO_ATTACK, DEDUCT_TOUGHNESS, DEDUCT_ENDURANCE,
           DEDUCT_ENERGY, ENTETR_BREAKSTATE, ELECTRI_FIED, MINUS_HP_FIX, BE_HURT_PERCENT, ADD_EMISSION,
           ADD_SP_RECOVER_PERCENT, NOFightHurt, ADD_Entry, Break_Monster, Add_FourAttribute_Shield);

// The value 4 has no name, so a switch over the names alone passes such a monster by.
NAMED_ENUM(MonsterType, NONE, WEAK, STRONG, BOSS);  // 4 marks one that plays a player

// Ice, fire, poison and electricity (Thunder here) have the numbers of MagicType, 1 to 4, but 0
// means Physical and not none.
NAMED_ENUM(GhostGodProperty, Physical, Ice, Fire, Posion, Thunder);

// The numbers are not steps of progress: HaveCompleted is 1, below CanCompleted (2) and Go (3).
// Compare for equality, not with less or greater.
NAMED_ENUM(QuestStatus, Unknown, HaveCompleted, CanCompleted, Go, LEVEL_LIMIT);
NAMED_ENUM(MsgGuide, None, Msg_MoveAndRotate, Msg_AttackAndSkill, Msg_Dodge, Msg_Break, Msg_StateChange, Msg_Skill1,
           Msg_Skill2, Msg_SkillFinal, Msg_Endurance, Msg_Attack);
NAMED_ENUM(HandbookWorldTreeType, Geography = 1, WorldView, Biography);

// A plain enum over int32, so any number from a table can be cast to it, even one without a name.
// Its values are its own: TTOB is 2 here and 7 in FunctionType, PVP is 6 here and 143 there.
enum class AdventureRaidType : int32 { Chapter = 1, TTOB, LOL, TOSA, EC, PVP, WorldBoss, SZTZ, DQZ, ZCZB, HDBJ };
enum class EndlessType : int32 { skill = 1, talent };
inline constexpr int32 kEveryStyle = 3;  // job_sign of a skill that all styles of a role have
// GetLevelBuildingListByType casts the type column to this. A row with type 0 fits none of the
// names.
enum class LevelBuildingType : int32 { Drop = 1, Collect, Chest, Lottery, DefBoss };
// The number in a name is its value, reached by counting on from 1001, so ID_1010 is 1010. A new
// role goes right after it to keep that true; Max at 1099 leaves 1011 to 1098 free.
enum class RoleTypeIdEnum : int32 {
  Null = 0,
  Id_1001 = 1001,
  Id_1002,
  Id_1003,
  Id_1004,
  Id_1005,
  ID_1006,
  ID_1007,
  ID_1008,
  ID_1009,
  ID_1010,
  Max = 1099
};
// Matched against the games column by GetTreasureUpDown, so these numbers must agree with that
// table.
enum class TreasureUpDownType : int32 {
  none = 0,
  tomb,
  bell,
  defBoss,
  goodLuck,
  copyTransfer,
  // Boxes run from wood at 11 to gold at 15, and the BoxMonster values repeat the same materials
  // ten higher: collectBoxIron is 12, BoxMonsterIron 22. A new material has to keep both runs in
  // step.
  collectBoxWood = 11,
  collectBoxIron,
  collectBoxCopper,
  collectBoxSilver,
  collectBoxGold,
  // Follows the gold box as 16 but is not a material; a loop over the boxes must stop at 15.
  collectLuck,
  BoxMonsterWood = 21,
  BoxMonsterIron,
  BoxMonsterCopper,
  BoxMonsterSilver,
  BoxMonsterGold,
  BoxMonsterAttr
};
