#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"

struct XoqTrapItemDataArea {
  Vector3 deltaPos;  // in the trap's frame
  float radius = 0;
};

// What a trap shows: an effect, or an object that stands in the scene.
struct XoqTrapRes {
  bool isEffect = true;
  std::string resName;                       // of the effect, or the object's path
  std::string goStartAction, goBackAction;   // animations of the object when it comes and goes
  Vector3 effectDeltaPos, effectDeltaAngle;  // of the effect, from the trap
  std::string soundName;                     // when it comes
};

// Where and when a trap of a level hurts, and how. Times in seconds.
struct XoqTrapItemData {
  Vector3 position;
  Quaternion rotation;
  int32 hurtID = 0;
  std::vector<XoqTrapItemDataArea> dataArea;
  std::vector<XoqTrapRes> trapRes;
  std::string followPath;                       // of an object that it goes with
  float startDelayTime = 0;                     // before the first time
  float trapDuration = 0, intervalTime = 0;     // there, and away
  int32 excuteTimes = 0;                        // below 0 without end
  float hurtDelay = 0;                          // each time but the first
  float hurtDuration = 0.1f, hurtInterval = 0;  // it hurts everybody once, then pauses
};
