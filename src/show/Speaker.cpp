#include "show/Speaker.h"

#include <SDL.h>

#include "engine/audio/Synth.h"

Speaker::Speaker() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return;
  SDL_AudioSpec wanted{};
  wanted.freq = Synth::kRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.userdata = &mixer_;
  wanted.callback = [](void* mixer, Uint8* out, int bytes) {
    static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(out), bytes / static_cast<int>(2 * sizeof(float)));
  };
  device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!device_) return;
  maker_ = std::thread([this] { MakeSounds(); });
  SDL_PauseAudioDevice(device_, 0);
}

Speaker::~Speaker() {
  if (device_) SDL_CloseAudioDevice(device_);
  if (!maker_.joinable()) return;
  {
    std::lock_guard guard(making_);
    isOver_ = true;
  }
  wanted_.notify_one();
  maker_.join();
}

void Speaker::Follow() {
  if (device_) mixer_.Follow();
}

void Speaker::MakeSounds() {
  for (;;) {
    std::string event;
    {
      std::unique_lock guard(making_);
      wanted_.wait(guard, [&] { return isOver_ || !queue_.empty(); });
      if (isOver_) return;
      event = queue_.front();
      queue_.erase(queue_.begin());
    }
    auto sound = Mixer::Make(event);
    std::lock_guard guard(making_);
    sounds_[event] = std::move(sound);
  }
}

Mixer::Samples Speaker::SoundOf(const std::string& event) {
  std::lock_guard guard(making_);
  auto [sound, isNew] = sounds_.try_emplace(event);
  if (isNew) {
    queue_.push_back(event);
    wanted_.notify_one();
  }
  return sound->second;
}
