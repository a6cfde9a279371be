/*
 * Shakes cameras by shifting their view each frame. StartShake adds one entry for each camera,
 * LateUpdate moves the entries along and gives each camera the mean of its own, and entries that
 * are over are taken out. StopShake with a time turns what is shown into fades, and while these
 * run LateUpdate does nothing but FadeOut. Starting a new shake ends the fades at once.
 */
#include "level/XoqComplexShake.h"

#include "core/ex/Parse.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "level/XoqGameComplexUtil.h"

using namespace XoqGameComplexUtil;

void XoqComplexShakeData::Fields(FieldList& f) {
  f("name", name, Optional)("numberOfShakes", numberOfShakes, Optional)("shakeAmount", shakeAmount, Optional);
  f("rotationAmount", rotationAmount, Optional)("distance", distance, Optional)("speed", speed, Optional);
  f("decay", decay, Optional)("multiplyByTimeScale", multiplyByTimeScale, Optional)("shakeLevel", shakeLevel, Optional);
}

void XoqComplexShake::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "complexShake");
  if (!root) return;
  // Old shakes go only once the new file is open, so a failed load keeps them.
  shakeDatas_.clear();
  for (auto& node : root.Children())
    shakeDatas_.push_back({TextIn(node, "name"), ToInt(FloatIn(node, "numberOfShakes")), VectorIn(node, "shakeAmount"),
                           VectorIn(node, "rotationAmount"), FloatIn(node, "distance"), FloatIn(node, "speed"),
                           FloatIn(node, "decay"), BoolIn(node, "multiplyByTimeScale"),
                           node.Child("shakeLevel") ? Ex::ParseInt(TextIn(node, "shakeLevel")) : 0});
}

void XoqComplexShake::OnEnable() {
  if (cameras.empty())
    if (auto own = object->Get<Camera>()) cameras.push_back(own);
  instance = this;
}

void XoqComplexShake::StartShake(const std::string& name) {
  for (auto& data : shakeDatas_)
    if (data.name == name) return StartShake(data);
}

void XoqComplexShake::StartShake(const XoqComplexShakeData& data) {
  std::erase(cameras, Handle<Camera>());
  // A copy, so that the main camera used for want of others isn't kept in the list; it is looked
  // up anew for the next shake.
  auto shaken = cameras;
  if (shaken.empty())
    if (auto camera = Camera::Main()) shaken.push_back(camera);
  shakeLevel = data.shakeLevel;
  // Asked before EndFade, because a fade counts as shaking: a shake that breaks into a fade
  // doesn't raise cameraShakeStarted.
  const bool isFirst = !IsShaking();
  EndFade();
  for (auto& camera : shaken)
    shakes_.push_back({camera, data, Time::time, data.multiplyByTimeScale ? Time::timeScale : 1, 1, {}, {}});
  if (isFirst && IsShaking()) cameraShakeStarted();
}

void XoqComplexShake::Reset() {
  for (auto& shake : std::exchange(shakes_, {}))
    if (shake.camera) shake.camera->ResetShift();
  EndFade();
}

void XoqComplexShake::EndFade() {
  for (auto& fade : std::exchange(fades_, {}))
    if (fade.camera) fade.camera->ResetShift();
}

void XoqComplexShake::StopShake() {
  if (!IsCancelling()) Reset();
}

void XoqComplexShake::StopShake(float seconds) {
  if (IsCancelling()) return;
  for (auto& shake : shakes_) {
    // A camera with several shakes gets one fade, as Mean already covers them all. The shakes may
    // be cleared only after this loop, since Mean reads them.
    const auto known = std::ranges::find(fades_, shake.camera, &Fade::camera);
    if (shake.camera && known == fades_.end()) fades_.push_back({shake.camera, Mean(*shake.camera)});
  }
  shakes_.clear();
  fadeSeconds_ = seconds;
  fadePast_ = 0;
}

void XoqComplexShake::FadeOut() {
  // A time of 0 ends here in the first frame, before the division below.
  if (fadePast_ >= fadeSeconds_) return Reset();
  // Half a second into a fade of two gives 0.25, so three quarters of the shift are still shown.
  const float share = fadePast_ / fadeSeconds_;
  fadePast_ += Time::deltaTime;
  for (auto& [camera, from] : fades_)
    if (camera)
      camera->Shift(Vector3::Lerp(from.position, Vector3::zero, share),
                    Quaternion::Slerp(from.rotation, Quaternion::identity, share));
}

bool XoqComplexShake::Shake::IsOver() const {
  constexpr float kTooWeak = 0.001f;
  // Whichever part fades below the limit first ends the whole shake. At distance 0.1 and decay 0.2
  // the shift gets there after 21 rounds (0.8 to the 21st is about 0.009), so a small
  // numberOfShakes ends it sooner.
  return !camera || data.numberOfShakes < 1 || (data.rotationAmount != Vector3::zero && strength <= kTooWeak) ||
         (data.shakeAmount != Vector3::zero && data.distance != 0 && data.distance * strength <= kTooWeak);
}

void XoqComplexShake::Shake::Advance() {
  const float angle = static_cast<float>(Time::time - begin) * data.speed;
  const float sine = std::sin(angle), cosine = std::cos(angle);
  position = Vector3::Scale(data.shakeAmount, {sine, cosine, sine}) * (data.distance * strength * scale);
  rotation = Quaternion::Euler(Vector3::Scale(data.rotationAmount, {cosine, sine, cosine}) * (strength * scale));
  // One round is a full turn of the sine, about 0.126 seconds at speed 50.
  if (angle <= 2 * Maths::kPi) return;
  // Moves on by exactly one round and not to the present time, so what the frame ran over is kept
  // and the wave doesn't jump.
  begin += static_cast<double>(2 * Maths::kPi / data.speed);
  // With decay 0.2 the strength goes 1, 0.8, 0.64. The clamp keeps it from growing or turning
  // negative.
  strength *= 1 - Maths::Clamp01(data.decay);
  data.numberOfShakes--;
}

void XoqComplexShake::LateUpdate() {
  if (IsCancelling()) return FadeOut();
  std::vector<Handle<Camera>> over;
  std::erase_if(shakes_, [&](Shake& shake) {
    if (!shake.IsOver()) return shake.Advance(), false;
    over.push_back(shake.camera);
    return true;
  });
  // Must come before the shifts below: a camera that lost one shake but has another gets its new
  // view right after.
  for (auto& camera : over)
    if (camera) camera->ResetShift();
  for (auto& shake : shakes_) {
    // The camera can be used unchecked because entries whose camera is gone were taken out above.
    const View view = Mean(*shake.camera);
    shake.camera->Shift(view.position, view.rotation);
  }
  // Raised only when the last shakes ran out in this frame; StopShake and Reset don't raise it.
  if (!over.empty() && shakes_.empty()) allCameraShakesCompleted();
}

XoqComplexShake::View XoqComplexShake::Mean(const Camera& camera) const {
  Vector3 position;
  Quaternion rotation{0, 0, 0, 0};
  float count = 0;
  for (auto& shake : shakes_) {
    if (shake.camera.Get() != &camera) continue;
    position += shake.position;
    const auto& turn = shake.rotation;
    // Without the flip, a turn and its negative would cancel out in the sum instead of
    // strengthening each other.
    const float sign = Quaternion::Dot(turn, rotation) < 0 ? -1.0f : 1.0f;  // both signs stand for the same turn
    rotation = {rotation.x + turn.x * sign, rotation.y + turn.y * sign, rotation.z + turn.z * sign,
                rotation.w + turn.w * sign};
    count++;
  }
  // Needs at least one shake of this camera, or it would divide by zero. Both callers take the
  // camera from a shake in the list.
  return {-position / count, rotation.Normalized()};
}
