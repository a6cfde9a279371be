/*
 * Renders a few lines of text into samples. Read parses them into a Synth; Make then adds its
 * tones and, round by round, its tunes, whose notes become tones as well. All of them are summed
 * into one vector that grows as needed. The order of the last steps matters: the echo needs the
 * finished sum, folding a loop needs the echo's tail, and the limiting to -1 and 1 comes after
 * both.
 */
#include "engine/audio/Synth.h"

#include <cmath>

#include "engine/scene/Maths.h"
#include "engine/template/FieldText.h"
#include "lang/Lists.h"
#include "lang/Numbers.h"
#include "lang/Text.h"

// The order here is the order of the values without a name in the text: "Sine 0 0.1 0.8 180 60"
// fills wave, start, length, volume, pitch and pitchEnd. Changing it changes the meaning of
// existing texts.
void Synth::Tone::Fields(FieldList& f) {
  f("wave", wave)("start", start)("length", length)("volume", volume)("pitch", pitch)("pitchEnd", pitchEnd);
  f("attack", attack)("fade", fade)("cut", cut)("cutEnd", cutEnd)("shake", shake);
}
void Synth::Tune::Fields(FieldList& f) {
  f("wave", wave)("volume", volume)("notes", notes)("attack", attack)("fade", fade)("cut", cut)("hold", hold);
  f("shake", shake)("rounds", rounds);
}
void Synth::Fields(FieldList& f) { f("beat", beat)("rounds", rounds)("echo", echo)("tones", tones)("tunes", tunes); }

// turn is the part of the wave that has passed, from 0 to 1. A triangle goes from 1 at 0 down to
// -1 at 0.5 and back.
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
  // The same seed for each tone makes noise come out alike every time.
  uint32 seed = 12345;
  float turn = 0, low = 0, pitchEnd = tone.pitchEnd > 0 ? tone.pitchEnd : tone.pitch;
  float cutEnd = tone.cutEnd > 0 ? tone.cutEnd : tone.cut;
  // Multiplied once a sample, this leaves exp(-2 * fade) at the end: 0.018 of the loudness for a
  // fade of 2, and all of it for 0.
  const double fade = std::exp(-tone.fade * 2 / static_cast<double>(count));
  double left = 1;
  for (size_t i = 0; i < count; i++) {
    float share = static_cast<float>(i) / static_cast<float>(count), time = static_cast<float>(i) / kRate;
    float pitch = tone.pitch + (pitchEnd - tone.pitch) * share;
    if (tone.shake > 0) pitch *= 1 + tone.shake * std::sin(time * 34);
    // The turn is summed up rather than computed from the time, so a sliding or shaking pitch
    // causes no jumps in the wave.
    turn += pitch / kRate;
    turn -= std::floor(turn);
    seed = seed * 1664525 + 1013904223;
    // The upper 23 bits of the seed, divided by 2^22, give 0 to just under 2, and so noise from -1
    // to 1.
    float value = Shape(tone.wave, turn, static_cast<float>(seed >> 9) / (1 << 22) - 1);
    if (tone.cut > 0) {
      float cut = tone.cut + (cutEnd - tone.cut) * share;
      // A simple low-pass: low follows the value by a part that grows with the cut, 0.18 at 900
      // Hz. Above 1 it would overshoot, hence the limit.
      low += (value - low) * std::min(cut * 2 * Maths::kPi / kRate, 1.0f);
      value = low * (tone.wave == Wave::Noise ? 2.0f : 1.0f);
    }
    float loud = std::min(time / std::max(tone.attack, 0.001f), 1.0f) * static_cast<float>(left);
    left *= fade;
    // The last 10 ms go down to 0 in a straight line.
    float end = std::min((tone.length - time) / 0.01f, 1.0f);  // without a click
    samples[begin + i] += value * tone.volume * loud * end;
  }
}

// "a4" sounds at 440 Hz; a sharp follows the letter: "f#3".
static float PitchOf(std::string_view note) {
  // The blanks stand for the sharps, so that the index of a letter is its number of semitones
  // above c: 0 for c, 5 for f, 9 for a.
  constexpr std::string_view kNotes = "c d ef g a b";
  size_t step = kNotes.find(note[0]);
  bool isSharp = note.size() == 3 && note[1] == '#';
  auto octave = ParseNumber<int32>(note.substr(isSharp ? 2 : 1));
  if (step == std::string_view::npos || !octave) Give("there is no note " + std::string(note));
  // "a4" gives 9 + 12 * 5 = 69 and thus 440 Hz; "f#3" gives 54, 15 semitones lower, about 185 Hz.
  int32 place = static_cast<int32>(step) + isSharp + 12 * (*octave + 1);
  return 440 * std::pow(2.0f, static_cast<float>(place - 69) / 12);
}

namespace {

struct Note {
  float pitch;  // 0: a rest
  float beats;
};

std::vector<Note> NotesOf(const Synth::Tune& tune) {
  std::vector<Note> notes;
  for (auto& word : Split(tune.notes, ' ')) {
    if (word.empty()) continue;
    const size_t colon = word.find(':');
    // A length that can't be read counts as 0 and is refused like one. Add relies on lengths above
    // 0 to get ahead.
    const float beats = colon == word.npos ? 1 : ParseNumber<float>(word.substr(colon + 1)).value_or(0);
    if (beats <= 0) Give("no length: " + word);
    const std::string name = word.substr(0, colon);
    // Noise has no pitch, so any name will do for its notes; 440 only tells them from rests.
    notes.push_back({name == "-" ? 0 : tune.wave == Wave::Noise ? 440 : PitchOf(name), beats});
  }
  return notes;
}

}  // namespace

// "c4 e4 g4:2 - c5" has 6 beats, which at 0.5 s each make a round of 3 s.
float Synth::Round() const {
  float longest = 0;
  for (auto& tune : tunes) {
    float beats = 0;
    for (auto& note : NotesOf(tune)) beats += note.beats;
    longest = std::max(longest, beats);
  }
  return longest * beat;
}

void Synth::Add(std::vector<float>& samples, const Tune& tune, float start, float end) const {
  const auto notes = NotesOf(tune);
  for (float time = start; !notes.empty();)
    for (auto& [pitch, beats] : notes) {
      // The margin absorbs rounding in the summed time, which could otherwise fit one more note in
      // at the very end. A note that begins before the end may sound beyond it.
      if (time > end - 0.001f) return;
      const float length = beats * beat;
      if (pitch > 0)
        Add(samples, {tune.wave, time, length * tune.hold, tune.volume, pitch, 0, tune.attack, tune.fade, tune.cut, 0,
                      tune.shake});
      time += length;
    }
}

static Synth Read(std::string_view text) {
  Synth synth;
  ReadFields(FieldsOf(synth), ReadLines(text), nullptr);
  // Without this a beat of 0 would keep Make doubling the echo's delay forever.
  if (synth.beat <= 0) Give("beat: it has no length");
  return synth;
}

float Synth::LengthOf(std::string_view text) {
  const Synth synth = Read(text);
  float length = synth.Round() * static_cast<float>(synth.rounds);
  for (auto& tone : synth.tones) length = std::max(length, tone.start + tone.length);
  return length;
}

std::vector<float> Synth::Make(std::string_view text, float loop) {
  const Synth synth = Read(text);
  std::vector<float> samples;
  for (auto& tone : synth.tones) Add(samples, tone);
  const float round = synth.Round();
  for (int32 i = 0; i < synth.rounds; i++)
    for (auto& tune : synth.tunes)
      if (tune.rounds.empty() || Has(Split(tune.rounds, ' '), std::to_string(i + 1)))
        synth.Add(samples, tune, static_cast<float>(i) * round, static_cast<float>(i + 1) * round);

  if (synth.echo > 0) {
    // A beat of 0.5 s gives 0.375 s; one of 0.2 s gives 0.15 s, which is doubled to 0.3 s.
    float later = synth.beat * 0.75f;  // s
    while (later < 0.25f) later *= 2;
    const auto way = static_cast<size_t>(later * kRate);
    samples.resize(samples.size() + 2 * kRate);
    // It reads samples that already carry an echo, so each echo has its own: with 0.5 they come
    // back at 0.5, 0.25 and so on. The two seconds added above give them room.
    for (size_t i = way; i < samples.size(); i++) samples[i] += samples[i - way] * synth.echo;
  }
  if (const auto length = static_cast<size_t>(loop * kRate); length > 0) {
    samples.resize(std::max(samples.size(), length));
    // What lies beyond the loop is added to its start: with a loop of 4 s, the sample at 4.5 s
    // lands at 0.5 s. A shorter sound was filled up with silence.
    for (size_t i = length; i < samples.size(); i++) samples[i % length] += samples[i];
    samples.resize(length);
  }
  for (float& sample : samples) sample = std::tanh(sample);
  return samples;
}
