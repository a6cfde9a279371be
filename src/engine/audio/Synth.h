#pragma once
#include <string_view>
#include <vector>

#include "lang/FieldList.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(Wave, Sine, Triangle, Saw, Square, Noise);

// Sounds out of a few lines of text, so that no recordings are needed. A sound is made of tones, or of tunes:
//
//   tones:
//     Noise 0 0.25 0.6 attack=0.06 cut=900 cutEnd=3500     wave, start and length (s), volume
//     Sine 0 0.1 0.8 180 60                                 ... pitch at its start and end (Hz)
//   beat: 0.5
//   rounds: 4
//   tunes:
//     Triangle 0.3 "c4 e4 g4:2 - c5"                        wave, volume, notes with their beats; "-" is a rest
//     Noise 0.1 "x" rounds="2 4"                            only in these rounds
//
// A round is as long as its longest tune; the others begin anew until it is over.
struct Synth {
  static constexpr int kRate = 32000;  // samples a second

  struct Tone {
    Wave wave = Wave::Sine;
    float start = 0, length = 0.2f, volume = 0.5f;
    float pitch = 440, pitchEnd = 0;  // 0: as it began
    float attack = 0.004f;            // s until it is loud
    float fade = 2;                   // how soon it dies away; 0: it stays until its end
    float cut = 0, cutEnd = 0;        // takes away what is higher, Hz; 0: nothing
    float shake = 0;                  // of the pitch, parts of it
    void Fields(FieldList& f);
  };
  struct Tune {
    Wave wave = Wave::Triangle;
    float volume = 0.3f;
    std::string notes{};
    float attack = 0.01f, fade = 1.5f, cut = 0, hold = 1;  // hold: length of a note by that of its beats
    float shake = 0;                                       // as that of a tone
    std::string rounds{};                                  // in which it is heard; empty: in all
    void Fields(FieldList& f);
  };

  float beat = 0.5f;  // s
  int32 rounds = 1;   // of the tunes
  float echo = 0;     // how loud it comes back, three quarters of a beat later or twice that
  std::vector<Tone> tones{};
  std::vector<Tune> tunes{};
  void Fields(FieldList& f);

  // Samples from -1 to 1. Gives up when the text has a mistake. A sound that begins anew after `loop` seconds still has
  // its end in its beginning then.
  static std::vector<float> Make(std::string_view text, float loop = 0);
  static float LengthOf(std::string_view text);  // s, without its echo

 private:
  float Round() const;  // s
  static void Add(std::vector<float>& samples, const Tone& tone);
  void Add(std::vector<float>& samples, const Tune& tune, float start, float end) const;
};
