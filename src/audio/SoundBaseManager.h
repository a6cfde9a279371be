#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class AudioEmitter;

// A sound that comes from its object. It plays at its own volume times a rate, which holds what the player has set.
class SoundBaseManager : public Component {
 public:
  std::string soundEvent;
  float volume = 1;
  float volumeRate = 0;
  Vector2 attenuation;  // from where it gets quieter, and from where it is as quiet as can be

  void SoundInitialize();  // before, everything is only remembered
  void SetEvent(const std::string& event);
  void SetVolume(float newVolume);
  void SetVolumeRate(float rate);
  void SetSoundAttenuation(float minDistance, float maxDistance);
  void SetParameter(const std::string& name);  // to its present value

  void SoundPlay();
  void SoundStop();
  bool IsPlaying() const;
  bool IsEnding() const { return isEnding_; }  // it still fades away
  void SoundFadein(float seconds);
  void SoundFadeout(bool toStop, float seconds);

  void Fields(FieldList& f) override;

 protected:
  void ApplyVolume();
  void ApplyAttenuation();
  bool HasInstance() const;
  Handle<AudioEmitter> eventEmitter;

 private:
  void StopFade();
  Routine Fade(float seconds, bool in, bool toStop);
  Handle<RoutineRun> soundFade;
  bool isEnding_ = false;
};
