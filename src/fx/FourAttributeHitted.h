#pragma once
#include "engine/scene/Component.h"

// Lets an element spread over a fighter's model as its load grows.
class FourAttributeHitted final : public Component {
 public:
  void Start() override { NOT_SHOWN; }
};
