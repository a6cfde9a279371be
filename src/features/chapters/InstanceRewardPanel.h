#pragma once
#include "engine/scene/Component.h"

// What a level has brought, and the buttons that lead on.
class InstanceRewardPanel final : public Component {
 public:
  void Show(bool win, bool isFirst) { NOT_BUILT; }
  void ShowDropItem(bool win) { NOT_BUILT; }
};
