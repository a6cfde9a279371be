#pragma once
#include "engine/scene/Component.h"

class Animator;

// Turns a card over.
class CardFlipCtrl final : public Component {
 public:
  Handle<SceneObject> goEffectRoll, goEffectFloat;  // while it turns, and before
  Handle<Animator> mAnimator;
  bool bTest = true;   // set after its start: it turns by itself, once
  float fTimeLen = 3;  // s until then

  void RollCard();
  void StayCard();  // it has turned
  void Start() override { bTest = false; }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  float fTime = 0;
};
