#include "show/Speaker.h"

#include <SDL.h>

#include "engine/audio/Synth.h"
#include "engine/audio/Voice.h"
#include "engine/platform/Microphone.h"

Speaker::Speaker() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return;
  Microphone::Get().willAllow = SDL_GetNumAudioDevices(1) > 0;  // opened when he switches it on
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
  for (auto device : {device_, microphone_})
    if (device) SDL_CloseAudioDevice(device);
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
  Listen();
}

void Speaker::Listen() {
  auto& player = Microphone::Get();
  if (player.isOn != (microphone_ != 0)) {
    SDL_AudioSpec wanted{};
    wanted.freq = Speech::kRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 1;
    wanted.samples = 512;
    if (microphone_) SDL_CloseAudioDevice(microphone_);
    microphone_ = player.isOn ? SDL_OpenAudioDevice(nullptr, 1, &wanted, nullptr, 0) : 0;
    player.isOn = microphone_ != 0;
    if (microphone_) SDL_PauseAudioDevice(microphone_, 0);
  }
  if (!microphone_) return;
  const size_t known = player.said.size(), bytes = SDL_GetQueuedAudioSize(microphone_);
  player.said.resize(known + bytes / sizeof(float));
  SDL_DequeueAudio(microphone_, player.said.data() + known, static_cast<Uint32>(bytes));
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
