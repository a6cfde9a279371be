#pragma once
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class AnimEffectCtrl;
class Animator;
class EntityBase;
struct AnimatorStateInfo;
struct ResLoadParams;

// Plays the animation states of an actor's model, and of what it wears, at the speeds that buffs and attacks ask for.
// Times are shares of a state's length; that of a state that has run out is above 1.
class AnimCtrl final : public Component {
 public:
  static inline bool isCrossFadeEnableGlobal = true;  // states of all actors fade into one another
  bool m_isCrossFadeEnableSelf = true;

  Event<std::string> mecanimStateReset;          // a state begins anew or has been replaced
  Event<std::string, float> mecanimStateUpdate;  // with how much of it has been played
  Event<bool> rootmotionInTransition;

  void InitCtrl(Handle<EntityBase> entity);
  void InitAccessoryAnimators();
  void UpdateAnimEffectCtrls();

  void Play(const std::string& animName, float = 0);              // again: from its beginning
  const std::string& NowAnimName() const { return nowAnmName_; }  // what was last asked for
  float NowAnimNormalTimeClamp01() const;                         // of a loop: of its present round
  bool NowAnimIsName(const std::string& name) const;
  float nowAnimLength() const;  // s
  bool IsAnimEnd() const { return isAnimEnd_; }
  bool BInAtkStatus() const { return isInAtkStatus_; }
  // How one state goes over into another; absent where the model's file doesn't say.
  Ptr<const Data::TransitionData> getTransitionData(const std::string& source, const std::string& destination) const;

  void UpdateBlendTreeParameter(Vector2 speed, std::optional<float> forwardSpeed = std::nullopt);  // in rooms: of all
  void UpdateBlendTreeParameterLocal(Vector2 speed);
  void UpdateBlendTreeParameterLocal(Vector2 speed, float forwardSpeed);

  // What slows it down most decides: a pause, slow motion or a freeze; then an absolute speed, and last the present
  // one.
  void SetSpeed(float speed);
  void SetAbsoluteSpeed(float speed);   // -1: none
  void SetFrozenSpeed(float speed);     // 1: not frozen
  void SetWitchTimeSpeed(float speed);  // 1: no slow motion
  bool IsPause() const { return isPause_; }
  void SetIsPause(bool isPause);
  // The speed follows the unit's attacks, affixes or moves.
  bool IsAttackSpeedControl() const { return isAttackSpeedControl_; }
  void SetIsAttackSpeedControl(bool use);
  void SetUseEntrySpeedControl(bool use);
  void SetIsMoveSpeedControl(bool use);
  void BuffSpeedChanged();

  void FixedUpdate() override;

 private:
  float NormalTime() const;
  void CrossFade(Animator& animator, const std::string& to);
  void TellReset();
  void CheckSetToIdle();
  void LoadTransitions();
  void OnTransitionsLoaded(Shared<ResLoadParams>, Handle<Object> loaded);
  void SetCurSpeed(float speed);
  void ApplySpeed();

  Handle<EntityBase> entity_;
  Handle<Animator> animator_;
  std::vector<Handle<Animator>> accessoryAnimators_;
  std::vector<Handle<AnimEffectCtrl>> animEffCtrls_;
  Shared<const Data::AnimatorTransitionDatas> transitions_;
  std::unordered_map<std::string, const Data::TransitionData*> transitionsByStates_;  // "from\nto"

  std::string nowAnmName_, lastAnmName_;
  float lastTime_ = 0;      // at the last step
  bool needReset_ = false;  // the last state has not been told that it is over
  bool isAnimEnd_ = false;
  bool isInAtkStatus_ = false;

  float speed_ = 1, curSpeed_ = 1, absoluteSpeed_ = -1, frozenSpeed_ = 1, witchTimeSpeed_ = 1;
  bool isPause_ = false;
  bool isAttackSpeedControl_ = false, isUseEntrySpeedControl_ = false, isMoveSpeedControl_ = false;
};
