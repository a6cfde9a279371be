/*
 * Collects the sound of a run and writes it as a WAV file, with a list of how often each event
 * started. Add appends one stretch of time after another, and the destructor writes both files.
 */
#include "show/Recording.h"

#include <fstream>

#include "engine/audio/Synth.h"

Recording::Recording(std::string path)
    : path_(std::move(path)), mixer_([this](auto& event) {
        // Each sound is made at its first use and kept by path.
        auto [sound, isNew] = sounds_.try_emplace(event.path);
        return isNew ? sound->second = Mixer::Make(event) : sound->second;
      }) {
  // Counts run on from before, so the destructor lists just the difference.
  for (auto& event : AudioEvents::All()) before_[event.path] = AudioEvents::Starts(event.path);
}

void Recording::Add(float seconds) {
  const int frames = ToInt(seconds * Synth::kRate);
  samples_.resize(samples_.size() + static_cast<size_t>(frames) * 2);
  mixer_.Follow();
  // Mixed into the new end. The address is taken after resizing, which may move the samples.
  mixer_.Mix(samples_.data() + samples_.size() - static_cast<size_t>(frames) * 2, frames);
}

Recording::~Recording() {
  std::ofstream starts(path_ + ".txt");
  for (auto& event : AudioEvents::All())
    if (const int32 count = AudioEvents::Starts(event.path) - before_[event.path])
      starts << count << " " << event.path << "\n";
  WriteSound();
}

void Recording::WriteSound() const {
  constexpr int kChannels = 2, kBytes = 2;  // of a sample
  std::ofstream file(path_ + ".wav", std::ios::binary);
  // Writes the lowest bytes first, as WAV wants, which relies on a little-endian machine.
  auto number = [&](uint32 value, int bytes) { file.write(reinterpret_cast<const char*>(&value), bytes); };
  const auto size = static_cast<uint32>(samples_.size() * kBytes);
  file << "RIFF";
  number(36 + size, 4);
  file << "WAVEfmt ";
  number(16, 4);
  number(1, 2);
  number(kChannels, 2);
  number(Synth::kRate, 4);
  number(Synth::kRate * kChannels * kBytes, 4);
  number(kChannels * kBytes, 2);
  number(8 * kBytes, 2);
  file << "data";
  number(size, 4);
  // The low two bytes of a negative number are right for 16 bits: -1 becomes -32767, or 8001 in
  // hex.
  for (float sample : samples_) number(static_cast<uint32>(ToInt(sample * 32767)), kBytes);
}
