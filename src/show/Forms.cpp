/*
 * Builds triangles for simple forms, by turning a profile about an axis, and for meshes, and
 * remembers where each one lies. The two lists of corners and order are shared and grow only at
 * their ends, so ranges handed out earlier stay right. Whatever adds to them also sets hasGrown. A
 * closed form gets three views of falling detail, a mesh just the near one.
 */
#include "show/Forms.h"

namespace {

// A profile runs from bottom to top: x is the height from 0 to 1, y the width there, as a share of
// the full one.
struct Look {
  std::vector<Vector2> profile;
  int sides;
};
const Look& LookOf(Form form) {
  // Looked up by the number of the form, so the rows must keep the order of the enum.
  static const Look kLooks[] = {
      {{{0, 1}, {1, 1}}, 4},                                                                                  // Box
      {{{0, 0.8f}, {0.12f, 1}, {0.88f, 1}, {1, 0.8f}}, 4},                                                    // Block
      {{{0, 0.45f}, {0.08f, 0.68f}, {0.55f, 0.85f}, {0.88f, 1}, {1, 0.7f}}, 7},                               // Limb
      {{{0, 0.25f}, {0.12f, 0.65f}, {0.3f, 0.93f}, {0.55f, 1}, {0.8f, 0.8f}, {0.94f, 0.45f}, {1, 0.1f}}, 9},  // Ball
      {{{0, 1}, {1, 0}}, 7},                                                                                  // Cone
      {{{0, 0.8f}, {0.25f, 1}, {0.6f, 0.85f}, {0.9f, 0.5f}, {1, 0.15f}}, 7},                                  // Stone
      {{{0, 0}, {0.45f, 1}, {1, 0}}, 5},                                                                      // Gem
      {{{0, 1}, {1, 1}}, 20},                                                                                 // Disc
  };
  return kLooks[static_cast<size_t>(form)];
}

// From 0 to 1, and the same for the same two numbers, so faces that meet at a corner agree on
// where it is. The sums are unsigned because they are meant to wrap.
float Noise(int a, size_t b) {
  uint32 n = static_cast<uint32>(a) * 374761393 + static_cast<uint32>(b) * 668265263;
  n = (n ^ (n >> 13)) * 1274126177u;
  return static_cast<float>((n ^ (n >> 16)) & 1023) / 1023;
}

}  // namespace

Forms::Views Forms::Of(const Solid::Part& part) {
  const Look& look = LookOf(part.form);
  bool isRough = part.form == Form::Stone;
  // Fewer than three sides count as none given. A count of 0 marks a form that hasn't been built
  // yet.
  if (part.profile.empty() && part.sides < 3) {
    Views& known = plain_[static_cast<size_t>(part.form)];
    return known.near.count ? known : known = Closed(look.profile, look.sides, isRough);
  }
  auto& profile = part.profile.empty() ? look.profile : part.profile;
  int sides = part.sides > 2 ? part.sides : look.sides;
  // The bytes of the profile and the number of sides are the key. A rough form has its sides
  // negated, so 7 and -7 keep a stone apart from a smooth form with the same profile.
  std::string key(reinterpret_cast<const char*>(profile.data()), profile.size() * sizeof(Vector2));
  key += static_cast<char>(isRough ? -sides : sides);
  auto [known, isNew] = other_.try_emplace(key);
  return isNew ? known->second = Closed(profile, sides, isRough) : known->second;
}

Forms::Views Forms::Of(const Mesh& mesh) {
  // Known by name and counts rather than by address, so another copy of the same mesh finds the
  // range again.
  std::string key =
      mesh.name + " " + std::to_string(mesh.vertices.size()) + " " + std::to_string(mesh.triangles.size());
  auto [known, isNew] = meshes_.try_emplace(key);
  if (!isNew) return known->second;
  known->second.near = {static_cast<int>(order.size()), static_cast<int>(mesh.triangles.size())};
  // Indices of a mesh start at 0, those in the shared list don't: behind 100 corners, its 2
  // becomes 102. So this is read before its corners are added.
  auto own = static_cast<uint32>(corners.size());
  for (int32 corner : mesh.triangles) order.push_back(own + static_cast<uint32>(corner));
  for (Vector3 place : mesh.vertices) corners.push_back({place, {}});
  hasGrown = true;
  return known->second;
}

Forms::Views Forms::Closed(const std::vector<Vector2>& profile, int sides, bool isRough) {
  constexpr int kFewSides = 5;
  static const std::vector<Vector2> kSpindle{{0, 0}, {0.5f, 1.2f}, {1, 0}};
  Views views;
  views.near = views.coarse = Turn(profile, sides, isRough);
  if (profile.size() >= 4 || sides > kFewSides) {
    // The coarse view keeps bottom, widest point and top. Of the ball that leaves widths 0.25, 1
    // and 0.1.
    auto widest = std::max_element(profile.begin(), profile.end(), [](Vector2 a, Vector2 b) { return a.y < b.y; });
    std::vector<Vector2> few{profile.front(), *widest, profile.back()};
    // Where the widest point is also the first or last, as in a cone, it would stand there twice
    // and give a band without height.
    few.erase(std::unique(few.begin(), few.end()), few.end());
    views.coarse = Turn(few, std::min(sides, kFewSides), isRough);
  }
  if (!far_.count) far_ = Turn(kSpindle, 4, false);
  views.far = far_;
  return views;
}

// A profile turned about the upright axis. Rough ones are a little out of round.
Forms::Range Forms::Turn(const std::vector<Vector2>& profile, int sides, bool isRough) {
  const size_t first = order.size();
  size_t own = corners.size(), last = profile.size() - 1;
  // Four sides have their corners at 45 degrees, where a radius of 0.7071 reaches 0.5 both ways
  // and so fills the unit cube.
  float half = sides == 4 ? 0.70710678f : 0.5f;
  auto at = [&](size_t ring, int side) {
    // The last side ends exactly on the first corner, noise included; otherwise the seam would
    // gape.
    side %= sides;
    float angle = (static_cast<float>(side) + (sides == 4 ? 0.5f : 0)) / static_cast<float>(sides) * 2 * Maths::kPi;
    float wide = profile[ring].y * half, up = 0;
    if (isRough) {
      // Between 0.75 and 1.05 of the width. The last ring isn't lifted, so the top stays level.
      wide *= 0.75f + 0.3f * Noise(side, ring);
      if (ring != last) up = 0.1f * Noise(side + 7, ring);
    }
    return Vector3{std::sin(angle) * wide, profile[ring].x - 0.5f + up, std::cos(angle) * wide};
  };
  auto corner = [&](Vector3 place, auto fits) {
    // Searched from the first corner of this form on, so none is shared with another.
    size_t i = own;
    while (i < corners.size() && !(corners[i].place == place && fits(corners[i].slope))) i++;
    if (i == corners.size()) corners.push_back({place, {}});
    order.push_back(static_cast<uint32>(i));
    return i;
  };
  auto triangle = [&](Vector3 a, Vector3 b, Vector3 c) {
    const Vector3 slope = Vector3::Cross(b - a, c - a).Normalized();
    for (Vector3 place : {a, b}) corner(place, [](Vector3) { return true; });
    // A face's slope is kept in its last corner. That one must be unused so far or have the same
    // slope, or else another face would lose its own; the first two may be any corner at their
    // place.
    corners[corner(c, [&](Vector3 other) { return other == Vector3() || other == slope; })].slope = slope;
  };
  for (int side = 0; side < sides; side++) {
    for (size_t ring = 0; ring < last; ring++) {
      Vector3 a = at(ring, side), b = at(ring, side + 1), c = at(ring + 1, side), d = at(ring + 1, side + 1);
      // A ring of width 0 is a single point, and a triangle with two corners on it would have no
      // area.
      if (profile[ring].y > 0) triangle(a, b, d);
      if (profile[ring + 1].y > 0) triangle(a, d, c);
    }
    // Wide ends are closed by a fan about the middle. The lower one goes round the other way, so
    // that it faces down.
    if (profile[0].y > 0) triangle({0, profile[0].x - 0.5f, 0}, at(0, side + 1), at(0, side));
    if (profile[last].y > 0) triangle({0, profile[last].x - 0.5f, 0}, at(last, side), at(last, side + 1));
  }
  hasGrown = true;
  return {static_cast<int>(first), static_cast<int>(order.size() - first)};
}
