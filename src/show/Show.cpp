#include "show/Show.h"

#include "engine/render/Painter.h"
#include "engine/scene/Device.h"
#include "engine/scene/Layers.h"
#include "show/Filters.h"
#include "show/Portraits.h"
#include "show/ScenePainter.h"
#include "show/WidgetPainter.h"

static std::unique_ptr<ScenePainter> scene;
static std::unique_ptr<WidgetPainter> widgets;

static void Paint(Camera& camera) {
  Gl::isDry = false;
  Portraits::DrawNext(*scene);
  Gl::isDry = !Show::isSeen;
  const int32 flat = Layers::Mask(Layers::kUI);
  if (camera.cullingMask & ~flat) scene->Paint(camera, camera.cullingMask & ~flat);
  if (camera.cullingMask & flat && camera.orthographic) widgets->Paint(camera, flat);
}

void Show::Begin() {
  scene = std::make_unique<ScenePainter>();
  widgets = std::make_unique<WidgetPainter>();
  Painter::paint = &Paint;
  Painter::filter = &Filters::Take;
  Painter::draw = &Bodies::Take;
}

void Show::End() {
  Painter::paint = nullptr;
  Painter::filter = nullptr;
  Painter::draw = nullptr;
  scene = nullptr;
  widgets = nullptr;
}

static constexpr ScenePainter::Detail kLevels[] = {
    {1, 4, false, 2048}, {0.8f, 2, false, 2048}, {0.7f, 2, true, 1024}, {0.65f, 0, true, 512}};

void Show::Simplify() { ScenePainter::detail = kLevels[std::size(kLevels) - 1]; }

// Counts slow frames; a few in a row are no more than a hiccup.
void Show::Measure(float seconds) {
  static size_t level = 0;
  static float slow = 0;
  constexpr float kLate = 0.008f, kPatience = 30, kStandstill = 0.5f;
  if (seconds > kStandstill) return;  // a hidden window gets hardly any frames
  const int32 asked = Quality::targetFrameRate > 0 ? Quality::targetFrameRate : 60;
  slow = std::max(slow + (seconds > 1.0f / static_cast<float>(asked) + kLate ? 1.0f : -2.0f), 0.0f);
  if (slow < kPatience || ScenePainter::detail.share == kLevels[std::size(kLevels) - 1].share) return;
  slow = 0;
  ScenePainter::detail = kLevels[++level];
}

int Show::Bodies() { return scene->Shown().count; }
int Show::Widgets() { return widgets->shown; }
