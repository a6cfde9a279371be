#pragma once
#include "Forward.h"
#include "lang/Pointers.h"

struct RoleBagItemVo;
struct SoulCoreInfo;
struct SoulCoreItemVo;

// How strong a role, a piece of equipment or a soul core is. Operations with a total add to it; what is absent, and
// what the tables don't rate, counts nothing.
namespace Ex {

float CalcuteOtherRoleFightForce(const Proto::CS::OtherRoleInfoRes& role);
float CalculateRoleBaseFightValue(const Proto::Com::RoleInfo& role);

// What a piece is rated, by where it comes from: its own level, affixes, strengthening, runes.
struct EquipFightLevel {
  int32 base = 0, entries = 0, force = 0, runes = 0;
  int32 Total() const { return base + entries + force + runes; }
};
EquipFightLevel GetEquipFightLevel(Ptr<const Proto::Com::EquipInfo> piece, Ptr<Data::Equip> row, bool withEntries);
void CalculateEquipFightLevel(Ptr<const Proto::Com::EquipInfo> piece, Ptr<Data::Equip> row, float& total,
                              bool withEntries);
int32 GetEntryBattleLevel(const Proto::Com::EntryAttr& entry);
int32 GetEntryBattleLevel(const Proto::Com::EntryAttr& entry, int32 battleLevel, int32 min, int32 max);
int32 AddEntryFightLevel(int32 entryValue, int32 min, int32 max, int32 battleLevel);  // of one whose best gives that
void addEntryFightLevelInfo(float& total, const Proto::Com::EntryAttrInfo& info);

int32 GetSoulCoreFightLevel(Ptr<const SoulCoreInfo> core, Ptr<Data::Soulcore> row);
int32 GetSoulCoreFightLevel(Ptr<Data::Soulcore> row, int32 level, int32 star, int32 advance, int32 skillLevels);
// Over the skills that are unlocked at a star level; -1 stands for the core's own.
int32 GetTotalSkillLv(Ptr<const SoulCoreItemVo> core, int32 star);
bool IsAllSkillFull(Ptr<const SoulCoreItemVo> core, int32 star);  // the first skill must be among them

// A second measure, by attribute and entry scores.
void CalculateEquipFightValue(const RoleBagItemVo& item, float& total);
void addEntryFromInfo(float& total, const Proto::Com::EntryAttrInfo& info);
void CalculateStoneValue(Ptr<Data::Rune> rune, float& total);

int32 GetCritValue(Ptr<Data::CritLevel> row, int32 rating);  // per mille
int32 GetCritValue(Ptr<Data::CritLevel> row, int32 rating, int32 baseCrit);

}  // namespace Ex
