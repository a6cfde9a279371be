/*
 * Drives the main animator and the accessory animators together: Play switches the state and
 * FixedUpdate follows what the main animator then shows. InitCtrl has to run first, as it finds
 * the animators and asks for the table of transitions that CrossFade looks up. Listeners hear of a
 * finished or restarted state through mecanimStateReset and of progress through
 * mecanimStateUpdate, while the entity gets an event when a state that doesn't loop has run out.
 * The speed setters change one input and let ApplySpeed work out the result for the animators.
 */
#include "fx/AnimCtrl.h"

#include <cmath>

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "data/data_role_resource.pb.h"
#include "engine/animation/Animator.h"
#include "engine/bundles/AssetBundle.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/AnimEffectCtrl.h"
#include "net/Decode.h"
#include "player/MotionState.h"
#include "xml_data/data_animator_transitions_data.pb.h"

// --- setting up ---

void AnimCtrl::InitCtrl(Handle<EntityBase> entity) {
  entity_ = entity;
  animator_ = object->Get<Animator>();
  if (!animator_) {
    Logger::Debug(LoggerChannel::MONSTER_FSM_CHANNEL, "A role has no animator");
    SetEnabled(false);
    return;
  }
  InitAccessoryAnimators();
  UpdateAnimEffectCtrls();
  LoadTransitions();
}

void AnimCtrl::InitAccessoryAnimators() {
  accessoryAnimators_ = object->GetAllBelow<Animator>();
  std::erase_if(accessoryAnimators_, [](auto& animator) { return animator->object->tag != "Accessory"; });
}

void AnimCtrl::UpdateAnimEffectCtrls() { animEffCtrls_ = object->GetAllBelow<AnimEffectCtrl>(); }

// The file lies beside the model and is called like its controller.
void AnimCtrl::LoadTransitions() {
  // The map points into the message that transitions_ owns, so it is emptied before the message is
  // let go.
  transitionsByStates_.clear();
  transitions_ = nullptr;
  if (!animator_->controller || !(entity_.As<EntityPlayerBase>() || entity_.As<EnitiyMonsterBase>())) return;
  const auto resource = entity_->GetUnitInfo()->roleResource;
  if (!resource) return;
  const std::string& model = resource->prefab();
  // "a/b/c.prefab" gives "a/b/"; without a slash rfind yields npos, npos + 1 is 0, and the empty
  // folder ends the loading.
  const std::string folder = model.substr(0, model.rfind('/') + 1);
  if (folder.empty()) return;
  ResourceManager::Instance()->LoadResource(folder + animator_->controller->name + ".bytes",
                                            On<&AnimCtrl::OnTransitionsLoaded>(this), nullptr, AssetKind::Text);
}

void AnimCtrl::OnTransitionsLoaded(Shared<ResLoadParams>, Handle<Object> loaded) {
  const auto file = loaded.As<TextAsset>();
  transitions_ = file ? Decode<Data::AnimatorTransitionDatas>(file->text) : nullptr;
  if (!transitions_) return;
  for (auto& transition : transitions_->transitions()) {
    const std::string& from = transition.sourcestatename();
    const std::string& to = transition.destinationstatename();
    // Of two entries for the same pair the first stays in force, as emplace doesn't overwrite.
    if (!transitionsByStates_.emplace(from + '\n' + to, &transition).second)
      Console::Error("Two transitions lead from " + from + " to " + to);
  }
}

Ptr<const Data::TransitionData> AnimCtrl::getTransitionData(const std::string& source,
                                                            const std::string& destination) const {
  const auto found = transitionsByStates_.find(source + '\n' + destination);
  return found == transitionsByStates_.end() ? nullptr : found->second;
}

// --- playing ---

static bool IsAttack(const std::string& state) {
  for (auto* beginning : {"attack", "combo", "s_attack", "h_attack", "skill", "mood01"})
    if (state.starts_with(beginning)) return true;
  return false;
}

void AnimCtrl::TellReset() {
  needReset_ = false;
  if (!lastAnmName_.empty()) mecanimStateReset(lastAnmName_);
}

void AnimCtrl::Play(const std::string& animName, float) {
  const std::string name = animName;  // it may be our own
  if (name.empty()) {
    Console::Error("An animation without a name is asked for");
    return;
  }
  if (needReset_)
    TellReset();
  else
    needReset_ = true;
  // Cleared before CrossFade, which raises it again when the state is missing.
  isAnimEnd_ = false;

  // nowAnmName_ must still hold the previous state here, since CrossFade looks up the transition
  // that starts from it.
  if (animator_) CrossFade(*animator_, name);
  for (auto& accessory : accessoryAnimators_)
    if (accessory) CrossFade(*accessory, name);

  isInAtkStatus_ = IsAttack(name) || isAttackSpeedControl_;
  lastTime_ = 0;
  lastAnmName_ = nowAnmName_.empty() ? name : nowAnmName_;
  nowAnmName_ = name;
  for (auto& effects : animEffCtrls_)
    if (effects) effects->UpdateEffs(name);
  if (auto monster = entity_.As<EntityMonsterNormal>(); monster && monster->AIState() == MotionState::WALKING)
    UpdateBlendTreeParameterLocal({0, 1}, 1);
}

void AnimCtrl::CrossFade(Animator& animator, const std::string& to) {
  if (!animator.HasState(to)) {
    Console::Error("This role has no animation " + to);
    isAnimEnd_ = true;
    return;
  }
  // While a transition runs, or where the table has no entry, the state starts from its beginning
  // without a fade.
  const auto fade = animator.IsInTransition() ? nullptr : getTransitionData(nowAnmName_, to);
  if (!fade) {
    animator.Play(to, 0);
  } else if (fade->hasfixedduration()) {
    // The offset comes in seconds here but is handed on as a share: 0.5 s into a state of 2 s
    // gives 0.25, and a length of 0 gives 0.
    const auto state = animator.controller->Find(to);
    animator.CrossFadeSeconds(to, fade->duration(), state->length > 0 ? fade->offset() / state->length : 0);
  } else {
    animator.CrossFade(to, fade->duration(), fade->offset());
  }
}

void AnimCtrl::UpdateBlendTreeParameter(Vector2 speed, std::optional<float> forwardSpeed) {
  // In PvP a hero's values go out through its server object, and just where that object is the
  // owner's; other entities are still set locally.
  if (auto hero = entity_.As<EntityPlayerMain>(); hero && AppGlobal::isInPvp) {
    if (auto server = hero->m_NetworkRoleServer; server && server->IsOwner())
      server->UpdateBlendTreeParameterServerRpc(speed, forwardSpeed);
  } else if (forwardSpeed) {
    UpdateBlendTreeParameterLocal(speed, *forwardSpeed);
  } else {
    UpdateBlendTreeParameterLocal(speed);
  }
}

void AnimCtrl::UpdateBlendTreeParameterLocal(Vector2 speed) {
  if (!animator_) return;
  animator_->SetFloat("SpeedX", speed.x);
  animator_->SetFloat("SpeedZ", speed.y);
}
void AnimCtrl::UpdateBlendTreeParameterLocal(Vector2 speed, float forwardSpeed) {
  UpdateBlendTreeParameterLocal(speed);
  if (animator_) animator_->SetFloat("isFroward", forwardSpeed);
}

// --- what the animator shows ---

float AnimCtrl::NormalTime() const { return animator_ ? animator_->Current().normalizedTime : 0; }
float AnimCtrl::NowAnimNormalTimeClamp01() const {
  if (!animator_) return 0;
  const AnimatorStateInfo state = animator_->Current();
  return state.loop ? state.normalizedTime - std::trunc(state.normalizedTime) : state.normalizedTime;
}
bool AnimCtrl::NowAnimIsName(const std::string& name) const { return animator_ && animator_->Current().IsName(name); }
float AnimCtrl::nowAnimLength() const { return animator_ ? animator_->Current().length : 1; }

void AnimCtrl::FixedUpdate() {
  if (!animator_ || nowAnmName_.empty()) return;
  if (needReset_) TellReset();
  if (animator_->HasRequest()) return;  // it shows the run before still

  const AnimatorStateInfo current = animator_->Current();
  // The wanted state counts as shown when it is current with no transition running, or when it is
  // the one being faded in.
  const bool isCurrent = !animator_->IsInTransition() && current.IsName(nowAnmName_);
  const AnimatorStateInfo shown = isCurrent ? current : animator_->Next();
  if (!isCurrent && !(animator_->IsInTransition() && shown.IsName(nowAnmName_))) return;  // not yet, or no longer

  const float time = shown.normalizedTime;
  const std::string name = nowAnmName_;  // a listener may play another one
  // From 0.98 to 1.02 the whole part rises from 0 to 1: a loop starts over, another state has run
  // out.
  const bool isNewRound = std::trunc(time) > std::trunc(lastTime_);
  if (isNewRound && current.loop) mecanimStateReset(name);  // first: who walks would stand still between two rounds
  mecanimStateUpdate(name, current.loop ? time - std::trunc(time) : time);
  if (isNewRound && !current.loop) CheckSetToIdle();
  lastTime_ = time;
}

void AnimCtrl::CheckSetToIdle() {
  // FixedUpdate has lowered the flag already, so it is up again here when a listener has just
  // asked for another animation, and the old one's end no longer counts.
  if (needReset_) return;
  isAnimEnd_ = true;
  entity_->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
}

// --- speed ---

void AnimCtrl::ApplySpeed() {
  const float slowed = isPause_ ? 0 : std::min(witchTimeSpeed_, frozenSpeed_);
  // Slow motion at 0.5 and a freeze at 0.2 give 0.2; with both at 1 an absolute speed of 0 still
  // counts, since negative values mean none.
  const float speed = slowed < 1 ? slowed : absoluteSpeed_ >= 0 ? absoluteSpeed_ : curSpeed_;
  if (animator_) animator_->speed = speed;
  for (auto& accessory : accessoryAnimators_)
    if (accessory) accessory->speed = speed;
}

void AnimCtrl::SetCurSpeed(float speed) {
  curSpeed_ = speed;
  ApplySpeed();
}
void AnimCtrl::SetSpeed(float speed) {
  // speed_ is the base that the controls return to when they are switched off; SetCurSpeed alone
  // leaves it untouched.
  speed_ = speed;
  SetCurSpeed(speed);
}
void AnimCtrl::SetAbsoluteSpeed(float speed) {
  absoluteSpeed_ = speed;
  ApplySpeed();
}
void AnimCtrl::SetIsPause(bool isPause) {
  isPause_ = isPause;
  ApplySpeed();
}
void AnimCtrl::SetWitchTimeSpeed(float speed) {
  witchTimeSpeed_ = speed;
  ApplySpeed();
}
void AnimCtrl::SetFrozenSpeed(float speed) {
  frozenSpeed_ = speed;
  ApplySpeed();
}

void AnimCtrl::SetIsAttackSpeedControl(bool use) {
  isAttackSpeedControl_ = use;
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  // The entry scale goes first, and a normal monster's attacks use it in any case.
  if (isUseEntrySpeedControl_ || (use && entity_.As<EntityMonsterNormal>()))
    SetCurSpeed(unit.EntryAtkSpeedScale());
  else
    SetCurSpeed(use ? unit.CurrentAtkSpeedScale() : speed_);
}
void AnimCtrl::SetUseEntrySpeedControl(bool use) {
  // Switching off what isn't on would otherwise replace a speed that another control has set.
  if (!use && !isUseEntrySpeedControl_) return;
  isUseEntrySpeedControl_ = use;
  SetCurSpeed(use || isAttackSpeedControl_ ? entity_->GetUnitInfo()->EntryAtkSpeedScale() : speed_);
}
void AnimCtrl::SetIsMoveSpeedControl(bool use) {
  // While attack control is on, turning this on just notes the flag and leaves the speed alone.
  isMoveSpeedControl_ = use;
  if (!use)
    SetCurSpeed(speed_);
  else if (!isAttackSpeedControl_)
    SetCurSpeed(entity_->GetUnitInfo()->CurrentMoveSpeedScale());
}
void AnimCtrl::BuffSpeedChanged() {
  if (isAttackSpeedControl_ || isMoveSpeedControl_) SetCurSpeed(entity_->GetUnitInfo()->CurrentAtkSpeedScale());
}
