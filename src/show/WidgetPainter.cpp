/*
 * Turns the widgets of the scene into coloured quads and paints them with OpenGL in as few calls
 * as their order allows. Lay comes first: it walks the tree, notes each widget with its plane,
 * alpha and clip, sorts them, drops what a full page hides and lets the drawing methods append
 * four corners per quad. Draw then uploads the corners and paints each run of one kind and
 * picture. Both work on items_ and corners_, which last until the next Lay. Sizes are in the
 * widget's own units until they are multiplied by the length of the plane's x axis, which gives
 * pixels.
 */
#include "show/WidgetPainter.h"

#include "engine/input/Input.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widgets.h"
#include "fx/PolygonMesh.h"
#include "lang/Text.h"
#include "show/Canvas.h"
#include "show/Portraits.h"
#include "show/ScenePainter.h"

namespace {
// Nothing is "flat": llvmpipe would paint two triangles instead of the rectangle that they are, at a higher price.
const char* kVertex = R"(
layout(location=0) in vec4 at; layout(location=1) in vec2 place; layout(location=2) in vec4 form;
layout(location=3) in vec4 color; layout(location=4) in vec4 edgeColor; layout(location=5) in vec4 clip;
uniform vec2 screen;
out vec2 uv, p; out vec4 f, c, e; out float gl_ClipDistance[4];
void main() {
  uv = at.zw; p = place; f = form; c = color; e = edgeColor;
  gl_ClipDistance[0] = at.x - clip.x; gl_ClipDistance[1] = at.y - clip.y;
  gl_ClipDistance[2] = clip.z - at.x; gl_ClipDistance[3] = clip.w - at.y;
  gl_Position = vec4(at.xy / screen * 2.0 - 1.0, 0, 1);
})";
// One for each kind: without a graphics card what is passed over costs as much as what is done. All colours come
// multiplied with their cover.
const char* kFragment = R"(
in vec2 uv, p; in vec4 f, c, e;
uniform sampler2D picture; out vec4 result;
float Off() {  // so far outside of a plate with round corners
  vec2 q = abs(p) - f.xy + f.z;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - f.z;
}
vec4 Plate() {
  float d = Off();
  float rim = f.w > 30.0 ? pow(clamp(d / f.w + 1.0, 0.0, 1.0), 2.0) : f.w > 0.0 ? clamp(d + f.w + 0.5, 0.0, 1.0) : 0.0;  // wide ones are soft
  return (c * (1.0 - e.a * rim) + e * rim) * clamp(0.5 - d, 0.0, 1.0);
}
vec4 Text() { return c * texture(picture, uv).r; }
vec4 Picture() { return texture(picture, uv) * c * clamp(0.5 - Off(), 0.0, 1.0); }
vec4 Shadow() { return c * smoothstep(0.0, f.w, -Off()); }
vec4 Plain() { return c; }
void main() { result = KIND(); })";
}  // namespace

// Draw picks a program by the corner's kind as an index, so the order of these names must be that
// of the kinds.
WidgetPainter::WidgetPainter() {
  for (const std::string kind : {"Plate", "Text", "Picture", "Shadow", "Plain"})
    programs_.emplace_back(kVertex, "#define KIND " + kind + kFragment);
  glGenVertexArrays(1, &array_);
  glGenBuffers(1, &buffer_);
  glGenBuffers(1, &order_);
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  size_t place = 0;
  // Sizes in floats, in the order of the shader's locations and of the fields in Corner. The
  // offsets come to 0, 16, 24, 40, 56 and 72 bytes; a field that is added or moved must be
  // followed here and in kVertex.
  for (GLuint i = 0; GLint size : {4, 2, 4, 4, 4, 4}) {
    glVertexAttribPointer(i, size, GL_FLOAT, GL_FALSE, sizeof(Corner), reinterpret_cast<const void*>(place));
    glEnableVertexAttribArray(i++);
    place += static_cast<size_t>(size) * 4;
  }
}

// The second argument is a copy: what a panel or widget changes in it reaches its children, but
// not its siblings. The chain of places lies on the stack and is valid only during the walk.
void WidgetPainter::Gather(const SceneObject& object, Above above) {
  if (!object.ActiveSelf() || object.localScale.x == 0 || object.localScale.y == 0) return;
  Place here(object, above.place);
  above.place = &here;
  auto point = [&](Vector3 p) { return Vector2(view_.MultiplyPoint(here.World().MultiplyPoint(p))); };
  const Widget* own = nullptr;
  for (Component* component : object.Components()) {
    if (!component->Enabled()) continue;
    if (&component->Type() == &ComponentType::Of<Panel>()) {
      auto& panel = static_cast<const Panel&>(*component);
      // Sorting and depth are replaced by those of the inner panel, while alpha and clip build up.
      // The count of items so far keeps panels of equal depth from mixing, in the order of the
      // walk.
      above.sorting = panel.sortingOrder;
      above.panel = panel.depth;
      above.panelPlace = static_cast<int32>(items_.size());
      above.alpha *= panel.alpha;
      if (panel.isClipping) {
        Rect view = panel.View();
        Vector2 low = point({view.x, view.y}), high = point({view.x + view.width, view.y + view.height});
        // The common part of both clips: an inner panel can narrow the outer one's view but not
        // widen it.
        float x = std::max(above.clip.x, low.x), y = std::max(above.clip.y, low.y);
        above.clip = {x, y, std::min(above.clip.x + above.clip.width, high.x) - x,
                      std::min(above.clip.y + above.clip.height, high.y) - y};
      }
    } else if (!own) {
      own = dynamic_cast<const Widget*>(component);
    }
  }
  // The widget's own alpha is passed on to its children too.
  if (own) above.alpha *= own->color.a;
  // About one step of 255, so nothing of this branch would be seen.
  if (above.alpha < 0.004f) return;
  // The mask holds back only the widget itself; its children may be on another layer and are
  // visited all the same.
  if (own && layers_ >> (object.layer & 31) & 1) {
    Vector2 origin = point({});
    // The running number comes last in the order: std::sort may swap equals, and with it none are
    // equal. The plane is the origin and the two unit axes in pixels, so at twice the size the
    // first axis is {2, 0}.
    items_.push_back({{above.sorting, above.panel, above.panelPlace, own->depth, static_cast<int32>(items_.size())},
                      own,
                      {origin, point(Vector3::right) - origin, point(Vector3::up) - origin},
                      above.alpha,
                      above.clip});
  }
  for (const SceneObject* child : object.Children()) Gather(*child, above);
}

// Multiplied with its cover.
static void SetColor(float (&into)[4], Color color, float alpha) {
  // White with an alpha of 0.5 on an item of 0.5 becomes 0.25 in all four values, as the blending
  // in Draw expects.
  const float cover = color.a * alpha, own[] = {color.r * cover, color.g * cover, color.b * cover, cover};
  std::memcpy(into, own, sizeof own);
}

// The corners go round from the lower left, the last two being the upper ones. On entry u, v and
// placeX, placeY of the corner hold the two ends of the picture's part; they are read before the
// loop puts the place on the plate into the latter. The last argument says in shares which part of
// the whole form this quad shows.
void WidgetPainter::Quad(const Item& item, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Corner corner, Color top,
                         Color bottom, Rect seen) {
  Vector2 at[] = {a, b, c, d};
  float u[] = {corner.u, corner.placeX, corner.placeX, corner.u},
        v[] = {corner.v, corner.v, corner.placeY, corner.placeY};
  float clip[] = {item.clip.x, item.clip.y, item.clip.x + item.clip.width, item.clip.y + item.clip.height};
  std::memcpy(corner.clip, clip, sizeof clip);
  for (int i = 0; i < 4; i++) {
    Corner one = corner;
    one.x = at[i].x;
    one.y = at[i].y;
    one.u = u[i];
    one.v = v[i];
    // From the middle of the form in pixels: a piece from 0.25 to 0.75 runs from -0.5 to 0.5 of
    // the half width, so rim and corners fall where they would on the undivided plate.
    one.placeX = (2 * (i == 1 || i == 2 ? seen.x + seen.width : seen.x) - 1) * corner.halfX;
    one.placeY = (2 * (i >= 2 ? seen.y + seen.height : seen.y) - 1) * corner.halfY;
    const Color& color = i >= 2 ? top : bottom;
    SetColor(one.color, color, item.alpha);
    corners_.push_back(one);
  }
}

// What lies above its ground darkens it all round, a little more below.
void WidgetPainter::DrawShadow(const Item& item, Rect rect, float radius) {
  // A plate whose shorter side is 100 gets a border of 12, lowered by 4.2.
  const float soft = std::clamp(std::min(rect.width, rect.height) * 0.12f, 4.0f, 26.0f), lower = soft * 0.35f;
  const float pixels = item.plane.x.Length();
  Corner corner{};
  corner.kind = Shadow;
  corner.halfX = (rect.width / 2 + soft) * pixels;
  corner.halfY = (rect.height / 2 + soft) * pixels;
  corner.radius = std::min({(radius + soft) * pixels, corner.halfX, corner.halfY});
  // The quad reaches beyond the plate by the soft border, and the shader fades over twice that
  // from its outer edge, so half of the fading lies outside of the plate and half under it.
  corner.edge = 2 * soft * pixels;
  constexpr Color dark{0, 0, 0, 0.75f};
  auto at = [&](float x, float y) {
    return item.plane(
        {rect.x + rect.width * x + soft * (2 * x - 1), rect.y + rect.height * y + soft * (2 * y - 1) - lower});
  };
  Quad(item, at(0, 0), at(1, 0), at(1, 1), at(0, 1), corner, dark, dark);
}

// One of less than two pixels covers whole ones: between them a line would be faint, or missing, beside its like.
static void KeepThinInSight(float& from, float& length, float origin, float scale) {
  const float pixels = length * std::abs(scale);
  if (pixels >= 2 || pixels == 0) return;
  // At a scale of 1 a line from 10 with a length of 0.6 has its middle at 10.3; it becomes one
  // pixel long and begins at 10, just on the pixel's edge.
  const float middle = origin + (from + length / 2) * scale, whole = std::max(std::round(pixels), 1.0f);
  length = whole / std::abs(scale);
  from = (std::round(middle - whole / 2) + whole / 2 - origin) / scale - length / 2;
}

void WidgetPainter::DrawPlate(const Item& item, Rect rect, const SkinPart& part, Color color, float filled) {
  if (rect.width <= 0 || rect.height <= 0) return;
  // Only for plates that aren't turned, since rounding along the display's axes means nothing for
  // others.
  if (item.plane.x.y == 0 && item.plane.y.x == 0) {
    KeepThinInSight(rect.x, rect.width, item.plane.origin.x, item.plane.x.x);
    KeepThinInSight(rect.y, rect.height, item.plane.origin.y, item.plane.y.y);
  }
  // Goes first, to lie under the plate. A bar that is partly filled has none, as the shadow would
  // have the size of the full one.
  if (part.isRaised && filled == 1 && !ScenePainter::detail.isSimple) DrawShadow(item, rect, part.radius);
  const float pixels = item.plane.x.Length();
  if (part.HasGlow()) {
    // The display's corners in the plate's units. Cutting the plate to them brings its glow to the
    // display's edge, where it can be seen, and the coast is then fitted to what is left.
    const Vector2 low = (Vector2{} - item.plane.origin) / pixels,
                  high = (Vector2{static_cast<float>(Display::width), static_cast<float>(Display::height)} -
                          item.plane.origin) /
                         pixels;
    const Vector2 from{std::max(rect.x, low.x), std::max(rect.y, low.y)};
    rect = {from.x, from.y, std::min(rect.x + rect.width, high.x) - from.x,
            std::min(rect.y + rect.height, high.y) - from.y};
    if (part.isPage) DrawCoast(item, rect, color);
  }
  // What is square sinks. Bars run out: to the left, tall ones upwards.
  const bool sinks = std::abs(rect.width - rect.height) < 1;
  const bool isTall = !sinks && rect.height > rect.width;
  // A square keeps its form and shows only its lower share, so its corners stay as they are; a bar
  // is made shorter itself and gets its rim all round.
  const float high = sinks ? filled : 1;
  // With 0.3 of a height of 100 the bar begins 70 higher and is 30 high.
  if (isTall) rect.y += rect.height * (1 - filled);
  if (!sinks) (isTall ? rect.height : rect.width) *= filled;
  Corner corner{};
  corner.halfX = rect.width / 2 * pixels;
  corner.halfY = rect.height / 2 * pixels;
  // Limited to half of the shorter side, or the shader's sums for the corners would no longer give
  // a plate.
  corner.radius = std::min({part.radius * pixels, corner.halfX, corner.halfY});
  corner.edge = part.edgeWidth * pixels;
  auto dyed = [&](Color c) { return Color{c.r * color.r, c.g * color.g, c.b * color.b, c.a}; };
  SetColor(corner.edgeColor, dyed(part.edge), item.alpha);
  auto piece = [&](float left, float low, float right, float top) {  // shares
    auto own = [&](float x, float y) { return item.plane({rect.x + rect.width * x, rect.y + rect.height * y}); };
    // The gradient is squeezed into the share that is shown; the test keeps an empty one from
    // dividing by 0.
    auto color = [&](float y) { return dyed(Color::Lerp(part.bottom, part.top, high > 0 ? y / high : 0)); };
    Quad(item, own(left, low), own(right, low), own(right, top), own(left, top), corner, color(top), color(low),
         {left, low, right - left, top - low});
  };
  // Without a graphics card the sums for rim and corners cost much: the middle does without.
  const float rim = part.edgeWidth + part.radius * 0.3f + 1 / pixels, x = rim / rect.width, y = rim / rect.height;
  // The rim takes in 0.3 of the radius because a round corner leaves free whatever lies 0.29 of it
  // inwards on both sides, plus one pixel for the soft edge. With a radius of 10 and an edge of 2
  // that is 6 pixels. Above 0.4 the middle would be too small to be worth five quads.
  if (ScenePainter::detail.isSimple && high == 1 && item.plane.x.y == 0 && std::max(x, y) < 0.4f) {
    piece(0, 0, 1, y);
    piece(0, y, x, 1 - y);
    piece(1 - x, y, 1, 1 - y);
    piece(0, 1 - y, 1, 1);
    corner.kind = Plain;
    piece(x, y, 1 - x, 1 - y);
  } else {
    piece(0, 0, 1, high);
  }
  DrawGems(item, rect, part);
  if (!part.sign.empty()) DrawSign(item, rect, part, dyed(part.signColor));
}

// On its upper edge.
void WidgetPainter::DrawGems(const Item& item, Rect rect, const SkinPart& part) {
  constexpr float kHalf = 4.5f, kStep = 9.5f;
  const float pixels = item.plane.x.Length();
  for (int32 i = 0; i < part.gems; i++) {  // they stand on their corners
    // Spread evenly about the middle: three stand at -9.5, 0 and 9.5.
    const float x = rect.Center().x + (static_cast<float>(i) - static_cast<float>(part.gems - 1) / 2) * kStep,
                y = rect.y + rect.height - part.edgeWidth / 2;
    Corner gem{};
    // The form is given as an upright square although the quad stands on its corner, so the
    // shader's rim follows the slanted sides.
    gem.halfX = gem.halfY = kHalf * pixels;
    gem.edge = pixels;
    SetColor(gem.edgeColor, {0.03f, 0.04f, 0.06f, 1}, 1);
    Quad(item, item.plane({x, y - kHalf}), item.plane({x + kHalf, y}), item.plane({x, y + kHalf}),
         item.plane({x - kHalf, y}), gem, part.edge, Color::white);
  }
}

void WidgetPainter::DrawSign(const Item& item, Rect rect, const SkinPart& part, Color color) {
  const float pixels = item.plane.x.Length();
  // One sign stands in the middle by its own shape, a word by its length. On small plates it needs more of the room.
  constexpr float kReadable = 19;
  const float room = std::min(rect.width, rect.height);
  // A room of 20 gives 14.4 by the second rule, 30 gives 19 and 40 gives 20.8 by the first.
  float size = std::max(room * 0.52f, std::min(room * 0.72f, kReadable));
  size_t next = 0;
  // Reading moves next behind the first character; if something is left, the sign is a word.
  const auto first = NextCharacter(part.sign, next);
  Vector2 middle = rect.Center();
  if (next < part.sign.size()) {
    const float most = part.top.a > 0 ? 34 : rect.height;  // more often stands on such a plate
    size = std::min(rect.height * 0.62f, most);
    float width = 0;
    for (size_t at = 0; at < part.sign.size();)
      width +=
          glyphs_.Of(NextCharacter(part.sign, at), std::max(ToInt(std::round(size * pixels)), 4), true, false).advance;
    width /= pixels;
    // A word is made smaller until it takes three quarters of the width at most, but never larger.
    const float fits = std::min(rect.width * 0.75f / width, 1.0f);
    width *= fits, size *= fits;
    const Vector2 pen{middle.x - width / 2, middle.y - size * 0.36f}, lower{size * 0.03f, -size * 0.05f};
    if (part.top.a == 0) DrawText(item, part.sign, pen + lower, size, {0, 0, 0, 0.6f}, true, nullptr);  // over anything
    DrawText(item, part.sign, pen, size, color, true, nullptr);
    return;
  }
  const bool isLetter = first < 128 && std::isalnum(static_cast<int>(first));  // as bold as the words beside it
  auto& glyph = glyphs_.Of(first, ToInt(std::round(size * pixels)), isLetter, false);
  // What points turns with its plate; other signs stand upright, even on one that is turned.
  if (part.sign == "➤") {
    // The glyph is measured in pixels, so its half is brought back to the plate's units before the
    // plane turns it.
    const Vector2 half = Vector2{glyph.width, glyph.height} / (2 * pixels);
    Quad(item, item.plane(middle - half), item.plane({middle.x + half.x, middle.y - half.y}), item.plane(middle + half),
         item.plane({middle.x - half.x, middle.y + half.y}), Letter(glyph, size * pixels), color, color);
    return;
  }
  // From the pen to where it must start, in pixels, for the glyph's own middle to come to the
  // plate's.
  const Vector2 off = {-(glyph.left + glyph.width / 2), glyph.height / 2 - glyph.top};
  // The share of that way along one axis, in units: 6 pixels along {2, 0} are 12 / 4 = 3.
  auto along = [&](Vector2 axis) { return (off.x * axis.x + off.y * axis.y) / (axis.x * axis.x + axis.y * axis.y); };
  DrawText(item, part.sign, middle + Vector2{along(item.plane.x), along(item.plane.y)}, size, color, isLetter, nullptr);
}

// Tabs show which is chosen, buttons whether they can be pressed and are.
void WidgetPainter::DrawSprite(const Item& item, const Sprite& sprite, Color color) {
  if (sprite.spriteName.empty()) return;
  const SceneObject& object = *sprite.object;
  const SkinPart* part = &SkinOf(sprite.spriteName);
  if (sprite.spriteName == "tab" || sprite.spriteName == "tabOn")
    if (auto toggle = object.Get<Toggle>()) part = &SkinOf(toggle->Value() ? "tabOn" : "tab");
  if (auto button = object.Get<Button>()) {
    bool isPressed = Input::GetMouseButton(0) && EventCamera::CurrentTouch().pressed.Get() == &object;
    // A button that is off is dark even under a finger. Alpha stays, so it doesn't become
    // transparent.
    float light = !button->Enabled() ? 0.5f : isPressed ? 0.8f : 1.0f;
    color = {color.r * light, color.g * light, color.b * light, color.a};
  }
  static const std::map<std::pair<Flip, std::string>, std::string> kTurned = {
      {{Flip::Horizontal, "◀"}, "▶"}, {{Flip::Vertical, "▲"}, "▼"}, {{Flip::Vertical, "▼"}, "▲"}};
  // Declared out here because part may point to it until DrawNamed is done.
  SkinPart turned;
  // A height scaled below zero counts as a vertical flip and goes before the sprite's own. Arrows
  // are exchanged for their opposites, as signs are drawn upright.
  const Flip flip = object.localScale.y < 0 ? Flip::Vertical : sprite.flip;
  if (auto sign = kTurned.find({flip, part->sign}); sign != kTurned.end()) {
    turned = *part;
    turned.sign = sign->second;
    part = &turned;
  }
  DrawNamed(item, sprite.spriteName, *part, color, sprite.isFilled ? Maths::Clamp01(sprite.fillAmount) : 1);
}

// On its plate stands what a sprite shows, or else a sign. Until it has been drawn the plate is empty.
void WidgetPainter::DrawNamed(const Item& item, const std::string& sprite, const SkinPart& part, Color color,
                              float filled) {
  const Rect rect = item.widget->LocalRect();
  const float pixels = item.plane.x.Length();
  if (part.radius > 0 && rect.width * pixels >= static_cast<float>(Display::width) &&
      rect.height * pixels >= static_cast<float>(Display::height)) {  // what fills the display ends beyond it
    // The copy has no radius, so the second call doesn't come here again.
    SkinPart whole = part;
    whole.radius = whole.edgeWidth = 0;
    return DrawNamed(item, sprite, whole, color, filled);
  }
  const bool isWide = Portraits::IsWide(sprite);
  const float across = isWide ? std::max(rect.width, rect.height) : std::min(rect.width, rect.height);
  const GLuint picture = Portraits::Of(sprite, across * pixels);
  const bool hasPortrait = Portraits::Has(sprite);
  // Black makes a silhouette of a large portrait, before a lighter plate, but a hole of an icon.
  const bool isThing = hasPortrait || part.isRaised || !part.sign.empty();
  const bool isBlack = isThing && color.r + color.g + color.b < 0.1f;
  const bool isSilhouette = isBlack && hasPortrait && rect.height > 100;
  // Of something black the figure and the plate part here: the figure keeps its dark colour, and
  // the plate gets a light one to stand out against.
  const Color figure = isSilhouette ? Color{0.05f, 0.08f, 0.12f, color.a} : color;
  if (isSilhouette)
    color = {1.5f, 1.6f, 1.7f, color.a};
  else if (isBlack)
    color = {0.68f, 0.74f, 0.8f, color.a};
  if (!hasPortrait) return DrawPlate(item, rect, part, color, filled);
  // A copy, since the sign must give way to the portrait without being lost to others with this
  // skin.
  SkinPart plate = part.isThing ? SkinOf("shape") : part;
  plate.sign.clear();
  DrawPlate(item, rect, plate, color, filled);
  if (!picture) return;
  const float wide = rect.width - 2 * part.edgeWidth, high = rect.height - 2 * part.edgeWidth;
  const float side = std::min(wide, high);
  // Divided by its longer side below, 200 by 100 becomes {1, 0.5}: the middle half of a square
  // picture's height is shown, and nothing is squeezed.
  const Vector2 shown = isWide ? Vector2{wide, high} : Vector2{side, side}, middle = rect.Center();
  DrawPicture(item, {middle.x - shown.x / 2, middle.y - shown.y / 2, shown.x, shown.y}, picture, figure,
              part.radius - part.edgeWidth, shown / std::max(shown.x, shown.y));
}

void WidgetPainter::DrawPicture(const Item& item, Rect rect, GLuint picture, Color color, float radius, Vector2 seen) {
  Corner corner{};
  corner.kind = Picture;
  corner.picture = picture;
  // The picture is cut equally on both sides. With 0.5 seen, v runs from 0.25 to 0.75; the far
  // ends travel in placeX and placeY, where Quad looks for them.
  corner.u = (1 - seen.x) / 2;
  corner.v = (1 - seen.y) / 2;
  corner.placeX = 1 - corner.u;
  corner.placeY = 1 - corner.v;
  const float pixels = item.plane.x.Length();
  corner.halfX = rect.width / 2 * pixels;
  corner.halfY = rect.height / 2 * pixels;
  corner.radius = std::min({radius * pixels, corner.halfX, corner.halfY});
  auto at = [&](float x, float y) { return item.plane({rect.x + rect.width * x, rect.y + rect.height * y}); };
  Quad(item, at(0, 0), at(1, 0), at(1, 1), at(0, 1), corner, color, color);
}

void WidgetPainter::DrawMesh(const Item& item, const Mesh& mesh, Color color) {
  Corner corner{};
  corner.halfX = corner.halfY = 25;  // soft outer edges
  auto at = [&](size_t i) { return item.plane(Vector2(mesh.vertices[static_cast<size_t>(mesh.triangles[i])])); };
  // Everything is drawn as quads, so the third point is given twice and the second triangle has no
  // area. Indices left over at the end are passed over.
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3)
    Quad(item, at(i), at(i + 1), at(i + 2), at(i + 2), corner, color, color);
}

void WidgetPainter::Draw(const Item& item) {
  const ComponentType& type = item.widget->Type();
  Color color = item.widget->color;
  // Gather has already put the widget's alpha into the item's; kept here, it would count twice.
  color.a = 1;
  if (&type == &ComponentType::Of<Label>()) {
    DrawLabel(item, static_cast<const Label&>(*item.widget));
  } else if (&type == &ComponentType::Of<Sprite>()) {
    DrawSprite(item, static_cast<const Sprite&>(*item.widget), color);
  } else if (&type == &ComponentType::Of<Sprite2D>()) {
    auto& sprite = static_cast<const Sprite2D&>(*item.widget);
    if (sprite.sprite)
      DrawNamed(item, sprite.sprite->name, SkinOf(sprite.sprite->name), color,
                sprite.isFilled ? Maths::Clamp01(sprite.fillAmount) : 1);
  } else if (&type == &ComponentType::Of<TextureWidget>()) {
    auto& picture = static_cast<const TextureWidget&>(*item.widget);
    // What a camera has drawn is shown as it is; any other texture is looked up by its name, like
    // a sprite.
    if (const GLuint map = Targets::PictureOf(picture.mainTexture.Get()))
      DrawPicture(item, picture.LocalRect(), map, color);
    else if (picture.mainTexture)
      DrawNamed(item, picture.mainTexture->name, SkinOf(picture.mainTexture->name), color, 1);
  } else if (&type == &ComponentType::Of<PolygonMesh>()) {
    if (auto filled = item.widget->object->Get<MeshFilter>()) DrawMesh(item, *filled->mesh, color);
  }
  shown++;
}

// A page that fills the display.
bool WidgetPainter::HidesAll(const Item& item) {
  // One that is fading in still shows what lies below, so it hides nothing yet.
  if (&item.widget->Type() != &ComponentType::Of<Sprite>() || item.alpha < 1) return false;
  if (!SkinOf(static_cast<const Sprite&>(*item.widget).spriteName).isPage) return false;
  const auto width = static_cast<float>(Display::width), height = static_cast<float>(Display::height);
  const Rect rect = item.widget->LocalRect(), clip = item.clip;
  const Vector2 low = item.plane({rect.x, rect.y}), high = item.plane({rect.x + rect.width, rect.y + rect.height});
  // Both the page and its clip must reach over all four edges: the highest of the lower ends is at
  // most 0, and neither upper end falls short.
  return std::max({low.x, low.y, clip.x, clip.y}) <= 0 && std::min(high.x, clip.x + clip.width) >= width &&
         std::min(high.y, clip.y + clip.height) >= height;
}

// What isn't seen for now is drawn before it is.
static void AskForPortrait(const Widget& widget) {
  // The picture itself isn't used; the call is there to ask for it.
  if (&widget.Type() == &ComponentType::Of<Sprite>()) Portraits::Of(static_cast<const Sprite&>(widget).spriteName);
  if (&widget.Type() == &ComponentType::Of<Sprite2D>())
    if (auto& shown = static_cast<const Sprite2D&>(widget).sprite) Portraits::Of(shown->name);
  if (&widget.Type() == &ComponentType::Of<TextureWidget>())
    if (auto& shown = static_cast<const TextureWidget&>(widget).mainTexture) Portraits::Of(shown->name);
}

void WidgetPainter::Lay(const Camera& camera, int32 layers) {
  items_.clear();
  corners_.clear();
  shown = 0;
  layers_ = layers;
  // Pixels of a flat view.
  float half = static_cast<float>(Display::height) / 2, each = half / camera.orthographicSize;
  Matrix4x4 pixels;
  // At a height of 1000 and an orthographic size of 5 a unit is 100 pixels. Half the display is
  // added, so {0, 0} is the lower left corner.
  pixels.m[0][0] = pixels.m[1][1] = each;
  pixels.m[0][3] = static_cast<float>(Display::width) / 2;
  pixels.m[1][3] = half;
  view_ = pixels * camera.WorldToCamera();
  Above above;
  above.clip = {0, 0, static_cast<float>(Display::width), static_cast<float>(Display::height)};
  Scenes::WalkRoots([&](SceneObject& root) {
    if (root.Get<UIRoot>()) Gather(root, above);
    return false;
  });
  if (Gl::isDry) {
    // Nothing is sorted or laid in this case, so corners_ stays empty and portraits are all that
    // comes of it.
    for (auto& item : items_) AskForPortrait(*item.widget);
    return;
  }
  std::sort(items_.begin(), items_.end(), [](auto& a, auto& b) { return a.order < b.order; });
  // Sought from the top down, to find the uppermost page and drop as much as possible.
  const auto page = std::find_if(items_.rbegin(), items_.rend(), [](auto& item) { return HidesAll(item); });
  if (page != items_.rend()) {
    for (auto hidden = items_.begin(); hidden != page.base() - 1; hidden++) AskForPortrait(*hidden->widget);
    // The base of a reverse iterator lies one behind its element, so one less is the page itself.
    // It stays and becomes the first item. The erasing must come before the loop below, which
    // notes where each item's corners begin.
    items_.erase(items_.begin(), page.base() - 1);
  }
  for (auto& item : items_) {
    item.first = corners_.size();
    Draw(item);
  }
}

void WidgetPainter::Draw() {
  if (corners_.empty() || Gl::isDry) return;
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, Display::width, Display::height);
  // Only the order of painting decides what lies above.
  glDisable(GL_DEPTH_TEST);
  glEnable(GL_BLEND);
  // The colours already carry their cover, so they are added as they are.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Each corner brings its own clip for the vertex shader, so items of different panels can share
  // one call, which a scissor wouldn't allow.
  for (GLenum side = 0; side < 4; side++) glEnable(GL_CLIP_DISTANCE0 + side);
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, buffer_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners_.size() * sizeof(Corner)), corners_.data(),
               GL_STREAM_DRAW);
  // Uniforms belong to their program, so each needs its own.
  for (auto& program : programs_) {
    program.Use();
    program.Set("screen", Vector2{static_cast<float>(Display::width), static_cast<float>(Display::height)});
    program.Set("picture", 0);
  }
  // Four corners make two triangles.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
  // The indices are the same for any picture, so the buffer is filled anew only when there are
  // more corners than it serves. Twice the need is made: 1000 corners give indices for 2000, which
  // are 3000 numbers.
  if (orderOf_ < corners_.size()) {
    std::vector<uint32> order;
    orderOf_ = corners_.size() * 2;
    for (uint32 first = 0; first < orderOf_; first += 4)
      for (uint32 i : {0, 1, 2, 0, 2, 3}) order.push_back(first + i);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof(order[0])), order.data(),
                 GL_STATIC_DRAW);
  }
  // Only neighbours are joined. Gathering all of one kind would save calls but change what lies
  // above what.
  for (size_t first = 0, end = 0; first < corners_.size(); first = end) {
    const Corner& corner = corners_[first];
    while (end < corners_.size() && corners_[end].kind == corner.kind && corners_[end].picture == corner.picture) end++;
    programs_[corner.kind].Use();
    Gl::Bind(0, corner.kind == Text ? glyphs_.texture : corner.picture);
    // Six indices for four corners: a run that begins at corner 8 starts at index 12, which is
    // byte 48.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((end - first) / 4 * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first / 4 * 6 * sizeof(uint32)));
    constexpr size_t kEnough = 4000;  // for the driver's threads to begin
    // True when the run passes a multiple of 4000, as from 3900 to 4100.
    if (end / kEnough > first / kEnough) glFlush();
  }
  // Shaders that don't write these distances would be cut at random if they stayed on.
  for (GLenum side = 0; side < 4; side++) glDisable(GL_CLIP_DISTANCE0 + side);
}
