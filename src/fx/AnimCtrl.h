#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

class EntityBase;

// Plays the animation states of an actor's model, and of what it wears, at the speeds that buffs and attacks ask for.
class AnimCtrl final : public Component {
 public:
  bool m_isCrossFadeEnableSelf = true;
  float witchTimeSpeed = 1;  // below 1: slow motion; set before SetInWitchTime

  Event<std::string> mecanimStateReset;          // a state begins anew or has been replaced
  Event<std::string, float> mecanimStateUpdate;  // with how much of it has been played
  Event<bool> rootmotionInTransition;

  void InitCtrl(Handle<EntityBase> entity) { NOT_BUILT; }
  void InitAccessoryAnimators() { NOT_SHOWN; }
  void UpdateAnimEffectCtrls() { NOT_SHOWN; }

  void Play(const std::string& animName, float per = 0) {
    nowAnmName_ = animName;
    NOT_SHOWN;
  }
  const std::string& NowAnimName() const { return nowAnmName_; }  // what was last asked for
  // How one state goes over into another; absent where the model's file doesn't say.
  Ptr<Data::TransitionData> getTransitionData(const std::string& source, const std::string& destination) const {
    NOT_SHOWN;
    return nullptr;
  }
  bool BInAtkStatus() const { return false; }

  bool IsPause() const { return isPause_; }
  void SetIsPause(bool isPause) {
    isPause_ = isPause;
    NOT_SHOWN;
  }
  void SetSpeed(float speed) { NOT_SHOWN; }
  void SetAbsoluteSpeed(float speed) { NOT_SHOWN; }      // -1: none
  void SetUseEntrySpeedControl(bool use) { NOT_SHOWN; }  // affixes speed up this attack
  void SetInWitchTime(bool isIn) { NOT_SHOWN; }

 private:
  std::string nowAnmName_;
  bool isPause_ = false;
};
