/*
 * Switches a weapon between its own object and the renderer it fades as, feeds the wielder's
 * energy to its glow each frame, and turns effects to match the blade's movement on screen. For
 * the turn, SetEffectDirection samples the mark's position twice, a moment apart, and
 * GetWeaponDirection makes an angle of the two points.
 */
#include "fx/avatar/WeaponAnimCtrl.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TimerBehaviour.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "fx/EffectPrefabCtrl.h"
#include "player/ActorCtrl.h"

void WeaponAnimCtrl::Fields(FieldList& f) {
  f("weapon", weapon, Optional)("render", render, Optional)("mat", mat, Optional);
  f("weaponDirection", weaponDirection, Optional);
}

void WeaponAnimCtrl::Warn() const {
  auto renderer = weapon ? weapon->Get<MeshRenderer>() : nullptr;
  if (renderer && !renderer->SharedMaterial()) Console::Error("The weapon " + object->name + " has no material");
}

// An actor whose owner is no EntityPlayerMain also leads to the main player. The result is null
// while there is none, so callers have to check it.
Handle<EntityPlayerMain> WielderOf(const SceneObject& weapon) {
  auto actor = weapon.GetAbove<ActorCtrl>();
  auto hero = actor ? actor->m_OwnerEnity.As<EntityPlayerMain>() : nullptr;
  return hero ? hero : AppGlobal::m_MainPlayer;
}

void WeaponAnimCtrl::ShowWeapon() {
  if (weapon) weapon->SetActive(true);
  if (render) render->object->SetActive(false);
  Warn();
}
void WeaponAnimCtrl::ShowFading() {
  if (weapon) weapon->SetActive(false);
  if (render) render->object->SetActive(true);
  Warn();
}

void WeaponAnimCtrl::SetValue(float energy) {
  for (size_t i = 0; mat && i < mat->sharedMaterials.size(); i++)
    mat->PropertyBlock(static_cast<int32>(i)).SetFloat("_MaskValue", energy);
}
void WeaponAnimCtrl::Update() {
  if (!mat) return;
  if (auto hero = WielderOf(*object)) SetValue(hero->roleInfo->EnergyLogic()->GetEnergyPer());
}

void WeaponAnimCtrl::SetEffectDirection(Handle<SceneObject> effect, const std::string& animName) {
  auto hide = [effect](bool hides) {
    effect->SetActive(!hides);
    if (auto control = effect->Get<EffectPrefabCtrl>()) control->isUse = hides;  // or the next hit would take it
  };
  hide(true);
  prePos_ = weaponDirection->Position();
  // The effect is shown and released before the check of self, so it doesn't stay hidden if the
  // weapon is destroyed during the wait. Members may be touched only after that check.
  auto turn = [this, self = Handle<WeaponAnimCtrl>(this), hide, effect, animName] {
    hide(false);
    if (!self) return;  // another weapon is in his hand
    curPos_ = weaponDirection->Position();
    effect->Rotate({0, 0, GetWeaponDirection(animName)});
  };
  TimerBehaviour::After(0.06f, Action<>(effect, turn), true, "WeaponDirection");
}

float WeaponAnimCtrl::GetWeaponDirection(const std::string& animName) const {
  // An angle registered for the action wins over the measured movement.
  if (const float* angle = angles_.Find(animName)) return *angle;
  auto camera = AppGlobal::MCamera();
  const Vector3 way = camera->WorldToScreenPoint(prePos_) - camera->WorldToScreenPoint(curPos_);
  // The vector runs from the new point back to the old one; 0 degrees is straight up and positive
  // angles turn left. (10, 10) gives a turn of 45 and returns -45, while (-10, -10) returns 135.
  // The floor of 0.1 prevents a division by zero on a vertical move.
  const float turn = 90 - std::atan(std::abs(way.y) / std::max(0.1f, std::abs(way.x))) * Maths::kDegrees;
  if (way.y >= 0) return way.x >= 0 ? -turn : turn;
  return way.x <= 0 ? 180 - turn : turn - 180;
}
