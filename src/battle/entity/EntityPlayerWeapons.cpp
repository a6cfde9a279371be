// Weapons of a hero after the first one: jobs whose weapon, and with it their outfit, changes with a status.
#include <algorithm>
#include <deque>

#include "app/AppGlobal.h"
#include "battle/action/RoleActionData.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/skill/EnduranceTimer.h"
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
#include "data/data_role_SPstate.pb.h"
#include "data/data_role_weapon_anim.pb.h"
#include "data/rows/Roles.h"
#include "features/session/NetworkRoleServer.h"
#include "features/skills/FashionControl.h"
#include "features/skills/FashionInfoManager.h"
#include "features/skills/LoadFashionInfo.h"
#include "fx/PartsControl.h"
#include "fx/WeaponAnimCtrl.h"
#include "fx/WeaponImprintEffectBase.h"
#include "fx/WeaponVisibleAnim.h"
#include "net/NetDataMgr.h"

namespace {

// "bone,item,bone,item" -> pairs. What is left over is dropped.
std::vector<std::pair<std::string, int32>> BonesAndItems(const std::string& text) {
  // "a,1,b" gives one pair, a with 1. The bound i + 1 keeps the item inside the list, and an empty
  // text gives no pairs, on which callers rely.
  auto words = Split(text, ',');
  std::vector<std::pair<std::string, int32>> pairs;
  for (size_t i = 0; i + 1 < words.size(); i += 2) pairs.emplace_back(words[i], Ex::ParseInt(words[i + 1]));
  return pairs;
}

// A name without the suffix stays whole, since find then returns npos and substr takes everything.
std::string WithoutClone(const std::string& name) { return name.substr(0, name.find("(Clone)")); }

using Part = Handle<PartsAnimCtrl> PartsControl::*;
// Pointers to members and not to parts: the table below is shared by all heroes, and FadePart
// looks each one up in the PartsControl of the hero at hand.
constexpr Part kBody = &PartsControl::Body, kCloth = &PartsControl::Cloth_1234, kVeil = &PartsControl::Veil,
               kHose = &PartsControl::Hose, kHair = &PartsControl::Hair, kRing = &PartsControl::Ring;

// In fades the weapon of the new status in, Out fades the previous weapon out, None plays nothing
// on weapons.
enum class WeaponFade { None, In, Out };

// What fades when the status changes, in this order.
struct StatusFade {
  int32 from, to;
  bool isShow;
  std::vector<Part> parts;
  WeaponFade weapon;
};
const std::vector<StatusFade>& StatusFades() {
  // Holds each change between two different statuses from 0 to 3. A rising status hides parts and
  // a falling one shows them. Changes to or from 3 play no weapon fade. A pair that isn't here,
  // such as 1 to 1, makes ChangeStatus leave the outfit alone.
  static const std::vector<StatusFade> fades = {
      {0, 1, false, {kBody, kHose, kCloth}, WeaponFade::In},
      {0, 2, false, {kBody, kHair, kHose, kCloth, kVeil}, WeaponFade::In},
      {1, 2, false, {kBody, kHair, kHose, kVeil, kCloth}, WeaponFade::In},
      {0, 3, false, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {1, 3, false, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {2, 3, false, {kBody, kHair, kCloth, kRing, kHose}, WeaponFade::None},
      {1, 0, true, {kBody, kHose, kCloth}, WeaponFade::Out},
      {2, 1, true, {kBody, kHose, kVeil, kCloth, kHair}, WeaponFade::Out},
      {2, 0, true, {kBody, kHose, kCloth, kVeil, kHair}, WeaponFade::Out},
      {3, 0, true, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {3, 1, true, {kBody, kHair, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
      {3, 2, true, {kBody, kVeil, kCloth, kRing, kHose}, WeaponFade::None},
  };
  return fades;
}

// Fades to use again, once they have ended.
template <class Fade>
class FadePool {
 public:
  Fade* Take() {
    // A deque, because growing at its end doesn't move the fades it has: pointers held by running
    // fades and by free_ stay valid. With a vector they would dangle.
    if (free_.empty()) return &all_.emplace_back();
    Fade* fade = free_.back();
    free_.pop_back();
    return fade;
  }
  // Once for each Take. Given back twice, one fade would be handed to two users at the same time.
  void Give(Fade* fade) { free_.push_back(fade); }

 private:
  std::deque<Fade> all_;
  std::vector<Fade*> free_;
};

// Each part has its own column in the row. Without a row, or for a part that isn't listed, the
// fade lasts 2 seconds.
float SecondsOf(const PartsControl& parts, Handle<PartsAnimCtrl> part, Ptr<Data::RoleSPstate> row) {
  if (row && part == parts.Cloth_1234) return row->cloth_1234();
  if (row && part == parts.Body) return row->body();
  if (row && part == parts.Veil) return row->veil();
  if (row && part == parts.Hose) return row->hose();
  if (row && part == parts.Hair) return row->hair();
  if (row && part == parts.Ring) return row->ring();
  return 2;
}

void FadePart(const PartsControl& parts, Part member, const StatusChange& change, bool isShow, bool atOnce,
              Ptr<Data::RoleSPstate> row) {
  auto part = parts.*member;
  // A model needn't have each of the parts.
  if (!part) return;
  static FadePool<PartsVisibleAnim> pool;
  PartsVisibleAnim* anim = pool.Take();
  // The callback returns the fade to the pool when it has ended. If Init refuses, nothing will be
  // played, so it goes back right here. The pool is static and needs no capture.
  if (!anim->Init(part, change, [anim] { pool.Give(anim); })) return pool.Give(anim);
  const float seconds = SecondsOf(parts, part, row);
  if (atOnce)
    anim->PlayAnimImmediately(isShow);
  else if (isShow)
    anim->PlayAnimShow(seconds, 1);
  else
    anim->PlayAnimHide(seconds, 0);
}

void FadeWeapon(Handle<WeaponAnimCtrl> weapon, bool isShow, const Data::RoleWeaponAnim& row) {
  static FadePool<WeaponVisibleAnim> pool;
  WeaponVisibleAnim* anim = pool.Take();
  // Unlike for parts, the callback goes to the Play call below and not to Init, so a refused fade
  // must be returned here.
  if (!anim->Init(weapon, GetSkirtStartPoint(row).second, GetSkirtBezierPoint(row).second, GetXYOffsetPoint(row).second,
                  GetXYScalePoint(row).second))
    return pool.Give(anim);
  if (isShow)
    anim->PlayAnimShow(row.anim_len(), row.start_per(), [anim] { pool.Give(anim); });
  else
    anim->PlayAnimHide(row.anim_len(), [anim] { pool.Give(anim); });
}

}  // namespace

// ---- Weapons that have been made

// Jobs of one line share their weapons.
int32 EntityPlayerMain::RecordJob(int32 jobId) const {
  // Used both for recording and for searching, so the two agree on the key. If the player's job is
  // 3 and its row names 8, then 3 becomes 8 and 8 stays 8. The row must exist for the player's own
  // job.
  if (jobId != AppGlobal::NetData()->RoleBaseInfo->role_job()) return jobId;
  return DataManager::Instance()->GetJobChangeByIDJOB(jobId, roleInfo->JobSign)->other_job_id();
}

// Says whether the entry was there already. The path is the name of the bone that holds the
// weapon, not that of its asset.
bool EntityPlayerMain::recordRoleWeapon(int32 jobId, int32 statusId, const std::string& path,
                                        Handle<SceneObject> weapon) {
  const RoleWeapon made{RecordJob(jobId), statusId, path, weapon};
  if (std::find(roleWeapons_.begin(), roleWeapons_.end(), made) != roleWeapons_.end()) return true;
  roleWeapons_.push_back(made);
  return false;
}

// Compares the name that the weapon has now, not the one it had when recorded. Whoever makes a
// weapon must therefore give it the name of the asset that will be searched for.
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
  const auto imprint = AppGlobal::NetData()->RoleImprintType;
  // Statuses without a row are skipped; 0 and 3 aren't loaded ahead.
  for (int32 status : {1, 2}) {
    auto row = tables->GetRoleSPStateInfo(job, status, roleInfo->JobSign);
    if (!row) continue;
    for (auto& entry : Split(row->weaponroot(), ';')) {
      auto pairs = BonesAndItems(entry);
      if (pairs.empty()) continue;
      // Entries are separated by semicolons, and of each one just the first pair is loaded ahead,
      // while the change itself takes all pairs.
      auto& [bone, item] = pairs[0];
      const std::string usual = tables->GetEquipAvatarPath(item, job, imprint);
      std::string path = usual;
      // A fashion changes what is loaded, but usual is still passed on, as the weapon will be
      // named after it.
      if (isLoadFashion && fashionInfo)
        path = fashionInfo->GetRoleWeaponPrefabPath(roleInfo->BSStatus()->roleid(), status, bone, usual);
      if (path.empty()) continue;
      // The load may end after this function, so bone, which refers into pairs, is copied into the
      // callback.
      ResourceManager::Instance()->LoadResource(
          path, ResLoadDelegate(this, [this, status, bone = bone, usual](Shared<ResLoadParams>, Handle<Object> asset) {
            if (auto weapon = asset.As<SceneObject>()) KeepWeaponReady(weapon, status, bone, usual);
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
  // Already made: it is just hidden, and no second copy appears.
  if (auto made = containsRoleWeapon(job, status, bone, asset->name)) return made->SetActive(false);
  if (!m_EntityGoTemp) return;
  auto weapon = asset->Copy();
  recordRoleWeapon(job, status, bone, weapon);
  // TakeWeapon loads the usual model and searches by its name. A weapon of a fashion under its own
  // name wouldn't be found, and the usual one would be copied and shown instead. Renaming after
  // recording is fine, since the entry holds the weapon itself.
  weapon->name = ModelName(usualPath);
  auto node = CommonUtil::FindTransform(m_EntityGoTemp, bone, true);
  roleInfo->AddWeaponPath(bone);
  weapon->SetParent(node, false);
  weapon->localPosition = {};
  weapon->localRotation = {};
  weapon->SetActive(false);
  // An equal name means that the usual model was loaded, for which the zero pose is right. A
  // fashion takes its pose from a slot below the bone instead.
  if (asset->name == weapon->name) return;

  // If both slots are active, the left one decides, as it comes last.
  for (auto place : {"slots_hand_R", "slots_hand_L"}) {  // of a fashion
    auto slot = node->Find(place);
    if (!slot || !slot->ActiveSelf()) continue;
    weapon->localPosition = slot->localPosition;
    weapon->localRotation = slot->localRotation;
    weapon->localScale = slot->localScale;
  }
}

// ---- The change of the third job

void EntityPlayerMain::SwitchWeaponRole3ActualModel(int32 jobid, const std::string& Weaponinfo, int32 weapon_state,
                                                    int32 statusId, int32 nxtStatusId, bool forceStatus) {
  // Outside a relay room the change is applied at once and with its normal fades; forceStatus
  // travels just with the relayed call.
  if (!IsRelayed())
    return SwitchWeaponRole3ActualModelLocal(jobid, Weaponinfo, weapon_state, statusId, nxtStatusId, false);
  std::string change;
  // Job 3 with weapon state 1, going from status 0 to 1 by force, becomes "3@1@0@1@1". The
  // receiver must read the numbers in this order.
  for (int32 number : {jobid, weapon_state, statusId, nxtStatusId}) change += std::to_string(number) + "@";
  m_NetworkRoleServer->SwitchWeaponRole3ActualModelServerRpc(change + (forceStatus ? "1" : "0"), Weaponinfo);
}

void EntityPlayerMain::SwitchWeaponRole3ActualModelLocal(int32 jobid, const std::string& Weaponinfo, int32 weapon_state,
                                                         int32 statusId, int32 nxtStatusId, bool forceStatus) {
  auto tables = DataManager::Instance();
  roleInfo->InitRole3ComboSkill(weapon_state);
  const std::string usualBone = tables->GetDefaultSlot(Proto::Com::EWP_Weapon, jobid, roleInfo->JobSign);
  roleInfo->AddWeaponPath(usualBone);
  // Before the loads, because TakeWeapon shows the new weapon: hiding afterwards would hide that
  // one too.
  if (m_EntityGo) HideWeapons();

  auto load = [&](const std::string& bone, const std::string& path) {
    // The callback copies bone, the statuses and forceStatus, as the load may end when this
    // function and its locals are gone.
    ResourceManager::Instance()->LoadResource(
        path, ResLoadDelegate(this, [=, this](Shared<ResLoadParams>, Handle<Object> asset) {
          if (auto weapon = asset.As<SceneObject>()) TakeWeapon(weapon, bone, statusId, nxtStatusId, forceStatus);
        }));
  };
  // No weapon named: the one from the hero's own avatar goes to the usual bone.
  if (Weaponinfo.empty()) return load(usualBone, avatarInfos_.Or(Proto::Com::EWP_Weapon));
  for (auto& entry : Split(Weaponinfo, ';'))
    for (auto& [bone, item] : BonesAndItems(entry))
      load(bone, tables->GetEquipAvatarPath(item, jobid, AppGlobal::NetData()->RoleImprintType));
}

void EntityPlayerMain::HideWeapons() {
  auto& points = roleInfo->actionData()->virtualPointsData;
  for (auto& path : roleInfo->weaponPaths) {
    auto bone = CommonUtil::FindTransform(m_EntityGoTemp, path, true);
    // The paths are collected over time, so the avatar needn't have each bone.
    if (!bone) continue;
    for (size_t i = 0; i < bone->ChildCount(); i++) {
      auto child = bone->Child(i);
      // Virtual points hang below the same bones as weapons. They are known by their names and
      // stay active.
      bool isPoint = std::any_of(points.begin(), points.end(), [&](auto& point) { return point.name == child->name; });
      if (!isPoint) child->SetActive(false);
    }
  }
}

void EntityPlayerMain::TakeWeapon(Handle<SceneObject> asset, const std::string& path, int32 from, int32 to,
                                  bool forceStatus) {
  const int32 job = roleInfo->property_id;
  // Recorded under the status that is being entered. KeepWeaponReady may have put it there,
  // hidden; then it is shown and not copied.
  auto weapon = containsRoleWeapon(job, to, path, asset->name);
  if (weapon) {
    weapon->SetActive(true);
  } else {
    weapon = asset->Copy();
    recordRoleWeapon(job, to, path, weapon);
  }
  if (!m_EntityGoTemp) return;
  // A copy may carry the suffix in its name; without it the name equals that of the asset, and the
  // next change finds this weapon again.
  weapon->name = WithoutClone(weapon->name);
  auto bone = CommonUtil::FindTransform(m_EntityGoTemp, path, true);
  roleInfo->AddWeaponPath(path);
  weapon->SetParent(bone, false);
  // A weapon of a fashion keeps the pose that KeepWeaponReady took from its slot. Zeroing it would
  // shift it in the hand.
  if (!fashionInfo || !fashionInfo->weaponFashionDic.contains(to)) {
    weapon->localPosition = {};
    weapon->localRotation = {};
  }
  if (auto imprint = weapon->Get<WeaponImprintEffectBase>()) imprint->Init(roleInfo->FightObjId);
  // With weapons on two bones this runs twice for one change. The first call changes the outfit
  // and notes the status; the second ends here, so the fades don't start again.
  if (to == lastStatusId_) return bone->SetActive(true);

  // Must run before lastWeapon_ is set below, because ChangeStatus takes lastWeapon_ for the
  // weapon that is being put away.
  if (auto parts = m_EntityGoTemp->Get<PartsControl>()) ChangeStatus(parts, weapon, from, to, forceStatus);
  // ChangeStatus may have hidden the previous weapon, which here is the new one as well, so it is
  // shown again.
  if (weapon == lastWeapon_) {
    weapon->SetActive(true);
    Console::Warning("The hero changes to the weapon he already holds");
  }
  lastWeapon_ = weapon;
  lastStatusId_ = to;
}

// The outfit changes with the weapon.
void EntityPlayerMain::ChangeStatus(Handle<PartsControl> parts, Handle<SceneObject> weapon, int32 from, int32 to,
                                    bool forceStatus) {
  auto tables = DataManager::Instance();
  const StatusChange change{from, to, roleInfo->JobSign};
  auto row = tables->GetLastRoleSPstate(roleInfo->property_id, from, to, roleInfo->JobSign);
  // The blinder has no column of its own and uses the time of the veil. Its direction is true when
  // the status rises.
  if (parts->Blinder && parts->Blinder->Init(change, nullptr)) {
    if (forceStatus)
      parts->Blinder->PlayAnimImmediately(from < to);
    else
      parts->Blinder->PlayAnim(SecondsOf(*parts, parts->Veil, row), 0, from < to);
  }

  auto& fades = StatusFades();
  auto fade = std::find_if(fades.begin(), fades.end(), [&](auto& f) { return f.from == from && f.to == to; });
  // A change that the table doesn't know keeps the previous weapon visible and touches neither
  // parts nor weapon fades.
  if (fade == fades.end()) {
    if (lastWeapon_) lastWeapon_->SetActive(true);
    return;
  }
  if (lastWeapon_) lastWeapon_->SetActive(false);

  // Everything is captured by value, because the timer below may run this after the function has
  // returned.
  auto fadeParts = [fade = *fade, parts, change, forceStatus, row] {
    for (Part part : fade.parts) FadePart(*parts, part, change, fade.isShow, forceStatus, row);
  };
  // From 2 to 3 the parts wait for a number of frames that the model sets. The cast keeps the
  // fraction: 15 frames over 30 give 0.5, where whole numbers would give 0. The id in the key
  // keeps the timers of different heroes apart.
  if (from == 2 && to == 3) {
    const std::string key = "2TO3" + std::to_string(roleInfo->FightObjId);
    EnduranceTimer::Instance()->StartTimer(static_cast<float>(parts->FrameDelayWhen2To3) / 30, 0, 0, nullptr, fadeParts,
                                           false, key);
  } else {
    fadeParts();
  }

  auto path = tables->GetWeaponAnim(roleInfo->property_id, change, roleInfo->JobSign, "");
  auto shown = weapon->Get<WeaponAnimCtrl>();
  // A weapon that should fade in is shown at once just when it has no animation row; with a row,
  // FadeWeapon brings it in. Of the other changes, only 2 to 1 shows the new weapon here, while
  // the old one fades out.
  const bool isAtOnce = fade->weapon == WeaponFade::In ? !path : from == 2 && to == 1;
  if (isAtOnce) {
    weapon->SetActive(true);
    if (shown) shown->ShowWeapon();
  }
  if (!path) return;
  if (fade->weapon == WeaponFade::In) FadeWeapon(shown, true, *path);
  // Still the previous weapon, since TakeWeapon replaces lastWeapon_ after this call. On the first
  // change there is none.
  if (fade->weapon == WeaponFade::Out && lastWeapon_) FadeWeapon(lastWeapon_->Get<WeaponAnimCtrl>(), false, *path);
}

// ---- The job that switches weapons

void EntityPlayerMain::SwitchWeaponActualModel(int32 jobid, const std::string& Weaponinfo) {
  auto tables = DataManager::Instance();
  const std::string usualBone = tables->GetDefaultSlot(Proto::Com::EWP_Weapon, jobid, roleInfo->JobSign);
  roleInfo->AddWeaponPath(usualBone);
  // This job keeps no record of its weapons: the first child of each weapon bone is destroyed, on
  // both models, before new copies are attached.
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
          // One asset serves both models, each getting a copy of its own at the bone of the same
          // name. A model that is absent or lacks the bone is passed over.
          for (auto model : {m_BSGoFemale, m_EntityGoTemp})
            if (auto node = model ? CommonUtil::FindTransform(model, bone, true) : nullptr)
              weapon->Copy(node)->ResetLocalPose();
        }));
  };
  if (Weaponinfo.empty()) load(usualBone, avatarInfos_.Or(Proto::Com::EWP_Weapon));
  // Here the text is one list without semicolons. When it is empty this loop does nothing, and the
  // usual weapon asked for above is the only one.
  for (auto& [bone, item] : BonesAndItems(Weaponinfo))
    load(bone, tables->GetEquipAvatarPath(item, jobid, AppGlobal::NetData()->RoleImprintType));
  // Doesn't wait for the models: the combo follows WeaponId, not what has been loaded.
  roleInfo->InitFemaleComboSkill(roleInfo->WeaponId);
}

// Gives the bone that holds the weapon, not the weapon, and searches from the root and not just
// the avatar.
Handle<SceneObject> EntityPlayerMain::FindWeaponTransfrom() const {
  return CommonUtil::FindTransform(
      m_EntityGo, DataManager::Instance()->GetDefaultSlot(Proto::Com::EWP_Weapon, roleInfo->property_id, -1), true);
}

void EntityPlayerMain::KeepFashionState() {
  auto store = AppGlobal::NetData();
  // A worn helmet takes the place of the model's head. Without one nothing happens: a head hidden
  // earlier isn't shown again here.
  for (auto& fashion : store->FashionInfo()->GetFashionListOnBody(store->OnlyJobId()))
    if (fashion->data->fashion_type() == Proto::Com::FT_Helmet) FashionControl::ShowModelHead(false, m_EntityGoTemp);
}
