#pragma once
#include <vector>

#include "engine/scene/Component.h"

class VoiceRecorder;
class VoiceSpeaker;
struct VoicePlayer;

// Keeps the recorder beside it silent until the player has allowed the microphone.
class MicrophonePermission final : public Component {
 public:
  bool HasPermission() const { return hasPermission_; }
  void SetPermissionAndAuto(bool granted);  // the answer
  void CheckPermissionAndAutoStart();       // asks if need be

  void Awake() override;

 private:
  Routine Ask();
  Handle<VoiceRecorder> recorder_;
  bool hasPermission_ = false, isRequesting_ = false;
};

// Whether somebody's microphone is off, for all to see.
namespace VoicePlayerEx {
void Mute(VoicePlayer& player);
void Unmute(VoicePlayer& player);
bool IsMuted(const VoicePlayer& player);
}  // namespace VoicePlayerEx

// Beside the speaker of another member: what that member has said about its microphone. Silence until then.
class SpeakerNet final : public Component {
 public:
  static const std::vector<Handle<SpeakerNet>>& All() { return all_; }  // to be told of changes
  void OnPlayerPropertiesUpdate(const VoicePlayer& player);
  bool GetMutedState() const { return isMuted_; }
  void SetMutedState(bool isMuted) { isMuted_ = isMuted; }

  void Awake() override;
  void OnDestroy() override { std::erase(all_, Handle<SpeakerNet>(this)); }

 private:
  static inline std::vector<Handle<SpeakerNet>> all_;
  Handle<VoiceSpeaker> speaker_;
  bool isMuted_ = true;
};
