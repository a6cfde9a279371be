/*
 * Carries what happens to one hero from the game where it happens to the copies of him in the
 * other members' games. A call first reaches the host: its ServerRpc half starts with SentToHost
 * and goes on only where that answers false, may refuse there, and mostly hands over to a
 * ClientRpc half, which starts with SentToAll and then acts on the local mEntityPlayer. Steady
 * values such as life, breath, stance and mount don't travel as calls; LateUpdate writes them into
 * NetworkRoleData. Who may settle a matter differs by mode, so much of the code asks IsOwner,
 * IsHost or Decides first. The local copy has to be given by SetEntityPlayer, and until then the
 * handlers do nothing to it.
 */
#include "features/session/NetworkRoleServer.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryUtils.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "data/data_foe.pb.h"
#include "data/data_quick_chat.pb.h"
#include "data/data_yoke.pb.h"
#include "engine/scene/Time.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/SummonedMonster.h"
#include "fx/AnimCtrl.h"
#include "net/relay/RelayManager.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/FSMMotion.h"
#include "player/IStatePlayer.h"
#include "player/MotionState.h"
#include "player/moves/RidingManager.h"
#include "ui/bars/HudTextManager.h"

// Three outcomes: no arguments give a SentArgument with all fields empty, a first argument of a
// known type fills one field, and any other type gives nullopt, on which the callers send nothing.
// For example {"hit", "back"} becomes text "hit" and movement "back"; a second argument that isn't
// a text is dropped.
std::optional<SentArgument> SentArgument::Of(const Args& args) {
  SentArgument sent;
  if (args.empty()) return sent;
  if (auto number = args[0].As<int32>()) sent.number = *number;
  if (auto text = args[0].As<std::string>()) sent.text = *text;
  if (auto flag = args[0].As<bool>()) sent.flag = *flag;
  if (!sent.number && !sent.text && !sent.flag) return std::nullopt;
  if (auto movement = args.size() > 1 ? args[1].As<std::string>() : nullptr) sent.movement = *movement;
  return sent;
}

// Rebuilds the list that Of has read, for the local call at the receiver. The first field that is
// set wins, so a movement goes along only behind a text.
Args SentArgument::ToArgs() const {
  if (number) return {*number};
  if (text) return movement ? Args{*text, *movement} : Args{*text};
  if (flag) return {*flag};
  return {};
}

// The id belongs to the network object beside the fighter, not to the entity. A fighter without
// such an object, a null handle or another kind of entity ends as 0.
uint64 FighterId(Handle<EntityBase> fighter) {
  auto monster = fighter.As<EntityMonsterNormal>();
  auto hero = fighter.As<EntityPlayerMain>();
  if (monster && monster->m_NetworkMonsterServer) return monster->m_NetworkMonsterServer->NetworkObjectId();
  return hero && hero->m_NetworkRoleServer ? hero->m_NetworkRoleServer->NetworkObjectId() : 0;
}

// The way back from FighterId. It may give null even for a valid id, when this client hasn't got
// its copy of the hero yet, so callers have to test the result.
Handle<EntityBase> FighterOf(const RelayManager& room, uint64 id) {
  auto object = room.Find(id);
  if (!object) return nullptr;
  if (auto monster = object->Get<NetworkMonsterServer>()) return monster->EntityMonster();
  auto hero = object->Get<NetworkRoleServer>();
  return hero ? hero->EntityPlayer() : nullptr;
}

// ---- The copy

void NetworkRoleServer::Awake() { RoleData = Get<NetworkRoleData>(); }

void NetworkRoleServer::OnNetworkSpawn() {
  Console::Info("A hero is on the network, of role " + std::to_string(RoleData->RoleUIDVariable));
}

// RoleData must have been found by Awake, and hero must not be null. The host publishes the life
// at once instead of waiting for the next LateUpdate. Stance comes from the owner, so everybody
// else's new copy starts with the one he has already told.
void NetworkRoleServer::SetEntityPlayer(Handle<EntityPlayerMain> hero) {
  mEntityPlayer = hero;
  if (IsHost()) RoleData->RoleHpVariable.Set(hero->roleInfo->Hp());
  if (!IsOwner()) hero->roleInfo->ThisEnduranceSys()->SetCurStatus(RoleData->RoleStanceVariable);
}

// Say a client plays this hero: in a duel this is true for the copy at the host and false in the
// player's own window; in other battles it is the reverse. In either case one game alone answers
// true.
bool NetworkRoleServer::Decides() const {
  return GameAppStateManager::IsIn(GameAppState::BattlePVP) ? IsHost() : IsOwner();
}

// What becomes of a press is decided by breath and stance. They go ahead of it, so that all windows see the same.
void NetworkRoleServer::TellGauge() {
  if (!mEntityPlayer) return;
  EnduranceSystem& gauge = *mEntityPlayer->roleInfo->ThisEnduranceSys();
  // Set anew at each call, since the answer of Decides changes with the mode.
  gauge.isFollower = !Decides();
  // Breath and stance can have different writers: in a duel the host writes the breath of a
  // client's hero, while the stance still comes from that client.
  if (!gauge.isFollower) RoleData->RoleEnduranceVariable.Set(gauge.CurEndurance());
  if (IsOwner()) RoleData->RoleStanceVariable.Set(gauge.CurStatus());
}

// Needs mEntityPlayer, which LateUpdate checks before. It runs only for the owner, because the
// treasure counters and RidingManager describe the local player and not the hero of another
// member.
void NetworkRoleServer::TellForm() {
  RoleData->IsAutomatic.Set(mEntityPlayer->IsRobot);
  // With 2 of 3 treasures opened it is true, with 3 of 3 false.
  RoleData->LacksTreasure.Set(SceneDropingManager::treasureOpenCount < SceneDropingManager::treasureInInstance);
  RoleData->RoleWeaponVariable.Set(mEntityPlayer->roleInfo->WeaponId);
  RoleData->IsInRage.Set(mEntityPlayer->BSController && mEntityPlayer->BSController->IsInBS());
  auto mount = RidingManager::Instance()->Mount();
  auto shared = mount ? mount->m_NetworkMonsterServer : nullptr;
  // At most one of the two mount variables is set. A mount with a network object is named by its
  // id in SharedMountVariable, any other by its property_id here; on foot both are 0, which also
  // clears the mount he has left.
  RoleData->RoleMountVariable.Set(mount && !shared ? mount->monsterInfo->property_id : 0);
  RoleData->SharedMountVariable.Set(shared ? shared->NetworkObjectId() : 0);
}

void NetworkRoleServer::LateUpdate() {
  TellGauge();
  if (IsOwner() && mEntityPlayer) TellForm();
  // restsAt_ is cleared before the event, so one wait fires at most once. A new movement doesn't
  // cancel the wait, hence the look at the animation: if another one is playing by now, its end
  // must not be announced.
  if (mEntityPlayer && restsAt_ != 0 && Time::time > restsAt_) {
    restsAt_ = 0;
    if (mEntityPlayer->m_ActorCtrl->m_AnimCtrl->IsAnimEnd())
      mEntityPlayer->SendEventLocal(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  }
  // From here on only the host writes: its copy holds the life that counts for everybody.
  if (!IsHost() || !mEntityPlayer) return;
  UnitRoleInfo& role = *mEntityPlayer->roleInfo;
  RoleData->RoleHpMaxVariable.Set(role.HpMax());  // first: the list of members looks when his life changes
  RoleData->RoleHpVariable.Set(role.Hp());
  RoleData->RoleElementsVariable.Set(role.erEntity()->Loads());
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) RoleData->RoleWeakStateVariable.Set(role.WeakState());
}

// Order matters here: the hero is freed from mount or grip while still in the battle, then
// removed, and only then is it asked whether foes remain. The handle is given up last, since each
// step before needs it.
void NetworkRoleServer::OnNetworkDespawn() {
  Console::Info("The hero of member " + std::to_string(OwnerClientId()) + " leaves the network");
  auto mode = RelaySceneClient::Instance;
  if (mEntityPlayer) {
    // What carries him and who holds him stay here, and so does whom he holds.
    if (mEntityPlayer->CurrentMotionState == MotionState::RIDING ||
        mEntityPlayer->CurrentMotionState == MotionState::GRAB)
      mEntityPlayer->ForceChangeMotionStateLocal(MotionState::IDLE);
    BattleLogicManager::Instance()->RemoveEntity(mEntityPlayer);
    // Asked after RemoveEntity, so that he himself no longer counts as somebody to fight.
    if (auto battle = BattleSceneManager::Instance(); battle->IsBattleFinish)  // only an intruder was left to fight
      battle->SetHaveBattleEntiy(battle->CheckFightEntiy());
    // The main player's own gauge stays visible; only the one shown for another hero is hidden.
    if (mEntityPlayer != AppGlobal::m_MainPlayer && mEntityPlayer->RoleEnduranceView)
      mEntityPlayer->RoleEnduranceView->object->SetActive(false);
    if (mode) std::erase(mode->networkPlayerList, mEntityPlayer);
  }
  // Done even if no copy was ever made here, as it needs the member's id alone.
  if (mode) mode->ClientDestroy(OwnerClientId());
  ::LetGo(mEntityPlayer);
}

// A hero without a copy counts as not dead, so callers that go on to use him have to test
// mEntityPlayer as well.
bool NetworkRoleServer::IsDead() const { return mEntityPlayer && mEntityPlayer->roleInfo->IsDie; }

// In duels the host decides the order of events, and the player waits for them like everybody, unless he only walks.
bool NetworkRoleServer::IsEcho(StateEventType stateEvent) const {
  // Outside duels the owner drops every event that comes back. In a duel he drops only those of
  // walking: a press of his acts on his own copy when it returns from the host.
  return IsOwner() && (!GameAppStateManager::IsIn(GameAppState::BattlePVP) || IsOfWalking(stateEvent));
}

// ---- Events and states

void NetworkRoleServer::JXSendEventparams(StateEventType stateEvent, const Args& args) {
  if (!mEntityPlayer) return;
  if (IsDead()) return Console::Info("The hero is dead: its events aren't sent any more");
  auto argument = SentArgument::Of(args);
  // An argument that can't be sent, such as an object, keeps the event in this game.
  if (!argument) return;
  // An event without arguments arrives as {-1}, not as an empty list. As a number, it is also
  // stopped by the test for the dead in SendEventClientRpc.
  if (args.empty()) argument->number = -1;
  TellGauge();
  // The host goes straight to all copies; a client needs the way through the host.
  IsHost() ? SendEventClientRpc(stateEvent, *argument) : SendEventServerRpc(stateEvent, *argument);
}

// The host tells the gauge once more before passing the event on: in a duel the breath is written
// by its copy, not by the sender's.
void NetworkRoleServer::SendEventServerRpc(StateEventType stateEvent, const SentArgument& argument) {
  if (SentToHost<&NetworkRoleServer::SendEventServerRpc>(stateEvent, argument)) return;
  TellGauge();
  SendEventClientRpc(stateEvent, argument);
}

// A press might come too early for other copies, or too late: they are told the movement that it begins. Only a mount
// strikes by the press itself.
static bool IsToldAsMovement(StateEventType event, const std::string& state) {
  using enum StateEventType;
  // Stands before the ranges below, so that neither can claim it: the switch of weapons always
  // travels as an event.
  if (event == STATE_EVENT_FEMALE_SWTICH_WEAPON_BUTTON__PRESS) return false;
  if (event == STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS) return state != MotionState::RIDING;
  if (event == FSM_EVENT_SENIOR_DODGE)
    return state != MotionState::ROLL;  // it turns a roll into another, and costs none
  // The first range leaves out both of its ends, the second includes them.
  return (event > STATE_EVENT_BEGIN && event < STATE_ACTION_EVENT_BEGIN) ||
         (event >= FSM_EVENT_NORMAL_DODGE && event <= FSM_EVENT_LIMIT_DODGE);
}

// He has seen himself parry. His copy here began earlier, and may block no more: what waits for him still finds him
// blocking, and throws back who has struck. After the counter, it would hurt him.
static void LandParried(EntityPlayerMain& hero) {
  // If the copy has already left its block, there is nothing to catch up on.
  if (hero.CurrentMotionState != MotionState::Block) return;
  bool& isBlocking = hero.roleInfo->IsBlocking;
  // Blocking is forced on only while the waiting blows land. Afterwards it is true only if it was
  // before and no blow has ended it: a copy that had stopped blocking stops again, and one whose
  // block was broken by LandFarHurts isn't put back into it.
  const bool was = std::exchange(isBlocking, true);
  BattleLogicManager::Instance()->LandFarHurts(&hero);
  isBlocking = isBlocking && was;
  hero.ShowParry();
}

// Each game sifts the event for its own copy. Take a press by client B: in a duel, B's window and
// the host run it, and the others wait for ShowMovementClientRpc. Outside duels B has run it
// already, and all others, the host among them, wait for the movement.
void NetworkRoleServer::SendEventClientRpc(StateEventType stateEvent, const SentArgument& argument) {
  if (SentToAll<&NetworkRoleServer::SendEventClientRpc>(stateEvent, argument)) return;
  if (!mEntityPlayer || IsEcho(stateEvent)) return;
  if (!IsOwner() && !Decides() && IsToldAsMovement(stateEvent, mEntityPlayer->CurrentMotionState)) return;
  // Only events with a number are stopped for the dead; those with a text, a truth value or
  // nothing still reach the copy.
  if (argument.number && IsDead()) return Console::Info("The hero is dead: it takes no events any more");
  // Has to come before SendEventLocal, which may take him out of the block that LandParried relies
  // on.
  if (stateEvent == StateEventType::FSM_EVENT_BLOCK_SUCCESS && !IsOwner()) LandParried(*mEntityPlayer);
  mEntityPlayer->SendEventLocal(stateEvent, argument.ToArgs());
}

// Only the owner tells forced states, in duels too. A call without arguments stays empty on the
// way, unlike in JXSendEventparams, where it becomes -1.
void NetworkRoleServer::JXForceChangeMotionState(const std::string& mstate, const Args& args) {
  if (!IsOwner()) return;
  if (!mEntityPlayer || IsDead()) return Console::Info("The hero is dead: its states aren't sent any more");
  TellGauge();
  if (auto argument = SentArgument::Of(args)) ForceChangeMotionStateServerRpc(mstate, *argument);
}

void NetworkRoleServer::ForceChangeMotionStateServerRpc(const std::string& mstate, const SentArgument& argument) {
  if (SentToHost<&NetworkRoleServer::ForceChangeMotionStateServerRpc>(mstate, argument)) return;
  ForceChangeMotionStateClientRpc(mstate, argument);
}

// The owner is skipped in every mode, because the order came from his game. That differs from
// events, which he takes back from the host in duels.
void NetworkRoleServer::ForceChangeMotionStateClientRpc(const std::string& mstate, const SentArgument& argument) {
  if (SentToAll<&NetworkRoleServer::ForceChangeMotionStateClientRpc>(mstate, argument)) return;
  if (mEntityPlayer && !IsOwner() && !IsDead()) mEntityPlayer->ForceChangeMotionStateLocal(mstate, argument.ToArgs());
}

void NetworkRoleServer::TellMovement(const std::string& animation) {
  // The states that a press begins. IsToldAsMovement keeps such presses from the watching copies,
  // so a state missing here would not reach them by this way.
  constexpr const char* kOfPresses[] = {MotionState::LATTACK,     MotionState::HATTACK,   MotionState::LongAttack,
                                        MotionState::ROLL,        MotionState::SKILL,     MotionState::Block,
                                        MotionState::Force,       MotionState::BS_ATTACK, MotionState::BS_SKILL,
                                        MotionState::SwitchWeapon};
  // Cleared before any return: whatever movement begins on this copy hasn't been confirmed by a
  // told one yet. ShowMovementClientRpc builds on that.
  isAsTold_ = false;
  if (!AppGlobal::isInPvp || !Decides() || !mEntityPlayer || IsDead()) return;
  const std::string& state = mEntityPlayer->CurrentMotionState;
  if (std::ranges::find(kOfPresses, state) == std::end(kOfPresses)) return;
  // The arguments with which the state was entered go along, so that the copies enter it in the
  // same way. If they can't be sent, the movement isn't told.
  const auto argument = SentArgument::Of(mEntityPlayer->fsmMotion->EnteredWith());
  if (!argument) return;
  IsHost() ? ShowMovementClientRpc(state, *argument, animation) : ShowMovementServerRpc(state, *argument, animation);
}

// Otherwise he would stand for a moment between two blows.
void NetworkRoleServer::AwaitEnd() {
  // Ended at 10.0 s, the copy waits until the first frame after 10.3 s for the next movement; then
  // LateUpdate lets it rest. A second call starts the wait afresh.
  constexpr double kPatience = 0.3;  // s
  restsAt_ = Time::time + kPatience;
}

void NetworkRoleServer::ShowMovementServerRpc(const std::string& state, const SentArgument& argument,
                                              const std::string& animation) {
  if (SentToHost<&NetworkRoleServer::ShowMovementServerRpc>(state, argument, animation)) return;
  ShowMovementClientRpc(state, argument, animation);
}

// Brings a watching copy to the movement that the deciding game has begun. The deciding game
// itself leaves at the test of Decides, since it shows the movement already.
void NetworkRoleServer::ShowMovementClientRpc(const std::string& state, const SentArgument& argument,
                                              const std::string& animation) {
  if (SentToAll<&NetworkRoleServer::ShowMovementClientRpc>(state, argument, animation)) return;
  if (!mEntityPlayer || Decides() || IsDead()) return;
  // The host lets foes seize and freeze him, and him ride: his own game hears of it only now.
  const std::string& now = mEntityPlayer->CurrentMotionState;
  const bool isHeld = now == MotionState::GRAB || now == MotionState::RIDING || (IsHost() && mEntityPlayer->isFrozen);
  // In a duel the host both holds him and tells the movement, so what it tells goes ahead even
  // then.
  if (isHeld && !GameAppStateManager::IsIn(GameAppState::BattlePVP)) return;
  AnimCtrl& anim = *mEntityPlayer->m_ActorCtrl->m_AnimCtrl;
  const bool isShown = now == state && anim.NowAnimName() == animation;
  // Example: the copy has begun a roll by itself, so isAsTold_ is false. The first message about
  // that roll merely confirms it and sets the flag. A second message with the same state and
  // animation means a new roll, and goes on to start it again. Without the flag, two equal blows
  // in a row would look like one.
  if (isShown && !std::exchange(isAsTold_, true))  // it has begun by the press, or by one that came too early there
    return mEntityPlayer->fsmMotion->GetState(state)->ForgetPresses();
  mEntityPlayer->ForceChangeMotionStateLocal(state, argument.ToArgs());
  // Entering the state may choose another animation than the deciding game did; the told one
  // prevails.
  if (anim.NowAnimName() != animation) anim.Play(animation);
  // Set after the change of state, because TellMovement clears the flag.
  isAsTold_ = true;
}

// ---- Skills and weapons

void NetworkRoleServer::JXSendSetThisSkilServerRpc(int32 skillId, int32 status) {
  if (SentToHost<&NetworkRoleServer::JXSendSetThisSkilServerRpc>(skillId, status)) return;
  JXSendSetThisSkilClientRpc(skillId, status);
}
void NetworkRoleServer::JXSendSetThisSkilClientRpc(int32 skillId, int32 status) {
  if (SentToAll<&NetworkRoleServer::JXSendSetThisSkilClientRpc>(skillId, status)) return;
  // The owner is left out here: his game is the one that set the skill.
  if (mEntityPlayer && !IsOwner()) mEntityPlayer->SetThisSkillLocal(skillId, status);
}

// Over a slow line two uses may come closer together than they were. The next one waits for that.
bool NetworkRoleServer::IsReady(int32 yoke) {
  // A yoke without a row in the table is never ready.
  const auto rows = DataManager::Instance()->GetSoulcoreYokeInfo(yoke);
  if (rows.empty()) return false;
  const double rest = rows[0]->cd() / 1000.0;
  double& next = yokesReady_[yoke];
  // Half a rest is allowed as slack, but it is not a gift. With a rest of 10 s, a use at 100 s
  // sets next to 110. One at 106 passes, as it isn't before 105, and sets next to 120. One at 112
  // is refused, being before 115. So uses may bunch up, yet in the long run there is no more than
  // one per rest. A refusal leaves next as it is.
  if (Time::unscaledTime < next - rest / 2) return false;
  next = std::max(next, Time::unscaledTime) + rest;
  return true;
}

// IsReady books the use when it agrees, so it has to be the last test: a refusal after it would
// cost the player a rest for nothing. Links other than YokePos pass without either test.
void NetworkRoleServer::JXSendOnUseSoulcoreInlaySkillServerRpc(int32 linkIndex, int32 skillIndex) {
  if (SentToHost<&NetworkRoleServer::JXSendOnUseSoulcoreInlaySkillServerRpc>(linkIndex, skillIndex)) return;
  if (linkIndex == EntryControl::YokePos && GameAppStateManager::IsIn(GameAppState::BattlePVP))
    return Refuse("health in a duel");
  if (linkIndex == EntryControl::YokePos && !IsReady(skillIndex)) return Refuse("a bond's help again so soon");
  JXSendOnUseSoulcoreInlaySkillClientRpc(linkIndex, skillIndex);
}
// The owner isn't skipped, so his copy too acts only on the host's word, and a refused use has no
// effect through this call in any game.
void NetworkRoleServer::JXSendOnUseSoulcoreInlaySkillClientRpc(int32 linkIndex, int32 skillIndex) {
  if (SentToAll<&NetworkRoleServer::JXSendOnUseSoulcoreInlaySkillClientRpc>(linkIndex, skillIndex)) return;
  if (!mEntityPlayer) return;
  auto affixes = mEntityPlayer->roleInfo->EntryControl();
  if (linkIndex == EntryControl::YokePos)
    affixes->OnUseYokeSkill(skillIndex);
  else
    affixes->OnUseSoulcoreInlaySkill(linkIndex, skillIndex);
}

void NetworkRoleServer::SwitchWeaponRole3ActualModelServerRpc(int32 jobid, const std::string& Weaponinfo,
                                                              int32 weapon_state, int32 statusId, int32 nxtStatusId,
                                                              bool forceStatus) {
  if (SentToHost<&NetworkRoleServer::SwitchWeaponRole3ActualModelServerRpc>(jobid, Weaponinfo, weapon_state, statusId,
                                                                            nxtStatusId, forceStatus))
    return;
  SwitchWeaponRole3ActualModelClientRpc(jobid, Weaponinfo, weapon_state, statusId, nxtStatusId, forceStatus);
}
// Runs on the owner's copy as well. A caller that also switched the model by itself would have it
// done twice there.
void NetworkRoleServer::SwitchWeaponRole3ActualModelClientRpc(int32 jobid, const std::string& Weaponinfo,
                                                              int32 weapon_state, int32 statusId, int32 nxtStatusId,
                                                              bool forceStatus) {
  if (SentToAll<&NetworkRoleServer::SwitchWeaponRole3ActualModelClientRpc>(jobid, Weaponinfo, weapon_state, statusId,
                                                                           nxtStatusId, forceStatus))
    return;
  if (mEntityPlayer)
    mEntityPlayer->SwitchWeaponRole3ActualModelLocal(jobid, Weaponinfo, weapon_state, statusId, nxtStatusId,
                                                     forceStatus);
}

void NetworkRoleServer::UpdateBlendTreeParameterServerRpc(Vector2 speed, std::optional<float> forwardSpeed) {
  if (SentToHost<&NetworkRoleServer::UpdateBlendTreeParameterServerRpc>(speed, forwardSpeed)) return;
  UpdateBlendTreeParameterClientRpc(speed, forwardSpeed);
}
void NetworkRoleServer::UpdateBlendTreeParameterClientRpc(Vector2 speed, std::optional<float> forwardSpeed) {
  if (SentToAll<&NetworkRoleServer::UpdateBlendTreeParameterClientRpc>(speed, forwardSpeed)) return;
  if (!mEntityPlayer || !mEntityPlayer->m_ActorCtrl) return;
  AnimCtrl& anim = *mEntityPlayer->m_ActorCtrl->m_AnimCtrl;
  // The two overloads are kept apart: a missing forwardSpeed isn't the same as a speed of 0.
  forwardSpeed ? anim.UpdateBlendTreeParameterLocal(speed, *forwardSpeed) : anim.UpdateBlendTreeParameterLocal(speed);
}

// ---- Health

void NetworkRoleServer::UpdateHpServerRpc(float per) {
  // Has no ClientRpc half. The host heals its own copy, and the others learn the new life from
  // RoleHpVariable, which the next LateUpdate writes.
  if (SentToHost<&NetworkRoleServer::UpdateHpServerRpc>(per)) return;
  if (BattleLogicManager::Instance()->HaveMonsterAlive() || GameAppStateManager::IsIn(GameAppState::BattlePVP))
    return Refuse("health amid a fight");
  if (mEntityPlayer) mEntityPlayer->roleInfo->RecoverHP(per, nullptr);
}

void NetworkRoleServer::JXSendRespawnPvpServerRpc(float per) {
  if (SentToHostByAnybody<&NetworkRoleServer::JXSendRespawnPvpServerRpc>(per)) return;
  // A share of 0.5 or 1 is accepted, 0 or 1.5 is not. The host is exempt from all of these
  // conditions, which is how a revival in a duel can take place.
  const bool isRevival = IsDead() && !GameAppStateManager::IsIn(GameAppState::BattlePVP) && per > 0 && per <= 1;
  if (!isRevival && Sender() != RelayManager::kHost) return Refuse("to bring back a hero that isn't dead");
  JXSendRespawnPvpClientRpc(per);
}
void NetworkRoleServer::JXSendRespawnPvpClientRpc(float per) {
  if (SentToAll<&NetworkRoleServer::JXSendRespawnPvpClientRpc>(per)) return;
  Console::Info("A hero comes back with this share of its HP: " + std::to_string(per));
  if (!mEntityPlayer) return;
  // The mode is read in each game on its own, and chooses the kind of return there.
  GameAppStateManager::IsIn(GameAppState::BattlePVP) ? mEntityPlayer->RespawnPvpNotReal(per)
                                                     : mEntityPlayer->RespawnPvpLocal(per);
}

void NetworkRoleServer::ShowRevivalClientRpc() {
  // SentToAll stands first because it does the sending: with the operands swapped, a host without
  // a copy would tell nobody.
  if (!SentToAll<&NetworkRoleServer::ShowRevivalClientRpc>() && mEntityPlayer) EntryUtils::ShowRevival(mEntityPlayer);
}

void NetworkRoleServer::ShowCriticalClientRpc(int32 hurt) {
  if (SentToAll<&NetworkRoleServer::ShowCriticalClientRpc>(hurt) || !mEntityPlayer) return;
  HudTextManager::Instance()->AddBaoJiHud(mEntityPlayer->m_EntityGo, hurt, 1);
}

void NetworkRoleServer::HasBrokenClientRpc(int32 energy, int32 endurance) {
  // Tested before anything is sent. Only the owner acts on this call, so for the host's own hero
  // there is nobody to tell.
  if (IsHost() && IsOwner()) return;  // has them
  if (SentToAll<&NetworkRoleServer::HasBrokenClientRpc>(energy, endurance) || !mEntityPlayer || !IsOwner()) return;
  mEntityPlayer->roleInfo->EnergyLogic()->AddEnergy(static_cast<float>(energy));
  mEntityPlayer->roleInfo->ThisEnduranceSys()->RecoverEndurance(static_cast<float>(endurance));
  mEntityPlayer->roleInfo->EntryControl()->OnBreakSkill();
  // Counted only in the game of the player who struck, as everybody else has left above.
  QuestNetInfo::breakUse++;
}

void NetworkRoleServer::JXSendSetBreakActioClientRpc(int32 brokeID, const std::string& brokenAnim, float animSpe) {
  if (SentToAll<&NetworkRoleServer::JXSendSetBreakActioClientRpc>(brokeID, brokenAnim, animSpe)) return;
  // The frame number serves as the mark: of two calls in frame 500, the first finds another number
  // and plays the stagger, the second finds 500 and is ignored. In frame 501 it may play again.
  const bool isNew = std::exchange(brokenIn_, Time::frameCount) != Time::frameCount;  // however often the host says it
  if (mEntityPlayer && isNew) mEntityPlayer->StaggerBrokenAnim(brokeID, brokenAnim, animSpe);
}

void NetworkRoleServer::RunIntoServerRpc(TrapType trap, int32 hurt) {
  if (!SentToHost<&NetworkRoleServer::RunIntoServerRpc>(trap, hurt)) RunIntoClientRpc(trap, hurt);
}
void NetworkRoleServer::RunIntoClientRpc(TrapType trap, int32 hurt) {
  if (SentToAll<&NetworkRoleServer::RunIntoClientRpc>(trap, hurt)) return;
  // The owner ran into the trap in his own game, and only the other copies have to follow.
  if (mEntityPlayer && !IsOwner()) mEntityPlayer->RunIntoLocal(trap, hurt);
}

// ---- Grips

bool NetworkRoleServer::HoldForAll(Handle<EntityBase> holder) {
  // One test covers both reasons to give up: not being the host with a copy, and a holder that the
  // others couldn't find by an id.
  const uint64 id = IsHost() && mEntityPlayer ? FighterId(holder) : 0;
  if (id == 0) return false;
  HoldClientRpc(id);
  // Read straight after the call, so it relies on the host's own copy having gone through Hold by
  // then. False means that the grip didn't take, and the caller must not treat him as held.
  return holder->GrabEntity == mEntityPlayer;
}

void NetworkRoleServer::HoldClientRpc(uint64 holder) {
  if (SentToAll<&NetworkRoleServer::HoldClientRpc>(holder)) return;
  if (auto fighter = FighterOf(*NetManager(), holder); fighter && mEntityPlayer) Hold(fighter, *mEntityPlayer);
}

// ---- Rides

static Handle<EntityMonsterNormal> MonsterOf(const RelayManager& room, uint64 id) {
  // Unlike FighterOf, it gives null for the id of a hero, since only monsters can be ridden.
  auto object = room.Find(id);
  auto monster = object ? object->Get<NetworkMonsterServer>() : nullptr;
  return monster ? monster->EntityMonster() : nullptr;
}

void NetworkRoleServer::RideServerRpc(uint64 monster) {
  if (SentToHost<&NetworkRoleServer::RideServerRpc>(monster)) return;
  constexpr float kReach = 8;
  auto mount = MonsterOf(*NetManager(), monster);
  if (!mount || !mEntityPlayer || IsDead()) return;
  UnitMonsterInfo& unit = *mount->monsterInfo;
  // The foe has to be in a stage that allows riding, alive, and down to the limit of that stage:
  // with a limit of 300, 300 HP will do and 301 won't.
  const bool reels = unit.IsRidingStage() && unit.Hp() <= unit.GetStageLimitHP(unit.CurHpStage) && !unit.IsDie;
  // isRidden settles a race between two members: the host takes requests one after the other, and
  // refuses whoever finds the mount taken. A distance of exactly 8 still counts as in reach.
  if (mount->m_NetworkMonsterServer->isRidden || !reels ||
      Vector3::Distance(mount->GetPos(), mEntityPlayer->GetPos()) > kReach)
    return Refuse("to ride that");
  RideClientRpc(monster);
}

void NetworkRoleServer::RideClientRpc(uint64 monster) {
  if (SentToAll<&NetworkRoleServer::RideClientRpc>(monster)) return;
  auto mount = MonsterOf(*NetManager(), monster);
  if (!mount || !mEntityPlayer) return;
  auto rides = RidingManager::Instance();
  // Only the rider's game takes the mount into its own control; the rest show this hero on it.
  // From then on TellForm names the mount by its network id.
  IsOwner() ? rides->StartRiding(mount) : rides->WatchRiding(mount, mEntityPlayer);
}

// ---- Others

// Everybody gets the monster as an object of its own.
void NetworkRoleServer::JXCreateEntryMonsterServerRpc(const SummonedMonster& monster) {
  constexpr ptrdiff_t kMost = 20;  // at once
  if (SentToHost<&NetworkRoleServer::JXCreateEntryMonsterServerRpc>(monster) || !mEntityPlayer) return;
  auto row = DataManager::Instance()->GetFoeItem(monster.monsterGroupID);
  // Counts the monsters on the network that belong to the sender: with 19 he may summon one more,
  // with 20 he is refused.
  const auto his = std::ranges::count_if(NetManager()->Objects(), [this](auto& each) {
    return each.value && each.value->owner == Sender() && each.value->template Get<NetworkMonsterServer>();
  });
  if (!row || his >= kMost) return Refuse("to summon that");
  SummonedMonster summoned = monster;
  // The host fills in these three fields itself, whatever the caller put there: the feature from
  // its own table, the member from Sender.
  summoned.fetureId = row->feature();
  summoned.cliendId = Sender();
  summoned.objectId = -1;
  mEntityPlayer->CreateEntryMonsterLocal(summoned);
}

// The text has to equal a row of the tables exactly, in either mode and either kind; one more
// space and it doesn't count.
static bool IsQuickWord(const std::string& text) {
  auto tables = DataManager::Instance();
  for (auto mode : {MultiBattleGameMode::TeamBattle, MultiBattleGameMode::BossRush})
    for (int32 kind : {1, 2})
      for (auto& row : tables->GetQuickChatListBuyModeType(static_cast<int32>(mode), kind))
        if (row->chat_text() == text) return true;
  return false;
}

void NetworkRoleServer::SendMessageToOtherServerRpc(int32 msgtype, const std::string& sendname,
                                                    const std::string& content) {
  if (SentToHost<&NetworkRoleServer::SendMessageToOtherServerRpc>(msgtype, sendname, content)) return;
  SendMessageToOtherClientRpc(msgtype, sendname, content);
}
void NetworkRoleServer::SendMessageToOtherClientRpc(int32 msgtype, const std::string& sendname,
                                                    const std::string& content) {
  if (SentToAll<&NetworkRoleServer::SendMessageToOtherClientRpc>(msgtype, sendname, content)) return;
  // The name shown is looked up by the owner of this object, so sendname goes along but is never
  // displayed.
  auto member = GameNetPortal::Instance()->ConnectPlayerDic.Or(OwnerClientId());  // whatever name he gives
  auto mode = RelaySceneClient::Instance;
  // Each receiver compares the text with its own tables, and drops without a word what isn't found
  // there.
  if (member && mode && IsQuickWord(content)) mode->SendMessageToOther(msgtype, member->UserName, content);
}

void NetworkRoleServer::Calls(RelayCalls& calls) {
  using Hero = NetworkRoleServer;
  // Every call that goes through SentToHost, SentToHostByAnybody or SentToAll above is named in
  // one of these two lists.
  calls.Add<&Hero::SendEventServerRpc, &Hero::SendEventClientRpc, &Hero::ForceChangeMotionStateServerRpc,
            &Hero::ForceChangeMotionStateClientRpc, &Hero::ShowMovementServerRpc, &Hero::ShowMovementClientRpc,
            &Hero::JXSendSetThisSkilServerRpc, &Hero::JXSendSetThisSkilClientRpc,
            &Hero::JXSendOnUseSoulcoreInlaySkillServerRpc, &Hero::JXSendOnUseSoulcoreInlaySkillClientRpc,
            &Hero::SwitchWeaponRole3ActualModelServerRpc, &Hero::SwitchWeaponRole3ActualModelClientRpc,
            &Hero::UpdateBlendTreeParameterServerRpc, &Hero::UpdateBlendTreeParameterClientRpc,
            &Hero::UpdateHpServerRpc, &Hero::JXSendRespawnPvpServerRpc, &Hero::JXSendRespawnPvpClientRpc,
            &Hero::ShowRevivalClientRpc, &Hero::JXSendSetBreakActioClientRpc, &Hero::RunIntoServerRpc,
            &Hero::RunIntoClientRpc, &Hero::JXCreateEntryMonsterServerRpc, &Hero::SendMessageToOtherServerRpc,
            &Hero::SendMessageToOtherClientRpc, &Hero::HoldClientRpc, &Hero::RideServerRpc, &Hero::RideClientRpc>();
  calls.Add<&Hero::HasBrokenClientRpc, &Hero::ShowCriticalClientRpc>();
}
