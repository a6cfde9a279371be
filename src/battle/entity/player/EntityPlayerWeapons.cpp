// Weapons of a hero after the first one: jobs whose weapon, and with it their outfit, changes with a status.
#include <algorithm>

#include "battle/action/RoleActionData.h"
#include "battle/entity/OutfitChange.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_BSstate.pb.h"
#include "data/data_role_SPState_info.pb.h"
#include "features/session/NetworkRoleServer.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/avatar/PartsControl.h"
#include "fx/avatar/WeaponImprintEffectBase.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"

namespace {

// "Sword(Clone)" becomes "Sword". Without the suffix find returns npos, and substr then keeps the
// whole name.
std::string WithoutClone(const std::string& name) { return name.substr(0, name.find("(Clone)")); }

}  // namespace

// ---- What it fights with. The store knows it of the own hero only.

bool EntityPlayerMain::HoldsHammer() const {
  // Another hero's weapon is read from his fashion info; as long as he has none, the answer is no.
  return IsSelfEntity() ? Store()->IsHammerOnBody() : fashionInfo && fashionInfo->Holds(kHammers);
}
bool EntityPlayerMain::HoldsSickle() const {
  return IsSelfEntity() ? Store()->IsSickleOnBody() : fashionInfo && fashionInfo->Holds(kSickles);
}

// ---- Weapons that have been made

// Jobs of one line share their weapons.
int32 EntityPlayerMain::RecordJob(int32 jobId) const {
  // Only the job of the stored role is translated, to the other job of its line. Recording and
  // searching both go through here, so they agree on the key.
  if (jobId != Store()->RoleBaseInfo->role_job()) return jobId;
  auto change = DataManager::Instance()->GetJobChangeByIDJOB(jobId, roleInfo->JobSign);
  return change ? change->other_job_id() : jobId;
}

// Remembers a weapon and tells whether it was known already. The callers pass the name of the bone
// as path, not the path of the asset.
bool EntityPlayerMain::recordRoleWeapon(int32 jobId, int32 statusId, const std::string& path,
                                        Handle<SceneObject> weapon) {
  const RoleWeapon made{RecordJob(jobId), statusId, path, weapon};
  if (Has(roleWeapons_, made)) return true;
  roleWeapons_.push_back(made);
  return false;
}

Handle<SceneObject> EntityPlayerMain::containsRoleWeapon(int32 jobId, int32 statusId, const std::string& path,
                                                         const std::string& weaponName) const {
  jobId = RecordJob(jobId);
  for (auto& made : roleWeapons_)
    if (made.job == jobId && made.status == statusId && made.path == path && made.weapon &&
        made.weapon->name == weaponName)
      return made.weapon;
  return nullptr;
}

// ---- Ahead of the first change

void EntityPlayerMain::Role3WeaponModelPreLoad() {
  auto tables = DataManager::Instance();
  const int32 job = roleInfo->property_id;
  const auto imprint = Store()->RoleImprintType;
  std::string inHand;
  // Status 1 must come first, because inHand is taken from it and the later ones are compared with
  // it.
  for (int32 status : {1, 2, 3}) {
    auto row = tables->GetRoleSPStateInfo(job, status, roleInfo->JobSign);
    if (!row) continue;
    for (auto& entry : Split(row->weaponroot(), ';')) {
      auto pairs = BonesAndItems(entry);
      if (pairs.empty()) continue;
      auto& [bone, item] = pairs[0];
      const std::string usual = tables->GetEquipAvatarPath(item, job, imprint);
      if (status == 1) inHand = usual;
      std::string path = usual;
      if (isLoadFashion && fashionInfo) {
        // What he wears stays in his hand in his other shape and for the final skill.
        const bool isKept = usual == inHand && !fashionInfo->weaponFashionDic.contains(status);
        path = fashionInfo->GetRoleWeaponPrefabPath(roleInfo->BSStatus()->roleid(), isKept ? 1 : status, bone, usual);
      }
      if (path.empty()) continue;
      ResourceManager::Instance()->LoadResource(
          path, ResLoadDelegate(this, [=, this, bone = bone, figure = m_EntityGoTemp](auto, Handle<Object> asset) {
            auto weapon = asset.As<SceneObject>();
            if (weapon && figure == m_EntityGoTemp) KeepWeaponReady(weapon, status, bone, usual);
          }));
    }
  }
  if (!isLoadFashion || !fashionInfo || fashionInfo->weaponFashionDic.empty()) return;
  if (auto fashion = m_EntityGoDyncTemp->Get<FashionControl>())
    fashion->UpdateDefaultWeapon(tables->GetJobChangeByIDJOB(job, roleInfo->JobSign)->other_job_id(),
                                 fashionInfo->weaponFashionDic);
}

// Hidden at its bone, under the name of the usual model, so that the change finds it.
void EntityPlayerMain::KeepWeaponReady(Handle<SceneObject> asset, int32 status, const std::string& bone,
                                       const std::string& usualPath) {
  const int32 job = roleInfo->property_id;
  if (auto made = containsRoleWeapon(job, status, bone, asset->name)) {
    // The change may have been quicker than this load. The weapon in his hand has to stay visible,
    // while another is hidden until its turn.
    if (made != lastWeapon_) made->SetActive(false);  // he may have drawn it already
    return;
  }
  if (!m_EntityGoTemp) return;
  auto weapon = asset->Copy();
  recordRoleWeapon(job, status, bone, weapon);
  // TakeWeapon searches by the name of the asset that it has loaded, which is the usual one. A
  // fashion model under its own name wouldn't be found, and a second weapon would be made.
  weapon->name = ModelName(usualPath);
  auto node = CommonUtil::FindTransform(m_EntityGoTemp, bone, true);
  // HideWeapons looks only below bones that are registered here.
  roleInfo->AddWeaponPath(bone);
  weapon->SetParent(node, false);
  weapon->localPosition = {};
  weapon->localRotation = {};
  weapon->SetActive(false);
  // Equal names mean the usual model, for which the zeroed pose is right. Another name means a
  // fashion, which takes its pose from a slot below the bone.
  if (asset->name == weapon->name) return;

  for (auto place : {"slots_hand_R", "slots_hand_L"}) {  // of a fashion
    auto slot = node->Find(place);
    // An inactive slot doesn't count. If both are active, the left one is read last and decides.
    if (!slot || !slot->ActiveSelf()) continue;
    weapon->localPosition = slot->localPosition;
    weapon->localRotation = slot->localRotation;
    weapon->localScale = slot->localScale;
  }
}

// ---- The change of the third job

void EntityPlayerMain::SwitchWeaponRole3ActualModel(int32 jobid, const std::string& Weaponinfo, int32 weapon_state,
                                                    int32 statusId, int32 nxtStatusId, bool forceStatus) {
  // Without a relay the change is made here at once; with one it goes out as a call through the
  // server.
  if (!IsRelayed())
    return SwitchWeaponRole3ActualModelLocal(jobid, Weaponinfo, weapon_state, statusId, nxtStatusId, false);
  m_NetworkRoleServer->SwitchWeaponRole3ActualModelServerRpc(jobid, Weaponinfo, weapon_state, statusId, nxtStatusId,
                                                             forceStatus);
}

void EntityPlayerMain::SwitchWeaponRole3ActualModelLocal(int32 jobid, const std::string& Weaponinfo, int32 weapon_state,
                                                         int32 statusId, int32 nxtStatusId, bool forceStatus) {
  auto tables = DataManager::Instance();
  roleInfo->InitRole3ComboSkill(weapon_state);
  const std::string usualBone = tables->GetDefaultSlot(Proto::Com::EWP_Weapon, jobid, roleInfo->JobSign);
  roleInfo->AddWeaponPath(usualBone);

  // Shared by the callbacks of this change. Whichever weapon arrives first hides the old ones; if
  // the second did so too, it would hide the first. If nothing can be loaded, the old weapons stay
  // in sight.
  auto isFirst = std::make_shared<bool>(true);  // he keeps the old ones until then
  // Numbers the changes. When change 6 starts while the weapons of change 5 are still loading,
  // those find 5 unequal to 6 and are dropped, so a slow load can't replace a newer weapon.
  const int32 change = ++weaponChange_;
  auto load = [&](const std::string& bone, const std::string& path) {
    ResourceManager::Instance()->LoadResource(
        path, ResLoadDelegate(this, [=, this](Shared<ResLoadParams>, Handle<Object> asset) {
          auto weapon = asset.As<SceneObject>();
          if (!weapon || !m_EntityGoTemp || change != weaponChange_) return;  // his next style or weapon is on its way
          if (std::exchange(*isFirst, false)) HideWeapons();
          TakeWeapon(weapon, bone, statusId, nxtStatusId, forceStatus);
        }));
  };
  // Without a list he gets the weapon of his avatar at the usual bone.
  if (Weaponinfo.empty()) return load(usualBone, avatarInfos_.Or(Proto::Com::EWP_Weapon));
  // Entries are separated by semicolons, and each can name several bones with their items.
  for (auto& entry : Split(Weaponinfo, ';'))
    for (auto& [bone, item] : BonesAndItems(entry))
      load(bone, tables->GetEquipAvatarPath(item, jobid, Store()->RoleImprintType));
}

// Switches off what hangs at the registered weapon bones, but destroys nothing, because TakeWeapon
// shows recorded weapons again.
void EntityPlayerMain::HideWeapons() {
  auto& points = roleInfo->actionData()->virtualPointsData;
  for (auto& path : roleInfo->weaponPaths) {
    auto bone = CommonUtil::FindTransform(m_EntityGoTemp, path, true);
    if (!bone) continue;
    for (size_t i = 0; i < bone->ChildCount(); i++) {
      auto child = bone->Child(i);
      // Virtual points hang at the same bones and are told apart by name. They belong to the
      // action data and not to a weapon, so they stay active.
      bool isPoint = std::any_of(points.begin(), points.end(), [&](auto& point) { return point.name == child->name; });
      if (!isPoint) child->SetActive(false);
    }
  }
}

// Puts a loaded weapon into the hero's hand, taking the recorded copy if there is one, and lets
// the outfit follow when the status is new. HideWeapons has to run before it, or the old weapon
// would stay visible beside the new one.
void EntityPlayerMain::TakeWeapon(Handle<SceneObject> asset, const std::string& path, int32 from, int32 to,
                                  bool forceStatus) {
  const int32 job = roleInfo->property_id;
  // A target status of 0 is looked up as 1, so the weapon preloaded for status 1 is found.
  const int32 status = std::max(to, 1);  // until his first change he is in none, and holds the weapon of the first
  auto weapon = containsRoleWeapon(job, status, path, asset->name);
  if (weapon) {
    // Both KeepWeaponReady and HideWeapons leave a recorded weapon inactive.
    weapon->SetActive(true);
  } else {
    weapon = asset->Copy();
    recordRoleWeapon(job, status, path, weapon);
  }
  // The record holds a handle to this object, so it sees the new name. With "(Clone)" at its end,
  // the next search by the asset's name would miss it.
  weapon->name = WithoutClone(weapon->name);
  auto bone = CommonUtil::FindTransform(m_EntityGoTemp, path, true);
  roleInfo->AddWeaponPath(path);
  weapon->SetParent(bone, false);
  if (m_ActorCtrl && m_ActorCtrl->materialChangeCtrl) m_ActorCtrl->materialChangeCtrl->Init();  // it freezes with him
  // A weapon with a fashion for this status keeps its local pose, such as the one that
  // KeepWeaponReady took from the slots. The others are set to the origin of the bone.
  if (!fashionInfo || !fashionInfo->weaponFashionDic.contains(status)) {
    weapon->localPosition = {};
    weapon->localRotation = {};
  }
  if (auto imprint = weapon->Get<WeaponImprintEffectBase>()) imprint->Init(roleInfo->FightObjId);
  // A change with two weapons gets here twice with the same status. The first one changes the
  // outfit and becomes lastWeapon_; the second just shows its bone, so the outfit change isn't
  // played again.
  if (to == lastStatusId_) return bone->SetActive(true);

  if (auto parts = m_EntityGoTemp->Get<PartsControl>()) ChangeStatus(parts, weapon, from, to, forceStatus);
  // Here the outfit change was given the same object as old and as new weapon, so it is made
  // visible once more.
  if (weapon == lastWeapon_) {
    weapon->SetActive(true);
    Console::Warning("The hero changes to the weapon he already holds");
  }
  // Set after ChangeStatus, which still needs the previous weapon as the old one.
  lastWeapon_ = weapon;
  lastStatusId_ = to;
}

void EntityPlayerMain::ChangeStatus(Handle<PartsControl> parts, Handle<SceneObject> weapon, int32 from, int32 to,
                                    bool forceStatus) {
  OutfitChange{
      roleInfo->property_id, roleInfo->JobSign, roleInfo->FightObjId, parts, lastWeapon_, weapon, from, to, forceStatus}
      .Play();
}

// ---- The job that switches weapons

void EntityPlayerMain::SwitchWeaponActualModel(int32 jobid, const std::string& Weaponinfo) {
  auto tables = DataManager::Instance();
  const std::string usualBone = tables->GetDefaultSlot(Proto::Com::EWP_Weapon, jobid, roleInfo->JobSign);
  roleInfo->AddWeaponPath(usualBone);
  if (m_EntityGo)
    for (auto& path : roleInfo->weaponPaths)
      for (auto model : {m_BSGoFemale, m_EntityGoTemp})
        if (auto bone = model ? CommonUtil::FindTransform(model, path, true) : nullptr; bone && bone->ChildCount() > 0)
          DestroyNow(bone->Child(0));

  auto load = [this](const std::string& bone, const std::string& path) {
    ResourceManager::Instance()->LoadResource(
        path, ResLoadDelegate(this, [this, bone](Shared<ResLoadParams>, Handle<Object> asset) {
          auto weapon = asset.As<SceneObject>();
          if (!weapon) return;
          roleInfo->AddWeaponPath(bone);
          for (auto model : {m_BSGoFemale, m_EntityGoTemp})
            if (auto node = model ? CommonUtil::FindTransform(model, bone, true) : nullptr)
              weapon->Copy(node)->ResetLocalPose();
        }));
  };
  if (Weaponinfo.empty()) load(usualBone, avatarInfos_.Or(Proto::Com::EWP_Weapon));
  for (auto& [bone, item] : BonesAndItems(Weaponinfo))
    load(bone, tables->GetEquipAvatarPath(item, jobid, Store()->RoleImprintType));
  // Doesn't wait for the loads: the combo depends on the weapon's id and not on its model.
  roleInfo->InitFemaleComboSkill(roleInfo->WeaponId);
}

// Looks for the bone where the job usually carries its weapon, not for the weapon itself; a weapon
// listed for another bone isn't considered.
Handle<SceneObject> EntityPlayerMain::FindWeaponTransfrom() const {
  return CommonUtil::FindTransform(
      m_EntityGo,
      DataManager::Instance()->GetDefaultSlot(Proto::Com::EWP_Weapon, roleInfo->property_id, roleInfo->JobSign), true);
}

// Goes through the fashion that the store has on the body and hides the head of the figure when a
// helmet is among it. It acts on m_EntityGoTemp, so the figure must be there, and a new figure
// needs the call again.
void EntityPlayerMain::KeepFashionState() {
  for (auto& fashion : Store()->FashionInfo()->GetFashionListOnBody(FashionInfoManager::Wearer()))
    if (fashion->data->fashion_type() == Proto::Com::FT_Helmet) FashionControl::ShowModelHead(false, m_EntityGoTemp);
}
