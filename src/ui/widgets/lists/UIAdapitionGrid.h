#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Grid.h"

class Panel;
class UIAdapitionGrid;
class Widget;

// A thing in such a grid. When its size changes, the grid is laid out anew.
class UIAdapitionWidget final : public Component {
 public:
  Handle<Widget> context;  // whose size counts; none: the widget on its object
  Handle<UIAdapitionGrid> uiGrid;

  float Width() const;
  float Height() const;
  float GetVerticalOffsetPos() const;
  void SetWidget(Handle<Widget> widget);
  void SetGrid(Handle<UIAdapitionGrid> grid) { uiGrid = grid; }

  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override { f("context", context, Optional); }

 private:
  float lastVal = 0;
};

// A row or column of widgets of differing sizes, edge to edge. The pivot says where it grows from.
class UIAdapitionGrid : public Component {
 public:
  Arrangement arrangement = Arrangement::Horizontal;
  Pivot pivot = Pivot::TopLeft;
  float paddingWidth = 5, paddingHeight = 5;
  bool keepWithinPanel = false;
  bool isStartReposition = false;
  bool autoReposition = true;  // when one of them changes its size

  void Reposition();
  void ConstrainWithinPanel();
  float TotalHeight() const { return mTotalHeight; }  // of the last column
  std::vector<Handle<UIAdapitionWidget>> GetChild() const;

  virtual void Init() {}
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void Line(const std::vector<Handle<UIAdapitionWidget>>& widgets, bool isRow, bool fromEnd);
  Handle<Panel> mPanel;
  float mTotalHeight = 0;
};
