#pragma once
#include <vector>

#include "engine/scene/Component.h"

class Renderer;

// Lets a model dissolve, or the other way round.
class DissolveCtrl final : public Component {
 public:
  std::vector<Handle<Renderer>> skr;  // what dissolves
  bool bStart = false;
  float fTimeLenTotal = 2;  // s

  void SetDissolveTotalTime(float t) { fTimeLenTotal = t; }
  void Update() override {
    if (bStart) NOT_SHOWN;
  }
};
