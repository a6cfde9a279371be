/*
 * Plays sounds and music against simulated audio events and checks what is audible, how loud it is
 * and when it ends. The fixture links interface ids to sounds, sounds to events and banks, and
 * scenes to their music; the tests then advance the world and count the running instances of an
 * event. The sound manager is shared, so levels, volume and level id are set by the tests that
 * need them.
 */
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"

#include <filesystem>
#include <fstream>

#include "audio/SoundVolumeManager.h"
#include "audio/UISoundID.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/data_sceneSoundCfg.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_soundCfg.pb.h"
#include "data/data_uiSoundCfg.pb.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/scene/Device.h"
#include "engine/scene/World.h"
#include "tests/data/Tables.h"

using enum SceneMusicSetEvent;
using enum eBGMType;

namespace {

class SoundTest : public TablesTest {
 protected:
  SoundTest() {
    Put<Data::SoundCfg>("soundCfg", {"id: 1 name: 'click' audio_event: 'click' audio_bank: 'ui'",
                                     "id: 2 name: 'wind' audio_event: 'wind' audio_bank: 'world'",
                                     "id: 3 name: 'calm' audio_event: 'calm' audio_bank: 'music'",
                                     "id: 4 name: 'fight' audio_event: 'fight' audio_bank: 'fights'",
                                     "id: 5 name: 'late' audio_event: 'late' audio_bank: 'late'"});
    Put<Data::UiSoundCfg>("uiSoundCfg", {"id: 28 sound_id: 1", "id: 124 sound_id: 2"});
    Put<Data::SceneSoundCfg>("sceneSoundCfg", {"scene_id: 7 music_id: 3 small_monster_battle: 4 sound_id: 2"});
    Put<Data::SceneCfg>("scene_cfg", {"id: 7 bgm_ids: '3;4;1' other_sound_ids: '2;;1'", "id: 8"});
    // No event is added for 'late', so music that uses it has to wait until a test adds the event
    // itself.
    AudioEvents::Add({.path = "click", .id = {}, .length = 200});
    for (const char* loop : {"wind", "calm", "fight"})
      AudioEvents::Add({.path = loop, .id = {}, .length = 5000, .loop = true});
  }
  static size_t Playing(const char* event) { return AudioEvents::Playing(event).size(); }
  static Handle<AudioEvent> Music() { return SoundManager::Instance()->BGM(eBGMType_SceneBGM); }
  static float Level() { return Music()->Parameter("Level"); }
};

TEST_F(SoundTest, PlaysAndStopsByIdNameAndInterface) {
  for (int i = 0; i < 6; i++) {
    SoundManager::PlayUISound(UISoundID::BtnNormalClick);
    // Time moves only after every second call, so the six calls form three pairs at 0, 0.05 and
    // 0.1 seconds. The second of a pair is swallowed, and at 0.15 all three clicks of 200 ms are
    // still running.
    if (i % 2) World::AdvanceFor(0.05f);  // the others say the same at once
  }
  EXPECT_EQ(Playing("click"), 3u);
  EXPECT_TRUE(SoundManager::IsSoundPlay(28, true));
  SoundManager::StopUISound(UISoundID::BtnNormalClick);
  EXPECT_EQ(Playing("click"), 0u);

  SoundManager::PlaySound(2);
  SoundManager::PlaySound("wind");
  // Set beforehand, the value is stored under its name and handed to the next sound that is played
  // with that parameter.
  SoundManager::SetSoundParam("Material", 3);
  SoundManager::PlaySoundWithParam("wind", "Material");
  EXPECT_EQ(AudioEvents::Playing("wind").back()->Parameter("Material"), 3);
  // The second argument asks for a fade: after one second the three instances still run, but more
  // quietly, and after three they are gone.
  SoundManager::StopSound("wind", true);
  World::AdvanceFor(1);
  EXPECT_EQ(Playing("wind"), 3u);
  EXPECT_LT(AudioEvents::Playing("wind")[0]->volume, 0.7f);
  World::AdvanceFor(2);
  EXPECT_EQ(Playing("wind"), 0u);
}

TEST_F(SoundTest, PagesLeftForAnotherSceneFallSilentAfterTheirLastClick) {
  SoundManager::PlayUISound(UISoundID::SoulCoreGlowLoop);
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  // Moving the listener point ends the looping interface sound at once but lets the short click
  // finish.
  SoundManager::SetSoundListenerPoint();
  EXPECT_EQ(Playing("wind"), 0u);
  EXPECT_EQ(Playing("click"), 1u);
}

TEST_F(SoundTest, AScenesSoundsFollowTheVolumeAndGoWithTheirObjects) {
  auto place = SceneObject::CreateTemplate("mill");
  auto made = place->Add<SoundVolumeManager>();
  made->soundEvent = "wind";
  made->playOnAwake = true;
  // The copy wakes while the volume is zero. Its sound has to start all the same, or the later
  // change of volume would have nothing to raise.
  SoundManager::SetSoundVolumeSetting(0);
  auto mill = place->Copy();
  SoundManager::PlayAll3DSound();
  ASSERT_EQ(Playing("wind"), 1u);
  int32 heard = 0;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_SoundVolumeSettingChange, [&](auto&) { heard++; });
  SoundManager::SetSoundVolumeSetting(37.9f);
  // The setting is cut to whole numbers, so 37.9 is already 37 and the second call changes nothing
  // and sends no message.
  SoundManager::SetSoundVolumeSetting(37);
  EXPECT_EQ(heard, 1);
  EXPECT_FLOAT_EQ(AudioEvents::Playing("wind")[0]->volume, 0.37f);  // also what began in silence
  SoundManager::StopAllSound();                                     // the hero falls, and comes back
  EXPECT_EQ(Playing("wind"), 0u);
  mill->SetActive(false);
  // A sound whose object is inactive must not restart with the others; it does once the object is
  // active again.
  SoundManager::PlayAll3DSound();
  EXPECT_EQ(Playing("wind"), 0u);
  mill->SetActive(true);
  SoundManager::PlayAll3DSound();
  EXPECT_EQ(Playing("wind"), 1u);
  DestroyNow(mill);
  EXPECT_EQ(Playing("wind"), 0u);
  // The destroyed object has to take itself off the manager's list, or later calls would reach a
  // sound source that no longer exists.
  EXPECT_TRUE(SoundManager::Instance()->soundEvents.empty());
}

TEST_F(SoundTest, WhoeverSoundsAgainAndAgainDoesNotGrow) {
  auto walker = SceneObject::Create("walker");
  for (int32 step = 0; step < 5; step++) {
    SoundManager::PlaySoundAt(walker, "click");
    SoundManager::PlaySoundAt(walker, "click");
    EXPECT_EQ(Playing("click"), 2u);
    // Longer than the 200 ms click, so both emitters are idle again by the next step. Ten sounds
    // therefore need just two child objects, while two at the same moment cannot share one.
    World::AdvanceFor(0.3f);
  }
  EXPECT_EQ(walker->ChildCount(), 2u);
}

TEST_F(SoundTest, MusicFollowsTheFight) {
  AppGlobal::nLevelID = 7;
  SoundManager::PlaySceneAuido(7);
  EXPECT_EQ(Playing("calm") + Playing("fight") + Playing("wind"), 3u);
  EXPECT_EQ(SoundManager::GetPlayingBGMDataID(), 2);  // the last that was started
  struct Step {
    SceneMusicSetEvent event;
    float level;
  };
  // The steps build on one another: a lesser event never lowers the level during a fight.
  // MonsterFightLoop leaves 3.5 and the elite fight leaves 6.5 as they are; only FightExit brings
  // it down, to 2.5.
  for (auto [event, level] :
       {Step{ToEliteMonsterFight, 3.5f}, Step{MonsterFightLoop, 3.5f}, Step{ToTimelineAndBoss, 6.5f},
        Step{ToEliteMonsterFight, 6.5f}, Step{ToBossDeformation, 8.5f}, Step{FightExit, 2.5f}}) {
    SoundManager::SetSceneMusicEvent(event);
    EXPECT_EQ(Level(), level) << static_cast<int>(event);
  }
  World::AdvanceFor(5);
  EXPECT_EQ(Playing("calm"), 0u);
  EXPECT_EQ(Level(), 0);
  SoundManager::SceneBGMFadeIn(1);
  // Partway through the fade of one second the volume lies strictly between 0 and 1; after 1.6
  // seconds in all it has reached exactly 1.
  World::AdvanceFor(0.6f);
  EXPECT_GT(Music()->volume, 0);
  EXPECT_LT(Music()->volume, 1);
  World::AdvanceFor(1);
  EXPECT_EQ(Music()->volume, 1);

  AppGlobal::nLevelID = 8;  // the first music of another scene ends all of this one's
  SoundManager::PlaySceneBGM("fight", true);
  EXPECT_EQ(Playing("calm") + Playing("wind"), 0u);
  EXPECT_EQ(Playing("fight"), 1u);
  SoundManager::StopAllBGM();
  EXPECT_FALSE(SoundManager::IsPlayingBGM());
}

TEST_F(SoundTest, MusicThatWaitsForItsBankGivesWayToWhatComesAfterIt) {
  SoundManager::PlaySceneBGM("late", true);
  SoundManager::PlaySceneBGM("calm", true);
  SoundManager::PlayAnyBGM(5, true);
  SoundManager::StopAllBGM();
  SoundManager::PlaySceneBGM("calm", true);
  // The event arrives only now, after both requests for it have been overtaken, one by newer music
  // and one by StopAllBGM. Neither may start late and play over the calm music.
  AudioEvents::Add({.path = "late", .id = {}, .length = 5000, .loop = true});
  World::AdvanceFor(1);
  EXPECT_EQ(Playing("late"), 0u);
  EXPECT_EQ(Playing("calm"), 1u);
}

TEST_F(SoundTest, LoadsItsBanksAndKnowsThoseOfALevel) {
  std::filesystem::create_directories(Device::streamingPath + "/AudioBank");
  // The list contains an empty line, which must not keep the bank after it from loading.
  std::ofstream(Device::streamingPath + "/AudioBank/Audio_bank_PreLoad.txt") << "ui\n\nworld\n";
  std::ofstream(Device::streamingPath + "/AudioBank/ui") << "knock 100\n";
  std::ofstream(Device::streamingPath + "/AudioBank/world") << "rain 100\n";
  auto manager = SoundManager::Instance();
  manager->StartRoutine(SoundManager::InitAudioSystem());
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(AudioEvents::Find("knock") && AudioEvents::Find("rain"));
  EXPECT_EQ(manager->object->Position().y, 1000);
  // The banks follow the ids in order, 3, 4 and 1 for music, then 2 and 1 for other sounds. The
  // empty id is skipped and the repeated ui is kept. Scene 8 lists no ids and gives nothing.
  EXPECT_EQ(SoundManager::GetPreLoadCommBGMBankFiles(7),
            (std::vector<std::string>{"music", "fights", "ui", "world", "ui"}));
  EXPECT_TRUE(SoundManager::GetPreLoadCommBGMBankFiles(8).empty());
}

}  // namespace
