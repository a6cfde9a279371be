/*
 * Keeps hold of one event instance for its object: Play lets go of the previous one, creates the
 * next, sets it up and starts it, while later calls change that instance in place. The listener
 * hands its own place and turn to the output.
 */
#include "engine/audio/AudioEmitter.h"

void AudioEmitter::SetEvent(const std::string& path) {
  if (path.empty() || path == event) return;
  LetGo();
  event = path;
}

// A cry that is let go of stays where it was last placed, as LateUpdate moves the current instance
// only.
void AudioEmitter::LetGo() {
  if (instance_) instance_->loop ? instance_->Release() : instance_->ReleaseAtEnd();
  instance_ = nullptr;
}

void AudioEmitter::Play() {
  LetGo();
  instance_ = AudioEvents::Create(event);
  if (!instance_) return;
  instance_->position = object->Position();
  instance_->isPlaced = true;
  if (overridesAttenuation && maxDistance > minDistance) instance_->reach = {minDistance, maxDistance};
  instance_->volume = volume;
  for (auto& [name, value] : parameters_) instance_->SetParameter(name, value);
  instance_->Start();
}

void AudioEmitter::Stop() {
  if (instance_) instance_->Release();
}

bool AudioEmitter::IsPlaying() const { return instance_ && instance_->IsPlaying(); }

void AudioEmitter::SetParameter(const std::string& name, float value) {
  parameters_[name] = value;
  if (instance_) instance_->SetParameter(name, value);
}

// The rate isn't kept: the next Play begins at volume again.
void AudioEmitter::SetVolumeRate(float rate) {
  if (instance_) instance_->volume = volume * rate;
}

void AudioEmitter::Fields(FieldList& f) {
  f("event", event, Optional)("volume", volume, Optional)("overridesAttenuation", overridesAttenuation, Optional);
  f("minDistance", minDistance, Optional)("maxDistance", maxDistance, Optional);
}

void AudioListener::LateUpdate() {
  AudioOutput::Get().listenerPosition = object->Position();
  AudioOutput::Get().listenerRotation = object->Rotation();
}
