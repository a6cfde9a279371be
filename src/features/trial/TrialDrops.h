#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

class DropItemInfo;
class Grid;
class ScrollView;

// What a trial has brought: sorted, the same things together, and as pictures.
class TrialDrops {
 public:
  using Items = std::vector<Shared<Proto::Com::InstanceDropItem>>;
  explicit TrialDrops(Items items);

  bool IsEmpty() const { return items_.empty(); }
  int32 Pictures() const;  // pieces of equipment have one each
  // Those that are new in the bag open as the very pieces.
  void Show(Handle<DropItemInfo> copyFrom, Handle<Grid> grid, Handle<ScrollView> scrollView) const;

 private:
  Map<int32, Shared<Proto::Com::InstanceDropItem>> items_;
};
