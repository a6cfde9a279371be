#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Material;

// Lets the particles of its effect fade, and gives them their colour back for the next time.
class EffectPrefabFade final : public Component {
 public:
  void InitPaticleAlphaList();  // remembers what there is; from the second time on: brings it back
  void FadeOut(float rate);     // to so much of the present colour

  void Awake() override;

 private:
  struct Value {
    Handle<Material> material;
    const char* property;
    float value;
  };
  std::vector<Value> values_;
  bool isRecorded_ = false;
};
