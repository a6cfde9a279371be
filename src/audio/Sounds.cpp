// Sounds of the interface, the world and the story.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/SoundVolumeManager.h"
#include "data/DataManager.h"
#include "data/data_soundCfg.pb.h"
#include "engine/audio/AudioEmitter.h"
#include "features/settings/GameSystemSetting.h"

using Sound = Ptr<Data::SoundCfg>;

// Interface sounds and other sounds come from separate lookups, so an id means something only
// together with isUISound.
static Sound Find(int32 id, bool isUISound) {
  auto data = DataManager::Instance();
  return isUISound ? data->GetUISound(id) : data->GetSound(id);
}
static Sound Find(const std::string& name) { return DataManager::Instance()->GetSound(name); }

// Takes the handle by reference, so the owner's own copy is null afterwards and a second call does
// nothing.
static void Release(Handle<AudioEvent>& event) {
  if (event) event->Release();
  event = nullptr;
}

// Place, volume and starting offset are set before Start, so the first moment is already heard
// correctly. An offset of 0 or less means from the beginning.
void SoundManager::StartAtListener(Handle<AudioEvent> event, float volume, int32 position) {
  auto manager = Instance();
  if (!manager->sound_point) SetSoundListenerPoint();
  event->position = manager->sound_point->Position();
  event->volume = volume;
  if (position > 0) event->SetPosition(position);
  event->Start();
}

// --- playing ---

Handle<AudioEvent> SoundManager::Play(Sound sound, bool isUISound) {
  // With effects switched off this gives null, just as for an unknown sound, so callers that go on
  // to use the event must check it.
  if (!sound || AppGlobal::GameSetting()->GetSetting("setting.sound_SFX") == 0) return nullptr;
  // Has to stay ahead of the lookup below: ending the sounds can empty the maps, and a reference
  // into them taken earlier would dangle.
  if (!Instance()->sound_point) SetSoundListenerPoint();  // ends all sounds
  auto& playing = (isUISound ? Instance()->uiSoundMap : Instance()->soundMap)[sound->id()];
  // Events that have ended are let go when the same sound is next asked for, which keeps the list
  // from growing with each play.
  std::erase_if(playing, [](auto& old) {
    const bool isOver = !old || !old->IsPlaying();
    if (isOver) Release(old);
    return isOver;
  });
  // A click says what its answer says again in a moment.
  auto hasJustBegun = [](auto& other) { return !other->loop && other->Position() < other->length / 5; };
  // With a length of 1000, a repeat is dropped while the earlier one stands before 200; from 200
  // on both sound together. Loops do not hold back a repeat.
  if (isUISound && std::ranges::any_of(playing, hasJustBegun)) return nullptr;
  auto event = AudioEvents::Create(sound->audio_event());
  if (!event) return nullptr;
  // Once listed, the event can be found by StopSound, IsSoundPlay and the volume changes.
  playing.push_back(event);
  StartAtListener(event, SoundVolumeSetting());
  return event;
}

void SoundManager::PlayUISound(UISoundID sound) { Play(Find(static_cast<int32>(sound), true), true); }
void SoundManager::PlaySound(int sound) { Play(Find(sound, false), false); }
void SoundManager::PlaySound(const std::string& soundName) { Play(Find(soundName), false); }

// A coroutine that outlives its caller, so it takes the action by value; the lambdas given to it
// likewise hold copies of the id or name. The sound is looked up, and the effects setting read,
// only after the wait.
Routine SoundManager::After(float seconds, Action<> play) {
  AWAIT(Seconds(seconds));
  play();
}
void SoundManager::PlayUISoundDelay(UISoundID sound, float delay) {
  Instance()->StartRoutine(Instance()->After(delay, [sound] { PlayUISound(sound); }));
}
void SoundManager::PlaySoundDelay(const std::string& soundName, float delay) {
  Instance()->StartRoutine(Instance()->After(delay, [soundName] { PlaySound(soundName); }));
}

void SoundManager::PlaySoundWithParamValue(const std::string& soundName, const std::string& paramName, float value) {
  auto event = Play(Find(soundName), false);
  if (event && !paramName.empty()) event->SetParameter(paramName, value);
}
// Uses the value last stored by SetSoundParam. If that name was never set, the event sounds
// without the parameter being touched.
void SoundManager::PlaySoundWithParam(int sound, const std::string& paramName) {
  auto event = Play(Find(sound, false), false);
  const float* value = Instance()->dicSoundParams.Find(paramName);
  if (event && value) event->SetParameter(paramName, *value);
}
void SoundManager::PlaySoundWithParam(const std::string& soundName, const std::string& paramName) {
  auto sound = Find(soundName);
  PlaySoundWithParam(sound ? sound->id() : 0, paramName);
}

// An interface sound must be in the table to count as playing, while for other sounds the id goes
// straight to the map. Ended events may still be listed, hence the question to each one.
bool SoundManager::IsSoundPlay(int id, bool isUISound) {
  auto sound = isUISound ? Find(id, true) : nullptr;
  if (isUISound && !sound) return false;
  for (auto& event : (isUISound ? Instance()->uiSoundMap : Instance()->soundMap).Or(isUISound ? sound->id() : id))
    if (event && event->IsPlaying()) return true;
  return false;
}

// --- stopping ---

void SoundManager::StopSound(int id, bool isUISound, bool fadeOut) {
  auto sound = Find(id, isUISound);
  if (!sound) return;
  auto manager = Instance();
  auto& sounds = isUISound ? manager->uiSoundMap : manager->soundMap;
  // Each handle is copied, so a fade keeps its own one when the list is erased below. From then on
  // IsSoundPlay no longer counts a fading sound.
  for (auto event : sounds.Or(sound->id()))
    if (!event)
      continue;
    else if (fadeOut)
      manager->StartRoutine(manager->FadeAway(event));
    else
      event->Release();
  sounds.erase(sound->id());
}
void SoundManager::StopSound(const std::string& soundName, bool fadeOut) {
  if (auto sound = Find(soundName)) StopSound(sound->id(), false, fadeOut);
}

// Lowers the volume in equal steps over about 2.5 seconds, then releases the event: from 1 it goes
// to 0.96, 0.92 and so on down to 0. One that is already silent is released without waiting. The
// event must exist at the call, since its volume is read first.
Routine SoundManager::FadeAway(Handle<AudioEvent> event) {
  constexpr int32 kSteps = 25;  // of 0.1 s
  const float volume = event->volume;
  for (int32 left = kSteps - 1; volume > 0 && left >= 0; left--) {
    AWAIT(Seconds(0.1f));
    // The event can be gone after any of the waits.
    if (!event) co_return;
    event->volume = volume * static_cast<float>(left) / kSteps;
  }
  event->Release();
}

// Ends the sounds of a scene in three ways: emitters are stopped, other sounds released at once,
// and interface sounds treated by kind, so that a short click can still be heard to its end. The
// plot sounds in m_PlotInstance and plotMap are left alone.
void SoundManager::StopAllSound() {
  constexpr int32 kTune = 4000;  // ms; the next scene has its own music
  auto manager = Instance();
  for (auto& emitter : manager->soundEvents)  // they stay known until they go with their scene
    if (emitter) emitter->SoundStop();
  // The map is swapped for an empty one first, so the loop owns what it walks through and nothing
  // released stays listed.
  for (auto& [id, events] : std::exchange(manager->soundMap, {}))
    for (auto& event : events) Release(event);
  for (auto& [id, events] : std::exchange(manager->uiSoundMap, {}))
    for (auto& event : events) {
      // A loop would never reach its end, so it is cut off. One of 800 ms plays out, one of 4000
      // ms or more fades.
      if (!event) continue;
      if (manager->sound_point) event->position = manager->sound_point->Position();
      if (event->loop)
        event->Release();
      else if (event->length < kTune)
        event->ReleaseAtEnd();
      else
        manager->StartRoutine(manager->FadeAway(event));
    }
}

// --- sounds in the scene ---

static const std::string kPoint = "SoundPoint3D";

// The empty model object is made at the first call and kept under the manager. Each point is a
// copy of it below the place, with the sound component added to the copy alone.
Handle<SoundVolumeManager> SoundManager::AddSoundPoint(Handle<SceneObject> place) {
  auto manager = Instance();
  if (!manager->sound_point3D) manager->sound_point3D = SceneObject::Create(kPoint, manager->object);
  auto object = manager->sound_point3D->Copy(place);
  object->ResetLocalPose();
  auto point = object->Add<SoundVolumeManager>();
  point->SetSoundAttenuation(4, 40);
  point->SetVolume(1);
  return point;
}

// A place that sounds again and again uses its points anew, so that it has few.
static Handle<SoundVolumeManager> IdlePoint(const SceneObject& place) {
  // The name is compared too, so that a sound component which belongs to the place itself is not
  // taken over.
  for (SceneObject* child : place.Children())
    if (auto point = child->Get<SoundVolumeManager>();
        point && child->name == kPoint + "(Clone)" && !point->IsPlaying())
      return point;
  return nullptr;
}

// A point may have played something else before, so event and volume are both set anew ahead of
// SoundPlay.
void SoundManager::PlaySoundAt(Handle<SceneObject> place, const std::string& soundName) {
  auto sound = Find(soundName);
  if (!sound || !place) return;
  auto idle = IdlePoint(*place), point = idle ? idle : AddSoundPoint(place);
  point->SetEvent(sound->audio_event());
  point->SetVolumeRate(SoundVolumeSetting());
  point->SoundPlay();
}

void SoundManager::PlayAll3DSound() {
  // Works on a copy, so the loop holds even if starting a sound adds or removes emitters.
  const auto emitters = Instance()->soundEvents;
  for (auto& emitter : emitters)
    Guard("sound of the scene", [&] {
      if (emitter->playOnAwake && emitter->IsActiveAndEnabled()) emitter->SoundPlay();
    });
}

// Text that matches no event comes back unchanged, so a caller may pass a path as well as an id.
std::string SoundManager::AudioPathByGUID(const std::string& eventOrId) {
  auto* event = AudioEvents::Find(eventOrId);
  return event ? event->path : eventOrId;
}

// --- parameters and snapshots ---

void SoundManager::SetSoundParam(const std::string& name, float value) {
  // Stored for later plays through PlaySoundWithParam; sounds already running are not changed.
  // Only "Intensity" also goes to the snapshot at once.
  Instance()->dicSoundParams[name] = value;
  if (name == "Intensity") SetSnapshotParam(name, value);
}
float SoundManager::GetSoundParam(const std::string& name) { return Instance()->dicSoundParams.Or(name); }
void SoundManager::SetSnapshotParam(const std::string& name, float value) {
  if (auto mix = Instance()->m_Audio_Snapshots) mix->SetParameter(name, value);
}

void SoundManager::PlaySnapshot(int sound) { PlaySnapshotOf(Find(sound, false)); }
void SoundManager::PlaySnapshot(const std::string& soundName) { PlaySnapshotOf(Find(soundName)); }
// The old snapshot stops first, so an unknown sound leaves none running. The 100 goes to the
// snapshot alone and does not change what GetSoundParam returns.
void SoundManager::PlaySnapshotOf(Sound sound) {
  StopSnapshot();
  auto mix = Instance()->m_Audio_Snapshots;
  if (!sound || !mix) return;
  mix->SetEvent(sound->audio_event());
  mix->Play();
  SetSnapshotParam("Intensity", 100);
}
void SoundManager::StopSnapshot() {
  if (auto mix = Instance()->m_Audio_Snapshots) mix->Stop();
}

// --- the story ---

// A sound that has to be there: it is heard even with effects switched off.
static Handle<AudioEvent> Create(const Data::SoundCfg& sound) {
  auto event = AudioEvents::Create(sound.audio_event());
  if (!event) Console::Error("No bank has the sound " + sound.audio_event());
  return event;
}
static void TellMissing(int32 id) { Console::Error("There is no sound " + std::to_string(id)); }

// There is one slot, so a new plot sound replaces the old one. An unknown id is reported before
// that and leaves the old one playing.
void SoundManager::PlayPlotSound(int id) {
  auto sound = Find(id, false);
  if (!sound) return TellMissing(id);
  StopPlotSound();
  auto event = Instance()->m_PlotInstance = Create(*sound);
  if (event) StartAtListener(event, SoundVolumeSetting());
}
void SoundManager::StopPlotSound() { Release(Instance()->m_PlotInstance); }

// Keeps one event per id: different ids can sound together, while the same id starts over.
void SoundManager::PlayCommonPlotSound(int id, bool isUISound) {
  auto sound = Find(id, isUISound);
  if (!sound) return TellMissing(id);
  Release(Instance()->plotMap[sound->id()]);
  auto event = Instance()->plotMap[sound->id()] = Create(*sound);
  if (event) StartAtListener(event, SoundVolumeSetting());
}
void SoundManager::StopCommonPlotSound(int id, bool isUISound) {
  if (auto sound = Find(id, isUISound)) Release(Instance()->plotMap[sound->id()]);
}
