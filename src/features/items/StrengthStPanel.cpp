#include "features/items/StrengthStPanel.h"

#include "ui/DropItemInfo.h"
#include "ui/SmallWords.h"

void StrengthStPanel::CostUIUpdata(Handle<DropItemInfo> cell, int32 item, int32 count) {
  const bool isCost = item > 0 && count > 0;
  Show(cell, isCost);
  if (isCost) cell->InitItemWithNum(item, count, nullptr);
}
