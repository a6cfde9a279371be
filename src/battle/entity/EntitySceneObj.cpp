/*
 * Runs the breakable objects that are already placed in a level. CreateWithData looks the object
 * up by its path, fills in the unit's data, and lets Adopt attach the animation control whose
 * events drive the action data. Skill hurts, direct hurts and skill emissions all come together in
 * BeHitted, which plays a hit animation and, once the unit is dead, counts the object and calls
 * Break. DirectDie reaches Break without a hit and without that count. The model belongs to the
 * scene, so leaving the world hides it and does not destroy it.
 */
#include "battle/entity/EntitySceneObj.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/action/RoleActionData.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/common/SceneSearch.h"
#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/data_role_resource.pb.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Random.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "fx/AnimCtrl.h"
#include "level/XoqSceneObjData.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Finds an object by its path, also an inactive one below an active parent, which is switched on.
Handle<SceneObject> FindInScene(const std::string& path) {
  if (auto object = CommonUtil::Find(path)) return object;
  // For "a/b/box" the parent is "a/b" and the child "box". A path without a slash names no parent
  // to search below, so the lookup ends there.
  const size_t slash = path.rfind('/');
  if (slash == std::string::npos) return nullptr;
  auto parent = CommonUtil::Find(path.substr(0, slash));
  auto object = parent ? parent->Find(path.substr(slash + 1)) : nullptr;
  if (object) object->SetActive(true);
  return object;
}

void CountBroken(int32 roleId) {
  // The two lists overlap: 101 counts both for the achievement and for the task, 100 only for the
  // achievement.
  if (roleId == 100 || roleId == 101) AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::BrokenBox, 1, true);
  if (roleId == 10001222 || roleId == 10001223 || roleId == 101)
    AddupTaskManager::Instance()->Record(AddupTaskType::POT, 1);
}

}  // namespace

EntitySceneObj::EntitySceneObj() : sceneObjInfo(std::make_unique<UnitSceneObjInfo>()) { sceneObjInfo->owner = this; }
EntitySceneObj::~EntitySceneObj() = default;

Handle<UnitBaseInfo> EntitySceneObj::GetUnitInfo() const { return sceneObjInfo.get(); }

void EntitySceneObj::CreateWithData(const XoqSceneObjData& objData) {
  m_EntityGo = FindInScene(objData.sceneObjPath);
  if (!m_EntityGo)
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "A scene object's model can't be loaded: " + objData.sceneObjPath);
  sceneObjInfo->init(objData.roleID);
  sceneObjInfo->SetHp(objData.hp);
  sceneObjInfo->IsInvincible = objData.isInVincible;
  // The action data must exist before Adopt runs, because Adopt subscribes the two animation
  // handlers, and these use it without a check.
  sceneObjInfo->CreateActionData(sceneObjInfo->roleResource->action_xml(), this);
  for (auto& state : Split(objData.animationStates, ',')) animationStates_.push_back(state);
  AppGlobal::ActiveGameWrold->AddEntity(this);
  if (m_EntityGo) Adopt(m_EntityGo);
  // An object whose data gives it less than 1 hp starts out broken. This comes after Adopt, so
  // that the breaking animation has a control to play on.
  if (sceneObjInfo->Hp() < 1) DirectDie();
}

void EntitySceneObj::Adopt(Handle<SceneObject> object) {
  object->tag = TagManager::SceneObj;
  Ex::SetChildrenComponentsEnable<Collider>(object, true);
  animCtrl_ = object->Add<AnimCtrl>();
  animCtrl_->InitCtrl(this);
  animCtrl_->mecanimStateUpdate.Add(On<&EntitySceneObj::UpdateAnimEvent>(this));
  animCtrl_->mecanimStateReset.Add(On<&EntitySceneObj::ResetAnimEvent>(this));
  animCtrl_->Play("idle");
}

// ---- Hits: only how many counts, not how hard

void EntitySceneObj::BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt>, Vector3, bool, int32, bool) {
  if (sceneObjInfo->IsDie || sceneObjInfo->IsInvincible) return;
  // A net object loses nothing here, yet it still plays its hit animation below.
  if (!sceneObjInfo->isNetSceneObj) sceneObjInfo->handleBeHurt(attacker, nullptr, 0);
  if (animCtrl_) PlayHit();
  if (!sceneObjInfo->IsDie) return;
  CountBroken(sceneObjInfo->property_id);
  Break();
}

void EntitySceneObj::DirectHurt(Ptr<Data::SkillHurt>, bool, Handle<EntityBase> attacker, int32) {
  BeHitted(attacker, nullptr, Vector3::zero, false, 0, false);
}

void EntitySceneObj::BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) {
  if (data->emissionData->emissiontype() == Data::XoqEmissionType::SKILL)
    BeHitted(attacker, nullptr, Vector3::zero, false, 0, false);
}

void EntitySceneObj::PlayHit() {
  // With three states last is 2: a hit that leaves less than 1 hp plays index 2, the breaking one,
  // and other hits draw from Range(0, 2). The max keeps the upper bound at 1 when there is a
  // single state.
  const auto last = static_cast<int32>(animationStates_.size()) - 1;
  const int32 choice = sceneObjInfo->Hp() < 1 ? last : Random::Range(0, std::max(last, 1));
  animCtrl_->Play(animationStates_.at(static_cast<size_t>(choice)));
}

void EntitySceneObj::DirectDie() {
  sceneObjInfo->IsDie = true;
  if (animCtrl_) animCtrl_->Play(animationStates_.back());
  Break();
}

void EntitySceneObj::Break() {
  if (m_EntityGo) {
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ToSceneEditor, 0, m_EntityGo->name);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BreakSceneObject, 0);
    // A broken object stays in the scene but no longer collides; Adopt switches the colliders on
    // again when the object is used anew.
    Ex::SetChildrenComponentsEnable<Collider>(m_EntityGo, false);
  }
  BattleLogicManager::Instance()->RemoveEntity(this);
  SceneDropingManager::Instance()->BrokenObjDrop(this);
}

// ---- Animation and the world

void EntitySceneObj::UpdateAnimEvent(const std::string& actionName, float normalTime) {
  sceneObjInfo->actionData()->Update(actionName, normalTime);
}
void EntitySceneObj::ResetAnimEvent(const std::string& actionName) { sceneObjInfo->actionData()->Reset(actionName); }

void EntitySceneObj::OnLeaveWorld() {
  // Back to idle while the object is still active, then hidden. FindInScene can find it again
  // through its parent and switch it on.
  if (animCtrl_) animCtrl_->Play("idle");
  if (m_EntityGo) m_EntityGo->SetActive(false);
}
