/*
 * Carries the calls between the members and the host of a relay room, with the sending and the
 * receiving half in one method. ServerRpc methods test SentToHost and ClientRpc methods SentToAll:
 * true means that the call has been passed on, false that the body is to run here. A start goes
 * from the host's object through the server half, which checks IsOfHost, to the client half, which
 * takes each client into the battle. Loaded scenes are then reported back, and
 * LoadNetworkModeManager provides the mode's manager. OnNetworkSpawn must have set UserData and
 * UserClient before any of this.
 */
#include "features/session/NetworkUserServer.h"

#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/rooms/ClientGameNetPortal.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/session/InCity.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/Chat.h"
#include "net/relay/RelayManager.h"
#include "net/send/Levels.h"
#include "net/send/TeamBattle.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"

using Self = NetworkUserServer;

static bool IsInTrial() { return DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active; }
static Shared<CustomRoomProperty> Room() { return MultiplayManager::Instance()->RoomProperty; }

// Looks for the local client id among the connected clients. The result is null when it isn't
// there, so callers have to test it.
Handle<NetworkUserServer> NetworkUserServer::Local() {
  auto relay = GameNetPortal::Instance()->NetManager();
  for (auto& member : relay->ConnectedClients())
    if (member.id == relay->LocalClientId()) return member.player->Get<NetworkUserServer>();
  return nullptr;
}

void NetworkUserServer::OnNetworkSpawn() {
  UserData = Get<NetworkUserData>();
  UserClient = Get<NetworkUserClient>();
}

// Registers every Rpc method of the class. A new one has to be added here too, under the same
// method pointer that it gives to SentToHost or SentToAll.
void NetworkUserServer::Calls(RelayCalls& calls) {
  calls.Add<&Self::TakeRoomSeatClientRpc, &Self::StartPVPGameServerRpc, &Self::StartPVPGameClientRpc,
            &Self::StartTTOBGameServerRpc, &Self::SyncStartInstanceRankServerRpc, &Self::SyncStartInstanceRankClientRpc,
            &Self::SyncEnterInstanceRankClientRpc, &Self::SyncInstanceRankTypeServerRpc,
            &Self::SyncStartTeamBattleServerRpc, &Self::SyncStartTeamBattleClientRpc, &Self::SendLoadSceneDoneServerRpc,
            &Self::SetTTOBLoadCompleteServerRpc, &Self::SetTTOBLoadCompleteClientRpc,
            &Self::SetOtherPlayerStateServerRpc, &Self::SetOtherPlayerStateClientRpc, &Self::TTOBOutRoomServerRpc,
            &Self::TTOBOutRoomClientRpc, &Self::RemoveRoomerServerRpc, &Self::RemoveRoomerClientRpc,
            &Self::SendChatMessageServerRpc, &Self::ConnectResultClientRpc, &Self::SetDisconnectReasonClientRpc,
            &Self::HostLacksSealClientRpc>();
}

// ---- A seat: what everybody has to know of the member has been sent before

void NetworkUserServer::SyncUserInfoComplete() {
  TakeRoomSeatClientRpc();
  // The host is in a ranked fight already, so there is no common loading to wait for: his own
  // object goes straight to LoadingAllReady, and the newcomer is sent the floor from the host's
  // store.
  if (!IsInCity() && MultiplayManager::Instance()->BattleMode() == MultiplayerType::InstanceRank) {
    if (IsOwner()) UserData->ProgressStatus.Set(NetUserProgress::LoadingAllReady);
    auto store = Store();
    SyncEnterInstanceRankClientRpc(store->InstEnterId(), store->LevelDif(), store->LevelRank);
  }
  if (IsOwner() || !IsInTrial()) return;
  // The role record must have been unpacked by now, since mOtherRoleInfoRes is dereferenced below.
  const NetworkUserData& user = *UserData;
  Store()->CreateHelpPlayer(user.RoleId, user.JobId, user.UserName, user.UserLevel, user.UserTopLevel,
                            FashionInfoManager::GetLoadFashionInfo(*user.mOtherRoleInfoRes, user.RoleId, user.JobId));
}

void NetworkUserServer::TakeRoomSeatClientRpc() {
  if (SentToAll<&Self::TakeRoomSeatClientRpc>()) return;
  UserClient->TakeRoomSeat();
}

// ---- Duels

// Refuses everybody but the host, who alone starts a game or sends members away.
bool NetworkUserServer::IsOfHost() const {
  // Goes by who owns this object, not by which machine runs the code: the server halves run on the
  // host for every member's call, so IsHost would let everybody through.
  if (OwnerClientId() == RelayManager::kHost) return true;
  Refuse("what only the host may do");
  return false;
}

void NetworkUserServer::StartPVPGameServerRpc() {
  // The order matters here and in the other start calls: the sender leaves at SentToHost, and the
  // owner is checked where the call is carried out.
  if (SentToHost<&Self::StartPVPGameServerRpc>() || !IsOfHost()) return;
  MultiplayManager::Instance()->ChangeRoomStateToFighting();
  StartPVPGameClientRpc();
}
void NetworkUserServer::StartPVPGameClientRpc() {
  if (SentToAll<&Self::StartPVPGameClientRpc>()) return;
  OnceMore::Instance()->Remember();
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVP, 0.01f);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_CloseScreen, 2);
}

// ---- Ranked instances

void NetworkUserServer::SyncStartInstanceRankServerRpc(int32 instanceId, int32 diff, int32 rank) {
  if (SentToHost<&Self::SyncStartInstanceRankServerRpc>(instanceId, diff, rank) || !IsOfHost()) return;
  UserData->SelectLevelId.Set(instanceId);
  UserData->SelectRankId.Set(rank);
  UserData->SelectDiffId.Set(diff);
  // The host counts as a connected client, so 1 means alone and 2 means a host with one guest.
  // Alone, the room isn't marked as fighting; the client half turns it into one that waits for
  // help.
  const bool isAlone = NetManager()->ConnectedClients().size() < 2;
  if (!isAlone) MultiplayManager::Instance()->ChangeRoomStateToFighting();
  SyncStartInstanceRankClientRpc(instanceId, diff, rank);
}

static bool IsFloor(int32 instanceId, int32 diff, int32 rank) {
  return static_cast<bool>(DataManager::Instance()->GetInstRankByIdByDiffByRank(instanceId, diff, rank));
}
// Must run before SendInstanceEnter, which takes no arguments and so can't be told the floor
// directly. SyncUserInfoComplete later reads LevelRank from the store for newcomers.
static void GoToRankedLevel(int32 instanceId, int32 diff, int32 rank) {
  auto store = Store();
  store->SetInstanceRankLevelId(instanceId);
  store->SetInstEnterId(instanceId, diff);
  store->LevelRank = rank;
}

void NetworkUserServer::SyncStartInstanceRankClientRpc(int32 instanceId, int32 diff, int32 rank) {
  if (SentToAll<&Self::SyncStartInstanceRankClientRpc>(instanceId, diff, rank)) return;
  // Tested before any screen is closed or the store is written, so a refused floor changes nothing
  // on this client.
  if (!IsFloor(instanceId, diff, rank)) return Refuse("to go to a floor that isn't there");
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_CloseScreen, 0);
  MultiplayManager::Instance()->ClosePlayModeScreen();
  GoToRankedLevel(instanceId, diff, rank);
  auto portal = GameNetPortal::Instance();
  // The room's property is put aside in the store before StopConnection ends the room. The request
  // to enter the instance follows in either case, alone or not.
  if (portal->ConnectPlayerDic.size() == 1) {  // he fights alone, and can call for help in the room that he had
    auto store = Store();
    store->AutoCallHelp = true;
    store->roomeProperty = Room();
    store->roomeProperty->InstanceRankType = static_cast<int32>(InstanceRankType::isWaitJoin);
    portal->StopConnection(false);
  }
  CClientSendMessage::SendInstanceEnter();
}

// The name shown is that of this object's owner, so the tip names the host only if the call is
// made on his own object.
void NetworkUserServer::HostLacksSealClientRpc() {
  if (!SentToAll<&Self::HostLacksSealClientRpc>() && !IsHost())
    Tip("uiHostLacksSeal", {CommonUtil::Typed(UserData->UserName)});
}

// The host fights already. Who has just come joins him, to help or to disturb.
void NetworkUserServer::SyncEnterInstanceRankClientRpc(int32 instanceId, int32 diff, int32 rank) {
  if (SentToAll<&Self::SyncEnterInstanceRankClientRpc>(instanceId, diff, rank)) return;
  // The call reaches everybody, but those who are out of the city already, the fighting host among
  // them, have nothing to join.
  if (!IsInCity()) return;
  // Comes before the floor is tested, so that the waiting sign goes away even when the call is
  // refused.
  UINetWaitting::RemoveByTag("InstanceRankJoin");
  if (!IsFloor(instanceId, diff, rank)) return Refuse("to go to a floor that isn't there");
  // Builds the answer as a callback, because the dialog may be answered much later. The numbers
  // are captured by value and the object through a Handle, which tests false once the member is
  // gone; then only a tip is shown.
  auto join = [=, self = Handle(this)](bool isIntrusion) {
    return Action<>([=] {
      if (!self) return Tip("PushTipTheRoomFightIsFinish");  // in the meantime
      self->SetUsdataIsHelp(instanceId, diff, rank, isIntrusion);
    });
  };
  // Help and isPhotobomb are settled already and the callback runs at once, hence the second pair
  // of brackets. Only isWaitJoin asks the player.
  switch (static_cast<InstanceRankType>(Room()->InstanceRankType)) {
    case InstanceRankType::Help: return join(false)();
    case InstanceRankType::isPhotobomb: return join(true)();
    case InstanceRankType::isWaitJoin:
      return sPopDialog::Ask({.strTitle = GetUIText("uiOvertimeTitle"),
                              .strInfo = GetUIText("UIPopTips_HelpOrFight"),
                              .createStyle = PopDlgStyle::PS_YESNO,
                              .callBackYes = join(false),
                              .callBackNo = join(true),
                              .args = {GetUIText("UIBtnHelp"), GetUIText("UIBtnLuanru"), GetUIText("commonCancel")},
                              .callBackNeither = {this, [] {
                                                    GameNetPortal::Instance()->StopConnection(false);
                                                    MultiplayManager::Instance()->OpenLastUI();  // the list of rooms
                                                  }}});
    case InstanceRankType::None: return;
  }
}

// The choice is recorded three times: in IsContaminate for everybody, in this client's room
// property, and at the host through the Rpc. With isIntrusion true these are true, isPhotobomb and
// isPhotobomb. The floor is stored before the request to enter is sent.
void NetworkUserServer::SetUsdataIsHelp(int32 instanceId, int32 diff, int32 rank, bool isIntrusion) {
  UserData->IsContaminate.Set(isIntrusion);
  const auto type = static_cast<int32>(isIntrusion ? InstanceRankType::isPhotobomb : InstanceRankType::Help);
  Room()->InstanceRankType = type;
  SyncInstanceRankTypeServerRpc(type);
  GoToRankedLevel(instanceId, diff, rank);
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIRank);
  CClientSendMessage::SendInstanceEnter();
  AppGlobal::IsInstanceRankHelper = true;
}

void NetworkUserServer::SyncInstanceRankTypeServerRpc(int32 type) {
  if (SentToHost<&Self::SyncInstanceRankTypeServerRpc>(type)) return;
  const bool isHelp = type == static_cast<int32>(InstanceRankType::Help);
  const bool isIntrusion = type == static_cast<int32>(InstanceRankType::isPhotobomb);
  // The exchange must stay last, so that a call refused for another reason doesn't use up the
  // member's one entry. A first valid Help finds false, sets true and passes; a second finds true
  // and is refused.
  if (!AppGlobal::IsWaitHelp || (!isHelp && !isIntrusion) || std::exchange(hasJoinedFight_, true))
    return Refuse("to come into a fight that isn't open to him");
  Tip(isHelp ? "UITips_InstanceRankHelp" : "UITips_InstanceRankLuanru", {CommonUtil::Typed(UserData->UserName)});
  Room()->InstanceRankType = type;
  addInstanceRankNewPlayerMessage(*UserData, type);
}

void NetworkUserServer::addInstanceRankNewPlayerMessage(const NetworkUserData& user, int32 type) {
  auto store = Store();
  auto line = MakeShared<ChatMessage>();
  // The ids are easily confused: UID is the role's id, while RoleId holds the job and therefore
  // goes into fromJob.
  line->fromRoleId = user.UID;
  line->fromName = user.UserName;
  line->fromJob = user.RoleId;
  line->fromSkillType = user.JobId;
  line->fromLevel = user.UserLevel;
  line->fromTopLevel = user.UserTopLevel;
  line->fromCamp = user.Camp;
  line->toRoleId = store->roleId;
  line->toName = store->RoleBaseInfo->name();
  line->isRankHelp = type == static_cast<int32>(InstanceRankType::Help);
  line->crTime = ProxyUser::Instance()->ServerTime();
  line->sendTime = TimeUtil::GetDateString();
  line->ifShowSendTime = true;
  store->AddNewMultiplaySystemMessage(line);
}

// ---- Team battles

void NetworkUserServer::SyncStartTeamBattleServerRpc(int32 instanceId, int32 mNestId) {
  if (SentToHost<&Self::SyncStartTeamBattleServerRpc>(instanceId, mNestId) || !IsOfHost()) return;
  SyncStartTeamBattleClientRpc(instanceId, mNestId);
}
void NetworkUserServer::SyncStartTeamBattleClientRpc(int32 instanceId, int32 mNestId) {
  if (SentToAll<&Self::SyncStartTeamBattleClientRpc>(instanceId, mNestId)) return;
  OnceMore::Instance()->Remember();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_CloseScreen, 0);
  MultiplayManager::Instance()->ClosePlayModeScreen();
  if (AppGlobal::isJustCliect()) Store()->SetClientTeamBattleType(instanceId, mNestId);
  CClientSendMessage::SendTeamBattleInstanceEnterReq(instanceId, mNestId);
  MultiplayManager::Instance()->IsStartBattle = true;
}

// ---- The mode's manager, once all have the scene

void NetworkUserServer::SendLoadSceneDoneServerRpc() {
  if (SentToHost<&Self::SendLoadSceneDoneServerRpc>()) return;
  // LoadNetworkModeManager is only handed over here, and MemberReaches decides when it is called.
  // It is static, so it doesn't depend on the object of the member who reported last.
  GameNetPortal::Instance()->m_ServerPortal->MemberReaches(OwnerClientId(), NetUserProgress::LoadSceneComplete,
                                                           On<&Self::LoadNetworkModeManager>());
}

// A fight that is on already becomes everybody's, unless it has been won while they loaded.
static void OpenRunningBattle() {
  // The level has been left in the meantime, so there is no fight to share and the connection is
  // closed.
  if (!BattleSceneManager::Instance()->IsInLevel()) return GameNetPortal::Instance()->StopConnection(false);
  AppGlobal::IsPlayerLoading = true;
  // The exchange clears the flag and tells whether it was still set. If the loading has ended
  // before the timer fires, no state change is announced; otherwise the wait is broken off once.
  auto giveUpWaiting = [] {
    if (std::exchange(AppGlobal::IsPlayerLoading, false))
      MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BattleStateChange, 0);
  };
  TimerBehaviour::After(10, giveUpWaiting, true, "InstanceRankWaitOtherLoading");
  BattleLogicManager::Instance()->BattleEntityAddNetObject();
  MultiplayManager::Instance()->ChangeRoomStateTo(TeamRoomStatus::Ending);
}

// The host becomes the owner of what is spawned, whichever member's report led to it.
static void SpawnForAll(const std::string& name) {
  auto made = GameNetPortal::Instance()->NetManager()->Make(name);
  made->Get<RelayObject>()->Spawn(RelayManager::kHost);
}

// Runs on the host, where sendPlayerInfo writes the local user's record into roleInfo; on a guest
// it would only read the old one again.
void NetworkUserServer::LoadNetworkModeManager() {
  // Who has waited for help may have changed his style or gear meanwhile.
  GameNetPortal::Instance()->LocalUser()->Get<NetworkUserClient>()->sendPlayerInfo();
  switch (MultiplayManager::Instance()->BattleMode()) {
    case MultiplayerType::PVP: return SpawnForAll("NetworkSoloMgrServer");
    case MultiplayerType::TeamBattle: return SpawnForAll("NetworkTeamBattleServer");
    case MultiplayerType::InstanceRank:
      // With IsWaitHelp set the fight began before the others came, so it is opened to them and no
      // new manager is spawned.
      return AppGlobal::IsWaitHelp ? OpenRunningBattle() : SpawnForAll("NetworkInstanceRankServer");
    default: return;  // a trial has had its since the lobby
  }
}

// ---- Trials

void NetworkUserServer::StartTTOBGameServerRpc() {
  if (SentToHost<&Self::StartTTOBGameServerRpc>() || !IsOfHost()) return;
  MultiplayManager::Instance()->ChangeRoomStateToFighting();
  // There is no client half for this start: the spawned manager is what reaches the clients.
  // LoadNetworkModeManager therefore has no case for trials.
  SpawnForAll("NetworkTTOBMgrServer");
}

// Any member may report this, so IsOfHost isn't asked; the host just passes the value on.
void NetworkUserServer::SetTTOBLoadCompleteServerRpc(bool v) {
  if (!SentToHost<&Self::SetTTOBLoadCompleteServerRpc>(v)) SetTTOBLoadCompleteClientRpc(v);
}
void NetworkUserServer::SetTTOBLoadCompleteClientRpc(bool v) {
  if (!SentToAll<&Self::SetTTOBLoadCompleteClientRpc>(v)) Store()->ttobOtherPlayerLoadComplete = v;
}

void NetworkUserServer::SetOtherPlayerStateServerRpc(TTOBOtherPlayerState state) {
  if (SentToHost<&Self::SetOtherPlayerStateServerRpc>(state)) return;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_otherPlayerStateSwitch, 0, state);
  SetOtherPlayerStateClientRpc(state);
}
void NetworkUserServer::SetOtherPlayerStateClientRpc(TTOBOtherPlayerState state) {
  // One value stands for the room, not one for each member: a later report overwrites the earlier
  // one, whoever sent it.
  if (!SentToAll<&Self::SetOtherPlayerStateClientRpc>(state)) TTOBManager::Instance()->otherPlayerState = state;
}

void NetworkUserServer::TTOBOutRoomServerRpc() {
  // Whether the host is the one who leaves is worked out from the object's owner when the call is
  // carried out, and isn't taken from the sender.
  if (!SentToHost<&Self::TTOBOutRoomServerRpc>()) TTOBOutRoomClientRpc(OwnerClientId() == RelayManager::kHost);
}
void NetworkUserServer::TTOBOutRoomClientRpc(bool isServer) {
  if (SentToAll<&Self::TTOBOutRoomClientRpc>(isServer)) return;
  if (isServer && !IsHost()) Tip("PushTipDisbandTeam");
  auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>();
  // The condition is the whole of isServer || !IsHost(). If the host leaves, every open lobby runs
  // OutRoom. If a guest leaves, guests run OutRoom and the host's lobby runs RemoveRoomer.
  if (lobby) isServer || !IsHost() ? lobby->OutRoom() : lobby->RemoveRoomer();
}

void NetworkUserServer::RemoveRoomerServerRpc(uint64 ClientId) {
  if (!SentToHost<&Self::RemoveRoomerServerRpc>(ClientId) && IsOfHost()) RemoveRoomerClientRpc(ClientId);
}
void NetworkUserServer::RemoveRoomerClientRpc(uint64 ClientId) {
  // The call goes to everybody, and each client compares the id with its own: for ClientId 4,
  // member 4 goes on and member 7 stops here.
  if (SentToAll<&Self::RemoveRoomerClientRpc>(ClientId) || ClientId != NetManager()->LocalClientId()) return;
  Tip("PushTipBeKickOutOfTheRoom");
  GameNetPortal::Instance()->StopConnection(false);
  if (!IsInTrial()) return;
  if (auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>()) lobby->OutRoom();
}

// ---- Chat: the host keeps what is said

void NetworkUserServer::SendChatMessageServerRpc(const std::string& message) {
  constexpr size_t kLongest = 500, kMostLines = 200;  // who comes later gets them in one message
  if (SentToHost<&Self::SendChatMessageServerRpc>(message)) return;
  // Measured at the host, so the limit holds whatever the sender's screen allows. A line of
  // exactly 500 units passes, one of 501 is refused.
  if (Units(message) > kLongest) return Refuse("so long a line");
  const NetworkUserData& from = *UserData;
  auto host = GameNetPortal::Host();
  if (!host) return;
  // A full list is emptied as a whole, not shortened by its oldest line. The 200th line still
  // fits; the next one clears the list and stands there alone.
  if (host->ChatMessage.Entries().size() >= kMostLines) host->ChatMessage.Clear();
  // Name, level and the rest come from the host's own data about this member. The sender supplies
  // nothing but the text.
  host->ChatMessage.Add({OwnerClientId(), from.UID, from.UserName, from.RoleId, from.JobId, from.UserLevel,
                         from.UserTopLevel, from.Camp, message});
}

// ---- The connection

void NetworkUserServer::ConnectResultClientRpc(ConnectStatus status) {
  // Sent to all, but only the client that owns this object hands the status to its portal; for the
  // others it says nothing about their own connection.
  if (!SentToAll<&Self::ConnectResultClientRpc>(status) && IsOwner())
    GameNetPortal::Instance()->m_ClientPortal->OnConnectFinished(status);
}
// The reason travels over the connection that is about to end, so it has to be sent before that is
// closed.
void NetworkUserServer::SetDisconnectReasonClientRpc(ConnectStatus status) {
  if (!SentToAll<&Self::SetDisconnectReasonClientRpc>(status) && IsOwner())
    GameNetPortal::Instance()->m_ClientPortal->OnDisconnectReasonReceived(status);
}
