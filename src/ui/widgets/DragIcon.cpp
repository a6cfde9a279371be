/*
 * Lets an icon be dragged sideways, draws a line after it, and sends Msg_ChangeBattleUIStyle once
 * it has been pulled far enough. The way is summed up in moveDis over the moves of one drag; Rest
 * clears it, the line and the tweens on release.
 */
#include "ui/widgets/DragIcon.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/ui/Widgets.h"

void DragIcon::Awake() {
  dragIcon = Get<Sprite>();
  // A position set through the fields wins; zero counts as not set.
  if (oldPos == Vector3::zero) oldPos = object->localPosition;
}
void DragIcon::OnEnable() { line->localPosition = object->localPosition; }

std::vector<Handle<Tween>> DragIcon::Tweens() const {
  auto all = uiPlayTween;
  all.insert(all.end(), uiPlayScar.begin(), uiPlayScar.end());
  return all;
}

void DragIcon::OnDragDropStart() {
  for (auto& tween : Tweens()) tween->PlayForward();
  DragDropItem::OnDragDropStart();
}

void DragIcon::OnDragDropMove(Vector2 delta) {
  float x = delta.x;
  // Half of each move counts, with the sign of moveForward. At -1, a move of -40 adds 20, so an
  // icon 80 wide with moveSize 1 must go 160 to the left.
  moveDis += x * static_cast<float>(moveForward) * 0.5f;
  const bool isWrongWay = changeToSmail ? x < 0 : x > 0;
  // A move the wrong way loses all that was gained and doesn't move the icon.
  if (isWrongWay) moveDis = x = 0;
  line->localScale = {moveDis * static_cast<float>(moveForward), 1, 1};
  DragDropItem::OnDragDropMove({x, 0});
  if (moveDis < moveSize * static_cast<float>(dragIcon->Width())) return;
  // The drag is ended before listeners hear of the new style.
  OnDragEnd();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ChangeBattleUIStyle, 0, changeToSmail);
}

void DragIcon::OnDragDropRelease(Handle<SceneObject> surface) {
  Rest();
  DragDropItem::OnDragDropRelease(surface);
  // After the base class has dealt with the drop, so that oldPos has the last word.
  if (!needMove) object->localPosition = oldPos;
}

void DragIcon::Rest() {
  moveDis = 0;
  line->localScale = {};
  for (auto& tween : Tweens()) {
    tween->ResetToBeginning();
    tween->SetEnabled(false);
  }
}

void DragIcon::Fields(FieldList& f) {
  DragDropItem::Fields(f);
  f("line", line)("needMove", needMove, Optional)("oldPos", oldPos, Optional)("uiPlayTween", uiPlayTween, Optional);
  f("uiPlayScar", uiPlayScar, Optional)("changeToSmail", changeToSmail, Optional)("moveSize", moveSize, Optional);
  f("moveForward", moveForward, Optional);
}
