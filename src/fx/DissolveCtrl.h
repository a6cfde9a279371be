#pragma once
#include "engine/scene/Component.h"

// Lets a model dissolve, or the other way round.
class DissolveCtrl final : public Component {
 public:
  bool bStart = false;
  float fTimeLenTotal = 2;  // s

  void SetDissolveTotalTime(float t) { fTimeLenTotal = t; }
  void Update() override {
    if (bStart) NOT_SHOWN;
  }
};
