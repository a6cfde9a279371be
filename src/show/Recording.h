#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/audio/Mixer.h"

// What the speakers would get. It ends as PATH.wav, and in PATH.txt stands how often each event has begun.
class Recording {
 public:
  explicit Recording(std::string path);
  Recording(const Recording&) = delete;
  ~Recording();
  void Add(float seconds);  // those that have just passed

 private:
  void WriteSound() const;

  std::string path_;
  std::unordered_map<std::string, int32> before_;  // so often each event had begun
  std::unordered_map<std::string, Mixer::Samples> sounds_;
  Mixer mixer_;
  std::vector<float> samples_;
};
