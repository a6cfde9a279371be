/*
 * Tells drags from taps on a row of cards and moves the scroll view to suit. RegisterUIEvents
 * hooks the drag objects of the cards and of the background, so both feed OnDragPanel and
 * OnPressPanel. A drag that moves the cards sets havedrag, and Update reads that flag at the
 * release of the pointer: without a drag, the card under the pointer becomes the scroll view's
 * target. The flag is cleared at each release, ready for the next press.
 */
#include "features/draws/DrawDragSelect.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "ui/SmallWords.h"
#include "ui/widgets/DragObject.h"

void DrawDragSelect::RegisterUIEvents() {
  auto listen = [this](Handle<DragObject> drags) {
    // A card without a DragObject is passed over, but the card itself must be set, since it is
    // read before this test.
    if (!drags) return;
    drags->DragPanel = On<&DrawDragSelect::OnDragPanel>(this);
    drags->PressPanel = On<&DrawDragSelect::OnPressPanel>(this);
  };
  for (auto& item : cardItems) listen(item->object->GetBelow<DragObject>(true));
  listen(DragBack);
}

void DrawDragSelect::SetHaveDrag(bool drag) {
  // The scroll view hears of the flag only when it changes, so repeated drag events don't repeat
  // the call.
  if (std::exchange(havedrag, drag) != drag) CardsCScrollView->SetIsDrag(drag);
}

void DrawDragSelect::OnDragPanel(Vector2 delta) {
  // The remainder keeps the sign and stays smaller than sDragDistance: with 5, a delta of 12 moves
  // by 2 and one of -7 by -2. Below 1 nothing moves and no drag is noted, so a trembling finger
  // can still tap.
  const float step = std::fmod(delta.x, static_cast<float>(sDragDistance));
  if (std::abs(step) < 1) return;
  CardsCScrollView->ItemsMoveTo(step);
  SetHaveDrag(true);
}

void DrawDragSelect::OnPressPanel(bool pressed) {
  if (pressed)
    SoundManager::PlayUISound(UISoundID::DragSwitchCardpool);
  else
    CardsCScrollView->SetCardPosFormat();
}

void DrawDragSelect::Update() {
  if (!Input::GetMouseButtonUp(0)) return;
  // Must come before the flag is cleared, or a release after a drag would select a card too.
  if (!havedrag) SelectTapped();
  SetHaveDrag(false);
}

// Chooses the pool that was tapped.
void DrawDragSelect::SelectTapped() {
  auto sprite = TappedSprite();
  auto card = sprite ? sprite->object->GetAbove<CustomItem>() : nullptr;
  if (!card) return;
  // The press that began this tap has already started the drag sound in OnPressPanel.
  SoundManager::StopUISound(UISoundID::DragSwitchCardpool);
  Click();
  CardsCScrollView->SetHorizontalTargetItemIndex(card->scrollViewItemIndex);
}

Handle<Sprite> DrawDragSelect::TappedSprite() const {
  Handle<Sprite> top;
  // Pairs compare the sorting order first and the depth only between equals: (2, 0) lies above (1,
  // 9).
  auto height = [](const Panel& panel) { return std::pair(panel.sortingOrder, panel.depth); };
  auto camera = EventCamera::Main();
  if (!camera) return top;
  for (auto& hit : Physics::RaycastAll(camera->ScreenPointToRay(Input::MousePosition()), camera->farClipPlane,
                                       camera->cullingMask)) {
    auto sprite = hit.collider->Get<Sprite>();
    auto panel = sprite ? sprite->GetPanel() : nullptr;
    if (panel && (!top || height(*panel) > height(*top->GetPanel()))) top = sprite;
  }
  // The tap may belong to a button, which has just closed what lay above.
  auto selected = EventCamera::SelectedObject();
  return top && selected && selected != top->object && ExUIEvent::HaveBindClick(selected) ? nullptr : top;
}

void DrawDragSelect::Fields(FieldList& f) {
  f("cardItems", cardItems, 5)("CardsCScrollView", CardsCScrollView)("DragBack", DragBack);
  f("sDragDistance", sDragDistance, Optional);
}
