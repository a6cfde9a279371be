#include "engine/audio/Synth.h"

#include <cmath>

#include "engine/scene/Maths.h"
#include "engine/template/FieldText.h"
#include "lang/Numbers.h"
#include "lang/Text.h"

void Synth::Tone::Fields(FieldList& f) {
  f("wave", wave)("start", start)("length", length)("volume", volume)("pitch", pitch)("pitchEnd", pitchEnd);
  f("attack", attack)("fade", fade)("cut", cut)("cutEnd", cutEnd)("shake", shake);
}
void Synth::Tune::Fields(FieldList& f) {
  f("wave", wave)("volume", volume)("notes", notes)("attack", attack)("fade", fade)("cut", cut)("hold", hold);
}
void Synth::Fields(FieldList& f) { f("beat", beat)("rounds", rounds)("echo", echo)("tones", tones)("tunes", tunes); }

static float Shape(Wave wave, float turn, float noise) {
  switch (wave) {
    case Wave::Sine: return std::sin(turn * 2 * Maths::kPi);
    case Wave::Triangle: return 4 * std::abs(turn - 0.5f) - 1;
    case Wave::Saw: return 2 * turn - 1;
    case Wave::Square: return turn < 0.5f ? 0.7f : -0.7f;
    case Wave::Noise: return noise;
  }
  return 0;
}

void Synth::Add(std::vector<float>& samples, const Tone& tone) {
  auto begin = static_cast<size_t>(tone.start * kRate), count = static_cast<size_t>(tone.length * kRate);
  if (samples.size() < begin + count) samples.resize(begin + count);
  uint32 seed = 12345;
  float turn = 0, low = 0, pitchEnd = tone.pitchEnd > 0 ? tone.pitchEnd : tone.pitch;
  float cutEnd = tone.cutEnd > 0 ? tone.cutEnd : tone.cut;
  for (size_t i = 0; i < count; i++) {
    float share = static_cast<float>(i) / static_cast<float>(count), time = static_cast<float>(i) / kRate;
    float pitch = tone.pitch + (pitchEnd - tone.pitch) * share;
    if (tone.shake > 0) pitch *= 1 + tone.shake * std::sin(time * 34);
    turn += pitch / kRate;
    turn -= std::floor(turn);
    seed = seed * 1664525 + 1013904223;
    float value = Shape(tone.wave, turn, static_cast<float>(seed >> 9) / (1 << 22) - 1);
    if (tone.cut > 0) {
      float cut = tone.cut + (cutEnd - tone.cut) * share;
      low += (value - low) * std::min(cut * 2 * Maths::kPi / kRate, 1.0f);
      value = low * (tone.wave == Wave::Noise ? 2.0f : 1.0f);
    }
    float loud = std::min(time / std::max(tone.attack, 0.001f), 1.0f) * std::exp(-tone.fade * 2 * share);
    float end = std::min((tone.length - time) / 0.01f, 1.0f);  // without a click
    samples[begin + i] += value * tone.volume * loud * end;
  }
}

// "a4" sounds at 440 Hz; a sharp follows the letter: "f#3".
static float PitchOf(std::string_view note) {
  constexpr std::string_view kNotes = "c d ef g a b";
  size_t step = kNotes.find(note[0]);
  bool isSharp = note.size() == 3 && note[1] == '#';
  auto octave = ParseNumber<int32>(note.substr(isSharp ? 2 : 1));
  if (step == std::string_view::npos || !octave) Give("there is no note " + std::string(note));
  int32 place = static_cast<int32>(step) + isSharp + 12 * (*octave + 1);
  return 440 * std::pow(2.0f, static_cast<float>(place - 69) / 12);
}

float Synth::Add(std::vector<float>& samples, const Tune& tune, float start) const {
  float time = start;
  for (auto& word : Split(tune.notes, ' ')) {
    if (word.empty()) continue;
    size_t colon = word.find(':');
    float beats = colon == std::string::npos ? 1 : ParseNumber<float>(word.substr(colon + 1)).value_or(1);
    std::string note = word.substr(0, colon);
    if (note != "-") {
      Tone tone{tune.wave, time, beats * beat * tune.hold, tune.volume, 440, 0, tune.attack, tune.fade, tune.cut, 0, 0};
      if (tune.wave != Wave::Noise) tone.pitch = PitchOf(note);
      Add(samples, tone);
    }
    time += beats * beat;
  }
  return time;
}

std::vector<float> Synth::Make(std::string_view text) {
  Synth synth;
  ReadFields(FieldsOf(synth), ReadLines(text), nullptr);
  std::vector<float> samples;
  for (auto& tone : synth.tones) Add(samples, tone);
  float start = 0;
  for (int32 round = 0; round < synth.rounds && !synth.tunes.empty(); round++) {
    float end = start;
    for (auto& tune : synth.tunes) end = std::max(end, synth.Add(samples, tune, start));
    start = end;
  }
  if (start > 0) samples.resize(static_cast<size_t>(start * kRate));  // a loop ends with its beat
  constexpr size_t kEcho = kRate / 3;
  if (synth.echo > 0)
    for (size_t i = kEcho; i < samples.size(); i++) samples[i] += samples[i - kEcho] * synth.echo;
  for (float& sample : samples) sample = std::tanh(sample);
  return samples;
}
