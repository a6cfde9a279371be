/*
 * Sends made-up voices through SpeechWriter and SpeechReader and measures what comes out. The
 * writer cuts samples into pieces of text, the reader takes them one by one, and Mix yields stereo
 * at twice the rate of speech, so each piece fills 2 * kPiece pairs of samples.
 */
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
    // At half volume a voice of 0.4 arrives as 0.2.
    for (float sample : out) loudest = std::max(loudest, sample);
  }
  return loudest;
}

TEST(SpeechTest, ArrivesAsItWasSaidAndSilenceIsNotSent) {
  size_t pieces;
  EXPECT_NEAR(Heard(0.4f, &pieces), 0.2f, 0.05f);
  // A second of speech makes fifty pieces; near silence must make far fewer.
  EXPECT_EQ(pieces, 50u);
  EXPECT_NEAR(Heard(0.001f, &pieces), 0, 0.002f);
  EXPECT_LT(pieces, 20u);
}

// How much of a pitch is in it.
float Part(const std::vector<float>& samples, float pitch) {
  float sine = 0, cosine = 0;
  for (size_t i = 0; i < samples.size(); i++) {
    const float turn = 2 * 3.14159265f * pitch * static_cast<float>(i) / (2 * Speech::kRate);
    sine += samples[i] * std::sin(turn);
    cosine += samples[i] * std::cos(turn);
  }
  return std::hypot(sine, cosine);
}

TEST(SpeechTest, DoesNotHiss) {
  std::vector<float> tone(Speech::kRate / 2), heard;
  for (size_t i = 0; i < tone.size(); i++)
    tone[i] = 0.4f * std::sin(2 * 3.14159265f * 3000 * static_cast<float>(i) / Speech::kRate);
  SpeechWriter writer;
  SpeechReader reader;
  for (auto& piece : writer.Write(tone)) {
    reader.Read(piece);
    float out[4 * Speech::kPiece] = {};
    reader.Mix(out, 2 * Speech::kPiece, 1);
    for (size_t i = 0; i < std::size(out); i += 2) heard.push_back(out[i]);
  }
  // Doubling the rate without smoothing mirrors a tone at the rate minus its pitch: at 16000, a
  // tone of 3000 would also sound at 13000.
  EXPECT_GT(Part(heard, 3000), 10 * Part(heard, 13000));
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
  // Of the thousand pieces no more than sixteen may be kept, about a third of a second, or speech
  // would lag behind for good.
  EXPECT_FALSE(reader.IsHeard());
}

}  // namespace
