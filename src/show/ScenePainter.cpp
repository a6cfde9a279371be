#include "show/ScenePainter.h"

#include "engine/render/Light.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "show/Filters.h"
#include "show/SceneShaders.h"

using namespace SceneShaders;

namespace {

constexpr int kShadowSize = 2048;    // pixels
constexpr float kShadowReach = 22;   // m around what the camera looks at
constexpr size_t kMostCanvases = 6;  // display and previews

Vector3 Linear(Color c) { return {std::pow(c.r, 2.2f), std::pow(c.g, 2.2f), std::pow(c.b, 2.2f)}; }

Matrix4x4 Projection(const Camera& camera) {
  Matrix4x4 p;
  float n = camera.nearClipPlane, f = camera.farClipPlane, aspect = camera.Aspect();
  if (camera.orthographic) {
    p.m[0][0] = 1 / (camera.orthographicSize * aspect);
    p.m[1][1] = 1 / camera.orthographicSize;
    p.m[2][2] = -2 / (f - n);
    p.m[2][3] = -(f + n) / (f - n);
    return p;
  }
  float reach = std::tan(camera.fieldOfView / 2 * Maths::kRadians);
  p.m[0][0] = 1 / (reach * aspect);
  p.m[1][1] = 1 / reach;
  p.m[2][2] = -(f + n) / (f - n);
  p.m[2][3] = -2 * f * n / (f - n);
  p.m[3][2] = -1;
  p.m[3][3] = 0;
  return p;
}

// Shadows fall around the place that the camera looks at, in steps of whole pixels so that they don't crawl.
Matrix4x4 LightView(const Camera& camera, Vector3 toSun) {
  const float reach = std::min(kShadowReach, RenderSettings::Current().shadowDistance);
  Vector3 middle = camera.object->Position() + camera.object->Forward() * (reach * 0.6f);
  Quaternion turn = Quaternion::LookRotation(-toSun);
  float step = 2 * reach / kShadowSize;
  Vector3 seen = turn.Inverse() * middle;
  seen.x = std::round(seen.x / step) * step;
  seen.y = std::round(seen.y / step) * step;
  Matrix4x4 view = Matrix4x4::TRS(turn * seen, turn, Vector3::one).Inverse(), flat;
  flat.m[0][0] = flat.m[1][1] = 1 / reach;
  flat.m[2][2] = 1 / 60.0f;
  return flat * view;
}

const Light* FindSun() {
  if (auto chosen = RenderSettings::Current().sun) return chosen.Get();
  for (auto& light : Scenes::FindComponents<Light>())
    if (light->kind == LightKind::Sun && light->Enabled()) return light.Get();
  return nullptr;
}

}  // namespace

ScenePainter::ScenePainter()
    : body_(kBodyVertex, kBodyFragment),
      shadow_(kShadowVertex, kNothing),
      sky_(kWholeVertex, kSkyFragment),
      shade_(kWholeVertex, kShadeFragment),
      finish_(kWholeVertex, kFinishFragment) {
  glGenVertexArrays(1, &empty_);
  shadowMap_ =
      Gl::NewPicture(kShadowSize, kShadowSize, GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glGenFramebuffers(1, &shadowFrame_);
  glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap_, 0);
  glDrawBuffer(GL_NONE);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

const Canvas& ScenePainter::CanvasOf(int width, int height) {
  auto& canvas = canvases_[{width, height}];
  if (canvas && canvas->samples == detail.samples) return *canvas;
  if (canvases_.size() > kMostCanvases)
    std::erase_if(canvases_, [&](auto& entry) { return entry.first != std::pair(width, height); });
  auto& made = canvases_[{width, height}];
  made = std::make_unique<Canvas>(width, height, detail.samples);
  return *made;
}

void ScenePainter::Paint(const Camera& camera, int32 layers, const SceneObject* alone) {
  sun_ = FindSun();
  toSun_ = sun_ ? -sun_->object->Forward() : Vector3(0.4f, 0.7f, -0.4f).Normalized();
  view_ = Projection(camera) * camera.WorldToCamera();
  lightView_ = LightView(camera, toSun_);
  bodies_.Collect(view_, lightView_, camera.object->Position(), layers, alone);
  effects_.Follow(camera, bodies_.effects);
  if (Gl::isDry) return;

  const RenderTexture* into = camera.targetTexture.Get();
  const bool isAbove = camera.clearFlags == Camera::ClearFlags::Nothing;  // what others have drawn stays behind it
  if (isAbove && bodies_.count == 0 && bodies_.effects.empty()) return;
  bool isClear = isAbove || (camera.clearFlags == Camera::ClearFlags::Color && camera.backgroundColor.a < 1);
  int width = into ? into->width : Display::width, height = into ? into->height : Display::height;
  auto reduced = [](int size) { return std::max(ToInt(static_cast<float>(size) * detail.share), 1); };
  const Canvas& canvas = CanvasOf(reduced(width), reduced(height));
  bodies_.Upload();
  PaintShadows();
  PaintBodies(camera, canvas, isClear);
  if (!detail.isSimple) PaintShade(camera, canvas);
  glBindFramebuffer(GL_FRAMEBUFFER, into ? Targets::FrameOf(*into) : 0);
  glViewport(0, 0, width, height);
  if (isAbove) {
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
  }
  Finish(camera, canvas, isClear);
  glDisable(GL_BLEND);
}

void ScenePainter::PaintShadows() {
  glEnable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame_);
  glViewport(0, 0, kShadowSize, kShadowSize);
  glClear(GL_DEPTH_BUFFER_BIT);
  shadow_.Use();
  shadow_.Set("view", lightView_);
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(2.5f, 3);
  bodies_.DrawCasting();
  glDisable(GL_POLYGON_OFFSET_FILL);
}

void ScenePainter::SetAir(Program& program, const Camera& camera) const {
  auto& settings = RenderSettings::Current();
  bool hasOwn = settings.ambientMode == 1;
  Color sun = sun_ && !(sun_->color == Color::white) ? sun_->color : Color{1, 0.93f, 0.78f, 1};
  Color low = hasOwn ? settings.ambientEquatorColor : settings.fog ? settings.fogColor : Color{0.74f, 0.86f, 0.92f, 1};
  program.Use();
  program.Set("sun", toSun_);
  program.Set("sunColor", Linear(sun) * (sun_ ? sun_->intensity : 1.0f));
  program.Set("skyTop", Linear(hasOwn ? settings.ambientSkyColor : Color{0.16f, 0.44f, 0.80f, 1}));
  program.Set("skyLow", Linear(low));
  program.Set("groundColor", Linear(hasOwn ? settings.ambientGroundColor : Color{0.50f, 0.42f, 0.36f, 1}));
  program.Set("eye", camera.object->Position());
  program.Set("time", static_cast<float>(Time::time));
}

void ScenePainter::SetLamps(Vector3 eye) {
  constexpr size_t kMost = 8;
  std::vector<const Light*> lamps;
  for (auto* light : bodies_.lights)
    if (light->kind == LightKind::Point && light->intensity > 0) lamps.push_back(light);
  auto away = [&](const Light* light) { return (light->object->Position() - eye).SqrLength(); };
  std::sort(lamps.begin(), lamps.end(), [&](auto* a, auto* b) { return away(a) < away(b); });
  Vector4 places[kMost], colors[kMost];
  size_t count = std::min(lamps.size(), kMost);
  for (size_t i = 0; i < count; i++) {
    Vector3 place = lamps[i]->object->Position(), color = Linear(lamps[i]->color) * lamps[i]->intensity;
    places[i] = {place.x, place.y, place.z, lamps[i]->range};
    colors[i] = {color.x, color.y, color.z, 0};
  }
  body_.Set("lampCount", static_cast<int>(count));
  body_.Set("lamps", places, kMost);
  body_.Set("lampColors", colors, kMost);
}

void ScenePainter::PaintBodies(const Camera& camera, const Canvas& canvas, bool isClear) {
  glBindFramebuffer(GL_FRAMEBUFFER, canvas.smooth);
  glViewport(0, 0, canvas.width, canvas.height);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  auto& settings = RenderSettings::Current();
  SetAir(body_, camera);
  body_.Set("view", view_);
  body_.Set("shadowView", lightView_);
  body_.Set("fog", settings.fog ? Vector2{settings.fogStartDistance, settings.fogDensity} : Vector2{22, 0.005f});
  body_.Set("shadow", 0);
  body_.Set("isSimple", detail.isSimple ? 1 : 0);
  Vector4 subject;
  if (auto object = camera.targetTexture ? nullptr : std::exchange(Painter::subject, nullptr)) {
    constexpr float kMiddle = 1, kReach = 1.05f;  // m
    const Vector3 place = object->Position();
    subject = {place.x, place.y + kMiddle, place.z, kReach};
  }
  body_.Set("subject", subject);
  SetLamps(camera.object->Position());
  Gl::Bind(0, shadowMap_);
  bodies_.DrawSeen();

  glBindVertexArray(empty_);
  SetAir(sky_, camera);
  sky_.Set("back", view_.Inverse());
  glDepthFunc(GL_LEQUAL);
  if (!isClear) glDrawArrays(GL_TRIANGLES, 0, 3);
  glDepthFunc(GL_LESS);
  effects_.Draw(view_);

  glBindFramebuffer(GL_READ_FRAMEBUFFER, canvas.smooth);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, canvas.plain);
  glBlitFramebuffer(0, 0, canvas.width, canvas.height, 0, 0, canvas.width, canvas.height,
                    GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT, GL_NEAREST);
  glDisable(GL_DEPTH_TEST);
}

void ScenePainter::PaintShade(const Camera& camera, const Canvas& canvas) {
  glBindFramebuffer(GL_FRAMEBUFFER, canvas.shadeFrame);
  glViewport(0, 0, canvas.width / 2, canvas.height / 2);
  shade_.Use();
  Gl::Bind(0, canvas.depth);
  shade_.Set("depth", 0);
  shade_.Set("planes", Vector2{camera.nearClipPlane, camera.farClipPlane});
  float reach = std::tan(camera.fieldOfView / 2 * Maths::kRadians);
  shade_.Set("reach", Vector2{reach * camera.Aspect(), reach});
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

void ScenePainter::Finish(const Camera& camera, const Canvas& canvas, bool isClear) {
  finish_.Use();
  Gl::Bind(1, canvas.shade);
  Gl::Bind(0, canvas.color);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, detail.isSimple ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR);
  if (!detail.isSimple) glGenerateMipmap(GL_TEXTURE_2D);
  finish_.Set("isClear", isClear ? 1 : 0);
  finish_.Set("isSimple", detail.isSimple ? 1 : 0);
  Filters filters = Filters::Of(camera);
  finish_.Set("blur", filters.blur);
  finish_.Set("wave", filters.wave);
  finish_.Set("bend", Vector2{filters.bend, filters.split});
  finish_.Set("grade", Vector4{filters.brightness, filters.saturation, filters.contrast, filters.glow});
  finish_.Set("vignette", filters.vignette);
  finish_.Set("picture", 0);
  finish_.Set("shade", 1);
  finish_.Set("pixel", Vector2{1.0f / static_cast<float>(canvas.width), 1.0f / static_cast<float>(canvas.height)});
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
