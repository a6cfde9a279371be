#pragma once
#include <vector>

#include "engine/ui/Grid.h"
#include "ui/SmallWords.h"

// Cells of a list that stay from one filling to the next: missing ones are copied, surplus ones hidden.
//
//   cells.Fill(control->gridReward, control->templateReward, rewards, [&](auto& cell, auto& reward) { ... });
template <class T>
class Cells {
 public:
  std::vector<Handle<T>> items;

  template <class List, class F>
  void Fill(Handle<Grid> grid, Handle<T> copyFrom, List&& list, F fill) {
    size_t used = 0;
    for (auto& item : list) {
      if (used == items.size()) items.push_back(AddChild(grid->object, copyFrom));
      auto cell = items[used++];
      cell->object->SetActive(true);
      fill(cell, item);
    }
    for (size_t i = used; i < items.size(); i++) items[i]->object->SetActive(false);
    grid->Reposition();
  }
};
