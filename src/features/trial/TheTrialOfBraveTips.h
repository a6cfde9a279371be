#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

class Label;
class Sprite;

// A mark on the display that follows something in the scene, the smaller the farther it is.
class TheTrialOfBraveTips final : public Component {
 public:
  Handle<Label> lbTitle, IbDoorType;
  Handle<Sprite> spIcon;

  void SetTitle(const std::string& text, Handle<SceneObject> target);
  void SetIcon(int32 type, Handle<SceneObject> target);  // of a kind of doors
  void SetOffset(float offset) { vOffset = {0, offset, 0}; }

  void LateUpdate() override;
  void Fields(FieldList& f) override;

 private:
  void ShowParts(bool isSeen);
  Handle<SceneObject> target;
  bool _icon = false;
  Vector3 vOffset{0, 1, 0};
  float midDistance = 6;  // where it has its own size
};
