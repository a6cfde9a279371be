#pragma once
#include "engine/scene/Component.h"

// While one of these is on, the soul core bag leaves its glow off.
class HideLocalBloom final : public Component {
 public:
  static bool IsAny() { return count_ > 0; }
  void OnEnable() override { count_++; }
  void OnDisable() override { count_--; }

 private:
  static inline int32 count_ = 0;
};
