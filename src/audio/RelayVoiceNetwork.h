#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

// Lets the members of a room talk to one another.
class RelayVoiceNetwork final : public Component {
 public:
  static Handle<RelayVoiceNetwork> Instance() {
    static Handle<RelayVoiceNetwork> instance;
    if (!instance) instance = SceneObject::Create("RelayVoiceNetwork singleton")->Add<RelayVoiceNetwork>();
    return instance;
  }

  bool IsMicrophoneOpen() const { return isMicrophoneOpen; }
  bool IsTeamSoundOpen() const { return isTeamSoundOpen; }
  void OnSetMicrophoneEnabled(bool flag) { NOT_SHOWN; }
  void OnSetTeamSoundEnabled(bool flag) { NOT_SHOWN; }

 private:
  bool isMicrophoneOpen = false;
  bool isTeamSoundOpen = true;
};
