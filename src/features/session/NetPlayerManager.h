#pragma once

// Heroes and monsters of a world that the game server keeps in step.
class NetPlayerManager {
 public:
  static inline bool IsReqHPMax = false;  // a potion has been asked for
  static inline bool IsSync = false;  // such a world is on: the server decides all damage
};
