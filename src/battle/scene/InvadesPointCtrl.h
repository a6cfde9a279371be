#pragma once
#include "engine/scene/Component.h"

// A place where invaders come.
class InvadesPointCtrl final : public Component {
 public:
  int32 refreshid = 0;  // group of spawn points
  bool isAbyssGrave = false;
};
