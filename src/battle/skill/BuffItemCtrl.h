#pragma once
#include "engine/scene/Component.h"

// Runs one buff on a fighter: its effects at their interval, until its time is over.
class BuffItemCtrl final : public Component {
 public:
  void FinishBuffer() { NOT_BUILT; }  // and undoes what it did
};
