/*
 * Gives the world map its sound: a pair of voices for each place that has an event, and a single
 * voice for the world as a whole. AudioInitialize makes the voices; after that they are started,
 * faded or set to volume 0. While audioIn is set, Update mixes them each frame by where the places
 * lie in the camera's view and how far it is zoomed. Mix(false) has to come before any other fade,
 * or Update would overwrite it on the next frame. The way into a chapter starts from the volumes
 * that Update last stored in the points.
 */
#include "features/chapters/worldmap/WorldMapAudioManager.h"

#include "audio/SoundBaseManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "features/chapters/worldmap/WorldmapControl.h"

using Voice = Handle<SoundBaseManager>;

static constexpr float kFadeIn = 4, kFadeOut = 1.5f;

// Uses the voices without a null check, so it may be given just those points that Valid() lets
// through.
template <class F>
static void EachPlaying(const WorldMapAudioPoint& point, F call) {
  for (auto& voice : {point.audioLeft, point.audioRight})
    if (voice->IsPlaying()) call(*voice);
}

// ---- Places

void WorldMapAudioPoint::EventInitialize() {
  // When the table gives an empty name the point gets no voices in AudioInitialize, and IsValid
  // turns it away.
  eventName = DataManager::Instance()->GetWorldmapSoundByWorldChapterDiff(worldID, chapterId, 0);
}

// AudioStart calls this directly too. The voices are null before AudioInitialize has run and for
// places without an event.
void WorldMapAudioPoint::OnEnable() {
  for (auto& voice : {audioLeft, audioRight})
    if (voice) voice->SetVolumeRate(SoundManager::SoundVolumeSetting());
}

void WorldMapAudioPoint::Update() {
  if (!followItem || !followItem->ActiveInHierarchy()) return;
  if (auto parent = object->Parent()) parent->localScale = Vector3::one;
  object->SetPosition(followItem->Position());
}

void WorldMapAudioPoint::Fields(FieldList& f) {
  f("worldID", worldID, Optional)("chapterId", chapterId, Optional)("level_chapterId", level_chapterId, Optional);
  f("followItem", followItem, Optional);
}

// ---- Voices

void WorldMapAudioManager::Fields(FieldList& f) {
  f("audioPoints", audioPoints, Optional)("cam", cam, Optional)("audioWorld", audioWorld)("sun", sun, Optional);
  f("moon", moon, Optional)("audioSunBurning", audioSunBurning, Optional);
  f("distanceCompensation", distanceCompensation, Optional)("volumeFocus", volumeFocus, Optional);
  f("camSizeNearCompensation", camSizeNearCompensation, Optional);
  f("camSizeFarCompensation", camSizeFarCompensation, Optional);
}

// Sets a voice up without starting it; whether it plays at once is for AudioInitialize to decide.
Voice WorldMapAudioManager::MakeVoice(const WorldMapAudioPoint& point, const char* side, float x) {
  auto place = SceneObject::Create(point.eventName + side, object);
  place->localPosition = {x, 0, 0};
  auto voice = place->Add<SoundBaseManager>();
  voice->SoundInitialize();
  voice->SetEvent(point.eventName);
  voice->SetSoundAttenuation(1, 20);
  return voice;
}

void WorldMapAudioManager::AudioInitialize() {
  for (size_t i = 0; i < audioPoints.size(); i++) {
    auto point = audioPoints[i];
    if (!point) continue;
    point->EventInitialize();
    if (point->eventName.empty()) continue;
    // Set only for points that get voices. The others stay at -1.
    point->audioNum = static_cast<int32>(i);
    point->audioLeft = MakeVoice(*point, "_left", 5);
    point->audioRight = MakeVoice(*point, "_right", -5);
    // The sun's two sounds wait for WorldMapSun, which starts them when the moon meets it.
    // AudioPlay can start the sun's own as well, if its object is active.
    if (point == sun || point == audioSunBurning) continue;
    audioStart(point->audioLeft);
    audioStart(point->audioRight);
  }
  // The world gets a left voice alone, so IsValid is false for it and it is handled apart from the
  // list everywhere. It has to be set, as nothing here checks it for null.
  audioWorld->EventInitialize();
  audioWorld->audioLeft = audioWorld->object->Add<SoundBaseManager>();
  audioWorld->audioLeft->SoundInitialize();
  audioWorld->audioLeft->SetEvent(audioWorld->eventName);
}

// A camera set in the fields wins. If none is found either, Update returns early and no place is
// mixed.
void WorldMapAudioManager::Start() {
  if (cam) return;
  auto world = CommonUtil::FindHiddenRoot("World");
  if (auto map = world ? world->GetBelow<WorldmapControl>(true) : nullptr) cam = map->animaCam;
}

std::vector<Handle<WorldMapAudioPoint>> WorldMapAudioManager::Valid() const {
  std::vector<Handle<WorldMapAudioPoint>> valid;
  for (auto& point : audioPoints)
    if (point && point->IsValid()) valid.push_back(point);
  return valid;
}

void WorldMapAudioManager::audioStart(Voice emitter) {
  // A voice that is still fading out counts as stopped. Otherwise an AudioPlay soon after
  // AudioStop would leave it to die away.
  if (emitter->IsPlaying() && !emitter->IsEnding()) return;
  emitter->SoundPlay();
  // Silent before the fade begins, so that the sound doesn't start at its former volume.
  emitter->SetVolume(0);
  emitter->SoundFadein(kFadeIn);
}

// Lets the sounds of the map follow its camera, or not. Either ends the slow change on the way into a chapter.
void WorldMapAudioManager::Mix(bool isIn) {
  StopRoutine(std::exchange(toArea_, nullptr));
  audioIn = isIn;
}

// AudioMute leaves the voices of the places running at volume 0, so they need no new start here:
// with audioIn set, Update gives them their volumes again.
void WorldMapAudioManager::AudioStart() {
  Mix(true);
  SoundManager::SceneBGMFadeOut(0);
  for (auto& point : Valid()) point->OnEnable();  // the player may have set another volume
  audioWorld->OnEnable();
  audioStart(audioWorld->audioLeft);
}

void WorldMapAudioManager::AudioMute() {
  Mix(false);
  SoundManager::SceneBGMFadeIn(2);
  for (auto& point : Valid()) EachPlaying(*point, [](SoundBaseManager& voice) { voice.SetVolume(0); });
  audioWorld->audioLeft->SetVolume(0);
}

void WorldMapAudioManager::AudioPlay() {
  for (auto& point : Valid()) {
    // The burning is left to WorldMapSun, and the sun is heard only while its object is shown.
    if (point == audioSunBurning || (point == sun && !sun->object->ActiveInHierarchy())) continue;
    audioStart(point->audioLeft);
    audioStart(point->audioRight);
  }
  audioStart(audioWorld->audioLeft);
  Mix(true);
}

void WorldMapAudioManager::AudioStop() {
  Mix(false);
  for (auto& point : Valid()) EachPlaying(*point, [](SoundBaseManager& voice) { voice.SoundFadeout(true, kFadeOut); });
  if (audioWorld->audioLeft->IsPlaying()) audioWorld->audioLeft->SoundFadeout(true, kFadeOut);
}

// Belongs between AudioStop and AudioPlay, as EndWorldChange has it: it changes the events but
// starts nothing.
void WorldMapAudioManager::ResetEvent() {
  for (auto& point : Valid()) {
    point->EventInitialize();
    point->audioLeft->SetEvent(point->eventName);
    point->audioRight->SetEvent(point->eventName);
  }
  audioWorld->EventInitialize();
  audioWorld->audioLeft->SetEvent(audioWorld->eventName);
}

// ---- The whole world

Vector2 WorldMapAudioManager::VolumeOf(const WorldMapAudioPoint& point, float radius, float gain) const {
  const Vector3 place = point.object->Position(), seen = cam->WorldToViewportPoint(place);
  const SceneObject& eye = *cam->object;
  const float distance = Vector2::Distance({seen.x, seen.y}, midPoint);
  // Places behind the camera or outside the radius are silent.
  if (Vector3::Dot(eye.Forward(), (place - eye.Position()).Normalized()) <= 0 || distance > radius) return {};
  // Falls evenly from gain at the middle of the view to 0 at the radius.
  const float full = gain * (1 - distance / radius);
  // The voice on the far side gets less the further the place lies from the middle, down to 0 at
  // the edge. With gain 1, radius 0.707 and a place seen at (0.75, 0.5), the distance is 0.25,
  // full is about 0.65 and side half of that. The result's x is for audioLeft and its y for
  // audioRight.
  const float side = full * std::max(0.0f, 1 - std::abs(seen.x - midPoint.x) / midPoint.x);
  return seen.x > midPoint.x ? Vector2{full, side} : Vector2{side, full};
}

void WorldMapAudioManager::Update() {
  if (!audioIn || !cam) return;
  constexpr float kNearest = 0.8f;
  const float zoom = std::max(kNearest, cam->orthographicSize), near = camSizeNearCompensation;
  const bool isNear = zoom < 1;
  // Both branches give 1 at zoom 1, so nothing jumps there. With the default of 2, the world's
  // volume is 0.8^4 = 0.41 at the nearest and the root of the zoom further out, such as 2 at zoom
  // 4.
  audioWorld->audioLeft->SetVolume(std::pow(zoom, isNear ? near * near : 1 / near));
  // Places go the other way: with the defaults they get 1 / 0.8^2 = 1.56 at the nearest but 1 /
  // 2^3 = 0.125 at zoom 2.
  const float gain = 1 / std::pow(zoom, isNear ? near : camSizeFarCompensation);
  // The further out the camera is, the smaller the part of the view that is heard: at zoom 8 with
  // the default of 3, half of disMax.
  const float radius = disMax / std::pow(zoom, 1 / distanceCompensation);
  for (auto& point : Valid()) {
    // Stored even if the voices are not playing; StepToArea takes its step sizes from it.
    point->volume = VolumeOf(*point, radius, gain);
    if (point->audioLeft->IsPlaying()) point->audioLeft->SetVolume(point->volume.x);
    if (point->audioRight->IsPlaying()) point->audioRight->SetVolume(point->volume.y);
  }
}

// ---- One chapter of it

static constexpr int32 kSteps = 15;

void WorldMapAudioManager::AudioWorldToArea(int32 chapterID) {
  SoundManager::PlayUISound(UISoundID::AreaLevelOpen);
  Mix(false);
  toArea_ = StartRoutine(ToArea(chapterID));
}

// Fifteen steps of 0.1 s, thus 1.5 s of real time. The world's volume is read once beforehand, so
// that its steps stay equal.
Routine WorldMapAudioManager::ToArea(int32 chapter) {
  const float world = audioWorld->audioLeft->volume;
  for (int32 i = 0; i < kSteps; i++) {
    StepToArea(chapter, world);
    AWAIT(RealSeconds(0.1f));
  }
  EndInArea(chapter);
}

void WorldMapAudioManager::StepToArea(int32 chapter, float worldVolume) {
  for (auto& point : Valid()) {
    // Points that belong to no chapter are never chosen, even if the chapter asked for is 0 or
    // below.
    const bool isChosen = point->level_chapterId > 0 && point->level_chapterId == chapter;
    // Since heard stays the same throughout, the steps are even: 0.6 sinks by 0.04 each time, and
    // in the chosen chapter 0.5 rises by 0.1 towards a volumeFocus of 2.
    auto step = [&](const Voice& voice, float heard) {
      if (!voice->IsPlaying()) return;
      if (!isChosen)
        voice->SetVolume(voice->volume - heard / kSteps);
      else if (voice->volume < volumeFocus)
        voice->SetVolume(voice->volume + (volumeFocus - heard) / kSteps);
    };
    step(point->audioLeft, point->volume.x);
    step(point->audioRight, point->volume.y);
  }
  constexpr float kWorldSteps = 5;
  // The world is gone after 5 of the 15 steps; the lower bound keeps the other ten at 0.
  audioWorld->audioLeft->SetVolume(std::max(0.0f, audioWorld->audioLeft->volume - worldVolume / kWorldSteps));
}

// Sets a true 0, whatever rounding the steps have left behind.
void WorldMapAudioManager::EndInArea(int32 chapter) {
  for (auto& point : Valid())
    if (point->level_chapterId < 1 || point->level_chapterId != chapter)
      EachPlaying(*point, [](SoundBaseManager& voice) { voice.SetVolume(0); });
  audioWorld->audioLeft->SetVolume(0);
}

// ---- Sun and moon

void WorldMapSun::OnTriggerEnter(Handle<Collider> other) {
  auto sound = audioManager;
  if (!sound || !sound->sun || !sound->moon || !sound->sun->audioLeft || !sound->sun->audioRight) return;
  auto swap = [&](bool isSun) {
    sound->sun->object->SetActive(isSun);
    sound->moon->object->SetActive(!isSun);
  };
  if (toSun && other->object == sound->moon->object) {
    swap(true);
    // The sun's voices were checked above, but the burning is optional and may have none.
    for (auto& point : {sound->sun, sound->audioSunBurning}) {
      if (!point || !point->audioLeft || !point->audioRight) continue;
      WorldMapAudioManager::audioStart(point->audioLeft);
      WorldMapAudioManager::audioStart(point->audioRight);
    }
  } else if (!toSun && other->object == sound->sun->object) {
    swap(false);
    // Stopped at once, without a fade. AudioPlay then passes the sun over for as long as its
    // object is hidden.
    sound->sun->audioLeft->SoundStop();
    sound->sun->audioRight->SoundStop();
  }
}
