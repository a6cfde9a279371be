/*
 * Moves the particles of effects on the processor and hands them out as plain lists; nothing is
 * drawn here. Follow keeps a cloud for each system and cuts the time since its last call into
 * short steps. Step moves and ages the sparks, removes those whose life is over, counts how many
 * are due and lets Emit make them. Size and colour over a life are worked out on demand from a
 * spark's age and luck. A cloud stays in clouds_ from call to call until Forget drops it.
 */
#include "show/Sparks.h"

#include "show/ScenePainter.h"

#include <random>

namespace {

std::minstd_rand source;  // of its own: looking on must not change what the game draws
// Above 0 and up to 1 inclusive, as this generator never returns 0. Whoever makes an index of it
// has to keep the 1 out.
float Chance() { return static_cast<float>(source()) / static_cast<float>(std::minstd_rand::max()); }
float Between(float low, float high) { return low + (high - low) * Chance(); }

// Luck picks the point between two bounds. In flight it is the spark's own, fixed at birth, so its
// values follow one smooth path instead of jumping at each step.
float At(const MinMaxCurve& curve, float time, float luck) {
  switch (curve.mode) {
    case 1: return curve.multiplier * curve.curveMax.Evaluate(time);
    case 2: return curve.multiplier * Maths::Lerp(curve.curveMin.Evaluate(time), curve.curveMax.Evaluate(time), luck);
    case 3: return Maths::Lerp(curve.constantMin, curve.constantMax, luck);
    default: return curve.constantMax;
  }
}

// A missing gradient counts as white, which leaves a multiplied colour as it is. Mode 4 reads the
// gradient at luck, not at time: one random colour of it.
Color At(const MinMaxGradient& gradient, float time, float luck) {
  auto of = [&](const std::optional<Gradient>& one) { return one ? one->Evaluate(time) : Color::white; };
  switch (gradient.mode) {
    case 1: return of(gradient.gradientMax);
    case 2: return Color::Lerp(gradient.colorMin, gradient.colorMax, luck);
    case 3: return Color::Lerp(of(gradient.gradientMin), of(gradient.gradientMax), luck);
    case 4: return gradient.gradientMax ? gradient.gradientMax->Evaluate(luck) : gradient.colorMax;
    default: return gradient.colorMax;
  }
}

// An even spread over the unit sphere: height is drawn evenly and the circle there follows from
// it, 0.6 up giving a width of 0.8.
Vector3 Anywhere() {
  float up = Between(-1, 1), angle = Between(0, 2 * Maths::kPi), wide = std::sqrt(1 - up * up);
  return {wide * std::cos(angle), up, wide * std::sin(angle)};
}

// Where a spark begins and which way it flies, in the space of its system.
std::pair<Vector3, Vector3> BeginOf(const Particles::Shape& shape) {
  if (!shape.enabled) return {{}, Vector3::forward};
  Vector3 place, way = Vector3::forward;
  float angle = Between(0, shape.arc) * Maths::kRadians;
  Vector3 round{std::cos(angle), std::sin(angle), 0};
  // The root spreads sparks evenly over a disc; without it they would crowd in the middle. Radius
  // 2 and thickness 0.75 draw from 0.25 to 1, so far lies between 1 and 2.
  float far = shape.radius * std::sqrt(Between(1 - shape.radiusThickness, 1));
  switch (shape.shapeType) {
    case 0:
    case 1:
    case 2:
    case 3:
      way = Anywhere();
      if (shape.shapeType >= 2) way.z = std::abs(way.z);
      place = way * far;
      break;
    case 4:
    case 7:
    case 8:
    case 9: {
      // Sparks at the rim lean out by the full angle, those nearer the axis by less. With radius 0
      // there is no rim, and the full angle holds.
      float open = std::tan(shape.angle * Maths::kRadians) * (shape.radius > 0 ? far / shape.radius : 1);
      place = round * far;
      way = (Vector3::forward + round * open).Normalized();
      if (shape.shapeType >= 8) place += way * Between(0, shape.length);
      break;
    }
    case 5:
    case 15:
    case 16: place = {Between(-0.5f, 0.5f), Between(-0.5f, 0.5f), Between(-0.5f, 0.5f)}; break;
    case 10:
    case 11:
      place = round * far;
      way = round;
      break;
    case 12: place = {Between(-shape.radius, shape.radius), 0, 0}, way = Vector3::up; break;
    case 18: place = {Between(-0.5f, 0.5f), Between(-0.5f, 0.5f), 0}; break;
    default: break;
  }
  if (shape.randomDirectionAmount > 0) way = Vector3::Lerp(way, Anywhere(), shape.randomDirectionAmount).Normalized();
  Quaternion turn = Quaternion::Euler(shape.rotation);
  return {shape.position + turn * Vector3::Scale(place, shape.scale), turn * way};
}

// On a skin without a mesh: at any of the solids that the figure is built of.
std::optional<Vector3> OnBody(const Particles::Shape& shape) {
  constexpr int32 kSkin = 14;
  if (!shape.enabled || shape.shapeType != kSkin || !shape.skinnedMeshRenderer) return std::nullopt;
  const auto solids = shape.skinnedMeshRenderer->object->Parent()->GetAllBelow<Solid>();
  if (solids.empty()) return std::nullopt;
  // The factor keeps a Chance of 1 inside the list: with 4 solids 3.996 becomes index 3.
  const auto& solid = *solids[static_cast<size_t>(Chance() * 0.999f * static_cast<float>(solids.size()))];
  if (solid.parts.empty()) return solid.object->Position();
  const auto& part = solid.parts.front();
  const Vector3 way = Anywhere();  // out to a side of the part: what begins within it is never seen
  const float most = std::max({std::abs(way.x), std::abs(way.y), std::abs(way.z)});
  // Dividing by the largest component puts the point on a box, at 0.55 of the size where the side
  // is at 0.5: for a size of 2, 1.1 from the centre instead of 1.
  return solid.object->TransformPoint(part.center + Vector3::Scale(way, part.size) * (0.55f / most));
}

}  // namespace

Color Sparks::Spark::ColorNow(const ParticleSystem& system) const {
  if (!system.colorOverLifetime.enabled) return color;
  Color now = At(system.colorOverLifetime.color, age / life, luck);
  return {color.r * now.r, color.g * now.g, color.b * now.b, color.a * now.a};
}
float Sparks::Spark::SizeNow(const ParticleSystem& system) const {
  return system.sizeOverLifetime.enabled ? size * At(system.sizeOverLifetime.size, age / life, luck) : size;
}

void Sparks::Emit(Cloud& cloud, const Matrix4x4& place, int count) {
  auto& main = cloud.system->main;
  float share = main.duration > 0 ? Maths::Repeat(cloud.time, main.duration) / main.duration : 0;
  bool isInWorld = main.simulationSpace == 1;
  for (int i = 0; i < count && std::ssize(cloud.sparks) < main.maxParticles; i++) {
    Spark spark;
    spark.luck = Chance();
    auto [from, way] = BeginOf(cloud.system->shape);
    if (auto body = OnBody(cloud.system->shape))
      spark.place = isInWorld ? *body : place.Inverse().MultiplyPoint(*body);
    else
      spark.place = isInWorld ? place.MultiplyPoint(from) : from;
    float speed = At(main.startSpeed, share, Chance());
    // Normalized, so that the scale of the place doesn't change the speed of sparks in the world.
    spark.speed = (isInWorld ? place.MultiplyVector(way).Normalized() : way) * speed;
    // Never 0, because ages are divided by it.
    spark.life = std::max(At(main.startLifetime, share, Chance()), 0.01f);
    spark.size = At(main.startSize, share, Chance());
    spark.turn = At(main.startRotation, share, Chance());
    auto& spin = cloud.system->rotationOverLifetime;
    if (spin.enabled) spark.spin = At(spin.z, share, Chance());
    spark.color = At(main.startColor, share, Chance());
    cloud.sparks.push_back(spark);
  }
}

void Sparks::Step(Cloud& cloud, const Matrix4x4& place, float seconds) {
  const ParticleSystem& system = *cloud.system;
  bool isInWorld = system.main.simulationSpace == 1;
  float gravity = -9.81f * At(system.main.gravityModifier, 0, 0.5f);
  Vector3 down = Vector3::up * gravity;
  // Sparks kept in the space of their system need gravity turned into it, or they would fall along
  // the tilted axes of the effect.
  if (!isInWorld && gravity != 0) down = place.Inverse().MultiplyVector(down);
  auto& wind = system.velocityOverLifetime;
  auto& force = system.forceOverLifetime;
  auto& limit = system.limitVelocityOverLifetime;
  for (Spark& spark : cloud.sparks) {
    float share = spark.age / spark.life;
    spark.age += seconds;
    spark.speed += down * seconds;
    if (force.enabled)
      spark.speed +=
          Vector3(At(force.x, share, spark.luck), At(force.y, share, spark.luck), At(force.z, share, spark.luck)) *
          seconds;
    if (limit.enabled) {
      float most = At(limit.limit, share, spark.luck), speed = spark.speed.Length();
      if (speed > most && speed > 0)
        spark.speed *= 1 + (most / speed - 1) * std::min(limit.dampen * seconds * 30, 1.0f);
    }
    // Wind and noise go into this copy, so they shift the place for one step and don't pile up in
    // the speed.
    Vector3 way = spark.speed;
    if (wind.enabled)
      way += Vector3(At(wind.x, share, spark.luck), At(wind.y, share, spark.luck), At(wind.z, share, spark.luck));
    if (system.noise.enabled) {
      float t = spark.age * 3 + spark.luck * 40, strength = At(system.noise.strength, share, spark.luck);
      way += Vector3(std::sin(t), std::sin(t * 1.3f + 2), std::cos(t * 0.9f)) * strength;
    }
    spark.place += way * seconds;
    spark.turn += spark.spin * seconds;
  }
  // Before the return below, so that the sparks of a stopped system still fly on and die out.
  std::erase_if(cloud.sparks, [](auto& spark) { return spark.age >= spark.life; });

  if (!system.IsPlaying() || !system.emission.enabled) return;
  float from = cloud.time, delay = At(system.main.startDelay, 0, 0.5f);
  cloud.time += seconds;
  if (!system.main.loop && from > system.main.duration + delay) return;
  if (cloud.time < delay) return;
  Vector3 origin{place.m[0][3], place.m[1][3], place.m[2][3]};
  float way = (origin - cloud.origin).Length();
  cloud.origin = origin;
  cloud.owed += ScenePainter::detail.sparks * (At(system.emission.rateOverTime, 0, 0.5f) * seconds +
                                               At(system.emission.rateOverDistance, 0, 0.5f) * way);
  // Whole sparks are made and the fraction stays owed: 10 a second at 1/30 s is a third per step,
  // so about one every third step.
  int count = ToInt(std::floor(cloud.owed));
  cloud.owed -= static_cast<float>(count);
  float round = system.main.loop && system.main.duration > 0 ? system.main.duration : 1e9f;
  for (auto& burst : system.emission.bursts)
    for (int32 cycle = 0; cycle < std::max(burst.cycleCount, 1); cycle++) {
      float at = burst.time + static_cast<float>(cycle) * burst.repeatInterval;
      float begin = Maths::Repeat(from - delay, round), end = begin + seconds;
      if (from <= delay) begin = 0;
      // The second test catches a step across the end of a loop: with a round of 2 and a step from
      // 1.98 to 2.01, a burst at 0 counts as 2.
      if ((at >= begin && at < end) || (at + round >= begin && at + round < end))
        if (Chance() <= burst.probability) count += ToInt(At(burst.count, 0, Chance()));
    }
  Emit(cloud, place, count);
}

const std::vector<Sparks::Spark>& Sparks::Follow(const ParticleSystem& system, const Matrix4x4& place, double now) {
  Cloud& cloud = clouds_[&system];
  if (!cloud.system || cloud.appearance != system.Appearances())  // an effect's object is used again and again
    cloud = {{}, &system, now, 0, 0, {place.m[0][3], place.m[1][3], place.m[2][3]}, system.Appearances(), false};
  // Starting or stopping sets the clock back, so that bursts come again the next time it plays.
  if (system.IsPlaying() != std::exchange(cloud.wasPlaying, system.IsPlaying())) cloud.time = cloud.owed = 0;
  constexpr double kStep = 1.0 / 30, kMost = 0.5;
  // After a long pause at most half a second is made up for; the rest is dropped.
  double passed = std::min(now - cloud.last, kMost);
  cloud.last = now;
  if (passed <= 0 && cloud.sparks.empty()) Step(cloud, place, 0.001f);  // bursts are seen at once
  for (double done = 0; done < passed; done += kStep)
    Step(cloud, place, static_cast<float>(std::min(kStep, passed - done)) * system.main.simulationSpeed);
  return cloud.sparks;
}

void Sparks::Forget(double before) {
  // Clouds not followed since the given time go with their sparks; the time must be on the same
  // clock as Follow's now.
  std::erase_if(clouds_, [&](auto& entry) { return !entry.second.system || entry.second.last < before; });
}
