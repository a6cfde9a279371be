#pragma once
#include <string>

#include "engine/scene/Component.h"

// A soul core that has appeared in a level and can be sacrificed or saved.
class SoulCoreEffCtrl final : public Component {
 public:
  void ChangeSoulCoreHero(const std::string& name) { NOT_SHOWN; }  // whose image it shows
  void SetLoopEffect() { NOT_SHOWN; }
};
