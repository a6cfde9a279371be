#pragma once
#include "engine/scene/SceneObject.h"

// On the cutscene of an area of the city.
class TimeLineArea final : public Component {
 public:
  Handle<SceneObject> npcObj;  // stands in for the area's people until they come
  void Fields(FieldList& f) override { f("npcObj", npcObj, Optional); }
};
