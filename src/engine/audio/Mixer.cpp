/*
 * Turns playing events into stereo samples in two steps. Follow decides once a frame which voices
 * there are and how loud each should be; Mix then moves the voices towards that, adds them up and
 * removes those that have faded. Both hold lock_ while they touch voices_ and speeches_, because
 * Mix may run on another thread. A voice that no event claims any more isn't cut off but marked as
 * ending.
 */
#include "engine/audio/Mixer.h"

#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/audio/AudioEvents.h"
#include "engine/audio/Synth.h"
#include "engine/audio/Voice.h"
#include "engine/scene/Device.h"
#include "engine/template/FieldText.h"

static constexpr float kFull = 32767;  // the loudest sample

// A mistake in the text is printed and leaves the samples empty, which Follow then skips. Synth
// gives values within -1 and 1, so the cast to 16 bits can't overflow.
Mixer::Samples Mixer::Make(const AudioEvents::Description& event) {
  constexpr std::string_view kBegin = "event:/";
  const std::string name = "Sounds/" + event.path.substr(event.path.starts_with(kBegin) ? kBegin.size() : 0) + ".txt";
  std::ifstream file(Device::streamingPath + "/" + name);
  std::stringstream text;
  if (file) text << file.rdbuf();
  std::vector<int16> samples;
  try {
    ForFile(name, [&] {
      for (float sample : Synth::Make(text.str(), event.loop ? static_cast<float>(event.length) / 1000 : 0))
        samples.push_back(static_cast<int16>(sample * kFull));
    });
  } catch (const std::exception& failure) { std::fprintf(stderr, "%s\n", failure.what()); }
  return std::make_shared<const std::vector<int16>>(std::move(samples));
}

// Left and right, by where it is.
static std::pair<float, float> LoudnessOf(const AudioEvent& event) {
  // Beyond the near reach loudness falls with distance and meets 0 exactly at the far one: with a
  // reach of 5 to 50 m, a sound 10 m away has (0.5 - 0.1) / 0.9 = 0.44 of its volume.
  auto& ears = AudioOutput::Get();
  float volume = ears.isMuted ? 0 : event.volume;
  if (!event.isPlaced) return {volume, volume};
  const auto [near, far] = event.reach;
  const Vector3 way = ears.listenerRotation.Inverse() * (event.position - ears.listenerPosition);
  const float away = way.Length();
  if (away > near) volume *= std::max((near / away - near / far) / (1 - near / far), 0.0f);
  // Straight to the right side is 0.7, which leaves 0.3 on the left and all of it on the right.
  // Closer than half a metre there is no direction, which also avoids a division by 0.
  const float side = away > 0.5f ? way.x / away * 0.7f : 0;
  return {volume * std::min(1 - side, 1.0f), volume * std::min(1 + side, 1.0f)};
}

// Needs lock_ to be held, as Follow does. The reference it returns lasts only until voices_ grows
// again.
Mixer::Voice& Mixer::Begin(const AudioEvent& event, Samples samples, float left, float right) {
  Voice voice{.beginning = event.Beginning(), .samples = std::move(samples)};
  voice.place = event.BeganAt() * 0.001 * Synth::kRate;
  if (event.loop) {
    if (!event.isPlaced) voice.fade = 12000;
    // Music goes on though another event plays it now.
    const auto same =
        std::ranges::find_if(voices_, [&](auto& other) { return other.isEnding && other.samples == voice.samples; });
    // The new voice goes on at the place and loudness of the ending one, which is silenced at once
    // so that the piece isn't heard twice. An event that was set to a later place keeps that place
    // instead.
    if (!event.isPlaced && event.BeganAt() == 0 && same != voices_.end()) {
      voice.place = same->place;
      voice.left = std::exchange(same->left, 0.0f);
      voice.right = std::exchange(same->right, 0.0f);
    }
    // A loop without such a predecessor starts at loudness 0 and fades in; other sounds start at
    // their full loudness below, or their first moment would be lost.
    return voices_.emplace_back(std::move(voice));
  }
  voice.left = left;
  voice.right = right;
  constexpr float kTunes[] = {1, 1.05f, 0.97f, 1.02f, 0.95f};  // no blow sounds like the one before
  if (event.path.starts_with("event:/fight/")) voice.tune = kTunes[blows_++ % std::size(kTunes)];
  // Of equal sounds that begin together only the loudest is heard.
  auto twin = std::ranges::find_if(voices_, [&](auto& other) {
    return other.samples == voice.samples && !other.isDouble && other.place < 0.04 * Synth::kRate;
  });
  // Both twins share place and tune, so the louder one can take over without a jump. The quieter
  // one stays in the list as a double, otherwise Follow would begin it again in the next frame.
  // This has to happen before voices_ grows, which would invalidate twin.
  if (twin != voices_.end()) {
    voice.place = twin->place;
    voice.tune = twin->tune;
    Voice& quieter = twin->left + twin->right < left + right ? *twin : voice;
    quieter.isDouble = true;
    quieter.left = quieter.right = 0;
  }
  return voices_.emplace_back(std::move(voice));
}

void Mixer::Follow() {
  // Two pieces of music aren't heard at once: that of a fight, with the higher level, covers the other.
  auto isMusic = [](auto* sound) { return sound && sound->path.starts_with("event:/music/"); };
  // Null when the event isn't playing, is in no bank, or sounds like nothing at its present level.
  auto soundOf = [&](const AudioEvent& event) -> const AudioEvents::Description* {
    auto* known = event.IsPlaying() ? AudioEvents::Find(event.path) : nullptr;
    return known ? AudioEvents::Find(known->SoundAt(event.Parameter(isMusic(known) ? "Level" : "body_type"))) : nullptr;
  };
  float highest = 0;
  for (const AudioEvent* event : AudioEvents::Instances())
    if (isMusic(soundOf(*event))) highest = std::max(highest, event->Parameter("Level"));

  struct Heard {
    const AudioEvent* event;
    Samples samples;
    bool isCovered;
  };
  // Samples are fetched before the lock is taken, so that Mix needn't wait while a sound is being
  // made.
  std::vector<Heard> playing;
  for (const AudioEvent* event : AudioEvents::Instances()) {
    auto* sound = soundOf(*event);
    auto samples = sound ? soundOf_(*sound) : nullptr;
    const bool isCovered = isMusic(sound) && event->Parameter("Level") < highest;
    if (samples && !samples->empty()) playing.push_back({event, samples, isCovered});
  }

  std::lock_guard guard(lock_);
  speeches_.clear();
  for (auto& speaker : VoiceSpeaker::All())
    speeches_.push_back({speaker->speech, speaker->volume * AudioOutput::Get().volume});
  // Every voice counts as ending until an event claims it below.
  for (Voice& voice : voices_) voice.isEnding = true;
  for (auto& [event, samples, isCovered] : playing) {
    const auto [left, right] = isCovered ? std::pair(0.0f, 0.0f) : LoudnessOf(*event);
    // An event that starts again has a new beginning, and one whose level changed has other
    // samples. Either way it gets a new voice while the old one fades out.
    const auto known = std::ranges::find_if(voices_, [&, event = event, &samples = samples](auto& voice) {
      return voice.beginning == event->Beginning() && voice.samples == samples;
    });
    Voice& voice = known == voices_.end() ? Begin(*event, samples, left, right) : *known;
    voice.isEnding = false;
    voice.pitch = event->pitch * voice.tune;
    voice.loop = event->loop;
    voice.isPaused = event->IsPaused();
    voice.wantedLeft = voice.isDouble ? 0 : left;
    voice.wantedRight = voice.isDouble ? 0 : right;
  }
}

void Mixer::Mix(float* out, int frames) {
  std::fill(out, out + frames * 2, 0.0f);
  std::lock_guard guard(lock_);
  for (Voice& voice : voices_) {
    auto& samples = *voice.samples;
    const bool isSilent = voice.isPaused || voice.isEnding;
    // Each sample closes this part of the remaining gap: with a fade of 2500, about 63% of it is
    // gone after 2500 samples, or 78 ms.
    const float step = 1 / static_cast<float>(voice.isPaused ? 2000 : voice.fade);  // volumes never jump
    for (int i = 0; i < frames; i++) {
      voice.left += ((isSilent ? 0 : voice.wantedLeft) - voice.left) * step;
      voice.right += ((isSilent ? 0 : voice.wantedRight) - voice.right) * step;
      // Once a paused voice is quiet its place stands still, so it resumes from there.
      if (voice.isPaused && voice.left + voice.right < 0.001f) break;
      auto at = static_cast<size_t>(voice.place);
      if (at >= samples.size()) {
        if (!voice.loop) break;
        // The remainder keeps the fraction of the place, so a loop with a changed pitch stays in
        // time.
        voice.place = std::fmod(voice.place, static_cast<double>(samples.size()));
        at = static_cast<size_t>(voice.place);
      }
      const float sample = static_cast<float>(samples[at]) * (0.6f / kFull);
      out[2 * i] += sample * voice.left;
      out[2 * i + 1] += sample * voice.right;
      voice.place += voice.pitch;
    }
  }
  for (auto& [speech, volume] : speeches_) speech->Mix(out, frames, volume);
  // Many voices together can pass 1; tanh bends the sum back into range, 1.2 to 0.83, instead of
  // clipping it.
  for (int i = 0; i < frames * 2; i++) out[i] = std::tanh(out[i]);
  // A sound that is over stays while its event still claims it, since Follow would otherwise find
  // no voice and play it once more.
  std::erase_if(voices_, [](auto& voice) {
    bool isOver = !voice.loop && voice.place >= static_cast<double>(voice.samples->size());
    return voice.isEnding && (isOver || voice.left + voice.right < 0.002f);
  });
}
