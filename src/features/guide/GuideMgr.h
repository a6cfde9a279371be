#pragma once

// Leads new players through the game, step by step.
class GuideMgr {
 public:
  static inline bool BNotInGuide = true;  // no step is shown
};
