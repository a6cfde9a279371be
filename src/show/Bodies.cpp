/*
 * Gathers what a camera and a light can see of the scene and draws it with one instanced call per
 * group, a group being a kind and a range of indices. Collect walks the objects, and Add tests
 * each form against both views and files it in the lists of what is seen and what casts a shadow.
 * SortWhole changes these lists, so it has to run before Upload, which copies them into one
 * buffer. Draw works out its offsets from the sizes of the same lists, so nothing may be added or
 * removed between Upload and Draw.
 */
#include "show/Bodies.h"

#include "battle/entity/EntityBase.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/BladeSweep.h"
#include "engine/render/Light.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "features/chapters/DiceRotate.h"

// Needs a current GL context. The buffers get only their names here; Upload fills them.
Bodies::Bodies() {
  glGenVertexArrays(1, &array_);
  glGenBuffers(1, &corners_);
  glGenBuffers(1, &places_);
  glGenBuffers(1, &order_);
  glFrontFace(GL_CW);  // seen from outside
}

// Takes the six planes from the rows of the matrix: the last row plus or minus one of the first
// three. Side 3, for instance, is row 3 minus row 1. What lies inside is positive for all six.
void Bodies::Sides::Set(const Matrix4x4& view) {
  for (size_t side = 0; side < 6; side++) {
    float sign = side % 2 ? -1.0f : 1.0f, plane[4];
    for (size_t i = 0; i < 4; i++) plane[i] = view.m[3][i] + sign * view.m[side / 2][i];
    // With normals of length 1 a plane yields a true distance, which Holds compares with a radius.
    // The lower bound keeps a degenerate matrix from dividing by zero.
    float length = std::max(Vector3(plane[0], plane[1], plane[2]).Length(), 1e-6f);
    planes[side] = {plane[0] / length, plane[1] / length, plane[2] / length, plane[3] / length};
  }
}
// False only if the sphere is wholly beyond one plane. Near a corner one that is outside may still
// pass, which costs a little drawing but loses nothing.
bool Bodies::Sides::Holds(Vector3 p, float radius) const {
  for (auto& plane : planes)
    if (plane.x * p.x + plane.y * p.y + plane.z * p.z + plane.w < -radius) return false;
  return true;
}

// --- what there is ---

void Bodies::Collect(const Matrix4x4& camera, const Matrix4x4& light, Vector3 eye, int32 layers,
                     const SceneObject* alone) {
  // The groups stay in the map with empty lists, so their memory is used again; Draw passes over
  // empty ones.
  for (auto& [key, group] : groups_) {
    group.seen.clear();
    group.casting.clear();
  }
  worn_.clear();
  lights.clear();
  effects.clear();
  count = calls = 0;
  wall_ = {0, 0, 0, kWheel};  // none
  nearest_ = 0;
  camera_.Set(camera);
  light_.Set(light);
  eye_ = eye;
  layers_ = layers;
  // A single object is shown without the forms taken by hand and without opening a wall; wall and
  // opening keep their last values.
  if (alone) return Walk(*alone, nullptr);
  Scenes::WalkRoots([&](SceneObject& root) {
    Walk(root, nullptr);
    return false;
  });
  if (!onlyEffects) AddTaken();
  // Only after the whole walk, since any part of the scene may turn out to be the wall nearest to
  // the subject.
  if (subject.w > 0 && !onlyEffects) OpenWall();
}

// Cameras keep out of houses. On its way out of one it would see the walls from within.
static bool IsHouseBeside(const SceneObject& object, Vector3 eye) {
  static const int32 kBody = Layers::Find("CameraDec");
  bool isHouse = false;
  for (const SceneObject* child : object.Children()) {
    const auto body = child->layer == kBody ? child->Get<Collider>() : nullptr;
    if (!body) continue;
    // The closest point is the eye itself if the eye is inside. One such collider is enough for
    // the object not to count as a house, whatever its others say.
    if (body->ClosestPoint(eye) == eye) return false;
    isHouse = true;
  }
  return isHouse;
}

// Somebody's middle, m towards the eye. 0: he stands beside the subject or behind it.
float Bodies::HowFarBefore(const Matrix4x4& place) const {
  if (subject.w <= 0) return 0;
  const Vector3 middle{subject.x, subject.y, subject.z}, at{place.m[0][3], place.m[1][3], place.m[2][3]};
  // The direction to the eye is flattened, so a difference in height doesn't count. With the
  // subject at the origin and the eye at (0, 5, 10), somebody at (1, 0, 3) is 3 m before him.
  return std::max(Vector3::Dot(at - middle, (eye_ - middle).Flat().Normalized()), 0.0f);
}

// isOwn_ and stays_ are handed down to the children through the members, so each call saves them
// and puts them back at its end. An inactive object ends its whole branch.
void Bodies::Walk(const SceneObject& object, Place* above) {
  if (!object.ActiveSelf()) return;
  const bool isOwnAbove = isOwn_;
  const float staysAbove = stays_;
  isOwn_ |= &object == whom;
  // Only where nothing above has set it: the outermost mark holds for all below, except that a
  // figure replaces it.
  if (stays_ == 0 && !onlyEffects && IsHouseBeside(object, eye_)) stays_ = kHouse;
  Place here(object, above);
  // Adds the distance to the mark, so that figures nearer to the eye than the subject have a
  // higher value. From kFigure on nothing is taken for a wall.
  if (object.name == EntityBase::BIP_POINT) stays_ = kFigure + HowFarBefore(here.World());
  static const int32 kWater = Layers::Find("Water"), kFloor = Layers::Find("Floor");
  // The mask decides only about the components of this object; its children are walked in any
  // case.
  if (layers_ >> (object.layer & 31) & 1) {
    Kind kind = object.layer == kWater ? Water : object.layer == kFloor ? Ground : Plain;
    for (const Component* component : object.Components()) {
      const ComponentType* type = &component->Type();
      if (!component->Enabled()) continue;
      if (type == &ComponentType::Of<Solid>()) {
        if (!onlyEffects) AddSolid(static_cast<const Solid&>(*component), here.World(), kind);
      } else if (type == &ComponentType::Of<MeshRenderer>()) {
        auto filter = object.Get<MeshFilter>();
        auto material = static_cast<const MeshRenderer*>(component)->SharedMaterial();
        if (!filter || !filter->mesh) {
          // Without a mesh but with a texture it is left to whoever draws the effects.
          if (material && material->GetTexture("_MainTex")) effects.push_back({component, here.World()});
          continue;
        }
        if (onlyEffects) continue;
        bool hasColor = material && material->HasProperty("_Color");
        Add(forms_.Of(*filter->mesh), here.World(), hasColor ? material->GetColor("_Color") : Color::gray, kind, 0);
      } else if (type == &ComponentType::Of<Animator>()) {
        // Holds for the components that follow in the list and for the children, not for those
        // already added.
        if (stays_ == 0) stays_ = kWheel;
      } else if (type == &ComponentType::Of<DiceRotate>()) {
        isOwn_ = true;  // through a hole in it the numbers of its back would show
      } else if (type == &ComponentType::Of<Light>()) {
        lights.push_back(static_cast<const Light*>(component));
      } else if (type == &ComponentType::Of<ParticleSystem>() || type == &ComponentType::Of<SpriteRenderer>() ||
                 type == &ComponentType::Of<LineRenderer>() || type == &ComponentType::Of<TrailRenderer>() ||
                 type == &ComponentType::Of<TextMesh>() || type == &ComponentType::Of<BladeSweep>()) {
        effects.push_back({component, here.World()});
      }
    }
  }
  for (const SceneObject* child : object.Children()) Walk(*child, &here);
  isOwn_ = isOwnAbove;
  stays_ = staysAbove;
}

// ---- drawn by hand ----

struct Taken {
  Handle<Object> form;
  Matrix4x4 place;
  Color color;
  float gone;
};
// Forms handed over for one frame. AddTaken doesn't empty the list, so several pictures of the
// same frame can all show them.
static std::vector<Taken> taken;
static int32 takenIn = 0;  // this frame

void Bodies::Take(const Handle<Object>& form, const Matrix4x4& place, const Material& material) {
  // The first form of a new frame throws out those of an earlier one. Color and fading are read
  // now, so later changes to the material don't matter. An alpha of 0.25 becomes 0.75 gone.
  if (std::exchange(takenIn, Time::frameCount) != Time::frameCount) taken.clear();
  taken.push_back({form, place, material.GetColor("_Color"), 1 - material.GetFloat("_FadeInOutAlpha")});
}

void Bodies::AddTaken() {
  // If nothing was taken in this frame the list still holds old forms, which must not be shown.
  // They count as being in layer 0.
  if (takenIn != Time::frameCount || !(layers_ & 1)) return;
  for (auto& [form, place, color, gone] : taken) {
    if (auto mesh = form.As<Mesh>()) Add(forms_.Of(*mesh), place, color, Unlit, 0, gone);
    if (auto solid = form.As<Solid>())
      for (auto& part : solid->parts) Add(forms_.Of(part), Place::Below(place, part.Place()), color, Unlit, 0, gone);
  }
}

// Three bytes in one float, which holds whole numbers exactly up to 2^24. Red 1, green 0.5, blue 0
// give 255, 128, 0 and so 16744448. Alpha is dropped, and black becomes 0, the same as no side
// color.
static float Packed(Color color) {
  const auto byte = [](float share) { return std::round(std::clamp(share, 0.0f, 1.0f) * 255); };
  return (byte(color.r) * 256 + byte(color.g)) * 256 + byte(color.b);
}

Bodies::Wear Bodies::Read(const Material& material) {
  auto value = [&](const char* property) { return material.HasProperty(property) ? material.GetFloat(property) : 0; };
  const float progress = value("_DissolveProgress");
  Wear wear;
  if (material.HasProperty("_Color")) wear.tint = material.GetColor("_Color");
  wear.glow = value("_Glow");
  wear.grey = value("_Grey");
  // 0 is whole and 1 is gone. _Dissolve goes before _Appears, which runs backwards: a progress of
  // 0.2 leaves 0.8 gone.
  wear.gone = value("_Dissolve") > 0 ? value("_t") : value("_Appears") > 0 ? 1 - progress : progress;
  if (material.GetFloat("_SideLightScale") > 0) wear.side = Packed(material.GetColor("_SideLightColor"));
  return wear;
}

// A hole in a wall or a house between the eye and the subject wouldn't do: around it one would see little else.
void Bodies::FindWall(const Matrix4x4& part) {
  // Cuts the way from the eye to the subject with the box of the part, axis by axis, and keeps the
  // box as the wall if it lies between them and is large enough.
  constexpr float kWide = 2, kLedge = 0.6f;  // m
  const Vector3 middle{part.m[0][3], part.m[1][3], part.m[2][3]}, to = Vector3(subject.x, subject.y, subject.z);
  float begin = 0, end = 1, height = 0;  // of the way to him
  int wide = 0;
  Vector3 face;  // the one towards him, from the middle
  for (int i = 0; i < 3; i++) {
    const Vector3 side = Vector3{part.m[0][i], part.m[1][i], part.m[2][i]} / 2;
    // Measured in half lengths of the box, whose faces are thus at -1 and 1. With at = -3 and step
    // = 5 the way enters at (-1 + 3) / 5 = 0.4 and leaves at (1 + 3) / 5 = 0.8. A step of 0 gives
    // infinities, which either leave the range as it is or empty it.
    const float square = side.SqrLength(), at = Vector3::Dot(eye_ - middle, side) / square;
    const float step = Vector3::Dot(to - eye_, side) / square, turn = step < 0 ? -1 : 1;
    begin = std::max(begin, (-turn - at) / step);
    if (const float out = (turn - at) / step; out < end) end = out, face = side * turn;
    height += std::abs(side.y);
    // The square is that of half the side, hence the 4. Two sides must be longer than kWide, so
    // posts and beams don't count.
    wide += square * 4 > kWide * kWide;
  }
  const bool isOnGround = middle.y - height < to.y;  // foes stand beneath the crowns of trees
  // The face is still zero if the box doesn't end before the subject, as when he stands in it. Of
  // several walls the one that ends closest to him wins.
  if (begin >= end || end <= nearest_ || wide < 2 || !isOnGround || face == Vector3::zero) return;
  nearest_ = end;
  const Vector3 out = face.Normalized();
  // Positive on the side of the eye, and up to kLedge beyond the face, so that what juts out from
  // the wall goes with it.
  wall_ = {-out.x, -out.y, -out.z, Vector3::Dot(middle + face, out) + kLedge};
}

// It is gone within a moment, with all things that stand before it. What hides him for less than that, like a corner
// that he runs around, stays: one sees him through a hole.
void Bodies::OpenWall() {
  constexpr float kWidest = 12, kSeconds = 0.25f, kPatience = 0.25f, kRest = 0.6f;
  // Other frames may have come since the last picture.
  const auto time = static_cast<float>(Time::unscaledTime - std::exchange(openedAt_, Time::unscaledTime));
  const bool isHidden = nearest_ > 0;
  // Climbs from 0 to 1 in kPatience and falls back in kRest. isOpen_ changes only at the two ends:
  // hidden for 0.1 s he reaches 0.4, and the wall stays shut.
  hidden_ = Maths::Clamp(hidden_ + (isHidden ? time / kPatience : -time / kRest), 0, 1);
  if (hidden_ <= 0 || hidden_ >= 1) isOpen_ = hidden_ > 0;
  // 1 is shut. It grows by 48 a second and so needs about 0.23 s to reach kWidest.
  opening = Maths::Clamp(opening + (isOpen_ ? 1 : -1) * kWidest * time / kSeconds, 1, kWidest);
  // Round a corner it turns from one face to the next, and is before him all the way.
  const float share = opening <= 1 ? 1 : isHidden ? std::min(time / kSeconds * 2, 1.0f) : 0;
  // While shut the plane is taken over at once; while he is hidden it turns to the new wall within
  // about 0.125 s; while the wall closes again the old plane stays, as there is no new one.
  wall = {Maths::Lerp(wall.x, wall_.x, share), Maths::Lerp(wall.y, wall_.y, share), Maths::Lerp(wall.z, wall_.z, share),
          Maths::Lerp(wall.w, wall_.w, share)};
}

// The rim of what lies flat on the ground is thinner than a pixel: here and there one of its dark ones would flash up.
static void TakeRim(Matrix4x4& part) {
  constexpr float kThin = 0.06f;  // m
  const float height = part.m[1][1];
  // Leaves alone what is thicker than kThin or turned upside down.
  if (height <= 0 || Vector3(part.m[0][1], height, part.m[2][1]).Length() > kThin) return;
  // Lifted by half its height, the flattened part lies where its top was: one 0.04 m high at 0
  // ends up flat at 0.02.
  part.m[1][3] += height / 2;
  for (int row = 0; row < 3; row++) part.m[row][1] = 0;
}

void Bodies::AddSolid(const Solid& solid, const Matrix4x4& place, Kind kind) {
  const auto material = solid.SharedMaterial();
  // Each material is read once per Collect, however many solids wear it. Without a material the
  // defaults of Wear hold.
  const auto [known, isNew] = worn_.try_emplace(material.Get());
  Wear& wear = known->second;
  if (isNew && material) wear = Read(*material);
  if (wear.gone >= 1) return;
  static const int32 kMonster = Layers::Find("monster");
  const bool isFoe = solid.object->layer == kMonster && !seeksWhole;  // their edges are seen before a dark wood
  const bool mayBeWall = subject.w > 0 && kind == Plain && !isOwn_ && stays_ < kFigure;
  float order = 0;
  for (auto& part : solid.parts) {
    // Who falls apart or takes shape loses or gets his shadow part by part.
    constexpr float kGolden = 0.618f, kFirst = 0.3f, kLast = 0.9f;
    // Steps of the golden ratio spread the thresholds evenly for any number of parts: 0.3, then
    // 0.67, then 0.44. Add lets a part cast its shadow only while less of it is gone than this.
    dust_ = Maths::Lerp(kFirst, kLast, std::fmod(order++ * kGolden, 1.0f));
    const float light = part.color.r * 0.3f + part.color.g * 0.6f + part.color.b * 0.1f;
    const Color own = Color::Lerp(part.color, {light, light, light, part.color.a}, wear.grey);
    auto bright = [](float share) { return share * 1.6f + 0.1f; };
    // The side color of the material goes first. Otherwise a foe gets his own color brightened,
    // 0.5 becoming 0.9, and Packed cuts off what exceeds 1.
    const float side = wear.side ? *wear.side : isFoe ? Packed({bright(own.r), bright(own.g), bright(own.b), 1}) : 0;
    const Color color{own.r * wear.tint.r, own.g * wear.tint.g, own.b * wear.tint.b, own.a};
    Matrix4x4 body = Place::Below(place, part.Place());
    if (kind == Ground || kind == Water) TakeRim(body);
    if (mayBeWall) FindWall(body);
    // What is more than half transparent becomes Unlit and so casts no shadow.
    Add(forms_.Of(part), body, color, color.a < 0.5f ? Unlit : kind, part.glow + wear.glow, wear.gone, side);
  }
}

// More generous than Hides() in the shader, which knows each pixel.
bool Bodies::MayHide(Vector3 middle, float radius, float stays) const {
  // True for what is close to the eye or touches a tube from the eye towards the subject. With him
  // 10 m away the tube is 1.7 m in radius and ends at 9.7 m; for parts of a wall at an opening of
  // 12 it is 40.8 m and ends at 20 m.
  if (subject.w <= 0) return false;
  constexpr float kClose = 3, kWide = 1.7f, kBefore = 0.3f;  // m
  const Vector3 way = Vector3(subject.x, subject.y, subject.z) - eye_, part = middle - eye_;
  const float away = std::max(way.Length(), 0.01f), along = Vector3::Dot(part, way) / away;
  // Rounding can make the difference slightly negative, and its root would be no number.
  const float aside = std::sqrt(std::max(part.SqrLength() - along * along, 0.0f));
  // A wall that opens goes on behind him.
  const Vector3 out{wall.x, wall.y, wall.z};
  const bool isWall = Vector3::Dot(middle, out) + wall.w + radius * out.Length() > stays;
  const float wide = isWall ? 2 * kWide * opening : kWide, end = isWall ? 2 * away : away - kBefore;
  return part.Length() < kClose + radius || (aside < wide + radius && along > -radius && along < end + radius);
}

void Bodies::Add(const Forms::Views& form, const Matrix4x4& place, Color color, Kind kind, float glow, float gone,
                 float side) {
  const Vector3 middle{place.m[0][3], place.m[1][3], place.m[2][3]};
  Vector3 sides[3];
  for (int i = 0; i < 3; i++) sides[i] = {place.m[0][i], place.m[1][i], place.m[2][i]};
  // Half the diagonal of the unit box once placed: sides of 2, 1 and 2 m give 1.5 m.
  const float radius = std::sqrt(sides[0].SqrLength() + sides[1].SqrLength() + sides[2].SqrLength()) / 2;
  constexpr float kSmallest = 0.4f, kFar = 4;  // pixels
  const float coarse = seeksWhole ? 12 : 5;
  // In a flat view the distance doesn't change the size.
  const float pixels = radius / (pixel * (isFlat ? 1 : (middle - eye_).Length()));
  const bool isSeen = pixels > kSmallest && camera_.Holds(middle, radius);
  // Tested apart from the camera, since something out of the picture can still throw its shadow
  // into it.
  const bool isCasting = kind != Water && kind != Unlit && gone < dust_ && light_.Holds(middle, radius);
  if (!isSeen && !isCasting) return;
  const bool isClosed = form.far.count > 0;
  // The simpler forms exist only for closed ones. Their shadow is measured in pixels of the shadow
  // map, so it may use another form than the picture does.
  auto as = [&](float size) { return !isClosed || size >= coarse ? form.near : size < kFar ? form.far : form.coarse; };
  // Marks what belongs to the subject; SortWhole reads a negative value as never hiding him.
  if (isOwn_ && gone <= 0) gone = -1;
  if (seeksWhole && kind == Plain && isClosed && gone <= 0 && side <= 0) kind = Whole;
  Body body{{}, {color.r, color.g, color.b}, stays_, glow, static_cast<float>(kind), gone, side};
  // Takes the first three rows of the matrix; the fourth isn't needed to place a body.
  std::memcpy(body.rows, place.m, sizeof body.rows);
  // A mirrored one would show its inside. Closed forms look the same in a mirror.
  if (isClosed && Vector3::Dot(Vector3::Cross(sides[0], sides[1]), sides[2]) < 0)
    for (size_t row = 0; row < 3; row++) body.rows[row * 4] *= -1;
  auto groupOf = [&](Forms::Range shown) -> Group& {
    Group& group = groups_[{kind, shown.first}];
    group.count = shown.count;
    group.isClosed = isClosed;
    return group;
  };
  if (isSeen) groupOf(as(pixels)).seen.push_back(body);
  if (isCasting) groupOf(as(radius / shadowPixel)).casting.push_back(body);
  count++;
}

// Once lamps and walls are all known, the whole ones that a lamp shines on or that may hide the subject become plain.
void Bodies::SortWhole(const Vector4* lamps, int lampCount) {
  auto staysWhole = [&](const Body& body) {
    const float(&m)[12] = body.rows;
    const Vector3 middle{m[3], m[7], m[11]};
    // The sides are perpendicular unless the place is skewed, so the length of their sum is the
    // same diagonal as in Add.
    const float radius =
        (Vector3(m[0], m[4], m[8]) + Vector3(m[1], m[5], m[9]) + Vector3(m[2], m[6], m[10])).Length() / 2;
    if (body.gone >= 0 && MayHide(middle, radius, body.stays)) return false;
    return std::none_of(lamps, lamps + lampCount, [&](const Vector4& lamp) {
      // w is one over the square of the reach. At 0.04 a lamp reaches 5 m: a body of radius 1 at
      // 5.5 m gives 4.5 * 0.2 = 0.9 and is lit.
      return ((Vector3(lamp.x, lamp.y, lamp.z) - middle).Length() - radius) * std::sqrt(lamp.w) < 1;
    });
  };
  for (auto& [key, group] : groups_) {
    if (key.first != Whole) continue;
    // Puts those that stay whole first, so the rest can be moved as one block. The shadow lists
    // stay where they are.
    const auto others = std::partition(group.seen.begin(), group.seen.end(), staysWhole);
    if (others == group.seen.end()) continue;
    // May add a group during the loop, so groups_ has to be a container whose iterators and
    // references survive that.
    Group& plain = groups_[{Plain, key.second}];
    plain.count = group.count;
    plain.isClosed = group.isClosed;
    plain.seen.insert(plain.seen.end(), others, group.seen.end());
    group.seen.erase(others, group.seen.end());
  }
}

// --- drawing ---

void Bodies::Upload() {
  // Bound first, because the array remembers the index buffer and the attributes set below.
  glBindVertexArray(array_);
  // The forms themselves are sent again only when new ones have come; the places are sent every
  // time.
  if (std::exchange(forms_.hasGrown, false)) {
    auto size = [](auto& list) { return static_cast<GLsizeiptr>(list.size() * sizeof(list[0])); };
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    glBufferData(GL_ARRAY_BUFFER, size(forms_.corners), forms_.corners.data(), GL_STATIC_DRAW);
    for (GLuint i : {0, 6}) {
      const size_t place = i ? offsetof(Forms::Corner, slope) : 0;
      glVertexAttribPointer(i, 3, GL_FLOAT, GL_FALSE, sizeof(Forms::Corner), reinterpret_cast<const void*>(place));
      glEnableVertexAttribArray(i);
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, size(forms_.order), forms_.order.data(), GL_STATIC_DRAW);
  }
  // First all that is seen, then all that casts, both in the order of groups_. Draw counts on
  // exactly this.
  all_.clear();
  for (auto& [key, group] : groups_) all_.insert(all_.end(), group.seen.begin(), group.seen.end());
  for (auto& [key, group] : groups_) all_.insert(all_.end(), group.casting.begin(), group.casting.end());
  glBindBuffer(GL_ARRAY_BUFFER, places_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(all_.size() * sizeof(Body)), all_.data(), GL_STREAM_DRAW);
  for (GLuint i = 1; i <= 5; i++) {
    glEnableVertexAttribArray(i);
    // Moves on once per body instead of once per corner. Where each group begins is set in Draw.
    glVertexAttribDivisor(i, 1);
  }
}

void Bodies::Draw(std::vector<Body> Group::*list, Kind only) {
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, places_);
  // The shadow lists begin behind all the seen ones, whatever kind is drawn.
  size_t before = 0, waiting = 0;
  if (list == &Group::casting)
    for (auto& [key, group] : groups_) before += group.seen.size();
  for (auto& [key, group] : groups_) {
    const size_t size = (group.*list).size(), begin = before;
    // Counted before a group is skipped, or all later groups would read the wrong places.
    before += size;
    if (!size || (only != Kinds && only != key.first)) continue;
    // Five times four floats make up a Body: three rows of its place, then color and stays, then
    // glow, kind, gone and side. Its fields must keep this order without gaps.
    for (GLuint i = 0; i < 5; i++)
      glVertexAttribPointer(i + 1, 4, GL_FLOAT, GL_FALSE, sizeof(Body),
                            reinterpret_cast<const void*>(begin * sizeof(Body) + i * 16));
    // Open forms are seen from both sides, so their backs must not be dropped.
    group.isClosed ? glEnable(GL_CULL_FACE) : glDisable(GL_CULL_FACE);
    // The key holds the first index; the call wants bytes, 4 for each.
    glDrawElementsInstanced(GL_TRIANGLES, group.count, GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(static_cast<size_t>(key.second) * 4),
                            static_cast<GLsizei>(size));
    calls++;
    // The driver's threads begin to paint while this one prepares the rest.
    constexpr size_t kEnough = 60000;
    if (seeksWhole && (waiting += size * static_cast<size_t>(group.count)) > kEnough) waiting = 0, glFlush();
  }
  glDisable(GL_CULL_FACE);
}
