// The lens and the picture of the main camera. Where it stands is a matter of poses.
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqLevelLogicInterface.h"
#include "story/movie/MFE_SetCameraEffect.h"

// Hands the level the whole event, both fields included; without a logic interface nothing
// happens.
void MFE_SetCameraEffect::ExcuteEvent() {
  if (auto game = XoqComplexLevelConfig::Instance()->levelLogicInterface) game->PlayCameraEffect(*this);
}

void CameraBrightness::SetValues(Material& material, const RenderTexture&) {
  material.SetFloat("_Brightness", brightness);
  material.SetFloat("_Saturation", 1);
  material.SetFloat("_Contrast", 1);
  material.SetColor("_Color", Color::black);
}

namespace {

template <class T>
Handle<T> OnMainCamera() {
  // The camera is looked up on each call, so a change that runs over several frames goes to
  // whichever camera is the main one then, and is passed over while there is none.
  auto camera = XoqComplexLevelConfig::Instance()->MainCamera();
  return camera ? camera->Get<T>() : nullptr;
}

class MFE_SetCameraFov final : public MFE_Base {
 public:
  float cameraFov = 0, duration = 0;
  bool isReset = false;  // when the movie ends

  void ExcuteEvent() override {
    auto camera = OnMainCamera<Camera>();
    if (!camera) return;
    if (duration != 0 || isReset) startFov_ = camera->fieldOfView;
    if (duration == 0) return Set(cameraFov);
    // With a start of 60, cameraFov 30 and duration 2, the share after 0.5 s is 0.25 and the lens
    // stands at 52.5.
    Over(duration, [this, from = startFov_](float share) { Set(Maths::Lerp(from, cameraFov, share)); });
  }
  void Jump() override {
    MFE_Base::Jump();
    // Without this, a change under way would overwrite the value set below in the next Update.
    Stop();
    // With isReset the lens stays as it is here, since Finish puts startFov_ back.
    if (!isReset) Set(cameraFov);
  }
  void Finish() override {
    MFE_Base::Finish();
    Stop();
    if (isReset) Set(startFov_);
  }
  void Fields(FieldList& f) override { f("cameraFov", cameraFov)("duration", duration)("isReset", isReset); }

 private:
  static void Set(float fov) {
    if (auto camera = OnMainCamera<Camera>()) camera->fieldOfView = fov;
  }
  float startFov_ = 60;
};

class MFE_SetCameraBright final : public MFE_Base {
 public:
  float bright = 0, duration = 0;
  bool endReset = false;

  void ExcuteEvent() override {
    auto camera = XoqComplexLevelConfig::Instance()->MainCamera();
    if (!camera) return;
    filter_ = camera->GetOrAdd<CameraBrightness>();
    // The filter stays on the camera, so a second event starts from the brightness that the first
    // one left; a new filter starts at 1.
    startBright_ = filter_->brightness;
    if (duration <= 0) return Set(bright);
    Over(duration, [this](float share) { Set(Maths::Lerp(startBright_, bright, share)); });
  }
  void Jump() override {
    MFE_Base::Jump();
    Stop();
    Set(bright);
  }
  void Finish() override {
    MFE_Base::Finish();
    Stop();
    if (endReset) Set(startBright_);
  }
  void Fields(FieldList& f) override { f("bright", bright)("duration", duration)("endReset", endReset); }

 private:
  void Set(float brightness) {
    // There is no filter until ExcuteEvent has found a camera; till then Jump and Finish leave the
    // picture alone.
    if (!filter_) return;
    filter_->brightness = brightness;
    filter_->SetEnabled(brightness != 1);  // as it is, the picture needs no filter
  }
  Handle<CameraBrightness> filter_;  // since it has happened
  float startBright_ = 1;
};

// FindFrameEvent compares these strings whole, and movie files use them, so renaming a class must
// not change its string.
constexpr FrameEventClass kRows[] = {
    {"XoqGame.complex.MFE_SetCameraFov", ComponentType::Of<MFE_SetCameraFov>},
    {"XoqGame.complex.MFE_SetCameraBright", ComponentType::Of<MFE_SetCameraBright>},
    {"XoqGame.complex.MFE_SetCameraEffect", ComponentType::Of<MFE_SetCameraEffect>},
};

}  // namespace

std::span<const FrameEventClass> CameraEvents() { return kRows; }
