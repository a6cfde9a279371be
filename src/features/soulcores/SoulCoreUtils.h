#pragma once
#include <functional>
#include <string>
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
  size_t place = 0;  // from 0
};
std::vector<SkillSlot> SkillSlots(const Data::Soulcore& row, const SoulCoreInfo& core);  // those that hold a skill

int32 GetSouldCoreSkillTotalBBlv(const SoulCoreItemVo& core);      // second levels of its skills together, ...
int32 GetSkillTotalLimitAddMax(const Data::Soulcore& row);         // and the most that they can reach
int32 GetSoulCoreSkillTotalLvAdd(const SoulCoreItemVo& core);      // levels that its skills have gained
int32 GetCurSouldCoreSkillTotalLv(const SoulCoreItemVo& core);     // of those that are open, ...
int32 GetCurSouldCoreSkillTotalLvMax(const SoulCoreItemVo& core);  // and their limits

bool IsFighter(const Data::Soulcore& row);  // no material
// Cores of one layer are one figure, and so are those of one row that has none.
bool IsSameFigure(const Data::Soulcore& a, const Data::Soulcore& b);
std::string ProgressSprite(int32 progress);
Map<int32, int32> CostOf(const Data::SoulcoreProgressConsum& row);

// ---- Growth, for previews and for the server

enum MaterialType : int32 { kExperience = 5, kSkillMaterial, kLimitMaterial, kLevelMaterial, kBreachMaterial };

struct Material {
  const Data::Soulcore* row = nullptr;
  const SoulCoreInfo* info = nullptr;
  const Data::SoulcoreExp* exp = nullptr;  // of its own star and level; there may be none
};
struct Gain {
  int32 experience = 0, gold = 0;  // the second is the price
  int32 level = 0, progress = 0;   // at least so much afterwards
  int32 skillLevels = 0;
  int32 limits = 0;  // so often one of a skill rises
};
Gain GainOf(const Data::Soulcore& row, const SoulCoreInfo& core, const std::vector<Material>& materials);

struct Height {
  int32 level = 0, experience = 0;  // the second within that level
};
// At a star, which limits it. From one level to the next it takes what the function says; below 1: there is no next.
Height HeightAfter(const SoulCoreInfo& core, const Gain& gain, int32 star,
                   const std::function<int32(int32 level)>& upgrade);

}  // namespace SoulCoreUtils
