/*
 * Keeps the table of known events and the instances made from them, all in one shared Sounds.
 * Banks are read into descriptions, which Find looks up by path or id and Create turns into
 * instances. An instance isn't stepped from frame to frame: it works out its position in
 * milliseconds from real time whenever it is asked.
 */
#include "engine/audio/AudioEvents.h"

#include <algorithm>
#include <sstream>

#include "engine/files/Files.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "lang/Numbers.h"
#include "lang/Text.h"

namespace {

struct Sounds {
  std::vector<AudioEvents::Description> events;
  std::unordered_map<std::string, size_t> places;  // by path and by id
  std::unordered_set<std::string> banks;
  std::vector<AudioEvent*> instances;
  std::unordered_map<std::string, int32> starts;
  int32 beginnings = 0;

  ~Sounds() {
    for (AudioEvent* event : instances) delete event;
  }
};

}  // namespace

// --- instances ---

double AudioEvent::Clock() const {
  // position_ is where the clock stood at startedAt_: 500 ms and 2 s of running since then give
  // 2500. In a loop this grows past length.
  return IsRunning() ? position_ + (Time::unscaledTime - startedAt_) * 1000 : position_;
}

void AudioEvent::Begin() {
  startedAt_ = Time::unscaledTime;
  beginning_ = ++Global<Sounds>().beginnings;
  beganAt_ = static_cast<int32>(position_);
}

void AudioEvent::Start() {
  // An event that ran out starts from 0, and one not started keeps a place set before. One still
  // playing goes back to position_, where it last began, paused or resumed.
  if (!IsPlaying()) position_ = isStarted_ ? 0 : position_;
  isStarted_ = true;
  Begin();
  Global<Sounds>().starts[path]++;
}

void AudioEvent::Stop() {
  isStarted_ = false;
  position_ = 0;
}

void AudioEvent::Release() {
  std::erase(Global<Sounds>().instances, this);
  DestroyNow(this);
}

bool AudioEvent::IsPlaying() const { return isStarted_ && (loop || Clock() < length); }

void AudioEvent::SetPaused(bool paused) {
  // Takes in the time run so far before startedAt_ moves, or that time would be lost.
  position_ = Clock();
  startedAt_ = Time::unscaledTime;
  isPaused_ = paused;
}

int32 AudioEvent::Position() const {
  double clock = Clock();
  // At a clock of 2500, a loop of 1000 ms is at 500 and a single run stays at 1000. The check on
  // length keeps fmod from dividing by 0.
  return static_cast<int32>(loop && length > 0 ? std::fmod(clock, length) : std::min<double>(clock, length));
}

void AudioEvent::SetPosition(int32 milliseconds) {
  // Asked before position_ changes: an event that ran out now counts as not started, so the next
  // Start keeps the new place instead of going to 0.
  isStarted_ = IsPlaying();
  position_ = milliseconds;
  Begin();
}

// --- banks ---

std::vector<AudioEvents::Description> AudioEvents::ReadBank(const std::string& text) {
  std::vector<Description> events;
  for (auto& line : Split(text, '\n')) {
    std::istringstream words(line);
    Description event;
    // Lines without a path and a numeric length are skipped, blank ones included.
    if (!(words >> event.path >> event.length)) continue;
    for (std::string word; words >> word;) {
      if (word == "loop") event.loop = true;
      if (word.starts_with('{')) event.id = word;
      const size_t sign = word.find('=');
      if (sign != word.npos)
        event.levels.push_back({ParseNumber<float>(word.substr(0, sign)).value_or(0), word.substr(sign + 1)});
    }
    events.push_back(std::move(event));
  }
  return events;
}

bool AudioEvents::LoadBank(const std::string& name) {
  auto& banks = Global<Sounds>().banks;
  if (banks.contains(name)) return true;
  const auto text = ReadFile(Device::streamingPath + "/AudioBank/" + name);
  // A bank that can't be read isn't noted, so a later call tries again.
  if (!text) return false;
  banks.insert(name);
  for (auto& event : ReadBank(*text)) Add(std::move(event));
  return true;
}

const std::string& AudioEvents::Description::SoundAt(float level) const {
  // The last level that fits wins, so they have to rise along the line: with levels from 1 and 3,
  // a level of 2 takes the sound of 1.
  const std::string* sound = &path;
  for (auto& [from, other] : levels)
    if (level >= from) sound = &other;
  return *sound;
}

void AudioEvents::Add(Description event) {
  auto& sounds = Global<Sounds>();
  size_t place = sounds.events.size();
  // The first description of a path stays; a later one is dropped together with its id.
  if (!sounds.places.emplace(event.path, place).second) return;
  if (!event.id.empty()) sounds.places.emplace(event.id, place);
  sounds.events.push_back(std::move(event));
}

const std::vector<AudioEvents::Description>& AudioEvents::All() { return Global<Sounds>().events; }

// The pointer holds until the next Add, which may move the events.
const AudioEvents::Description* AudioEvents::Find(const std::string& pathOrId) {
  auto& sounds = Global<Sounds>();
  auto found = sounds.places.find(pathOrId);
  return found == sounds.places.end() ? nullptr : &sounds.events[found->second];
}

Handle<AudioEvent> AudioEvents::Create(const std::string& pathOrId) {
  auto& instances = Global<Sounds>().instances;
  // Clears away instances that were to end alone and have done so, from the back because Release
  // erases from this same list.
  for (size_t i = instances.size(); i-- > 0;)
    if (instances[i]->endsAlone_ && !instances[i]->IsPlaying()) instances[i]->Release();
  auto* event = AudioOutput::Get().isValid ? Find(pathOrId) : nullptr;
  if (!event) return nullptr;
  instances.push_back(new AudioEvent(event->path, event->length, event->loop));
  return instances.back();
}

// --- for whoever wants to know ---

const std::vector<AudioEvent*>& AudioEvents::Instances() { return Global<Sounds>().instances; }

std::vector<Handle<AudioEvent>> AudioEvents::Playing(const std::string& path) {
  std::vector<Handle<AudioEvent>> playing;
  for (AudioEvent* event : Instances())
    if (event->path == path && event->IsPlaying()) playing.push_back(event);
  return playing;
}

int32 AudioEvents::Starts(const std::string& path) {
  auto& starts = Global<Sounds>().starts;
  auto found = starts.find(path);
  return found == starts.end() ? 0 : found->second;
}
