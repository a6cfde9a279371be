/*
 * Plays an object's animations and tells listeners when they begin and end. A start with a state
 * goes through Set, which closes the old animation as cut before it opens the new one. FixedUpdate
 * watches the animator and closes what has played through.
 */
#include "player/MecAnimCtrl.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

void MecAnimCtrl::Awake() { animator = Get<Animator>(); }

void MecAnimCtrl::Play(const std::string& name, float blendTime) {
  if (blendTime == 0)
    animator->Play(name, 0);
  else
    animator->CrossFade(name, blendTime);
}

void MecAnimCtrl::Play(AnimData::AnimState state, const std::string& name, float blendTime) {
  Play(name, blendTime);
  Set(state, name);
}

void MecAnimCtrl::PlayNew(AnimData::AnimState state, const std::string& name, float blendTime) {
  isNewPlay = true;
  Play(state, name, blendTime);
}

void MecAnimCtrl::PlayForce(const std::vector<std::string>& names, Action<bool> callBack) {
  PlayNew(AnimData::AnimState::Force, names.at(0), 0);
  // Added after PlayNew, which hands true to the call-backs of a forced animation still playing;
  // added earlier, this one would be among them.
  if (callBack) OnAnimCallBack.Add(callBack);
}

void MecAnimCtrl::SetSpeed(float speed) { animator->speed = speed; }

void MecAnimCtrl::RegisterAnimEvent(AnimData::AnimState state, bool isBegin, AnimEvent func) {
  (isBegin ? OnBegins : OnEnds)[static_cast<size_t>(state)].Add(func);
}
void MecAnimCtrl::UnRegisterAnimEvent(AnimData::AnimState state, bool isBegin, const AnimEvent& func) {
  (isBegin ? OnBegins : OnEnds)[static_cast<size_t>(state)].Remove(func);
}

void MecAnimCtrl::Set(AnimData::AnimState state, const std::string& name) {
  // Reads the old mAnimData and isNewPlay, so it must come before both change.
  End(true);
  isNewPlay = false;
  mAnimData.Set(state, name);
  if (state != AnimData::AnimState::Force) OnBegins[static_cast<size_t>(state)](mAnimData);
}

// What has run to its end has said so already.
void MecAnimCtrl::End(bool isCut) {
  if (mAnimData.State != AnimData::AnimState::Force) {
    if (mAnimData.NormalizedTime < 1 || !isCut) OnEnds[static_cast<size_t>(mAnimData.State)](mAnimData);
  } else if (!isCut || isNewPlay) {
    // Emptied before the call, so that a call-back may start the next PlayForce without losing the
    // new one.
    auto callBack = std::exchange(OnAnimCallBack, {});
    callBack(isCut);
  }
}

void MecAnimCtrl::FixedUpdate() {
  const auto info = animator->Current();
  if (info.normalizedTime < 1 || animator->HasRequest() || !info.IsName(mAnimData.Name)) return;
  // Going from 0.98 to 1.02 this is true; at 1.05 the end has already been told.
  const bool isFirst = mAnimData.NormalizedTime < 1;
  mAnimData.NormalizedTime = info.normalizedTime;
  if (isFirst) End(false);
}
