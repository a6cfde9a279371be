#include "engine/physics/CharacterController.h"

#include "engine/physics/PhysicsWorld.h"

namespace {

constexpr float kStep = 0.3f;       // edges lower than this don't stop a level move
constexpr float kGentle = 0.7071f;  // nor do slopes up to 45 degrees
constexpr float kStopsAll = 2;      // no normal points up by more
constexpr float kNearGround = 0.15f;
constexpr float kNudge = 1e-4f;    // who goes no further only wants to notice what he touches
constexpr float kSlimmer = 0.65f;  // so much is he who slips through: even two others who touch leave him a way
constexpr float kPatience = 2;     // so far he pushes in vain, until others who leave no way don't stop him any more
constexpr float kBeyond = 2.3f;    // a wall nearer than this leaves no room behind others
constexpr float kStuck = 10;  // who has pushed so far in vain gets through even there: his way may lead round a corner

std::vector<Collider*> obstacles;

bool IsOther(const Collider* obstacle) { return dynamic_cast<const CharacterController*>(obstacle) != nullptr; }

}  // namespace

bool CharacterController::Move(Vector3 motion) {
  if (!IsActiveAndEnabled() || !IsUsable(motion) || WorldShape().kind == Shape::Nothing) return false;
  hasMoved_ = true;
  Shape body = WorldShape();
  const float length = motion.Length();
  Vector3 start = body.top, reach = Vector3::one * (length + 0.01f);
  PhysicsWorld::FindObstacles(*this, body.low - reach, body.high + reach, obstacles, length > kNudge);

  bool isStopped = motion.y != 0 && Slide(body, {0, motion.y, 0}, kStopsAll) != Way::Free;
  body.bottom.y = std::min(body.bottom.y + kStep, body.top.y);
  const Shape before = body;
  const Vector3 flat = motion.Flat();
  auto getsOn = [&](float part) { return Vector3::Dot(body.top - before.top, flat) > part * flat.SqrLength(); };
  const Way way = Slide(body, flat, kGentle);
  const bool isHeld = way == Way::Hemmed && slips && length > kNudge && !getsOn(0.5f);
  if (isHeld) held_ += length;
  if (isHeld && (held_ > kStuck || HasRoomBeyond(before, flat.Normalized()))) {
    body = before;
    Slide(body, flat, kGentle, held_ < kPatience ? kSlimmer : INFINITY);
    if (held_ < kPatience && getsOn(0.1f)) held_ = 0;  // else nobody stops him until he is out
  } else if (getsOn(0.1f)) {
    held_ = 0;
  }
  isStopped |= way != Way::Free;
  // Who is nudged in every frame, as fighters are, would slide away: 3.6 m an hour.
  if (body.top != start && length > kNudge) object->SetPosition(object->Position() + (body.top - start));
  return isStopped;
}

// Between a wall and those who stand at it he would only get into their bodies.
bool CharacterController::HasRoomBeyond(const Shape& body, Vector3 way) const {
  const Vector3 reach = Vector3::one * kBeyond;
  PhysicsWorld::FindObstacles(*this, body.low - reach, body.high + reach, obstacles);
  Geometry::Meeting meeting{kBeyond, {}};
  return std::ranges::none_of(obstacles, [&](const Collider* obstacle) {
    return !IsOther(obstacle) && Geometry::Cast(obstacle->shape_, body.top, way, meeting);
  });
}

// Goes as far as it can, then along what has stopped it, until the way is used up, leads back or ends in a corner.
CharacterController::Way CharacterController::Slide(Shape& body, Vector3 motion, float gentle, float slimmer) {
  const Vector3 ahead = motion.Normalized();
  Vector3 walls[4];
  Way way = Way::Free;
  bool hasMetOthers = false;
  const Collider* first = nullptr;
  for (int turn = 0; turn < 4; turn++) {
    float length = motion.Length();
    if (!(length > 0)) return way;
    Vector3 direction = motion / length;
    Geometry::Meeting meeting{length, {}};
    Collider* wall = nullptr;
    for (Collider* obstacle : obstacles) {
      const bool isSlim = slimmer > 0 && IsOther(obstacle);
      const float radius = std::exchange(body.radius, isSlim ? body.radius - slimmer : body.radius);
      const bool isInside = isSlim && Geometry::Overlap(obstacle->shape_, body);  // he gets out, wherever he goes
      if (!isInside && Geometry::Sweep(obstacle->shape_, body, direction, gentle, meeting)) wall = obstacle;
      body.radius = radius;
    }
    body.bottom += direction * meeting.distance;
    body.top += direction * meeting.distance;
    if (!wall) return way;

    PhysicsWorld::NoteBump(*this, *wall);
    if (direction.y != 0) return Way::Slid;
    hasMetOthers |= IsOther(wall);
    if (!first) first = wall;
    // Whoever runs straight into one alone meets him twice, too.
    const bool isCorner = wall != first || (turn > 0 && std::ranges::count_if(obstacles, IsOther) > 2);
    way = isCorner && hasMetOthers ? Way::Hemmed : Way::Slid;
    walls[turn] = meeting.normal.Flat().Normalized();
    motion = direction * (length - meeting.distance);
    motion -= walls[turn] * Vector3::Dot(motion, walls[turn]);
    if (Vector3::Dot(motion, ahead) < -1e-5f * length) return way;  // else he trembles between two things
    for (int i = 0; i < turn; i++)
      if (Vector3::Dot(motion, walls[i]) < -1e-5f * length) return way;
  }
  return way;
}

void CharacterController::TakeLeave() { PhysicsWorld::TakeLeave(*this); }

bool CharacterController::IsGrounded() const {
  const Shape& body = WorldShape();
  if (!owner_ || body.kind == Shape::Nothing) return false;
  Vector3 start = body.bottom;
  start.y += kStep - body.radius;
  Geometry::Meeting meeting{kStep + kNearGround, {}};
  PhysicsWorld::FindObstacles(*this, body.low - Vector3::up * kNearGround, body.high, obstacles);
  for (Collider* obstacle : obstacles)
    if (Geometry::Cast(obstacle->shape_, start, Vector3::down, meeting)) return true;
  return false;
}
