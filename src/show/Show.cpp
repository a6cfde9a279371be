#include "show/Show.h"

#include <malloc.h>

#include "app/AppGlobal.h"
#include "engine/render/Light.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Device.h"
#include "engine/scene/Layers.h"
#include "features/settings/GameSystemSetting.h"
#include "show/Filters.h"
#include "show/Portraits.h"
#include "show/ScenePainter.h"
#include "show/WidgetPainter.h"

static std::unique_ptr<ScenePainter> scene;
static std::unique_ptr<WidgetPainter> widgets;

// Figures on pages stand in the light of the city, wherever their page is opened.
static void PaintFigure(const Camera& camera) {
  static const auto sun = SceneObject::CreateTemplate("sun of pages")->Add<Light>();
  sun->object->localRotation = Quaternion::Euler(40, 20, 0);
  RenderSettings air;
  air.sun = sun;
  constexpr float kReach = 8;  // m: shadows of one figure are finer than those of a scene
  air.shadowDistance = kReach;
  std::swap(air, RenderSettings::Current());
  scene->Paint(camera, camera.cullingMask);
  std::swap(air, RenderSettings::Current());
}

// Where no camera paints a scene, the last frame would shine through.
static bool isCovered = false;
static void Cover() {
  if (std::exchange(isCovered, true) || Gl::isDry) return;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

static void Paint(Camera& camera) {
  Gl::isDry = false;
  if (!Show::isBetween) Portraits::DrawWaiting(*scene);
  Gl::isDry = !Show::isSeen;
  const int32 flat = Layers::Mask(Layers::kUI);
  if (camera.targetTexture && camera.cullingMask == Layers::Mask(Layers::Find("UI3DObject"))) {
    PaintFigure(camera);
  } else if (camera.cullingMask & ~flat) {
    if (camera.clearFlags == Camera::ClearFlags::Nothing) Cover();
    if (!camera.targetTexture) isCovered = true;
    scene->Paint(camera, camera.cullingMask & ~flat);
  }
  if (!Show::isBetween && !camera.targetTexture && camera.cullingMask & flat && camera.orthographic) {
    widgets->Lay(camera, flat);  // meanwhile the driver's threads paint the scene
    scene->Finish();
    Cover();
    widgets->Draw();
  }
}

void Show::Begin() {
  scene = std::make_unique<ScenePainter>();
  widgets = std::make_unique<WidgetPainter>();
  Painter::paint = &Paint;
  Painter::finish = [] {
    Gl::isDry = !Show::isSeen;
    scene->Finish();
    Cover();
    isCovered = false;
  };
  Painter::filter = &Filters::Take;
  Painter::draw = &Bodies::Take;
}

void Show::End() {
  Painter::paint = nullptr;
  Painter::finish = nullptr;
  Painter::filter = nullptr;
  Painter::draw = nullptr;
  scene = nullptr;
  widgets = nullptr;
}

// What a slow machine does without, step by step.
static constexpr ScenePainter::Detail kLevels[] = {
    {1, 8, false, 4096}, {0.8f, 2, false, 2048}, {0.7f, 2, true, 1024}, {0.65f, 0, true, 512}};
static constexpr size_t kSimplest = std::size(kLevels) - 1;
static size_t level = 0, least = 0;

// What the player has chosen.
static ScenePainter::Detail Chosen() {
  using Settings = GameSystemSetting;
  ScenePainter::Detail detail;
  if (AppGlobal::GameSettingIsNull()) return detail;
  auto of = [](const char* key) { return AppGlobal::GameSetting()->GetSetting(key); };
  constexpr float kShares[] = {0.4f, 0.7f, 1};  // of glow and sparks
  auto share = [&](const char* key) { return kShares[std::clamp(of(key), 0, 2)]; };
  const int32 rendering = of(Settings::RenderQuality);
  detail.share = std::clamp(static_cast<float>(of(Settings::Resolution)) / 800, 0.5f, 1.0f);
  detail.samples = of(Settings::AntiAliasing) <= 0 ? 0 : rendering > 1 ? 8 : 4;
  detail.isSimple = rendering <= 0;
  detail.shadowSize = rendering <= 0 ? 1024 : rendering > 1 ? 4096 : 2048;
  detail.glow = share(Settings::BloomQuality);
  detail.sparks = share(Settings::EffectQuality);
  return detail;
}

void Show::Simplify() {
  // The processor draws, and takes some 20 MB for each picture: they stay with the game, or cost more than the drawing.
  mallopt(M_TRIM_THRESHOLD, 32 << 20);
  mallopt(M_MMAP_THRESHOLD, 32 << 20);  // the first alone stops it from growing: large ones would be mapped each time
  level = least = kSimplest;
  ScenePainter::detail = kLevels[level];
}

// Counts slow frames; a few in a row are no more than a hiccup. Another choice gets its chance.
void Show::Measure(float seconds) {
  static float slow = 0;
  static ScenePainter::Detail before;
  constexpr float kLate = 0.008f, kPatience = 30, kStandstill = 0.5f;
  const auto chosen = Chosen();
  if (std::exchange(before, chosen) != chosen) level = least, slow = 0;
  if (seconds <= kStandstill) {  // a hidden window gets hardly any frames
    const int32 asked = Quality::targetFrameRate > 0 ? Quality::targetFrameRate : 60;
    slow = std::max(slow + (seconds > 1.0f / static_cast<float>(asked) + kLate ? 1.0f : -2.0f), 0.0f);
    if (slow >= kPatience && level < kSimplest) slow = 0, level++;
  }
  const auto& most = kLevels[level];
  ScenePainter::detail = chosen;
  ScenePainter::detail.share *= most.share;
  ScenePainter::detail.samples = std::min(chosen.samples, most.samples);
  ScenePainter::detail.isSimple |= most.isSimple;
  ScenePainter::detail.shadowSize = std::min(chosen.shadowSize, most.shadowSize);
}

int Show::Bodies() { return scene->Shown().count; }
int Show::Widgets() { return widgets->shown; }
std::vector<std::string> Show::Faults() { return widgets->Faults(); }
