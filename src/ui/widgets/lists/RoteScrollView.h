#pragma once
#include "engine/scene/Maths.h"
#include "features/draws/DrawDragSelect.h"
#include "features/rooms/ranked/InstanceRankPassInfo.h"

// A floor on the wheel. The nearer to the middle, the more it tells.
class RoteTempItem final : public CustomItem {
 public:
  RoteTempItem() { TotalDataCount = 101; }  // the level itself comes before its hundred floors
  void Awake() override;
  void SetDataIndex(int32 index) override;
  void SetSelectEff(bool isCenter) override;
  void StartDrag() override;
  void EndDrag() override;
  void CheckDataIndex(const CustomItem& centerItem) override;

 private:
  using State = rankShowState;
  void ShowByDepth(State next);  // what the one beside the middle shows
  Handle<InstanceRankPassInfo> rankInfo;
  bool iscenter = false;
};

// The wheel of the tower's floors: dragged up and down, it glides and comes to rest on one; a tap or the mouse's wheel
// brings one to the middle.
class RoteScrollView final : public DrawDragSelect {
 public:
  float tempTime = 10;                            // s of dragging until it follows the finger wholly
  float totalTime = 1;                            // s that it glides
  void SetScrollViewCenterData(int32 dataIndex);  // -1: the last one
  void OnDragPanel(Vector2 delta) override;
  void OnPressPanel(bool) override {}
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  Routine Begin();
  void MoveScroll(Vector2 delta);
  void SelectTapped();
  void StepBy(int32 places);
  void Glide();
  int32 lastDataIndex = 0;
  Vector2 lastDelta;
  float totalDragTime = 0, nowTime = 0;
  bool slowDrag = false;  // it glides
};
