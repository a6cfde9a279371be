#pragma once
#include "core/Singletons.h"

// Purchases through the platform's store.
class KyvIAPManager {
 public:
  static Ptr<KyvIAPManager> Instance() { return Singleton<KyvIAPManager>::Instance(); }
  void init() {}
};
