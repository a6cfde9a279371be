#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

class AudioEvent;

// Turns what plays into samples for two speakers, Synth::kRate a second.
class Mixer {
 public:
  using Samples = std::shared_ptr<const std::vector<float>>;
  using Library = std::function<Samples(const std::string& event)>;  // null while a sound is made

  explicit Mixer(Library soundOf) : soundOf_(std::move(soundOf)) {}
  void Follow();                     // once a frame: what plays and is said, how loud and from where
  void Mix(float* out, int frames);  // of two samples, left and right; another thread may call it
  size_t Voices() const { return voices_.size(); }

  // Each event has its text below /Sounds/ of the shipped content: "event:/ui/button" is /Sounds/ui/button.txt.
  // Without one, or with a mistake in it, there is nothing to hear.
  static Samples Make(const std::string& event);

 private:
  void TakeSpeech();

  struct Voice {
    const AudioEvent* event = nullptr;  // only compared
    Samples samples;
    double place = 0;  // in the samples
    float pitch = 1;
    bool loop = false, isPaused = false, isEnding = false;
    float left = 0, right = 0, wantedLeft = 0, wantedRight = 0;
  };
  Library soundOf_;
  std::mutex lock_;
  std::vector<Voice> voices_;
  std::vector<float> speech_;  // of all members of a room, from now on
  uint64_t clock_ = 0;         // samples heard so far
};
