/*
 * Reacts on every client to one member of the relay room. Spawning registers the member in
 * ConnectPlayerDic, subscribes to its shared values and reads its role record; the client's own
 * member then goes on to the trial and the robots. Each readable record is unpacked into
 * NetworkUserData, and from there the known members are copied into the store. The seat is taken
 * later, when NetworkUserServer calls TakeRoomSeat. The small handlers pass changes on to the UI.
 */
#include "features/session/NetworkUserClient.h"

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "engine/scene/Device.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "net/Decode.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

using Proto::CS::OtherRoleInfoRes;

static void Tell(UIMsg event, Boxed data = {}) { MessageDispatcher<UIMsg>::SendMessage(event, 0, std::move(data)); }

void NetworkUserClient::Awake() {
  UserData = Get<NetworkUserData>();
  UserServer = Get<NetworkUserServer>();
}

// ---- A member has come

void NetworkUserClient::OnNetworkSpawn() {
  isSelf_ = IsOwner();
  isHostHere_ = IsHost();
  object->name = "Client_" + std::to_string(OwnerClientId());
  GameNetPortal::Instance()->ConnectPlayerDic[OwnerClientId()] = UserData;
  if (isSelf_) AppGlobal::connectNetSuccess = GameNetPortal::isException = true;
  // Both flags are needed: guests' objects spawn on the host's machine too, and without isSelf_
  // each of them would be given a key.
  if (isSelf_ && isHostHere_) UserData->VoiceKey.Set(Device::NewId());
  // Must come before sendPlayerInfo, which for the host only sets roleInfo and leaves the
  // unpacking to the listener added here.
  ListenNetVariable();
  sendPlayerInfo();
  if (!isSelf_) return;
  EnterTrial();
  GetAIPlayersInfo(false);  // they were here before him
}

void NetworkUserClient::ListenNetVariable() {
  UserData->SelectLevelId.OnChanged.Add(On<&NetworkUserClient::OnSelectLevelChanged>(this));
  UserData->roleInfo.OnChanged.Add(On<&NetworkUserClient::OnRoleInfoChanged>(this));
  UserData->IsReady.OnChanged.Add(On<&NetworkUserClient::OnReadyChanged>(this));
  UserData->DisconnectType.OnChanged.Add(On<&NetworkUserClient::OnDisconnectTypeChanged>(this));
  UserData->ChatMessage.OnChanged.Add(On<&NetworkUserClient::OnChatMessageUpdateChanged>(this));
  UserData->AIRoleInfoList.OnChanged.Add(  // the host empties and fills it to send one away
      Action<>(this, [this] {
        // Put off with a delay of zero, so that the list isn't read between being emptied and
        // being filled again.
        Invoke({this, [this] { GetAIPlayersInfo(true); }}, 0);
      }));
}

// The others learn who the host is. Who his guests are, he has from the server.
void NetworkUserClient::sendPlayerInfo() {
  // Only the host's own object publishes a record. The others call the handler by hand, so that a
  // value that was there before the subscription is read as well.
  if (isSelf_ && isHostHere_)
    UserData->roleInfo.Set(RoleInfoScreen::GetMyRoleInfoRes()->SerializeAsString());
  else
    OnRoleInfoChanged();
}

void NetworkUserClient::EnterTrial() {
  auto store = Store();
  const bool isInTrial = DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active;
  // Two cases go on: ttobLobbyIn is set, or a guest's current instance is of type IT_Active. A
  // host without ttobLobbyIn stops here.
  if (!store->ttobLobbyIn && (isHostHere_ || !isInTrial)) return;
  if (auto room = MultiplayManager::Instance()->RoomProperty) store->TTOBDiff = room->Difficulty;
  if (store->ttobLobbyIn) {
    UINetWaitting::RemoveByTag("RoomNetWaiting");
    TTOBManager::Instance()->TheTrialOfBraveEnter();
    Tell(UIMsg::Room_CloseScreen);
    UserServer->SetOtherPlayerStateServerRpc(TTOBOtherPlayerState::loadingScene);
  } else {
    UserServer->SetOtherPlayerStateServerRpc(TTOBOtherPlayerState::wait);
    if (auto lobby = GameUIRoots::Get<TheTrialOfBraveScreen>()) lobby->ClientInroomAtTTOB();
  }
}

// Returns false before it touches UserData, so an unreadable record leaves the previous fields
// standing. The name is cut before the record is stored, which gives UserName and
// mOtherRoleInfoRes the same short name.
bool NetworkUserClient::OtherRoleInfoInit(const std::string& bytes) {
  auto record = Decode<OtherRoleInfoRes>(bytes);
  if (!record || !record->has_roleinfo()) return false;
  constexpr size_t kLongestName = 30;
  auto& role = *record->mutable_roleinfo();
  role.set_name(FirstUnits(role.name(), kLongestName));
  NetworkUserData& user = *UserData;
  user.mOtherRoleInfoRes = record;
  user.Camp = role.camp();
  user.RoleId = role.role_job();
  user.UserName = role.name();
  user.UserLevel = role.level();
  user.UserTopLevel = role.top_level();
  user.JobId = role.skill_type();
  user.UID = role.id();
  user.FightForce = role.combat_power();
  user.DifficultyMode = role.difficulty_mode();
  return true;
}

void NetworkUserClient::OnRoleInfoChanged() {
  if (!OtherRoleInfoInit(UserData->roleInfo))
    return Console::Error("Who member " + std::to_string(OwnerClientId()) + " is can't be read");
  ReqPlayerInfoClient();
  // IsReady is written with the owner's right, so each client resets only its own. A new record
  // thus takes back a readiness given earlier.
  if (isSelf_) UserData->IsReady.Set(false);
}

// Goes over all members, not just the changed one. Repeated calls do no harm: the record is
// overwritten by UID, and Has keeps a UID from entering homeAllPlayer twice.
void NetworkUserClient::ReqPlayerInfoClient() {
  auto store = Store();
  for (auto& [client, member] : GameNetPortal::Instance()->ConnectPlayerDic) {
    if (!member || !member->mOtherRoleInfoRes) continue;  // is still to come
    store->OtherRoleInfoResDic[member->UID] = member->mOtherRoleInfoRes;
    auto& known = store->homeAllPlayer;
    if (!Has(known, member->UID)) known.push_back(member->UID);
  }
}

void NetworkUserClient::TakeRoomSeat() {
  auto rooms = MultiplayManager::Instance();
  const char* news = "UITips_EnterRoom";
  if (isSelf_) {
    Tell(UIMsg::Room_ChangePanel);
    rooms->OpenPlayModeScreen();
    if (!isHostHere_) return;  // he knows that he has come in
    news = "UITips_CreateRoom";
  } else {
    Tell(UIMsg::Room_AddRoomer, OwnerClientId());
  }
  // In a room that waits for help the newcomer hasn't chosen a side yet.
  // SyncInstanceRankTypeServerRpc gives the tip once he has.
  const bool isCallForHelp = rooms->SelectMode == MultiplayerType::InstanceRank && rooms->RoomProperty &&
                             rooms->RoomProperty->InstanceRankType == static_cast<int32>(InstanceRankType::isWaitJoin);
  if (!isCallForHelp && !AppGlobal::isPVPMatching) Tip(news, {CommonUtil::Typed(UserData->UserName)});
}

// ---- Inside

void NetworkUserClient::SendChatMessage(const std::string& message) { UserServer->SendChatMessageServerRpc(message); }

void NetworkUserClient::OnReadyChanged() { MultiplayManager::Instance()->UpdatePlayerReadlyState(OwnerClientId()); }
void NetworkUserClient::OnSelectLevelChanged() { Tell(UIMsg::Room_SelectLevel, UserData->SelectLevelId.Value()); }
void NetworkUserClient::OnChatMessageUpdateChanged() { Tell(UIMsg::Chat_RoomMsgTrap); }

// The host gives up a team battle: everybody leaves with him.
void NetworkUserClient::OnDisconnectTypeChanged() {
  if (UserData->DisconnectType != Leaving::HostGaveUp || OwnerClientId() != RelayManager::kHost) return;
  // Only a reason that is still Dropped is replaced, so one that was set earlier, such as
  // SentAway, survives. It also keeps the host from setting his own value again.
  if (auto self = GameNetPortal::Instance()->LocalUser(); self && self->DisconnectType == Leaving::Dropped)
    self->DisconnectType.Set(Leaving::HostGaveUp);
}

void NetworkUserClient::GetAIPlayersInfo(bool tellsNew) {
  auto host = GameNetPortal::Host();
  if (isHostHere_ || !host) return;
  // An overlong list is ignored as a whole, and the robots known so far stay.
  if (host->AIRoleInfoList.Entries().size() > RelayRoom::kMostPlayers) return;
  auto rooms = MultiplayManager::Instance();
  const auto before = std::exchange(rooms->AIRoleInfoList, {});
  for (auto& bytes : host->AIRoleInfoList.Entries()) {
    auto robot = Decode<OtherRoleInfoRes>(bytes);
    if (!robot) continue;
    auto isHe = [&](auto& other) { return other->roleinfo().id() == robot->roleinfo().id(); };
    const bool isNew = tellsNew && std::ranges::none_of(before, isHe);
    // With tellsNew, robot 7 known before and a list of 7 and 9, 7 is just put back and 9 goes
    // through SetAIRoleInfo. Without tellsNew both are just put back.
    isNew ? rooms->SetAIRoleInfo(robot) : rooms->AIRoleInfoList.push_back(robot);
  }
  Tell(UIMsg::Room_AddRoomer);
}
