/*
 * Picks the prefabs that a character is drawn with: those of the fashion worn, or the usual path
 * handed in by the caller when there is none. A weapon fashion keeps several paths in one string,
 * and kWeaponSlots turns job, status and slot name into a position among them.
 */
#include "features/skills/LoadFashionInfo.h"

#include "com/com_item.pb.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_job_change.pb.h"
#include "data/rows/Fashions.h"

namespace {

constexpr int32 kCaster = 1007;

// Where a job holds its weapons in a state. A fashion has a model for each, in this order.
struct WeaponSlots {
  int32 onlyJobId, status;
  std::initializer_list<const char*> names;
};
const WeaponSlots kWeaponSlots[] = {
    {1003, 1, {"weapon_hand_right"}},
    {1003, 2, {"weapon_hand_right"}},
    {1004, 1, {"weapon_hand_right"}},
    {1004, 2, {"weapon_hand_right"}},
    {1005, 1, {"weapon_hand_right"}},
    {1005, 2, {"weapon_hand_right"}},
    {1006, 1, {"Shortgunw", "Shortgunb"}},
    {kCaster, 1, {"Shortgund", "Shortgund"}},
    {1008, 1, {"Shortgunh_right", "Shortgunh_left"}},
};

// Gives -1 for an unlisted pair of job and status as well as for an unknown name. Job 1006 in
// status 1 has "Shortgunb" at 1, while status 2 gives -1 for it.
int32 PlaceOfSlot(int32 onlyJobId, int32 status, const std::string& slotName) {
  for (auto& slots : kWeaponSlots) {
    if (slots.onlyJobId != onlyJobId || slots.status != status) continue;
    auto name = std::ranges::find(slots.names, slotName);
    return name == slots.names.end() ? -1 : static_cast<int32>(name - slots.names.begin());
  }
  return -1;
}

}  // namespace

LoadFashionInfo::LoadFashionInfo(Ptr<Data::FashionInfo> only) {
  switch (FashionTypeOf(*only)) {
    case Proto::Com::FT_Clothes: clothFashion = only; break;
    // Filed under status 1 alone, so a lookup for status 2 falls back to the usual path.
    case Proto::Com::FT_Weapon: weaponFashionDic[1] = only; break;
    default: commonFashionDic[only->fashion_type()] = only;
  }
}

std::string LoadFashionInfo::GetRolePrefabPath(int32 jobId, int32 skillType, const std::string& usualPath) const {
  if (!clothFashion) return usualPath;
  return GetRealFashionPath(*clothFashion, *DataManager::Instance()->GetJobChangeByIDJOB(jobId, skillType));
}

std::string LoadFashionInfo::GetRoleWeaponPrefabPath(int32 onlyJobId, int32 status, const std::string& slotName,
                                                     const std::string& usualPath) const {
  const int32 place = PlaceOfSlot(onlyJobId, status, slotName);
  auto weapon = weaponFashionDic.Or(status);
  auto job = DataManager::Instance()->GetJobChangeById(onlyJobId);
  if (place < 0 || !weapon || !job) return usualPath;
  const auto paths = Split(GetRealFashionPath(*weapon, *job), ';');
  // A fashion may name fewer models than the job has slots.
  if (static_cast<size_t>(place) >= paths.size()) return usualPath;
  std::string path(paths[static_cast<size_t>(place)]);
  const size_t end = path.find('.');
  // The suffix goes before the first dot: "a/gun.prefab" becomes "a/gun_caster.prefab".
  if (onlyJobId == kCaster && end != std::string::npos) path.insert(end, "_caster");
  return path;
}
