#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/audio/AudioEvents.h"

class SpeechReader;

// Turns what plays into samples for two speakers, Synth::kRate a second.
class Mixer {
 public:
  using Samples = std::shared_ptr<const std::vector<int16>>;  // music is long: floats would take twice the memory
  using Library = std::function<Samples(const AudioEvents::Description& event)>;  // null while a sound is made

  explicit Mixer(Library soundOf) : soundOf_(std::move(soundOf)) {}
  void Follow();                     // once a frame: what plays, how loud and from where
  void Mix(float* out, int frames);  // of two samples, left and right; another thread may call it
  size_t Voices() const { return voices_.size(); }

  // Each event has its text below /Sounds/ of the shipped content: "event:/ui/button" is /Sounds/ui/button.txt.
  // Without one, or with a mistake in it, there is nothing to hear.
  static Samples Make(const AudioEvents::Description& event);

 private:
  struct Voice {
    int32 beginning = 0;  // of its event
    Samples samples;
    double place = 0;   // in the samples
    int32 fade = 2500;  // samples in which its volume comes near to what is wanted
    float pitch = 1, tune = 1;
    bool loop = false, isPaused = false, isEnding = false;
    bool isDouble = false;  // another one is heard for it
    float left = 0, right = 0, wantedLeft = 0, wantedRight = 0;
  };
  Voice& Begin(const AudioEvent& event, Samples samples, float left, float right);

  Library soundOf_;
  std::mutex lock_;
  std::vector<Voice> voices_;
  size_t blows_ = 0;
  std::vector<std::pair<std::shared_ptr<SpeechReader>, float>> speeches_;  // and how loud
};
