#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Animator;
class ParticleSystem;
class SkeletonAnimation;
class SoulCoreFadeInOut;
class SpriteRenderer;

// A soul core as a card that stands in front of a stone: its figure on one side, a large picture on the other. Some
// cards can be turned, some have only one side.
class SoulCoreAnimationControl final : public Component {
 public:
  void ChangeBoss(const std::string& bossName);  // the picture for a figure; its name is one digit longer
  void ChangeOtherSoul();                        // another figure stands there
  void OnClick();                                // turns it
  void ResetStoneToBegin();
  static std::string GetBackCardName(const std::string& soulcoreId);  // for others; empty when there is none

  Handle<SceneObject> soul;  // the figure
  std::vector<Handle<SceneObject>> particles;
  Handle<SceneObject> bossParent, stone;
  Handle<Animator> soulCoreParentAnim, bossParentAnim;
  Handle<ParticleSystem> distorionSoul;
  Handle<SceneObject> soulIn, soulOut, bossIn, bossOut;                   // effects
  float stoneDelay = 1, soulCoreParentDelay = 1, bossParentDelay = 1.5f;  // s, like the others
  float soulInDelay = 0, soulOutDelay = 0, bossInDelay = 0, bossOutDelay = 0;
  Action<bool> onTurned;  // whether it can be turned from its front

  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  enum Track { FrontToBack, BackToFront, Front };
  Handle<SoulCoreFadeInOut> Fade() const;
  Handle<SceneObject> Boss() const;
  Handle<SoulCoreFadeInOut> BossFade() const;
  void SetBossDisappear() const;
  void FadeParticles(bool in) const;
  void PlayStone(Track track) const;
  void StoneFront2back() { PlayStone(FrontToBack); }
  void StoneBack2front() { PlayStone(BackToFront); }
  void BossParentIn() const;
  void SoulCoreParentIn() const;
  void SoulIn() const;
  void SoulOut() const;
  void BossIn() const;
  void BossOut() const;
  void SetCanTouch();
  void TellCanTurn();

  bool canClick_ = true, front_ = true;
  bool isBlueWhiteCardBefore_ = false, dontHaveFrontBefore_ = false;  // the kind of the previous card
};
