#pragma once
#include "engine/scene/Component.h"

class Label;
class MeshRenderer;
class TextMesh;

// Scrolls a label that is wider than the panel on this object from right to left, again and again.
class CaptionTween final : public Component {
 public:
  float speed = 30;  // units per second
  void Init(Handle<Label> context, bool isStartMove);
  void StartMove() { isStartMove = isCanMove; }
  void StopMove() { isStartMove = false; }
  void ResetStartPosition();
  bool IsCanMove() const { return isCanMove; }
  void Update() override;
  void Fields(FieldList& f) override { f("speed", speed, Optional); }

 private:
  float LabelWidth() const;
  Handle<Label> context;
  float startPos = 0, endPos = 0;
  bool isStartMove = false, isCanMove = false;
};

// The same for a text of the scene behind a mask.
class CaptionTween3D final : public Component {
 public:
  Handle<TextMesh> context;
  Handle<SceneObject> mask;  // its scale along x is the width that is seen
  float speed = 0.5f;
  void Init(Handle<TextMesh> text, bool isStartMove);
  void StartMove(bool isStart) {
    if (isCanMove) isStartMove = isStart;
  }
  void Update() override;
  void Fields(FieldList& f) override { f("mask", mask, Optional)("speed", speed, Optional); }

 private:
  float startPos = 0, endPos = 0;
  bool isStartMove = false, isCanMove = false;
};
