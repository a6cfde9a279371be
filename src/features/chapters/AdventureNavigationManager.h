#pragma once
#include "core/Singletons.h"

// Leads the hero of the city to where the story goes on.
class AdventureNavigationManager {
 public:
  static Ptr<AdventureNavigationManager> Instance() { return Singleton<AdventureNavigationManager>::Instance(); }
  void ResetDefaultNavInfo() { NOT_SHOWN; }
};
