#pragma once
#include <array>
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

class AudioEmitter;
class AudioEvent;
class AudioListener;
class SoundVolumeManager;
enum class MonsterType : int32;
enum class MsgConst : int32;
enum class UISoundID : int;
template <class T>
struct Message;

// What the scene's music is about.
enum class SceneMusicSetEvent : int32 {
  Reset,
  MonsterFightLoop,
  EnterGateFade,
  ToStopEvent,  // the gate has been passed
  ToTimelineAndBoss,
  ToEliteMonsterFight,
  ToBossDeformation,
  FightExit,
  LandOfLustLoop,
  TreasureOfSecrtLoop
};

// One piece of music plays in each.
enum class eBGMType : int32 {
  eBGMType_Normal,
  eBGMType_FightingMonster,
  eBGMType_FightingBoss,
  eBGMType_SceneBGM,
  eBGMType_SceneSound,
  eBGMType_UIBGM,
  eBGMType_MAX
};

// Everything that is heard. Sounds are rows of the sound table, named by id, by their name there, or by UISoundID.
class SoundManager final : public BehaviorSingleton<SoundManager> {
 public:
  // ---- Banks
  static Routine InitAudioSystem();                                           // once, while the data are loaded
  static Routine AudioBankPreLoad(std::string listFile);                      // banks of a list
  static Routine LoadBanks(std::vector<std::string> banks);                   // of a level
  static std::vector<std::string> GetPreLoadCommBGMBankFiles(int32 levelId);  // its music, and what else it needs
  static inline bool SystemEnable = false;                                    // monsters are heard
  static void StudioSystemEnable(bool enable) { SystemEnable = enable; }

  // ---- Who hears
  static void SetSoundListenerPoint();  // nobody in the scene; ends all sounds
  static Handle<AudioListener> AddSoundListener(Handle<SceneObject> target, Vector3 place = {});
  static void AddSoundListenerToHero();
  static void SetSoundListenerToCam(bool toCam) { Instance()->soundListenerToCam = toCam; }  // turns with the camera

  // ---- Interface and other sounds (Sounds.cpp)
  static void PlayUISound(UISoundID sound);
  static void PlayUISoundDelay(UISoundID sound, float delay);  // s
  static void PlaySound(int sound);
  static void PlaySound(const std::string& soundName);
  static void PlaySoundDelay(const std::string& soundName, float delay);
  static void PlaySoundWithParamValue(const std::string& soundName, const std::string& paramName, float paramValue);
  // With the value that the parameter has at present.
  static void PlaySoundWithParam(int sound, const std::string& paramName);
  static void PlaySoundWithParam(const std::string& soundName, const std::string& paramName);
  static void StopSound(int sound, bool isUISound, bool fadeOut);
  static void StopSound(const std::string& soundName, bool fadeOut);
  static void StopUISound(UISoundID sound, bool fadeOut = false) { StopSound(static_cast<int>(sound), true, fadeOut); }
  static bool IsSoundPlay(int sound, bool isUISound);
  static void StopAllSound();  // interface sounds may play out

  // A place in the scene that sounds: it goes with its object.
  static Handle<SoundVolumeManager> AddSoundPoint(Handle<SceneObject> place);
  static void PlaySoundAt(Handle<SceneObject> place, const std::string& soundName);
  static void PlayAll3DSound();  // those of the scene that begin by themselves
  static std::string AudioPathByGUID(const std::string& eventOrId);

  static void SetSoundParam(const std::string& name, float value);
  static float GetSoundParam(const std::string& name);  // 0: none
  static void SetSnapshotParam(const std::string& name, float value);
  static void PlaySnapshot(int sound);  // a mix of everything; one at a time
  static void PlaySnapshot(const std::string& soundName);
  static void StopSnapshot();

  // ---- Sounds of the story
  static void PlayPlotSound(int sound);  // its one voice
  static void StopPlotSound();
  static void PlayCommonPlotSound(int sound, bool isUISound);  // long ones of screens, each once
  static void StopCommonPlotSound(int sound, bool isUISound);

  // ---- Music (Music.cpp)
  static void PlayAnyBGM(int sound, bool isLoop) { PlayAnyBGM(sound, eBGMType::eBGMType_Normal, isLoop); }
  static void PlayAnyBGM(int sound, eBGMType slot, bool isLoop);
  static void PlayUIBGM(UISoundID sound, bool isLoop, int32 startPosition = 0);  // ms
  static void PlaySceneBGM(const std::string& soundName, bool isLoop);
  static void PlaySceneBGM(int sound, int32 startPosition, bool isLoop);
  static void PlaySceneSound(const std::string& soundName, bool isLoop);
  static bool PlayCommonBGM(int32 levelId, eBGMType slot, bool replay);  // one of the first three
  static void PlaySceneAuido(int32 sceneId);                             // all that belongs to it
  static void StopBGM(eBGMType slot);
  static void StopBGM(int32 levelId);
  static void StopAllBGM();
  static void PauseBGM(bool pause, eBGMType slot);
  static void PauseAllBGM(bool pause);
  static bool IsPlayingBGM();
  static int32 GetPlayingBGMDataID();         // the scene's music; 0: none
  static int32 GetBGMLength(int32 sound);     // ms
  static void SceneBGMFadeIn(float seconds);  // 0: at once
  static void SceneBGMFadeOut(float seconds);

  // What the scene's music follows.
  static void SetSceneMusicEvent(SceneMusicSetEvent event);
  static void SetSceneMusicEventWithPitch(SceneMusicSetEvent event, float pitch);
  static void SetSceneMusicRoleHealth(float share);
  static void SetBGMParam(float lifeLeft, MonsterType monster, eBGMType slot);
  static void SetLastBGMParamValue(const std::string& name, float value);
  static void AddSoundEventListener();  // fights change the music
  static bool RemoveSoundEventListener();

  // ---- Volumes: read as 0 to 1, set as 0 to 100 (Volumes.cpp)
  static float AudioVolumeSetting() { return static_cast<float>(Instance()->audioVolumeSetting) / 100; }
  static float BGMVolumeSetting() { return static_cast<float>(Instance()->bgmVolumeSetting) / 100; }
  static float SoundVolumeSetting() { return static_cast<float>(Instance()->soundVolumeSetting) / 100; }
  static void SetAudioVolumeSetting(float percent);  // films and voices
  static void SetBGMVolumeSetting(float percent);
  static void SetSoundVolumeSetting(float percent);
  static void SetVolumeZero();  // until they are reset; the settings stay
  static void ResetSettingVolume();
  static void SetBgmVolumeZero();
  static void ResetBgmSettingVolume();

  using Events = std::vector<Handle<AudioEvent>>;
  int32 audioVolumeSetting = 100, bgmVolumeSetting = 100, soundVolumeSetting = 100;
  std::vector<Handle<SoundVolumeManager>> soundEvents;  // of the scene
  std::array<Handle<AudioEvent>, 6> m_BGMInstance;      // by slot
  Handle<AudioEvent>& BGM(eBGMType slot) { return m_BGMInstance.at(static_cast<size_t>(slot)); }
  SceneMusicSetEvent CurSceneMusicEvent = SceneMusicSetEvent::Reset;
  bool IsInMovie = false;             // fades leave the music alone
  Handle<SceneObject> sound_point;    // who hears
  Handle<SceneObject> sound_point3D;  // what sound points are copied from
  bool soundListenerToCam = false;

  void Awake() override { AwakeDontDestroyOnLoad(); }
  void Update() override;

 private:
  static void LoadBank(const std::string& bank);
  static Handle<AudioEvent> Play(Ptr<Data::SoundCfg> sound, bool isUISound);
  static void PlaySnapshotOf(Ptr<Data::SoundCfg> sound);
  static void StartAtListener(Handle<AudioEvent> event, float volume, int32 position = 0);
  static void SetSoundVolumes(float volume, bool withUI);
  static void SetBGMVolumes(float volume);
  Routine FadeAway(Handle<AudioEvent> event);
  Routine After(float seconds, Action<> play);

  void StartMusic(Ptr<Data::SoundCfg> sound, bool isLoop, eBGMType slot, bool replay, int32 startPosition);
  void PlayMusic(Ptr<Data::SoundCfg> sound, bool isLoop, eBGMType slot, int32 startPosition);
  Routine TryMusic(std::string event, eBGMType slot, int32 startPosition);
  void StopFade();
  bool Follows(SceneMusicSetEvent event);  // in the present state; it is the next one then
  void OnStartBattle();
  void OnFinishBattle();
  void OnMonsterStartFight(const Message<MsgConst>& message);

  Handle<AudioListener> m_Audio_Listener;
  Handle<AudioEmitter> m_Audio_Snapshots;
  Map<int32, std::vector<eBGMType>> m_last_eBGMTypes;  // slots by the scene for which they were started
  int32 m_last_eBGMDataID = 0, m_last_levelID = 0;
  int32 bossLoop = 0;      // whose music it was last
  bool isfadeout = false;  // of the scene's music

  Map<int32, Events> soundMap, uiSoundMap;  // by sound
  Map<int32, Handle<AudioEvent>> plotMap;
  Handle<AudioEvent> m_PlotInstance;
  Map<std::string, float> dicSoundParams{{"Material", 1}, {"Intensity", 1}};
};
