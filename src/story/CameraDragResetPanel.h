#pragma once
#include "engine/ui/EventListener.h"

class Sprite;

// A part of the screen on which the player turns the camera, if need be with a button that turns it back. It hides
// while there is nothing to turn.
class CameraDragResetPanel final : public Component, public PointerEvents {
 public:
  Handle<Sprite> btnCameraReset;

  void Awake() override;
  void Start() override { Fresh(); }
  void Update() override;
  void OnDestroy() override;
  bool OnDrag(Vector2 delta) override;
  void OnDragStart() override;
  void OnDragEnd() override;
  void Fields(FieldList& f) override;

 private:
  void Fresh();
  void LeaveRoom();
  void OnClickCameraReset();
  bool canReset_ = false;
};
