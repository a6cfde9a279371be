#pragma once
#include "engine/scene/Component.h"

class EntityPlayerMain;

// The runner of battles between members, around the hero that its mode has made.
class GameRunnerPvp final : public Component {
 public:
  static inline bool levelLoadFinish = false;  // this member has the level
  void SetMainPlayer(Handle<EntityPlayerMain> tMainPlayer) { NOT_BUILT; }
};
