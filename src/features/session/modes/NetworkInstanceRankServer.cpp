/*
 * Leads a ranked instance from the members' arrival to its result. Members report to the host
 * through the ServerRpc methods; he checks the report against what he sees himself and answers
 * everybody through a ClientRpc. TeamBattleStartServerRpc collects who is ready,
 * BattleStartServerRpc keeps the battles in order, and heard_ lets each level message through
 * once. Deaths and victories end in the Help, Contaminate or Die calls, depending on the type of
 * the room, and those open the result on each machine.
 */
#include "features/session/modes/NetworkInstanceRankServer.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/flow/WaysOn.h"
#include "battle/scene/SacrificeSaviorScreen.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "engine/physics/Collider.h"
#include "features/challenges/DefBossManager.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/friends/FriendNetInfo.h"
#include "features/guild/GuildData.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "fx/SceneQualityManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/InstanceRank.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using Bus = MessageDispatcher<MsgConst>;

namespace {

// Dereferences without a check, so it may be used only once both parts are on the object. The
// template adds the client after the server.
NetworkInstanceRankClient& Client(const RelayBehaviour& server) { return *server.Get<NetworkInstanceRankClient>(); }
// Means the hero of the machine on which it runs. In a call that the host handles this is the
// host's own hero, not the sender's.
bool IsOwnHeroDead() { return AppGlobal::m_MainPlayer->roleInfo->IsDie; }
InstanceRankType RoomType() {
  return static_cast<InstanceRankType>(MultiplayManager::Instance()->RoomProperty->InstanceRankType);
}

// With the time standing still, too. Whoever has left the level by then isn't concerned.
void Later(Handle<Object> owner, float seconds, std::function<void()> what) {
  TimerBehaviour::After(seconds, Action<>(owner, std::move(what)));
}

// Null if the level's logic is of another kind, which is why the callers test it.
Handle<SceneEventHandler> Level() {
  return XoqComplexLevelConfig::Instance()->levelLogicInterface.As<SceneEventHandler>();
}
void OpenResult(bool isWon) {
  if (auto level = Level()) level->OpenResultPanel(isWon, 3);
}
void DropReward(bool isDead) {
  SceneDropingManager::Instance()->DropDOAReward(BattleSceneManager::Instance()->CurBattleIndex, isDead, 0, {});
}
void OpenDrop() {
  if (auto result = GameUIRoots::Get<InstanceResultScreen>()) result->ShowFaildReward();
}

}  // namespace

void NetworkInstanceRankServer::Calls(RelayCalls& calls) {
  using Me = NetworkInstanceRankServer;
  RelaySceneServer::Calls(calls);
  calls.Add<&Me::TeamBattleStartServerRpc, &Me::SetRoleLockClientRpc, &Me::TeamBattleStartClientRpc,
            &Me::BattleStartServerRpc, &Me::BattleStartClientRpc, &Me::LevelMessageServerRpc,
            &Me::LevelMessageClientRpc, &Me::MultiplayerRoleDeadServerRpc, &Me::MultiplayerRoleDeadClientRpc,
            &Me::CheckLevelFinishServerRpc, &Me::RoleHelpServerRpc, &Me::RoleHelpClientRpc, &Me::RoleDieClientRpc,
            &Me::RoleContaminateServerRpc, &Me::RoleContaminateClientRpc, &Me::BattleFailedClientRpc,
            &Me::DOAEffShowServerRpc, &Me::DOAEffShowClientRpc, &Me::SendMidwayQuitGameClientRpc,
            &Me::BroadcastPlayerDisconnectClientRpc, &Me::BattleIsOnClientRpc, &Me::InvaderComesClientRpc>();
}

// The others look at these as soon as the object comes to them.
void NetworkInstanceRankServer::Awake() {
  if (!IsHost()) return;
  auto store = Store();
  // The seed depends on instance, difficulty and rank alone, so the same floor gives the same one
  // again.
  EntryRandomSeed.Set(
      DataManager::Instance()->getInstanceRankSeed(store->InstEnterId(), store->LevelDif(), store->LevelRank));
  ServerTopLevel.Set(store->RoleBaseInfo->top_level());
}
void NetworkInstanceRankServer::OnNetworkSpawn() {
  // Only the host listens, because HandleBattleStateChange can end the level for everybody.
  if (IsHost())
    Bus::AddListener(MsgConst::Msg_StartInterac_Showsacrifice,
                     On<&NetworkInstanceRankServer::HandleBattleStateChange>(this));
}

// ---- The way in

void NetworkInstanceRankServer::TeamBattleStartServerRpc() {
  if (SentToHostByAnybody<&NetworkInstanceRankServer::TeamBattleStartServerRpc>()) return;
  // A set, so a member who reports twice counts once.
  readyMembers_.insert(Sender());
  // With a ConnectPlayerCount of 3 the first two reports end here and the third goes on. While the
  // host waits for help in a running fight, IsWaitHelp is set and a single report is enough.
  if (static_cast<int32>(readyMembers_.size()) < ConnectPlayerCount && !AppGlobal::IsWaitHelp) return;
  // The next round of reports, from somebody who joins later, has to start from nothing.
  readyMembers_.clear();
  // Reads the flag and clears it in one step, so that the way is opened once for this arrival.
  if (std::exchange(AppGlobal::IsWaitHelp, false)) OpenTheWay();
  AppGlobal::IsPlayerLoading = false;
  // From here on the count is that of the members who are really connected.
  ConnectPlayerCount.Set(static_cast<int32>(NetManager()->ConnectedClients().size()));
  SetRoleLockClientRpc();
  MultiplayManager::Instance()->ChangeRoomStateTo(TeamRoomStatus::Ending);  // nobody else may come
}

// Whoever comes into a fight finds all open that the battles before it have opened.
void NetworkInstanceRankServer::OpenTheWay() {
  LuckyDrawControl::TakeOpen();  // while he looks at his dice, foes stand still for his friend, too
  if (auto level = Level())
    for (auto& word : std::exchange(level->toldAll, {})) {
      // Marked as heard before it is sent, because the call also runs on the host, whose level has
      // had this word already.
      heard_.insert(word);
      LevelMessageClientRpc(word);
    }
  auto battle = BattleSceneManager::Instance();
  // Index 0 means that no battle has begun, so there is none to tell of.
  if (battle->CurBattleIndex != 0) BattleIsOnClientRpc(battle->CurBattleIndex, battle->IsBattleFinish);
  // A choice that is still open is shown to the newcomer without delay.
  if (auto core = SceneDropingManager::Instance()->DOAEffCtrl; core && core->isUndecided)
    DOAEffShowClientRpc(core->soul, core->spot, 0);
  if (!battle->instanceRank || !battle->instanceRank->whole_process()) return;
  // Counts the battles that are over. In the middle of battle 3 this is 3 - 1 = 2, and after its
  // end 3 - 0 = 3. Before the first battle it is at most 0, and the loop doesn't run.
  const int32 won = battle->CurBattleIndex - !battle->IsBattleFinish;
  for (int32 place = 1; place <= won; place++) BattleFinishClientRpc(BattleOfLevel(place));
}

void NetworkInstanceRankServer::BattleIsOnClientRpc(int32 place, bool isOver) {
  // The host is the source of these values and has nothing to take over.
  if (SentToAll<&NetworkInstanceRankServer::BattleIsOnClientRpc>(place, isOver) || IsHost()) return;
  auto battle = BattleSceneManager::Instance();
  // A member who is elsewhere really starts a battle that is still on. If it is over, or he is in
  // it already, only index and state are set, so no foes are called up a second time.
  if (battle->CurBattleIndex != place && !isOver) return battle->StartBattle(place);
  battle->CurBattleIndex = place;
  battle->IsBattleFinish = isOver;
}

// Who has come into a battle hasn't seen all of its foes fall.
void NetworkInstanceRankServer::BattleFinishClientRpc(int32 id) {
  // Sent under the base's pointer, because that is the one registered in RelaySceneServer::Calls.
  if (SentToAll<&RelaySceneServer::BattleFinishClientRpc>(id)) return;
  auto battle = BattleSceneManager::Instance();
  // A battle that this machine knows is ended in full, with its foes. For one that it has never
  // begun, only the level hears of the end, so that the way opens.
  if (battle->enemyList.contains(id)) return battle->FinishBattleWithSendEvent(nullptr, id);
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelBattleFinish, {std::to_string(id)});
}

// The trigger of the boss waits for those who join a fight.
void NetworkInstanceRankServer::SetRoleLockClientRpc() {
  if (SentToAll<&NetworkInstanceRankServer::SetRoleLockClientRpc>()) return;
  Client(*this).SetRoleColor();
  auto level = CommonUtil::Find("LevelManager");
  // Type None is a group that has started together, for whom the level's own course is enough.
  if (!level || RoomType() == InstanceRankType::None) return;
  auto trigger = level->Find("New XoqComplexLevelController/Push_check_RecieveBOSS");
  // Levels name this trigger in one of two ways; the one for the boss goes first.
  if (!trigger) trigger = level->Find("New XoqComplexLevelController/Push_check_Recieve");
  // If the child is active already, the trigger is at work and is left alone.
  if (!trigger || trigger->Child(0)->ActiveSelf()) return;
  Show(trigger, true);
  Show(trigger->Child(0), true);
}

void NetworkInstanceRankServer::TeamBattleStartClientRpc() {
  if (SentToAll<&NetworkInstanceRankServer::TeamBattleStartClientRpc>()) return;
  TittleBar::ClearTittleBar();
  GameAppStateManager::Instance()->OnSceneLoadOK();
  GameAppStateManager::Instance()->RemoveLoadingMask();
  SceneQualityManager::InitQualitySetting();
}

void NetworkInstanceRankServer::MonsterPreloadFinishClientRpc() {
  // The host has sent this himself, so only the others take note of it.
  if (SentToAll<&RelaySceneServer::MonsterPreloadFinishClientRpc>() || IsHost()) return;
  BattleSceneManager::Instance()->SetMonstersPreloaded();
}

// ---- On the way

bool NetworkInstanceRankServer::BattleComes(int32 place) {
  // The first battle isn't a matter for the room: the level gets false and begins it as for a
  // single player.
  if (BattleSceneManager::Instance()->CurBattleIndex == 0) return false;
  BattleStartServerRpc(place);
  return true;
}
void NetworkInstanceRankServer::BattleStartServerRpc(int32 place) {
  if (SentToHostByAnybody<&NetworkInstanceRankServer::BattleStartServerRpc>(place)) return;
  // If battle 2 is the current one, next is 3. A wish for 4 is refused, one for 3 is taken up, and
  // one for 2 or less is a late report that is dropped without a word.
  const int32 next = BattleSceneManager::Instance()->CurBattleIndex + 1;
  if (place > next) return Refuse("to begin a battle too early");
  // nextBattle_ remembers what is already under way, so that several members who reach the same
  // place start one routine between them.
  if (place == next && std::exchange(nextBattle_, next) != next)
    BattleSceneManager::Instance()->StartRoutine(StartNextBattle(this, next));
}

// Who has run ahead waits until the others are done. If the room is lost by then, its host goes on alone.
Routine NetworkInstanceRankServer::StartNextBattle(Handle<NetworkInstanceRankServer> room, int32 place) {
  auto battle = BattleSceneManager::Instance();
  AWAIT(Until([battle] { return battle->IsBattleFinish; }));
  // The handle is tested only after the wait, as the room may have gone in the meantime.
  if (room) co_return room->BattleStartClientRpc(place);
  // Without a room the battle starts only if the level is still being played and nothing has begun
  // it or a later one.
  if (battle->IsInLevel() && battle->CurBattleIndex < place) battle->StartBattle(place);
}
void NetworkInstanceRankServer::BattleStartClientRpc(int32 place) {
  if (SentToAll<&NetworkInstanceRankServer::BattleStartClientRpc>(place)) return;
  DefBossManager::Instance()->JoinBattle(place);
  BattleSceneManager::Instance()->StartBattle(place);
}

// Only what the level says itself, wherever the member stands who has come there first.
static bool TellsAll(const std::string& word) {
  auto level = CommonUtil::Find("LevelManager");
  // The parameters have to be exactly the word and kForAll. A trigger that tells the word only to
  // its own player doesn't count, and without a level nothing does.
  return level && std::ranges::any_of(level->GetAllBelow<XoqTriggerEvent>(true), [&](auto& event) {
           return event->action == XoqTriggerActionType::Level_Message_Dispatcher &&
                  event->actionParams == std::vector<std::string>{word, SceneEventHandler::kForAll};
         });
}

void NetworkInstanceRankServer::LevelMessageServerRpc(const std::string& word) {
  if (SentToHostByAnybody<&NetworkInstanceRankServer::LevelMessageServerRpc>(word)) return;
  TellsAll(word) ? LevelMessageClientRpc(word) : Refuse("to tell all what the level doesn't");
}
void NetworkInstanceRankServer::LevelMessageClientRpc(const std::string& word) {
  if (SentToAll<&NetworkInstanceRankServer::LevelMessageClientRpc>(word)) return;
  // insert reports true for a new word only, so the level hears it once even if several members
  // have set it off.
  if (heard_.insert(word).second)
    XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Message_Recieve, {word});
}

void NetworkInstanceRankServer::InvaderComesClientRpc() {
  if (!SentToAll<&NetworkInstanceRankServer::InvaderComesClientRpc>()) SceneEventHandler::WarnOfInvader();
}

// ---- Deaths

bool NetworkInstanceRankServer::IsShowResult() { return BattleSceneManager::Instance()->IsOver(); }

Handle<EntityPlayerMain> NetworkInstanceRankServer::GetAliveRole() const {
  // The list holds the others without the own hero. Camps aren't looked at, so an intruder who
  // lives counts too.
  auto& heroes = Client(*this).networkPlayerList;
  auto alive = std::ranges::find_if(heroes, [](auto& hero) { return hero && !hero->roleInfo->IsDie; });
  return alive == heroes.end() ? nullptr : *alive;
}

void NetworkInstanceRankServer::HandleBattleStateChange() {
  // Nothing is lost while anybody still stands, or once the level is over.
  if (!IsShowResult() && !GetAliveRole() && IsOwnHeroDead()) CheckLevelFinishServerRpc(true);
}

// The camera of a dead hero goes to a partner who lives.
bool NetworkInstanceRankServer::OwnHeroFell() {
  // While somebody else lives, the fight goes on and this player watches. Otherwise the host is
  // asked to end the level.
  if (auto alive = GetAliveRole()) {
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ShowInstanceRankMainPlayerDeadTips();
    // A dead host can't choose about the soul core any more. With a helper the core is settled by
    // DOAEffShowServerRpc; with an intruder the fight is decided, and he has won if the one who
    // lives isn't friendly.
    if (auto core = SceneDropingManager::Instance()->DOAEffCtrl; IsHost() && core && core->isUndecided)
      GetIsHelp() ? DOAEffShowServerRpc(core->soul, core->spot, 0)
                  : RoleContaminateServerRpc(alive->GetUnitInfo()->Kyv2NewCamp != Data::CampFRIENDLY);
    if (auto level = Level()) level->ChangeCameraAndHideUi(alive);
  } else {
    CheckLevelFinishServerRpc(true);
  }
  // Told in both cases, so that the hero is taken out of the fight on every machine.
  MultiplayerRoleDeadServerRpc();
  return true;
}
void NetworkInstanceRankServer::MultiplayerRoleDeadServerRpc() {
  if (SentToHostByAnybody<&NetworkInstanceRankServer::MultiplayerRoleDeadServerRpc>()) return;
  // The host goes by his own picture of the hero, not by the member's word.
  if (!IsSendersHeroDead()) return Refuse("to take a living hero out of the fight");
  MultiplayerRoleDeadClientRpc(Sender());
}
void NetworkInstanceRankServer::MultiplayerRoleDeadClientRpc(uint64 clientId) {
  if (SentToAll<&NetworkInstanceRankServer::MultiplayerRoleDeadClientRpc>(clientId)) return;
  // The hero goes first, so that whoever hears the message below finds the fight without him.
  Client(*this).RemovePlayerFromBattleScene(clientId);
  Bus::SendMessage(MsgConst::Msg_BattleStateChange, 0);
}

void NetworkInstanceRankServer::CheckLevelFinishServerRpc(bool isPlayerDie) {
  if (SentToHostByAnybody<&NetworkInstanceRankServer::CheckLevelFinishServerRpc>(isPlayerDie)) return;
  if (!isPlayerDie) return;
  // Judged anew on the host: none of the others may live, and his own hero must be dead.
  if (GetAliveRole() || !IsOwnHeroDead()) return Refuse("to end the level as lost while somebody lives");
  // As when he is alone: only treasure was left, or who had broken in.
  if (auto level = Level(); level && IsStoryWon()) {
    ChestInfo::golden = nullptr;
    return level->levelFinish(0);
  }
  if (!BattleSceneManager::Instance()->GoTo(LevelStage::Decided)) return;  // who has fallen with him has told it, too
  // None of these is told as a victory: false means lost for a group, and in isPhotobomb that the
  // intruder hasn't won. The latter skips RoleContaminateServerRpc, because the stage has just
  // been set here.
  switch (RoomType()) {
    case InstanceRankType::Help: return RoleHelpServerRpc(false);
    case InstanceRankType::isPhotobomb: return RoleContaminateClientRpc(false);
    default: return RoleDieClientRpc(false);
  }
}

bool NetworkInstanceRankServer::OwnSideWon() {
  // The intruder is told as the winner only if this player's hero is dead and somebody else lives.
  // With the hero alive it is false, and the defence has held.
  RoomType() == InstanceRankType::isPhotobomb ? RoleContaminateServerRpc(IsOwnHeroDead() && GetAliveRole())
                                              : RoleHelpServerRpc(true);
  return true;
}

// ---- Members have fought side by side

void NetworkInstanceRankServer::RoleHelpServerRpc(bool isWin) {
  if (!SentToHost<&NetworkInstanceRankServer::RoleHelpServerRpc>(isWin)) RoleHelpClientRpc(isWin);
}

// Whether the player knows one of the others.
static bool IsWithFriends() {
  auto store = Store();
  // The list can hold the player himself, so his own role is left out. Being in the guild or among
  // the friends is enough.
  return std::ranges::any_of(GameNetPortal::Instance()->ConnectPlayerDic, [&](auto& entry) {
    const uint64 role = entry.value->UID;
    return role != store->roleId &&
           (store->GuildNetInfo()->GetFromGuildMemberInfoList(role) || store->FriendInfo()->IsInFriendDic(role));
  });
}

void NetworkInstanceRankServer::RoleHelpClientRpc(bool isWin) {
  if (SentToAll<&NetworkInstanceRankServer::RoleHelpClientRpc>(isWin)) return;
  if (!isWin) return OpenResult(false);
  auto store = Store();
  // Only guests send this here, before the result opens.
  if (!IsHost())
    CClientSendMessage::SendInstanceRankLeave(store->InstEnterId(), store->LevelDif(), store->LevelRank,
                                              SceneDropingManager::Instance()->isDead);
  OpenResult(true);
  // The last but one value is 1 with a friend or guild member in the room and 0 among strangers.
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RankPassWithTeam, 1, IsWithFriends(), 0);
}

void NetworkInstanceRankServer::RoleDieClientRpc(bool isWin) {
  if (SentToAll<&NetworkInstanceRankServer::RoleDieClientRpc>(isWin)) return;
  // Guests get their reward dropped here, and only for a victory.
  if (isWin && !IsHost()) DropReward(false);
  OpenResult(isWin);
}

void NetworkInstanceRankServer::BattleFailedClientRpc() {
  if (SentToAll<&NetworkInstanceRankServer::BattleFailedClientRpc>()) return;
  InstanceResultScreen::Show();
}

// ---- One has come to disturb

void NetworkInstanceRankServer::RoleContaminateServerRpc(bool ContaminateWin) {
  if (SentToHost<&NetworkInstanceRankServer::RoleContaminateServerRpc>(ContaminateWin)) return;
  // The answer isn't looked at, so the result goes out even if the level was decided before.
  BattleSceneManager::Instance()->GoTo(LevelStage::Decided);
  auto core = SceneDropingManager::Instance()->DOAEffCtrl;
  // Without an open choice, or with the host alive, everybody hears at once. Otherwise the reward
  // of the dead host drops first and the result follows a second later.
  if (!IsOwnHeroDead() || !core || !core->isUndecided) return RoleContaminateClientRpc(ContaminateWin);
  DropReward(true);
  Later(this, 1, [this, ContaminateWin] { RoleContaminateClientRpc(ContaminateWin); });
}

void NetworkInstanceRankServer::RoleContaminateClientRpc(bool ContaminateWin) {
  if (SentToAll<&NetworkInstanceRankServer::RoleContaminateClientRpc>(ContaminateWin)) return;
  constexpr float kUntilReward = 6;
  constexpr int32 kHasDisturbed = 4, kHasDefended = 5;  // deeds
  const bool isIntruder = Client(*this).IsContaminate;
  // Equal means won: an intruder with true, or a defender with false. The other two pairs have
  // lost.
  const bool isWon = isIntruder == ContaminateWin;
  // A defender's level is lost only when both have fallen before it was won.
  const bool isPassed = isIntruder ? isWon : ContaminateWin || !IsOwnHeroDead() || IsStoryWon();
  auto store = Store();
  // The service hears who won the struggle, while the result screen below goes by isPassed. A
  // defender beaten by the intruder is reported with false and still sees the level as passed.
  CClientSendMessage::SendInstanceRankLeaveContaminate(store->InstEnterId(), store->LevelDif(), store->LevelRank, isWon,
                                                       isIntruder);
  OpenResult(isPassed);
  // A lost level first shows its result, and the consolation follows after 6 seconds if that
  // screen is still open.
  if (!isPassed) Later(this, kUntilReward, OpenDrop);
  if (isWon)
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RankAction, 1,
                                               isIntruder ? kHasDisturbed : kHasDefended, 0);
}

// ---- Sacrifice or savior

void NetworkInstanceRankServer::DOAEffShowServerRpc(const std::string& _name, Vector3 _position, float _delay) {
  if (SentToHost<&NetworkInstanceRankServer::DOAEffShowServerRpc>(_name, _position, _delay)) return;
  // Asked before the call below, so that nothing it sets off can change the answer.
  const bool isDead = IsOwnHeroDead();
  DOAEffShowClientRpc(_name, _position, _delay);
  if (!isDead) return;
  // The reward counts as that of a dead hero only if somebody in the room has come to disturb.
  Later(this, 3, [this] { DropReward(IsContaminate); });  // nobody can choose
  // The call above has shown the core on the host too, so an open choice is now settled as a
  // sacrifice, the screen for it closed and the level told.
  if (auto core = SceneDropingManager::Instance()->DOAEffCtrl; core->isUndecided) core->SetSacrificeEffect();
  GameUIRoots::Close<SacrificeSaviorScreen>();
  XoqEventManager::SendToLevel("SceneInteraction", XoqTriggerActionType::SI_Choice_DeadAlive, {"0"});
}

void NetworkInstanceRankServer::DOAEffShowClientRpc(const std::string& _name, Vector3 _position, float _delay) {
  if (SentToAll<&NetworkInstanceRankServer::DOAEffShowClientRpc>(_name, _position, _delay)) return;
  auto core = SceneDropingManager::Instance()->DOAEffCtrl;
  const bool isNew = !core->isUndecided;  // else it is told anew
  // Whoever has the core before him keeps it; a repeated call, as for a newcomer, shows it only
  // where it isn't yet.
  if (isNew) core->ShowDeadOrAlive(_name, _position, _delay);
  if (IsHost()) return;
  // Without the collider a guest can't touch the core, so the choice stays with the host.
  core->boxCol->SetEnabled(false);
  constexpr float kSeen = 2;  // s
  // This object belongs to the host, so the hero with the same owner is his.
  const bool isHostDead = std::ranges::any_of(Client(*this).networkPlayerList, [this](auto& hero) {
    return hero && hero->roleInfo->IsDie && hero->m_NetworkRoleServer->OwnerClientId() == OwnerClientId();
  });
  // Waits until the core has been seen: with a delay of 3 the effect comes after 5 seconds.
  if (isHostDead)
    Later(this, _delay + kSeen, [core] { core->SetSacrificeEffect(); });  // nobody there does it
  else if (isNew && GetIsHelp())                                          // who disturbs him waits for nothing
    StartRoutine(TellWhoChooses(core, _delay + kSeen));
}

// The host may take his time, or go home without a choice.
Routine NetworkInstanceRankServer::TellWhoChooses(Handle<SoulCoreEffCtrl> core, float delay) {
  constexpr float kAgain = 10;  // s
  AWAIT(Seconds(delay));
  // Tested again after each pause, since the core may be gone, the choice made or the level over
  // by then. With a first delay of 2 the tips come at 2, 12, 22 seconds and so on.
  while (core && core->isUndecided && !IsShowResult()) {
    Tip("uiHostDecidesSoul");
    AWAIT(Seconds(kAgain));
  }
}

// ---- Who leaves early

void NetworkInstanceRankServer::SendMidwayQuitGameClientRpc() {
  if (SentToAll<&NetworkInstanceRankServer::SendMidwayQuitGameClientRpc>()) return;
  // The host has to close the room behind him, so he takes the longer way; the others just leave
  // the battle.
  IsHost() ? (void)StartRoutine(DelayDisconnect()) : BattleSceneManager::Instance()->OnExitBattle();
}

Routine NetworkInstanceRankServer::DelayDisconnect() {
  // Gives the call to the others time to go out before the connection is closed.
  AWAIT(Seconds(0.1f));
  GameNetPortal::Instance()->StopConnection(true);
  BattleSceneManager::Instance()->OnInstanceQuitRes();
}

void NetworkInstanceRankServer::BroadcastPlayerDisconnectClientRpc(uint64 clientId) {
  if (SentToAll<&NetworkInstanceRankServer::BroadcastPlayerDisconnectClientRpc>(clientId)) return;
  // Whoever leaves has no need to clear himself away; the rest take his hero out of the battle.
  if (NetManager()->LocalClientId() != clientId) Client(*this).RemovePlayerFromBattleScene(clientId);
}
