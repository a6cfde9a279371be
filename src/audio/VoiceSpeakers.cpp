/*
 * Guards the microphone and tracks who is muted. MicrophonePermission turns the recorder's
 * autoStart off in Awake and on again once access is granted, either at once or after Ask has
 * waited for the answer. SpeakerNet copies the "mute" property that VoicePlayerEx writes.
 */
#include "audio/VoiceSpeakers.h"

#include "engine/audio/Voice.h"
#include "engine/platform/Microphone.h"
#include "engine/scene/Scenes.h"

void MicrophonePermission::Awake() {
  recorder_ = Get<VoiceRecorder>();
  if (recorder_) recorder_->autoStart = false;
}

void MicrophonePermission::CheckPermissionAndAutoStart() {
  if (Microphone::Get().isAuthorized) return SetPermissionAndAuto(true);
  // The flag stays set until the answer arrives, so repeated calls lead to one request.
  if (!std::exchange(isRequesting_, true)) StartRoutine(Ask());
}
Routine MicrophonePermission::Ask() {
  AWAIT(Done(Microphone::Get().RequestAuthorization()));
  SetPermissionAndAuto(Microphone::Get().isAuthorized);
}

void MicrophonePermission::SetPermissionAndAuto(bool granted) {
  isRequesting_ = false;
  // Only a change counts: a first refusal matches the initial false and passes without a message.
  if (std::exchange(hasPermission_, granted) == granted) return;
  Console::Info(granted ? "The microphone may be used" : "The microphone may not be used");
  if (granted && recorder_) recorder_->autoStart = true;
}

// --- members ---

static constexpr const char* kMuted = "mute";
void VoicePlayerEx::Mute(VoicePlayer& player) { player.properties[kMuted] = true; }
void VoicePlayerEx::Unmute(VoicePlayer& player) { player.properties[kMuted] = false; }
bool VoicePlayerEx::IsMuted(const VoicePlayer& player) { return player.properties.Or(kMuted); }

void SpeakerNet::Awake() {
  speaker_ = Get<VoiceSpeaker>();
  Scenes::KeepAcrossLoads(object);
  all_.push_back(this);
}
void SpeakerNet::OnPlayerPropertiesUpdate(const VoicePlayer& player) {
  // Updates about other members are ignored, by actor number.
  if (speaker_ && speaker_->player && speaker_->player->actorNumber == player.actorNumber)
    SetMutedState(VoicePlayerEx::IsMuted(player));
}
