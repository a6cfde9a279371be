#include "show/Sweeps.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"

// A blade turns, so what lies between two frames is round.
static Vector3 Between(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float t) {
  const Vector3 bent = (from * 2 + (to - before) * t + (before * 2 - from * 5 + to * 4 - after) * (t * t) +
                        (from * 3 - before - to * 3 + after) * (t * t * t)) *
                       0.5f;
  return bent.Normalized() * Maths::Lerp(from.Length(), to.Length(), t);
}

// Who moves the arm. The animator of a hero's model rests.
static Handle<Animator> MoverOf(const BladeSweep& blade) {
  for (auto above = blade.object->Parent(); above; above = above->Parent())
    if (auto animator = above->Get<Animator>(); animator && animator->Enabled()) return animator;
  return nullptr;
}

std::vector<Sweeps::Edge> Sweeps::Follow(const BladeSweep& blade, Vector3 tip, double now) {
  Trace& trace = traces_[&blade];
  if (!trace.blade) trace = {&blade, now, Time::unscaledTime, {}};
  auto& moments = trace.moments;
  constexpr double kAppears = 0.15;  // s in which somebody new is put in his place, and takes his weapon as he stands
  if (now < trace.since + kAppears) moments.clear();
  const Vector3 hilt = blade.object->Parent()->Position();
  const float length = (tip - hilt).Length();
  if (!moments.empty() && std::abs(moments.back().blade.Length() - length) > 0.05f * length) moments.clear();  // scaled
  // Nobody's hand is so fast: he has been put elsewhere. In slow motion a hero goes on in real time.
  constexpr double kPut = 60;  // m/s
  const double elapsed = Time::unscaledTime - std::exchange(trace.seen, Time::unscaledTime);
  if (!moments.empty() && (hilt - moments.back().hilt).Length() > kPut * elapsed) moments.clear();
  if (!moments.empty() && moments.back().time >= now) moments.pop_back();
  const auto body = MoverOf(blade);
  const bool isCarried = body && (body->IsInTransition() ? body->Next() : body->Current()).loop;  // blows come once
  moments.push_back({now, hilt, tip - hilt, body ? body->object->Rotation() : Quaternion::identity, isCarried});
  const double oldest = now - static_cast<double>(blade.time);
  while (moments.size() > 2 && moments[1].time < oldest) moments.erase(moments.begin());

  constexpr float kSlow = 5, kFast = 13;  // m/s of the tip round the hilt
  constexpr float kInner = 0.4f;          // of the blade
  constexpr int32 kParts = 5;
  std::vector<Edge> edges;
  for (size_t i = 1; i < moments.size(); i++) {
    const Moment &from = moments[i - 1], &to = moments[i];
    const Vector3 before = i > 1 ? moments[i - 2].blade : from.blade,
                  after = i + 1 < moments.size() ? moments[i + 1].blade : to.blade;
    const Vector3 carried = to.stance * (from.stance.Inverse() * from.blade);  // where a mere turn would have it
    const float speed = (to.blade - carried).Length() / static_cast<float>(to.time - from.time);
    const float strength = to.isCarried ? 0 : Maths::Clamp01((speed - kSlow) / (kFast - kSlow));
    for (int32 part = i > 1 ? 1 : 0; part <= kParts; part++) {
      const float t = static_cast<float>(part) / kParts;
      const double then = from.time + (to.time - from.time) * static_cast<double>(t);
      const float light = Maths::Clamp01(1 - static_cast<float>(now - then) / blade.time);
      const Vector3 foot = Vector3::Lerp(from.hilt, to.hilt, t),
                    along = Between(before, from.blade, to.blade, after, t);
      edges.push_back({foot + along * kInner, foot + along, light * strength});
    }
  }
  float whole = 0, passed = 0;
  for (auto& edge : edges) whole += edge.light;
  if (whole == 0) return {};
  for (auto& edge : edges) {  // like a comet's tail
    passed += edge.light;
    const float share = passed / whole;
    edge.inner = Vector3::Lerp(edge.outer, edge.inner, share);
    edge.light *= share;
  }
  return edges;
}

void Sweeps::Forget() {
  std::erase_if(traces_, [](auto& entry) { return !entry.second.blade; });
}
