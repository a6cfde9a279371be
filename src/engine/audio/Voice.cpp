/*
 * Packs samples into signed bytes on a logarithmic scale and back, and queues them for a speaker.
 */
#include "engine/audio/Voice.h"

#include <cmath>

// Quiet sounds need the finer steps.
std::string Speech::Pack(const std::vector<float>& samples) {
  std::string bytes;
  for (float sample : samples) {
    // 0.01 becomes step 29 of 127; even steps would leave it only 1.
    const float loudness = std::log1p(255 * std::min(std::abs(sample), 1.0f)) / std::log(256.0f);
    bytes += static_cast<char>(std::lround(std::copysign(127 * loudness, sample)));
  }
  return bytes;
}

std::vector<float> Speech::Unpack(std::string_view bytes) {
  std::vector<float> samples;
  for (char byte : bytes) {
    const auto step = static_cast<float>(static_cast<signed char>(byte));
    samples.push_back(std::copysign((std::pow(256.0f, std::abs(step) / 127) - 1) / 255, step));
  }
  return samples;
}

// Samples that would exceed the limit are dropped as a whole, not in part.
void VoiceSpeaker::Say(const std::vector<float>& samples) {
  if (said.size() + samples.size() <= Speech::kRate) said.insert(said.end(), samples.begin(), samples.end());
}
