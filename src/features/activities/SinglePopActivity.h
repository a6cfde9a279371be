#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

class Texture2D;

// One announced event, as its tab and its page show it.
class SinglePopActivity {
 public:
  void Init(const Proto::CS::PopEventInfo& event);

  std::string activityName, image, smallImage;  // the pictures' addresses
  std::string tag;                              // way to what it is about
  int32 rank = 0;
  std::string resTime;  // from when to when
  Vector3 resTimePos, btnPos, spinePos{123, -220, 0}, upPixPos{-272, 11, 0};
  Shared<Proto::CS::PopEventInfo> info;

  // Loaded when first shown.
  Handle<SceneObject> goSpine;
  Handle<Texture2D> txUp, txBg;
};
