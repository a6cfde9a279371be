/*
 * Plays the game's sound through SDL and makes the samples on a second thread. Follow asks for
 * short sounds ahead of time, drives the mixer, replaces a stopped device and collects what the
 * microphone heard. SDL calls the mixer from its own audio thread, while the queue, the sound
 * table and the end flag are shared with the maker thread and touched only under making_.
 */
#include "show/Speaker.h"

#include <SDL.h>
#include <fcntl.h>
#include <unistd.h>

#include "engine/audio/Speech.h"
#include "engine/audio/Synth.h"
#include "engine/platform/Microphone.h"
#include "engine/scene/Time.h"

// What the sound library tries, it tells the player's terminal.
class Hush {
 public:
  // The member terminal_ is set before this body runs, so the old stderr is already kept when
  // /dev/null takes its place.
  Hush() {
    const int nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDERR_FILENO);
    close(nowhere);
  }
  ~Hush() {
    dup2(terminal_, STDERR_FILENO);
    close(terminal_);
  }

 private:
  const int terminal_ = dup(STDERR_FILENO);
};

// No changes are allowed, so SDL converts where the hardware differs and callers get the format
// they asked for.
static SDL_AudioDeviceID Open(bool isMicrophone, const SDL_AudioSpec& wanted) {
  const Hush hush;
  return SDL_OpenAudioDevice(nullptr, isMicrophone, &wanted, nullptr, 0);
}

Speaker::Speaker() {
  if (const Hush hush; SDL_InitSubSystem(SDL_INIT_AUDIO)) return;
  Microphone::Get().willAllow = SDL_GetNumAudioDevices(true) > 0;
  Plug();
  if (device_) maker_ = std::thread([this] { MakeSounds(); });
}

void Speaker::Plug() {
  SDL_AudioSpec wanted{};
  wanted.freq = Synth::kRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.userdata = &mixer_;
  // A frame is two floats, or 8 bytes: 8192 bytes are 1024 frames.
  wanted.callback = [](void* mixer, Uint8* out, int bytes) {
    static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(out), bytes / static_cast<int>(2 * sizeof(float)));
  };
  const auto device = Open(false, wanted);
  if (!device) return;
  // Only a successful opening gets here. The new device is still paused, so both never pull from
  // the mixer at once.
  if (device_) SDL_CloseAudioDevice(device_);
  SDL_PauseAudioDevice(device_ = device, 0);
}

Speaker::~Speaker() {
  // Closing ends the callbacks before the mixer goes. The maker looks at isOver_ only between
  // sounds, so join may wait for one to be finished.
  if (microphone_) SDL_CloseAudioDevice(microphone_);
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
  // Short sounds are ready before somebody wants them.
  for (auto& events = AudioEvents::All(); device_ && known_ < events.size(); known_++)
    if (!events[known_].loop) SoundOf(events[known_]);
  if (device_) mixer_.Follow();
  // Headphones are pulled out, and sound servers start anew.
  if (device_ && SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED && Time::unscaledTime > nextPlug_) {
    nextPlug_ = Time::unscaledTime + 3;
    Plug();
  }
  Listen();
}

void Speaker::Listen() {
  auto& microphone = Microphone::Get();
  if (!microphone.isOn) {
    if (microphone_) SDL_CloseAudioDevice(std::exchange(microphone_, 0));
    return;
  }
  if (!microphone_) {
    SDL_AudioSpec wanted{};
    wanted.freq = Speech::kRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 1;
    wanted.samples = Speech::kPiece;
    microphone_ = Open(true, wanted);
    if (!microphone_) {  // not again in each frame
      microphone.isAuthorized = microphone.willAllow = false;
      return;
    }
    SDL_PauseAudioDevice(microphone_, 0);
  }
  // Without a callback SDL queues the recording; it is appended behind what hasn't been read yet.
  const size_t before = microphone.heard.size(), count = SDL_GetQueuedAudioSize(microphone_) / sizeof(float);
  microphone.heard.resize(before + count);
  SDL_DequeueAudio(microphone_, microphone.heard.data() + before, static_cast<Uint32>(count * sizeof(float)));
}

void Speaker::MakeSounds() {
  for (;;) {
    AudioEvents::Description event;
    {
      std::unique_lock guard(making_);
      wanted_.wait(guard, [&] { return isOver_ || !queue_.empty(); });
      if (isOver_) return;
      event = queue_.front();
      queue_.erase(queue_.begin());
    }
    // Made outside the lock, so that SoundOf needn't wait for it.
    auto sound = Mixer::Make(event);
    std::lock_guard guard(making_);
    sounds_[event.path] = std::move(sound);
  }
}

Mixer::Samples Speaker::SoundOf(const AudioEvents::Description& event) {
  std::lock_guard guard(making_);
  // Only the first request for a path queues it; later ones get what is there, which is null until
  // the maker is done.
  auto [sound, isNew] = sounds_.try_emplace(event.path);
  if (isNew) {
    queue_.push_back(event);
    wanted_.notify_one();
  }
  return sound->second;
}
