/*
 * Builds a hero's state objects from a table of names and moves him from one to another. A request
 * is first fitted to the form he is in, then weighed against energy, endurance and the state's own
 * PreEnter; only after that is the old state left and the new one entered and processed. Events
 * and frame updates go to the object that CurrentMotionState names, so that name has to be one
 * from the table. The objects live as long as the machine and are entered again and again, so what
 * a state keeps in its fields outlasts a visit.
 */
#include "player/FSMMotion.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "lang/Console.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/MotionState.h"
#include "player/moves/RootMotioinHandler.h"
#include "player/states/EndStates.h"
#include "player/states/HurtStates.h"
#include "player/states/PlayerStateGrab.h"
#include "player/states/PlayerStateHAttack.h"
#include "player/states/PlayerStateRoll.h"
#include "player/states/QTEStates.h"
#include "player/states/RageStates.h"
#include "player/states/RestStates.h"
#include "player/states/SceneStates.h"
#include "player/states/SkillStates.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

// Turns each state class into a plain function of one signature, which is what lets the table hold
// them side by side as pointers.
template <class State>
std::unique_ptr<IStatePlayer> Make(const char* name) {
  return std::make_unique<State>(name);
}

// A class may stand under several names, as PlayerStateBSRest does for BS_IDLE and BS_WALK. Each
// name still gets an object of its own, and the object can tell by its name which one it is. A
// state that is missing here can't be entered: ForceChangeStatus gives false for it.
constexpr struct {
  const char* name;
  std::unique_ptr<IStatePlayer> (*make)(const char* name);
} kStates[] = {
    {MotionState::IDLE, Make<PlayerStateIdle>},
    {MotionState::WALKING, Make<PlayerStateWalking>},
    {MotionState::DEAD, Make<PlayerStateDead>},
    {MotionState::LATTACK, Make<PlayerStateLAttack>},
    {MotionState::HATTACK, Make<PlayerStateHAttack>},
    {MotionState::HIT, Make<PlayerStateHit>},
    {MotionState::ROLL, Make<PlayerStateRoll>},
    {MotionState::KILLED, Make<PlayerStateKilled>},
    {MotionState::QTE, Make<PlayerStateQTE>},
    {MotionState::CLIMB, Make<PlayerStateClimb>},
    {MotionState::JUMP, Make<PlayerStateJump>},
    {MotionState::RIDING, Make<PlayerStateRiding>},
    {MotionState::SUCCESS, Make<PlayerStateSuccess>},
    {MotionState::BS_SKILL, Make<PlayerStateBSSkill>},
    {MotionState::BS_IDLE, Make<PlayerStateBSRest>},
    {MotionState::BS_WALK, Make<PlayerStateBSRest>},
    {MotionState::BS_ATTACK, Make<PlayerStateBSAttack>},
    {MotionState::BS_DEAD, Make<PlayerStateBSDead>},
    {MotionState::BS_FAINT, Make<PlayerStateBSHelpless>},
    {MotionState::FAINT, Make<PlayerStateFaint>},
    {MotionState::SCENE_INTERACTION, Make<PlayerStateSceneInteraction>},
    {MotionState::FROZEN, Make<PlayerStateFrozen>},
    {MotionState::BS_FROZEN, Make<PlayerStateBSHelpless>},
    {MotionState::BS, Make<PlayerStateBS>},
    {MotionState::PROVOCATION, Make<PlayerStateProvocation>},
    {MotionState::RE_BORN, Make<PlayerStateReborn>},
    {MotionState::DANCE, Make<PlayerStateDance>},
    {MotionState::SKILL, Make<PlayerStateSkill>},
    {MotionState::GHOST_GOD_SKILL, Make<PlayerStateGhostGodSkill>},
    {MotionState::RECOVERY_MAX, Make<PlayerStateRecoveryMax>},
    {MotionState::Force, Make<PlayerStateForce>},
    {MotionState::Block, Make<PlayerStateBlock>},
    {MotionState::SwitchWeapon, Make<PlayerStateSwitchWeapon>},
    {MotionState::LongAttack, Make<PlayerStateLongAttack>},
    {MotionState::VARIANT_1, Make<PlayerStateVariant>},
    {MotionState::VARIANT_2, Make<PlayerStateVariant>},
    {MotionState::STAGGER, Make<PlayerStateStagger>},
    {MotionState::BREAKUP, Make<PlayerStateBreakup>},
    {MotionState::CHARGE_FAIL, Make<PlayerStateChargeFail>},
    {MotionState::VARIANT_3, Make<PlayerStateVariant>},
    {MotionState::VARIANT_4, Make<PlayerStateVariant>},
    {MotionState::SLEEP, Make<PlayerStateSleepTree>},
    {MotionState::YOKE_SKILL, Make<PlayerStateYokeSkill>},
    {MotionState::CAMP_SELECTING, Make<PlayerStateCampSelecting>},
    {MotionState::GRAB, Make<PlayerStateGrab>},
};

// Root motion rests while it lasts, also when the new state gives up half-way.
class BetweenStates {
 public:
  // Needs a live handler, for it is used at once.
  explicit BetweenStates(Handle<RootMotioinHandler> rootMotion) : rootMotion_(rootMotion) { rootMotion_->StateExit(); }
  ~BetweenStates() {
    // Tested again here, because Enter and Process of the new state have run since the
    // constructor.
    if (rootMotion_) rootMotion_->StateEnter();
  }
  // A copy would call StateEnter a second time for a single StateExit.
  BetweenStates(const BetweenStates&) = delete;

 private:
  Handle<RootMotioinHandler> rootMotion_;
};

// Sound and flash go together: without the combat panel, or for somebody else's hero, there is
// neither.
void WarnOfEndurance(const EntityPlayerBase& owner) {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!IStatePlayer::IsOwnHero(owner) || !panel) return;
  SoundManager::PlayUISound(UISoundID::UnEndurance);
  panel->ShowGreen();
}

}  // namespace

FSMMotion::FSMMotion() {
  for (auto& [name, make] : kStates) states_[name] = make(name);
}
// Defined here because the header only declares IStatePlayer, and unique_ptr needs the whole class
// to delete it.
FSMMotion::~FSMMotion() = default;

// Null while there is no main player, so callers have to test it.
Ptr<PreInPutKey> PreInPutKey::Instance() {
  auto hero = AppGlobal::m_MainPlayer;
  return hero ? &hero->fsmMotion->presses : nullptr;
}

Ptr<IStatePlayer> FSMMotion::GetState(const std::string& name) const {
  auto found = states_.find(name);
  return found == states_.end() ? nullptr : found->second.get();
}

bool FSMMotion::ChangeStatus(EntityPlayerBase& owner, const std::string& newState, const Args& args) {
  // Compares the name as it was asked for, before it is fitted to the form. A hero in BS_IDLE who
  // is asked for IDLE therefore passes this test and enters BS_IDLE anew.
  return newState != owner.CurrentMotionState && ForceChangeStatus(owner, newState, args);
}

// Who stands or walks stays in its other form, and frozen; whatever else it does, it does as itself.
static std::string InItsForm(const EntityPlayerBase& owner, const std::string& state) {
  const bool stands = state == MotionState::IDLE || state == MotionState::BS_IDLE;
  const bool walks = state == MotionState::WALKING || state == MotionState::BS_WALK;
  if (!stands && !walks) return state;
  const auto rage = owner.BSController;
  // The form counts when the request itself names it, or while rage lasts and isn't ending. The
  // ending is left out so that a hero on his way back can reach the plain IDLE.
  const bool isChanged = state.starts_with(MotionState::BS) || (rage && rage->IsInBS() && !rage->isEnding);
  // Frozen goes before the form: WALKING asked of a frozen hero in rage gives BS_FROZEN, and of
  // one who isn't frozen BS_WALK. A mirror is never turned to a frozen state here.
  if (owner.isFrozen && !owner.IsMirror()) return isChanged ? MotionState::BS_FROZEN : MotionState::FROZEN;
  if (!isChanged) return state;
  return stands ? MotionState::BS_IDLE : MotionState::BS_WALK;
}

bool FSMMotion::ForceChangeStatus(EntityPlayerBase& owner, const std::string& wanted, const Args& args) {
  const std::string newState = InItsForm(owner, wanted);
  auto next = GetState(newState);
  if (!next) return false;
  // This comes before the checks, so waiting presses are lost even when the new state is then
  // refused. Heavy attacks and rest keep them, since a queued heavy press may still be played from
  // there.
  if (newState != MotionState::HATTACK && newState != MotionState::IDLE) presses.ClearPreList();
  // All refusals that depend on the new state come before Exit, so that a hero who is refused
  // stays in his old state without having left it.
  if (!CanEnter(owner, *next, args)) return false;
  // Tests the fitted name, not the wanted one: whoever merely stops or walks in rage has become
  // BS_IDLE or BS_WALK by now and keeps his form. Going into a plain state ends it.
  if (owner.BSController && !newState.starts_with(MotionState::BS)) owner.BSController->NetEndBS();

  if (auto current = GetState(owner.CurrentMotionState)) {
    // Has to run while CurrentMotionState still names the state that is being left; Enter
    // overwrites it.
    comboController.CheckResetComboValue(owner, newState);
    current->Exit(owner, args);
    // Being hit leaves the toughness that the interrupted skill gave; every other change takes it
    // away.
    if (newState != MotionState::HIT) owner.roleInfo->ToughLogic()->SetSkillToughness(0);
  }
  if (!owner.m_ActorCtrl) {
    Console::Error(owner.roleInfo->Name() + " has no actor control");
    return false;
  }
  // Needs a name: an unnamed object would be destroyed at the end of this line, and root motion
  // would be back before Enter had run.
  const BetweenStates between(owner.m_ActorCtrl->mRootMotionCtrl);
  // Stored before Enter, so that EnteredWith already answers for the new state while it is being
  // entered.
  enteredWith_ = args;
  next->Enter(owner, args);
  next->Process(owner, args);
  return true;
}

// Only asks and takes nothing off. PreEnter comes last, so a state isn't consulted when the hero
// can't afford it.
bool FSMMotion::CanEnter(EntityPlayerBase& owner, IStatePlayer& state, const Args& args) {
  if (!owner.IsMirror() && state.name != MotionState::ROLL &&  // what energy another has, his own game knows
      !owner.roleInfo->EnergyLogic()->IsEnergyEnough(static_cast<float>(state.NeedEnergy(owner, args)))) {
    Console::Info("Too little energy to go from " + owner.CurrentMotionState + " to " + state.name);
    return false;
  }
  // Anything above 0 will do: with 1 left a hero may still begin a move that costs far more.
  if (state.NeedEndurance(owner, args) && owner.roleInfo->EnduranceLogic()->CurEndurance() <= 0) {
    WarnOfEndurance(owner);
    return false;
  }
  return state.PreEnter(owner, args);
}

void FSMMotion::ProcessEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) {
  ForceProcessEvent(owner, owner.CurrentMotionState, event, args);
}

// The named state gets the event even if the hero is in another one.
void FSMMotion::ForceProcessEvent(EntityPlayerBase& owner, const std::string& state, StateEventType event,
                                  const Args& args) {
  GetState(state)->UpdateStateEvent(owner, event, args);
}

void FSMMotion::UpdateState(EntityPlayerBase& owner) { GetState(owner.CurrentMotionState)->UpdateState(owner); }

bool FSMMotion::IsMotionMove(const EntityPlayerBase& owner) const {
  return GetState(owner.CurrentMotionState)->IsMotionMove();
}
