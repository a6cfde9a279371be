/*
 * Swaps a hammer's materials while its wielder charges and colours the rim by the charge; a second
 * component empties a trail on enabling.
 */
#include "fx/effects/WeaponLights.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "engine/scene/SceneObject.h"
#include "fx/avatar/WeaponAnimCtrl.h"

void HammerLight::Start() {
  renderer_ = Get<MeshRenderer>();
  // Kept before Update can lend others, to have something to go back to.
  if (renderer_) own_ = renderer_->OwnMaterials();
}

void HammerLight::Update() {
  auto hero = WielderOf(*object);
  if (!renderer_ || !hero) return;
  constexpr float kBegin = 1, kFull = 3;  // s
  const float charge = hero->ForceTime;
  const bool glows = charge > kBegin;
  // Swaps only when the state changes, not on every frame of the charge.
  if (glows != glows_) renderer_->sharedMaterials = glows ? NewMaterialLlist : own_;
  glows_ = glows;
  if (!glows) return;
  auto material = renderer_->OwnMaterial();
  if (!material) return;
  // A charge of 1.5 s reads the gradient at 0.5, and from 3 s on at its end. Since the glow begins
  // after 1 s, the first third isn't shown.
  material->SetColor("_RimColor", color.Evaluate(std::min(charge / kFull, 1.0f)));
  material->SetColor("_RimColorIn", colorIn.Evaluate(std::min(charge / kFull, 1.0f)));
}

void TrailRendererEnableCtrl::OnEnable() {
  if (auto trail = Get<TrailRenderer>()) trail->Clear();
}
