/*
 * Refreshes the count on start and again after a purchase that succeeded.
 */
#pragma once
#include "engine/ui/Widgets.h"

// How many entries are left: "2/3".
class ChallengeGodSurplus final : public Component {
 public:
  void Start() override { UpdateItemInfo(); }
  void UpdateItemInfo();
  void OnBuyTimeResult(bool isSuccess) {
    if (isSuccess) UpdateItemInfo();
  }
};
