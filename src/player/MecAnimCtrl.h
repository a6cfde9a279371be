#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "player/AnimData.h"

class Animator;

// For animated things without an animation controller of their own: plays states and tells when they begin and end.
class MecAnimCtrl final : public Component {
 public:
  using AnimEvent = Action<const AnimData&>;
  Handle<Animator> animator;  // on its object
  AnimData mAnimData;         // what plays

  void Play(const std::string& name, float blendTime);  // share of the present state's length; 0: at once
  void Play(AnimData::AnimState state, const std::string& name, float blendTime);
  void PlayAttack(const std::string& name, float blendTime) { PlayNew(AnimData::AnimState::Attack, name, blendTime); }
  void PlaySkill(const std::string& name, float blendTime) { PlayNew(AnimData::AnimState::Skill, name, blendTime); }
  void PlayIdle(float blendTime) { PlayNew(AnimData::AnimState::Idle, NameOf(eAnimState::Idle_1), blendTime); }
  void PlayMoveStop(float blendTime) { PlayIdle(blendTime); }
  void PlayMove(float blendTime) { PlayNew(AnimData::AnimState::Move, NameOf(eAnimState::Run_1), blendTime); }
  // The call-back comes once: with true if another of these cuts it, with false at its end.
  void PlayForce(const std::vector<std::string>& names, Action<bool> callBack);
  void SetSpeed(float speed);
  void RegisterAnimEvent(AnimData::AnimState state, bool isBegin, AnimEvent func);
  void UnRegisterAnimEvent(AnimData::AnimState state, bool isBegin, const AnimEvent& func);

  void Awake() override;
  void FixedUpdate() override;

 private:
  using Events = Event<const AnimData&>[static_cast<size_t>(AnimData::AnimState::Max)];
  void PlayNew(AnimData::AnimState state, const std::string& name, float blendTime);
  void Set(AnimData::AnimState state, const std::string& name);
  void End(bool isCut);

  Events OnBegins, OnEnds;
  Event<bool> OnAnimCallBack;
  bool isNewPlay = false;
};
