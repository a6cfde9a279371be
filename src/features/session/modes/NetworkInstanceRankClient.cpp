/*
 * Brings a member into a ranked instance and reports him to the host. OnNetworkSpawn looks up the
 * floor and its monsters, CraeteRoleModel makes or takes over the heroes, and loadComplete counts
 * the models that have arrived. ClientReady then leads to SendReadyToServer, which places the own
 * hero and tells the host, at once in a new fight and after the loading screen in a running one.
 * Who is friend or foe stays hidden until SetRoleColor.
 */
#include "features/session/modes/NetworkInstanceRankClient.h"

#include <algorithm>

#include "app/loading/LoadingPanel.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_instance_rank.pb.h"
#include "engine/scene/Time.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

static Data::Camp CampOf(const NetworkUserData& member) {
  return member.IsContaminate ? Data::CampNEUTRAL : Data::CampFRIENDLY;
}

// This member joins a fight that others have begun.
static bool IsFightOn() {
  return MultiplayManager::Instance()->RoomProperty->InstanceRankType != static_cast<int32>(InstanceRankType::None);
}

// knowsItAt_ starts at infinity, so for a guest this holds during the whole way in. Once he is
// placed it holds for 3 more seconds: placed at 50, it is true until 53. The host never counts as
// just joined.
bool NetworkInstanceRankClient::HasJustJoined() {
  auto floor = RelaySceneClient::Instance.As<NetworkInstanceRankClient>();
  return floor && !floor->IsHost() && IsFightOn() && Time::time < floor->knowsItAt_;
}

void NetworkInstanceRankClient::OnNetworkSpawn() {
  isFloorGuest = !IsHost();
  auto store = Store();
  auto floor =
      DataManager::Instance()->GetInstRankByIdByDiffByRank(store->InstEnterId(), store->LevelDif(), store->LevelRank);
  BattleSceneManager::Instance()->instanceRank = floor;
  auto monsters = DataManager::Instance()->GetInstRankMonsterInfo(floor, 0);
  // A floor without monster data gets an empty list rather than the one of an earlier floor.
  BattleLogicManager::Instance()->InitNowInstEntity(monsters ? monsters->level_entrys : std::vector<int32>());
  StartRoutine(LoadMangerReady());
}

// By the real clock: a host who reads his menu has stopped the time.
Routine NetworkInstanceRankClient::LoadMangerReady() {
  AWAIT(RealSeconds(0.1f));
  netServer->ClientLoadMangerServerRpc();
}

// ---- Heroes

// Whom others have joined in the middle of his level keeps his hero.
void NetworkInstanceRankClient::CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj,
                                                Handle<NetworkUserData> userData) {
  // Only the own hero can be there already; for all others a new one is made.
  Handle<EntityPlayerMain> hero = isOwner ? playerMain : nullptr;
  const bool isNew = !hero;
  if (isNew) {
    hero = MemberHeroes::Make(isOwner, playerObj, On<&NetworkInstanceRankClient::loadComplete>(this));
    if (isOwner)
      playerMain = hero;
    else
      networkPlayerList.push_back(hero);
  } else {
    hero->m_NetworkRoleServer = playerObj->Get<NetworkRoleServer>();
    // The relay object hangs below the hero with no offset or turn of its own, so it goes wherever
    // he goes.
    playerObj->SetParent(hero->m_EntityGo);
    playerObj->localPosition = {};
    playerObj->localRotation = Quaternion::identity;
  }
  networkPlayerIndDic[userData->OwnerClientId()] = hero;
  // The client's flag tells of this player alone, while the server's is set as soon as any member
  // has come to disturb.
  if (isOwner) IsContaminate = userData->IsContaminate;
  if (userData->IsContaminate) Get<NetworkInstanceRankServer>()->IsContaminate = true;
  // A hero who is kept isn't filled again; he goes on with the data and the camp that he has.
  if (isNew) {
    MemberHeroes::Fill(*hero, *userData);
    hero->roleInfo->Kyv2NewCamp = CampOf(*userData);
  }
  playerObj->Get<NetworkRoleServer>()->SetEntityPlayer(hero);
}

void NetworkInstanceRankClient::loadComplete(Handle<SceneObject> go, Handle<Object>) {
  // Counts the own model and those of the others alike, to be compared with ConnectPlayerCount.
  localNetworkPlayerCount++;
  if (playerMain && playerMain->m_EntityGo == go) {
    ShowSide(*playerMain);
    return MemberHeroes::StartLevel(playerMain);
  }
  auto hero = MemberHeroes::OfModel(networkPlayerList, go);
  if (!hero) return;
  MemberHeroes::JoinFight(*hero);
  // Before the sides are shown the model stays hidden, and SetRoleColor shows it later. One that
  // arrives after that is visible at once.
  Show(go, isRoleLocked_);
  ShowSide(*hero);
}

// Can come twice for one client, at his death and when he leaves, as his entry stays in the map.
// An unknown client changes nothing. The own hero leaves the battle as well, but his endurance bar
// stays.
void NetworkInstanceRankClient::RemovePlayerFromBattleScene(uint64 clientId) {
  auto hero = networkPlayerIndDic.Or(clientId);
  if (!hero) return;
  BattleLogicManager::Instance()->RemoveEntity(hero);
  if (hero != playerMain) Show(hero->RoleEnduranceView, false);
}

void NetworkInstanceRankClient::BindNetPlayerEnduranceView() {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!panel) return;
  for (auto& hero : networkPlayerList) panel->AddNewNetworkRoleEndurance(hero);
}

// ---- Ready to fight

void NetworkInstanceRankClient::ClientReady() {
  clientReadyFlag = true;
  // In a new fight the report goes out at once. In a running one it waits for the loading screen,
  // while the move to the others doesn't.
  if (!IsFightOn()) return SendReadyToServer();
  StartRoutine(SendReadyOnceSeen());
  GoToOthers();
}

// Foes leave him alone until he sees them.
Routine NetworkInstanceRankClient::SendReadyOnceSeen() {
  AWAIT(Until([] { return !LoadingPanel::IsLoading; }));
  SendReadyToServer();
}

void NetworkInstanceRankClient::SendReadyToServer() {
  auto server = Get<NetworkInstanceRankServer>();
  // With a ConnectPlayerCount of 3 and two models loaded this returns and leaves clientReadyFlag
  // set, so that a later call can still report.
  if (!server || !clientReadyFlag || localNetworkPlayerCount < server->ConnectPlayerCount) return;
  // Cleared before the report, so that another call doesn't send it twice.
  clientReadyFlag = false;
  // The hero has to stand in his place before the host hears of him, because the last report sets
  // the fight going.
  SetPlayerTransfor();
  server->TeamBattleStartServerRpc();
  const auto deed = [](int32 kind) {
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RankAction, 1, kind, 0);
  };
  // The type of the room decides which deed counts for the quests; a room of any other type sends
  // none.
  switch (static_cast<InstanceRankType>(MultiplayManager::Instance()->RoomProperty->InstanceRankType)) {
    case InstanceRankType::Help: return deed(2);
    case InstanceRankType::isPhotobomb: return deed(3);
    default: return;
  }
}

// The others may have fought their way through half of the level.
void NetworkInstanceRankClient::GoToOthers() {
  constexpr float kFar = 20;  // m; whoever is nearer is seen
  for (auto& hero : networkPlayerList) {
    auto role = hero->m_NetworkRoleServer;
    if (!role) continue;  // his model is still loading
    const Vector3 place = role->Get<NetworkRoleClient>()->NetworkPosVariable;
    // A place of zero is passed over, as no position to go to. The first hero beyond 20 m is
    // taken: with others at 15 m and 40 m, the player goes to the one at 40 m.
    if (place != Vector3::zero && Vector3::Distance(place, playerMain->GetPos()) > kFar)
      return playerMain->SetPosition(place, playerMain->GetForward());
  }
}

// Who comes into a running fight stays where he is, or beside whoever is there.
void NetworkInstanceRankClient::SetPlayerTransfor() {
  constexpr float kLongestWait = 3;  // s, of what a level does after a battle
  if (IsFightOn()) {
    // Starts the last stretch in which HasJustJoined still says yes.
    knowsItAt_ = Time::time + kLongestWait;
    return Heroes::StepAside();
  }
  // The start points come from the shared seed and the index from the list of members, so each
  // takes another point without asking: the third in the list gets index 2.
  auto& members = NetManager()->ConnectedClients();
  const auto self = std::ranges::find(members, NetManager()->LocalClientId(), &RelayManager::Member::id);
  MemberHeroes::Place(*playerMain, MemberHeroes::StartPoints(netServer->EntryRandomSeed),
                      static_cast<size_t>(self - members.begin()));
}

// ---- Sides: friends are blue, who disturbs is red; he himself only sees that he is

void NetworkInstanceRankClient::SetRoleColor() {
  // Has to be set before the calls below, since ShowSide does nothing without it. Heroes whose
  // models are still loading are caught up on in loadComplete.
  isRoleLocked_ = true;
  BattleLogicManager::Instance()->ResetLockList();
  ShowSide(*playerMain);
  for (auto& hero : networkPlayerList) {
    Show(hero->m_EntityGo, true);
    ShowSide(*hero);
  }
}

void NetworkInstanceRankClient::ShowSide(EntityPlayerMain& hero) {
  constexpr Color kBlue{13 / 255.0f, 45 / 255.0f, 1, 1 / 255.0f};
  if (!isRoleLocked_ || !hero.m_EntityGo) return;
  const bool isIntruder = playerMain->roleInfo->Kyv2NewCamp != Data::CampFRIENDLY;
  // Goes on only if both sides are equal. For a friend the left one is false, so his own hero is
  // skipped and the others are lit; for an intruder it is true, so only his own hero is lit.
  if (isIntruder != (playerMain.Get() == &hero)) return;
  MemberHeroes::ShowSide(hero, hero.roleInfo->Kyv2NewCamp == Data::CampFRIENDLY ? kBlue : MemberHeroes::kEnemy);
}
