#include "engine/audio/Speech.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

// Loudness of what is heard of a second in which somebody speaks this loudly.
float Heard(float loudness, size_t* pieces = nullptr) {
  std::vector<float> samples(Speech::kRate);
  for (size_t i = 0; i < samples.size(); i++) samples[i] = loudness * std::sin(static_cast<float>(i) * 0.1f);
  SpeechWriter writer;
  SpeechReader reader;
  float loudest = 0;
  const auto written = writer.Write(samples);
  if (pieces) *pieces = written.size();
  for (auto& piece : written) {
    reader.Read(piece);
    float out[4 * Speech::kPiece] = {};
    reader.Mix(out, 2 * Speech::kPiece, 0.5f);
    for (float sample : out) loudest = std::max(loudest, sample);
  }
  return loudest;
}

TEST(SpeechTest, ArrivesAsItWasSaidAndSilenceIsNotSent) {
  size_t pieces;
  EXPECT_NEAR(Heard(0.4f, &pieces), 0.2f, 0.05f);
  EXPECT_EQ(pieces, 50u);
  EXPECT_NEAR(Heard(0.001f, &pieces), 0, 0.002f);
  EXPECT_LT(pieces, 20u);
}

TEST(SpeechTest, WhatIsDamagedOrTooMuchIsLeftOut) {
  SpeechReader reader;
  reader.Read("");
  reader.Read(std::string(5000, 'x'));
  EXPECT_FALSE(reader.IsHeard());
  SpeechWriter writer;
  const auto piece = writer.Write(std::vector<float>(Speech::kPiece, 0.5f)).at(0);
  for (int i = 0; i < 1000; i++) reader.Read(piece);  // all at once, after a standstill
  float out[2 * 2 * 16 * Speech::kPiece] = {};
  reader.Mix(out, 2 * 16 * Speech::kPiece, 1);
  EXPECT_FALSE(reader.IsHeard());
}

}  // namespace
