#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

// Shows effects of a model only during some of its animations.
class AnimEffectCtrl final : public Component {
 public:
  std::vector<std::string> AnimName;
  std::vector<Handle<SceneObject>> Effs;
  bool isActive = false;

  void UpdateEffs(const std::string& state) {
    setActive(std::find(AnimName.begin(), AnimName.end(), state) != AnimName.end());
  }
  void setActive(bool on) {
    if (isActive == on) return;
    isActive = on;
    for (auto& effect : Effs) effect->SetActive(on);
  }
  void Fields(FieldList& f) override { f("AnimName", AnimName)("Effs", Effs); }
};
