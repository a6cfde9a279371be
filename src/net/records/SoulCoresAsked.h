#pragma once
#include <vector>

#include "lang/Map.h"
#include "lang/Statics.h"
#include "net/records/SoulCores.h"

// What replies about soul cores leave out: neither the cores that are used up nor the places stand in them.
struct SoulCoresAsked {
  static SoulCoresAsked& Open() { return Global<SoulCoresAsked>(); }

  Map<int32, std::vector<int32>> materials;  // by the core that grows, until its reply comes
  std::vector<int32> resolved;               // these three belong to the reply that is being taken
  SoulCoreLinkInfo placed, taken;

  std::vector<int32> TakeMaterials(int32 core) {
    auto* ids = materials.Find(core);
    return ids ? std::exchange(*ids, {}) : std::vector<int32>();
  }
};
