#include "engine/audio/Mixer.h"

#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/audio/AudioEvents.h"
#include "engine/audio/Synth.h"
#include "engine/audio/Voice.h"
#include "engine/scene/Device.h"
#include "engine/template/FieldText.h"

Mixer::Samples Mixer::Make(const std::string& event) {
  constexpr std::string_view kBegin = "event:/";
  const std::string name = event.starts_with(kBegin) ? event.substr(kBegin.size()) : event;
  std::ifstream file(Device::streamingPath + "/Sounds/" + name + ".txt");
  std::stringstream text;
  if (file) text << file.rdbuf();
  std::vector<float> samples;
  try {
    ForFile("Sounds/" + name + ".txt", [&] { samples = Synth::Make(text.str()); });
  } catch (const std::exception& failure) { std::fprintf(stderr, "%s\n", failure.what()); }
  return std::make_shared<const std::vector<float>>(std::move(samples));
}

// Left and right, by where it is.
static std::pair<float, float> LoudnessOf(const AudioEvent& event) {
  auto& ears = AudioOutput::Get();
  float volume = event.volume;
  if (!event.isPlaced) return {volume, volume};
  constexpr float kNear = 5;  // m; beyond that it gets quieter
  Vector3 way = ears.listenerRotation.Inverse() * (event.position - ears.listenerPosition);
  float away = way.Length();
  volume *= kNear / std::max(away, kNear);
  float side = away > 0.5f ? way.x / away * 0.7f : 0;
  return {volume * std::min(1 - side, 1.0f), volume * std::min(1 + side, 1.0f)};
}

void Mixer::Follow() {
  // Two pieces of music aren't heard at once: that of a fight, with the higher level, covers the other.
  constexpr std::string_view kMusic = "event:/music/";
  auto soundOf = [](const AudioEvent& event) -> const std::string& {
    auto* known = AudioEvents::Find(event.path);
    return known ? known->SoundAt(event.Parameter("Level")) : event.path;
  };
  float highest = 0;
  for (const AudioEvent* event : AudioEvents::Instances())
    if (event->IsPlaying() && soundOf(*event).starts_with(kMusic))
      highest = std::max(highest, event->Parameter("Level"));

  std::vector<std::pair<const AudioEvent*, Samples>> playing;
  for (const AudioEvent* event : AudioEvents::Instances()) {
    const std::string& sound = soundOf(*event);
    if (!event->IsPlaying() || sound.empty()) continue;
    if (sound.starts_with(kMusic) && event->Parameter("Level") < highest) continue;
    if (auto samples = soundOf_(sound); samples && !samples->empty()) playing.push_back({event, samples});
  }

  std::lock_guard guard(lock_);
  speeches_.clear();
  for (auto& speaker : VoiceSpeaker::All()) speeches_.push_back({speaker->speech, speaker->volume});
  for (Voice& voice : voices_) voice.isEnding = !Has(playing, std::pair(voice.event, voice.samples));
  for (auto& [event, samples] : playing) {
    double place = event->Position() * 0.001 * Synth::kRate;
    auto voice = std::find_if(voices_.begin(), voices_.end(), [&, event = event, samples = samples](auto& one) {
      return one.event == event && one.samples == samples && !one.isEnding;
    });
    bool isNew = voice == voices_.end();
    if (isNew) voice = voices_.insert(voices_.end(), {event, samples, place});
    constexpr double kApart = 0.3 * Synth::kRate;  // it was set to another place, or has begun anew
    auto size = static_cast<double>(samples->size());
    double apart = std::abs(std::fmod(place, size) - std::fmod(voice->place, size));
    if (apart > kApart && size - apart > kApart) voice->place = place;
    voice->pitch = event->pitch;
    voice->loop = event->loop;
    voice->isPaused = event->IsPaused();
    std::tie(voice->wantedLeft, voice->wantedRight) = LoudnessOf(*event);
    if (isNew && !event->loop) voice->left = voice->wantedLeft, voice->right = voice->wantedRight;
  }
}

void Mixer::Mix(float* out, int frames) {
  std::fill(out, out + frames * 2, 0.0f);
  std::lock_guard guard(lock_);
  for (Voice& voice : voices_) {
    auto& samples = *voice.samples;
    bool isSilent = voice.isPaused || voice.isEnding;
    float step = isSilent ? 1 / 2000.0f : 1 / 4000.0f;  // volumes never jump
    for (int i = 0; i < frames; i++) {
      voice.left += ((isSilent ? 0 : voice.wantedLeft) - voice.left) * step;
      voice.right += ((isSilent ? 0 : voice.wantedRight) - voice.right) * step;
      if (voice.isPaused && voice.left + voice.right < 0.001f) break;
      auto at = static_cast<size_t>(voice.place);
      if (at >= samples.size()) {
        if (!voice.loop) break;
        voice.place = std::fmod(voice.place, static_cast<double>(samples.size()));
        at = static_cast<size_t>(voice.place);
      }
      out[2 * i] += samples[at] * voice.left * 0.6f;
      out[2 * i + 1] += samples[at] * voice.right * 0.6f;
      voice.place += voice.pitch;
    }
  }
  for (auto& [speech, volume] : speeches_) speech->Mix(out, frames, volume);
  for (int i = 0; i < frames * 2; i++) out[i] = std::tanh(out[i]);
  std::erase_if(voices_, [](auto& voice) {
    bool isOver = !voice.loop && voice.place >= static_cast<double>(voice.samples->size());
    return voice.isEnding && (isOver || voice.left + voice.right < 0.002f);
  });
}
