#pragma once
#include <array>
#include <functional>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct SoulCoreLinkInfoLimit;

// Loadouts that a mode lends to everybody.
using EquipLookup = std::function<Ptr<Data::Equip>(int32 id, int32 job, int32 difficulty)>;
using SoulcoreLookup = std::function<Ptr<Data::Soulcore>(int32 id)>;

std::array<Ptr<Data::Equip>, 10> TEquipArr(const Data::GodEquipDefault& row, const EquipLookup& getEquipInfo);

Map<int32, Map<int32, int32>> SkillLinkDic(const Data::GodSkillDefault& row);  // link 1 or 2, position from 1: skill
Map<int32, Shared<SoulCoreLinkInfoLimit>> ScLimit(const Data::GodSkillDefault& row,
                                                  const SoulcoreLookup& getSoulcoreInfo);
const std::vector<int32>& ShowSoulcore(const Data::GodSkillDefault& row);  // shown on the detail screen
