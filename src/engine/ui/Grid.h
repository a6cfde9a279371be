#pragma once
#include <functional>
#include <vector>

#include "engine/ui/Widget.h"

NAMED_ENUM(Arrangement, Horizontal, Vertical);
NAMED_ENUM(Sorting, None, Alphabetic, Horizontal, Vertical, Custom);

// Places the children of its object. Switching it on does so, too.
class Arranger : public Component {
 public:
  bool hideInactive = true;      // inactive children take no place
  bool keepWithinPanel = false;  // then brings the whole back into the panel's view
  Event<> onReposition;          // after each time

  void Reposition();                                      // now
  void RepositionLater();                                 // once, at the end of this frame
  std::vector<Handle<SceneObject>> GetChildList() const;  // those that take a place, in order

  void OnEnable() override {
    Reposition();
    SetEnabled(false);  // so that it can be switched on again
  }
  void Fields(FieldList& f) override;

 protected:
  virtual void Place(const std::vector<Handle<SceneObject>>& children) = 0;
  virtual void SortChildren(std::vector<Handle<SceneObject>>&) const {}
};

// Cells of one size.
class Grid final : public Arranger {
 public:
  Arrangement arrangement = Arrangement::Horizontal;  // line by line, or column by column
  int32 maxPerLine = 0;                               // 0: all in one
  float cellWidth = 200, cellHeight = 200;
  Pivot pivot = Pivot::TopLeft;  // of the whole, standing on the grid's object
  Sorting sorting = Sorting::None;
  std::function<int32(Handle<SceneObject>, Handle<SceneObject>)> onCustomSort;  // below 0: the first comes first
  void Fields(FieldList& f) override;

 private:
  void Place(const std::vector<Handle<SceneObject>>& children) override;
  void SortChildren(std::vector<Handle<SceneObject>>& children) const override;
};

// Rows as high and columns as wide as what they hold.
class TableLayout final : public Arranger {
 public:
  int32 columns = 1;  // 0: all in one row
  Vector2 padding;    // on each side of a cell
  bool growsUp = false;
  void Fields(FieldList& f) override;

 private:
  void Place(const std::vector<Handle<SceneObject>>& children) override;
};
