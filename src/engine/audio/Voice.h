#pragma once
#include "engine/scene/Component.h"
#include "lang/Map.h"

// Somebody in a room in which people talk. Everybody there sees the properties.
struct VoicePlayer {
  int32 actorNumber = 0;
  std::string nickName;
  Map<std::string, bool> properties;
};

// Takes in what the player says.
class VoiceRecorder final : public Component {
 public:
  bool autoStart = true;  // records as soon as there is a room
  bool transmits = false;
  void Fields(FieldList& f) override { f("autoStart", autoStart, Optional)("transmits", transmits, Optional); }
};

// Lets somebody else's voice be heard.
class VoiceSpeaker final : public Component {
 public:
  Shared<VoicePlayer> player;
  bool isPlaying = false;  // he speaks
  float volume = 1;
};
