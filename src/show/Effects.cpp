/*
 * Turns particles, trails, sweeps, lines, sprites, icons and texts into coloured quads and blends
 * them over a painted scene. Follow has to run first: it takes the eye and the axes of the camera,
 * lets one method for each type append to quads_, and sorts these from far to near. Draw then
 * makes triangles of them without changing them, so it can be repeated until the next Follow.
 * Quads are built anew each time, while sparks, trails and sweeps keep their past between calls.
 */
#include "show/Effects.h"

#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "fx/scene/Distance.h"
#include "lang/Text.h"
#include "show/Filters.h"
#include "show/Portraits.h"
#include "show/SceneShaders.h"
#include "show/Skin.h"

// The curve of displays is not linear, so the cover is divided out before Shown and multiplied in
// again after it. The floor of 0.001 keeps a cover of 0 from dividing by zero.
static const std::string kVertex = SceneShaders::kShown + R"(
layout(location=0) in vec3 place; layout(location=1) in vec2 uv; layout(location=2) in vec4 color; layout(location=3) in float kind;
uniform mat4 view;
out vec2 at; out vec4 tint; flat out float form;
void main() {
  at = uv; tint = color; form = kind; gl_Position = view * vec4(place, 1);
#if SIMPLE
  tint.rgb = Shown(color.rgb / max(color.a, 0.001)) * color.a;
#endif
})";
// Colours come multiplied with their cover, so that light can have none.
static const std::string kFragment = R"(
in vec2 at; in vec4 tint; flat in float form; uniform sampler2D picture; out vec4 result;
void main() {
  float cover = 1.0;
  if (form < 0.5) { float far = length(at * 2.0 - 1.0); cover = smoothstep(1.0, 0.3, far); }
  else if (form > 2.5) {
    result = texture(picture, at);
#if !SIMPLE
    result.rgb = pow(result.rgb / max(result.a, 0.001), vec3(2.2)) * result.a;
#endif
    return;
  }
  else if (form > 1.5) {  // from afar a pixel holds several of a letter's
    vec2 x = dFdx(at) / 4.0, y = dFdy(at) / 4.0;
    cover = (texture(picture, at + x + y).r + texture(picture, at + x - y).r + texture(picture, at - x + y).r +
             texture(picture, at - x - y).r) / 4.0;
  }
  result = tint * min(cover, 1.0);
})";

// Light covers a little, too, or it would be lost before a bright sky.
static constexpr float kLightCover = 0.85f;

// Linear, as the scene is painted, and multiplied with its cover.
static Color Tint(Color c, bool isLight) {
  // Light gets 1.9 times its colour but only 0.85 of its cover, so it brightens more than it
  // hides. White light with an alpha of 0.5 becomes 0.95 in each part with a cover of 0.425.
  auto part = [&](float value) { return std::pow(std::max(value, 0.0f), 2.2f) * c.a * (isLight ? 1.9f : 1.0f); };
  return {part(c.r), part(c.g), part(c.b), isLight ? c.a * kLightCover : c.a};
}

// Both programs come from the same sources. With SIMPLE 1 the colours are turned into those of
// displays in the shader, for a target that gets no such step later.
Effects::Effects()
    : program_("#define SIMPLE 0\n" + kVertex, "#define SIMPLE 0\n" + kFragment),
      finished_("#define SIMPLE 1\n" + kVertex, "#define SIMPLE 1\n" + kFragment) {
  glGenVertexArrays(1, &array_);
  glGenBuffers(1, &buffer_);
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  size_t place = 0;
  // The sizes follow the members of Corner and the locations in kVertex: place, uv, colour and
  // kind start at 0, 12, 20 and 36 bytes. A change to one of the three needs the same change in
  // the others.
  for (GLuint i = 0; GLint size : {3, 2, 4, 1}) {
    glVertexAttribPointer(i, size, GL_FLOAT, GL_FALSE, sizeof(Corner), reinterpret_cast<const void*>(place));
    glEnableVertexAttribArray(i++);
    place += static_cast<size_t>(size) * 4;
  }
}

void Effects::Follow(const Camera& camera, const List& effects) {
  quads_.clear();
  eye_ = camera.object->Position();
  Quaternion turn = camera.object->Rotation();
  right_ = turn * Vector3::right;
  up_ = turn * Vector3::up;
  now_ = Time::time;
  // Types are compared exactly, and whatever matches none of them is cast to TextMesh unchecked.
  // So the list may hold only the types named here, and a new one needs its own branch before the
  // last.
  for (auto& [component, place] : effects) {
    const ComponentType* type = &component->Type();
    // The quads from here to the end belong to this component alone. The steps below rely on that,
    // so they must come before the next component and before the sort.
    const size_t before = quads_.size();
    if (type == &ComponentType::Of<ParticleSystem>())
      AddSparks(static_cast<const ParticleSystem&>(*component), place);
    else if (type == &ComponentType::Of<TrailRenderer>())
      AddTrail(static_cast<const TrailRenderer&>(*component), place);
    else if (type == &ComponentType::Of<BladeSweep>())
      AddSweep(static_cast<const BladeSweep&>(*component), place);
    else if (type == &ComponentType::Of<LineRenderer>())
      AddLine(static_cast<const LineRenderer&>(*component), place);
    else if (type == &ComponentType::Of<SpriteRenderer>())
      AddPicture(static_cast<const SpriteRenderer&>(*component), place);
    else if (type == &ComponentType::Of<MeshRenderer>())
      AddIcon(static_cast<const MeshRenderer&>(*component), place);
    else if (auto& text = static_cast<const TextMesh&>(*component); true)
      AddText(text.text, text.fontSize, text.color, place);
    const bool isText = type == &ComponentType::Of<TextMesh>();
    // Growing comes before moving: KeepLegible scales around a point at the thing itself, and
    // corners already brought forward would be thrown off by it. Icons are only brought forward.
    if ((isText || type == &ComponentType::Of<MeshRenderer>()) && component->object->GetAbove<FaceToCamera>()) {
      if (isText) KeepLegible(before, *component->object->Parent(), camera);
      BringForward(before);
    }
  }
  constexpr double kForgotten = 2;  // s
  // What is remembered between pictures is thinned out here, or it would grow with every effect
  // that ends. A trail goes once the handle to its renderer is empty.
  sparks_.Forget(now_ - kForgotten);
  sweeps_.Forget();
  std::erase_if(trails_, [](auto& entry) { return !entry.second.renderer; });
  // Blending needs the farthest first. The distances are those from before any text or icon was
  // brought forward, so moving it does not change its turn.
  std::sort(quads_.begin(), quads_.end(), [](auto& a, auto& b) { return a.away > b.away; });
  shown = static_cast<int>(quads_.size());
}

// right and up are the whole width and height, not halves: the corners lie half of each from the
// middle. What is practically clear is dropped, so a caller can't count on a quad having been
// added.
void Effects::AddQuad(Vector3 middle, Vector3 right, Vector3 up, Color color, Kind kind, bool isLight) {
  if (color.a <= 0.003f) return;
  Color tint = Tint(color, isLight);
  auto corner = [&](float x, float y) {
    return Corner{middle + right * (x - 0.5f) + up * (y - 0.5f), x, y, tint, static_cast<float>(kind)};
  };
  // The squared distance is enough for sorting and saves a root.
  quads_.push_back({(middle - eye_).SqrLength(), {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)}});
}

// Smoke and dust cover what is behind them; everything else shines.
static bool Shines(const Renderer* renderer) {
  // Judged by the name of the material alone, in small letters, so the words below have to be
  // small too. Without a material it shines.
  auto material = renderer ? renderer->SharedMaterial() : nullptr;
  if (!material) return true;
  std::string name = Lower(material->name);
  for (const char* word : {"smoke", "dust", "alpha", "blend", "cloud", "mist"})
    if (name.find(word) != std::string::npos) return false;
  return true;
}

void Effects::AddSparks(const ParticleSystem& system, const Matrix4x4& place) {
  bool isInWorld = system.main.simulationSpace == 1;
  auto renderer = system.object->Get<ParticleSystemRenderer>();
  bool isLight = Shines(renderer.Get());
  int32 mode = renderer ? renderer->renderMode : 0;
  // Only the x axis is measured, so a place stretched unevenly sizes its sparks by that axis.
  float scale = place.MultiplyVector(Vector3::right).Length();
  // Systems on unscaled time go on while the game's time is slowed or stopped.
  for (auto& spark : sparks_.Follow(system, place, system.main.useUnscaledTime ? Time::unscaledTime : now_)) {
    Vector3 middle = isInWorld ? spark.place : place.MultiplyPoint(spark.place);
    float size = spark.SizeNow(system) * scale, c = std::cos(spark.turn), s = std::sin(spark.turn);
    Color color = spark.ColorNow(system);
    // Modes other than 0 come only from a renderer, so it is there to be read in this branch.
    if (mode == 1) {  // drawn out along its way
      Vector3 way = isInWorld ? spark.speed : place.MultiplyVector(spark.speed);
      // Across is at right angles to both the way and the line of sight, which turns the broad
      // side to the eye. The length is never less than the size, so a slow spark stays a round
      // dot.
      Vector3 along = way.Normalized(), across = Vector3::Cross(along, middle - eye_).Normalized();
      float length = size * renderer->lengthScale + way.Length() * renderer->velocityScale;
      AddQuad(middle, across * size, along * std::max(length, size), color, Dot, isLight);
    } else if (mode == 2) {  // lies on the ground
      // Both axes lie in the plane of x and z and turn with the spark, whatever way the camera
      // looks.
      AddQuad(middle, Vector3(c, 0, s) * size, Vector3(-s, 0, c) * size, color, Dot, isLight);
    } else {
      AddQuad(middle, (right_ * c + up_ * s) * size, (up_ * c - right_ * s) * size, color, Dot, isLight);
    }
  }
}

void Effects::AddStrip(Vector3 from, Vector3 to, float fromWidth, float toWidth, Color fromColor, Color toColor,
                       bool isLight) {
  // The strip is turned about its own length towards the eye, measured at its middle. Neighbouring
  // strips are turned separately, so they may not meet exactly at a bend.
  Vector3 across = Vector3::Cross(to - from, (from + to) * 0.5f - eye_).Normalized();
  Color a = Tint(fromColor, isLight), b = Tint(toColor, isLight);
  Vector3 low = across * (fromWidth / 2), high = across * (toWidth / 2);
  quads_.push_back({((from + to) * 0.5f - eye_).SqrLength(),
                    {{from - low, 0, 0, a, Plain},
                     {from + low, 1, 0, a, Plain},
                     {to + high, 1, 1, b, Plain},
                     {to - high, 0, 1, b, Plain}}});
}

void Effects::AddTrail(const TrailRenderer& renderer, const Matrix4x4& place) {
  Trail& trail = trails_[&renderer];
  // A new entry has no renderer yet and starts here. A changed clears also drops the old points,
  // so no strip is drawn from the old place to the new one.
  if (!trail.renderer || trail.clears != renderer.clears) trail = {&renderer, {}, renderer.clears};
  Vector3 here{place.m[0][3], place.m[1][3], place.m[2][3]};
  constexpr float kStep = 0.04f;  // m
  // Points are set by distance, not by time, so one who stands still adds none and his trail runs
  // out. Old points are removed even when nothing is emitted.
  if (renderer.emitting && (trail.points.empty() || (trail.points.back().second - here).Length() > kStep))
    trail.points.push_back({now_, here});
  std::erase_if(trail.points, [&](auto& point) { return now_ - point.first > static_cast<double>(renderer.time); });
  auto material = renderer.SharedMaterial();
  Color color =
      material && material->HasProperty("_Color") ? material->GetColor("_Color") : Color{0.6f, 0.85f, 1, 0.7f};
  constexpr float kWidth = 0.22f;
  // The share of its life that a point has left, used for both width and cover. With a time of 0.5
  // s, a point 0.2 s old has 0.6 left and is 0.22 * 0.6 = 0.132 m wide. The floor of 0.01 keeps a
  // time of 0 from dividing by zero.
  auto left = [&](double since) {
    return Maths::Clamp01(1 - static_cast<float>(now_ - since) / std::max(renderer.time, 0.01f));
  };
  for (size_t i = 1; i < trail.points.size(); i++) {
    auto &from = trail.points[i - 1], &to = trail.points[i];
    float a = left(from.first), b = left(to.first);
    Color old = color, young = color;
    old.a *= a;
    young.a *= b;
    AddStrip(from.second, to.second, kWidth * a, kWidth * b, old, young, Shines(&renderer));
  }
}

void Effects::AddSweep(const BladeSweep& blade, const Matrix4x4& place) {
  const auto edges = sweeps_.Follow(blade, place.MultiplyPoint({}), now_);
  for (size_t i = 1; i < edges.size(); i++) {
    auto corner = [&](Vector3 point, const Sweeps::Edge& edge, float cover) {
      Color color = blade.color;
      // The small power holds the cover up for long and lets it fall steeply at the end: a light
      // of 0.1 still gives about 0.63. The inner edge gets 0.45 of that, so the sweep is strongest
      // outside.
      color.a *= std::pow(edge.light, 0.2f) * cover;
      return Corner{point, 0, 0, Tint(color, false), Plain};
    };
    constexpr float kInner = 0.45f;
    auto &a = edges[i - 1], &b = edges[i];
    // Nothing would be seen between two edges without light.
    if (a.light + b.light <= 0) continue;
    quads_.push_back(
        {(a.outer - eye_).SqrLength(),
         {corner(a.inner, a, kInner), corner(b.inner, b, kInner), corner(b.outer, b, 1), corner(a.outer, a, 1)}});
  }
}

void Effects::AddLine(const LineRenderer& line, const Matrix4x4& place) {
  size_t count = line.positions.size();
  for (size_t i = 1; i < count; i++) {
    auto point = [&](size_t k) {
      return line.useWorldSpace ? line.positions[k] : place.MultiplyPoint(line.positions[k]);
    };
    // The loop runs only with two positions or more, so count - 1 is never 0. With three positions
    // the shares are 0, 0.5 and 1, and each strip starts with the width and colour that the last
    // one ended with.
    float a = static_cast<float>(i - 1) / static_cast<float>(count - 1),
          b = static_cast<float>(i) / static_cast<float>(count - 1);
    AddStrip(point(i - 1), point(i), Maths::Lerp(line.startWidth, line.endWidth, a),
             Maths::Lerp(line.startWidth, line.endWidth, b), Color::Lerp(line.startColor, line.endColor, a),
             Color::Lerp(line.startColor, line.endColor, b), Shines(&line));
  }
}

// One that has no pixels is a soft spot of its colour: marks on the ground, shadows, lights.
void Effects::AddPicture(const SpriteRenderer& sprite, const Matrix4x4& place) {
  // The matrix gives the square its size and its turn, so it lies as its object does and does not
  // face the camera.
  AddQuad(place.MultiplyPoint({}), place.MultiplyVector(Vector3::right), place.MultiplyVector(Vector3::up),
          sprite.color, Dot, false);
}

// A plane with a picture that has no pixels shows what is seen on its sprite, or else its sign.
void Effects::AddIcon(const MeshRenderer& plane, const Matrix4x4& place) {
  constexpr int32 kSize = 28;
  constexpr float kSide = 0.75f;
  const std::string& name = plane.SharedMaterial()->GetTexture("_MainTex")->name;
  const GLuint picture = Portraits::Of(name);
  if (picture) {
    // Raised by half its side, so that the lower edge stands at the origin of the plane.
    AddQuad(place.MultiplyPoint({0, kSide / 2, 0}), place.MultiplyVector(Vector3::right * kSide),
            place.MultiplyVector(Vector3::up * kSide), Color::white, Picture, false);
    // White is not dropped by AddQuad, so the last quad is the one just added. Its own picture
    // makes Draw bind that instead of the letters.
    quads_.back().picture = picture;
  } else if (!Portraits::Has(name)) {
    const SkinPart& skin = SkinOf(name);
    AddText(skin.sign, kSize, skin.top, place);
  }
}

static constexpr float kHeight = 0.012f;  // m for each unit of a text's size

// Letters have a dark edge: the ground behind them may be as light as they are.
void Effects::AddText(const std::string& text, int32 fontSize, Color color, const Matrix4x4& place) {
  if (color.a <= 0.003f) return;
  constexpr int kPixels = 48;
  constexpr float kEdge = 3, kBehind = 0.001f;  // pixels, m
  // From pixels of the glyphs to metres: a size of 28 gives 0.012 * 28 / 48 = 0.007 m for each
  // pixel.
  const float scale = kHeight * static_cast<float>(fontSize) / kPixels;
  const float away = (place.MultiplyPoint({}) - eye_).SqrLength();  // the same for all: no edge covers a neighbour
  // At an alpha of 0.5 each copy of the edge has only 0.125.
  const float dark = color.a * color.a * color.a;  // its copies add up while a text fades
  const Color tint = Tint(color, false), edge = Tint({0, 0, 0, dark}, false);
  float pen = 0;
  // Measures the whole text first and starts half of it to the left, which centres it.
  // NextCharacter moves at onwards, so neither loop does so itself.
  for (size_t at = 0; at < text.size();)
    pen -= glyphs_.Of(NextCharacter(text, at), kPixels, true, false).advance * scale / 2;
  for (size_t at = 0; at < text.size();) {
    auto& glyph = glyphs_.Of(NextCharacter(text, at), kPixels, true, false);
    auto put = [&](float right, float up, Color own, float distance) {
      auto corner = [&](float x, float y, float u, float v) {
        // The height runs down from the top of the glyph, so y = 1 is its upper edge and takes v0,
        // the upper edge in the texture.
        Vector3 point{pen + (glyph.left + right + glyph.width * x) * scale,
                      (glyph.top + up - glyph.height * (1 - y)) * scale, 0};
        return Corner{place.MultiplyPoint(point), u, v, own, Letter};
      };
      quads_.push_back({distance,
                        {corner(0, 0, glyph.u0, glyph.v1), corner(1, 0, glyph.u1, glyph.v1),
                         corner(1, 1, glyph.u1, glyph.v0), corner(0, 1, glyph.u0, glyph.v0)}});
    };
    if (glyph.width > 0) {
      // Eight dark copies, 45 degrees apart and 3 pixels out, form the edge. Their slightly larger
      // distance sorts them before the letters, so they are painted underneath.
      for (int side = 0; side < 8; side++) {
        const float turn = static_cast<float>(side) * std::numbers::pi_v<float> / 4;
        put(kEdge * std::cos(turn), kEdge * std::sin(turn), edge, away + kBehind);
      }
      put(0, 0, tint, away);
    }
    pen += glyph.advance * scale;
  }
}

// What is read from afar stays larger than its thing, up to a limit. Lines above each other grow alike, so that they keep
// apart, and the lowest one downwards: an icon may be above it.
void Effects::KeepLegible(size_t from, const SceneObject& above, const Camera& camera) {
  constexpr float kLeast = 15, kMost = 1.8f;  // pixels; times
  constexpr float kLine = kHeight * 14;
  const Vector3 middle = above.TransformPoint({0, kLine, 0}), foot = above.Position();
  // Half the height that the camera sees at the distance of the foot; the field of view is in
  // degrees. From it follows how many pixels high a line appears.
  const float reach = std::tan(camera.fieldOfView / 2 * Maths::kRadians) * (foot - eye_).Length();
  const float pixels = (middle - foot).Length() / (2 * reach) * static_cast<float>(Display::height);
  // A line of 10 pixels grows 1.5 times to reach 15. One of 5 would need 3 times and stops at 1.8;
  // one above 15 is left as it is.
  const float times = std::clamp(kLeast / pixels, 1.0f, kMost);
  for (; from < quads_.size(); from++)
    for (auto& corner : quads_[from].corners) corner.place = middle + (corner.place - middle) * times;
}

// What floats above a thing is seen whole, though the thing lies at a wall.
void Effects::BringForward(size_t from) {
  constexpr float kNearer = 1;  // m
  for (; from < quads_.size(); from++)
    for (auto& corner : quads_[from].corners) {
      const Vector3 way = eye_ - corner.place;
      // Each corner moves along its own line to the eye, so it looks the same from there but lies
      // nearer in depth. At 10 m it goes a tenth of the way; closer than 2 m it goes half, so it
      // never reaches or passes the eye.
      corner.place += way * std::min(kNearer / way.Length(), 0.5f);
    }
}

void Effects::Draw(const Matrix4x4& view, const Filters* finished) {
  if (quads_.empty()) return;
  corners_.clear();
  // Two triangles share the diagonal from corner 0 to corner 2. The order of quads_ is kept, so
  // quad n starts at corner 6 * n.
  for (auto& quad : quads_)
    for (int i : {0, 1, 2, 0, 2, 3}) corners_.push_back(quad.corners[i]);
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(Corner)), corners_.data(),
               GL_STREAM_DRAW);
  Program& program = finished ? finished_ : program_;
  program.Use();
  if (finished) program.Set("grade", finished->Grade());
  program.Set("view", view);
  program.Set("picture", 0);
  glEnable(GL_BLEND);
  // Colours are already multiplied with their cover, so they are added whole and only what is
  // behind is dimmed.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Effects write no depth, or the clear parts of a near quad would cut holes into whatever is
  // drawn later.
  glDepthMask(GL_FALSE);
  // Only neighbours with the same picture share a call, as joining others would break the order
  // from far to near. Pictures 0, 0, 7, 0 make three calls, starting at corners 0, 12 and 18.
  for (size_t from = 0, to; from < quads_.size(); from = to) {
    const GLuint picture = quads_[from].picture;
    for (to = from + 1; to < quads_.size() && quads_[to].picture == picture;) to++;
    // Those without a picture get the texture of the letters; dots and strips never read it, so
    // they can share a call with text.
    Gl::Bind(0, picture ? picture : glyphs_.texture);
    glDrawArrays(GL_TRIANGLES, static_cast<GLint>(from * 6), static_cast<GLsizei>((to - from) * 6));
  }
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
}
