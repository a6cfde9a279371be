#pragma once
#include "battle/skill/SkillUseCtrl.h"

// A skill that cools down, outside of the ordinary slots.
struct SkillTimer {
  float full = 10, left = 0;  // s
  float mp = 120;             // what it costs

  bool IsReady() const { return left <= 0; }
  void Begin() { left = full; }
  void Run(float seconds) { left = std::max(0.0f, left - seconds); }
  float Share() const { return left <= 0 ? 0 : left / full; }
  std::string Text() const { return SkillUseCtrl::GetCurCD(left); }
};
