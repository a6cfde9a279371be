/*
 * Plays a card's turn and swaps its floating effect for the rolling one, which StayCard ends. The
 * turn comes from a call to RollCard, or once from Update after fTimeLen if bTest is set.
 */
#include "features/draws/CardFlipCtrl.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "ui/SmallWords.h"

void CardFlipCtrl::RollCard() {
  mAnimator->Play("cardEnd");
  Show(goEffectFloat, false);
  Show(goEffectRoll, true);
}
void CardFlipCtrl::StayCard() { Show(goEffectRoll, false); }

void CardFlipCtrl::Update() {
  // The time runs only while bTest is set.
  if (!bTest || (fTime += Time::deltaTime) <= fTimeLen) return;
  bTest = false;
  fTime = 0;
  RollCard();
}

void CardFlipCtrl::Fields(FieldList& f) {
  f("goEffectRoll", goEffectRoll, Optional)("goEffectFloat", goEffectFloat, Optional)("mAnimator", mAnimator);
  f("fTimeLen", fTimeLen, Optional);
}
