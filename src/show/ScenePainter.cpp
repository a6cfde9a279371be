/*
 * Paints what a camera sees with OpenGL, in passes. Paint collects the bodies, chooses lamps,
 * renews the shadow map where needed and draws bodies, sky and effects into a canvas. The full way
 * then also works out a shade from the depth. Finish brings the canvas to its target with the
 * filters. For a texture that happens within Paint, but for the display it waits for the next
 * Paint or a call from outside. Canvases, programs, the shadow map and the lit lamps are kept from
 * one picture to the next, and the shared detail decides between the simple and the full way.
 */
#include "show/ScenePainter.h"

#include "engine/render/Light.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "show/SceneShaders.h"

using namespace SceneShaders;

namespace {

constexpr float kShadowReach = 22;   // m around what the camera looks at
constexpr size_t kMostCanvases = 6;  // display and previews

// Colours are stored for the eye, but light must be added up in linear values: 0.5 becomes about
// 0.22. The alpha is dropped.
Vector3 Linear(Color c) { return {std::pow(c.r, 2.2f), std::pow(c.g, 2.2f), std::pow(c.b, 2.2f)}; }

// Sets only what differs from the identity, which a new matrix is taken to be. The camera looks
// along -z, and depth ends up between -1 at the near plane and 1 at the far one, as OpenGL wants
// it.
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
  // The field of view is the whole vertical angle in degrees, so half of it gives the half height
  // at a distance of 1: 90 degrees give 1.
  float reach = std::tan(camera.fieldOfView / 2 * Maths::kRadians);
  p.m[0][0] = 1 / (reach * aspect);
  p.m[1][1] = 1 / reach;
  p.m[2][2] = -(f + n) / (f - n);
  p.m[2][3] = -2 * f * n / (f - n);
  // Puts the distance ahead into w, so that the division by it makes far things small. The 1 of
  // the identity below it has to go for that.
  p.m[3][2] = -1;
  p.m[3][3] = 0;
  return p;
}

constexpr float kLeap = 4;  // m from one picture to the next: another shot of a film

float ShadowReach() { return std::min(kShadowReach, RenderSettings::Current().shadowDistance); }

// Shadows fall around the place that the camera looks at, in steps of whole pixels so that they don't crawl.
Vector3 ShadowMiddle(const Camera& camera) {
  // Most of the map lies ahead, where it is seen: with 22 m its middle is 13.2 m before the
  // camera, so it covers about 35 m ahead and 9 m behind.
  return camera.object->Position() + camera.object->Forward() * (ShadowReach() * 0.6f);
}
Matrix4x4 LightView(Vector3 middle, Vector3 toSun) {
  const float reach = ShadowReach();
  Quaternion turn = Quaternion::LookRotation(-toSun);
  // The width of one shadow pixel in m: 44 m over 2048 pixels are about 0.02.
  float step = 2 * reach / static_cast<float>(ScenePainter::detail.shadowSize);
  // Rounded in the axes of the light, because the pixels of the map lie along those. The third
  // axis is depth and has no pixels to keep to.
  Vector3 seen = turn.Inverse() * middle;
  seen.x = std::round(seen.x / step) * step;
  seen.y = std::round(seen.y / step) * step;
  Matrix4x4 view = Matrix4x4::TRS(turn * seen, turn, Vector3::one).Inverse(), flat;
  flat.m[0][0] = flat.m[1][1] = 1 / reach;
  // Things up to 60 m before or behind the middle, seen along the light, still fit into the map's
  // depth.
  flat.m[2][2] = 1 / 60.0f;
  return flat * view;
}

// A kind of program, made when it is first needed.
using Switches = std::initializer_list<std::pair<const char*, int>>;
Program& Kind(std::optional<Program>& kind, const std::string& vertex, const std::string& fragment, Switches switches,
              Program::Faces faces = Program::Faces::Many) {
  // Once made, the program is returned whatever switches are passed, so each combination of them
  // needs an optional of its own.
  if (kind) return *kind;
  std::string lines;
  // Each switch becomes a line such as "#define SIMPLE 1" before the fragment shader. The vertex
  // shader gets none.
  for (auto& [name, value] : switches) lines += std::string("#define ") + name + " " + std::to_string(value) + "\n";
  return kind.emplace(vertex, lines + fragment, faces);
}

// The sun named in the settings wins, then the first one among all lights. There may be none:
// Paint and SetAir have values of their own for that.
const Light* FindSun() {
  if (auto chosen = RenderSettings::Current().sun) return chosen.Get();
  for (const Light* light : Light::All())
    if (light->kind == LightKind::Sun) return light;
  return nullptr;
}

}  // namespace

ScenePainter::Detail ScenePainter::detail;

ScenePainter::ScenePainter()
    : shadow_(kShadowVertex, kNothing),
      faces_(kFaceVertex, kFaceFragment),
      shade_(kWholeVertex, kShadeFragment),
      copy_(kWholeVertex, kCopyFragment) {
  // Whole-screen passes have no vertex data, but the core profile still wants a vertex array bound
  // to draw.
  glGenVertexArrays(1, &empty_);
  // The size is just a start: PaintShadows gives the map its real one before it is first painted.
  shadowMap_ = Gl::NewPicture(1, 1, GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, GL_LINEAR);
  // Makes a lookup in the shader compare depths instead of returning one. It applies to the
  // texture bound last, so it must directly follow the making of that picture.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  if (Gl::IsSoftware()) {
    // llvmpipe finishes all that is being painted before it reads what was ever painted into, once for each program.
    // From a copy it reads at once.
    shadowCopy_ = Gl::NewPicture(1, 1, GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  }
  glGenFramebuffers(1, &shadowFrame_);
  glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap_, 0);
  // This frame has depth and no colour, so no colour buffer may be expected. The setting belongs
  // to the frame that is bound.
  glDrawBuffer(GL_NONE);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

const Canvas& ScenePainter::CanvasOf(int width, int height) {
  auto& canvas = canvases_[{width, height}];
  if (canvas && canvas->samples == detail.samples && canvas->isSimple == detail.isSimple) return *canvas;
  // Sizes that change often would pile up canvases, so beyond the limit all but the wanted size
  // go. No unfinished picture still points to one of them, because Paint calls Finish first.
  if (canvases_.size() > kMostCanvases)
    std::erase_if(canvases_, [&](auto& entry) { return entry.first != std::pair(width, height); });
  auto& made = canvases_[{width, height}];
  made = std::make_unique<Canvas>(width, height, detail.samples, detail.isSimple);
  return *made;
}

void ScenePainter::Paint(const Camera& camera, int32 layers, const SceneObject* alone) {
  // The picture that still waits needs its canvas, its filters and the display as they are, and
  // all of that is overwritten below.
  Finish();
  sun_ = FindSun();
  toSun_ = sun_ ? -sun_->object->Forward() : Vector3(0.4f, 0.7f, -0.4f).Normalized();
  view_ = Projection(camera) * camera.WorldToCamera();
  constexpr int32 kAge = 3;  // pictures
  const Vector3 middle = ShadowMiddle(camera);
  // The simple way lets one shadow map serve three pictures: it has age 1 when painted, 2 and 3
  // after the next two, and is renewed at 3. Another camera, a single object or a leap renews it
  // at once.
  const bool areShadowsNew = !detail.isSimple || alone || shadowsOf_ != &camera || shadowAge_ >= kAge ||
                             Vector3::Distance(middle, shadowMiddle_) > kLeap;
  // An old map can only be read with the matrix it was painted with, so the two stay together.
  const Matrix4x4 lightView = areShadowsNew ? LightView(middle, toSun_) : lightView_;
  const RenderTexture* into = camera.targetTexture.Get();
  int width = into ? into->width : Display::width, height = into ? into->height : Display::height;
  auto reduced = [](int size) { return std::max(ToInt(static_cast<float>(size) * detail.share), 1); };
  const float reach =
      camera.orthographic ? camera.orthographicSize : std::tan(camera.fieldOfView / 2 * Maths::kRadians);
  // How large one pixel is: in m for a flat camera, otherwise for each m of distance. With 90
  // degrees and 720 rows that is about 0.0028.
  bodies_.pixel = 2 * reach / static_cast<float>(reduced(height));
  bodies_.shadowPixel = 2 * ShadowReach() / static_cast<float>(detail.shadowSize);
  bodies_.isFlat = camera.orthographic;
  bodies_.seeksWhole = detail.isSimple;
  bodies_.onlyEffects = Gl::isDry;
  bodies_.subject = {};
  // Only the display has a subject. Cameras that paint into a texture neither use it nor take it
  // away from the display.
  const auto subject = camera.targetTexture ? nullptr : Painter::subject;
  bodies_.whom = subject.Get();
  if (subject) {
    constexpr float kMiddle = 1, kReach = 1.05f;  // m
    const Vector3 place = subject->Position();
    bodies_.subject = {place.x, place.y + kMiddle, place.z, kReach};
  }
  bodies_.Collect(view_, lightView, camera.object->Position(), layers, alone);
  effects_.Follow(camera, bodies_.effects);
  const Filters told = Filters::Of(camera);
  // What the effects need has been done by now, so they go on even when nothing is painted.
  if (Gl::isDry) return;

  const bool isAbove = camera.clearFlags == Camera::ClearFlags::Nothing;  // what others have drawn stays behind it
  // With nothing to add, what others have drawn is left alone and no pass is wasted. The shadow
  // map and its matrix also stay as they were.
  if (isAbove && bodies_.count == 0 && bodies_.effects.empty()) return;
  shadowAge_++;
  lightView_ = lightView;
  filters_ = told;
  filters_.glow *= detail.glow;
  if (detail.isSimple) filters_.vignette -= Filters().vignette;  // corners are dark where something darkens them
  bool isClear = isAbove || (camera.clearFlags == Camera::ClearFlags::Color && camera.backgroundColor.a < 1);
  const Canvas& canvas = CanvasOf(reduced(width), reduced(height));
  const bool isFinished = into && detail.isSimple;  // at once, where it is wanted; whoever shows it enlarges it
  if (isFinished) width = canvas.width, height = canvas.height;
  const GLuint frame = into ? Targets::FrameOf(*into, width, height) : 0;
  FindLamps(camera);
  // The order matters: sorting needs the lamps that were just chosen, uploading takes what was
  // sorted, and the shadows are already drawn from what was uploaded.
  bodies_.SortWhole(lamps_, lampCount_);
  bodies_.Upload();
  if (areShadowsNew) shadowMiddle_ = middle, PaintShadows(camera);
  PaintBodies(camera, canvas, isFinished ? frame : canvas.plain, isClear);
  if (isFinished) return;
  if (!detail.isSimple) PaintShade(camera, canvas);
  painted_ = {&canvas, frame, width, height, isClear, isAbove};
  if (into) Finish();
}

void ScenePainter::PaintShadows(const Camera& camera) {
  shadowsOf_ = &camera;
  shadowAge_ = 1;
  const int size = detail.shadowSize;
  // New memory only when the size has changed. The textures keep their names, so the frame stays
  // attached to the map, and the copy gets the same size and format, as copying between them
  // requires.
  if (std::exchange(shadowSize_, size) != size) {
    for (GLuint map : {shadowMap_, shadowCopy_}) {
      if (!map) continue;
      Gl::Bind(0, map);
      glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
    }
  }
  glEnable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  glBindFramebuffer(GL_FRAMEBUFFER, shadowFrame_);
  glViewport(0, 0, size, size);
  glClear(GL_DEPTH_BUFFER_BIT);
  shadow_.Use();
  shadow_.Set("view", lightView_);
  glEnable(GL_POLYGON_OFFSET_FILL);
  // Pushes the painted depth a little away from the light. Otherwise rounding would let lit
  // surfaces throw shadows on themselves in stripes.
  glPolygonOffset(2.5f, 3);
  bodies_.DrawCasting();
  glDisable(GL_POLYGON_OFFSET_FILL);
  if (shadowCopy_)
    glCopyImageSubData(shadowMap_, GL_TEXTURE_2D, 0, 0, 0, 0, shadowCopy_, GL_TEXTURE_2D, 0, 0, 0, 0, size, size, 1);
}

// A sky of its own is a material with a tint.
static Color SkyAbove(const RenderSettings& settings) {
  if (settings.ambientMode == 1) return settings.ambientSkyColor;
  constexpr const char* kTint = "_Tint";
  const bool hasTint = settings.skybox && settings.skybox->HasProperty(kTint);
  return hasTint ? settings.skybox->GetColor(kTint) : Color{0.16f, 0.44f, 0.80f, 1};
}

// Used for the bodies and for the sky, so that both have the same sun, haze and grading and meet
// without an edge.
void ScenePainter::SetAir(Program& program, const Camera& camera) const {
  auto& settings = RenderSettings::Current();
  bool hasOwn = settings.ambientMode == 1;
  // Plain white counts as a sun without a colour of its own and gets the warm one, as does a scene
  // without a sun.
  Color sun = sun_ && !(sun_->color == Color::white) ? sun_->color : Color{1, 0.93f, 0.78f, 1};
  Color low = hasOwn ? settings.ambientEquatorColor : settings.fog ? settings.fogColor : kUsualHaze;
  program.Use();
  program.Set("sun", toSun_);
  program.Set("sunColor", Linear(sun) * (sun_ ? sun_->intensity : 1.0f));
  // An intensity of 0 leaves 0.12 of the sky, 0.4 gives 0.72, and from about 0.59 on it has its
  // full brightness.
  const float day = sun_ ? std::min(0.12f + 1.5f * sun_->intensity, 1.0f) : 1;  // the last of the light goes quickly
  program.Set("skyTop", Linear(SkyAbove(settings)) * day);
  program.Set("skyLow", Linear(low));
  program.Set("groundColor", Linear(hasOwn ? settings.ambientGroundColor : Color{0.50f, 0.42f, 0.36f, 1}));
  program.Set("eye", camera.object->Position());
  program.Set("time", static_cast<float>(Time::time));
  program.Set("grade", filters_.Grade());
}

// The nearest of those that reach what is seen.
void ScenePainter::FindLamps(const Camera& camera) {
  const Vector3 eye = camera.object->Position();
  std::vector<const Light*> lamps;
  for (auto* light : bodies_.lights)
    if (light->kind == LightKind::Point && light->intensity > 0 &&
        bodies_.Sees(light->object->Position(), light->range))
      lamps.push_back(light);
  // As a share of their reach: a lighthouse far off lights more than the lantern beside it.
  auto away = [&](const Light* light) {
    // Squares on both sides, so no root is needed. A light that reaches 100 m and is 50 m away
    // gives 0.25 and comes before one that reaches 4 m and is 3 m away, with 0.56.
    return (light->object->Position() - eye).SqrLength() / (light->range * light->range);
  };
  std::sort(lamps.begin(), lamps.end(), [&](auto* a, auto* b) { return away(a) < away(b); });
  const size_t most = detail.isSimple ? kSimpleLamps : std::size(lamps_);
  // Only the display fades lamps. A texture takes the nearest at full strength and leaves the
  // fading as it is.
  if (!camera.targetTexture) ChangeLamps(lamps, most, eye);
  lampCount_ = 0;
  auto add = [&](const Light& lamp, float share) {
    const Vector3 place = lamp.object->Position(), color = Linear(lamp.color) * (lamp.intensity * share);
    lamps_[lampCount_] = {place.x, place.y, place.z, 1 / (lamp.range * lamp.range)};
    lampColors_[lampCount_++] = {color.x, color.y, color.z, 0};
  };
  if (camera.targetTexture)
    for (size_t i = 0; i < std::min(most, lamps.size()); i++) add(*lamps[i], 1);
  else
    for (auto& [lamp, share] : lit_) add(*lamp, share);
}

// Where there are more than can shine, one that was in sight goes out before the next one takes its place. Another shot
// has its own at once.
void ScenePainter::ChangeLamps(const std::vector<const Light*>& lamps, size_t most, Vector3 eye) {
  constexpr float kSeconds = 0.25f;
  // The share of a fade that has passed since the last picture: 0.05 s are 0.2. It goes by
  // unscaled time, so lamps also fade while the game is slowed down or stopped.
  const float step = static_cast<float>(Time::unscaledTime - std::exchange(lampsAt_, Time::unscaledTime)) / kSeconds;
  if (Vector3::Distance(eye, std::exchange(lampsFrom_, eye)) > kLeap || step >= 1) lit_.clear(), lampsSeen_.clear();
  // The place in the sorted list, or its size if the lamp isn't in it.
  auto rank = [&](const Light* lamp) { return static_cast<size_t>(std::ranges::find(lamps, lamp) - lamps.begin()); };
  for (auto& [lamp, share] : lit_) share = std::min(share + (rank(lamp) < most ? step : -step), 1.0f);
  // Besides those that have gone dark, lamps that are no longer in the list go at once. The
  // entries are plain pointers, and they are only compared here, so a lamp that has ceased to be
  // is dropped before anything reads it.
  std::erase_if(lit_, [&](auto& one) { return one.share <= 0 || rank(one.lamp) == lamps.size(); });
  if (lit_.size() > most) lit_.resize(most);  // the picture has become simpler
  // A lamp that is going out keeps its place until it is dark, so the next one finds no room
  // before that.
  for (size_t i = 0; i < std::min(most, lamps.size()) && lit_.size() < most; i++) {
    if (std::ranges::find(lit_, lamps[i], &Lit::lamp) != lit_.end()) continue;
    // One that was in sight unlit begins dark and fades in. One that has just come into sight
    // shines fully at once, since nobody saw it dark.
    const bool wasSeen = std::ranges::find(lampsSeen_, lamps[i]) != lampsSeen_.end();
    lit_.push_back({lamps[i], wasSeen ? 0.0f : 1.0f});
  }
  lampsSeen_ = lamps;
}

// SetAir comes first because it also makes the program the current one, which the values below
// need.
void ScenePainter::SetBody(Program& body, const Camera& camera) {
  auto& settings = RenderSettings::Current();
  SetAir(body, camera);
  body.Set("view", view_);
  body.Set("shadowView", lightView_);
  body.Set("fog", settings.fog ? Vector2{settings.fogStartDistance, settings.fogDensity} : Vector2{22, 0.005f});
  body.Set("shadow", 0);
  body.Set("subject", bodies_.subject);
  body.Set("wall", bodies_.wall);
  body.Set("opening", bodies_.opening);
  body.Set("lampCount", lampCount_);
  body.Set("lamps", lamps_, std::size(lamps_));
  body.Set("lampColors", lampColors_, std::size(lamps_));
}

void ScenePainter::PaintBodies(const Camera& camera, const Canvas& canvas, GLuint into, bool isClear) {
  glBindFramebuffer(GL_FRAMEBUFFER, into);
  // The target brings only its colours, so it borrows the canvas's depth for the time of painting.
  if (into != canvas.plain) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, canvas.depth, 0);
  if (canvas.samples) glBindFramebuffer(GL_FRAMEBUFFER, canvas.smooth);
  glViewport(0, 0, canvas.width, canvas.height);
  glEnable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  // A subject counts for one picture of the display, so it has to be named again for the next.
  if (!camera.targetTexture) Painter::subject = nullptr;
  Gl::Bind(0, shadowCopy_ ? shadowCopy_ : shadowMap_);
  if (detail.isSimple) {
    // Whole ones come first: what they cover is passed over quickly.
    SetBody(faces_, camera);
    bodies_.DrawSeen(Bodies::Whole);
    for (auto kind : {Bodies::Plain, Bodies::Ground, Bodies::Water, Bodies::Unlit}) {
      const bool isWide = kind == Bodies::Ground || kind == Bodies::Water;
      // One program for each kind and number of lamps, made when that pair first occurs, so the
      // shader knows the number beforehand. FindLamps keeps the count within kSimpleLamps here.
      SetBody(Kind(simpleBodies_[kind][lampCount_], kBodyVertex, kBodyFragment,
                   {{"SIMPLE", 1}, {"KIND", kind}, {"LAMPS", lampCount_}},
                   isWide ? Program::Faces::Few : Program::Faces::Many),
              camera);
      bodies_.DrawSeen(kind);
    }
  } else {
    SetBody(Kind(body_, kBodyVertex, kBodyFragment, {{"SIMPLE", 0}}), camera);
    bodies_.DrawSeen();
  }

  glBindVertexArray(empty_);
  Program& sky =
      Kind(skies_[detail.isSimple], kWholeVertex, kSkyFragment, {{"SIMPLE", detail.isSimple}}, Program::Faces::Few);
  SetAir(sky, camera);
  sky.Set("back", view_.Inverse());
  // Where nothing was painted, the depth is the farthest there is. A sky at that same depth passes
  // only if equal is allowed, and where a body is nearer it is skipped.
  glDepthFunc(GL_LEQUAL);
  if (!isClear) glDrawArrays(GL_TRIANGLES, 0, 3);
  glDepthFunc(GL_LESS);
  effects_.Draw(view_, detail.isSimple ? &filters_ : nullptr);

  glDisable(GL_DEPTH_TEST);
  if (!canvas.samples) return;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, canvas.smooth);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, into);
  // Brings the samples together into the plain frame. The depth goes along because PaintShade
  // reads it, and depth can only be copied with GL_NEAREST.
  glBlitFramebuffer(0, 0, canvas.width, canvas.height, 0, 0, canvas.width, canvas.height,
                    GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT, GL_NEAREST);
}

void ScenePainter::PaintShade(const Camera& camera, const Canvas& canvas) {
  glBindFramebuffer(GL_FRAMEBUFFER, canvas.shadeFrame);
  // Half the width and height, so a quarter of the pixels.
  glViewport(0, 0, canvas.width / 2, canvas.height / 2);
  shade_.Use();
  Gl::Bind(0, canvas.depth);
  shade_.Set("depth", 0);
  shade_.Set("planes", Vector2{camera.nearClipPlane, camera.farClipPlane});
  float reach = std::tan(camera.fieldOfView / 2 * Maths::kRadians);
  // Half the width and height of the view at a distance of 1, from which a pixel and its depth
  // give back a place in space.
  shade_.Set("reach", Vector2{reach * camera.Aspect(), reach});
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

void ScenePainter::Finish() {
  if (!painted_) return;
  // Takes the picture out as it reads it, so a second call does nothing. The filters are still the
  // ones of that picture, since Paint changes them only after calling this.
  const Picture picture = *std::exchange(painted_, std::nullopt);
  const Canvas& canvas = *picture.canvas;
  glBindFramebuffer(GL_FRAMEBUFFER, picture.into);
  glViewport(0, 0, picture.width, picture.height);
  picture.isAbove ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
  // The colours already contain their alpha, so they are added in full, and what lies behind shows
  // through by the rest. It has an effect only for a picture that goes above others.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glBindVertexArray(empty_);
  // Asks whether anything moves or darkens pixels, so that the costlier program runs only then. In
  // the simple way the vignette counts as well, since without it a mere copy would do.
  const bool isBent = filters_.blur.z > 0 || filters_.wave.w > 0 || filters_.bend != 0 || filters_.split > 0 ||
                      (canvas.isSimple && filters_.vignette > 0);
  Gl::Bind(0, canvas.color);
  if (canvas.isSimple && !isBent) {
    // llvmpipe has a quick way for a mere copy, unless something that isn't upright is painted together with it.
    copy_.Use();
    copy_.Set("picture", 0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glFlush();
    return;
  }
  Program& finish = Kind(finishKinds_[canvas.isSimple][isBent], kWholeVertex, kFinishFragment,
                         {{"SIMPLE", canvas.isSimple}, {"BENT", isBent}}, Program::Faces::Few);
  finish.Use();
  Gl::Bind(1, canvas.shade);
  // Bound last, so that the smaller versions are made of the colours and not of the shade.
  Gl::Bind(0, canvas.color);
  if (!canvas.isSimple) glGenerateMipmap(GL_TEXTURE_2D);
  finish.Set("isClear", picture.isClear ? 1 : 0);
  finish.Set("blur", filters_.blur);
  finish.Set("wave", filters_.wave);
  finish.Set("bend", Vector2{filters_.bend, filters_.split});
  finish.Set("grade", filters_.Grade());
  finish.Set("vignette", filters_.vignette);
  finish.Set("picture", 0);
  finish.Set("shade", 1);
  // The step from one pixel to the next in texture coordinates: 0.0015625 for a width of 640.
  finish.Set("pixel", Vector2{1.0f / static_cast<float>(canvas.width), 1.0f / static_cast<float>(canvas.height)});
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
