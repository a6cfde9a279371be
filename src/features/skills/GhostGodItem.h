#pragma once
#include "engine/scene/Component.h"

// A card of the ghost-god book.
class GhostGodItem : public Component {
 public:
  void ShowSelectEff(bool show) { NOT_SHOWN; }
};
