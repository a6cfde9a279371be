#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Animator;
class Sprite;
class Tween;

// Looks that a sprite takes for a second: hit, white, a boss's coming and its end.
class UISpriteEff final : public Component {
 public:
  Handle<Sprite> TargetSprit;
  std::vector<Handle<Tween>> HitEffTweens, SplashWhiteTweens;
  Handle<Animator> SpAnimator;
  std::string AnimBossAppearName, AnimDeathName, TimerKey;

  void PlayDarkEff();
  void PlayBrightEff();
  void PlayHitsEff() { PlayTweens(SplashWhiteTweens); }
  void PlaySplashWhite() { PlayTweens(HitEffTweens); }
  void PlayBossAppear() { PlayState(AnimBossAppearName); }
  void PlayDeath() { PlayState(AnimDeathName); }
  void Rest();
  void Fields(FieldList& f) override;

 private:
  void PlayTweens(const std::vector<Handle<Tween>>& tweens);
  void PlayState(const std::string& state);
  void RestLater();
};
