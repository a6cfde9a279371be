#pragma once
#include <string>

#include "core/Singletons.h"
#include "engine/audio/Speech.h"

class MicrophonePermission;
class RelayManager;
class VoiceRecorder;
class VoiceSpeaker;

// Lets the members of a team battle's room hear each other, in a voice room of their own.
class RelayVoiceNetwork final : public MonoSingleton<RelayVoiceNetwork> {
 public:
  void AddStateChanged() { isFollowing_ = true; }      // goes along into the room that this client is in
  void RemoveStateChanged() { isFollowing_ = false; }  // into no other, but out of this one

  // Who leaves stays out, whatever room he enters, until he joins again.
  void Disconnect() { hasLeft_ = true; }
  bool ConnectAndJoinRoom();  // of any kind; false outside of one

  // Other members are known by their role's id as text. Absent: isn't there.
  Handle<VoiceSpeaker> GetSpeakerByName(const std::string& name) const;

  bool IsMicrophoneOpen() const;
  void SetIsMicrophoneOpen(bool isOpen);
  bool IsTeamSoundOpen() const { return isTeamSoundOpen_; }
  // The player's switches, which do nothing outside of a voice room.
  void OnSetMicrophoneEnabled(bool flag);
  void OnSetTeamSoundEnabled(bool flag);

  void Awake() override;
  void Update() override;

 private:
  bool InRoom() const;
  void Enter(const std::string& room);
  void Restart();
  void Try();
  void Speak();
  void Balance();

  Handle<RelayManager> voice_;
  Handle<VoiceRecorder> recorder_;
  Handle<MicrophonePermission> permission_;
  std::string room_, key_;  // that it is in, or on the way to
  float untilNextTry_ = 0;  // s
  SpeechWriter speech_;
  bool isFollowing_ = false, hasLeft_ = false, isInRoom_ = false, triesAsHost_ = false;
  bool isTalk_ = false;
  bool isTeamSoundOpen_ = true;
};
