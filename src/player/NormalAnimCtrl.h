#pragma once
#include <string>

#include "engine/scene/Component.h"

class Animator;

// Plays states by name and tells how far the present one is.
class NormalAnimCtrl final : public Component {
 public:
  Handle<Animator> animator;                                        // on its object
  Action<const std::string&> mecanimStateStart, mecanimStateReset;  // reset: a loop begins anew
  Action<const std::string&, float> mecanimStateUpdate;             // each frame; share of the loop

  void PlayAnim(const std::string& name);
  void SetDefaultAnimState(const std::string& name) { _lastAnimName = _currentAnimName = name; }
  bool IsCurrentAnim() const;
  float NormalizedTime() const;

  void Start() override;
  void Update() override;

 private:
  std::string _lastAnimName, _currentAnimName;
  float _lastNormalizedTime = 0;
};
