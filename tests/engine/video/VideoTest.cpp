/*
 * Plays a one-line text file as a film and checks the player's callbacks, clock and sound.
 * World::Advance takes seconds while film positions are in milliseconds, and callbacks arrive
 * during such a step, not inside Load. The steps of a test build on each other, since one player
 * keeps its position, speed and state between them.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/audio/AudioEvents.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/video/VideoPlayer.h"

namespace {

void WriteFilm() {
  std::filesystem::create_directories(Device::streamingPath + "/Movie");
  std::ofstream(Device::streamingPath + "/Movie/intro.mp4") << "1000 1280 720\n";
}

TEST(Video, PlaysForItsLengthInRealTimeAndTellsItsEndOnce) {
  WriteFilm();
  auto object = SceneObject::Create();
  auto player = object->Add<VideoPlayer>();
  std::string told;
  auto tell = [&told](const char* what) { return [&told, what] { told += std::string(what) + " "; }; };
  player->onReady = tell("ready");
  player->onFirstFrame = tell("frame");
  player->onEnd = tell("end");
  player->onError = [&](std::string) { told += "error "; };
  auto after = [&](float seconds) {
    World::Advance(seconds);
    return std::exchange(told, "");
  };

  player->Load("Movie/intro.mp4");
  EXPECT_EQ(told, "");
  EXPECT_EQ(after(0.1f), "ready ");
  EXPECT_EQ(player->Length(), 1000);
  // A stopped game clock must not hold the film: 0.5 s of world time still brings it to 500.
  Time::timeScale = 0;
  player->Play();
  EXPECT_EQ(after(0.5f), "frame ");
  EXPECT_EQ(player->Position(), 500);
  // Three quarters of 1000 is 750, and 0.2 s more gives 950, short of the end. At double speed the
  // next 0.1 s adds 200 and passes 1000.
  player->SetFraction(0.75f);
  EXPECT_EQ(after(0.2f), "");
  player->speed = 2;
  EXPECT_EQ(after(0.1f), "end ");
  EXPECT_EQ(after(5), "");

  player->Load("Movie/none.mp4");
  player->Play();
  EXPECT_EQ(after(0.1f), "error ");
  EXPECT_EQ(player->State(), VideoState::Error);

  // Activating the object again loads the file named meanwhile and leaves it playing without a new
  // Play.
  object->SetActive(false);
  player->fileName = "Movie/intro.mp4";
  object->SetActive(true);
  EXPECT_EQ(after(0.1f), "ready ");
  EXPECT_TRUE(player->IsPlaying());
  player->Stop();
  EXPECT_EQ(after(5), "");
  player->fileName = "Movie/none.mp4";  // only named, until it is to play
  EXPECT_EQ(after(0.1f), "");
  player->Play();
  EXPECT_EQ(after(0.1f), "error ");
}

TEST(Video, SoundsLikeTheEventOfItsName) {
  WriteFilm();
  AudioEvents::Add({.path = "event:/film/intro", .length = 2000});
  auto heard = [] { return AudioEvents::Playing("event:/film/intro"); };
  auto player = SceneObject::Create()->Add<VideoPlayer>();
  player->Load("Movie/intro.mp4");
  player->Play();
  World::AdvanceFor(0.5f);
  ASSERT_EQ(heard().size(), 1u);
  AudioOutput::Get().volume = 0.3f;
  player->SetPosition(700);
  World::Advance(0.1f);
  EXPECT_NEAR(heard()[0]->volume, 0.3f, 0.01f);
  EXPECT_EQ(heard()[0]->Position(), 800);
  player->Pause();
  EXPECT_TRUE(heard().empty());
  player->Play();
  World::Advance(0.1f);
  EXPECT_EQ(heard().size(), 1u);
  // The film stands near 900, so 0.3 s ends it, and the sound must stop too although its event
  // lasts 2000.
  World::AdvanceFor(0.3f);
  EXPECT_TRUE(heard().empty());
}

}  // namespace
