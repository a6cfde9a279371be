/*
 * Opens a box of fog when the hero touches one of its sides. A wall's trigger passes the hero to
 * the box, whose routine plays the hero's clips and, partway through, switches the colliders off
 * and sets dissolves_. From then on LateUpdate lowers whole_ from 1 to 0 and hands it to the
 * walls, which write it into their renderers' property blocks. The box also gives the walls their
 * colour in Awake, and that sets the limit for the fading that a wall does in its own Update.
 */
#include "fx/scene/FogBox.h"

#include "app/AppGlobal.h"
#include "core/TagManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "fx/post/ScreenFlashWhite.h"
#include "fx/scene/Fog.h"
#include "level/XoqTriggerEvent.h"
#include "player/input/InputManager.h"

// --- one side ---

void FogWallController::Fields(FieldList& f) {
  f("baseWall", baseWall, Optional)("baseWall2", baseWall2, Optional)("bottomWall", bottomWall, Optional);
  f("leftWall", leftWall, Optional)("rightWall", rightWall, Optional)("smoke01", smoke01, Optional);
  f("smoke02", smoke02, Optional)("openHide", openHide, Optional)("forwardPoint", forwardPoint, Optional);
  f("fbc", fbc, Optional);
}

// Pieces that are unset or have no Renderer are skipped, so a side can be built from fewer of
// them.
template <class Set>
void FogWallController::EachWall(Set set) {
  for (const Handle<SceneObject>& wall : {baseWall, baseWall2, bottomWall, leftWall, rightWall})
    if (auto renderer = wall ? wall->Get<Renderer>() : nullptr) set(renderer->PropertyBlock());
}
template <class Set>
void FogWallController::EachSmoke(Set set) {
  for (const Handle<SceneObject>& smoke : {smoke01, smoke02})
    if (auto renderer = smoke ? smoke->Get<Renderer>() : nullptr) set(renderer->PropertyBlock());
}

void FogWallController::Awake() {
  for (auto& trigger : object->GetAll<XoqTriggerEvent>()) trigger->eventName = "SceneInteraction";
}

void FogWallController::SetColor(Color color) {
  auto set = [&](auto& values) { values.SetColor("_Main_Color", color); };
  EachWall(set);
  EachSmoke(set);
  SetAlpha(color.a);
  maxAlpha_ = color.a;
  alpha_ = color.a * 0.5f;
}
void FogWallController::SetAlpha(float alpha) {
  EachWall([&](auto& values) { values.SetFloat("_Alpha_Intensity", alpha); });
  EachSmoke([&](auto& values) {
    values.SetFloat("_FadeInOutAlpha", alpha);
    values.SetFloat("_Alpha_Intensity", alpha);
  });
}
// Walls dissolve through their texture range. Smoke just fades, through the same two values that
// SetAlpha writes.
void FogWallController::Dissolve(float whole) {
  EachWall([&](auto& values) { values.SetFloat("_Dissolve_Tex_Range", whole); });
  EachSmoke([&](auto& values) {
    values.SetFloat("_FadeInOutAlpha", whole);
    values.SetFloat("_Alpha_Intensity", whole);
  });
}
void FogWallController::FrameAnimation(Handle<Texture2D> picture) {
  EachWall([&](auto& values) { values.SetTexture("_Main_Tex", picture); });
}
void FogWallController::ColseCollider() {
  for (auto& collider : object->GetAll<Collider>()) collider->SetEnabled(false);
}
void FogWallController::DisableParticles() {
  for (auto& smoke : {smoke01, smoke02})
    if (smoke) smoke->SetActive(false);
}

void FogWallController::Update() {
  auto camera = openHide && forwardPoint ? AppGlobal::MainCamera() : nullptr;
  if (!camera) return;
  // At 4 per second a full fade takes a quarter of a second. The direction comes from the side
  // found in the frame before.
  alpha_ = Maths::Clamp(alpha_ + Time::deltaTime * (isSeenFromBehind_ ? -4 : 4), 0, maxAlpha_);
  const Vector3 place = object->Position();
  // Heights are left out, so looking down from above doesn't count as behind. Over 90 degrees, the
  // camera and forwardPoint lie on opposite sides of the wall.
  isSeenFromBehind_ =
      Vector3::Angle((camera->Position() - place).Flat(), (forwardPoint->Position() - place).Flat()) > 90;
  // Once the fade has settled, the property blocks aren't written again.
  if (std::abs(shownAlpha_ - alpha_) < 0.0001f) return;
  SetAlpha(alpha_);
  shownAlpha_ = alpha_;
}

void FogWallController::OnTriggerEnter(Handle<Collider> other) {
  if (fbc && other->object->tag == TagManager::hero) fbc->StartDisslove(other->object);
}

// --- the box ---

void FogBoxController::Fields(FieldList& f) {
  f("useDefaultColor", useDefaultColor, Optional)("fogDefaultColor", fogDefaultColor, Optional)("color", color,
                                                                                                Optional);
  f("alpha", alpha, Optional)("frontPlane", frontPlane, Optional)("backPlane", backPlane, Optional);
  f("leftPlane", leftPlane, Optional)("rightPlane", rightPlane, Optional)("frames", frames, Optional);
  f("frameInterval", frameInterval, Optional);
}

template <class Do>
void FogBoxController::EachPlane(Do act) {
  for (auto& plane : {frontPlane, backPlane, leftPlane, rightPlane})
    if (plane) act(*plane);
}

void FogBoxController::Awake() {
  // Indexed by FogAlpha, so both must keep the same order: Percent95 is 1 and gives 0.95. It
  // replaces the alpha of a default colour and of a custom one alike.
  constexpr float kAlphas[] = {1, 0.95f, 0.9f};
  if (useDefaultColor) color = FogColorOf(static_cast<size_t>(fogDefaultColor));
  color.a = kAlphas[static_cast<size_t>(alpha)];
  EachPlane([this](auto& plane) { plane.SetColor(color); });
}

void FogBoxController::StartDisslove(Handle<SceneObject> hero) {
  // More than one side can report the hero, so just the first call starts the routine.
  if (std::exchange(isOpened_, true)) return;
  hero_ = hero;
  StartRoutine(Open());
}

void FogBoxController::SetLocked(bool locked) {
  if (std::exchange(isLocked_, locked) != locked) InputManager::SetJoyStickEnable(!locked);
}

// Counted from the touch: colliders off and dissolving at 0.4 s, second clip at 0.6 s, old
// animator speed at 1.4 s, standby at 1.9 s.
Routine FogBoxController::Open() {
  auto animator = hero_->Get<Animator>();
  const float speed = animator->speed;
  SetLocked(true);
  animator->speed = speed * 2;
  animator->Play("standby_guildopen_01");
  AWAIT(Seconds(0.4f));
  EachPlane([](auto& plane) { plane.ColseCollider(); });
  dissolves_ = true;
  auto camera = AppGlobal::MainCamera();
  if (auto flash = camera ? camera->Get<ScreenFlashWhite>() : nullptr) flash->FlashWhite(color);
  AWAIT(Seconds(0.2f));
  // The hero can disappear during a wait, so the animator is tested before each later use.
  if (animator) animator->Play("standby_guildopen_03");
  AWAIT(Seconds(0.8f));
  if (animator) animator->speed = speed;
  SetLocked(false);
  AWAIT(Seconds(0.5f));
  if (animator) animator->Play("standby");
}

void FogBoxController::LateUpdate() {
  // The test of whole_ lets the end below run just once. At 0.5 per second the fog takes two
  // seconds to go.
  if (dissolves_ && whole_ > 0) {
    whole_ -= Time::deltaTime * 0.5f;
    // The last step can overshoot, and the walls must not get a value below 0.
    EachPlane([this](auto& plane) { plane.Dissolve(std::max(whole_, 0.0f)); });
    if (whole_ <= 0) {
      EachPlane([](auto& plane) { plane.DisableParticles(); });
      StartRoutine(SwitchOff());
    }
  }
  PlayFrameAnim();
}
Routine FogBoxController::SwitchOff() {
  AWAIT(Seconds(3));
  object->SetActive(false);
}

void FogBoxController::PlayFrameAnim() {
  // This also keeps the modulo below from dividing by zero.
  if (frames.empty()) return;
  // The frame that uses up the time doesn't show the picture yet; the next call does. With 0.05 s
  // and frames of 0.02 s, three calls count down and the fourth shows it.
  if (untilFrame_ > 0) {
    untilFrame_ -= Time::deltaTime;
    return;
  }
  EachPlane([this](auto& plane) {
    if (plane.object->ActiveInHierarchy()) plane.FrameAnimation(frames[frame_]);
  });
  frame_ = (frame_ + 1) % frames.size();
  untilFrame_ = frameInterval;
}
