// Parts of fighters that are shown and hidden, rings on water, and gravity.
#include "app/AppGlobal.h"
#include "battle/entity/EntityChestObj.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "fx/WalkInWaterControl.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"

namespace {

// The toes are bones of the skeleton, looked up by name anywhere below the body.
constexpr const char *kWater = "Water", *kLeftToe = "Bip001 L Toe0", *kRightToe = "Bip001 R Toe0";
constexpr Vector3 kGravity{0, -9.8f, 0};

struct Ripples {
  const char *left, *right;
};
// None for others than heroes and monsters.
Ripples RipplesOf(Handle<EntityBase> entity) {
  if (entity.As<EntityPlayerMain>()) return {"ripperL_role", "ripperR_role"};
  if (entity.As<EntityMonsterNormal>()) return {"ripperL_boss", "ripperR_boss"};
  return {nullptr, nullptr};
}

Handle<SceneObject> PartOf(Handle<SceneObject> root, const std::string& path) {
  // The lookup can answer with the root itself. That counts as not found here; otherwise a wrong
  // path would hide the whole figure.
  auto part = BattleLogicManager::GetTarget(root, path);
  return part == root ? Handle<SceneObject>() : part;
}

}  // namespace

// The list is separated by commas, and "role" stands for the whole figure. What a part's path
// means depends on the kind of entity.
void BattleSceneManager::ShowHideObject(const std::string& param, Handle<EntityBase> entity, bool show) {
  for (auto& part : Split(param, ',')) {
    Handle<SceneObject> target;
    if (auto hero = entity.As<EntityPlayerMain>()) {
      // A hero's parts are sought below m_EntityGoTemp, not m_EntityGo.
      target = part == "role" ? hero->m_EntityGoTemp : PartOf(hero->m_EntityGoTemp, part);
    } else if (auto monster = entity.As<EntityMonsterNormal>()) {
      // For a monster the children are switched one by one and the root stays active. The target
      // stays empty, so the common step at the end does nothing.
      if (part == "role")
        for (auto* child : monster->m_EntityGo->Children()) child->SetActive(show);
      else
        target = PartOf(monster->m_EntityGo, part);
    } else if (entity.As<EntityChestObj>()) {
      const size_t slash = part.find('/');
      if (slash == std::string::npos) return;
      // The first step of a chest's path is dropped: "box/lid" looks for "lid" below the chest.
      target = entity->m_EntityGo->Find(part.substr(slash + 1));
    }
    if (target) target->SetActive(show);
  }
}

void BattleSceneManager::InitHeighChaosLevel() {
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "a chaos level begins");
  // Two of the names differ only in upper and lower case, and a message goes out for each of them.
  for (const char* trigger : {"BOSSTrigger", "AwakeTriggerback", "AwakeTrigger", "start", "AwakeTriggerBACK"})
    XoqEventManager::SendToLevel("AllTriggersEvents", XoqTriggerActionType::CloseTrigger, {trigger});
}

// ---- Rings on water around somebody's feet

void BattleSceneManager::AddWaterRipper(Handle<EntityBase> entity) {
  const Ripples names = RipplesOf(entity);
  if (!names.left) return;
  // Also puts the rings back below the water, where the lookups that follow expect them. Without
  // this, rings already on his toes would not be found again.
  ReleaseWaterRipper(entity);  // from the feet of his last shape
  auto water = CommonUtil::Find(kWater);
  auto left = water ? water->Find(names.left) : Handle<SceneObject>();
  auto right = water ? water->Find(names.right) : Handle<SceneObject>();
  auto leftToe = entity->m_EntityGo->FindBelow(kLeftToe), rightToe = entity->m_EntityGo->FindBelow(kRightToe);
  // Both rings and both toes must be there, or neither ring moves.
  if (left && right && leftToe && rightToe)
    for (auto [ripple, toe] : {std::pair(right, rightToe), {left, leftToe}}) {
      ripple->SetParent(toe);
      // Zero relative to the toe, so the ring sits right on it and follows each step.
      ripple->localPosition = Vector3::zero;
    }
  auto hero = entity.As<EntityPlayerMain>();
  // Only a hero's body is searched for this control. A monster just carries the rings on its toes.
  auto feet = hero ? hero->m_EntityGo->GetBelow<WalkInWaterControl>(true) : Handle<WalkInWaterControl>();
  if (!feet) return;
  feet->ripperL_role = left;
  feet->ripperR_role = right;
  feet->LFoot = leftToe;
  feet->RFoot = rightToe;
  feet->SpeedScale({});  // the rings are on the water at once, not only with his next step
}

// The way back of AddWaterRipper: the rings are sought below the body and returned to the water.
// If they aren't on the body nothing happens, so a second call does no harm.
void BattleSceneManager::ReleaseWaterRipper(Handle<EntityBase> entity) {
  const Ripples names = RipplesOf(entity);
  auto water = names.left ? CommonUtil::Find(kWater) : Handle<SceneObject>();
  if (!water || !entity->m_EntityGo) return;
  auto left = entity->m_EntityGo->FindBelow(names.left), right = entity->m_EntityGo->FindBelow(names.right);
  if (!left || !right) return;
  left->SetParent(water);
  right->SetParent(water);
}

// ---- Gravity

void BattleSceneManager::EnableGravity(bool isEnable) { Physics::gravity = isEnable ? kGravity : Vector3::zero; }

void BattleSceneManager::AddCurrentStatus(NoGravityStatus status) {
  // Each reason for weightlessness is one bit and isn't counted. Setting it twice still needs only
  // one removal.
  if (currentStatus_ & static_cast<int32>(status)) return;
  currentStatus_ |= static_cast<int32>(status);
  CheckGravity();
}
void BattleSceneManager::RemoveCurrentStatus(NoGravityStatus status) {
  if (!(currentStatus_ & static_cast<int32>(status))) return;
  currentStatus_ &= ~static_cast<int32>(status);
  CheckGravity();
}
// Gravity returns only when the last reason is gone. With bits 1 and 2 set the status is 3;
// removing 1 leaves 2 and bodies still float, removing 2 leaves 0 and they fall. A direct call of
// EnableGravity lasts until the next change of status.
void BattleSceneManager::CheckGravity() { EnableGravity(currentStatus_ == 0); }

// ---- The view widens or narrows within a second

void BattleSceneManager::SetCamereFOV(float fov, bool isDirect) {
  targetFOV_ = fov;
  // Directly, current and target become equal, so UpdateFOV has nothing left to do. Otherwise the
  // whole difference is stored as the change per second: from 60 to 45 it is -15, and a frame of
  // 0.1 seconds leads to 58.5. A new target on the way starts again from the present value.
  if (isDirect)
    AppGlobal::MCamera()->fieldOfView = currentFOV_ = fov;
  else
    fovMinus_ = fov - currentFOV_;
}

void BattleSceneManager::UpdateFOV() {
  // Exact comparison of floats works here because the clamp below assigns the target itself at the
  // end.
  if (targetFOV_ == currentFOV_) return;
  currentFOV_ += Time::deltaTime * fovMinus_;
  // Frames don't add up to exactly one second, so the last step may go too far. Which side is too
  // far depends on the direction: above the target when widening, below it when narrowing.
  if (fovMinus_ > 0 ? currentFOV_ > targetFOV_ : currentFOV_ < targetFOV_) currentFOV_ = targetFOV_;
  AppGlobal::MCamera()->fieldOfView = currentFOV_;
}

// ---- The tail of the boss that is shown in advance

void BattleSceneManager::OnDemoBossAppear(const Message<MsgConst>& message) {
  // Data that isn't a string becomes an empty event, which matches neither case.
  const std::string event = message.data.Or<std::string>("");
  if (event == "Msg_DemoBossKilled") {
    if (auto tail = CommonUtil::Find("BossTailRoot"))
      tail->SetActive(false);
    else
      Logger::Error(LoggerChannel::APP_INIT_CHANNEL, "The scene has no BossTailRoot");
  } else if (event == "Msg_DemoBossAppear") {
    LoadBossTail({"BossTailCtrl", "BossTailRoot"});
  }
}

// Loads the parts strictly one after another: each callback places its part and then calls this
// again with the rest. The control is therefore in the scene before the root is loaded, and the
// empty list ends the chain.
void BattleSceneManager::LoadBossTail(std::vector<std::string> parts) {
  if (parts.empty()) return;
  const std::string path = "Prefab/character/$BossTail/" + parts[0];
  // The list is captured by value, since the callback may run after this call has returned.
  ResourceManager::Instance()->LoadResource(path, {this, [this, parts](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                     auto asset = loaded.As<SceneObject>();
                                                     // A part that can't be loaded ends the chain, and
                                                     // those after it are not tried.
                                                     if (!asset) return;
                                                     // The copy takes the plain name of its asset,
                                                     // because OnDemoBossAppear finds the tail by name
                                                     // when the boss is killed.
                                                     asset->Copy()->name = asset->name;
                                                     LoadBossTail({parts.begin() + 1, parts.end()});
                                                   }});
}
