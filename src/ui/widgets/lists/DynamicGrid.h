#pragma once
#include <unordered_set>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Grid;
class ScrollView;

// Tells when each cell of a long grid comes into view for the first time, so that it need not be filled before. Each
// layout of the grid begins anew.
class DynamicGrid final : public Component {
 public:
  Handle<Grid> grid;
  Handle<ScrollView> scrollView;
  Action<int32> OnShowItemCallback;  // the cell's place among the grid's children
  bool isAbleStart = false;          // nothing happens before
  float interval = 0.1f;             // s between two looks while it moves

  void OnGridRefresh();
  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  struct Lines {
    int32 moved = 0, last = 0, cells = 0;  // since the last look; the last one in view; in each
  };
  Lines GetUpdateInfo() const;
  void Show(int32 from, const Lines& lines);
  void InitItem();
  void UpdateIndexList();

  std::vector<int32> indexList;  // places of the active cells
  std::unordered_set<int32> shown_;
  bool isInit = false;
  float timeCount = 0;
  Vector2 originialOffset;  // of the view at the last look
};
