#pragma once
#include "features/session/RelaySceneClient.h"

// Ranked instances played together.
class NetworkInstanceRankServer final : public RelaySceneServer {
 public:
  int32 EntryRandomSeed = 0;  // from which everybody draws the monsters' affixes
};
