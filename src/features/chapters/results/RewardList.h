#pragma once
#include "features/chapters/results/InstanceRewardPanel.h"

// Pieces and soul cores that weren't there when the level began, by their rows.
struct InstanceRewardPanel::News {
  Map<int32, std::vector<uint64>> equips;
  Map<int32, std::vector<int32>> soulCores;
};

// Soul cores that are shown as plain items.
inline bool IsPlainSoulCore(int32 item) { return item == 520010 || item == 530010 || item == 540010; }
