/*
 * Plays a shock wave over a picture taken from the main camera when the component is enabled
 * again. init captures and shows the picture over several frames, Update then drives the progress
 * from 0 to 1, and SetScale takes the picture and the wave down on reaching 1. OnDisable forces
 * that end, so a panel hidden midway doesn't leave them on.
 */
#include "features/shop/pay/PayEffControl.h"

#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/TextureWidget.h"
#include "fx/post/TimedFilters.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MaterialWidgets.h"

void PayEffControl::Fields(FieldList& f) {
  f("time", time, Optional)("BaozhaCurve", BaozhaCurve, Optional)("WaveCurve", WaveCurve, Optional);
  f("Baozha", Baozha)("uiBaozha", uiBaozha)("activate", activate, Optional)("deactivate", deactivate, Optional);
}

void PayEffControl::Awake() {
  Wave = GameUIRoots::Instance->mainCamera->Get<Vistaform_Distortion_ShockWave1>();
  renderTex = new RenderTexture(Display::width, Display::height);
}
void PayEffControl::OnDestroy() {
  if (renderTex) renderTex->Release();
  Destroy(renderTex);
}
void PayEffControl::OnDisable() {
  SetScale(1);
  Toggle(false);
}

Routine PayEffControl::init() {
  // The first enabling only toggles the objects, as no earlier showing is there to blow away.
  if (!std::exchange(first, false)) {
    CaptureScreen();
    AWAIT(NextFrame());
    SetScale(0);
    uiBaozha->mainTexture = renderTex;
    Show(Baozha, true);
    if (Wave) Wave->SetEnabled(true);
    AWAIT(NextFrame());
    start = true;
    AWAIT(NextFrame());
  }
  Toggle(true);
}

void PayEffControl::CaptureScreen() {
  auto camera = GameUIRoots::Instance->mainCamera->Get<Camera>();
  camera->targetTexture = renderTex;
  camera->Render();
  // With its target cleared, the camera goes back to drawing to the screen.
  camera->targetTexture = nullptr;
}

void PayEffControl::Update() {
  // With a time of 0.5, a frame of 0.1 s adds 0.2, so the effect lasts about five such frames.
  if (start) SetScale(_scale + Time::deltaTime / time);
}

void PayEffControl::SetScale(float progress) {
  progress = std::min(progress, 1.0f);
  if (progress != _scale) {
    _scale = progress;
    Baozha->SetRateValue(BaozhaCurve.Evaluate(progress));
    Vistaform_Distortion_ShockWave1::shared.TimeX = WaveCurve.Evaluate(progress);
  }
  if (_scale < 1) return;
  start = false;
  Show(Baozha, false);
  uiBaozha->mainTexture = nullptr;
  if (Wave) Wave->SetEnabled(false);
  Vistaform_Distortion_ShockWave1::shared.TimeX = 1;
}

void PayEffControl::Toggle(bool on) {
  for (auto& object : activate) Show(object, on);
  for (auto& object : deactivate) Show(object, !on);
}
