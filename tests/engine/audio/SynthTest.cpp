#include <gtest/gtest.h>

#include "engine/audio/Synth.h"

namespace {

// How often it crosses zero upwards in a second.
float PitchOf(const std::vector<float>& samples) {
  int waves = 0;
  for (size_t i = 1; i < samples.size(); i++) waves += samples[i - 1] < 0 && samples[i] >= 0;
  return static_cast<float>(waves) * Synth::kRate / static_cast<float>(samples.size());
}

TEST(Synth, TonesAndTunesAreHeardAtTheirTime) {
  auto tone = Synth::Make("tones:\n  Sine 0.5 0.5 0.4 880 fade=0");
  ASSERT_EQ(tone.size(), static_cast<size_t>(Synth::kRate));
  EXPECT_EQ(*std::max_element(tone.begin(), tone.begin() + Synth::kRate / 2), 0);
  EXPECT_NEAR(PitchOf({tone.begin() + Synth::kRate / 2, tone.end()}), 880, 4);

  auto tune = Synth::Make("beat: 0.25\nrounds: 2\ntunes:\n  Sine 0.4 \"a4:2 - a#4\" fade=0");
  ASSERT_EQ(tune.size(), static_cast<size_t>(2 * Synth::kRate));
  EXPECT_NEAR(PitchOf({tune.begin(), tune.begin() + Synth::kRate / 2}), 440, 4);
  EXPECT_NEAR(PitchOf({tune.end() - Synth::kRate / 4, tune.end()}), 466, 8);

  // A short tune goes on until the longest has ended, and is heard in its rounds alone.
  auto piece = Synth::Make("beat: 0.1\nrounds: 2\ntunes:\n  Sine 0 \"-:10\"\n  Sine 0.4 \"a4\" fade=0 rounds=\"2\"");
  ASSERT_EQ(piece.size(), static_cast<size_t>(2 * Synth::kRate));
  EXPECT_EQ(*std::max_element(piece.begin(), piece.begin() + Synth::kRate), 0);
  EXPECT_NEAR(PitchOf({piece.begin() + Synth::kRate, piece.end()}), 440, 12);

  // What sounds longer than a loop goes on at its beginning.
  auto loop = Synth::Make("tones:\n  Sine 0.5 1 0.4 880 fade=0", 1);
  ASSERT_EQ(loop.size(), static_cast<size_t>(Synth::kRate));
  EXPECT_NEAR(PitchOf(loop), 880, 4);

  EXPECT_THROW(Synth::Make("tunes:\n  Sine 0.4 \"h4\""), std::exception);
}

}  // namespace
