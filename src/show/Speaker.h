#pragma once
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

class AudioEvent;

// Lets the game's sounds be heard. Each event has its text below /Sounds/ of the shipped content: "event:/ui/button" is
// /Sounds/ui/button.txt. Without a device everything goes on in silence.
class Speaker {
 public:
  Speaker();
  ~Speaker();
  Speaker(const Speaker&) = delete;
  void Follow();  // once a frame: what plays, how loud and from where

 private:
  using Samples = std::shared_ptr<const std::vector<float>>;
  struct Voice {
    const AudioEvent* event = nullptr;  // only compared
    Samples samples;
    double place = 0;  // in the samples
    float pitch = 1;
    bool loop = false, isPaused = false, isEnding = false;
    float left = 0, right = 0, wantedLeft = 0, wantedRight = 0;
  };
  void Mix(float* out, int frames);
  void MakeSounds();
  Samples SoundOf(const std::string& path);

  unsigned device_ = 0;
  std::mutex lock_;
  std::vector<Voice> voices_;

  // Sounds are made beside the game: music takes a while.
  std::thread maker_;
  std::mutex making_;
  std::condition_variable wanted_;
  std::vector<std::string> queue_;
  std::unordered_map<std::string, Samples> sounds_;  // null while it is made, empty where there is none
  bool isOver_ = false;
};
