/*
 * Sorts a single fashion into the slot that its type calls for, and turns the fashions worn into
 * the model paths to load, keeping the caller's usual path where no fashion applies.
 */
#include "features/skills/fashion/LoadFashionInfo.h"

#include "com/com_item.pb.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_job_change.pb.h"
#include "data/rows/Fashions.h"
#include "features/skills/fashion/FashionControl.h"

static constexpr int32 kCaster = 1007;

LoadFashionInfo::LoadFashionInfo(Ptr<Data::FashionInfo> only) {
  switch (FashionTypeOf(*only)) {
    case Proto::Com::FT_Clothes: clothFashion = only; break;
    case Proto::Com::FT_Weapon: weaponFashionDic[1] = only; break;
    default: commonFashionDic[only->fashion_type()] = only;
  }
}

// Looks at state 1 alone, so a weapon kept under another state does not count, and with none in
// state 1 the answer is false.
bool LoadFashionInfo::Holds(std::initializer_list<int32> weapons) const {
  auto* held = weaponFashionDic.Find(1);
  return held && Has(weapons, (*held)->fashion_id());
}

std::string LoadFashionInfo::GetRolePrefabPath(int32 jobId, int32 skillType, const std::string& usualPath) const {
  if (!clothFashion) return usualPath;
  auto job = DataManager::Instance()->GetJobChangeByIDJOB(jobId, skillType);
  return Replace(GetRealFashionPath(*clothFashion, *job), "{0}", std::to_string(jobId));  // cut for each hero
}

std::string LoadFashionInfo::GetRoleWeaponPrefabPath(int32 onlyJobId, int32 status, const std::string& slotName,
                                                     const std::string& usualPath) const {
  const int32 place = FashionControl::GetFashionWeaponIndexByJobStatusAndSlotName(onlyJobId, status, slotName);
  auto weapon = weaponFashionDic.Or(status);
  auto job = DataManager::Instance()->GetJobChangeById(onlyJobId);
  if (place < 0 || !weapon || !job) return usualPath;
  // One string lists the models for all places, parted by ';': of "a.x;b.x", place 1 takes "b.x"
  // and place 2 falls back on the usual path.
  const auto paths = Split(GetRealFashionPath(*weapon, *job), ';');
  if (static_cast<size_t>(place) >= paths.size()) return usualPath;
  std::string path(paths[static_cast<size_t>(place)]);
  // The suffix goes in before the first dot, so "b.x" becomes "b_caster.x"; a path without a dot
  // stays whole.
  const size_t end = path.find('.');
  if (onlyJobId == kCaster && end != std::string::npos) path.insert(end, "_caster");
  return path;
}
