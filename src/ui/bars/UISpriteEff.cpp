/*
 * Tints a sprite and plays short tweens or animator states on it. Playing tweens or a state books
 * Rest for one second later, which switches off both tween lists, makes the sprite white again and
 * sends the animator to "Null".
 */
#include "ui/bars/UISpriteEff.h"

#include "core/TimerBehaviour.h"
#include "core/common/Widgets.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

void UISpriteEff::Fields(FieldList& f) {
  f("TargetSprit", TargetSprit)("HitEffTweens", HitEffTweens, Optional)("SplashWhiteTweens", SplashWhiteTweens,
                                                                        Optional);
  f("SpAnimator", SpAnimator, Optional)("AnimBossAppearName", AnimBossAppearName, Optional);
  f("AnimDeathName", AnimDeathName, Optional)("TimerKey", TimerKey, Optional);
}

// Books no Rest by itself: the dark tint stays until PlayBrightEff is called or a Rest booked by
// another effect comes due.
void UISpriteEff::PlayDarkEff() { TargetSprit->color = {0.35f, 0.35f, 0.35f, 1}; }
void UISpriteEff::PlayBrightEff() { TargetSprit->color = Color::white; }

void UISpriteEff::PlayTweens(const std::vector<Handle<Tween>>& tweens) {
  CommonUtil::PlayTweens(tweens);
  RestLater();
}

// Without an animator it returns before booking a Rest.
void UISpriteEff::PlayState(const std::string& state) {
  if (!SpAnimator) return;
  SpAnimator->Play(state, 0);
  RestLater();
}

void UISpriteEff::RestLater() { TimerBehaviour::After(1, On<&UISpriteEff::Rest>(this), true, TimerKey); }

void UISpriteEff::Rest() {
  for (auto tweens : {&HitEffTweens, &SplashWhiteTweens})
    for (auto& tween : *tweens) tween->SetEnabled(false);
  PlayBrightEff();
  if (SpAnimator) SpAnimator->Play("Null");
  TimerBehaviour::Instance()->RemoveTimer(TimerKey);
}
