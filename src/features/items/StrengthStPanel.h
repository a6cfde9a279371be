#pragma once
#include "engine/scene/Component.h"

class DropItemInfo;

// Strengthens a place of equipment.
class StrengthStPanel : public Component {
 public:
  // What something costs, beside what the role has; without an item or a count the cell is hidden.
  static void CostUIUpdata(Handle<DropItemInfo> cell, int32 item, int32 count);
};
