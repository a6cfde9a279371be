#pragma once
#include <vector>

#include "lang/Map.h"
#include "lang/Statics.h"
#include "net/Asked.h"
#include "net/records/SoulCores.h"

// What the client has asked for soul cores and has no answer to yet. Replies name neither the cores that are used up
// nor the places: they come in the order of their requests.
struct SoulCoresAsked {
  static SoulCoresAsked& Open() { return Global<SoulCoresAsked>(); }

  Map<int32, std::vector<int32>> materials;  // by the core that grows
  Asked<std::vector<int32>> resolved;
  Asked<SoulCoreLinkInfo> placed, taken;

  std::vector<int32> TakeMaterials(int32 core) {
    auto* ids = materials.Find(core);
    return ids ? std::exchange(*ids, {}) : std::vector<int32>();
  }
};
