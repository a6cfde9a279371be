/*
 * Feeds drags, taps and the mouse's wheel into CardsCScrollView. A drag moves the wheel directly;
 * on release Update sets slowDrag, and Glide repeats the last delta, ever weaker, before it aims
 * at a place. A release without a drag counts as a tap. The floors take their data from the centre
 * card when that changes, and their state from depth_ and iscenter.
 */
#include "ui/widgets/lists/RoteScrollView.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Widgets.h"
#include "ui/SmallWords.h"

// ---- Floors

void RoteTempItem::Awake() { rankInfo = Get<InstanceRankPassInfo>(); }

void RoteTempItem::SetDataIndex(int32 index) {
  CustomItem::SetDataIndex(index);
  // Uses DataIndex() rather than index, as the base class has wrapped it: 101 arrives as 0.
  if (rankInfo) rankInfo->InitRankId(DataIndex());
}

void RoteTempItem::ShowByDepth(State next) {
  if (!rankInfo) return;
  // With MaxIndex 4, depth 3 gets the state passed in and depth 2 SelfPassInfoShow; lower ones
  // stay Normal.
  rankInfo->ShowState(iscenter                 ? State::FastPassInfo
                      : depth_ == MaxIndex - 1 ? next
                      : depth_ == MaxIndex - 2 ? State::SelfPassInfoShow
                                               : State::Normal);
}

void RoteTempItem::SetSelectEff(bool isCenter) {
  CustomItem::SetSelectEff(isCenter);
  // Must come before ShowByDepth, which reads it. During a drag the state is left alone, and
  // EndDrag catches up.
  iscenter = isCenter;
  if (!parentScrollView || !parentScrollView->isDrag()) ShowByDepth(State::RewardShow);
}

void RoteTempItem::StartDrag() {
  SoundManager::PlayUISound(UISoundID::LevelScrollDragStart);
  if (rankInfo) rankInfo->ShowState(State::Normal);
}
void RoteTempItem::EndDrag() {
  SoundManager::PlayUISound(UISoundID::LevelScrollDragEnd);
  ShowByDepth(State::SelfPassInfoShow);
}

void RoteTempItem::CheckDataIndex(const CustomItem& centerItem) {
  const int32 places = MaxIndex + 1, half = MaxIndex / 2;
  // The shorter way round the ring, from -half to half. With MaxIndex 4, centre 4 and this card 0,
  // (4 + 2 + 5) % 5 - 2 = -1, so the card shows the entry before the centre's.
  const int32 above = (centerItem.scrollViewItemIndex - scrollViewItemIndex + half + places) % places - half;
  ChangeDataIndex(centerItem.DataIndex() + above);
}

// ---- The wheel

void RoteScrollView::Start() {
  RegisterUIEvents();
  StartRoutine(Begin());
}

Routine RoteScrollView::Begin() {
  // InitData relies on dFactor, which CustomScrollView sets in its own Start; the wait gives that
  // a frame to run.
  AWAIT(NextFrame());
  SetScrollViewCenterData(-1);
}

void RoteScrollView::SetScrollViewCenterData(int32 dataIndex) {
  if (dataIndex != -1) lastDataIndex = dataIndex;
  CardsCScrollView->InitData(lastDataIndex);
}

void RoteScrollView::OnDragPanel(Vector2 delta) {
  if (std::abs(delta.y) < 0.0001f) return;
  // nowTime thus measures the time since the last movement, so holding still before letting go
  // shortens the glide.
  nowTime = 0;
  slowDrag = false;
  lastDelta = delta;
  MoveScroll(delta);
}

void RoteScrollView::MoveScroll(Vector2 delta) {
  if (std::abs(delta.y) < 0.0001f) return;
  // The wheel is heavy at first: after 2 s of dragging, with tempTime 10, it follows by a fifth. A
  // glide isn't scaled, though Glide sets totalDragTime to 0.
  if (totalDragTime < tempTime && !slowDrag) delta = delta * (totalDragTime / tempTime);
  CardsCScrollView->ItemsMoveTo(std::fmod(delta.y, static_cast<float>(sDragDistance)));
  // A glide sets this too, so Update goes on counting nowTime, which ends the glide.
  SetHaveDrag(true);
}

void RoteScrollView::Update() {
  if (Input::GetMouseButtonUp(0)) {
    // Has to be asked before the flag is cleared below, or a drag would pass for a tap.
    if (bHaveDrag())
      slowDrag = true;
    else
      SelectTapped();
    SetHaveDrag(false);
  }
  if (bHaveDrag()) {
    nowTime += Time::deltaTime;
    totalDragTime += Time::deltaTime;
  }
  if (slowDrag) Glide();
  if (const float notch = Input::GetAxis("Mouse ScrollWheel"); notch != 0) StepBy(notch > 0 ? -1 : 1);
}

// By the mouse's wheel, where it lies over this one.
void RoteScrollView::StepBy(int32 places) {
  auto below = EventCamera::Pick(Input::MousePosition());
  if (!below || !below->GetAbove<RoteScrollView>() || !CardsCScrollView->centerItem) return;
  // Adding count keeps the index from going negative: from item 0 of five, one step back gives 4.
  const auto count = static_cast<int32>(cardItems.size());
  CardsCScrollView->SetVerticalTargetItemIndex((CardsCScrollView->centerItem->scrollViewItemIndex + places + count) %
                                               count);
}

void RoteScrollView::SelectTapped() {
  auto top = TappedSprite();
  auto item = top ? top->object->GetAbove<CustomItem>() : nullptr;
  if (!item) return;
  SoundManager::StopUISound(UISoundID::DragSwitchCardpool);
  Click();
  CardsCScrollView->SetVerticalTargetItemIndex(item->scrollViewItemIndex);
}

void RoteScrollView::Glide() {
  totalDragTime = 0;
  // Each frame weakens what the last one left, so the speed falls faster than in a straight line.
  lastDelta = lastDelta * (1 - Maths::Clamp01(nowTime / totalTime));
  if (totalTime > nowTime && !(lastDelta == Vector2())) return MoveScroll(lastDelta);
  slowDrag = false;
  SetHaveDrag(false);
  CardsCScrollView->SetCardPosFormat();
  CardsCScrollView->SetVerticalTargetItemIndex(CardsCScrollView->centerItem->scrollViewItemIndex);
}

void RoteScrollView::Fields(FieldList& f) {
  DrawDragSelect::Fields(f);
  f("tempTime", tempTime, Optional)("totalTime", totalTime, Optional);
}
