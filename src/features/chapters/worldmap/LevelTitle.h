#pragma once
#include <string>

#include "engine/ui/Widgets.h"

namespace Data {
class Instance;
}

// The name of a level and its numbers, as the details of levels and of their floors show them.
struct LevelTitle {
  Handle<Label> name, chapter, level;
  Handle<TableLayout> table;  // what stands beside the name moves with it
  void Show(const Data::Instance& row);
};
