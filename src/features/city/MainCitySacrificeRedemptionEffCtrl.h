#pragma once
#include "engine/scene/Component.h"

// How far the role has come today with sacrifices and redemptions.
class MainCitySacrificeRedemptionEffCtrl final : public Component {
 public:
  static int32 TotalTimes();  // both together, a day
  void GetPresent();          // for all of them
};
