#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

// On a weapon that doesn't come alone: the second one of a pair lies in the left hand of whoever has an "offhand"
// there, a sheath hangs at the hip.
class OffHand final : public Component {
 public:
  Handle<SceneObject> second;
  std::string at = "offhand";  // a place of who holds it

  void LateUpdate() override {
    auto body = object->Parent();
    while (body && body->name != "Bip001 Pelvis") body = body->Parent();
    if (!(std::exchange(body_, body) == body)) place_ = body ? body->FindBelow(at) : nullptr;
    if (!place_) return;
    second->SetActive(true);
    second->SetPosition(place_->Position());
    second->SetRotation(place_->Rotation());
  }
  void Fields(FieldList& f) override { f("second", second)("at", at, Optional); }

 private:
  Handle<SceneObject> body_, place_;
};
