#pragma once
#include "lang/NamedEnum.h"

// Numbers that the tables use. Some names are keys of the language table.
NAMED_ENUM(InstanceRankGlobalType, HelpReward = 1, ContaminateWin, ContaminateLose, HelpLimit, CostItem);

NAMED_ENUM(ItemOREquipQuality, ItemOREquipQuality_None, ItemOREquipQuality_White, ItemOREquipQuality_Blue,
           ItemOREquipQuality_Purple, ItemOREquipQuality_Orange, ItemOREquipQuality_Green, ItemOREquipQuality_Red,
           ItemOREquipQuality_Yellow, ItemOREquipQuality_Colorful, ItemOREquipQuality_Max);
NAMED_ENUM(RoleEquipType, RoleEquipType_Weapon = 1, RoleEquipType_Halo, RoleEquipType_Helmet, RoleEquipType_Armor,
           RoleEquipType_Boot, RoleEquipType_Ornament, RoleEquipType_Remains, RoleEquipType_Relic, RoleEquipType_Chaos,
           RoleEquipType_Creature);
NAMED_ENUM(RoleSoulType, attack_soulcorebag = 1, defend_soulcorebag, resume_soulcorebag, skill_soulcorebag,
           material_soulcorebag);
NAMED_ENUM(SoulCore_QUALITY, White = 1, Blue, Purple, Gold, Orange, red);

NAMED_ENUM(HurtType, REALHURT_TYPE, PHYSICS_TYPE, ICE_TYPE, FIRE_TYPE, POISON_TYPE, ELECTRIC_TYPE);
NAMED_ENUM(ELEMENT_RESIST_TYPE, NONE, ICE, FIRE, POISON, ELECTRIC);
NAMED_ENUM(ELEMENT_RESIST_STATUS, NONE, NORMAL, EXCEPT);
NAMED_ENUM(GhostGodProperty, Physical, Ice, Fire, Posion, Thunder);

NAMED_ENUM(QuestStatus, Unknown, HaveCompleted, CanCompleted, Go, LEVEL_LIMIT);
NAMED_ENUM(MsgGuide, None, Msg_MoveAndRotate, Msg_AttackAndSkill, Msg_Dodge, Msg_Break, Msg_StateChange, Msg_Skill1,
           Msg_Skill2, Msg_SkillFinal, Msg_Endurance, Msg_Attack);
NAMED_ENUM(HandbookWorldTreeType, Geography = 1, WorldView, Biography);

enum class EndlessType : int32 { skill = 1, talent };
enum class LevelBuildingType : int32 { Drop = 1, Collect, Chest, Lottery, DefBoss };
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
enum class TreasureUpDownType : int32 {
  none = 0,
  tomb,
  bell,
  defBoss,
  goodLuck,
  copyTransfer,
  collectBoxWood = 11,
  collectBoxIron,
  collectBoxCopper,
  collectBoxSilver,
  collectBoxGold,
  collectLuck,
  BoxMonsterWood = 21,
  BoxMonsterIron,
  BoxMonsterCopper,
  BoxMonsterSilver,
  BoxMonsterGold,
  BoxMonsterAttr
};
