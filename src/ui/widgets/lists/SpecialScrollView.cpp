/*
 * Keeps the real indices of a wheel's lines in step with the line in front. When the front
 * changes, Order has the other lines count theirs from the new centre and then reports the
 * centre's own. Init stores the callback before it makes the ring, so that a selection made from
 * then on reaches it.
 */
#include "ui/widgets/lists/SpecialScrollView.h"

#include "engine/scene/SceneObject.h"

void SpecialScrollItem::Init(int32 minIndex, int32 maxIndex, int32 index, Action<int32> onChange) {
  minRealIndex = minIndex;
  maxRealIndex = maxIndex;
  realIndex = index;
  onRealIndexChange = std::move(onChange);
}

void SpecialScrollItem::SetRealIndex(int32 index) {
  // An unchanged index, such as the one given to Init, isn't reported.
  if (index == realIndex) return;
  // With indices 1 to 12, 13 becomes 1 + Mod(13, 13) = 1, and 0 becomes 12.
  if (index > maxRealIndex)
    index = minRealIndex + Mod(index, maxRealIndex + 1);
  else if (index < minRealIndex)
    index += maxRealIndex;
  realIndex = index;
  onRealIndexChange(index);
}

void SpecialScrollItem::CheckRealIndex(const SpecialScrollItem& centerItem, Vector3 centerItemPosition, int32 offSet) {
  const bool isAbove = centerItemPosition.y < object->localPosition.y;
  // With MaxIndex 6, offSet 0, 1 and 2 give -3, -2 and -1. Lines above the centre add this and
  // those below subtract it, so indices grow downwards.
  const int32 distance = offSet - MaxIndex / 2;
  SetRealIndex(centerItem.RealIndex() + (isAbove ? distance : -distance));
}

void SpecialScrollView::Init(Action<int32> onSelected) {
  onRealIndexSelected = std::move(onSelected);
  MakeRing(0);
}

// The least tilted one is in front.
void SpecialScrollView::Order(Items items) {
  std::ranges::stable_sort(items, std::greater(), [](auto& item) { return std::abs(item->object->localRotation.z); });
  for (size_t i = 0; i < items.size(); i++) {
    items[i]->object->SetSiblingIndex(i);
    items[i]->SetDepth(static_cast<int32>(i));
  }
  if (centerItem == items.back()) return;
  centerItem = items.back();
  auto center = centerItem.As<SpecialScrollItem>();
  // The most tilted lines come first and the centre is left out. Lines come in pairs of like tilt,
  // one on each side, so i / 2 gives both the same offSet.
  for (size_t i = 0; i + 1 < items.size(); i++)
    items[i].As<SpecialScrollItem>()->CheckRealIndex(*center, center->object->localPosition, static_cast<int32>(i / 2));
  onRealIndexSelected(center->RealIndex());
}

void SpecialScrollView::SetVerticalTargetItemIndex(int32 itemIndex) {
  auto item = ItemAt(itemIndex);
  if (!canChangeItem || !item || item == centerItem) return;
  preCenterItem = std::exchange(centerItem, item);
  const float y = item->object->localPosition.y, front = positionYCurve.Evaluate(0.5f) * posYCurveFactor;
  const auto places = static_cast<float>(PlacesAway(positionYCurve, posYCurveFactor, y));
  BeginTurn(y > front ? -dFactor * places : dFactor * places);
}

void SpecialScrollView::Fields(FieldList& f) {
  CarouselView::Fields(f);
  f("scrollViewItems", scrollViewItems, 5);
}
