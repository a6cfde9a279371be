#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "lang/Map.h"

// Somebody in a room in which people talk. Everybody there sees the properties.
struct VoicePlayer {
  int32 actorNumber = 0;
  std::string nickName;
  Map<std::string, bool> properties;
};

// What is said: samples from -1 to 1, and how they go over the network, a byte each.
struct Speech {
  static constexpr int32 kRate = 8000;  // a second
  static std::string Pack(const std::vector<float>& samples);
  static std::vector<float> Unpack(std::string_view bytes);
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

  void Say(const std::vector<float>& samples);  // more than a second at once is lost
  std::vector<float> said;                      // not taken by the mixer yet
  uint64 saidUntil = 0;                         // the mixer's clock

  static const std::vector<Handle<VoiceSpeaker>>& All() { return all_; }
  void Awake() override { all_.push_back(this); }
  void OnDestroy() override { std::erase(all_, Handle<VoiceSpeaker>(this)); }

 private:
  static inline std::vector<Handle<VoiceSpeaker>> all_;
};
