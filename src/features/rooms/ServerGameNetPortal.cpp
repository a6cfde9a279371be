/*
 * Lets players into the room of the host, keeps book of them and takes them through the steps of a
 * match together. A knock waits in LetIn for the role's record before the relay admits the client,
 * and GiveSeat follows once he is connected. What is known of a client is spread over maps that
 * lead from his id to his GUID and from there to his name. MemberReaches stores what is to follow
 * a step, and GoOn runs it when all have come that far; it is tried again when somebody leaves,
 * and Update drops those who take too long.
 */
#include "features/rooms/ServerGameNetPortal.h"

#include "app/AppGlobal.h"
#include "audio/RelayVoiceNetwork.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "net/Json.h"
#include "net/relay/RelayManager.h"
#include "net/send/Rooms.h"

// The client must already have a member in ConnectPlayerDic, as the entry is used unchecked.
static Handle<NetworkUserServer> UserOf(uint64 clientId) {
  return GameNetPortal::Instance()->ConnectPlayerDic[clientId]->Get<NetworkUserServer>();
}

void ServerGameNetPortal::Awake() {
  relay_ = Get<RelayManager>();
  relay_->OnServerStarted.Add(On<&ServerGameNetPortal::ServerStartedHandler>(this));
  relay_->OnClientDisconnected.Add(On<&ServerGameNetPortal::OnClientDisconnect>(this));
  relay_->OnClientConnected.Add(On<&ServerGameNetPortal::GiveSeat>(this));
  relay_->onKnock = On<&ServerGameNetPortal::LetIn>(this);
}

// ---- Who comes. The service knows his role, and the game's server what that is like.

void ServerGameNetPortal::LetIn(uint64 clientId, uint64 role) {
  // The record arrives later, so the latest role is noted by client. If client 5 knocks as role 70
  // and then as 80, the answer for 70 finds 80 here and is dropped.
  knocking_[clientId] = role;
  auto admit = [=, this](const Shared<Proto::CS::OtherRoleInfoRes>& record) {
    if (knocking_[clientId] != role) return;  // he knocked at a former room
    knocking_.erase(clientId);
    if (MultiplayManager::Instance()->HasBegun()) return relay_->DisconnectClient(clientId);
    for (auto& [id, member] : Get<GameNetPortal>()->ConnectPlayerDic) {
      if (!member || member->UID != role) continue;
      // The role already sits here as the host, so the knock is left without an answer; under
      // another id the old line is cut and the new one admitted.
      if (id == RelayManager::kHost) return;
      relay_->DisconnectClient(id);  // he has lost his line, and is back before anybody knows
    }
    relay_->Admit(clientId, [record](Handle<SceneObject> member) {
      // The member's role comes from the record that was asked for, not from anything the client
      // says of himself.
      member->Get<NetworkUserData>()->roleInfo.Set(record->SerializeAsString());
    });
  };
  CClientSendMessage::SendMemberInfoReq(role, {this, admit});
}

void ServerGameNetPortal::GiveSeat(uint64 clientId) {
  if (relay_->IsHost()) UserOf(clientId)->SyncUserInfoComplete();
}

// ---- Who is there

void ServerGameNetPortal::ServerStartedHandler() {
  constexpr const char* kHostGuid = "host_guid";
  const uint64 self = relay_->LocalClientId();
  // ApprovalCheck lets the local client through without noting him, so the host's entries are made
  // here.
  m_ClientData[kHostGuid] = {Get<GameNetPortal>()->PlayerName, self};
  m_ClientIDToGuid[self] = kHostGuid;
  m_ClientSceneMap[self] = AppGlobal::nLevelID;
  GiveSeat(self);
}

bool ServerGameNetPortal::ApprovalCheck(const std::string& connectionData, uint64 clientId) {
  constexpr size_t k_MaxConnectPayload = 2;  // bytes
  if (connectionData.size() > k_MaxConnectPayload) return false;
  if (clientId == relay_->LocalClientId()) return true;
  std::string whyNot;
  auto payload = FromJson<ConnectionPayload>(connectionData, &whyNot);
  if (!payload) return true;  // it says nothing of itself
  m_ClientSceneMap[clientId] = payload->clientScene;
  m_ClientIDToGuid[clientId] = payload->clientGUID;
  m_ClientData[payload->clientGUID] = {payload->playerName, clientId};
  return true;
}

// Looks up in two steps, id to GUID and GUID to record; if either is missing the result is empty.
std::optional<PlayerData> ServerGameNetPortal::GetPlayerData(uint64 clientId) const {
  auto* guid = m_ClientIDToGuid.Find(clientId);
  auto* player = guid ? m_ClientData.Find(*guid) : nullptr;
  if (!player) Console::Info("Client " + std::to_string(clientId) + " isn't known");
  return player ? std::optional(*player) : std::nullopt;
}
std::string ServerGameNetPortal::GetPlayerName(uint64 clientId, int32 playerNum) const {
  auto player = GetPlayerData(clientId);
  // For an unknown client with playerNum 3 this gives "Player3".
  return player ? player->m_PlayerName : "Player" + std::to_string(playerNum);
}

// Judges only clients whose level has been noted; with none noted it is true.
bool ServerGameNetPortal::AreAllClientsInServerScene() const {
  return std::ranges::all_of(m_ClientSceneMap, [](auto& client) { return client.value == AppGlobal::nLevelID; });
}

// ---- Who leaves

void ServerGameNetPortal::OnClientDisconnect(uint64 clientId) {
  if (!relay_->IsHost()) return;
  RelayVoiceNetwork::Instance()->RemoveStateChanged();
  if (auto self = Get<GameNetPortal>()->LocalUser()) self->VoiceKey.Set(Device::NewId());  // he knows the old one
  ClientDisconnectEvent(clientId);
  // The one who left may have been the last that a step was waiting for.
  GoOn();
  m_ClientSceneMap.erase(clientId);
  const std::string guid = m_ClientIDToGuid.Or(clientId);
  m_ClientIDToGuid.erase(clientId);
  // Someone who came back under a new id keeps his record. If his GUID was with client 4 and is
  // now with 7, the late leave of 4 finds 7 in the record and leaves it alone.
  if (auto* player = m_ClientData.Find(guid); player && player->m_ClientID == clientId) m_ClientData.erase(guid);
}

Routine ServerGameNetPortal::WaitToDisconnect(uint64 clientId) {
  AWAIT(Seconds(0.5f));
  relay_->DisconnectClient(clientId);
}

void ServerGameNetPortal::Clear() {
  m_ClientData.clear();
  m_ClientIDToGuid.clear();
  m_ClientSceneMap.clear();
  ClientDisconnectEvent = nullptr;
  // What was to follow a step must not run in the next room. It also stops the clock, since Update
  // returns while nothing is waited for.
  waiting_.clear();
}

// ---- All members, step by step

void ServerGameNetPortal::MemberReaches(uint64 clientId, NetUserProgress progress, Action<> then) {
  auto member = Get<GameNetPortal>()->ConnectPlayerDic.Or(clientId);
  // Steps only go forward. A repeated step returns before lastStep_ is touched, so repeating
  // oneself doesn't win more time.
  if (!member || member->ProgressStatus >= progress)
    return Console::Info("Member " + std::to_string(clientId) + " says again that he is at step " +
                         std::to_string(static_cast<int32>(progress)));
  member->ProgressStatus.Set(progress);
  lastStep_ = Time::unscaledTime;
  // There is one action for a step: that of the member who reports it last replaces the earlier
  // ones.
  waiting_[progress] = std::move(then);
  GoOn();
}

void ServerGameNetPortal::GoOn() {
  // Goes over a copy, lowest step first, because an action may itself report a step or call Clear.
  // The entry is erased before its action runs, so it runs once, and one that an earlier action
  // has removed is skipped.
  for (auto& [progress, then] : std::map(waiting_))
    if (MultiplayManager::Instance()->CheckNetUserProgress(progress) && waiting_.erase(progress)) then();
}

void ServerGameNetPortal::Update() {
  if (waiting_.empty() || Time::unscaledTime < lastStep_ + static_cast<double>(patience)) return;
  // Starts the next period of patience, so those who remain get the full time again.
  lastStep_ = Time::unscaledTime;
  auto rooms = MultiplayManager::Instance();
  const bool isOn = rooms->CheckRoomIsInStatus(TeamRoomStatus::Fighting);
  if (rooms->BattleMode() == MultiplayerType::BossRush && !isOn) return;  // one may rest in its lobby
  // Only members below the lowest awaited step are dropped: with steps 3 and 5 waiting, one at 2
  // goes and one at 3 stays.
  for (auto& [id, member] : Map(Get<GameNetPortal>()->ConnectPlayerDic))
    if (member && member->ProgressStatus < waiting_.begin()->first) relay_->DisconnectClient(id);
}

// ---- Words to one client

void ServerGameNetPortal::SendServerToClientConnectResult(uint64 clientId, ConnectStatus status) {
  UserOf(clientId)->ConnectResultClientRpc(status);
}
// To be sent before WaitToDisconnect, whose half second lets it arrive.
void ServerGameNetPortal::SendServerToClientSetDisconnectReason(uint64 clientId, ConnectStatus status) {
  UserOf(clientId)->SetDisconnectReasonClientRpc(status);
}
