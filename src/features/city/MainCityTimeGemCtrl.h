#pragma once
#include <vector>

#include "engine/scene/Component.h"

// The door with a gem for each special item. A gem lights up once the role owns its item and the door has played its
// scene.
class MainCityTimeGemCtrl final : public Component {
 public:
  std::vector<int32> CheckNewState(bool unlock);  // gems that can light up now; with `unlock` they do
  void Awake() override;

 private:
  void ShowGem(int32 gem) const;
  std::vector<int32> tDataIds_;  // lit, in their order
};
