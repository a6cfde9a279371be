/*
 * Loads a small bank written to disk and plays its events on the world's clock, checking state
 * rather than sound. AudioEvents creates instances from a path or an id, and an AudioEmitter keeps
 * one such instance for its object and passes its own settings on to it.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/audio/AudioEmitter.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace {

struct Audio : testing::Test {
  void SetUp() override {
    std::filesystem::create_directories(Device::streamingPath + "/AudioBank");
    // Each line holds a path, a length in milliseconds and then an id or the word loop; the empty
    // line must do no harm.
    std::ofstream(Device::streamingPath + "/AudioBank/UI.bank") << "event:/UI/Click 350 {1-2}\n\n"
                                                                   "event:/BGM/City 60000 loop\n";
    EXPECT_FALSE(AudioEvents::LoadBank("none.bank"));
    EXPECT_TRUE(AudioEvents::LoadBank("UI.bank"));
  }
};

TEST_F(Audio, KnowsTheEventsOfItsBanks) {
  EXPECT_FALSE(AudioEvents::Create("event:/UI/None"));
  EXPECT_EQ(AudioEvents::Find("{1-2}")->path, "event:/UI/Click");
  AudioOutput::Get().isValid = false;
  // Without a valid output even a known event gives no instance.
  EXPECT_FALSE(AudioEvents::Create("event:/UI/Click"));
}

TEST_F(Audio, EventsPlayForTheirLength) {
  auto click = AudioEvents::Create("{1-2}"), music = AudioEvents::Create("event:/BGM/City");
  EXPECT_FALSE(click->IsPlaying());
  click->Start();
  music->SetPosition(59000);
  music->Start();
  World::Advance(0.2f);
  EXPECT_TRUE(click->IsPlaying());
  click->SetPaused(true);
  World::Advance(1);
  EXPECT_TRUE(click->IsPlaying());
  // A paused event still counts as playing but stays at 200. Another 200 then pass its length of
  // 350 and end it.
  EXPECT_EQ(click->Position(), 200);
  click->SetPaused(false);
  World::Advance(0.2f);
  EXPECT_FALSE(click->IsPlaying());
  // 59000 and the 1400 that passed make 60400, which the loop of 60000 turns into 400.
  EXPECT_EQ(music->Position(), 400);
  EXPECT_EQ(AudioEvents::Playing("event:/BGM/City").size(), 1u);
  click->Start();
  EXPECT_EQ(click->Position(), 0);
  EXPECT_EQ(AudioEvents::Starts("event:/UI/Click"), 2);

  EXPECT_EQ(music->Parameter("Level"), 0);
  music->SetParameter("Level", 1.5f);
  EXPECT_EQ(music->Parameter("Level"), 1.5f);
  music->Stop();
  EXPECT_FALSE(music->IsPlaying());
  music->Release();
  EXPECT_FALSE(music);

  click->ReleaseAtEnd();
  AudioEvents::Create("{1-2}");
  // Creating another event leaves it alone while it still plays; once it has ended, its handle is
  // empty after the next Create.
  EXPECT_TRUE(click);
  World::Advance(1);
  AudioEvents::Create("{1-2}");
  EXPECT_FALSE(click);
}

TEST_F(Audio, EmittersHoldOneInstance) {
  auto object = SceneObject::Create();
  auto emitter = object->Add<AudioEmitter>();
  emitter->Play();
  EXPECT_FALSE(emitter->Instance());
  emitter->SetEvent("event:/BGM/City");
  emitter->SetParameter("Intensity", 100);
  emitter->volume = 0.5f;
  emitter->Play();
  auto first = emitter->Instance();
  emitter->Play();
  // Playing again releases the instance before, so handles to it become empty.
  EXPECT_FALSE(first);
  emitter->SetVolumeRate(0.5f);
  EXPECT_EQ(emitter->Instance()->volume, 0.25f);
  EXPECT_EQ(emitter->Instance()->Parameter("Intensity"), 100);
  emitter->SetEvent("");
  // Clearing the event doesn't stop what already plays; destroying the object does.
  EXPECT_TRUE(emitter->IsPlaying());
  DestroyNow(object);
  EXPECT_TRUE(AudioEvents::Instances().empty());
}

}  // namespace
