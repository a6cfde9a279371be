#pragma once
#include "core/Singletons.h"

// Every emission in flight.
class XoqEmissionManager {
 public:
  static Ptr<XoqEmissionManager> Instance() { return Singleton<XoqEmissionManager>::Instance(); }

  void ResetLst() { NOT_SHOWN; }  // ends them all
};
