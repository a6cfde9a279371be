/*
 * Paints a backdrop of sky, sea and dark ridges out of plain quads, which join the painter's other
 * corners. DrawCoast first narrows the clip to the page, then lays two gradients that meet at the
 * horizon, and then the ridges in their listed order, so later ones cover earlier ones. Their
 * points are measured in page heights, so the shapes keep their proportions on a page of any
 * width.
 */
#include <vector>

#include "show/WidgetPainter.h"

namespace {

// From the middle to both sides and up from the horizon, in heights of the page.
struct Ridge {
  bool isNear;  // it goes down to the lower edge
  Color color;
  std::vector<Vector2> line;
};
constexpr Color kSky{0.08f, 0.17f, 0.3f, 1}, kDusk{0.52f, 0.35f, 0.3f, 1}, kSea{0.24f, 0.33f, 0.4f, 1},
    kDeep{0.08f, 0.15f, 0.22f, 1}, kFar{0.34f, 0.31f, 0.39f, 1}, kHead{0.18f, 0.21f, 0.31f, 1},
    kShore{0.07f, 0.11f, 0.17f, 1};
// Neighbouring points span one quad, so each line runs from left to right. The broad ones reach 2
// heights to each side, enough for a page four times as wide as high.
const std::vector<Ridge>& Ridges() {
  static const std::vector<Ridge> kRidges = {
      {false,
       kFar,
       {{-2, 0.06f},
        {-1.5f, 0.13f},
        {-1.2f, 0.05f},
        {-0.72f, 0.19f},
        {-0.6f, 0.17f},
        {-0.42f, 0.06f},
        {-0.2f, 0},
        {0.12f, 0},
        {0.24f, 0.05f},
        {0.36f, 0.04f},
        {0.5f, 0.12f},
        {0.62f, 0.1f},
        {0.8f, 0.22f},
        {0.9f, 0.21f},
        {1.1f, 0.08f},
        {1.5f, 0.15f},
        {2, 0.04f}}},
      {false, kHead, {{-2, 0.2f}, {-1.3f, 0.26f}, {-0.86f, 0.2f}, {-0.74f, 0.09f}, {-0.56f, 0.05f}, {-0.42f, 0}}},
      {false, kHead, {{0.52f, 0}, {0.66f, 0.04f}, {0.78f, 0.05f}, {0.92f, 0.16f}, {1.2f, 0.2f}, {2, 0.3f}}},
      {false, kHead, {{-0.74f, 0}, {-0.73f, 0.32f}, {-0.69f, 0.32f}, {-0.68f, 0}}},  // the lighthouse
      {false, kHead, {{-0.74f, 0.32f}, {-0.71f, 0.37f}, {-0.68f, 0.32f}}},
      {true,
       kShore,
       {{-2, -0.1f},
        {-0.9f, -0.17f},
        {-0.5f, -0.25f},
        {-0.1f, -0.29f},
        {0.4f, -0.27f},
        {0.8f, -0.18f},
        {1.1f, -0.14f},
        {2, -0.05f}}}};
  return kRidges;
}

}  // namespace

// What lies behind all pages: the coast at dusk.
void WidgetPainter::DrawCoast(Item item, Rect rect, Color color) {
  constexpr float kHorizon = 0.42f;
  // The item is a copy, so the narrower clip holds for the coast alone. It cuts off the ridges
  // where they run past the page's sides.
  const Vector2 low = item.plane({rect.x, rect.y}), high = item.plane({rect.x + rect.width, rect.y + rect.height});
  const Vector2 from{std::max(item.clip.x, low.x), std::max(item.clip.y, low.y)};
  item.clip = {from.x, from.y, std::min(item.clip.x + item.clip.width, high.x) - from.x,
               std::min(item.clip.y + item.clip.height, high.y) - from.y};
  Corner corner{};
  corner.kind = Plain;
  auto dyed = [&](Color c) { return Color{c.r * color.r, c.g * color.g, c.b * color.b, 1}; };
  auto fill = [&](Vector2 left, Vector2 right, float foot, Color top, Color bottom) {
    Quad(item, item.plane({left.x, foot}), item.plane({right.x, foot}), item.plane(right), item.plane(left), corner,
         dyed(top), dyed(bottom));
  };
  const float horizon = rect.y + rect.height * kHorizon, right = rect.x + rect.width, top = rect.y + rect.height;
  fill({rect.x, top}, {right, top}, horizon, kSky, kDusk);
  fill({rect.x, horizon}, {right, horizon}, rect.y, kSea, kDeep);
  // On a page 1000 high from 0 the horizon is at 420, and {0.5, 0.12} lands 500 right of the
  // middle at 540.
  auto at = [&](Vector2 p) { return Vector2{rect.Center().x + p.x * rect.height, horizon + p.y * rect.height}; };
  for (auto& ridge : Ridges())
    for (size_t i = 1; i < ridge.line.size(); i++)
      fill(at(ridge.line[i - 1]), at(ridge.line[i]), ridge.isNear ? rect.y : horizon, ridge.color, ridge.color);
}
