#pragma once
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "features/rooms/lobby/RoomFiltrateItem.h"
#include "ui/widgets/Cells.h"

// Something by which a page of the lobby filters its rooms: the values that are wanted. None wanted: all are.
class RoomFilter {
 public:
  using Options = std::vector<std::pair<int32, std::string>>;  // values and their words

  std::set<int32> chosen;
  bool Accepts(int32 value) const { return chosen.empty() || chosen.contains(value); }

  // To be chosen from. The filter has to outlive the chips.
  void ShowOptions(Cells<RoomFiltrateItem>& chips, Handle<Grid> grid, Handle<RoomFiltrateItem> copyFrom,
                   const Options& options);
};
