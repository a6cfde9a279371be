#pragma once
#include <memory>

#include "engine/audio/Speech.h"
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
  static const std::vector<Handle<VoiceSpeaker>>& All() { return all_; }

  Shared<VoicePlayer> player;
  float volume = 1;
  const std::shared_ptr<SpeechReader> speech = std::make_shared<SpeechReader>();
  bool IsPlaying() const { return speech->IsHeard(); }  // he speaks

  void Awake() override { all_.push_back(this); }
  void OnDestroy() override { std::erase(all_, Handle<VoiceSpeaker>(this)); }

 private:
  static inline std::vector<Handle<VoiceSpeaker>> all_;
};
