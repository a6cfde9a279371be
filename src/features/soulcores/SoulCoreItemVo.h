#pragma once
#include "Forward.h"
#include "lang/Lang.h"

struct SoulCoreInfo;

// A soul core that the role owns, or that a screen shows as if it did.
struct SoulCoreItemVo {
  Shared<SoulCoreInfo> sInfo;
  Ptr<Data::Soulcore> sData;
  bool sProcessingFlag = false;  // taken by the one-key breach that is being planned
  int32 sSameCardsNumber = 0;    // cores of its layer in the bag, for that plan
  bool showDialog = false;       // its dialogue starts when the bag opens
};
