#pragma once
#include "ui/widgets/lists/CarouselView.h"

class CustomScrollView;
class GhostGodCard;
class Panel;
class SpriteRenderer;

// A card that shows one entry of a longer list; the entries go round with the ring.
class CustomItem : public CarouselItem {
 public:
  Handle<Panel> ItemPanel;               // lies as much higher as the card does
  Handle<SceneObject> effect1, effect2;  // in front, and elsewhere
  Handle<SpriteRenderer> spRenBg, spRen;
  Handle<CustomScrollView> parentScrollView;
  int32 TotalDataCount = 0;
  Vector3 lastPosition;  // before the last layout

  int32 DataIndex() const { return _dataIndex; }
  void ChangeDataIndex(int32 index);
  virtual void SetDataIndex(int32 index);
  virtual void SetSelectEff(bool isCenter);
  virtual void StartDrag() {}
  virtual void EndDrag() {}
  virtual void CheckDataIndex(const CustomItem& centerItem) {}

  void UpdateScrollViewItems(float x, float y, float scale, float rotate) override;
  void SetDepth(int32 depth) override;
  void Fields(FieldList& f) override;

 protected:
  int32 _dataIndex = 0;
  int32 depth_ = -1;  // on the ring; none yet

 private:
  Handle<GhostGodCard> ghostCard;
};

// The ring of card pools, ghost-god cards and ranks.
class CustomScrollView final : public CarouselView {
 public:
  std::vector<Handle<CustomItem>> scrollViewItems;  // in ring order
  bool sortByPosition = false;                      // by their place on the display instead of their size

  void Init();
  void InitData(int32 centerDataIndex);
  void SetHorizontalTargetItemIndex(int32 itemIndex);
  void SetVerticalTargetItemIndex(int32 itemIndex);
  void SetCardPosFormat() { AimAtPlace(); }
  void SetCardSelect(int32 index);  // without a turn
  Handle<CustomItem> GetIndexItem(int32 index) const { return ItemAt(index).As<CustomItem>(); }
  Handle<CustomItem> CenterItem() const { return centerItem.As<CustomItem>(); }
  bool isDrag() const { return isDrag_; }
  void SetIsDrag(bool drag);

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Items GetItems() const override { return AsCarouselItems(scrollViewItems); }
  void Order(Items items) override;
  void StepTo(int32 itemIndex) override { SetHorizontalTargetItemIndex(itemIndex); }
  void TurnTo(int32 itemIndex, bool isVertical);
  bool isDrag_ = false;
};

// The ring of achievements: four or five places, and what isn't in front is dim.
class CustomScrollView_ac final : public CarouselView {
 public:
  std::vector<Handle<CustomItem>> scrollViewItems;

  void SwitchCircleToFour();
  void SwitchCircleToFive();
  void SetHorizontalTargetItemIndex(int32 itemIndex);
  void SetCardPosFormat();
  void SetCardSelect(int32 index) { horizontalTargetValue = dFactor * static_cast<float>(index + 1); }

  float TurnOfPixel() const { return MoveSpeed / 1140; }  // the share of the ring that a drag turns it by
  void ItemsMoveTo(float moveValue) override;
  void RefreashScrollView() override;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Items GetItems() const override { return AsCarouselItems(scrollViewItems); }
  void Order(Items items) override;
  void StepTo(int32 itemIndex) override { SetHorizontalTargetItemIndex(itemIndex); }
  void BeforeRefresh(float before) override;
  void Light(const SceneObject& item, bool isLit) const;
  float dtFactor = 0.1f;  // a place, in the direction of the last drag
  int32 currindex = 0;    // places; 0: not known yet
};
