#pragma once
#include "engine/scene/Component.h"

// Looks of a boss or monster by the element that it stands for; -1 changes nothing.
class FourAttribute final : public Component {
 public:
  void SetAttribute(int32 value) { NOT_SHOWN; }
};
class FourAttributeMonster final : public Component {
 public:
  void SetAttribute(int32 value) { NOT_SHOWN; }
};
