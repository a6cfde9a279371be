#pragma once
#include "engine/scene/Component.h"

NAMED_ENUM(AnimTriggerEvent, Intro, Outro);

// Which tweens of an object a screen plays when it opens or closes.
class ScreenAnimationConfig final : public Component {
 public:
  AnimTriggerEvent triggerType{};
  Handle<SceneObject> target;
  std::string tweensValue;  // their places on it: "0,2"

  float Play() const;  // gives the longest duration, s
  void Fields(FieldList& f) override { f("triggerType", triggerType)("target", target)("tweensValue", tweensValue); }
};
