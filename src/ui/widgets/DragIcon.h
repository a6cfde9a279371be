#pragma once
#include <vector>

#include "engine/ui/controls/DragDropItem.h"

class Sprite;
class Tween;

// An icon that is pulled to one side to change the style of the battle's screen.
class DragIcon final : public DragDropItem {
 public:
  Handle<SceneObject> line;  // shows how far it has been pulled
  bool needMove = false;     // it stays where it is let go
  Vector3 oldPos;
  std::vector<Handle<Tween>> uiPlayTween, uiPlayScar;  // while it is pulled
  bool changeToSmail = false;                          // the style to change to
  float moveSize = 1;                                  // widths of the icon to go
  int32 moveForward = -1;

  void Awake() override;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void OnDragDropStart() override;
  void OnDragDropMove(Vector2 delta) override;
  void OnDragDropRelease(Handle<SceneObject> surface) override;
  void Rest();
  std::vector<Handle<Tween>> Tweens() const;
  Handle<Sprite> dragIcon;
  float moveDis = 0;
};
