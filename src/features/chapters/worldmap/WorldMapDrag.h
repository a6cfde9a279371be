#pragma once
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

class WorldmapControl;

// Lies over the world map: one finger moves the view, whose x runs to the left; two zoom it.
class WorldMapDrag final : public Component {
 public:
  Handle<SceneObject> mapObject;
  Handle<WorldmapControl> wmp;
  float moveper = 1;  // of the pointer's way
  bool enableDrag = true;
  float minDisY = 0, maxDisY = 7, minDisX = -2.5f, maxDisX = 2.5f;  // where the camera may go
  static inline float minScale = 1;                                 // of the view, outside of a chapter's map
  float maxScale = 4;
  Touch firstOldTouch, secondOldTouch, firstNewTouch, secondNewTouch;
  float oldDistance = 0, newDistance = 0;  // between two fingers, at their start and now
  bool updateDrag = true;                  // the next two fingers start anew

  void OnDrag(Vector2 delta);  // screen pixels
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  bool IsLocked() const;
  void Zoom(float size, float wanted);
};
