// The widget that keys and gamepad have chosen, and the way from one to the next.
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/ScrollView.h"
#include "player/input/ControlButtonItem.h"
#include "player/input/CustomInputManager.h"

using Item = Shared<ControlButtonItem>;

void CustomInputManager::PushCBtn(const std::string& pushKey, Item item) {
  // A null item becomes a blank one, so the layer still has an entry of its own. The blank has no
  // neighbours, so the cross can't wander into the screen beneath.
  focus_.Push(pushKey, item ? item : MakeShared<ControlButtonItem>());
}
Item CustomInputManager::PopCBtnStack() { return focus_.Pop(); }
Item CustomInputManager::PopCBtnStack(const std::string& pushKey) { return focus_.Pop(pushKey); }
Item CustomInputManager::GetHeadBtn(const std::string& pushKey) const {
  return CheckTopStackExist(pushKey) ? focus_.Peek() : nullptr;
}

void CustomInputManager::ChooseCBtn(DirectionId direction) {
  auto chosen = focus_.Peek();
  if (!chosen) return;
  // Neighbours are held weakly: a way that was never linked, or whose widget is gone, locks to
  // null and the focus stays put.
  auto next = [&]() -> Item {
    switch (direction) {
      case DirectionId::Up: return chosen->UpBtn.lock();
      case DirectionId::Down: return chosen->DownBtn.lock();
      case DirectionId::Left: return chosen->LeftBtn.lock();
      case DirectionId::Right: return chosen->RightBtn.lock();
      default: return nullptr;
    }
  }();
  if (next) ChangeChooseCBtn(next, true);
}

// It stays with the screen that put the first one there.
void CustomInputManager::ChangeChooseCBtn(Item item, bool isSelected) {
  // The key must be read before the pop, since afterwards the top entry belongs to the layer
  // below. Pushing under the same key lets that screen's own pop still find the entry.
  std::string pushKey = focus_.PeekPushKey();
  focus_.Pop();
  focus_.Push(pushKey, item);
  if (isSelected) ClickSelectCBtn();
}

void CustomInputManager::ClickSelectCBtn() {
  if (auto chosen = focus_.Peek()) chosen->CBSelectAction();
}
void CustomInputManager::SubmitCBtn() {
  if (auto chosen = focus_.Peek()) chosen->CBClickAction();
}

// Moves the focus without running the select action, and only if a widget is already chosen and
// has a different Id.
static void ChangeTo(CustomInputManager& input, const Item& found) {
  auto chosen = input.PeekCBtnStack();
  if (found && chosen && chosen->Id != found->Id) input.ChangeChooseCBtn(found, false);
}
void CustomInputManager::ChangeHeadBtn(const Buttons& list, int32 keyId) {
  if (keyId == -1) return;
  auto found = std::ranges::find_if(list, [&](auto& item) { return item->Id == keyId; });
  if (found != list.end()) ChangeTo(*this, *found);
}
void CustomInputManager::ChangeHeadBtn(const std::vector<Buttons>& rows, int32 keyId) {
  if (keyId == -1) return;
  // With a repeated Id the last match wins here, while the flat list above takes the first.
  Item last;
  for (auto& row : rows)
    for (auto& item : row)
      if (item->Id == keyId) last = item;
  ChangeTo(*this, last);
}

// ---- Neighbours

using Way = std::weak_ptr<ControlButtonItem> ControlButtonItem::*;

// Links are weak, so two neighbours that point at each other don't keep one another alive; whoever
// builds the list must hold its items.
static void Link(const Item& from, Way way, const Item& to) { (*from).*way = to.Record(); }
// For A, B, C this sets A to B and B to C one way, and C to B and B to A the other. The outer
// links of A and C are left as they were. An empty list yields a blank item, not null.
static Item LinkLine(const CustomInputManager::Buttons& list, Way back, Way on) {
  for (size_t i = 1; i < list.size(); i++) {
    Link(list[i], back, list[i - 1]);
    Link(list[i - 1], on, list[i]);
  }
  return list.empty() ? MakeShared<ControlButtonItem>() : list[0];
}
static Item First(const std::vector<CustomInputManager::Buttons>& rows) {
  return rows.empty() || rows[0].empty() ? MakeShared<ControlButtonItem>() : rows[0][0];
}

Item CustomInputManager::initControlBtnListVertical(const Buttons& list) {
  return LinkLine(list, &ControlButtonItem::UpBtn, &ControlButtonItem::DownBtn);
}
Item CustomInputManager::initControlBtnListHorizontal(const Buttons& list) {
  return LinkLine(list, &ControlButtonItem::LeftBtn, &ControlButtonItem::RightBtn);
}
// The list is taken by value, so the caller's own order stays.
CustomInputManager::Buttons CustomInputManager::initControlBtnListInverted(Buttons list) {
  std::ranges::reverse(list);
  return list;
}

// A shorter row is entered at its end.
Item CustomInputManager::InterrelatedRectangleData(const std::vector<Buttons>& rows) {
  auto link = [](const Buttons& from, Way way, const Buttons& to) {
    // From a row of five to a row of three the targets are 0, 1, 2, 2, 2. The check for an empty
    // row must come first, because size() - 1 would wrap around there.
    for (size_t i = 0; i < from.size() && !to.empty(); i++) Link(from[i], way, to[std::min(i, to.size() - 1)]);
  };
  for (size_t i = 0; i < rows.size(); i++) {
    initControlBtnListHorizontal(rows[i]);
    if (i == 0) continue;
    link(rows[i], &ControlButtonItem::UpBtn, rows[i - 1]);
    link(rows[i - 1], &ControlButtonItem::DownBtn, rows[i]);
  }
  return First(rows);
}

// All rows are one column. From the top of a row the way up leads to the top of the one before.
Item CustomInputManager::InterrelatedDoubleLinkedList(const std::vector<Buttons>& rows) {
  for (size_t i = 0; i < rows.size(); i++) {
    initControlBtnListVertical(rows[i]);
    if (i == 0 || rows[i].empty() || rows[i - 1].empty()) continue;
    // With rows A, B and C, D, Down from B reaches C, but Up from C goes to A.
    Link(rows[i].front(), &ControlButtonItem::UpBtn, rows[i - 1].front());
    Link(rows[i - 1].back(), &ControlButtonItem::DownBtn, rows[i].front());
  }
  return First(rows);
}

// ---- Lists

void CustomInputManager::MoveScrollByGamePad(Handle<ScrollView> scrollView, bool isY) {
  // Only one scrolling routine may run; a second on the same view would add its steps to the
  // first.
  StopRoutine(scrolling_);
  scrolling_ = StartRoutine(ScrollByStick(scrollView, isY));
}

// Runs once a frame until the view is gone or hidden. Unscaled time keeps the speed in slow
// motion: a full stick gives 0.9 a second, or 0.015 a frame at 60 frames.
Routine CustomInputManager::ScrollByStick(Handle<ScrollView> scrollView, bool isY) {
  constexpr float kSpeed = 0.9f, kLeast = 0.000001f;  // a second
  while (scrollView && scrollView->object->ActiveInHierarchy()) {
    const float way =
        Input::GetAxis(isY ? "GamePad_Right_Axis_Y" : "GamePad_Right_Axis_X") * kSpeed * Time::unscaledDeltaTime;
    if (IsGamePadInput() && std::abs(way) > kLeast) scrollView->Scroll(way);
    AWAIT(NextFrame());
  }
}

// Brings an entry into view with a gap of 5; y falls downwards and moveDistance counts as the
// entry's height. With a view 400 high, nothing moved yet, an entry at -450 and a height of 100,
// 150 lie below the edge, so the list moves by 155.
void CustomInputManager::UpdateScrollViewPos(Handle<SceneObject> subItem, Handle<ScrollView> scrollView,
                                             float moveDistance, float initialScrollViewY) {
  constexpr float kGap = 5;
  const float moved = scrollView->object->localPosition.y - initialScrollViewY;
  const float height = scrollView->GetPanel()->ViewSize().y, entry = subItem->localPosition.y;
  if (moved + entry > 0) MoveScrollView(scrollView, -kGap - (moved + entry));
  if (const float below = moveDistance - entry - (moved + height); below > 0) MoveScrollView(scrollView, below + kGap);
}

// Offset and position change by opposite amounts, so the clipped window stays in place while the
// content slides through it.
void CustomInputManager::MoveScrollView(Handle<ScrollView> scrollView, float distance) {
  scrollView->GetPanel()->clipOffset.y -= distance;
  scrollView->object->localPosition.y += distance;
}
