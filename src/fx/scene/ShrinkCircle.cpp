/*
 * Closes a circle of the scene's post-processing around an object and raises a ring of light
 * there. CircleOn finds the post-processing, prepares a hidden ring and then starts the circle.
 * The ring waits for openWaterWallRender, grows from flat to full height and moves up the
 * hierarchy. CircleOff widens the circle again and lets the ring sink and be destroyed.
 */
#include "fx/scene/ShrinkCircle.h"

#include "core/TagManager.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "fx/post/ScenePostProcessing.h"
#include "fx/post/ScenePostProcessingControl.h"
#include "fx/scene/WaterWall.h"

static constexpr float kFarAway = 1000;

bool ShrinkCircle::FindScene() {
  // Once found, the scene's objects aren't searched for again.
  if (spp_) return true;
  auto scene = Scenes::Find("ScenePostProcessing");
  // The second name ends in a space and finds objects that were named that way.
  if (!scene) scene = Scenes::Find("ScenePostProcessing ");
  sppc_ = scene ? scene->Get<ScenePostProcessingControl>() : nullptr;
  spp_ = sppc_ ? sppc_->currentSPP : nullptr;
  return static_cast<bool>(spp_);
}

void ShrinkCircle::CircleOn() {
  if (FindScene()) {
    // The ring has to be listening before the circle starts to close in.
    if (waterWall && waterWall->OpenLightWall) PlaceLightRing();
    isOpen_ = true;
    spp_->SetCircle(object->Position(), kFarAway, object->Scale().z * 10, true);
  }
  if (waterWall) waterWall->HideWaterWall();
}

void ShrinkCircle::CircleOff() {
  if (!spp_) return;
  // Starts from the range that spp_ reports, not from the full circle, so it can also be called
  // while the circle is closing.
  spp_->SetCircle(object->Position(), spp_->Range(), isOpen_ ? kFarAway : 0, false);
  // The handle is given up because FadeOut destroys the ring. The next CircleOn makes a new one.
  if (ring_) std::exchange(ring_, nullptr)->FadeOut();
}

void ShrinkCircle::OnDisable() {
  if (ring_) ring_->object->SetActive(false);
}

// Looks down from 10 units above first, so a floor slightly higher than the object is found too.
// Then it looks up from the object, and without a hit it keeps the object's own height.
float ShrinkCircle::FloorHeight() const {
  const Vector3 place = object->Position();
  auto floor =
      Physics::Raycast({place + Vector3::up * 10, -object->Up()}, Physics::kUnlimited, TagManager::FloorLayerMask);
  if (!floor) floor = Physics::Raycast({place, object->Up()}, Physics::kUnlimited, TagManager::FloorLayerMask);
  return floor ? floor->point.y : place.y;
}

void ShrinkCircle::PlaceLightRing() {
  constexpr float kUsualScale = 4.13f;
  if (!ring_) {
    auto pattern = Scenes::Find("pve_level_LightWall_eff");
    // Without a pattern there is no ring, but the circle still closes.
    if (!pattern || pattern->ChildCount() == 0) return;
    auto root = pattern->Copy();
    ring_ = root->GetBelow<ShrinkLightCircle>(true);
    if (!ring_) ring_ = root->Child(0)->Add<ShrinkLightCircle>();
  }
  // Multiplies the x scales of up to three ancestors. With a local scale of 8.26 and ancestors of
  // 1, 2 and 1, the ring gets 8.26 / 4.13 * 2 = 4.
  float above = 1;
  auto parent = object->Parent();
  for (int32 i = 0; i < 3 && parent; i++, parent = parent->Parent()) above *= parent->localScale.x;
  const Vector3 scale = object->localScale / kUsualScale, place = object->Position();
  ring_->SetCircle({place.x, FloorHeight(), place.z}, {scale.x * above, 1, scale.z * above}, object->Parent(), sppc_);
}

// --- the ring of light ---

void ShrinkLightCircle::Awake() { lights_ = object->GetAllBelow<ParticleSystem>(); }
Handle<SceneObject> ShrinkLightCircle::Root() const { return object->Parent() ? object->Parent() : object; }

void ShrinkLightCircle::SetCircle(Vector3 place, Vector3 fullScale, Handle<SceneObject> parent,
                                  Handle<ScenePostProcessingControl> sppc) {
  auto root = Root();
  // Hidden until FadeIn. Scale, rotation and position follow the change of parent so that they
  // hold under the new one.
  root->SetActive(false);
  root->SetParent(parent);
  root->localScale = Vector3::one;
  root->SetRotation(Quaternion::identity);
  object->SetPosition(place);
  fullScale_ = fullScale;
  sppc_ = sppc;
  if (!sppc_) return;
  // Removing first keeps a repeated call from registering FadeIn twice.
  sppc_->openWaterWallRender.Remove(On<&ShrinkLightCircle::FadeIn>(this));
  sppc_->openWaterWallRender.Add(On<&ShrinkLightCircle::FadeIn>(this));
}

void ShrinkLightCircle::SetScale(Vector3 scale) {
  for (auto& light : lights_)
    if (light) light->object->localScale = scale;
}

void ShrinkLightCircle::Fade(Vector3 target) {
  target_ = target;
  time_ = 0;
}

void ShrinkLightCircle::FadeIn() {
  // The event can come again, but the ring should rise once per SetCircle.
  if (sppc_) sppc_->openWaterWallRender.Remove(On<&ShrinkLightCircle::FadeIn>(this));
  SetScale({fullScale_.x, 0, fullScale_.z});
  Root()->SetActive(true);
  Fade(fullScale_);
  Invoke(On<&ShrinkLightCircle::TakeOut>(this), 2);
}

// It stays when the arena's walls go.
void ShrinkLightCircle::TakeOut() {
  // Starts at the ring's root and climbs three levels from there. If the hierarchy ends sooner,
  // the ring stays where it is.
  auto above = object->Parent();
  for (int32 i = 0; i < 3 && above; i++) above = above->Parent();
  if (above) Root()->SetParent(above);
}

void ShrinkLightCircle::FadeOut() {
  // A ring that hasn't risen yet must not do so while it is going.
  if (sppc_) sppc_->openWaterWallRender.Remove(On<&ShrinkLightCircle::FadeIn>(this));
  SetScale(fullScale_);
  Fade({fullScale_.x, 0, fullScale_.z});
  // The fade takes one second, so it is over by then.
  Destroy(Root(), 2);
}

void ShrinkLightCircle::OnAnimationEvent(const std::string& operation) {
  constexpr float kLarge = 20;
  // Only the width changes: a full scale of 2, 1, 2 gives 40, 1, 40 as large and 0, 1, 0 as small.
  const Vector3 large{fullScale_.x * kLarge, fullScale_.y, fullScale_.z * kLarge}, small{0, fullScale_.y, 0};
  auto resize = [this](Vector3 from, Vector3 to, bool movesLights) {
    object->localScale = from;
    // Fades use the same target, so an event during a fade redirects it.
    target_ = to;
    isResized_ = movesLights;
    if (movesLights) Root()->SetActive(true);
  };
  if (operation == "ShrinkOn") resize(large, fullScale_, true);
  if (operation == "ShrinkOff") resize(fullScale_, small, true);
  if (operation == "EnlargeOn") resize(small, fullScale_, false);
  if (operation == "EnlargeOff") resize(fullScale_, large, false);
}

void ShrinkLightCircle::Update() {
  if (isResized_) {
    constexpr float kSpeed = 8, kNear = 0.1f;
    for (auto& light : lights_)
      if (light)
        light->object->localScale = Vector3::Lerp(light->object->localScale, target_, kSpeed * Time::deltaTime);
    isResized_ = Vector3::Distance(object->localScale, target_) > kNear;
  }
  if (time_ >= 1) return;
  time_ += Time::deltaTime;
  // Each step starts from the current scale with a growing share, so it isn't linear. With frames
  // of 0.1 s the way covered is 10 %, 28 %, then about 50 %.
  for (auto& light : lights_)
    if (light) light->object->localScale = Vector3::Lerp(light->object->localScale, target_, time_);
}
