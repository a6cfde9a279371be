#pragma once
#include <condition_variable>
#include <thread>
#include <unordered_map>

#include "engine/audio/Mixer.h"

// Lets the game's sounds be heard, and hears what the microphone does. Without a device everything goes on in silence.
class Speaker {
 public:
  Speaker();
  ~Speaker();
  Speaker(const Speaker&) = delete;
  bool IsThere() const { return device_; }
  void Follow();  // once a frame

 private:
  void Plug();  // a device that is lost stays until there is another
  void Listen();
  void MakeSounds();
  Mixer::Samples SoundOf(const AudioEvents::Description& event);

  unsigned device_ = 0, microphone_ = 0;
  size_t known_ = 0;     // events
  double nextPlug_ = 0;  // s
  Mixer mixer_{[this](auto& event) { return SoundOf(event); }};

  // Sounds are made beside the game: music takes a while.
  std::thread maker_;
  std::mutex making_;
  std::condition_variable wanted_;
  std::vector<AudioEvents::Description> queue_;
  std::unordered_map<std::string, Mixer::Samples> sounds_;  // null while it is made
  bool isOver_ = false;
};
