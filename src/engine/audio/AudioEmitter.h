#pragma once
#include <string>

#include "engine/audio/AudioEvents.h"
#include "engine/scene/SceneObject.h"

// Plays one event at the place of its object. The next one ends a loop; a cry is heard to its end.
class AudioEmitter final : public Component {
 public:
  std::string event;  // path or id
  float volume = 1;
  bool overridesAttenuation = false;
  float minDistance = 0, maxDistance = 0;

  void SetEvent(const std::string& path);  // an empty one changes nothing
  void Play();
  void Stop();
  bool IsPlaying() const;
  Handle<AudioEvent> Instance() const { return instance_; }  // absent before the first Play
  void SetParameter(const std::string& name, float value);   // also for later plays
  void SetVolumeRate(float rate);                            // the instance plays at the own volume times this

  void LateUpdate() override {
    if (instance_) instance_->position = object->Position();
  }
  void OnDestroy() override { Stop(); }
  void Fields(FieldList& f) override;

 private:
  void LetGo();
  Handle<AudioEvent> instance_;
  Map<std::string, float> parameters_;
};

// Marks the object that hears.
class AudioListener final : public Component {
 public:
  void LateUpdate() override;
};
