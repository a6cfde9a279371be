/*
 * Flies the main camera to one of three roles and back again, while the backdrop, the lights, the
 * sounds and a weapon keep time with it. PlayCamera notes the role in roleid_, from which
 * CloseCreatePanel later picks the sound and tells the lights what to leave. Both give the
 * caller's callback to the movement tween, so its end is the end of the flight. Update has no part
 * in the flights and fits the field of view to the display.
 */
#include "story/CameraPathData.h"

#include <cmath>

#include "account/LoginPanel.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/KnownIds.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Tweening.h"
#include "fx/LightCtrl.h"

namespace {

constexpr float kMaskSeconds = 0.6f, kFlightSeconds = 2;

// The masks are optional fields, so an empty one is passed over.
void FadeMask(Handle<MeshRenderer> mask, float to, float delay) {
  if (auto material = mask ? mask->OwnMaterial() : nullptr)
    Tweening::MaterialFloat(material, "_FadeInOutAlpha", to, kMaskSeconds)->Delay(delay);
}

// From now on it is drawn with its own opacity.
void SetMaterialFade(Material& material) {
  material.tags["RenderType"] = "Transparent";
  material.SetInt("_SrcBlend", 5);   // source alpha
  material.SetInt("_DstBlend", 10);  // one minus source alpha
  // With no depth written, what stands behind the fading weapon can still be drawn.
  material.SetInt("_ZWrite", 0);
  material.EnableKeyword("_ALPHATEST_ON", false);
  material.EnableKeyword("_ALPHABLEND_ON", true);
  material.EnableKeyword("_ALPHAPREMULTIPLY_ON", false);
  material.renderQueue = 3000;
}

}  // namespace

void CameraPathData::Fields(FieldList& f) {
  f("bgMask1003", bgMask1003, Optional)("bgMask1006", bgMask1006, Optional)("bgMask1009", bgMask1009, Optional);
  f("path1003", path1003)("path1006", path1006)("path1009", path1009)("bgCamera", bgCamera, Optional);
}

// On a narrow display the camera sees more above and below, so that the outer heroes still stand in its picture.
void CameraPathData::Update() {
  constexpr float kUsual = 60, kWidth = 1.5f;
  auto camera = Camera::Main();
  if (!camera) return;  // a page covers the stage
  // The tangent of half the angle grows in step with the height of the picture, the angle itself
  // doesn't. An aspect of 1.5 or more keeps 60 degrees; 4:3 gives a factor of 1.125 and about 66
  // degrees.
  const float reach = std::tan(kUsual / 2 * Maths::kRadians) * std::max(kWidth / camera->Aspect(), 1.0f);
  camera->fieldOfView = 2 * std::atan(reach) / Maths::kRadians;
}

void CameraPathData::PlayCamera(int32 roleid, Action<> onComplete) {
  roleid_ = roleid;
  const bool isMaren = roleid == kMaren;
  // Other roles have no path here: nothing moves and onComplete isn't called.
  if (!isMaren && roleid != kGorran && roleid != kSable) return;
  // 1.4 s of delay and 0.6 s of fading end together with the 2 s flight. The weapon below, with 1
  // s and 1 s, does too.
  FadeMask(isMaren ? bgMask1003 : roleid == kGorran ? bgMask1006 : bgMask1009, 1, 1.4f);
  if (isMaren) {
    FadeWeapon(0, 1);
    SoundManager::PlayUISound(UISoundID::ValaStandUp);
    auto showEffect = [] {
      if (auto parent = CommonUtil::Find("1003"))
        LoginPanel::LoadEffect("arts/effect/3d_prefeb/$RoleCreate/Char_Select_Vala_eff.prefab", parent);
    };
    TimerBehaviour::After(1.67f, showEffect, false);
  }

  auto path = isMaren ? path1003 : roleid == kGorran ? path1006 : path1009;
  std::vector<Vector3> points;
  for (SceneObject* point : path->Children()) points.push_back(point->Position());
  // Past this point the path has a last child, whose angles the camera takes on.
  if (points.empty()) return;
  auto camera = AppGlobal::MainCamera();
  Tweening::MoveAlong(camera, points, kFlightSeconds)->OnComplete(onComplete);
  Tweening::RotateLocal(camera, path->Children().back()->EulerAngles(), kFlightSeconds);
  if (LightCtrl::instance) LightCtrl::instance->Enter(roleid);
}

void CameraPathData::CloseCreatePanel(Action<> closeFinish) {
  if (roleid_ == kMaren) SoundManager::PlayUISound(UISoundID::ValaSitDown);
  // The way back leads to the first point of path1003, whichever role was looked at.
  auto camera = AppGlobal::MainCamera(), begin = path1003->Child(0);
  Tweening::MoveLocal(camera, begin->Position(), kFlightSeconds)->OnComplete(closeFinish);
  Tweening::RotateLocal(camera, begin->EulerAngles(), kFlightSeconds);
  for (auto& mask : {bgMask1003, bgMask1006, bgMask1009}) FadeMask(mask, 0, 0);
  if (LightCtrl::instance) LightCtrl::instance->Back(roleid_);
  FadeWeapon(1, 0);
}

void CameraPathData::FadeWeapon(float alpha, float delay) {
  // Looks through the roots until the weapon is found, then keeps it for later calls.
  for (size_t i = 0; !weapon_ && i < Scenes::Active().roots.size(); i++)
    weapon_ = Scenes::Active().roots[i]->FindBelow("role05_baseaw1_axe_pf");
  auto renderer = weapon_ ? weapon_->Get<Renderer>() : nullptr;
  if (!renderer) return;
  auto material = renderer->OwnMaterial();
  SetMaterialFade(*material);
  Color color = material->GetColor("_Color");
  color.a = alpha;
  Tweening::MaterialColor(material, "_Color", color, 1)->Delay(delay);
}
