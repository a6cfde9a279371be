/*
 * Works out, from table rows and a core's saved state, its attribute bonuses, skill totals and
 * what it gains from materials. SkillSlots pairs the six skill columns of a row with the six saved
 * skills, and Sum filters those pairs for the totals of levels and limits. Growth takes two steps:
 * GainOf adds up what the materials bring, then HeightAfter turns that into a level and the
 * experience left. Nothing here changes a core or keeps state between calls.
 */
#include "features/soulcores/SoulCoreUtils.h"

#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "data/data_soulcore_starup_add.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/records/SoulCores.h"

namespace SoulCoreUtils {

int32 GetSoulCoreAttrAdd_l(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level) {
  if (!soulCore) return 0;
  // Level 1 adds nothing of its own: with 12 a level and 30 for the star, level 5 gives 12 * 4 +
  // 30 = 78.
  return soulCore->attribute1_add() * (level - 1) + (star ? star->attribute1_add() : 0);
}
int32 GetSoulCoreAttrAdd_2(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level) {
  if (!soulCore) return 0;
  return soulCore->attribute2_add() * (level - 1) + (star ? star->attribute2_add() : 0);
}
int32 GetSoulCoreAttrAdd_3(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level) {
  if (!soulCore) return 0;
  return soulCore->attribute3_add() * (level - 1) + (star ? star->attribute3_add() : 0);
}

std::vector<SkillSlot> SkillSlots(const Data::Soulcore& row, const SoulCoreInfo& core) {
  std::vector<SkillSlot> slots = {
      {row.skill1_id(), row.skill1_star(), core.sk1.Get()}, {row.skill2_id(), row.skill2_star(), core.sk2.Get()},
      {row.skill3_id(), row.skill3_star(), core.sk3.Get()}, {row.skill4_id(), row.skill4_star(), core.sk4.Get()},
      {row.skill5_id(), row.skill5_star(), core.sk5.Get()}, {row.skill6_id(), row.skill6_star(), core.sk6.Get()},
  };
  // Places are numbered before empty slots go, so they stay column numbers: with only the first
  // and fourth skill they are 0 and 3. Sum depends on this.
  for (size_t i = 0; i < slots.size(); i++) slots[i].place = i;
  std::erase_if(slots, [](const SkillSlot& slot) { return !slot.skill; });
  return slots;
}

namespace {

// Over the skills that the table gives it. The last three count only once the fourth is there, or has a level.
template <class F>
int32 Sum(const Data::Soulcore& row, const SoulCoreInfo& info, bool isFourthLearned, bool isOpen, F value) {
  // Without a fourth skill only places 0 to 2 count; with isFourthLearned, a fourth skill still at
  // level 0 changes nothing either.
  const bool hasMore = info.sk4 && (!isFourthLearned || info.sk4->lv >= 1);
  int32 sum = 0;
  for (auto& slot : SkillSlots(row, info))
    if (slot.place < (hasMore ? 6 : 3) && slot.skillId >= 1 && (!isOpen || info.StarLv >= slot.star))
      sum += value(*slot.skill);
  return sum;
}

int32 RaisedLimits(const Data::Soulcore& row, const SoulCoreInfo& core) {
  return Sum(row, core, false, false, [](auto& skill) { return skill.bblv; });
}

}  // namespace

int32 GetSouldCoreSkillTotalBBlv(const SoulCoreItemVo& core) { return RaisedLimits(*core.sData, *core.sInfo); }
int32 GetSoulCoreSkillTotalLvAdd(const SoulCoreItemVo& core) {
  // A skill starts at level 1, so levels 3, 1 and 2 count as 2 + 0 + 1 = 3 gained.
  return Sum(*core.sData, *core.sInfo, true, false, [](auto& skill) { return skill.lv - 1; });
}
int32 GetCurSouldCoreSkillTotalLv(const SoulCoreItemVo& core) {
  return Sum(*core.sData, *core.sInfo, true, true, [](auto& skill) { return skill.lv; });
}
int32 GetCurSouldCoreSkillTotalLvMax(const SoulCoreItemVo& core) {
  return Sum(*core.sData, *core.sInfo, true, true, [](auto& skill) { return skill.lvMax; });
}

int32 GetSkillTotalLimitAddMax(const Data::Soulcore& row) {
  int32 skills = 0;
  for (int32 id :
       {row.skill1_id(), row.skill2_id(), row.skill3_id(), row.skill4_id(), row.skill5_id(), row.skill6_id()})
    skills += id > 0;
  // Each skill in the table can be raised twice, so four ids above 0 give 8.
  return 2 * skills;
}

bool IsFighter(const Data::Soulcore& row) { return row.type() <= 4; }
bool IsSameFigure(const Data::Soulcore& a, const Data::Soulcore& b) {
  // Layer 0 falls back to the row id, and a negative layer matches nothing, not even itself.
  return a.layer() > 0 ? a.layer() == b.layer() : a.layer() == 0 && a.id() == b.id();
}
std::string ProgressSprite(int32 progress) { return "pic_HunHe_QiangHuaShuZhi_" + std::to_string(progress); }

Map<int32, int32> CostOf(const Data::SoulcoreProgressConsum& row) {
  Map<int32, int32> costs;
  auto add = [&](int32 item, int32 count) {
    // An item named in two columns is added up: 2 and 3 of it become 5.
    if (item > 0 && count > 0) costs[item] += count;
  };
  add(row.base_consum1_id(), row.base_consum1_count());
  add(row.base_consum2_id(), row.base_consum2_count());
  add(row.base_consum3_id(), row.base_consum3_count());
  return costs;
}

// ---- Growth

// A material core's own figure, quality or kind says what it does for skills.
static int32 SkillLevelsOf(const Data::Soulcore& row, const Material& material) {
  const int32 type = material.row->type();
  // One of another quality falls through to the next check and gives 0, being no fighter.
  if ((type == kBreachMaterial || type == kSkillMaterial) && material.row->quality() == row.quality()) return 1;
  if (!IsFighter(*material.row) || !IsSameFigure(*material.row, row)) return 0;
  // The core itself is worth one level, and the levels its skills gained are passed on: skills at
  // 3, 1 and 1 give 1 + 2 = 3.
  return 1 + Sum(*material.row, *material.info, true, false, [](auto& skill) { return skill.lv - 1; });
}

Gain GainOf(const Data::Soulcore& row, const SoulCoreInfo& core, const std::vector<Material>& materials) {
  constexpr int32 kGivenLevel = 60;
  Gain gain{.level = core.Lv, .progress = core.ProgLv};
  for (const Material& material : materials) {
    if (material.exp) gain.gold += material.exp->gold_cost();
    gain.skillLevels += SkillLevelsOf(row, material);
    gain.limits += material.row->type() == kLimitMaterial;
    // Only the surplus of raised limits passes over: 5 against 2 gives 3, and 1 against 2 gives 0.
    if (material.row->is_cherish() && !row.is_cherish() && IsSameFigure(*material.row, row))
      gain.limits += std::max(RaisedLimits(*material.row, *material.info) - RaisedLimits(row, core), 0);
    if (material.row->type() == kLevelMaterial) {
      // A core at 45 goes to 60, while one at 72 keeps its level.
      gain.level = std::max(core.Lv, kGivenLevel);
    } else if (!IsFighter(*material.row)) {
      gain.experience += material.row->sp_exp();
    } else {
      if (material.exp) gain.experience += material.exp->payback_exp();
      if (IsSameFigure(*material.row, row) && material.info->ProgLv > core.ProgLv)
        gain.progress = material.info->ProgLv;
    }
  }
  return gain;
}

Height HeightAfter(const SoulCoreInfo& core, const Gain& gain, int32 star, const std::function<int32(int32)>& upgrade) {
  const int32 limit = star * 10;
  // The star caps a given level, 60 becoming 40 at star 4, but the outer max keeps a core from
  // falling below where it was.
  Height height = {std::max(core.Lv, std::min(gain.level, limit)), gain.experience};
  // Stored experience belongs to the old level, so it is dropped when the level has jumped.
  if (height.level == core.Lv) height.experience += core.exp;
  while (height.level < limit) {
    const int32 needed = upgrade(height.level);
    // From level 10 with 350 and costs of 100, 200 and 200, the loop ends at 12 with 50 left.
    if (needed < 1 || height.experience < needed) break;
    height.experience -= needed;
    height.level++;
  }
  // Nothing is saved up at the limit; what is left over is lost.
  if (height.level >= limit) height.experience = 0;
  return height;
}

}  // namespace SoulCoreUtils
