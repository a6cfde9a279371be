/*
 * Keeps both members of a trial in step by letting the host decide and then running the result for
 * everybody. A call ending in ServerRpc goes to the host, who checks or counts it and answers with
 * one ending in ClientRpc; the SentTo helpers return true where the call has merely been passed
 * on, so the rest of a body runs at its destination. For loading, panels, layers and boss deaths,
 * Report collects the members' reports, CheckReports sees when they are complete, and GoOn takes
 * the next step. Doors, buffs and the ways to lose go straight from request to answer.
 */
#include "features/session/modes/NetworkTTOBMgrServer.h"

#include <algorithm>
#include <limits>

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_entry.pb.h"
#include "data/data_warrior_trial_random.pb.h"
#include "engine/scene/Random.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTTOBMgrClient.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveTree.h"
#include "features/trial/fight/TTOBFightUIScreen.h"
#include "features/trial/fight/TTOBInstanceResultScreen.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Trials.h"
#include "story/CameraDragCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;
using Me = NetworkTTOBMgrServer;

static Handle<NetworkTTOBMgrClient> Client() { return RelaySceneClient::Instance.As<NetworkTTOBMgrClient>(); }
static Ptr<TTOBManager> Trial() { return TTOBManager::Instance(); }

// Each call that this class passes to a SentTo helper is entered here, after those of the base
// class. A new one needs its entry too.
void Me::Calls(RelayCalls& calls) {
  RelaySceneServer::Calls(calls);
  calls.Add<&Me::PlayerLoadFinishServerRpc, &Me::PlayerLoadFinishClientRpc, &Me::OpenUIFightUIHandServerRpc,
            &Me::LayerLoadedServerRpc, &Me::StartFightCamMoveClientRpc, &Me::BattleStartServerRpc,
            &Me::BattleStartClientRpc, &Me::TTOBBossDropCountServerRpc, &Me::TTOBBossDropCountClientRpc,
            &Me::MonsterAllDieServerRpc, &Me::TTOBLeaveReqClientRpc, &Me::TTOB_ShowStoreDoorsServerRpc,
            &Me::TTOB_ShowStoreDoorsClientRpc, &Me::StartCheckDoorServerRpc, &Me::StartCheckDoorClientRpc,
            &Me::TTOBSyncBuffServerRpc, &Me::TTOBSyncBuffClientRpc, &Me::TTOBRemoveBuffServerRpc,
            &Me::TTOBRemoveBuffClientRpc, &Me::MemberFallenServerRpc, &Me::AllHaveFallenClientRpc,
            &Me::TTOBHostDieServerRpc, &Me::TTOBHostDieClientRpc, &Me::TTOBSyncBackWorldServerRpc,
            &Me::TTOBSyncBackWorldClientRpc>();
}

void Me::OnNetworkSpawn() {
  if (IsHost()) ServerTopLevel.Set(Store()->RoleBaseInfo->top_level());
}

// ---- Everybody comes

void Me::SpawnHeroes() {
  // Set before the heroes spawn, because a member who goes while they load can complete a step for
  // the one who stays.
  GameNetPortal::Instance()->m_ServerPortal->ClientDisconnectEvent = On<&Me::MemberLeaves>(this);
  MemberHeroes::SpawnAll([](NetworkRoleData& hero, NetworkUserData& user) { hero.RoleUIDVariable.Set(user.UID); });
}

// Counts a report for its sender. The first one of a round starts the wait for the others, so the
// test for an empty map has to come before the count.
void Me::Report(Step step) {
  if (reports_[step].empty() && step != Step::BossDrop) StartRoutine(WaitForAll(step));  // there he may take his time
  reports_[step][Sender()]++;
  CheckReports();
}

// A member reports Heroes once for every hero he has loaded, so he needs as many reports as there
// are members: two of two. If the partner leaves, one is enough. The other steps take a single
// report.
bool Me::HasReported(uint64 member, Step step) {
  return reports_[step].Or(member) >= (step == Step::Heroes ? NetManager()->ConnectedClients().size() : 1);
}

void Me::CheckReports() {
  const auto members = NetManager()->ConnectedClients();
  for (Step step : {Step::Heroes, Step::FightPanel, Step::Layer, Step::BossDrop}) {
    // A step that nobody has reported must be skipped explicitly: with no members left, all_of
    // over nothing would be true.
    if (reports_[step].empty() || !std::ranges::all_of(members, [&](auto& one) { return HasReported(one.id, step); }))
      continue;
    // Cleared and counted before GoOn, so that a report caused by the next step falls into a new
    // round, and a WaitForAll still asleep sees that its round is over.
    reports_[step].clear();
    rounds_[step]++;
    GoOn(step);
  }
}

// A partner who doesn't load is sent away, as in duels and nests.
Routine Me::WaitForAll(Step step) {
  // If the first report comes while the count is 2, complete reports make it 3 and this routine
  // ends without effect. If it is still 2 after the wait, guests who haven't reported are
  // disconnected. Without the number, an old wait could hit the next layer's round.
  const int32 round = rounds_[step];
  AWAIT(RealSeconds(ServerGameNetPortal::patience));
  if (round != rounds_[step]) co_return;
  // Walks a copy, so that disconnecting somebody can't disturb the loop. The host is exempt, since
  // the room is his.
  for (auto& member : std::vector(NetManager()->ConnectedClients()))
    if (member.id != RelayManager::kHost && !HasReported(member.id, step)) NetManager()->DisconnectClient(member.id);
}

void Me::MemberLeaves() {
  // Checked at once, because the one who left may have been the last who was waited for.
  CheckReports();
  Invoke(On<&Me::CheckFallen>(this), 0.1f);  // his hero is gone then
}

void Me::GoOn(Step step) {
  switch (step) {
    case Step::Heroes: return PlayerLoadFinishClientRpc();
    case Step::FightPanel:
      // The host alone asks the server for the run, naming the partner by his role. clientUid is
      // known by now, as it was set when the partner's hero was made, before the Heroes step could
      // complete.
      CClientSendMessage::SendTheTrialOfBraveEnterReq(Store()->TTOBDiff, Client()->clientUid);
      return StartFightCamMoveClientRpc();
    case Step::Layer:
      isLayerLoaded_ = true;
      // Takes the parked battle out as it starts it, so that it can't start a second time.
      if (auto battle = std::exchange(waitsForAll_, {})) BattleStartClientRpc(battle->first, battle->second);
      return;
    case Step::BossDrop: return TTOBBossDropCountClientRpc();
  }
}

void Me::PlayerLoadFinishServerRpc() {
  if (!SentToHostByAnybody<&Me::PlayerLoadFinishServerRpc>()) Report(Step::Heroes);
}
void Me::PlayerLoadFinishClientRpc() {
  if (SentToAll<&Me::PlayerLoadFinishClientRpc>()) return;
  Client()->StartTTOBGame();
  // The two stand side by side, 1.6 apart on the first axis.
  AppGlobal::m_MainPlayer->SetPosition({IsHost() ? -4.6f : -3.0f, 33.18f, 76.9f}, {0, 0, -180});
  Store()->SyncBuff();
}

void Me::OpenUIFightUIHandServerRpc() {
  if (!SentToHostByAnybody<&Me::OpenUIFightUIHandServerRpc>()) Report(Step::FightPanel);
}
void Me::StartFightCamMoveClientRpc() {
  if (!SentToAll<&Me::StartFightCamMoveClientRpc>()) Trial()->StartFightCamMove();
}

// ---- A layer

void Me::LayerLoadedServerRpc() {
  if (!SentToHostByAnybody<&Me::LayerLoadedServerRpc>()) Report(Step::Layer);
}
// Returns true on every path, also when no battle is started from here. A guest does nothing and
// gets his battle with BattleStartClientRpc; a next layer with no bosses sends none.
bool Me::BattleComes(int32 place) {
  if (!IsHost() || Store()->NextLevelBossCount == 0) return true;
  const int32 seed = Random::Range(0, std::numeric_limits<int32>::max());
  Client()->monsterEntryTagSeed.Set(seed);
  BattleStartServerRpc(place, seed);
  return true;
}
void Me::BattleStartServerRpc(int32 battleInfoID, int32 seed) {
  if (SentToHost<&Me::BattleStartServerRpc>(battleInfoID, seed)) return;
  // The battle and the end of loading may come in either order, and the later one starts it. If
  // place 7 comes while the partner is still loading, it is parked with its seed, and GoOn sends
  // it once Step::Layer is complete.
  if (isLayerLoaded_)
    BattleStartClientRpc(battleInfoID, seed);
  else
    waitsForAll_ = {battleInfoID, seed};
}
void Me::BattleStartClientRpc(int32 battleInfoID, int32 seed) {
  if (SentToAll<&Me::BattleStartClientRpc>(battleInfoID, seed)) return;
  // The bosses have to be drawn before the battle starts. With one seed for everybody, both
  // members draw from the same start.
  BattleSceneManager::Instance()->RandomTTOBBoss(seed);
  BattleSceneManager::Instance()->StartBattle(battleInfoID);
}

void Me::TTOBBossDropCountServerRpc() {
  if (!SentToHostByAnybody<&Me::TTOBBossDropCountServerRpc>()) Report(Step::BossDrop);
}
void Me::TTOBBossDropCountClientRpc() {
  if (!SentToAll<&Me::TTOBBossDropCountClientRpc>()) Trial()->TTOBCurBossDie();
}

void Me::MonsterAllDieServerRpc(float X, float Y, float Z) {
  if (!SentToHost<&Me::MonsterAllDieServerRpc>(X, Y, Z)) TTOBLeaveReqClientRpc(X, Y, Z);
}
void Me::TTOBLeaveReqClientRpc(float X, float Y, float Z) {
  if (SentToAll<&Me::TTOBLeaveReqClientRpc>(X, Y, Z)) return;
  Trial()->RestFight();
  Trial()->AddScore(Store()->AddTTOBRankScoreTotal(!IsHost()));
  if (auto display = Trial()->ms) display->rests = true;
  // The place where the last monster died came along with the call; it is stored before the
  // layer's end is set going.
  Trial()->lastMonsterPos = {X, Y, Z};
  Trial()->FinishLayerSoon();
}

// ---- Between them

void Me::TTOB_ShowStoreDoorsServerRpc(int32 num) {
  if (!SentToHost<&Me::TTOB_ShowStoreDoorsServerRpc>(num)) TTOB_ShowStoreDoorsClientRpc(num);
}
void Me::TTOB_ShowStoreDoorsClientRpc(int32 num) {
  if (SentToAll<&Me::TTOB_ShowStoreDoorsClientRpc>(num)) return;
  if (auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface.As<SceneEventHandler>())
    level->OnTTOB_ShowStoreDoors(num);
}

// The host's choice passes as it is. His partner's counts if the host's hero has fallen, the doors
// are open and the door is one of those offered.
void Me::StartCheckDoorServerRpc(int32 LevelConfID, int32 boosCount) {
  if (SentToHostByAnybody<&Me::StartCheckDoorServerRpc>(LevelConfID, boosCount)) return;
  if (Sender() == RelayManager::kHost) return StartCheckDoorClientRpc(LevelConfID, boosCount);
  const auto& doors = Store()->TheTrialOfBraveNextOrderDoors;
  const auto door = std::ranges::find(doors, LevelConfID);
  if (!Heroes::IsFallen(AppGlobal::m_MainPlayer) || !Trial()->areDoorsOpen || door == doors.end())
    return Refuse("to choose a door that isn't his to choose");
  const auto& bosses = Store()->TheTrialOfBraveNextOrderBossCounts;  // as the host's server has drawn them
  // The boss count is taken from the host's own list at the door's index, not from the partner's
  // call. With doors 11, 12, 13 and counts 1, 2, 3, door 12 has index 1 and so 2 bosses.
  StartCheckDoorClientRpc(LevelConfID, bosses.at(static_cast<size_t>(door - doors.begin())));
}
void Me::StartCheckDoorClientRpc(int32 LevelConfID, int32 boosCount) {
  if (SentToAll<&Me::StartCheckDoorClientRpc>(LevelConfID, boosCount)) return;
  // The next layer starts unloaded and with no battle parked. Otherwise its battle would start
  // before both see it, or one left from the last layer would.
  isLayerLoaded_ = false;
  waitsForAll_.reset();
  Bus::SendMessage(MsgConst::Msg_EndQTE, 0);
  SoundManager::PlayUISound(UISoundID::JiaoHuBtn);
  auto door = DataManager::Instance()->GetTTOBLevelConf(LevelConfID);
  auto host = GameNetPortal::Host();
  // Tells the partner which door the host took. If the host's hero has fallen, the partner chose
  // it himself and needs no message.
  if (door && host && !IsHost() && !Heroes::IsFallen(Client()->playerMainDic.Or(host->UID)))
    Tip("uiTrialDoorChosen", {CommonUtil::Typed(host->UserName), GetUIText(door->door_name())});
  auto store = Store();
  // The store gets door and boss count first, because the handler below is called without a server
  // reply. BattleComes reads the boss count later.
  store->NextLevelConfID = LevelConfID;
  store->NextLevelBossCount = boosCount;
  store->HandleTheTrialOfBraveNextLevelRes(nullptr);
  Bus::SendMessage(MsgConst::Msg_ExitInteracArea, 0);
  Bus::RemoveListener(MsgConst::Msg_StartInterac);
}

// From a relay member to his role, by which playerMainDic is keyed. The member must be connected,
// or at() throws.
static uint64 RoleOf(uint64 member) { return GameNetPortal::Instance()->ConnectPlayerDic.at(member)->UID; }

void Me::TTOBSyncBuffServerRpc(int32 _entryId, int32 tEntryVal) {
  // The host derives the role from the sender, so a member can change the affixes of his own hero
  // alone.
  if (!SentToHostByAnybody<&Me::TTOBSyncBuffServerRpc>(_entryId, tEntryVal))
    TTOBSyncBuffClientRpc(RoleOf(Sender()), _entryId, tEntryVal);
}
void Me::TTOBSyncBuffClientRpc(uint64 uid, int32 _entryId, int32 tEntryVal) {
  if (SentToAll<&Me::TTOBSyncBuffClientRpc>(uid, _entryId, tEntryVal)) return;
  auto row = DataManager::Instance()->GetEntryById(_entryId);
  // Both lookups come before the change: an unknown affix or hero is logged, and nothing is added
  // on this member's side.
  if (!row) return Console::Error("A buff has an unknown affix: " + std::to_string(_entryId));
  auto hero = Client()->playerMainDic.Or(uid);
  if (!hero) return Console::Error("A buff is for an unknown hero: " + std::to_string(uid));
  hero->roleInfo->EntryControl()->AddEntryTTOB(MakeShared<EntryItem>(row, tEntryVal), false);
}

void Me::TTOBRemoveBuffServerRpc() {
  if (!SentToHostByAnybody<&Me::TTOBRemoveBuffServerRpc>()) TTOBRemoveBuffClientRpc(RoleOf(Sender()));
}
void Me::TTOBRemoveBuffClientRpc(uint64 uid) {
  if (SentToAll<&Me::TTOBRemoveBuffClientRpc>(uid)) return;
  if (auto hero = Client()->playerMainDic.Or(uid)) hero->roleInfo->EntryControl()->RemoveEntryByEntryItem();
}

// ---- The end

bool Me::OwnHeroFell() {
  // A death after the victory isn't reported, as it can't lose the trial any more. The tip is for
  // a player whose partner still stands.
  if (!Trial()->isWon()) MemberFallenServerRpc();
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (panel && !Heroes::HaveAllFallen()) panel->ShowInstanceRankMainPlayerDeadTips();
  return true;
}
void Me::MemberFallenServerRpc() {
  if (!SentToHostByAnybody<&Me::MemberFallenServerRpc>()) CheckFallen();
}
void Me::CheckFallen() {
  // Decided on the host from his own copies of the heroes. It runs after a fall and after a
  // departure, so it checks that the trial is still running and not won.
  if (Trial()->bRuning && !Trial()->isWon() && Heroes::HaveAllFallen()) AllHaveFallenClientRpc();
}
void Me::AllHaveFallenClientRpc() {
  if (!SentToAll<&Me::AllHaveFallenClientRpc>()) Trial()->Leave(false);
}

// Returns false where nothing is left to give up: before the run has started, when the connection
// is simply closed, and after a victory. A host who gives up ends it for both; a partner leaves by
// the way of the base class.
bool Me::OwnPlayerLeaves() {
  if (!Trial()->bRuning) {  // the server hasn't let him in yet, nor does the other wait for him
    GameNetPortal::Instance()->StopConnection(false);
    return false;
  }
  if (Trial()->isWon()) return false;
  if (IsHost()) return TTOBHostDieServerRpc(), true;
  return RelaySceneServer::OwnPlayerLeaves();
}
void Me::TTOBHostDieServerRpc() {
  if (!SentToHost<&Me::TTOBHostDieServerRpc>()) TTOBHostDieClientRpc();
}
void Me::TTOBHostDieClientRpc() {
  if (SentToAll<&Me::TTOBHostDieClientRpc>()) return;
  // True for the partner and false for the host, so the result screen can tell them apart.
  TTOBInstanceResultScreen::isHostOut = !IsHost();
  TTOBManager::Instance()->Leave(false);
}

void Me::TTOBSyncBackWorldServerRpc() {
  if (!SentToHost<&Me::TTOBSyncBackWorldServerRpc>()) TTOBSyncBackWorldClientRpc();
}
void Me::TTOBSyncBackWorldClientRpc() {
  // SentToAll stands first, so the host sends the call to the others before he drops out of it
  // himself.
  if (SentToAll<&Me::TTOBSyncBackWorldClientRpc>() || IsHost()) return;  // his own run waits for him
  TTOBInstanceResultScreen::isHostOut = true;
  Trial()->Leave(false);
}
