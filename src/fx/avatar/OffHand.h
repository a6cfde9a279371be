#pragma once
#include "engine/scene/SceneObject.h"

// On a weapon that can be held as a pair: its second one lies in the left hand of whoever has an "offhand" there.
class OffHand final : public Component {
 public:
  Handle<SceneObject> second;

  void LateUpdate() override {
    for (auto above = object->Parent(); above && !hand_; above = above->Parent())
      hand_ = above->FindBelow("Bip001 L Hand");
    auto place = hand_ ? hand_->Find("offhand") : nullptr;
    if (!place) return;
    second->SetActive(true);
    second->SetPosition(place->Position());
    second->SetRotation(place->Rotation());
  }
  void Fields(FieldList& f) override { f("second", second); }

 private:
  Handle<SceneObject> hand_;
};
