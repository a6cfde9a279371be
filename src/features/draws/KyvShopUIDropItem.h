#pragma once
#include "engine/scene/Maths.h"
#include "engine/ui/controls/DragDropItem.h"

class AlphaTween;
class Toggle;
enum class UIMsg : int32;
template <class T>
struct Message;

// A token that the player drops on one of several buttons, which takes it as a click. A button is a toggle in a drop
// container, below the object that is clicked. The token always goes back to its place.
class KyvShopUIDropItem final : public DragDropItem {
 public:
  Vector2 moveRatio{1, 1};
  Handle<Toggle> target;  // its own place, where nothing happens
  Handle<AlphaTween> tween;
  Handle<SceneObject> drawEff;                   // shows that it can be moved
  float maxY = 0, minY = 0, maxX = 0, minX = 0;  // how far; sideways only with a ratio
  bool isTurntable = false;                      // there it doesn't shine

  void Start() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void OnDragDropStart() override;
  void OnDragDropMove(Vector2 delta) override;
  void OnDragDropRelease(Handle<SceneObject> surface) override;
  void OnHideDrawGuide(const Message<UIMsg>& message);
  void Shine();
  void ShineAt(Vector3 place);

  Handle<Toggle> lastToggle;             // chosen by this drag
  Handle<SceneObject> trans;             // the shine
  bool haveToggle = false, move = true;  // it has been over a button; the last move was within its limits
};
