#include "engine/audio/Mixer.h"

#include <gtest/gtest.h>

#include "engine/audio/AudioEmitter.h"
#include "engine/audio/Synth.h"
#include "engine/audio/Voice.h"
#include "engine/scene/World.h"

namespace {

class MixerTest : public testing::Test {
 protected:
  static constexpr const char *kCalm = "event:/music/calm", *kFight = "event:/music/fight";

  MixerTest() {
    for (auto& [path, loudness] : {std::pair("hit", 0.9f), {kCalm, 0.2f}, {kFight, 0.5f}})
      sounds_[path] = std::make_shared<std::vector<float>>(Synth::kRate, loudness);
    AudioEvents::Add({.path = "hit", .length = 1000});
    AudioEvents::Add({.path = kCalm, .length = 1000, .loop = true, .levels = {{3.5f, kFight}}});
    AudioEvents::Add({.path = kFight, .length = 1000, .loop = true, .levels = {{11, ""}, {12, kFight}}});
  }

  // The last sample of so many seconds.
  Vector2 Hear(float seconds) {
    std::vector<float> samples(2 * Synth::kRate / 10);
    for (float time = 0; time < seconds; time += 0.1f) {
      World::Advance(0.1f);
      mixer.Follow();
      mixer.Mix(samples.data(), Synth::kRate / 10);
      loudest = std::max(loudest, *std::ranges::max_element(samples));
    }
    return {samples.end()[-2], samples.end()[-1]};
  }
  static Handle<AudioEvent> Play(const char* path) {
    auto event = AudioEvents::Create(path);
    event->volume = 1;
    event->Start();
    return event;
  }

  std::map<std::string, Mixer::Samples> sounds_;
  Mixer mixer{[this](auto& event) { return sounds_[event]; }};
  float loudest = 0;
};

TEST_F(MixerTest, SoundsComeFromTheirPlaceAndGo) {
  auto bell = SceneObject::Create("bell");
  bell->SetPosition({30, 0, 0});
  auto emitter = bell->Add<AudioEmitter>();
  emitter->SetEvent("hit");
  emitter->Play();
  const Vector2 far = Hear(0.5f);
  EXPECT_GT(far.y, far.x * 2);  // from the right
  bell->SetPosition({0, 0, 1});
  const Vector2 near = Hear(0.4f);
  EXPECT_GT(near.y, far.y * 2);
  EXPECT_NEAR(near.x, near.y, 0.01f);
  EXPECT_EQ(Hear(0.3f), Vector2());
  EXPECT_EQ(mixer.Voices(), 0u);

  for (int i = 0; i < 30; i++) Play("hit")->ReleaseAtEnd();
  Hear(0.3f);
  EXPECT_GT(loudest, 0.9f);
  EXPECT_LE(loudest, 1);
}

TEST_F(MixerTest, MusicFollowsTheFightAndNotTheWayOfTheListener) {
  auto calm = Play(kCalm), fight = Play(kFight);
  calm->position = {1000, 1000, 1000};
  fight->SetParameter("Level", 11);
  const float quiet = Hear(2).x;
  EXPECT_NEAR(quiet, 0.12f, 0.01f);
  fight->SetParameter("Level", 12);  // and now alone
  EXPECT_NEAR(Hear(2).x, 0.29f, 0.01f);
  fight->SetParameter("Level", 11);
  EXPECT_NEAR(Hear(2).x, quiet, 0.01f);
  calm->SetParameter("Level", 6.5f);
  EXPECT_NEAR(Hear(2).x, 0.29f, 0.01f);
  calm->Release();
  fight->Release();
  Hear(1);
  EXPECT_EQ(mixer.Voices(), 0u);
}

TEST_F(MixerTest, WhatIsSaidIsHeardALittleLater) {
  auto speaker = SceneObject::Create("Falk")->Add<VoiceSpeaker>();
  std::vector<float> tone(Speech::kRate / 2, 0.25f);
  tone[0] = -0.01f;
  const auto sent = Speech::Unpack(Speech::Pack(tone));
  EXPECT_NEAR(sent[0], -0.01f, 0.001f);
  EXPECT_NEAR(sent[1], 0.25f, 0.01f);
  speaker->Say(sent);
  EXPECT_EQ(Hear(0.1f), Vector2());
  EXPECT_NEAR(Hear(0.3f).x, 0.25f, 0.02f);
  EXPECT_EQ(Hear(0.4f), Vector2());
}

}  // namespace
