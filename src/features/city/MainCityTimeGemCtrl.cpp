/*
 * Lights the gems of a disk that the role has earned, keeping their numbers in a sign of the role;
 * Awake must have read that sign before CheckNewState compares against it.
 */
#include "features/city/MainCityTimeGemCtrl.h"

#include "engine/scene/SceneObject.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"

static constexpr const char* kLitGems = "MainCityGemInfo";  // sign of the role: "1,2,14"

// Item id first, then the number of the gem that it lights.
static constexpr std::pair<int32, int32> kGems[] = {
    {10161, 10}, {10162, 8}, {10163, 9}, {10164, 1}, {10165, 14}, {10166, 15}, {10167, 12}, {10168, 11}, {10169, 13},
    {10170, 7},  {10171, 5}, {10172, 4}, {10173, 3}, {10174, 2},  {10175, 6},  {10176, 18}, {10177, 16}, {10178, 17}};

void MainCityTimeGemCtrl::Awake() {
  tDataIds_.clear();
  for (auto& part : Split(Store()->GetSignStrValue(kLitGems), ','))
    tDataIds_.push_back(ParseNumber<int32>(part).value_or(0));
  for (int32 gem : tDataIds_) ShowGem(gem);
}

void MainCityTimeGemCtrl::ShowGem(int32 gem) const {
  // Names of the stones use two digits: 7 becomes "07", 14 stays "14".
  const std::string number = (gem < 10 ? "0" : "") + std::to_string(gem);
  if (auto stone = object->Find("S_Prop_SeerDoor_Disk_con/S_Prop_SeerDoor_Disk/S_Prop_SeerDoor_Gemstone/"
                                "S_Prop_SeerDoor_Gemstone" +
                                number))
    stone->SetActive(true);
}

std::vector<int32> MainCityTimeGemCtrl::CheckNewState(bool unlock) {
  std::vector<int32> found;
  for (auto [item, gem] : kGems)
    if (!std::ranges::count(tDataIds_, gem) && Store()->IsHaveItemOrEquip(item)) found.push_back(gem);
  // Without unlock this only reports. With it, the whole list is saved, not just the new gems:
  // "1,2" and item 10165 give "1,2,14", and a second call no longer finds 14.
  if (!unlock) return found;
  tDataIds_.insert(tDataIds_.end(), found.begin(), found.end());
  std::string lit;
  for (int32 gem : tDataIds_) lit += (lit.empty() ? "" : ",") + std::to_string(gem);
  CClientSendMessage::SaveRoleSignStrValue(kLitGems, lit);
  for (int32 gem : found) ShowGem(gem);
  return found;
}
