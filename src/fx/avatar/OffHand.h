#pragma once
#include "engine/scene/SceneObject.h"

// The second of a pair of weapons: lies in the left hand of whoever holds the first one, as long as he does.
class OffHand final : public Component {
 public:
  void LateUpdate() override {
    for (auto above = object->Parent(); above && !hand_; above = above->Parent())
      hand_ = above->FindBelow("Bip001 L Hand");
    if (!hand_) return;
    object->SetPosition(hand_->Position());
    object->SetRotation(hand_->Rotation());
  }

 private:
  Handle<SceneObject> hand_;
};
