/*
 * Builds a small particle effect as raw bytes and lets a PSPlayer turn it into live objects. Bytes
 * appends values as they lie in memory, Effect strings them together in the order the reader takes
 * them, and the test looks up telling values in the ParticleSystem and its renderer. It then
 * switches the object off and on to see the same particles come back, and at last cuts the data
 * short.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstring>

#include "engine/bundles/AssetBundle.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "fx/particles/PSPlayer.h"
#include "tests/StarterContent.h"

namespace {

// Writes what the reader takes apart.
class Bytes {
 public:
  // The argument's type sets the width: Put(1) and Put(1.0f) write four bytes, Put(false) writes
  // one. A literal of another type shifts everything behind it.
  template <class T>
  Bytes& Put(T value) {
    text.append(reinterpret_cast<const char*>(&value), sizeof value);
    return *this;
  }
  Bytes& Floats(std::initializer_list<float> values) {
    for (float value : values) Put(value);
    return *this;
  }
  // A reader that took the wrong field would show 77 or 0 where the test expects, for instance, a
  // speed of 6.
  Bytes& Curve(float constant) {  // the one that counts stands last
    return Put(0).Put(1.0f).Put(false).Put(false).Put(77.0f).Put(0.0f).Put(constant).Put(false);
  }
  // The colour that counts follows two colours of zeros, so a reader that is one colour off yields
  // zeros.
  Bytes& Gradient(Color color) {
    Put(0).Put(false).Put(false).Floats({0, 0, 0, 0}).Floats({0, 0, 0, 0});
    return Floats({color.r, color.g, color.b, color.a}).Put(false);
  }
  std::string text;
};

std::string Effect() {
  Bytes b;
  b.Put(2).Put(1).Put(1).Put(false);                         // two nodes, one of them borrowed: the second
  b.Put(-1).Put(false).Put(0).Put(true);                     // parents
  b.Floats({9, 9, 9}).Floats({2, 2, 2}).Floats({0, 90, 0});  // the first stays where the player is
  b.Floats({0, 1, 0}).Floats({1, 1, 1}).Floats({0, 0, 0});
  b.Put(true).Put(false).Put(42u);
  b.Put(3.5f).Put(true).Put(1.0f).Curve(0).Put(1.0f).Put(0.0f).Gradient({1, 0.5f, 0, 1}).Curve(0).Put(1.0f).Put(1);
  b.Curve(0).Put(false).Put(1).Put(12).Put(0).Put(0).Put(0).Put(0).Put(1.0f).Put(1.0f).Curve(0).Put(1.0f);
  // Of these curves, 10000 is the lifetime, which has to be read as infinite, and 6 is the speed.
  b.Put(true).Put(false).Curve(0).Put(1.0f).Curve(10000).Put(1.0f).Curve(6).Put(1.0f).Put(false);
  for (int i = 0; i < 4; i++) b.Curve(2).Put(1.0f);  // sizes
  b.Put(false).Curve(0).Floats({0, 1});
  for (int part = 0; part < 4; part++) b.Put(false);  // shape to trails
  b.Put(false).Curve(1);                              // noise is always whole
  for (int i = 0; i < 4; i++) b.Put(1.0f).Curve(0);
  b.Put(false).Put(1.0f).Curve(0).Put(2).Put(2.0f).Put(0.5f).Put(1).Put(true).Put(0.75f);
  for (int i = 0; i < 4; i++) b.Put(1.0f).Curve(1);
  b.Put(false).Curve(0).Curve(0);
  for (int part = 0; part < 16; part++) b.Put(false);  // lights to velocity over lifetime
  b.Put(true).Put(1).Floats({1}).Put(0).Floats({0, 0, 0.5f}).Put(0).Floats({0, 0, 0}).Put(true).Floats({0, 0, 0});
  // The 3 comes back as the renderer's length scale and the 4 as its sorting order.
  b.Put(0).Put(true).Floats({0, 0, 3}).Put(false).Put(0).Put(0.0f).Put(1).Put(0).Put(4).Put(0).Put(0).Put(false);
  b.Put(0).Put(-1).Put(-1).Put(-1);  // materials, mesh, anchor
  return b.text;
}

using StoredEffects = StarterContent;

TEST_F(StoredEffects, AreBuiltWhenSwitchedOnAndGiveTheirParticlesBack) {
  auto* file = new TextAsset;
  file->text = Effect();
  auto effect = SceneObject::Create("effect");
  // Switched off while it is put together, so that the player has its lists and its data when it
  // is switched on.
  effect->SetActive(false);
  auto player = effect->Add<PSPlayer>();
  player->refObj.indexLst = {0};
  player->refObj.compLst = {effect};
  auto* glow = new Material;
  player->refRes.matLst = {glow};
  player->refData = file;

  effect->SetActive(true);
  auto particles = effect->GetBelow<ParticleSystem>();
  ASSERT_TRUE(particles);
  EXPECT_TRUE(particles->IsPlaying());
  // The file says (9, 9, 9) for this node, but the object that is already there keeps its own
  // place.
  EXPECT_EQ(effect->Position(), Vector3::zero);
  EXPECT_EQ(particles->object->localPosition, Vector3::up);
  EXPECT_EQ(particles->randomSeed, 42u);
  EXPECT_EQ(particles->main.duration, 3.5f);
  EXPECT_EQ(particles->main.startSpeed.constantMax, 6);
  EXPECT_EQ(particles->main.startColor.colorMax, (Color{1, 0.5f, 0, 1}));
  EXPECT_TRUE(std::isinf(particles->main.startLifetime.constantMax));
  EXPECT_EQ(particles->noise.frequency, 0.75f);
  auto renderer = particles->Get<ParticleSystemRenderer>();
  EXPECT_EQ(renderer->lengthScale, 3);
  EXPECT_EQ(renderer->sortingOrder, 4);
  EXPECT_TRUE(renderer->SharedMaterial().Get() == glow);

  effect->SetActive(false);
  EXPECT_EQ(effect->ChildCount(), 0u);
  effect->SetActive(true);
  EXPECT_TRUE(effect->GetBelow<ParticleSystem>() == particles);

  // The last value is an int of four bytes, so one byte of it is left. The player holds the same
  // asset and meets the shortened text when it is next switched on.
  file->text.resize(file->text.size() - 3);
  Console::Recording log;
  effect->SetActive(false);
  effect->SetActive(true);
  EXPECT_TRUE(log.Has("ends too early"));
}

}  // namespace
