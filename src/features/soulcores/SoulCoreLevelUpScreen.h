#pragma once
#include "ui/ScreenBase.h"

enum class GrowUpType : int32 { SoulCore_LevelUp = 0, SoulCore_Breach, SoulCore_Advanced };

// What a soul core has gained.
class SoulCoreLevelUpScreen : public ScreenBase {
 public:
  static void SetGrowUpType(GrowUpType type, Handle<SceneObject> panel) { NOT_SHOWN; }  // which is hidden meanwhile
};
