/*
 * Clips with which a timeline changes the game around it: speed, camera shake, objects, sounds,
 * messages, labels and films. OnClipStart or OnClipFrame does the work, and OnClipEnd takes back
 * what shouldn't last. The state before a clip isn't remembered; the end sets values of its own. A
 * film lives under a scene object that is found by name, and a timer apart from the clip removes
 * it.
 */
#include "story/TimelineClips.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/audio/AudioEvents.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "story/MoviePlayerCtrl.h"
#include "ui/SmallWords.h"

void SpeedClip::OnClipFrame(float time) {
  // Set again with each call, so the scale holds even if something else changes it meanwhile. At
  // time 0 nothing happens yet.
  if (time > 0) AppGlobal::SetTimerScale(timeScale);
}
void SpeedClip::OnClipEnd() { AppGlobal::SetTimerScale(1); }
void SpeedClip::Fields(FieldList& f) {
  TimelineClip::Fields(f);
  f("timeScale", timeScale);
}

void CameraShakeClip::OnClipStart() {
  if (!XoqComplexShake::instance) SceneObject::Create("CameraShake")->Add<XoqComplexShake>();
  XoqComplexShake::instance->StartShake(shake);
}
void CameraShakeClip::OnClipEnd() {
  if (XoqComplexShake::instance) XoqComplexShake::instance->StopShake();
}
void CameraShakeClip::Fields(FieldList& f) {
  TimelineClip::Fields(f);
  f("shake", shake);
}

void NameActivationClip::Show(bool active) const {
  auto top = Scenes::FindRoot(root);
  if (!top) top = Scenes::Find(root);
  ::Show(top ? top->Find(path) : nullptr, active);
}
void NameActivationClip::OnClipStart() { Show(isActive); }
void NameActivationClip::OnClipEnd() {
  // Sets the opposite of isActive, whatever the object was before the clip.
  if (isBackAfter) Show(!isActive);
}
void NameActivationClip::Fields(FieldList& f) {
  TimelineClip::Fields(f);
  f("root", root)("path", path)("isActive", isActive, Optional)("isBackAfter", isBackAfter, Optional);
}

void SoundClip::OnClipStart() {
  if (sound != 0) SoundManager::PlaySound(sound);
}
void SoundClip::Fields(FieldList& f) {
  TimelineClip::Fields(f);
  f("sound", sound);
}

void MessageClip::OnClipStart() { MessageDispatcher<MsgConst>::SendMessage(message, 0); }
void MessageClip::Fields(FieldList& f) {
  TimelineClip::Fields(f);
  f("message", message);
}

void LabelTextClip::OnClipStart() {
  if (auto label = Binding().As<Label>()) label->SetText(GetUIText(text));
}
void LabelTextClip::Fields(FieldList& f) {
  TimelineClip::Fields(f);
  f("text", text);
}

// ---- Films

static const std::string kMovieRoot = "TimeLineTempUIRoot";

static void MuteMusic(bool isMuted) {
  SoundManager::Instance()->IsInMovie = isMuted;
  // The volume comes from the settings, not from a value kept at the start, so a change made
  // during the film counts.
  if (auto music = SoundManager::Instance()->BGM(eBGMType::eBGMType_SceneBGM))
    music->volume = isMuted ? 0 : SoundManager::BGMVolumeSetting();
}

void MovieClip::OnClipStart() {
  if (auto root = Scenes::Find(kMovieRoot))
    Play(root);
  else
    ResourceManager::Instance()->LoadResource(
        "Prefab/UI/$Login/" + kMovieRoot + ".prefab",
        ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> asset) {
          auto model = asset.As<SceneObject>();
          if (!model) return;
          auto root = model->Copy();
          // The timer, OnClipEnd and a later film find the copy by this name.
          root->name = kMovieRoot;
          root->SetActive(true);
          ::Show(root->FindBelow("Skip"), false);
          Play(root);
        }));
  // Counts from the start of the clip, so loading takes from the film's time. It captures nothing
  // and looks the root up again, so it doesn't depend on the clip still being there.
  TimerBehaviour::After(
      seconds,
      [] {
        if (auto root = Scenes::Find(kMovieRoot)) {
          AppGlobal::SetGameTimeSpeed(1);
          Destroy(root);
        }
        MuteMusic(false);
      },
      false);
}

void MovieClip::Play(Handle<SceneObject> root) const {
  auto plane = root->Find("startMoviePlane");
  auto player = plane ? plane->Get<MoviePlayerCtrl>() : nullptr;
  if (!player) return;
  plane->SetActive(true);
  player->SetFileName(movie);
  ::Show(root->Find("uimask"), true);
  ::Show(player->playerCtrl, true);
  player->Play();
  MuteMusic(true);
}

// Stops and hides the film but leaves its root to the timer. If the timer came first, there is no
// root and nothing left to do.
void MovieClip::OnClipEnd() {
  auto root = Scenes::Find(kMovieRoot);
  auto plane = root ? root->Find("startMoviePlane") : nullptr;
  if (!plane) return;
  if (auto player = plane->Get<MoviePlayerCtrl>()) player->Stop();
  plane->SetActive(false);
  MuteMusic(false);
}

void MovieClip::Fields(FieldList& f) {
  TimelineClip::Fields(f);
  f("movie", movie)("seconds", seconds);
}
