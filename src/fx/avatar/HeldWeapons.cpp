/*
 * Puts weapons on a figure as the table row for its job, state and style lists them. WeaponsOf
 * turns the row into places and model paths. HoldWeapons loads each and hangs a copy on the figure
 * when it arrives, while FetchWeapons loads the same list ahead and just reports the end. Without
 * a row HoldWeapons does nothing, and FetchWeapons reports at once.
 */
#include "fx/avatar/HeldWeapons.h"

#include "com/com_skill.pb.h"
#include "content/ResourceManager.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_role_SPState_info.pb.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneObject.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "ui/SmallWords.h"

static Handle<SceneObject> PutInto(Handle<SceneObject> slot, Handle<SceneObject> asset, bool isPlacedByFashion) {
  auto weapon = asset->Copy(slot);
  weapon->ResetLocalPose();
  weapon->SetActive(true);
  // A body that physics moves would drop out of the hand.
  for (auto& body : weapon->GetAllBelow<RigidBody>(true)) body->isKinematic = true;
  if (!isPlacedByFashion) return weapon;
  // The left one is tried last, so its pose stays if both exist.
  for (const char* hand : {"slots_hand_R", "slots_hand_L"})
    if (auto place = slot->FindBelow(hand)) {
      weapon->localPosition = place->localPosition;
      weapon->localRotation = place->localRotation;
      weapon->localScale = place->localScale;
    }
  return weapon;
}

// Each with its place on the figure.
static std::vector<std::pair<std::string, std::string>> WeaponsOf(int32 job, int32 style, int32 state,
                                                                  Shared<LoadFashionInfo> fashion) {
  std::vector<std::pair<std::string, std::string>> weapons;
  auto data = DataManager::Instance();
  auto row = data->GetRoleSPStateInfo(job, state, style);
  if (!row) return weapons;
  // An entry such as "hand_R,205" puts piece 205 on hand_R, and semicolons part the entries. One
  // that doesn't have exactly two parts is passed over.
  for (auto& entry : Split(row->weaponroot(), ';')) {
    auto parts = Split(entry, ',');
    if (parts.size() != 2) continue;
    std::string path = data->GetEquipAvatarPath(Ex::ParseInt(parts[1]), job, Proto::Com::ImprintNone);
    if (path.empty()) continue;
    if (fashion) path = fashion->GetRoleWeaponPrefabPath(row->roleid(), state, parts[0], path);
    weapons.emplace_back(parts[0], path);
  }
  return weapons;
}

void HoldWeapons(Handle<SceneObject> figure, int32 job, int32 style, int32 state, Shared<LoadFashionInfo> fashion,
                 Action<Handle<SceneObject>> held) {
  auto row = DataManager::Instance()->GetRoleSPStateInfo(job, state, style);
  if (!row) return;
  const bool hasFashion = fashion && fashion->weaponFashionDic.contains(state);
  // Hidden now and not when the new ones arrive, so the two aren't seen together.
  if (!row->weaponroot().empty()) FashionControl::HideDefaultWeapon(figure);
  for (auto& [place, path] : WeaponsOf(job, style, state, fashion)) {
    // Runs when the load is done, which may be after this call has returned, so it holds copies
    // and asks again whether the figure is still there.
    auto loaded = [=, place = place](Shared<ResLoadParams>, Handle<Object> asset) {
      auto slot = asset && figure ? figure->FindBelow(place) : nullptr;
      if (slot) held(PutInto(slot, asset.As<SceneObject>(), job == 1006 && style == 2 && hasFashion));
    };
    ResourceManager::Instance()->LoadResource(path, ResLoadDelegate(loaded));
  }
  if (job != 1003 || style != 1) return;
  // The sheath is shown unless the fashion has a weapon for this state.
  if (auto sheath = figure->FindBelow("Role03_Assassins_aw001_sheath_pf")) sheath->SetActive(!hasFashion);
}

void FetchWeapons(int32 job, int32 style, int32 state, Shared<LoadFashionInfo> fashion, Action<> there) {
  const auto weapons = WeaponsOf(job, style, state, fashion);
  // Shared by all the callbacks and set to the full count before the first load starts, so that a
  // load done at once can't report too early.
  auto toCome = MakeShared<size_t>(weapons.size());
  // With nothing to load, no callback would come to report the end.
  if (weapons.empty()) return there();
  for (auto& [place, path] : weapons)
    ResourceManager::Instance()->LoadResource(path, ResLoadDelegate([=](Shared<ResLoadParams>, Handle<Object>) {
                                                if (--*toCome == 0) there();
                                              }));
}
