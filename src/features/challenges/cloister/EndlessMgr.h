#pragma once
#include "engine/scene/Component.h"

// Takes the time of a fight in the endless cloister: only while there are enemies.
class EndlessMgr final : public Component {
 public:
  static inline float passTime = 0;  // s; kept for the result
  static void StartBattle() { passTime = 0; }
  void Update() override;
};
