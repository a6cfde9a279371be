#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/Map.h"

class DragObject;
class LevelSelectWorldBtn;
class RotationTween;

// The three difficulties are three worlds, which go round from 3 to 1. A wheel of five buttons shows the present one in
// its middle; the two at its ends are only seen while it turns.
class WorldWheel final : public Component {
 public:
  static int32 DifficultFixed(int32 world);  // 0 is 3, 4 is 1
  bool DiffWorldUnlock(int32 world);

  // The owner hears which open world the player wants, and turns the wheel to it.
  void Begin(const std::vector<Handle<LevelSelectWorldBtn>>& buttons, Handle<RotationTween> wheel,
             Handle<DragObject> drag, Action<int32> chosen);
  void SetWorld(int32 world);  // at once
  void TurnTo(int32 world);
  void Click(Handle<LevelSelectWorldBtn> button);
  bool isHeld = false;  // it can't be dragged

  void OnEnable() override;

 private:
  void ShowEnds(bool show);
  float Angle() const;
  int32 Behind(float angle) const;  // the world that comes with such a turn
  void Turn(float from, float to, float seconds);
  void Fade(size_t button, float to, float seconds);
  void Select(size_t button, bool on, float seconds);
  Routine TurnOn(bool forward);
  void Settle();
  void OnDrag(Vector2 delta);
  void OnPress(bool pressed);
  void SnapBack(float angle);

  std::vector<Handle<LevelSelectWorldBtn>> buttons_;  // from top to bottom
  Handle<RotationTween> wheel_;
  Action<int32> chosen_;
  int32 world_ = 1;
  bool isTurning_ = false;
  Map<int32, bool> unlocked_{{1, true}};
};
