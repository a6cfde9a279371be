/*
 * Takes a member through a nest battle, from loading the heroes to reporting the result.
 * CraeteRoleModel enters a member in battlePlayers and LoadComplete enters him in loadedPlayers;
 * when the level is ready too, SendReadyToServer places the heroes and tells the host.
 * StartBattle, or the host's own timer if that doesn't come, then leads to Begin, where the clock
 * starts. Deaths and departures shrink battlePlayers, which moves the camera of a dead player on
 * and lets the host see that the battle is lost.
 */
#include "features/session/modes/NetworkTeamBattleClient.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TimerBehaviour.h"
#include "core/common/Typed.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_score.pb.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTeamBattleServer.h"
#include "fx/SceneQualityManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Quests.h"
#include "net/send/TeamBattle.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Names the host's timer, so that StartBattle can remove it.
constexpr const char* kStartTimer = "TimeBattleWait";

Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
uint64 LocalClient() { return GameNetPortal::Instance()->LocalClientId(); }
// Needs a hero who has his network object; the owner of that object is the player.
uint64 PlayerOf(const EntityPlayerMain& hero) { return hero.MLEntityObj->Get<NetworkRoleServer>()->OwnerClientId(); }

}  // namespace

// ---- The way into the battle

void NetworkTeamBattleClient::OnNetworkSpawn() {
  auto nest = Store()->SelectMultiplayerNest;
  // With no nest selected it counts as one that isn't a guild's, and the quest gets the number of
  // players in the room.
  const bool isOfGuild = nest && nest->mode() == Proto::CS::GuildInstanceType;
  CClientSendMessage::SendQuestInfoUpdateReq(
      isOfGuild ? QuestCompleteType::BossJoinGuild : QuestCompleteType::BossJoinWithCount, 1,
      ToInt(Store()->homeAllPlayer.size()), 0);
  StartRoutine(LoadMangerMessageIE());
}
Routine NetworkTeamBattleClient::LoadMangerMessageIE() {
  AWAIT(Seconds(0.1f));
  netServer->ClientLoadMangerServerRpc();
}

void NetworkTeamBattleClient::CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj,
                                              Handle<NetworkUserData> userData) {
  const uint64 client = userData->OwnerClientId();
  // The order in this list is used twice: it gives the own hero his starting place, and later the
  // order in which the camera goes round.
  battlePlayers.push_back(client);
  if (!userData->mOtherRoleInfoRes) {
    Console::Error("The role of member " + std::to_string(client) + " isn't known: the battle goes on without him");
    // He counts as loaded without a hero. Otherwise SendReadyToServer would wait for a model that
    // nobody is loading.
    return LoadComplete(client, nullptr);
  }
  // The hero from before the battle leaves the fight before his replacement is made.
  if (isOwner && AppGlobal::m_MainPlayer) BattleLogicManager::Instance()->RemoveEntity(AppGlobal::m_MainPlayer);
  auto loaded = [this, client](Handle<SceneObject> model, auto) {
    // The own hero isn't in networkPlayerList, so he is recognised by his client and read from
    // playerMain; the others are found by their model.
    LoadComplete(client, client == LocalClient() ? playerMain : MemberHeroes::OfModel(networkPlayerList, model));
  };
  auto hero = MemberHeroes::Make(isOwner, playerObj, {this, loaded});
  isOwner ? (void)(playerMain = hero) : networkPlayerList.push_back(hero);
  MemberHeroes::Fill(*hero, *userData);
  BattleSceneManager::Instance()->SetPlayerRankRandimEntry(hero);
  playerObj->Get<NetworkRoleServer>()->SetEntityPlayer(hero);
}

void NetworkTeamBattleClient::LoadComplete(uint64 clientId, Handle<EntityPlayerMain> hero) {
  loadedPlayers.push_back(clientId);
  // The null check matters: a missing hero would equal a playerMain that hasn't been made yet.
  if (hero && hero == playerMain) {
    MemberHeroes::StartLevel(hero);
  } else if (hero) {
    hero->m_EntityGo->name += "_" + std::to_string(clientId);  // cameras find it so
    hero->roleInfo->camp = UnitCamp::FRIENDLY;
    hero->roleInfo->Kyv2NewCamp = Data::CampFRIENDLY;
    MemberHeroes::JoinFight(*hero);
    MemberHeroes::ShowSide(*hero, MemberHeroes::kFriend);
  }
  SendReadyToServer();
}

void NetworkTeamBattleClient::ClientReady() {
  clientReadyFlag = true;
  SendReadyToServer();
}

// Once the level and the heroes of all who are here have loaded. Then it begins when the host says so; if he can't, by
// itself. Foes are his: a guest who began without him would never meet any, and leaves him in the end.
void NetworkTeamBattleClient::SendReadyToServer() {
  constexpr float kLongestWait = 120;  // s
  auto& members = GameNetPortal::Instance()->ConnectPlayerDic;
  // Called after the level, after a hero and after a departure, since any of them may be the last
  // thing missing. With members 0, 1 and 2 and heroes 0 and 1 loaded it returns, and hero 2's
  // LoadComplete tries again.
  if (!clientReadyFlag || std::ranges::any_of(members, [&](auto& each) { return !Has(loadedPlayers, each.key); }))
    return;
  // Taken back so that later calls stop at the test above: the heroes are placed and the host is
  // told once for one ClientReady.
  clientReadyFlag = false;
  SetPlayerTransfor();
  // State and timer are set before the host is told. If his start came back at once, setting
  // Waiting afterwards would overwrite Started, and a timer made too late would miss its removal.
  state_ = State::Waiting;
  if (IsHost())
    TimerBehaviour::After(kLongestWait, On<&NetworkTeamBattleClient::TimeBattleDelaySelfStart>(this), true,
                          kStartTimer);
  netServer->ClientLoadAllReadyServerRpc();
}

// The host's robots are his to place.
void NetworkTeamBattleClient::SetPlayerTransfor() {
  // The starting points come from the seed of the room, and the own place among them is the index
  // in battlePlayers.
  const auto points = MemberHeroes::StartPoints(netServer->EntryRandomSeed);
  const auto place = std::ranges::find(battlePlayers, LocalClient()) - battlePlayers.begin();
  MemberHeroes::Place(*playerMain, points, static_cast<size_t>(place));
  if (!IsHost()) return;
  // Robots are placed from 1 on, which keeps place 0 free of them.
  for (size_t index = 1; auto& robot : networkPlayerAIList) MemberHeroes::Place(*robot, points, index++);
}

void NetworkTeamBattleClient::StartBattle() {
  Rooms()->IsStartBattle = true;
  // The exchange gives the former state, so whichever comes first, the host's start or the timer,
  // runs Begin, and the other finds Started and does nothing. IsStartBattle is set above in either
  // case.
  if (std::exchange(state_, State::Started) == State::Started) return;
  TimerBehaviour::Instance()->RemoveTimer(kStartTimer);
  StartRoutine(Begin(false));
}
void NetworkTeamBattleClient::TimeBattleDelaySelfStart() {
  if (std::exchange(state_, State::Started) != State::Started) StartRoutine(Begin(true));
}
Routine NetworkTeamBattleClient::Begin(bool isAlone) {
  AWAIT(Seconds(1));
  TittleBar::ClearTittleBar();
  GameAppStateManager::Instance()->OnSceneLoadOK();
  GameAppStateManager::Instance()->RemoveLoadingMask();
  SceneQualityManager::InitQualitySetting();
  // The clock starts after the loading mask is gone, so the time spent loading doesn't count
  // against the score.
  begin_ = AppGlobal::CurServerTimeTick();
  if (isAlone) Rooms()->IsStartBattle = true;
}

// ---- Who is in the fight

std::vector<uint64> NetworkTeamBattleClient::AIPlayerRoles() const {
  std::vector<uint64> roles;
  for (auto& robot : networkPlayerAIList) roles.push_back(robot->otherRoleInfoRes->roleinfo().id());
  return roles;
}

void NetworkTeamBattleClient::BindNetPlayerEnduranceView() {
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>())
    for (auto& hero : networkPlayerList) panel->AddNewNetworkRoleEndurance(hero);
}

// Everybody is told of every death, and notices who leaves: the host knows when nobody is left.
void NetworkTeamBattleClient::RemovePlayerFromBattleScene(uint64 clientId) {
  // A player may be removed twice, for his death and again when he leaves. The second time nothing
  // is erased, so the failure isn't announced again either.
  if (std::erase(battlePlayers, clientId) == 0) return;
  if (clientId == LocalClient()) {
    BattleLogicManager::Instance()->RemoveEntity(AppGlobal::m_MainPlayer);
    AppGlobal::isPlayerDead = true;
    // The panel changes to watching only if somebody is left to watch.
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>(); panel && !battlePlayers.empty()) {
      panel->control->teamInfoPanel->ShowChangeCameraBtn();
      Show(panel->control->tHpFlashing, false);
      panel->ShowAttackBtn(false);
    }
  } else {
    for (auto& hero : networkPlayerList) {
      if (!hero || PlayerOf(*hero) != clientId) continue;
      BattleLogicManager::Instance()->RemoveEntity(hero);
      Show(hero->RoleEnduranceView, false);
    }
  }
  if (!battlePlayers.empty()) {
    // Moves the camera when nobody is followed yet, as right after the own death, or when the one
    // followed is now out. A living player keeps his own view.
    if (AppGlobal::isPlayerDead && (!FollowPlayer || followedPlayer == clientId)) ChangeNextBattlePlayerCamera();
  } else if (IsHost() && Rooms()->IsStartBattle) {
    // Reported by the host alone, and not before the battle has started: somebody who leaves
    // during loading doesn't make it a defeat.
    Get<NetworkTeamBattleServer>()->BattleFailedClientRpc(BattleSeconds());
  }
  SendReadyToServer();  // others may have waited for him
}
// Just strikes him off the list, with no change of camera and no announcement. A later
// RemovePlayerFromBattleScene for him returns at once.
void NetworkTeamBattleClient::ClientDestroy(uint64 clientId) { std::erase(battlePlayers, clientId); }

void NetworkTeamBattleClient::SendMessageToOther(int32 msgtype, const std::string& sendname,
                                                 const std::string& content) {
  constexpr int32 kPhrase = 1;
  if (msgtype == kPhrase)
    UISuspendTextMgr::PushCommonTipText(CommonUtil::Typed(sendname) + GetUIText("uiColon") + GetUIText(content));
}

// ---- The camera of who is out

void NetworkTeamBattleClient::ChangeNextBattlePlayerCamera() {
  if (battlePlayers.empty()) return;
  auto next = std::ranges::find(battlePlayers, followedPlayer);
  // Goes round the list: with players 2, 5, 9 it moves from 5 to 9 and from 9 to 2. Somebody who
  // is no longer in it, such as the one who has just died, leads to the first, 2.
  next = next == battlePlayers.end() || next + 1 == battlePlayers.end() ? battlePlayers.begin() : next + 1;
  for (auto& hero : networkPlayerList)
    if (hero && PlayerOf(*hero) == *next) FollowPlayer = hero;
  followedPlayer = *next;
  if (FollowPlayer) StartRoutine(ChangeCamera(FollowPlayer));
}
// The level finds its camera target by the name of the model, which LoadComplete has made distinct
// by adding the client's number.
Routine NetworkTeamBattleClient::ChangeCamera(Handle<EntityPlayerMain> hero) {
  AWAIT(Seconds(1));
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ReturnToFree();
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_ChangeTarget,
                               {hero->m_EntityGo->name, ""});
}

// ---- The end

int32 NetworkTeamBattleClient::BattleSeconds() const {
  // Ten million ticks make a second, and the fraction is dropped: 125,000,000 ticks are 12 s.
  return static_cast<int32>((AppGlobal::CurServerTimeTick() - begin_) / 1e7);
}

void NetworkTeamBattleClient::FinishBattle(bool isWon, int32 instanceId, int32 battleTime) {
  Rooms()->IsStartBattle = false;
  if (auto self = GameNetPortal::Instance()->LocalUser(); self && self->DisconnectType == Leaving::Dropped)
    self->DisconnectType.Set(Leaving::GaveUp);  // whoever goes now hasn't lost his connection
  // A defeat is sent with the instance that was entered and a score of 0; GetPlayerSource is asked
  // after a victory alone.
  CClientSendMessage::SendTeamBattleInstanceFinishReq(isWon, isWon ? instanceId : Store()->InstEnterId(), battleTime,
                                                      isWon ? GetPlayerSource(battleTime) : 0);
}

static void AddDamage(const NetworkUserData& player, std::vector<NetworkTeamBattleClient::PlayerDamageRank>& ranking) {
  // A player without a role object, or whose object has no NetworkRoleClient, is left out of the
  // ranking.
  if (auto hero = player.NetworkRole ? player.NetworkRole->Get<NetworkRoleClient>() : nullptr)
    ranking.push_back({player.UID, player.UserName, NetDataMgr::GetLevelShow(player.UserLevel, player.UserTopLevel),
                       hero->NetworkDamageNum});
}

void NetworkTeamBattleClient::PlayerLeaves(const NetworkUserData& player) {
  // His damage is read from his network role, so it is noted before he is taken out of the fight.
  AddDamage(player, gonePlayers);
  RemovePlayerFromBattleScene(player.OwnerClientId());
}

std::vector<NetworkTeamBattleClient::PlayerDamageRank> NetworkTeamBattleClient::GetPlayerDamageSource() {
  std::vector<PlayerDamageRank> ranking;
  for (auto& [client, player] : GameNetPortal::Instance()->ConnectPlayerDic) AddDamage(*player, ranking);
  // Most damage first. Equal damage is ordered by role, so members with the same numbers get the
  // same ranking and no two claim one rank.
  std::ranges::sort(ranking,
                    [](auto& a, auto& b) { return a.damage != b.damage ? a.damage > b.damage : a.roleId < b.roleId; });
  return ranking;
}

int32 NetworkTeamBattleClient::GetPlayerSource(int32 seconds) {
  // One less than the value for first place, because ranks count from 1: rank 1 gives
  // TeamBattleHurtScore itself and rank 2 the value after it.
  constexpr int32 kBeforeFirst = static_cast<int32>(GlobalType::TeamBattleHurtScore) - 1;
  auto& nest = *Store()->SelectMultiplayerNest;
  auto row = DataManager::Instance()->GetScoreData(nest.mode(), nest.difficulty());
  if (!row) {
    Console::Error("No score for nest " + std::to_string(nest.mode()) + " of level " +
                   std::to_string(nest.difficulty()));
    return 0;
  }
  const int32 late = std::max(seconds - row->time(), 0);
  // The time score is whole up to the row's time, then falls by the punishment per second, but not
  // below 0. With 300 s allowed, 100 points and 2 per second, 320 s give 100 - 20 * 2 = 60, and
  // 350 s or more give 0.
  const int32 forTime =
      late == 0 ? row->score_time_ratio() : std::max(row->score_time_ratio() - late * row->score_time_punish(), 0);
  int32 forDamage = 0;
  // Goes through the ranking until the own role turns up, and takes the global value for that
  // rank. Who isn't in the ranking gets 0 for damage.
  for (int32 rank = 1; auto& member : GetPlayerDamageSource()) {
    if (member.roleId == Store()->roleId)
      forDamage =
          Ex::ParseInt(DataManager::Instance()->GetGlobalValue(static_cast<GlobalType>(kBeforeFirst + rank), ""));
    rank++;
  }
  return row->score_base() + forTime + forDamage;
}

// ---- Somebody gives up

void NetworkTeamBattleClient::QuitMidway() { IsHost() ? Quit() : BattleSceneManager::Instance()->OnExitBattle(); }

// Uses no member of the battle's object, since it may outlive it. The connection is closed before
// the scene is left.
static Routine LeaveSoon() {
  AppGlobal::isInPvp = false;
  AWAIT(RealSeconds(0.1f));  // until the others know; his menu may be open
  GameNetPortal::Instance()->StopConnection(true);
  BattleSceneManager::Instance()->OnExitBattle();
}
void NetworkTeamBattleClient::Quit() {
  Rooms()->IsStartBattle = false;                             // or it would count as lost with the line
  BattleSceneManager::Instance()->StartRoutine(LeaveSoon());  // the room may be gone by then
}
