#pragma once
#include <deque>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct OpusDecoder;
struct OpusEncoder;

// Speech on its way to others: pieces of 20 ms, about 50 bytes each. Silence isn't sent.
namespace Speech {
constexpr int32 kRate = 16000;  // samples a second, for one ear
constexpr size_t kPiece = kRate / 50;
}  // namespace Speech

class SpeechWriter {
 public:
  SpeechWriter();
  ~SpeechWriter();
  SpeechWriter(const SpeechWriter&) = delete;
  std::vector<std::string> Write(std::span<const float> samples);  // pieces that have become whole

 private:
  OpusEncoder* encoder_;
  std::vector<float> rest_;
  int32 stillFor_ = 0;  // pieces
};

// What comes unevenly is heard evenly: it waits a little before it begins, and what is late by much is left out.
class SpeechReader {
 public:
  SpeechReader();
  ~SpeechReader();
  SpeechReader(const SpeechReader&) = delete;
  void Read(std::string_view piece);
  void Mix(float* out, int frames, float volume);  // adds two samples a frame, Synth::kRate a second; on any thread
  bool IsHeard() const;

 private:
  OpusDecoder* decoder_;
  mutable std::mutex lock_;
  std::deque<float> samples_;
  bool isHeard_ = false;
  float last_ = 0;  // sample
  bool isBetween_ = false;
};
