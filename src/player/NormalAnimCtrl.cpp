/*
 * Starts animations by name and then, frame by frame, reports the progress within the loop and
 * when a new loop begins.
 */
#include "player/NormalAnimCtrl.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

void NormalAnimCtrl::Start() { animator = Get<Animator>(); }

void NormalAnimCtrl::PlayAnim(const std::string& name) {
  _lastAnimName = _lastAnimName.empty() ? name : _currentAnimName;
  animator->Play(name, 0);
  _currentAnimName = name;
  mecanimStateStart(name);
}

bool NormalAnimCtrl::IsCurrentAnim() const { return animator->Current().IsName(_currentAnimName); }
float NormalAnimCtrl::NormalizedTime() const { return animator->Current().normalizedTime; }

void NormalAnimCtrl::Update() {
  const auto info = animator->Current();
  const float time = info.normalizedTime, loops = std::floor(time);
  if (IsCurrentAnim()) mecanimStateUpdate(_currentAnimName, time - loops);
  // Whole loops are compared: from 2.95 to 3.02 the floor goes from 2 to 3, and the reset is sent
  // once.
  if (info.loop && loops > std::floor(_lastNormalizedTime)) mecanimStateReset(_currentAnimName);
  _lastNormalizedTime = time;
}
