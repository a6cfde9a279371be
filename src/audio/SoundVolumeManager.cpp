/*
 * Ties one sound component into SoundManager. Awake enters it in soundEvents if it has an event,
 * which lets StopAllSound, SetSoundVolumes and PlayAll3DSound reach it, and OnDestroy takes it out
 * again. playOnAwake is acted on by PlayAll3DSound, not by Awake.
 */
#include "audio/SoundVolumeManager.h"

#include "audio/SoundManager.h"
#include "engine/audio/AudioEmitter.h"

void SoundVolumeManager::Fields(FieldList& f) {
  SoundBaseManager::Fields(f);
  f("playOnAwake", playOnAwake, Optional)("playOnEnable", playOnEnable, Optional);
}

void SoundVolumeManager::Awake() {
  SoundInitialize();
  eventEmitter->event = soundEvent;
  eventEmitter->overridesAttenuation = false;
  ApplyVolume();
  if (attenuation.y > 0) ApplyAttenuation();
  if (!soundEvent.empty()) SoundManager::Instance()->soundEvents.push_back(this);
}

void SoundVolumeManager::OnEnable() {
  if (playOnEnable) SoundPlay();
}

void SoundVolumeManager::OnDestroy() {
  SoundStop();
  if (SoundManager::Exists()) std::erase(SoundManager::Instance()->soundEvents, Handle<SoundVolumeManager>(this));
}
