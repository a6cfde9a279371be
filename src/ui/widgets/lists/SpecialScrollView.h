#pragma once
#include "ui/widgets/lists/CarouselView.h"

// A line of the wheel. Its real index counts through the data and begins anew at the end.
class SpecialScrollItem : public CarouselItem {
 public:
  void Init(int32 minIndex, int32 maxIndex, int32 index, Action<int32> onChange);
  int32 RealIndex() const { return realIndex; }
  void SetRealIndex(int32 index);
  void CheckRealIndex(const SpecialScrollItem& centerItem, Vector3 centerItemPosition, int32 offSet);

 private:
  int32 minRealIndex = 0, maxRealIndex = 0, realIndex = 0;
  Action<int32> onRealIndexChange;
};

// A wheel that turns up and down.
class SpecialScrollView final : public CarouselView {
 public:
  std::vector<Handle<SpecialScrollItem>> scrollViewItems;
  Action<int32> onRealIndexSelected;  // the one in front

  void Init(Action<int32> onSelected);
  void SetVerticalTargetItemIndex(int32 itemIndex);
  void SetPosFormat() { AimAtPlace(); }
  void SetItemSelect(int32 index) { horizontalTargetValue = dFactor * (static_cast<float>(index) + 0.5f); }
  void Fields(FieldList& f) override;

 private:
  Items GetItems() const override { return AsCarouselItems(scrollViewItems); }
  void Order(Items items) override;
  void StepTo(int32 itemIndex) override { SetVerticalTargetItemIndex(itemIndex); }
};
