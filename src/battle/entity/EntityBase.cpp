#include "battle/entity/EntityBase.h"

#include "battle/StateEventType.h"
#include "battle/unit/UnitBaseInfo.h"
#include "fx/EffectPrefabCtrl.h"

bool EntityBase::SetIsRobot(bool robot, const std::vector<std::string>& param) { NOT_BUILT; }
void EntityBase::SetPosition(Vector3 pos, Vector3 forward) { NOT_BUILT; }
void EntityBase::SetPosition(const ServerPoint& point) { NOT_BUILT; }
void EntityBase::ResetPos() { NOT_BUILT; }
void EntityBase::SetFaceDir(const ServerAngle& angle) { NOT_BUILT; }
void EntityBase::SetLookAt(Vector3 point) { NOT_BUILT; }
Vector3 EntityBase::GetEmptyPosition(float r) const { NOT_BUILT; }
bool EntityBase::LookAround(Handle<SceneObject> controller, Quaternion eulerAnger, float distance) { NOT_BUILT; }
bool EntityBase::HitCollider(int32 state, Vector3& pos) const { NOT_BUILT; }
void EntityBase::MoveTransform(Vector3 v) { NOT_BUILT; }
void EntityBase::SetHeroYPosInScene(Handle<SceneObject> place) { NOT_BUILT; }
Handle<SceneObject> EntityBase::GetVirtualPoint(const std::string& name) const { NOT_BUILT; }
Handle<SceneObject> EntityBase::GetBip001Pos() const { NOT_BUILT; }
Vector3 EntityBase::EmissionLockPostion() const { NOT_BUILT; }
Handle<SceneObject> EntityBase::EmissionLockTransform() const { NOT_BUILT; }
void EntityBase::OpenColliderArea(const std::string& name, bool isOpen, bool isAll) { NOT_BUILT; }
void EntityBase::ClearAttackAreaPoints() { NOT_BUILT; }
void EntityBase::CombineEntity(Handle<EntityBase> entity) { NOT_BUILT; }
void EntityBase::SeparateEntity(Handle<EntityBase> entity) { NOT_BUILT; }
void EntityBase::BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos, bool ignoreInvincible,
                          int32 reduceByEmission, bool isGrabSkill) {
  NOT_BUILT;
}
void EntityBase::SetBeBlockName(std::string beBlock, std::string block) { NOT_BUILT; }
bool EntityBase::ProcessGrab(Handle<EntityBase> attacker) { NOT_BUILT; }
void EntityBase::SetLockTarget(Handle<EntityBase> target) { NOT_BUILT; }
void EntityBase::StartSpLock(int32 chooseType) { NOT_BUILT; }
void EntityBase::EndSpLock(Handle<EntityBase> newTarget) { NOT_BUILT; }
void EntityBase::ClearAllGloablStrValue() { NOT_BUILT; }
void EntityBase::AddEffect(Handle<EffectPrefabCtrl> effect) { NOT_BUILT; }
void EntityBase::RemoveEffect(const std::string& effectName) { NOT_BUILT; }
void EntityBase::ClearEffect() { NOT_BUILT; }
void EntityBase::SetEffectSpeed(float speed) { NOT_BUILT; }
void EntityBase::UpdateShadowVisible(SHADOWTYPE type) { NOT_BUILT; }
void EntityBase::SetShadowVisible(bool visible) { NOT_BUILT; }
void EntityBase::SetPlaneShadowScale(float scale) { NOT_BUILT; }
