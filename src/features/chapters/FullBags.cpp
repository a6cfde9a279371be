#include "features/chapters/FullBags.h"

#include "net/NetDataMgr.h"
#include "ui/Refuse.h"

bool RefuseFullBags(bool soulCores) {
  auto store = Store();
  const char* why = nullptr;
  if (soulCores && store->IsSoulCoreCostFull()) why = "UITips_SoulcoreCostFull";
  if (soulCores && store->IsSoulCoreBagFull()) why = "UITips_SoulcoreFull";
  if (store->IsBagFull()) why = "EcItemBagFull";
  if (why) Refuse(why);
  return why != nullptr;
}
