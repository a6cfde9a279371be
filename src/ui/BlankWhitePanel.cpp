/*
 * Fades a white sprite in and out for the one panel that is awake. Begin starts a tween that
 * writes alpha_, LateUpdate copies that to the sprite, and the routines wait as long as the tween
 * lasts before they call back. Without a panel nothing happens, the callback included.
 */
#include "ui/BlankWhitePanel.h"

#include "audio/SoundManager.h"
#include "engine/scene/Time.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Tweening.h"
#include "engine/ui/Widget.h"
#include "ui/SmallWords.h"

void BlankWhitePanel::Awake() {
  instance_ = this;
  Show(goSprites, false);
}

void BlankWhitePanel::FadeIn(Action<> callback) {
  if (instance_) instance_->StartRoutine(instance_->FadeInNow(std::move(callback)));
}
void BlankWhitePanel::FadeOut(Action<> callback) {
  if (!instance_) return;
  instance_->StartRoutine(instance_->FadeOutNow(std::move(callback)));
}
void BlankWhitePanel::FadeInThenFadeOut(Action<> callback) {
  FadeIn([callback] { FadeOut(callback); });
}

float BlankWhitePanel::Begin(float from, float to) {
  const float seconds = tweenFadeIn->duration + tweenFadeIn->delay;
  Show(goSprites, true);
  // Each fade takes a new number, so an older tween that still runs can't write over a newer one.
  Tweening::Value(from, to, seconds, {this, [this, fade = ++fades_](float alpha) {
                                        if (fade == fades_) alpha_ = alpha;
                                      }})->Linear();
  return seconds;
}

// The white is gone while time stands: a menu has opened, and is there to be read.
void BlankWhitePanel::LateUpdate() {
  if (goSprites->ActiveSelf()) tweenFadeIn->Get<Widget>()->color.a = Time::timeScale > 0 ? alpha_ : 0;
}

Routine BlankWhitePanel::FadeInNow(Action<> callback) {
  const float seconds = Begin(0, 1);
  if (toMusic == 1 && seconds > 0.4f) {
    // A fade of 1.6 s gives 0.5 here. The request for music holds for one fade only.
    SoundManager::SetSceneMusicEventWithPitch(SceneMusicSetEvent::EnterGateFade, 0.8f / seconds);
    toMusic = 0;
  }
  AWAIT(Seconds(seconds));
  Guard("white display", callback);
  AWAIT(Seconds(seconds * 2));
  SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::ToStopEvent);
}

Routine BlankWhitePanel::FadeOutNow(Action<> callback) {
  if (!goSprites->ActiveSelf()) {
    callback();
    co_return;
  }
  const float seconds = Begin(1, 0);
  const int32 fade = fades_;
  AWAIT(RealSeconds(seconds));
  // A fade begun meanwhile still needs the sprites; the callback runs all the same.
  if (fade == fades_) Show(goSprites, false);
  callback();
}

void BlankWhitePanel::Fields(FieldList& f) { f("goSprites", goSprites)("tweenFadeIn", tweenFadeIn); }
