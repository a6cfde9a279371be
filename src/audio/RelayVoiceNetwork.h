#pragma once
#include <string>

#include "core/Singletons.h"

class VoiceSpeaker;

// Lets the members of a team battle's room hear each other, in a voice room of its own that follows theirs.
class RelayVoiceNetwork final : public MonoSingleton<RelayVoiceNetwork> {
 public:
  void AddStateChanged() { NOT_SHOWN; }     // from now on it follows the room that this client is in
  void RemoveStateChanged() { NOT_SHOWN; }  // no longer
  void GetPermissionAndAutoStart() { NOT_SHOWN; }

  // Other members are known by their role's id as text. Absent: isn't heard.
  Handle<VoiceSpeaker> GetSpeakerByName(const std::string& name) const { return nullptr; }

  bool IsMicrophoneOpen() const { return false; }
  void SetIsMicrophoneOpen(bool isOpen) { NOT_SHOWN; }
  void OnSetMicrophoneEnabled(bool flag) { NOT_SHOWN; }  // only while in the voice room, like the next
  bool IsTeamSoundOpen() const { return false; }
  void OnSetTeamSoundEnabled(bool flag) { NOT_SHOWN; }
};
