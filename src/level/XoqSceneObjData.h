#pragma once
#include <string>

#include "lang/Types.h"

// An object of a level that can be broken, as the level's file has it.
struct XoqSceneObjData {
  int32 group = 0;
  std::string animationStates;  // separated by commas; the last one is that of breaking
  int32 hp = 0;                 // hits that it takes
  int32 roleID = 0;             // role resource
  std::string sceneObjPath;
  bool isInVincible = false;
};
