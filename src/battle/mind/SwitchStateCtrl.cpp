/*
 * Finds the animations, skills and weapon models for an entity by its job, sign and present weapon
 * state. Init comes first: it sets the owner and sorts the combos by trigger and status, which
 * GetAtkStateAnim and FollowCombo then read. SwitchState stores the new state, sends the event for
 * it and asks for its weapons, which are attached and shown in a callback once loaded. Two
 * repeating timers, each under a key that ends in number_, run the cool-down and the chain of
 * light attacks.
 */
#include "battle/mind/SwitchStateCtrl.h"

#include <algorithm>

#include "battle/StateEventType.h"
#include "battle/action/RoleActionData.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/OutfitChange.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/mind/StateAnimation.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceTimer.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_SPstate.pb.h"
#include "data/data_role_hurt_anim.pb.h"
#include "data/data_role_rollstate.pb.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "fx/avatar/PartsControl.h"
#include "fx/avatar/WeaponImprintEffectBase.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"

static constexpr const char* kNextMayFollow = "STATE_ACTION_EVENT_WAITINPUT_IMME";

SwitchStateCtrl::~SwitchStateCtrl() = default;

void SwitchStateCtrl::Init(Handle<EntityMonsterNormal> entity, int32 roleJob, int32 jobSign) {
  owner_ = entity;
  job_ = roleJob;
  jobSign_ = jobSign;
  // The timer under this key goes before a new one starts and the combos are emptied below, so a
  // second Init doesn't count time twice or list a combo twice.
  const std::string key = "MonsterCDTimer" + number_;
  EnduranceTimer::Instance()->RemoveTimer(key);
  EnduranceTimer::Instance()->StartTimer(0, 0, std::numeric_limits<int32>::max(),
                                         On<&SwitchStateCtrl::SetNormal2BSCDTimer>(this), nullptr, true, key);
  combos_.clear();
  for (auto trigger : {ComboTriggerType::LAttack, ComboTriggerType::HAttack, ComboTriggerType::LongAttack,
                       ComboTriggerType::HLongAttack}) {
    const auto kind = static_cast<int32>(trigger);
    // An id of 12345 gives 123, then 3, then status 4: the hundreds digit counts from 0, but
    // statuses count from 1.
    for (auto& row : DataManager::Instance()->GetSkillCombosByTriggerType(job_, kind, jobSign_))
      combos_[kind][row->id() / 100 % 10 + 1].push_back(row);  // the status is in its id
  }
}

// ---- Animations

std::string SwitchStateCtrl::GetNormalStateAnim(const std::string& action) {
  // Rolls have a table of their own; standing, appearing and walking share one row per state.
  // Other names of actions end up with an empty string.
  auto data = DataManager::Instance();
  if (action == "roll") {
    auto roll = data->GetRoleRollState(job_, curStatus_, jobSign_);
    return roll ? roll->drollanimname() : "";
  }
  auto row = data->GetRoleSPStateInfo(job_, curStatus_, jobSign_);
  if (action == "standby" && (!row || row->idleanim().empty())) return action;  // he would strike instead
  if (!row) return "";
  if (action == "standby") return row->idleanim();
  // An idle animation "stand" makes this "stand_1"; without an idle animation there is none for
  // appearing either.
  if (action == "appear") return row->idleanim().empty() ? "" : row->idleanim() + "_1";
  if (action != "walking" || row->walkanim().empty()) return "";
  // Asking for the walk also sets the owner's motion, so call this only when it is about to walk.
  // Without a walk animation the motion stays as it was.
  owner_->SetAIState(MotionState::WALKING);
  return row->walkanim();
}

// Without an animation he would strike, so each kind of hit has one, and so have a parried blow and the end of his
// breath, which are none.
std::string SwitchStateCtrl::GetHurtStateAnim(const std::string& action) {
  auto rowOf = [this](int32 kind) {
    return DataManager::Instance()->GetRoleHurtAnim(job_, curStatus_, kind, false, jobSign_);
  };
  if (action == "hit") {
    // The kind of the hit is read as a number from the owner's global strings. Without that entry,
    // or without a row for it, the action's own name is played.
    const std::string* kind = owner_->mGlobalStrValue.Find("FSM_EVENT_HIT");
    auto row = kind ? rowOf(Ex::ParseInt(*kind)) : nullptr;
    return row ? row->hurt_anim() : action;
  }
  // Every action but "hit" comes here. The exchange empties brokenAnim, so an animation left there
  // is used once and the next call falls back to the row of the common blow.
  if (!owner_->brokenAnim.empty()) return std::exchange(owner_->brokenAnim, "");
  auto row = rowOf(static_cast<int32>(UnitHurtType::CommmonBlow));
  return row ? row->be_broken_anim() : "";
}

static std::string ActionsOf(const Data::SkillCombo& combo) {
  auto skill = DataManager::Instance()->GetSkillUpgrade(combo.skill_id(), 1);
  return skill ? skill->actions() : "";
}

// The first step for this trigger in the present state; a trigger or status without combos gives
// an empty string. Only light attacks go on to further steps, so only they start the timer.
std::string SwitchStateCtrl::GetAtkStateAnim(ComboTriggerType combo) {
  const auto steps = combos_.Or(static_cast<int32>(combo)).Or(curStatus_);
  if (steps.empty()) return "";
  if (combo == ComboTriggerType::LAttack) {
    // Sets the step back to 0 and removes a timer still running from an earlier chain. Step 0 is
    // the one returned below, so FollowCombo goes on with step 1.
    RestComboSkill();
    owner_->mGlobalStrValue[kNextMayFollow] = "";  // the last chain has left it
    TimerBehaviour::Instance()->StartTimer(0, 0.001f, std::numeric_limits<int32>::max(),
                                           On<&SwitchStateCtrl::FollowCombo>(this), nullptr, true, ComboKey());
  }
  return ActionsOf(*steps.front());
}

// Starting and removing the timer must use the same key, so both get it here.
std::string SwitchStateCtrl::ComboKey() const { return "EnemyNormalAttack" + number_; }
// The step and the timer end together: a timer left running would go on to play step 1 at the next
// signal.
void SwitchStateCtrl::RestComboSkill() {
  comboStep_ = 0;
  TimerBehaviour::Instance()->RemoveTimer(ComboKey());
}

// As soon as the action lets it, the next blow follows.
void SwitchStateCtrl::FollowCombo() {
  // The timer can outlive the owner's fight, so a lost or dead owner ends the chain before
  // anything else of it is read.
  if (!owner_ || owner_->monsterInfo->IsDie) return RestComboSkill();
  std::string* input = owner_->mGlobalStrValue.Find(kNextMayFollow);
  if (!input || input->find("LAttack") == std::string::npos) return;
  // Emptied at once, so that one signal brings one blow and not another at each tick.
  input->clear();
  // Looked up anew at each blow: after a change of state the chain goes on in the new state's list
  // at the next index, and the check of the size below covers a shorter list.
  const auto steps = combos_.Or(static_cast<int32>(ComboTriggerType::LAttack)).Or(curStatus_);
  // With three steps the first signal plays index 1, the second plays index 2 and ends the chain,
  // as 2 + 1 reaches 3. With a single step the first signal plays nothing and ends it.
  if (++comboStep_ < steps.size()) PlayForAll(owner_, ActionsOf(*steps[comboStep_]));
  if (comboStep_ + 1 >= steps.size()) RestComboSkill();
}

// A skill may list several actions: "kick_a,kick_b" gives "kick_a". When the link logic allows
// none, the skill table isn't asked and the result is empty.
std::string SwitchStateCtrl::GetSkillLink() {
  const TriggeredSkill next = owner_->monsterInfo->SkillLinkLogic()->TriggerSkill(curStatus_);
  auto skill = next.isAllowed ? DataManager::Instance()->GetSkillUpgradeOrigin(next.skill) : nullptr;
  return skill ? Split(skill->actions(), ',')[0] : "";
}

// Listeners hear of a value only when it differs from the last one.
void SwitchStateCtrl::SetCoolDown(float seconds) {
  if (std::exchange(coolDown_, seconds) != seconds) onCDChange(seconds);
}
void SwitchStateCtrl::SetNormal2BSCDTimer(float time) {
  // The last step may pass zero: 0.01 left and 0.03 gone by makes -0.02, and there it stays until
  // it is set again.
  if (coolDown_ > 0) SetCoolDown(coolDown_ - time);
}

Ptr<Data::RoleBSstate> SwitchStateCtrl::BSStatus() { return DataManager::Instance()->GetRoleBSstate(job_, jobSign_); }

Ptr<Data::DataPVPFunction> SwitchStateCtrl::GetPVPFunctionState(int32 breakState) {
  return DataManager::Instance()->GetPVPFuction(job_, jobSign_, breakState);
}

// ---- Another state

std::string SwitchStateCtrl::SwitchState(int32 status) {
  // Asking for the present state changes nothing: no event is sent and no weapon is loaded.
  if (status == curStatus_) {
    Console::Warning("A fighter changes to the weapon state that it has: " + std::to_string(status));
    return "";
  }
  // The old state is kept because the table row, the event and the change of outfit all depend on
  // both ends of the change.
  const int32 from = std::exchange(curStatus_, status);
  auto data = DataManager::Instance();
  auto change = data->GetRoleSPstate(job_, from, status, jobSign_);
  std::string animation = change ? change->animname() : "";
  // Where there is an endurance, its animation replaces the one from the table, even with an empty
  // name.
  if (auto endurance = owner_->monsterInfo->CommonEndurance()) animation = endurance->SwitchStatus(status).animName;
  // Without an animation no event goes out, but the weapons below change all the same.
  TellSwitch(from, status, animation);
  if (auto row = data->GetRoleSPStateInfo(job_, status, jobSign_)) SwitchWeapon(row->weaponroot(), from, status);
  return animation;
}

void SwitchStateCtrl::TellSwitch(int32 from, int32 to, const std::string& animation) {
  if (animation.empty()) return;
  using enum StateEventType;
  // State 3 is tested before the order of the numbers. So 2 to 3 sends VARIANT_3 and 3 to 1 sends
  // VARIANT_4, while 1 to 2 sends VARIANT_2 and 2 to 1 sends VARIANT_1.
  const auto event = to == 3     ? FSM_EVENT_VARIANT_3
                     : from == 3 ? FSM_EVENT_VARIANT_4
                     : to > from ? FSM_EVENT_VARIANT_2
                                 : FSM_EVENT_VARIANT_1;
  owner_->SendEvent(event, {animation});
}

void SwitchStateCtrl::SwitchWeapon(const std::string& weapons, int32 from, int32 to) {
  if (weapons.empty() || !owner_->m_EntityGo) return;  // it keeps the one that it has
  auto data = DataManager::Instance();
  // This must come before HideWeapons, which looks only at remembered bones; otherwise the model's
  // own weapon would stay visible beside the new one.
  Remember(data->GetDefaultSlot(Proto::Com::EWP_Weapon, job_, jobSign_));  // where its model has brought one along
  HideWeapons();
  auto fashion = owner_->MonsterFashionInfo;
  auto first = data->GetRoleSPStateInfo(job_, 1, jobSign_);
  // Entries are parted by semicolons, and one entry may name several bones with their items. Each
  // pair is loaded by itself.
  for (auto& entry : Split(weapons, ';')) {
    for (auto& [bone, item] : BonesAndItems(entry)) {
      std::string path = data->GetEquipAvatarPath(item, job_, Store()->RoleImprintType);
      if (fashion && first) {  // what he wears stays in his hand in his other shape
        // An entry that state 1 lists as well keeps the look of state 1, unless the fashion has a
        // weapon for the new state.
        const bool isKept = Has(Split(first->weaponroot(), ';'), entry) && !fashion->weaponFashionDic.contains(to);
        path = fashion->GetRoleWeaponPrefabPath(first->roleid(), isKept ? 1 : to, bone, path);
      }
      ResourceManager::Instance()->LoadResource(
          path, ResLoadDelegate(this, [=, this, bone = bone](Shared<ResLoadParams>, Handle<Object> asset) {
            if (auto weapon = asset.As<SceneObject>()) TakeWeapon(weapon, bone, from, to);
          }));
    }
  }
}

// Switches off what hangs on each remembered bone, except children named like one of the entity's
// virtual points, which are no weapons. Nothing is destroyed, so MakeWeapon can hand the models
// out again.
void SwitchStateCtrl::HideWeapons() {
  auto& points = owner_->monsterInfo->actionData()->virtualPointsData;
  for (auto& path : weaponPaths_) {
    auto bone = CommonUtil::FindTransform(owner_->m_EntityGo, path, true);
    for (size_t i = 0; bone && i < bone->ChildCount(); i++) {
      auto child = bone->Child(i);
      if (std::ranges::none_of(points, [&](auto& point) { return point.name == child->name; })) child->SetActive(false);
    }
  }
}

void SwitchStateCtrl::Remember(const std::string& bone) {
  if (!Has(weaponPaths_, bone)) weaponPaths_.push_back(bone);
}

Handle<SceneObject> SwitchStateCtrl::MakeWeapon(Handle<SceneObject> asset, const std::string& bone, int32 status) {
  // The entity or its model may be gone when the asset arrives; then, or when the bone isn't
  // found, there is no weapon.
  auto node = owner_ && owner_->m_EntityGo ? CommonUtil::FindTransform(owner_->m_EntityGo, bone, true) : nullptr;
  if (!node) return nullptr;
  Remember(bone);
  // A copy made earlier for the same state, bone and asset is used again, so changing to and fro
  // doesn't pile up models. One whose model no longer exists is passed over.
  for (auto& made : weapons_)
    if (made.model && made.status == status && made.bone == bone && made.name == asset->name) return made.model;
  auto weapon = asset->Copy(node);
  weapon->name = asset->name;
  // With no offset and no turn of its own it sits exactly on the bone.
  weapon->localPosition = {};
  weapon->localRotation = {};
  weapons_.push_back({status, bone, asset->name, weapon});
  owner_->ChangeColor(owner_->monsterInfo->monsterProperty->id());  // it is as pale as he
  return weapon;
}

void SwitchStateCtrl::TakeWeapon(Handle<SceneObject> asset, const std::string& bone, int32 from, int32 to) {
  auto weapon = MakeWeapon(asset, bone, to);
  if (!weapon) return;
  // One that is used again was switched off by HideWeapons.
  weapon->SetActive(true);
  owner_->m_ActorCtrl->materialChangeCtrl->Init();  // it freezes with him
  const uint64 id = owner_->monsterInfo->FightObjId;
  if (auto imprint = weapon->Get<WeaponImprintEffectBase>()) imprint->Init(id);
  // A state may bring several weapons. The first to arrive plays the change of outfit and stores
  // the state below; the others are attached and shown but stop here, so the change plays once.
  if (lastStatusId_ == to) return;
  if (auto parts = owner_->m_EntityGo->Get<PartsControl>())
    OutfitChange{job_, jobSign_, id, parts, lastWeapon_, weapon, from, to, false}.Play();
  if (weapon == lastWeapon_) weapon->SetActive(true);
  lastWeapon_ = weapon;
  lastStatusId_ = to;
}

// His model brings the usual one of the first style.
void SwitchStateCtrl::InitWeaponFashion() {
  if (!owner_) return;
  auto fashion = owner_->MonsterFashionInfo;
  auto row = DataManager::Instance()->GetRoleSPStateInfo(job_, 1, jobSign_);
  // SwitchWeapon hides what the model has brought, so it is called only where there is something
  // else to show: for a job sign other than 0 or a fashion for state 1. From and to are both 1, as
  // no state changes.
  if (row && (jobSign_ != 0 || (fashion && fashion->weaponFashionDic.contains(1))))
    SwitchWeapon(row->weaponroot(), 1, 1);
}
