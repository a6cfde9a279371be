#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct SoulCoreInfo;
struct SoulCoreItemVo;
struct SoulCoreSkill;

namespace SoulCoreUtils {

// Values of the three attributes of a soul core at a level; there may be no row for its star.
int32 GetSoulCoreAttrAdd_l(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level);
int32 GetSoulCoreAttrAdd_2(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level);
int32 GetSoulCoreAttrAdd_3(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level);

struct SkillSlot {
  int32 skillId = 0, star = 0;  // it opens at this star level
  const SoulCoreSkill* skill = nullptr;
};
std::vector<SkillSlot> SkillSlots(const Data::Soulcore& row, const SoulCoreInfo& core);  // those that hold a skill

int32 GetSouldCoreSkillTotalBBlv(const SoulCoreItemVo& core);  // second levels of its skills together, ...
int32 GetSkillTotalLimitAddMax(const Data::Soulcore& row);     // and the most that they can reach

}  // namespace SoulCoreUtils
