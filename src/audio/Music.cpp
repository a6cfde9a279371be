// Music: a piece in each slot, and what the scene's piece follows.
#include <algorithm>

#include "app/AppGlobal.h"
#include "audio/ScreenMusic.h"
#include "audio/SoundManager.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_sceneSoundCfg.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_soundCfg.pb.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/scene/Time.h"
#include "features/settings/GameSystemSetting.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

using enum SceneMusicSetEvent;
using enum eBGMType;

// Both fades run their timer under this name, so StopFade ends whichever is running and there is
// one at a time.
static constexpr const char* kFade = "SceneBGMFade";

// Music whose bank is still on the way.
static Handle<RoutineRun>& Waiting(eBGMType slot) {
  // One routine for each slot, in an array of six; at() throws for a slot number outside 0 to 5.
  return Global<std::array<Handle<RoutineRun>, 6>>().at(static_cast<size_t>(slot));
}

static void TellMissing() {
  Logger::Log(LoggerChannel::APP_INIT_CHANNEL, "No music is configured for level ", AppGlobal::nLevelID);
}

// --- starting ---

void SoundManager::PlayAnyBGM(int sound, eBGMType slot, bool isLoop) {
  Instance()->StartMusic(DataManager::Instance()->GetSound(sound), isLoop, slot, true, 0);
}
void SoundManager::PlayUIBGM(UISoundID sound, bool isLoop, int32 startPosition) {
  Instance()->StartMusic(DataManager::Instance()->GetUISound(static_cast<int32>(sound)), isLoop, eBGMType_UIBGM, false,
                         startPosition);
}
void SoundManager::PlaySceneBGM(const std::string& soundName, bool isLoop) {
  Instance()->StartMusic(DataManager::Instance()->GetSound(soundName), isLoop, eBGMType_SceneBGM, false, 0);
}
// By number, replay is on: the music that the last level started ends in all its slots. The
// version by name replaces the scene's piece alone, unless the level has changed.
void SoundManager::PlaySceneBGM(int sound, int32 startPosition, bool isLoop) {
  Instance()->StartMusic(DataManager::Instance()->GetSound(sound), isLoop, eBGMType_SceneBGM, true, startPosition);
}
void SoundManager::PlaySceneSound(const std::string& soundName, bool isLoop) {
  Instance()->StartMusic(DataManager::Instance()->GetSound(soundName), isLoop, eBGMType_SceneSound, false, 0);
}

// Music of another scene ends with the first that is started for this one.
void SoundManager::StartMusic(Ptr<Data::SoundCfg> sound, bool isLoop, eBGMType slot, bool replay, int32 startPosition) {
  // An unknown sound changes nothing: what plays goes on.
  if (!sound) return TellMissing();
  if (m_last_levelID != AppGlobal::nLevelID || replay) StopBGM(m_last_levelID);
  // The slot is emptied even when the level is the same, because TryMusic creates a piece only
  // where there is none.
  StopBGM(slot);
  PlayMusic(sound, isLoop, slot, startPosition);
}

void SoundManager::PlayMusic(Ptr<Data::SoundCfg> sound, bool isLoop, eBGMType slot, int32 startPosition) {
  m_last_levelID = AppGlobal::nLevelID;
  // Notes the slot under the level, which is how StopBGM and SetLastBGMParamValue find it later. A
  // slot may be noted more than once; the second stop finds it empty.
  m_last_eBGMTypes[m_last_levelID].push_back(slot);
  m_last_eBGMDataID = sound->id();
  if (sound->audio_event().empty()) return Console::Error("Sound " + std::to_string(sound->id()) + " has no event");
  Console::Info("Music " + std::to_string(sound->id()) + (isLoop ? " loops: " : ": ") + sound->audio_event());
  // An earlier piece that still waits for this slot must not start after the new one.
  StopRoutine(Waiting(slot));
  Waiting(slot) = StartRoutine(TryMusic(sound->audio_event(), slot, startPosition));
}

// Tries at once and then ten times at intervals of 0.2 s, so for about 2 s. Music switched off or
// an output that isn't ready uses up an attempt too; if that lasts through all of them, the piece
// is dropped. The event's name is taken by value, as the routine can outlive the caller's text.
Routine SoundManager::TryMusic(std::string event, eBGMType slot, int32 startPosition) {
  for (int32 attempt = 0; attempt < 11; attempt++) {
    if (attempt > 0) AWAIT(Seconds(0.2f));
    if (AppGlobal::GameSetting()->GetSetting("setting.sound_BGM") == 0 || !AudioOutput::Get().isValid) continue;
    auto& music = BGM(slot);
    if (music && (slot == eBGMType_SceneBGM || slot == eBGMType_SceneSound)) music->Release();
    if (!music) music = AudioEvents::Create(event);
    if (music) {
      StartAtListener(music, BGMVolumeSetting(), startPosition);
      co_return;
    }
    Console::Error("No bank has the music " + event);
  }
}

// Takes the id at the slot's number from the level's list: of 11;12;13 the slot numbered 1 gets
// 12. Empty entries are dropped before counting, so 11;;12;13 gives the same. No ids mean a quiet
// false; fewer than three, or an id that names no sound, are logged as missing. With three or
// more, the slot's number must be below their count, or at() throws.
bool SoundManager::PlayCommonBGM(int32 levelId, eBGMType slot, bool replay) {
  auto ids = Split(DataManager::Instance()->GetLevelCfg(levelId)->bgm_ids(), ';');
  std::erase(ids, "");
  if (ids.empty()) return false;
  auto sound =
      ids.size() < 3
          ? nullptr
          : DataManager::Instance()->GetSound(ParseNumber<int32>(ids.at(static_cast<size_t>(slot))).value_or(0));
  if (!sound) {
    TellMissing();
    return false;
  }
  auto manager = Instance();
  if (manager->m_last_levelID != AppGlobal::nLevelID || replay) StopBGM(manager->m_last_levelID);
  manager->PlayMusic(sound, true, slot, 0);
  return true;
}

// Starts what the scene's row asks for; ids of 0 or less are left out. Reset is accepted in
// whatever state the music is, so a boss fight in the previous scene doesn't hold it back.
// Clearing bossLoop makes the next boss count as the first.
void SoundManager::PlaySceneAuido(int32 sceneId) {
  auto manager = Instance();
  manager->StopFade();
  auto row = DataManager::Instance()->GetSceneSoundBySceneId(sceneId);
  if (!row) return;
  auto start = [&](int32 id, eBGMType slot) {
    manager->StartMusic(DataManager::Instance()->GetSound(id), true, slot, false, 0);
  };
  if (row->music_id() > 0) {
    start(row->music_id(), eBGMType_SceneBGM);
    SetSceneMusicEvent(Reset);
  }
  if (row->small_monster_battle() > 0) {
    start(row->small_monster_battle(), eBGMType_FightingMonster);
    SetSceneMusicEvent(Reset);
  }
  if (row->sound_id() > 0) start(row->sound_id(), eBGMType_SceneSound);
  if (row->snapshorts() > 0) PlaySnapshot(row->snapshorts());
  if (row->parameter() > 0) SetSoundParam("Material", static_cast<float>(row->parameter()));
  manager->bossLoop = 0;
}

// --- stopping and pausing ---

void SoundManager::StopBGM(eBGMType slot) {
  auto manager = Instance();
  // Without this, a piece waiting for its bank would start after the stop.
  manager->StopRoutine(Waiting(slot));
  if (auto& music = manager->BGM(slot)) music->Release();
}
void SoundManager::StopBGM(int32 levelId) {
  auto& started = Instance()->m_last_eBGMTypes;
  for (eBGMType slot : started.Or(levelId)) StopBGM(slot);
  started.erase(levelId);
}
void SoundManager::StopAllBGM() {
  Instance()->StopFade();
  for (int32 slot = 0; slot < static_cast<int32>(eBGMType_MAX); slot++) StopBGM(static_cast<eBGMType>(slot));
}

// Music is only paused while that of the scene plays.
void SoundManager::PauseBGM(bool pause, eBGMType slot) {
  auto& music = Instance()->BGM(slot);
  if (!music) return;
  auto& scene = Instance()->BGM(eBGMType_SceneBGM);
  if (!pause)
    music->SetPaused(false);
  else if (scene && scene->IsPlaying())
    music->SetPaused(true);
}
void SoundManager::PauseAllBGM(bool pause) {
  for (int32 slot = 0; slot < static_cast<int32>(eBGMType_MAX); slot++) PauseBGM(pause, static_cast<eBGMType>(slot));
}

bool SoundManager::IsPlayingBGM() {
  return std::ranges::any_of(Instance()->m_BGMInstance, [](auto& music) { return music && music->IsPlaying(); });
}
int32 SoundManager::GetPlayingBGMDataID() {
  auto manager = Instance();
  const auto slots = manager->m_last_eBGMTypes.Or(manager->m_last_levelID);
  const bool isStarted = Has(slots, eBGMType_SceneBGM);
  auto& music = manager->BGM(eBGMType_SceneBGM);
  return isStarted && music && music->IsPlaying() ? manager->m_last_eBGMDataID : 0;
}
int32 SoundManager::GetBGMLength(int32 id) {
  auto sound = DataManager::Instance()->GetSound(id);
  auto* event = sound ? AudioEvents::Find(sound->audio_event()) : nullptr;
  return event ? event->length : 0;
}

// --- what the scene's music follows ---

static void Set(Handle<AudioEvent> music, const char* parameter, float value) {
  if (music) music->SetParameter(parameter, value);
}

// Decides whether an event takes effect, and if so keeps it as the current state. A boss fight
// refuses the two lesser fights, and an elite fight refuses the ordinary one. In other states
// MonsterFightLoop needs a battle piece and must not repeat, and the rest need a scene piece;
// Reset passes everywhere. SetSceneMusicEvent relies on this when it uses the battle piece without
// a check.
bool SoundManager::Follows(SceneMusicSetEvent event) {
  auto scene = BGM(eBGMType_SceneBGM), battle = BGM(eBGMType_FightingMonster);
  if (CurSceneMusicEvent == ToTimelineAndBoss) {
    if (event == MonsterFightLoop || event == ToEliteMonsterFight) return false;
  } else if (CurSceneMusicEvent == ToEliteMonsterFight) {
    if (event == MonsterFightLoop) return false;
  } else if (event == MonsterFightLoop) {
    if (!battle || CurSceneMusicEvent == MonsterFightLoop) return false;
    Set(scene, "Level", 0);
  } else if (event != Reset) {
    if (!scene) return false;
    Set(battle, "Level", 11);
  }
  CurSceneMusicEvent = event;
  return true;
}

void SoundManager::SetSceneMusicEvent(SceneMusicSetEvent event) {
  auto manager = Instance();
  // Read before Follows, which overwrites the state.
  const bool isFightHeard = manager->CurSceneMusicEvent == MonsterFightLoop;
  if (!manager->Follows(event)) return;
  auto scene = manager->BGM(eBGMType_SceneBGM), battle = manager->BGM(eBGMType_FightingMonster);
  // The cases below compare this exactly. That works because 1.5, 3.5, 6.5 and 8.5 have exact
  // float values, so long as Parameter gives back what was set.
  const float level = scene ? scene->Parameter("Level") : 0;
  auto rise = [&](float to, float seconds = 3) {
    Set(scene, "Level", to);
    SceneBGMFadeIn(seconds);
  };
  switch (event) {
    case Reset:
      Set(scene, "Level", 0);
      Set(battle, "Level", 11);
      for (auto& music : {scene, battle}) {
        Set(music, "Health", 100);
        Set(music, "Alive", 1);
        Set(music, "Death", 1);
      }
      break;
    case MonsterFightLoop: {
      const int32 difficulty = Store()->LevelDif();
      Set(battle, "Level", difficulty == 3 ? 14 : difficulty == 2 ? 13 : 12);
      battle->volume = BGMVolumeSetting();
      battle->pitch = 1;
      break;
    }
    case EnterGateFade:
      Set(scene, "Level", 1.5f);
      SceneBGMFadeIn(0);
      break;
    case ToStopEvent:
      // Goes on only from the level that EnterGateFade sets. From another one the state has
      // changed by now, but the level and the volume stay.
      if (level != 1.5f) break;
      Set(scene, "Level", 2.5f);
      SceneBGMFadeOut(0.2f);
      break;
    case ToTimelineAndBoss: {
      const int32 boss = BattleSceneManager::Instance()->m_nCurBoosId;
      // Boss 101 finds bossLoop at 0 and takes level 6.5; a second message about it leaves the
      // level alone. Boss 102 then differs from bossLoop and brings 8.5. At 8.5 a further boss no
      // longer counts as second, so the music stays there.
      const bool isSecond = manager->bossLoop > 0 && manager->bossLoop != boss && level != 8.5f;
      if (!isSecond && (level == 6.5f || level == 8.5f)) break;
      manager->bossLoop = boss;
      rise(isSecond ? 8.5f : 6.5f);
      break;
    }
    case ToEliteMonsterFight:
      // At one of the fight levels the music is already right, unless it is fading out and has to
      // come back.
      if (manager->isfadeout || (level != 8.5f && level != 3.5f && level != 6.5f))
        rise(3.5f, isFightHeard ? 0 : 3);  // the same piece goes on
      break;
    case ToBossDeformation: Set(scene, "Level", 8.5f); break;
    case FightExit:
      Set(scene, "Level", 2.5f);
      SceneBGMFadeOut(4);
      break;
    case LandOfLustLoop:
    case TreasureOfSecrtLoop: break;
  }
  if (scene) scene->pitch = 1;
}

void SoundManager::SetSceneMusicEventWithPitch(SceneMusicSetEvent event, float pitch) {
  // The pitch comes second, because an accepted event sets it back to 1. It is set even if the
  // event was refused.
  SetSceneMusicEvent(event);
  if (auto& scene = Instance()->BGM(eBGMType_SceneBGM)) scene->pitch = pitch;
}
void SoundManager::SetSceneMusicRoleHealth(float share) {
  Set(Instance()->BGM(eBGMType_SceneBGM), "Health", share * 100);
}
void SoundManager::SetBGMParam(float lifeLeft, MonsterType monster, eBGMType) {
  if (lifeLeft <= 0.5f && monster == MonsterType::BOSS && Instance()->BGM(eBGMType_SceneBGM))
    SetSceneMusicEvent(ToBossDeformation);
}
void SoundManager::SetLastBGMParamValue(const std::string& name, float value) {
  auto manager = Instance();
  for (eBGMType slot : manager->m_last_eBGMTypes.Or(manager->m_last_levelID))
    Set(manager->BGM(slot), name.c_str(), value);
}

// --- fades of the scene's music ---

void SoundManager::StopFade() {
  TimerBehaviour::Instance()->RemoveTimer(kFade);
  // The flag goes with the timer: one left standing after a broken-off fade would keep
  // OnFinishBattle from ending the music.
  isfadeout = false;
}

void SoundManager::SceneBGMFadeIn(float seconds) {
  auto manager = Instance();
  manager->StopFade();
  auto& music = manager->BGM(eBGMType_SceneBGM);
  if (!music) return;
  if (!music->IsPlaying()) music->Start();
  music->volume = seconds == 0 ? BGMVolumeSetting() : 0;
  if (seconds == 0) return;

  // Ten steps a second: 3 s make 30 steps with shares from 0/30 to 29/30, and the end sets the
  // full volume. The callbacks fetch the piece anew each time, since it may be replaced or
  // released during the fade.
  const int32 steps = ToInt(seconds * 10);
  auto step = [manager, steps, done = 0]() mutable {
    // Counts on during a movie, so afterwards the volume takes up where the fade would be by then.
    const float share = static_cast<float>(done++) / static_cast<float>(steps);
    auto& scene = manager->BGM(eBGMType_SceneBGM);
    if (manager->IsInMovie || !scene) return;
    if (!scene->IsPlaying()) scene->Start();
    scene->volume = BGMVolumeSetting() * share;
  };
  auto end = [manager] {
    auto& scene = manager->BGM(eBGMType_SceneBGM);
    if (!manager->IsInMovie && scene) scene->volume = BGMVolumeSetting();
  };
  // A very short fade, say 0.04 s, has no steps; leaving here keeps the share from being divided
  // by 0.
  if (steps == 0) return end();
  TimerBehaviour::Instance()->StartTimer(0, 0.1f, steps, step, end, false, kFade);
}

void SoundManager::SceneBGMFadeOut(float seconds) {
  auto manager = Instance();
  manager->StopFade();
  auto& music = manager->BGM(eBGMType_SceneBGM);
  if (!music) return;
  if (seconds == 0) return music->Stop();
  // It may just have been fading in: then it was hardly heard, and doesn't rise before it goes.
  const float before = std::min(music->volume / std::max(BGMVolumeSetting(), 0.01f), 1.0f);
  manager->isfadeout = true;
  const int32 steps = ToInt(seconds * 10);
  // With the setting at 0.8 and the volume at 0.2, before is 0.25, and the 40 steps of a 4 s fade
  // run 0.2, 0.195 and so on down, not from 0.8.
  auto step = [manager, before, steps, left = steps]() mutable {
    if (auto& scene = manager->BGM(eBGMType_SceneBGM))
      scene->volume = BGMVolumeSetting() * before * static_cast<float>(left--) / static_cast<float>(steps);
  };
  auto end = [manager] {
    manager->isfadeout = false;
    auto& scene = manager->BGM(eBGMType_SceneBGM);
    if (!scene) return;
    // The next start finds level 0, so a boss or an elite fight raises it again instead of taking
    // the old level for its own.
    scene->SetParameter("Level", 0);
    scene->volume = 0;
    scene->Stop();
  };
  TimerBehaviour::Instance()->StartTimer(0, 0.1f, steps, step, end, false, kFade);
}

ScreenMusic::ScreenMusic(UISoundID music) {
  auto scene = SoundManager::Instance()->BGM(eBGMType_SceneBGM);
  // Asked before the fade begins. The destructor brings the scene's music back only if this screen
  // silenced it.
  hasSilencedScene_ = scene && scene->IsPlaying();
  if (hasSilencedScene_) SoundManager::SceneBGMFadeOut(2);
  SoundManager::PlayUIBGM(music, true);
}
ScreenMusic::~ScreenMusic() {
  Guard("end of a screen's music", [this] {
    SoundManager::StopBGM(eBGMType_UIBGM);
    if (hasSilencedScene_) SoundManager::SceneBGMFadeIn(2);
  });
}

// --- fights ---

void SoundManager::AddSoundEventListener() {
  using Messages = MessageDispatcher<MsgConst>;
  // The listeners hold a bare pointer, so they have to be removed while the manager still exists.
  SoundManager* manager = Instance().Get();
  Messages::AddListener(MsgConst::Msg_StartBattle, On<&SoundManager::OnStartBattle>(manager));
  Messages::AddListener(MsgConst::Msg_FinishBattle, On<&SoundManager::OnFinishBattle>(manager));
  Messages::AddListener(MsgConst::Msg_MonsterStartFight, On<&SoundManager::OnMonsterStartFight>(manager));
}
bool SoundManager::RemoveSoundEventListener() {
  using Messages = MessageDispatcher<MsgConst>;
  SoundManager* manager = Instance().Get();
  Messages::RemoveListener(MsgConst::Msg_StartBattle, On<&SoundManager::OnStartBattle>(manager));
  Messages::RemoveListener(MsgConst::Msg_FinishBattle, On<&SoundManager::OnFinishBattle>(manager));
  Messages::RemoveListener(MsgConst::Msg_MonsterStartFight, On<&SoundManager::OnMonsterStartFight>(manager));
  return false;
}

void SoundManager::OnMonsterStartFight(const Message<MsgConst>& message) {
  const auto type = static_cast<MonsterType>(message.data.Or<int32>(0));
  auto fights = [&] { return BattleLogicManager::Instance()->CheckBattleEnemy(static_cast<int32>(type)); };
  if (type == MonsterType::BOSS)
    SetSceneMusicEvent(ToTimelineAndBoss);
  else if (type == MonsterType::STRONG && fights())
    SetSceneMusicEvent(ToEliteMonsterFight);
  else if (type == MonsterType::WEAK && fights())
    SetSceneMusicEvent(MonsterFightLoop);
}

void SoundManager::OnStartBattle() {
  auto battle = BattleSceneManager::Instance();
  if (battle->IsBattleFinish || battle->CurBattleStartType == BattleStartType::BattleStartType_None) return;
  // OnMonsterStartFight may report the same boss; the second event leaves the level alone, as
  // bossLoop already holds its id.
  if (battle->m_nCurMonsterType == static_cast<int32>(MonsterType::BOSS)) SetSceneMusicEvent(ToTimelineAndBoss);
  Logger::Log(LoggerChannel::FIGHTING_CHANNEL, "The music hears of the battle at ", Time::time);
}

void SoundManager::OnFinishBattle() {
  auto& scene = BGM(eBGMType_SceneBGM);
  if (!GameUIRoots::CanEscape || !scene || isfadeout) return;
  const float level = scene->Parameter("Level");
  auto fights = [](int32 type) { return BattleLogicManager::Instance()->CheckBattleEnemy(type); };
  // The music goes on while others of the same kind still fight: at 3.5, the level of an elite
  // fight, CheckBattleEnemy(2) keeps it. Otherwise FightExit fades it out over 4 s.
  if (!(level == 0.5f && fights(1)) && !(level == 3.5f && fights(2))) SetSceneMusicEvent(FightExit);
}
