#pragma once
#include "engine/scene/Component.h"
#include "lang/Lang.h"

struct SoulCoreItemVo;

// A soul core at the end of a level: as it was, then what it has learned.
class SoulCoreResultItem final : public Component {
 public:
  void UpdateSoulCoreItem(Shared<SoulCoreItemVo> item) { NOT_SHOWN; }
};
