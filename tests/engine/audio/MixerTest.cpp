/*
 * Listens to the mixer's output as numbers. The tests start events, change their parameters or
 * places, and call Hear, which moves the world on, lets the mixer follow the events and mixes the
 * next stretch. Sounds are mostly constant samples, so a single sample tells how loud something
 * is, while a slow sine shows gaps as jumps between neighbours.
 */
#include "engine/audio/Mixer.h"

#include <gtest/gtest.h>

#include "engine/audio/AudioEmitter.h"
#include "engine/audio/Synth.h"
#include "engine/scene/World.h"

namespace {

class MixerTest : public testing::Test {
 protected:
  static constexpr const char *kCalm = "event:/music/calm", *kFight = "event:/music/fight";

  MixerTest() {
    for (auto& [path, loudness] : {std::pair("hit", 0.9f), {kCalm, 0.2f}, {kFight, 0.5f}})
      sounds_[path] = Steady(loudness);
    auto wave = std::make_shared<std::vector<int16>>(5 * Synth::kRate);
    for (size_t i = 0; i < wave->size(); i++)
      (*wave)[i] = static_cast<int16>(9999 * std::sin(static_cast<float>(i) * Maths::kPi / 160));
    sounds_["wave"] = wave;
    AudioEvents::Add({.path = "hit", .length = 1000});
    AudioEvents::Add({.path = "wave", .length = 5000, .loop = true});
    AudioEvents::Add({.path = kCalm, .length = 1000, .loop = true, .levels = {{3.5f, kFight}}});
    // The highest level that the parameter has reached names the sound: calm at 6.5 still plays
    // the fight piece of 3.5, and fight at 11 plays nothing.
    AudioEvents::Add({.path = kFight, .length = 1000, .loop = true, .levels = {{11, ""}, {12, kFight}}});
  }

  static std::shared_ptr<std::vector<int16>> Steady(float loudness) {
    return std::make_shared<std::vector<int16>>(Synth::kRate, static_cast<int16>(loudness * 32767));
  }

  // The last sample of so many seconds. A slow display takes longer for a frame than the game counts.
  Vector2 Hear(float seconds, float frame = 0.1f) {
    std::vector<float> samples(2 * static_cast<size_t>(frame * Synth::kRate));
    for (float time = 0; time < seconds; time += frame) {
      // The game always moves 0.1 seconds, whatever the length of the stretch mixed below, which
      // is how a slow display is imitated.
      World::Advance(0.1f);
      mixer.Follow();
      mixer.Mix(samples.data(), static_cast<int>(samples.size() / 2));
      for (size_t i = 0; i < samples.size(); i += 2) {
        loudest = std::max(loudest, samples[i]);
        // last_ outlives the call, so a jump between two stretches or two calls is noticed too.
        // Only the left channel is measured.
        steepest = std::max(steepest, std::abs(samples[i] - std::exchange(last_, samples[i])));
      }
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
  // Sounds are looked up by path when the mixer asks, so a test can supply or replace one later.
  // An unknown path gives a null pointer, meaning there is nothing to hear yet.
  Mixer mixer{[this](auto& event) { return sounds_[event.path]; }};
  float loudest = 0, steepest = 0;

 private:
  float last_ = 0;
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
  // After 1.2 seconds the one-second sound is over: exact silence and no voice left behind.
  EXPECT_EQ(Hear(0.3f), Vector2());
  EXPECT_EQ(mixer.Voices(), 0u);
  emitter->Play();
  bell->SetPosition({0, 0, 200});
  EXPECT_EQ(Hear(0.1f), Vector2());
  bell->SetPosition({0, 0, 1});
  emitter->Play();
  Hear(0.1f);
  emitter->SetEvent("unheard");  // it goes on though something else comes from there
  emitter->Play();
  EXPECT_GT(Hear(0.2f).x, 0.1f);
}

TEST_F(MixerTest, ABlowSoundsOfWhatItHits) {
  AudioEvents::Add({.path = "blow", .length = 1000, .levels = {{2, "hit"}}});  // by itself it is silent
  Play("blow")->SetParameter("body_type", 2);
  EXPECT_GT(Hear(0.1f).x, 0.4f);
}

TEST_F(MixerTest, ManyAtOnceAreNoLouderThanTheLoudest) {
  auto hits = [&](int32 count) {
    std::vector<Handle<AudioEvent>> events;
    for (int32 i = 0; i < count; i++) events.push_back(Play("hit"));
    // The quiet one comes first, so the result must follow the loudest of the equal sounds,
    // neither the first nor their sum.
    events.front()->volume = 0.3f;
    const float heard = Hear(0.1f).x;
    for (auto& event : events) event->Release();
    // Gives the released sounds time to fade, so that the next count starts from silence.
    Hear(1);
    return heard;
  };
  const float two = hits(2);
  EXPECT_GT(two, 0.4f);
  EXPECT_NEAR(hits(8), two, 0.01f);

  for (int32 i = 0; i < 30; i++) {
    const std::string path = "other" + std::to_string(i);
    sounds_[path] = Steady(0.9f);
    AudioEvents::Add({.path = path, .length = 1000});
    Play(path.c_str());
  }
  Hear(0.3f);
  EXPECT_GT(loudest, 0.9f);
  // Thirty different sounds of 0.9 would add up to 27; the output has to stay within 1 without
  // becoming quiet.
  EXPECT_LE(loudest, 1);
}

TEST_F(MixerTest, NothingStuttersOnASlowDisplay) {
  Play("wave");
  Hear(8, 0.3f);
  EXPECT_GT(loudest, 0.15f);
  EXPECT_LT(steepest, 0.01f);
}

TEST_F(MixerTest, WhatIsMadeLateIsHeardFromItsBeginning) {
  auto brief = Steady(0.9f);
  // Only the first tenth of a second is loud. If the 0.3 seconds of waiting were skipped, nothing
  // would be heard.
  std::fill(brief->begin() + Synth::kRate / 10, brief->end(), int16{});
  sounds_["hit"] = nullptr;
  Play("hit");
  Hear(0.3f);
  sounds_["hit"] = brief;
  EXPECT_GT(Hear(0.1f).x, 0.4f);
}

TEST_F(MixerTest, AHiddenGameIsSilent) {
  Play(kCalm);
  Hear(2);
  AudioOutput::Get().isMuted = true;
  EXPECT_LT(Hear(3).x, 0.001f);
  AudioOutput::Get().isMuted = false;
  EXPECT_NEAR(Hear(3).x, 0.12f, 0.01f);
}

TEST_F(MixerTest, MusicFollowsTheFightAndNotTheWayOfTheListener) {
  auto calm = Play(kCalm), fight = Play(kFight);
  // A sound with a place is silent at a distance of 200, as shown above; music must not care.
  calm->position = {1000, 1000, 1000};
  fight->SetParameter("Level", 11);
  const float quiet = Hear(2).x;
  EXPECT_NEAR(quiet, 0.12f, 0.01f);
  fight->SetParameter("Level", 12);  // and now alone
  // Were both pieces heard, it would be about 0.41, the sum of 0.12 and 0.29.
  EXPECT_NEAR(Hear(2).x, 0.29f, 0.01f);
  fight->SetParameter("Level", 11);
  EXPECT_NEAR(Hear(2).x, quiet, 0.01f);
  calm->SetParameter("Level", 6.5f);
  EXPECT_NEAR(Hear(2).x, 0.29f, 0.01f);
  fight->SetParameter("Level", 12);
  Hear(1);
  fight->SetParameter("Level", 11);  // the piece goes on under another name
  calm->Release();
  calm = Play(kCalm);
  calm->SetParameter("Level", 3.5f);
  // A tenth of a second after the change it is already at full loudness: the new event takes over
  // the voice that plays instead of fading in another.
  EXPECT_NEAR(Hear(0.1f).x, 0.29f, 0.01f);
  calm->Release();
  fight->Release();
  Hear(3);
  EXPECT_EQ(mixer.Voices(), 0u);
}

}  // namespace
