#pragma once

#include "Forward.h"
#include "lang/Lang.h"
#include "net/records/SkillLinks.h"

// Small records and enumerations that the store is made of.

struct ResGuildInfo;
struct SoulCoreItemVo;
enum class GuideStartType : int32;
enum class GuideEndType : int32;

enum class CityFlagType : int32 { CurrentCity = 0, InitialCity = 1000, RoyalCity = 1006, GhostdomCity = 1007 };
enum class COG_MODE : int32 { multiplayer = 0, QUICK, NET };
enum class RuneBagType : int32 { all = 0, attack, defense, resume, function };
enum class TeamBattleInstType : int32 { Activity = 1, Plot };
enum class WolfType : int32 { Wolf = 0, Plague, King };
enum class InviteMsgType : int32 { Chaos = 0, ChallengeGod, GuildBall };
enum class RuneUplevelState : int32 { nono = 0, yes, noEnoughNum, maxLevel };
enum class SkillChoosePos : int32 { SkillChoosePos_Mid = 1, SkillChoosePos_Left, SkillChoosePos_Right };

// Lists and orders of the bags.
enum class BagShowType : int32 {
  BagShowType_Item = 0,
  BagShowType_Equip,
  BagShowType_EquipOnBody,
  BagShowType_FashionOnBody
};
enum class EquipBagShowType : int32 {
  EquipBagShowType_None = 0,
  EquipBagShowType_All,
  EquipBagShowType_Weapon,
  EquipBagShowType_Armor,
  EquipBagShowType_Ornament,
  EquipBagShowType_Resolve_All,
  EquipBagShowType_Resolve_Weapon,
  EquipBagShowType_Resolve_Armor,
  EquipBagShowType_Resolve_Ornament
};
enum class SoulCoreBagShowType : int32 {
  None = 0,
  All,
  Attack,
  Defense,
  Resume,
  Skill,
  Material,
  Cultivate_All,
  Cultivate_Attack,
  Cultivate_Defense,
  Cultivate_Resume,
  Cultivate_Skill,
  Cultivate_Material,
  BreachShortcut_Easy,
  BreachShortcut_Smart
};
enum class SoulCoreSortType : int32 {
  BagSortType_Quality = 0,
  BagSortType_Level,
  BagSortType_StarLevel,
  BagSortType_ProgressLevel,
  BagSortType_Functional
};

// Tutorial rings of the role.
struct GuideInfoVo {
  std::vector<int32> completeRings;
  std::vector<int32> doingRings;  // waiting to run, or interrupted
  int32 currentTimes = 0;
  int32 CurrentRing = 0;
  int32 currentStep = 1;

  bool IsDirty(const std::vector<int32>& rings) const;  // some of them is not among the completed ones
  void UpdateCurRing();
};

struct GuideEventInfoVo {
  GuideStartType startType{};
  std::string guideStartParam;
  GuideEndType endType{};
  std::string guideEndParam;
};

// What affixes take off a cost or a time: first the fraction, then the fixed part.
struct EntryAdd {
  int32 fixAdd = 0;
  float percentAdd = 0;

  EntryAdd& operator+=(const EntryAdd& other) {
    fixAdd += other.fixAdd;
    percentAdd += other.percentAdd;
    return *this;
  }
};

struct SkillPos {
  int32 linkid = 0;
  int32 posid = 0;
};

struct LevelEventInfo {
  Ptr<Data::Instance> instData;
  int32 event_pos = 0;
  bool event_show = false;  // its tip has been shown
};

struct ChapterActivityOpenInfo {
  int32 ActivityId = 0;
  int32 ChapterId = 0;
  int64 OpenTime = 0;  // server time in ms
};

struct LevelCheckInfo {
  int32 levelid = 0;
  int32 leveldiff = 0;
  int32 SacrificeSavior = 0;
};

struct everRankPassInfo {
  int32 rankID = 0;
  int64 selfTime = 0;
  Shared<Proto::Com::EverRankRecord> fastInfo;
};

struct GuildRank {
  Shared<ResGuildInfo> guildInfo;
  int32 Rank = 0;
};

struct InviteMsgItem {
  InviteMsgType type{};
  uint64 teamid = 0;
  std::string inviterName;
  int32 instanceId = 0;
  float time = 0;  // game time at which it was queued
};

// What a product costs in a currency.
struct PriceInfo {
  std::string currency;
  float price = 0;
  float fullPrice = 0;  // without its discount
};

// A breach that the shortcut proposes.
struct BreachShortcutRowData {
  Shared<SoulCoreItemVo> mOrigin;
  Shared<SoulCoreItemVo> mMaterial1, mMaterial2, mMaterial3;
  Shared<SoulCoreItemVo> mResult;
  bool isChoosed = true;
};
