#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// A card on a ring.
class CarouselItem : public Component {
 public:
  int32 scrollViewItemIndex = 0;                                // its fixed place on the ring
  int32 MaxIndex = 4;                                           // depth of the one in front
  Vector3 targetPos, targetScale = Vector3::one, targetRotate;  // as last laid out

  virtual void UpdateScrollViewItems(float x, float y, float scale, float rotate);
  virtual void SetDepth(int32 depth) {}
};

// A ring of cards, an odd number of them. Where a card stands is read off curves, at a point that the scroll value and
// the card's own offset give; 0.5 is in front. Screens turn drags and taps into these operations.
class CarouselView : public Component {
 public:
  AnimationCurve scaleCurve, positionXCurve, positionYCurve, rotateYCurve;
  float posXCurveFactor = 500, posYCurveFactor = 300, rotateYCurveFactor = 30;  // units, units, degrees
  float MoveSpeed = 1;                                                          // of drags
  float duration = 0.2f;                                                        // of a turn, s
  float dFactor = 0.2f;                                                         // from one place to the next

  bool canChangeItem = true;  // no turn is under way
  Handle<CarouselItem> centerItem, preCenterItem;
  float horizontalValue = 0, horizontalTargetValue = 0.1f;

  virtual void ItemsMoveTo(float moveValue);  // dragged by so many pixels
  virtual void RefreashScrollView();
  void OnBtnRightClick() { StepBy(1); }
  void OnBtnLeftClick() { StepBy(-1); }
  void Update() override;
  void Fields(FieldList& f) override;

 protected:
  using Items = std::vector<Handle<CarouselItem>>;
  virtual Items GetItems() const = 0;
  virtual void Order(Items items) = 0;  // after each layout: what covers what, and who is in front
  virtual void StepTo(int32 itemIndex) = 0;
  virtual void BeforeRefresh(float /*before*/) {}

  bool MakeRing(float shift);  // false without items
  float Offset(size_t place) const { return dHorizontalValues[place]; }
  void SetOffset(size_t place, float offset) { dHorizontalValues[place] = offset; }
  void LayOut();
  void BeginTurn(float by);  // of the target
  void AimAtPlace();         // the target becomes the middle of a place, within one turn
  // How many places a position is away from the front, seen along a curve; 1 when it stands on none.
  int32 PlacesAway(const AnimationCurve& curve, float factor, float position) const;
  Handle<CarouselItem> ItemAt(int32 itemIndex) const;
  void RestartTurn();

 private:
  void StepBy(int32 places);
  std::vector<float> dHorizontalValues;  // offsets of the items
  float originHorizontalValue = 0.1f, currentDuration = 0;
};

template <class T>
std::vector<Handle<CarouselItem>> AsCarouselItems(const std::vector<Handle<T>>& items) {
  return {items.begin(), items.end()};
}
