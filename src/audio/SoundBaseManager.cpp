/*
 * Plays one sound event from an emitter on the component's own object and fades it by moving the
 * rate. Until SoundInitialize has got the emitter, values stay in the fields and playing does
 * nothing. One fade runs at a time: SoundPlay, SoundStop and both fades call StopFade first, as an
 * older routine would go on writing the rate and could stop the sound.
 */
#include "audio/SoundBaseManager.h"

#include "audio/SoundManager.h"
#include "engine/audio/AudioEmitter.h"

void SoundBaseManager::Fields(FieldList& f) {
  f("soundEvent", soundEvent, Optional)("volume", volume, Optional)("attenuation", attenuation, Optional);
}

void SoundBaseManager::SoundInitialize() {
  eventEmitter = object->GetOrAdd<AudioEmitter>();
  volumeRate = SoundManager::SoundVolumeSetting();
}

void SoundBaseManager::SetEvent(const std::string& event) {
  soundEvent = event;
  if (eventEmitter) eventEmitter->SetEvent(event);
}
void SoundBaseManager::SetVolume(float newVolume) {
  volume = newVolume;
  ApplyVolume();
}
void SoundBaseManager::SetVolumeRate(float rate) {
  volumeRate = rate;
  if (eventEmitter) eventEmitter->SetVolumeRate(rate);
}
void SoundBaseManager::SetSoundAttenuation(float minDistance, float maxDistance) {
  attenuation = {minDistance, maxDistance};
  ApplyAttenuation();
}
void SoundBaseManager::SetParameter(const std::string& name) {
  if (eventEmitter) eventEmitter->SetParameter(name, SoundManager::GetSoundParam(name));
}

void SoundBaseManager::ApplyVolume() {
  if (!eventEmitter) return;
  eventEmitter->volume = volume;
  eventEmitter->SetVolumeRate(volumeRate);
}
void SoundBaseManager::ApplyAttenuation() {
  if (!eventEmitter) return;
  eventEmitter->overridesAttenuation = true;
  eventEmitter->minDistance = attenuation.x;
  eventEmitter->maxDistance = attenuation.y;
}

bool SoundBaseManager::HasInstance() const { return eventEmitter && eventEmitter->Instance(); }
bool SoundBaseManager::IsPlaying() const { return eventEmitter && !soundEvent.empty() && eventEmitter->IsPlaying(); }

void SoundBaseManager::SoundPlay() {
  if (!eventEmitter || soundEvent.empty()) return;
  StopFade();
  eventEmitter->Play();
  ApplyVolume();
  if (auto playing = eventEmitter->Instance()) playing->SetPaused(false);
}
void SoundBaseManager::SoundStop() {
  if (!HasInstance()) return;
  StopFade();
  eventEmitter->Stop();
}

// --- fades ---

void SoundBaseManager::StopFade() {
  if (soundFade) StopRoutine(soundFade);
  soundFade = nullptr;
  isEnding_ = false;
}
void SoundBaseManager::SoundFadein(float seconds) {
  if (!HasInstance()) return;
  StopFade();
  soundFade = StartRoutine(Fade(seconds, true, false));
}
void SoundBaseManager::SoundFadeout(bool toStop, float seconds) {
  if (!HasInstance()) return;
  StopFade();
  // Has to follow StopFade, which clears the flag.
  isEnding_ = toStop;
  soundFade = StartRoutine(Fade(seconds, false, toStop));
}

// The player's setting is read once, as the full rate, and later changes of it aren't followed.
// With 0.8 and half a second there are 5 steps: fading in gives 0.16, 0.32 and so on up to 0.8,
// fading out 0.64, 0.48 and so on down to 0.
Routine SoundBaseManager::Fade(float seconds, bool in, bool toStop) {
  constexpr float kStep = 0.1f;  // s
  const float full = SoundManager::SoundVolumeSetting();
  const int32 steps = ToInt(seconds / kStep);
  SetVolumeRate(in ? 0 : full);
  for (int32 step = 1; step <= steps; step++) {
    AWAIT(Seconds(kStep));
    SetVolumeRate(full * static_cast<float>(in ? step : steps - step) / static_cast<float>(steps));
  }
  // With no steps, as for 0 seconds, the loop and its division are skipped and this line alone
  // brings the end value.
  SetVolumeRate(in ? full : 0);
  if (toStop) eventEmitter->Stop();
}
