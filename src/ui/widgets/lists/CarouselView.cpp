/*
 * Lays cards out on a ring by reading curves, and turns the ring over time. MakeRing must come
 * first: it gives each card its index and offset. Drags and turns change horizontalTargetValue;
 * Update moves horizontalValue towards it and lays the cards out again. While a turn runs,
 * canChangeItem is false and StepBy does nothing. Derived classes supply the cards, their order
 * and the step itself.
 */
#include "ui/widgets/lists/CarouselView.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void CarouselItem::UpdateScrollViewItems(float x, float y, float scale, float rotate) {
  // Only these parts are written; the z of position and scale and the other two angles keep their
  // values.
  targetPos.x = x;
  targetPos.y = y;
  targetScale.x = targetScale.y = scale;
  targetRotate.z = rotate;
  object->localPosition = targetPos;
  object->localScale = targetScale;
  object->SetLocalEulerAngles(targetRotate);
}

// Spreads the items to both sides of the middle one.
bool CarouselView::MakeRing(float shift) {
  auto items = GetItems();
  if (items.empty()) return false;
  if (items.size() % 2 == 0)
    Console::Error("A carousel needs an odd number of items, not " + std::to_string(items.size()));
  const auto half = static_cast<int32>(items.size() / 2);
  dHorizontalValues.resize(items.size());
  for (size_t i = 0; i < items.size(); i++) {
    items[i]->scrollViewItemIndex = static_cast<int32>(i);
    // Five cards with a dFactor of 0.2 and no shift get 0.4, 0.2, 0, -0.2 and -0.4.
    dHorizontalValues[i] = dFactor * static_cast<float>(half - static_cast<int32>(i)) + shift;
  }
  centerItem = items[static_cast<size_t>(half)];
  canChangeItem = true;
  return true;
}

void CarouselView::LayOut() {
  for (auto& item : GetItems()) {
    // Looked up by the card's index, so GetItems may return the cards in another order than
    // MakeRing saw.
    const float turns = horizontalValue + dHorizontalValues.at(static_cast<size_t>(item->scrollViewItemIndex));
    // Keeps the fraction, also below zero: 1.3 becomes 0.3, and -0.3 becomes 0.7.
    const float point = turns - std::floor(turns);
    item->UpdateScrollViewItems(positionXCurve.Evaluate(point) * posXCurveFactor,
                                positionYCurve.Evaluate(point) * posYCurveFactor, scaleCurve.Evaluate(point),
                                rotateYCurve.Evaluate(point) * rotateYCurveFactor);
  }
}

void CarouselView::RefreashScrollView() {
  if (dHorizontalValues.empty()) return;
  LayOut();
  Order(GetItems());
}

void CarouselView::Update() {
  currentDuration += Time::deltaTime;
  // Read before the timer can end the turn, so that the last frame of a turn is still laid out.
  const bool isTurning = !canChangeItem;
  if (currentDuration > duration) {
    currentDuration = duration;
    canChangeItem = true;
  }
  if (horizontalValue == horizontalTargetValue && !isTurning) return;
  // From 0.1 to 0.3, with 0.05 s of 0.2 gone, the share is 0.25 and the value 0.15. A duration of
  // 0 jumps straight to the target.
  const float before = horizontalValue, share = duration > 0 ? Maths::Clamp01(currentDuration / duration) : 1;
  horizontalValue = Maths::Lerp(originHorizontalValue, horizontalTargetValue, share);
  BeforeRefresh(before);
  RefreashScrollView();
}

// At a MoveSpeed of 1, 200 pixels move the target by 0.2. The timer isn't restarted, so with no
// turn under way the next Update follows at once.
void CarouselView::ItemsMoveTo(float moveValue) { horizontalTargetValue += MoveSpeed * moveValue / 1000; }

void CarouselView::BeginTurn(float by) {
  canChangeItem = false;
  horizontalTargetValue += by;
  RestartTurn();
}
void CarouselView::RestartTurn() {
  // Starts from where the ring is now, so a turn begun during another doesn't jump.
  originHorizontalValue = horizontalValue;
  currentDuration = 0;
}

void CarouselView::AimAtPlace() {
  // With five places of 0.2, a target of 1.33 leaves 0.33, which lies in the second place and
  // becomes 0.3; -0.33 becomes -0.3.
  const float rest = std::fmod(horizontalTargetValue, dFactor * static_cast<float>(GetItems().size()));
  horizontalTargetValue = dFactor * (std::trunc(rest / dFactor) + (rest >= 0 ? 0.5f : -0.5f));
}

int32 CarouselView::PlacesAway(const AnimationCurve& curve, float factor, float position) const {
  const auto count = static_cast<int32>(dHorizontalValues.size());
  for (int32 i = 0; i < count; i++) {
    const int32 places = count / 2 - i;
    // Tries the curve at each place and takes the first that comes within 0.01 of the position,
    // after the factor. With a dFactor of 0.2, two places away is read at 0.1 or 0.9.
    if (std::abs(position - curve.Evaluate(0.5f - dFactor * static_cast<float>(places)) * factor) < 0.01f)
      return std::abs(places);
  }
  return 1;
}

Handle<CarouselItem> CarouselView::ItemAt(int32 itemIndex) const {
  for (auto& item : GetItems())
    if (item->scrollViewItemIndex == itemIndex) return item;
  return nullptr;
}

void CarouselView::StepBy(int32 places) {
  if (!canChangeItem) return;
  const auto count = static_cast<int32>(GetItems().size());
  // Adding count keeps the remainder from going negative: of five cards, one step back from 0
  // gives 4. This holds for steps back of up to count.
  StepTo((centerItem->scrollViewItemIndex + places + count) % std::max(count, 1));
}

void CarouselView::Fields(FieldList& f) {
  f("scaleCurve", scaleCurve, Optional)("positionXCurve", positionXCurve, Optional);
  f("positionYCurve", positionYCurve, Optional)("rotateYCurve", rotateYCurve, Optional);
  f("posXCurveFactor", posXCurveFactor, Optional)("posYCurveFactor", posYCurveFactor, Optional);
  f("rotateYCurveFactor", rotateYCurveFactor, Optional)("MoveSpeed", MoveSpeed, Optional);
  f("duration", duration, Optional)("dFactor", dFactor, Optional);
}
