#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// Heroes and monsters of a world that the game server keeps in step.
class NetPlayerManager {
 public:
  static inline bool IsSync = false;  // such a world is on: the server decides all damage
  static void S2CHPMax(Shared<Proto::CS::HPMaxTrap> trap) { NOT_BUILT; }
};
