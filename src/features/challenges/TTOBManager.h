#pragma once
#include "core/Singletons.h"

// A run through the trial of the brave.
class TTOBManager {
 public:
  static Ptr<TTOBManager> Instance() { return Singleton<TTOBManager>::Instance(); }
  static inline bool bRuning = false;
  void InitData() { NOT_BUILT; }
  void TTOBQuit() { NOT_BUILT; }
};
