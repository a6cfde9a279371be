#pragma once
#include "features/items/DetailControl.h"

// Everything about an item.
class ItemInfoControl final : public DetailControl {
 public:
  Action<> close;  // the player has closed it
  void UpdateItemInfo(int32 itemId) { NOT_SHOWN; }
};
