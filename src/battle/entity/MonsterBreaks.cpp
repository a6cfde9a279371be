// How a monster blocks, breaks and staggers.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/FightRules.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/mind/SwitchStateCtrl.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnduranceView4Boss.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_role_hurt_anim.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "features/guide/Lesson.h"
#include "features/quests/QuestNetInfo.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "player/MotionState.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "xml_data/data_data_PVP_Function.pb.h"

namespace {

constexpr const char* kBreakPause = "NETBREAKPAUSE";
constexpr int32 kBreakSound = 31892;

// The unit type is tested first, so BreakLogic is consulted only for monsters and players.
bool CanBreak(Handle<EntityBase> attacker) {
  auto unit = attacker->GetUnitInfo();
  const bool isFighter = unit->unitType == UnitType::Monster || unit->unitType == UnitType::Player;
  return isFighter && unit->BreakLogic()->BInCanBreakStatus;
}

}  // namespace

// ---- Judging a hit

// A guest sees its blow later than the host, and his own comes later still.
bool EntityMonsterNormal::CanBeBroken(Handle<EntityBase> attacker) const {
  BreakSystem& state = *monsterInfo->BreakLogic();
  // There are two ways to be broken: within the time the break system allows, shifted by the delay
  // to the attacker, or during an attack animation while BuffBeBrokenNum is at least 1. breakJudge
  // takes one off that number for each break.
  return state.CanBeBroken(SecondsToPlayer(attacker)) || (state.BuffBeBrokenNum >= 1 && CurAnimCtrl()->BInAtkStatus());
}

bool EntityMonsterNormal::GetBlockstate(Handle<EntityBase> attacker) {
  // Without an attacker nothing is blocked, not even under BlockAll. BlockBreak and BlockSkill are
  // exact opposites: a given hit is blocked by one of them and let through by the other.
  if (!attacker) return false;
  switch (monsterInfo->blockType) {
    case UnitBlockType::BlockAll: return true;
    case UnitBlockType::BlockBreak: return CanBreak(attacker) && CanBeBroken(attacker);
    case UnitBlockType::BlockSkill: return !CanBreak(attacker) || !CanBeBroken(attacker);
    default: return false;
  }
}

bool EntityMonsterNormal::breakJudge(Handle<EntityBase> attacker) {
  if (!IsLifeTakenHere()) return false;  // the host tells
  if (!attacker.As<EntityPlayerBase>() || !CanBeBroken(attacker) || !CanBreak(attacker)) return false;
  // The break system gets playBreakupAnim as a callback, and the name of the animation comes in
  // through it.
  monsterInfo->BreakLogic()->SwitchBebrokenStatus(On<&EntityMonsterNormal::playBreakupAnim>(this));
  monsterInfo->BreakLogic()->BuffBeBrokenNum--;
  return true;
}

EntityMonsterNormal::Toughness EntityMonsterNormal::toughDeduct(Handle<EntityBase> attacker,
                                                                const Data::SkillHurt& sh) {
  // Cleared before the blow is judged, so that an earlier armour break does not carry over. Blows
  // from anyone but a player stop after this and cost no toughness.
  monsterInfo->ToughLogic()->ResetArmorBreakStatus();
  if (!attacker.As<EntityPlayerBase>()) return Toughness::Unjudged;
  const bool isBroken = monsterInfo->ToughLogic()->DeductToughness(static_cast<float>(sh.toughness_cutdown()));
  return isBroken ? Toughness::Broken : Toughness::Held;
}

// ---- What it costs

void EntityMonsterNormal::enduranceDeduct(const Data::SkillHurt& sh, Handle<EntityBase> attacker, bool isBreak) {
  // The cost is charged through the views of the health bar, so a monster without a bar loses no
  // endurance here.
  const Handle<MonsterHpBarUI> bar = m_ActorCtrl->HPBar;
  if (!bar) return;
  const EntryAdd& stronger = attacker->GetUnitInfo()->EntryControl()->DeductEnduranceAdd;
  const EntryAdd& weaker = monsterInfo->EntryControl()->ReduceEndurance;
  // The break ratio scales the percentage part but not the fixed one. With hitsp_atstamina 20, a
  // break ratio of 1.5, percentages of 0.2 against 0.1 and fixed values of 5 against 2, the cost
  // is 1.5 * 1.1 * 20 + 3 = 36.
  const float cost = (isBreak ? sh.breakup_sp_ratio() : 1) * (stronger.percentAdd + 1 - weaker.percentAdd) *
                         static_cast<float>(sh.hitsp_atstamina()) +
                     static_cast<float>(stronger.fixAdd - weaker.fixAdd);
  // A boss's view takes a second amount, from hitsp_maxreduce, which has a break ratio of its own.
  if (bar->IsBoss)
    bar->CurEnduranceView4Boss->EnduranceCostReactive(
        cost, (isBreak ? sh.breakup_spmax_ratio() : 1) * static_cast<float>(sh.hitsp_maxreduce()));
  else
    bar->CurEnduranceView->EnduranceCostReactive(cost);
}

// ---- Duels: light beats long, long breaks heavy, heavy is lost on light

const std::string& EntityMonsterNormal::AIState() const {
  // The method returns a reference, so the fallback has to be a string that outlives the call.
  static const std::string kNone = MotionState::NONE;
  return aiState_.empty() ? kNone : aiState_;
}

void EntityMonsterNormal::PVPState(Handle<EntityBase> attacker, const Data::SkillHurt& sh) {
  // Cleared first, so that the animation of an earlier duel is not left over when this blow sets
  // none.
  brokenAnim.clear();
  auto hero = attacker.As<EntityPlayerMain>();
  auto meets = [&](const char* own, const char* other) {
    return hero && AIState() == own && hero->CurrentMotionState == other;
  };
  // In these two pairings the method ends before any toughness or endurance is taken.
  if (meets(MotionState::LATTACK, MotionState::HATTACK) || meets(MotionState::LongAttack, MotionState::LATTACK)) return;

  auto endurance = monsterInfo->EnduranceLogic();
  Ptr<Data::DataPVPFunction> lost;  // what a break costs
  if (meets(MotionState::HATTACK, MotionState::LongAttack)) {
    lost = StateCtrl().GetPVPFunctionState(1);
    if (!lost) return Console::Error("The duel table has no row for this hero");
    // The table gives a percentage of the maximum, not of what is left: with a maximum of 200 and
    // a cutdown of 30, 60 is lost.
    endurance->SetCurEndurance(endurance->CurEndurance() -
                               endurance->MaxEndurance() * static_cast<float>(lost->endurance_cutdown()) / 100);
    brokenAnim = lost->broken_anim().empty() ? BrokenAnimOfRole() : lost->broken_anim();
  }
  // Toughness is also charged when the two states form no duel; only a lost one goes on to the
  // break below.
  toughDeduct(attacker, sh);
  if (!lost) return;
  // The speed is a percentage too, so 80 plays at 0.8. A lost duel that leaves some endurance does
  // not play the break.
  if (endurance->CurEndurance() <= 0) PlayPvpBreak(static_cast<float>(lost->anim_speed()) / 100);
  if (hero == AppGlobal::m_MainPlayer) QuestNetInfo::pvPCount.HattackBreakCount++;
}

std::string EntityMonsterNormal::BrokenAnimOfRole() {
  auto row =
      DataManager::Instance()->GetRoleHurtAnim(monsterInfo->property_id, monsterInfo->CommonEndurance()->CurStatus(),
                                               static_cast<int32>(UnitHurtType::CommmonBlow), false, 1);
  return row->be_broken_anim();
}

void EntityMonsterNormal::PlayPvpBreak(float animSpeed) {
  SetAbsoluteAnimSpeed(animSpeed);
  SendEvent(StateEventType::FSM_EVENT_EXHAUSTION);
  // The timer's name is shared by all monsters. Removing the pending one first means that a second
  // break within the second starts the wait for ResetTimerScale afresh.
  TimerBehaviour::Instance()->RemoveTimer(kBreakPause);
  TimerBehaviour::After(1, On<&AppGlobal::ResetTimerScale>(), true, kBreakPause);
  SoundManager::PlaySound(kBreakSound);
  EffectManager::Instance()->PlayEffectTransform(
      m_EntityGo, "l010@hurt4_S_eff", Vector3::zero, 4, false,
      EffectManager::Played([](Handle<EffectPrefabCtrl> effect) { effect->object->localScale = Vector3::one * 0.5f; }));
  MonsterHpBarManager::Instance()->AddBreakAnimBar(m_EntityGo, true, this);
}

// ---- Break and stagger states

void EntityMonsterNormal::EnterBreakStatus(float seconds, Action<> ended) {
  monsterInfo->BreakLogic()->EnterBreakStatus(seconds, ended);
}
void EntityMonsterNormal::EnterBebrokenStatus(float seconds, const std::string& animName) {
  monsterInfo->BreakLogic()->EnterBebrokenStatus(seconds, animName);
  Teach(Lesson::Break);
}
// The name travels as the event's argument. OnStaggerHandler can still take the event out of
// mEventList if the same blow also staggers the monster.
void EntityMonsterNormal::playBreakupAnim(std::string animName) {
  SendEvent(StateEventType::FSM_EVENT_BREAKUP, {animName});
}

// A likeness strikes and rolls again long before the bar over his break has gone.
static bool HasComeToHimself(const EntityMonsterNormal& monster) {
  // True only for a monster with otherRoleInfoRes whose current state is neither "hit" nor
  // "stragger"; without a current state the answer is no.
  const auto state = monster.fsmMotion->GetCurrState();
  return monster.otherRoleInfoRes && state && state->ActionName != "hit" && state->ActionName != "stragger";
}

void EntityMonsterNormal::ExitHurtStatus(int32 type) {
  monsterInfo->ToughLogic()->ResetArmorBreakStatus();
  monsterInfo->BreakLogic()->ResetBrokenAnimStatus();
  const Handle<MonsterHpBarUI> bar = m_ActorCtrl->HPBar;
  // The order of the cases matters. A boss goes by its own endurance status, and IsStaggered,
  // which also changes the gauge, is asked only for a monster with an ordinary bar. Standby is
  // what remains, unless the monster is already acting again and would be pulled out of its move.
  if (bar && bar->IsBoss)
    staggerLoop(monsterInfo->BossEndurance()->StatusId(), type);
  else if (bar && IsStaggered())
    SendEvent(StateEventType::FSM_EVENT_EXHAUSTION, {"exhaustionmonster"});
  else if (!HasComeToHimself(*this))
    ChangeState("standby");
  // Takes back the speed that PlayPvpBreak may have set.
  SetAbsoluteAnimSpeed(-1);
}

bool EntityMonsterNormal::IsStaggered() {
  EnduranceSystem& gauge = *monsterInfo->CommonEndurance();
  // This is more than a query: the gauge is first given the chance to enter its stagger status,
  // and the status read afterwards decides.
  gauge.PreEnterStaggerStatus();
  return gauge.StatusId() == 1;
}

void EntityMonsterNormal::staggerLoop(int32 statusId, int32 type) {
  // Leaving exhaustion needs type 0 as well, while statuses 1 and 2 renew their loop whatever the
  // type is.
  if (statusId == 0 && type == 0) SendEvent(StateEventType::FSM_EVENT_EXIT_EXHAUSTION);
  if (statusId == 1) SendEvent(StateEventType::FSM_EVENT_EXHAUSTION1_NORMAL);
  if (statusId == 2) SendEvent(StateEventType::FSM_EVENT_EXHAUSTION2_NORMAL);
}

void EntityMonsterNormal::OnStaggerHandler(int32 /*lastStatusId*/, int32 statusId) {
  // Only the two stagger stages are handled; with another status the break state and the waiting
  // events stay as they are.
  if (statusId != 1 && statusId != 2) return;
  SendEvent(statusId == 1 ? StateEventType::FSM_EVENT_EXHAUSTION1_ENTER : StateEventType::FSM_EVENT_EXHAUSTION2_ENTER);
  monsterInfo->BreakLogic()->CloseBebrokenStatus();
  monsterInfo->BreakLogic()->ResetBrokenAnimStatus();         // it ends that, too
  std::erase(mEventList, StateEventType::FSM_EVENT_BREAKUP);  // of the same blow: it falls where it stands
}
void EntityMonsterNormal::OnStaggerExitHandler(const std::string& /*animName*/) {
  SendEvent(StateEventType::FSM_EVENT_EXIT_EXHAUSTION);
}

void EntityMonsterNormal::SetWeakState(bool weak) {
  // Without a health bar neither the material nor the sign changes, so the two stay in step. The
  // lesson is given only when the weakness begins.
  if (!m_ActorCtrl || !m_ActorCtrl->HPBar) return;
  auto look = m_ActorCtrl->materialChangeCtrl;
  if (weak)
    look->ChangeMaterialByType(MaterialChangeType::Weak);
  else
    look->ResetMaterialByType(MaterialChangeType::Weak);
  m_ActorCtrl->HPBar->SetSign(HPBarSignType::Weak, weak);
  if (weak) Teach(Lesson::Weak);
}
