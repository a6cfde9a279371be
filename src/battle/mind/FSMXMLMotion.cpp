/*
 * Runs the state machine of one monster or NPC from the states, links and events of its file.
 * UpdateState refreshes what the conditions see in every frame, but picks a next state only every
 * kDecisionTime; ChangeState comes from outside and doesn't wait for that. Both end in
 * stateChange, which may refuse, and otherwise runs the events for leaving and entering around the
 * switch. Events of the fight are gathered in the owner's list until a decision reads them. The
 * conditions and event handlers are shared by all machines, so their view must be refreshed for an
 * owner before his links are asked.
 */
#include "battle/mind/FSMXMLMotion.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/Heroes.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/mind/StateAnimation.h"
#include "battle/mind/XmlFSMData.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_monster_endurance.pb.h"
#include "data/rows/Monsters.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Time.h"
#include "features/session/NetworkMonsterServer.h"
#include "ui/bars/MonsterHpBarUI.h"

namespace {

constexpr auto kChannel = LoggerChannel::MONSTER_FSM_CHANNEL;
constexpr float kDecisionTime = 0.1f;  // s between two looks at the links
constexpr const char* kAnyState = "stateany";
// The first parameter of an event in the file is one of these and says when it runs.
constexpr const char *kOnEnter = "1", *kRepeating = "2", *kOnLeave = "3";

XmlFSMData& Minds() { return *DataManager::Instance()->mXmlFSMData(); }

bool IsDeath(const StateCommon& state) { return state.ActionName == "die" || state.ActionName == "dead"; }

// Whoever has none left, and did something else as he ran out of it, would stand there for ever.
void CatchBreath(EnitiyMonsterBase& monster) {
  if (auto boss = monster.monsterInfo->BossEndurance())
    monster.OnStaggerHandler(0, boss->StatusId());
  else
    monster.monsterInfo->CommonEndurance()->EnterNatureRecover(nullptr);
}

// Attacks need endurance, and cost some.
bool CanEnter(EnitiyMonsterBase& monster, const StateCommon& next) {
  if (next.ActionName.find("attack") == std::string::npos) return true;
  // The breath is caught first, then the attack is refused; the monster stays in its present state
  // and may ask again with a later decision.
  if (monster.monsterInfo->EnduranceLogic()->CurEndurance() <= 0) return CatchBreath(monster), false;
  auto bar = monster.m_ActorCtrl ? monster.m_ActorCtrl->HPBar : nullptr;
  auto row = DataManager::Instance()->GetMonsterEndurance(monster.monsterInfo->property_id);
  // From here on nothing can refuse the attack. Without a bar, its view or a row, it goes ahead
  // and no cost is passed to the view.
  if (!bar || !bar->CurEnduranceView || !row) return true;
  if (auto* cost = StateSpCostMap(*row).Find(next.ActionName)) {
    bar->CurEnduranceView->TriggerUseEnduranceProactive(static_cast<float>(*cost));
    bar->CurEnduranceView->UseEnduranceProactive(PREVIEW_BREAK::RED, false);
  }
  return true;
}

// No step nearer to his foe is left.
bool StandsBeforeFoe(const EntityAIBase& fighter) {
  const auto foe = fighter.LockTarget();
  const auto body = fighter.m_EntityGo ? fighter.m_EntityGo->Get<CharacterController>() : nullptr;
  const auto other = foe && foe->m_EntityGo ? foe->m_EntityGo->Get<CharacterController>() : nullptr;
  constexpr float kGap = 0.25f;  // m
  // Measured between the centres: with radii of 0.5 and 0.4 he stands before his foe at less than
  // 1.15 m.
  return body && other && Vector3::Distance(fighter.GetPos(), foe->GetPos()) < body->radius + other->radius + kGap;
}

// Variables of minds are texts.
std::string VariableOf(const Boxed& value) {
  if (auto text = value.As<std::string>()) return *text;
  if (auto number = value.As<int32>()) return std::to_string(*number);
  if (auto flag = value.As<bool>()) return TextOf(*flag);
  return "";
}

}  // namespace

// The names are references into the row, so the row must outlive the state; file_ sees to that.
// There is one timer for each event, found by the same index.
StateCommon::StateCommon(const FsmState& data)
    : data(data),
      StateName(data.Name),
      ActionName(data.ActionName),
      StateGroupName(data.StateGroupName),
      timers_(data.Events.size()) {}

// ---- Set-up

void FSMXMLMotion::UseAI(const std::string& file, Handle<EntityAIBase> entity) {
  // No file: whatever mind he has goes on unchanged.
  if (file.empty()) return;
  entity->ClearAllGloablStrValue();
  InitStates(file);
  aiXml = file;
  // The start state is set directly, because ChangeState does nothing while there is no current
  // state. A preloaded monster gets no further than this: for him the change that follows is left
  // out.
  SetCurState(entity, GetState(sDefaultStateName));
  auto monster = entity.As<EntityMonsterNormal>();
  if (!monster || !monster->isPreload) entity->ChangeState(sDefaultStateName);
}

void FSMXMLMotion::InitStates(const std::string& aiXml) {
  // The old states go before file_ is replaced, since they refer to its rows, and curState_ would
  // point to one that is gone. If the file isn't found, the machine is left without a state and
  // UpdateState returns at once.
  states_.clear();
  curState_ = nullptr;
  file_ = Minds().GetFsmStateMap(aiXml);
  if (!file_) return;
  for (const FsmState& state : *file_) {
    // If several states are marked, the last one counts; if none is, the name from before stays.
    if (state.isStart) sDefaultStateName = state.Name;
    if (!states_.Add(state.Name, std::make_unique<StateCommon>(state)))
      Logger::Error(kChannel, "Two states share the name " + state.Name);
  }
}

Ptr<StateCommon> FSMXMLMotion::GetState(const std::string& name) const {
  auto* state = states_.Find(name);
  return state ? state->get() : nullptr;
}

// ---- Every frame

void FSMXMLMotion::UpdateState(Handle<EntityAIBase> owner) {
  if (!curState_) return;
  // This stands before the wait, as turning and thinking time must go on in every frame, not only
  // with a decision.
  Minds().mFsmConditions.UpdateStateInfo(owner);
  sinceDecision_ += Time::deltaTime;
  // At 60 frames a second, about every sixth or seventh frame gets past this.
  if (sinceDecision_ < kDecisionTime) return;
  sinceDecision_ = 0;

  Ptr<StateCommon> next = ChooseState(owner);
  auto unit = owner->GetUnitInfo();
  // A dead monster may only go on to another state of death; any other choice is dropped, and it
  // stays where it is.
  if (next && unit->IsDie && !IsDeath(*next)) {
    Logger::Error(kChannel, "A dead monster can't change to ", next->StateName);
    next = nullptr;
  } else if (next && IsDeath(*next)) {
    // A link to a state of death is itself enough to make the unit dead.
    unit->IsDie = true;
  }
  const Change change = stateChange(owner, next);
  // A walk that seemed to end at once was entered without its animation. If this decision hasn't
  // led on after all, it is played now, and only once. After a change the flag is left alone,
  // because stateChange has just set it for the new state.
  if (change != Change::Done && std::exchange(passesOn_, false)) PlayStateAnimation(owner, *curState_);
  // A refused change is no quiet moment either: repeating events run only when no change was
  // tried.
  if (change == Change::Nothing) RunTimers(*curState_, owner);
}

// Links out of any state come first, but only when something has happened.
Ptr<StateCommon> FSMXMLMotion::ChooseState(Handle<EntityAIBase> owner) {
  if (auto any = GetState(kAnyState); any && !owner->mEventList.empty()) {
    auto next = GetNextState(*any, owner);
    // The list is emptied even if no link fitted, so an event gets one decision. The links of the
    // current state can still see it below, because the conditions work on the copy that
    // UpdateStateInfo took.
    owner->mEventList.clear();
    if (next) {
      Logger::Log(kChannel, "From any state to ", next->StateName);
      return next;
    }
  }
  return GetNextState(*curState_, owner);
}

Ptr<StateCommon> FSMXMLMotion::GetNextState(StateCommon& from, Handle<EntityAIBase> owner) const {
  const bool isResting = from.StateName == "standby" || from.StateName == "limb_standby";
  if (isResting && Heroes::HaveAllFallen()) {
    Logger::Log(kChannel, "No hero is left: the monster stops");
    return nullptr;
  }
  // The order in the file decides: the first link that passes wins. If it names an unknown state,
  // the search ends there and later links aren't tried.
  for (const LinkState& link : from.data.Dests) {
    if (!Minds().mFsmConditions.AllConditionPass(owner, link)) continue;
    auto next = GetState(link.mStateName);
    if (!next) Logger::Error(kChannel, "There is no state " + link.mStateName);
    return next;
  }
  return nullptr;
}

// ---- Changing

void FSMXMLMotion::ChangeState(Handle<EntityAIBase> owner, const std::string& name) {
  if (!curState_) return;
  auto next = GetState(name);
  if (next && !IsDeath(*next) && IsDeath(*curState_) && owner->GetUnitInfo()->IsDie) return;  // a late end of a stagger
  // stateChange may look ahead at the links of the new state, and the shared conditions may still
  // hold what another monster saw.
  Minds().mFsmConditions.UpdateStateInfo(owner);
  stateChange(owner, next);
}

FSMXMLMotion::Change FSMXMLMotion::stateChange(Handle<EntityAIBase> owner, Ptr<StateCommon> next) {
  if (!next) return Change::Nothing;
  if (auto monster = owner.As<EnitiyMonsterBase>()) {
    // Refusal comes before anything is touched: no message is sent, no events run, and the
    // thinking time goes on.
    if (!CanEnter(*monster, *next)) return Change::Refused;
    Message<MsgConst> action;
    action.type = MsgConst::Msg_MonsterAction;
    action.data = next->ActionName;
    action.sender = owner;
    MessageDispatcher<MsgConst>::SendMessage(std::move(action));
  }
  Minds().mFsmConditions.ResetStateInfo(owner);
  // Events for leaving run while curState_ is still the old state, those for entering when it is
  // already the new one. Changing to the same state is allowed and runs both.
  if (curState_) RunEvents(*curState_, owner, kOnLeave);
  SetCurState(owner, next);
  RunEvents(*next, owner, kOnEnter);
  // Between two blows minds only ask where the hero is: who stands before him doesn't begin to walk.
  passesOn_ = next->ActionName == "walk" && StandsBeforeFoe(*owner) && GetNextState(*next, owner);
  // Looking ahead may have started the clock, as asking for eCon_ThinkTime does; without this
  // second reset the new state would begin with thinking time on it.
  Minds().mFsmConditions.ResetStateInfo(owner);  // he hasn't begun to think
  if (!passesOn_) PlayStateAnimation(owner, *next);
  return Change::Done;
}

// The host of a relay battle tells everybody.
void FSMXMLMotion::SetCurState(Handle<EntityAIBase> owner, Ptr<StateCommon> state) {
  curState_ = state;
  auto monster = owner.As<EntityMonsterNormal>();
  if (state && AppGlobal::isInPvp && monster && monster->m_NetworkMonsterServer)
    monster->m_NetworkMonsterServer->ChangeState(state->StateName);
}

// ---- Events of the file

void FSMXMLMotion::RunEvents(const StateCommon& state, Handle<EntityAIBase> owner, const char* when) const {
  // The handler gets the parameters whole, with the word for the moment in front; repeating events
  // get theirs without it.
  for (const EventNode& event : state.data.Events)
    if (event.Params[0] == when && !Minds().mFsmEvents.Run(event.Name, owner, event.Params))
      Logger::Warn(kChannel, "There is no state event " + event.Name);
}

void FSMXMLMotion::RunTimers(StateCommon& state, Handle<EntityAIBase> owner) const {
  for (size_t i = 0; i < state.timers_.size(); i++) {
    const EventNode& event = state.data.Events[i];
    // A repeating event needs the word, the interval and at least one parameter more: "2", "1.5",
    // "x" runs when its timer exceeds 1.5 and passes on just "x".
    if (event.Params[0] != kRepeating || event.Params.size() < 3) continue;
    state.timers_[i] += Time::deltaTime;
    if (state.timers_[i] <= Ex::ParseFloat(event.Params[1])) continue;
    state.timers_[i] = 0;
    Minds().mFsmEvents.Run(event.Name, owner, {event.Params.begin() + 2, event.Params.end()});
  }
}

// ---- Events of the fight

void FSMXMLMotion::ProcessEvent(Handle<EntityAIBase> owner, StateEventType event, const Args& args) {
  if (!curState_) return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "The monster is in no state");
  // The first argument is kept as text under the name of the event, where conditions on variables
  // can compare it. It is written even if the event is already waiting, so the latest value
  // counts.
  if (!args.empty()) owner->mGlobalStrValue[NameOf(event)] = VariableOf(args[0]);
  Logger::Log(kChannel, "State event ", event);
  auto& events = owner->mEventList;  // some minds never empty it
  if (!Has(events, event)) events.push_back(event);
}

void FSMXMLMotion::ForceProcessStateEvent(Handle<EntityAIBase> owner, StateEventType event, const Args& args) {
  // Older events are dropped, so that the decision sees this one alone.
  owner->mEventList.clear();
  ProcessEvent(owner, event, args);
  // Fills up the wait, or UpdateState would return before it asks any link.
  sinceDecision_ = kDecisionTime;
  UpdateState(owner);
}
