#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class AudioListener;
class Camera;
class SoundBaseManager;

// Where a sound of the world map comes from. It has a voice for each side.
class WorldMapAudioPoint final : public Component {
 public:
  int32 worldID = -1;
  int32 chapterId = 0;
  int32 level_chapterId = -1;  // whose levels are chosen here; below 1: none's
  Vector2 volume;              // last heard, left and right
  int32 audioNum = -1;         // its place in the list; below 0: it has no voices
  std::string eventName;
  Handle<SoundBaseManager> audioLeft, audioRight;
  Handle<SceneObject> followItem;

  void EventInitialize();
  bool IsValid() const { return !eventName.empty() && audioNum >= 0 && audioLeft && audioRight; }

  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;
};

// What the world map sounds like: the whole world, each place by where it lies in the view, or one chapter alone.
class WorldMapAudioManager final : public Component {
 public:
  std::vector<Handle<WorldMapAudioPoint>> audioPoints;
  Handle<Camera> cam;
  Handle<WorldMapAudioPoint> audioWorld;  // everywhere the same
  Handle<WorldMapAudioPoint> sun, moon, audioSunBurning;
  bool audioIn = false;  // places are mixed by the view
  float distanceCompensation = 3, camSizeNearCompensation = 2, camSizeFarCompensation = 3;
  Handle<AudioListener> listener;
  float volumeFocus = 2;  // of a chapter alone
  Vector2 midPoint{0.5f, 0.5f};
  float disMax = 0.70710678f;

  void AudioInitialize();
  static void audioStart(Handle<SoundBaseManager> emitter);  // unless it plays on
  void AudioStart();                                         // the map is shown
  void AudioMute();                                          // and hidden
  void AudioPlay();                                          // another world has come
  void AudioStop();
  void ResetEvent();
  void AudioWorldToArea(int32 chapterID);

  void Awake() override { AudioInitialize(); }
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  std::vector<Handle<WorldMapAudioPoint>> Valid() const;
  Handle<SoundBaseManager> MakeVoice(const WorldMapAudioPoint& point, const char* side, float x);
  Vector2 VolumeOf(const WorldMapAudioPoint& point, float radius, float gain) const;
  void Mix(bool isIn);
  Routine ToArea(int32 chapter);
  void StepToArea(int32 chapter, float worldVolume);
  void EndInArea(int32 chapter);
  Handle<RoutineRun> toArea_;
};

// Stands in the way of sun and moon: whoever passes is heard from there on.
class WorldMapSun final : public Component {
 public:
  bool toSun = false;  // the moon goes, the sun comes
  Handle<WorldMapAudioManager> audioManager;
  void OnTriggerEnter(Handle<Collider> other) override;
  void Fields(FieldList& f) override { f("toSun", toSun, Optional)("audioManager", audioManager, Optional); }
};
