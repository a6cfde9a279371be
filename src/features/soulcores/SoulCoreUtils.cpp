#include "features/soulcores/SoulCoreUtils.h"

#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_starup_add.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/records/SoulCores.h"

namespace SoulCoreUtils {

int32 GetSoulCoreAttrAdd_l(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level) {
  if (!soulCore) return 0;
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
  std::erase_if(slots, [](const SkillSlot& slot) { return !slot.skill; });
  return slots;
}

int32 GetSouldCoreSkillTotalBBlv(const SoulCoreItemVo& core) {
  int32 sum = 0;
  for (auto& slot : SkillSlots(*core.sData, *core.sInfo)) sum += slot.skill->bblv;
  return sum;
}

int32 GetSkillTotalLimitAddMax(const Data::Soulcore& row) {
  int32 skills = 0;
  for (int32 id : {row.skill1_id(), row.skill2_id(), row.skill3_id(), row.skill4_id(), row.skill5_id(), row.skill6_id()})
    skills += id > 0;
  return 2 * skills;
}

}  // namespace SoulCoreUtils
