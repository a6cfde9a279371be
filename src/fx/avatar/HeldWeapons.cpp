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
  for (auto& body : weapon->GetAllBelow<RigidBody>(true)) body->isKinematic = true;
  if (!isPlacedByFashion) return weapon;
  for (const char* hand : {"slots_hand_R", "slots_hand_L"})
    if (auto place = slot->FindBelow(hand)) {
      weapon->localPosition = place->localPosition;
      weapon->localRotation = place->localRotation;
      weapon->localScale = place->localScale;
    }
  return weapon;
}

void HoldWeapons(Handle<SceneObject> figure, int32 job, int32 style, int32 state, Shared<LoadFashionInfo> fashion,
                 Action<Handle<SceneObject>> held) {
  auto data = DataManager::Instance();
  auto row = data->GetRoleSPStateInfo(job, state, style);
  if (!row) return;
  const bool hasFashion = fashion && fashion->weaponFashionDic.contains(state);
  if (!row->weaponroot().empty()) FashionControl::HideDefaultWeapon(figure);
  for (auto& entry : Split(row->weaponroot(), ';')) {
    auto parts = Split(entry, ',');
    if (parts.size() != 2) continue;
    std::string path = data->GetEquipAvatarPath(Ex::ParseInt(parts[1]), job, Proto::Com::ImprintNone);
    if (path.empty()) continue;
    if (fashion) path = fashion->GetRoleWeaponPrefabPath(row->roleid(), state, parts[0], path);
    auto loaded = [=, place = parts[0]](Shared<ResLoadParams>, Handle<Object> asset) {
      auto slot = asset && figure ? figure->FindBelow(place) : nullptr;
      if (slot) held(PutInto(slot, asset.As<SceneObject>(), job == 1006 && style == 2 && hasFashion));
    };
    ResourceManager::Instance()->LoadResource(path, ResLoadDelegate(loaded));
  }
  if (job != 1003 || style != 1) return;
  if (auto sheath = figure->FindBelow("Role03_Assassins_aw001_sheath_pf")) sheath->SetActive(!hasFashion);
}
