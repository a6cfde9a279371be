/*
 * Carries speech as Opus packets of 320 samples. The writer collects samples until a piece is
 * whole, leaves out long silence and encodes the rest; the reader decodes pieces into a queue,
 * from which Mix draws at twice the rate. The lock guards that queue and its state but not the
 * decoder, so Read must not run on two threads at once.
 */
#include "engine/audio/Speech.h"

#include <opus/opus.h>

#include <algorithm>

#include "engine/audio/Synth.h"

using namespace Speech;

static_assert(Synth::kRate == 2 * kRate, "between two samples comes their mean");

SpeechWriter::SpeechWriter() : encoder_(opus_encoder_create(kRate, 1, OPUS_APPLICATION_VOIP, nullptr)) {
  opus_encoder_ctl(encoder_, OPUS_SET_BITRATE(20000));
}
SpeechWriter::~SpeechWriter() { opus_encoder_destroy(encoder_); }

// With 100 samples left over and 600 new ones, two pieces are done and 60 samples wait for the
// next call.
std::vector<std::string> SpeechWriter::Write(std::span<const float> samples) {
  constexpr float kStill = 0.01f;
  constexpr int32 kPause = 15;  // pieces; shorter ones belong to the sentence
  rest_.insert(rest_.end(), samples.begin(), samples.end());
  std::vector<std::string> pieces;
  size_t done = 0;
  for (; rest_.size() - done >= kPiece; done += kPiece) {
    const float* piece = rest_.data() + done;
    const bool isStill = std::all_of(piece, piece + kPiece, [](float sample) { return std::abs(sample) < kStill; });
    stillFor_ = isStill ? stillFor_ + 1 : 0;
    // The first 15 still pieces, 300 ms, are sent; from the 16th on they are dropped until a
    // louder one resets the count.
    if (stillFor_ > kPause) continue;
    unsigned char bytes[400];
    const int32 size = opus_encode_float(encoder_, piece, kPiece, bytes, sizeof bytes);
    if (size > 0) pieces.emplace_back(reinterpret_cast<const char*>(bytes), size);
  }
  rest_.erase(rest_.begin(), rest_.begin() + static_cast<ptrdiff_t>(done));
  return pieces;
}

SpeechReader::SpeechReader() : decoder_(opus_decoder_create(kRate, 1, nullptr)) {}
SpeechReader::~SpeechReader() { opus_decoder_destroy(decoder_); }

void SpeechReader::Read(std::string_view piece) {
  constexpr size_t kBegin = 3 * kPiece, kMost = 15 * kPiece;
  float samples[kPiece];
  const auto* bytes = reinterpret_cast<const unsigned char*>(piece.data());
  const int32 count = opus_decode_float(decoder_, bytes, static_cast<int32>(piece.size()), samples, kPiece, 0);
  if (count <= 0) return;  // damaged
  std::lock_guard guard(lock_);
  samples_.insert(samples_.end(), samples, samples + count);
  // Above 300 ms of backlog only the newest 60 ms stay, so the delay can't keep growing.
  if (samples_.size() > kMost) samples_.erase(samples_.begin(), samples_.end() - kBegin);
  if (samples_.size() >= kBegin) isHeard_ = true;
}

void SpeechReader::Mix(float* out, int frames, float volume) {
  std::lock_guard guard(lock_);
  for (int i = 0; i < frames && isHeard_; i++) {
    float sample = last_;
    // Every other frame takes a new sample and gives its mean with the last one. When the queue is
    // empty, playing stops until Read has gathered 60 ms again.
    if (std::exchange(isBetween_, !isBetween_)) {
      isHeard_ = !samples_.empty();
      last_ = isHeard_ ? samples_.front() : 0;
      if (isHeard_) samples_.pop_front();
      sample = (sample + last_) / 2;
    }
    out[2 * i] += sample * volume;
    out[2 * i + 1] += sample * volume;
  }
}

bool SpeechReader::IsHeard() const {
  std::lock_guard guard(lock_);
  return isHeard_;
}
