#pragma once
#include <vector>

#include "Forward.h"
#include "lang/NamedEnum.h"

// What an affix grants.
NAMED_ENUM(ENTRY_TYPE, None, ATTR_ENTRY, BUFF_ENTRY, FUNC_ENTRY);
NAMED_ENUM(ENTRY_QUALITY, WHITE = 1, BLUE, violet, orange);

// When it is looked at.
NAMED_ENUM(ENTRY_TRIGGER_TYPE, ETT_NONE, ETT_USE_SKILL, ETT_ATTRIBUTE_UPDATE, ETT_STATUS_CHANGE, ETT_BREAK_SKILL,
           ETT_HIT_SOMEONE, ETT_BE_HIT, ETT_SKILL_CD, ETT_ENTITY_DIE, ETT_FRIEND_DIE, ETT_DO_ZANSHIN, ETT_SWITCH_WEAPON,
           ETT_TRIGGER_CRIT, ETT_USE_DEPEND_SKILL, ETT_DEPEND_SKILL_NONE, ETT_BE_HIT_DAMAGE, ETT_AFTER_FINIAL_SKILL,
           ETT_USE_DOGE, ETT_Normal_Attack, ETT_Enter_StatePVE, ETT_UNFRIEND_DIE, ETT_Stage_Explosion, ETT_AttackDamage,
           ETT_USE_YOKE_SKILL);

// What must hold then.
NAMED_ENUM(ENTRY_CONDITION_TYPE, ECT_Uncondition, ECT_PROBABILITY, ECT_DEBUFF_STATE, ECT_HP_LESS, ECT_ENERGY_EQUAL,
           ECT_ENEMY_STATE, ECT_HITS_COUNT, ECT_HP_EQUAL, ECT_SP_LESS, ECT_MSP_LESS, ECT_MSP_GREATER, ECT_MSP_EQUAL,
           ECT_ENERGY_GREATER, ECT_EMPTY_SKILL_COUNT, ECT_USE_SKILL_LINK, ECT_JOB_FORM, ECT_EQUIP_SKILL_COUNT,
           ECT_Mental_yoke, ECT_HP_BIG, ECT_SP_BIG, ECT_SP_EQUAL, ECT_BE_HIT_TYPE, ECT_SKILL_TYPE, ECT_HP_BIGER_TARGET,
           ECT_HP_LESS_TARGET, ECT_SKILL_ID, ECT_TRIGGER_SPANE, ECT_TRIGGERTIME_LIMIT, ECT_BUFF_Count,
           ECT_Area_TargetCheck, ECT_ATTack_TargetCheck, ECT_TRIGGER_CD, ECT_COST_BUFF_Count);
NAMED_ENUM(ENTRY_Equal, Big = 1, less, BigEqual, LessEqual, Equal, UnEqual, Betwen);

// What a function affix does.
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

const std::vector<int32>& GetTriggerPrams(const Data::Entry& row);   // kinds of damage that trigger it; empty: all
const std::vector<int32>& Entrys(const Data::EntryDropWeight& row);  // affixes to draw from
const std::vector<int32>& EntryIDs(const Data::TopAvailableUpgrade& row);
