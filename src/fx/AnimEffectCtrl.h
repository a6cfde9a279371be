#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "core/common/SceneSearch.h"
#include "engine/animation/Animator.h"

// Shows effects of a model only during some of its animations.
class AnimEffectCtrl final : public Component {
 public:
  std::vector<std::string> AnimName;
  std::vector<Handle<SceneObject>> Effs;
  bool isActive = false;

  void UpdateEffs(const std::string& state) { setActive(Has(AnimName, state)); }
  void setActive(bool on) {
    if (isActive == on) return;
    isActive = on;
    for (auto& effect : Effs) effect->SetActive(on);
  }
  void Fields(FieldList& f) override { f("AnimName", AnimName)("Effs", Effs); }
};

// On a state of an animator: an effect that comes with it.
class AnimCtrl_Debug final : public AnimatorStateBehaviour {
 public:
  Handle<SceneObject> effectGO;
  std::string parentPath;  // in the scene; without one there it belongs to the figure
  float existTime = 1;     // s

  void OnStateEnter(Animator& animator, const AnimatorStateInfo&) override {
    if (!effectGO) return;
    auto parent = CommonUtil::Find(parentPath);
    Destroy(effectGO->Copy(parent ? parent : animator.object), existTime);
  }
};
