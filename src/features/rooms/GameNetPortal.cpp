/*
 * Opens, watches and closes the relay connection by which this client hosts a room, joins one or
 * looks through the lobby. Each start runs Prepare, which ends the old connection and sets
 * address, version and identity; the relay then reports back, and OnNetworkReady carries on.
 * Hosting, joining and looking for an invitation are covered by a wait of kConnectTime, whose end
 * leads to a tip and, if nothing runs any more, to the way out. StopConnection resets what the
 * ways in share: the members, the current room, its name and password, and the flags.
 */
#include "features/rooms/GameNetPortal.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/RelayVoiceNetwork.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/ClientGameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RelayTemplates.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/versus/PvpMainScreen.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

// The waits here share one tag, so StopConnection can end whichever is on without knowing who
// began it.
static const std::string kWait = "RoomNetWaiting";

std::string GameNetPortal::OwnId() { return std::to_string(Store()->roleId); }
std::string GameNetPortal::Version() {
  // Both parts count: the same app version with another room build gives another string.
  return PlatformInteraction::Instance()->ShortUIVersionName() + " " + std::to_string(RoomBuild());
}

void GameNetPortal::Awake() {
  MonoSingleton::Awake();
  // The connection has to outlive the change from the city into a battle scene. The relay and both
  // portals sit on the same object and are kept with it.
  Scenes::KeepAcrossLoads(object);
  m_NetworkManager = object->GetOrAdd<RelayManager>();
  m_ClientPortal = object->GetOrAdd<ClientGameNetPortal>();
  m_ServerPortal = object->GetOrAdd<ServerGameNetPortal>();
  m_NetworkManager->memberTemplate = "NetworkUser";
  AddRelayTemplates(m_NetworkManager);
  m_NetworkManager->OnServerStarted.Add(On<&GameNetPortal::OnNetworkReady>(this));
  m_NetworkManager->onBuild = [](uint64 build) {
    // A different build is only announced here; the connection isn't ended by it.
    if (build != RoomBuild()) Tip("uiRoomOtherBuild");
  };
  m_NetworkManager->OnClientConnected.Add(On<&GameNetPortal::ClientNetworkReadyWrapper>(this));
}

uint64 GameNetPortal::LocalClientId() const { return m_NetworkManager->LocalClientId(); }
Handle<NetworkUserData> GameNetPortal::LocalUser() const { return ConnectPlayerDic.Or(LocalClientId()); }
Handle<NetworkUserData> GameNetPortal::Host() {
  // Without a portal there is no host either, so callers get null instead of a crash.
  auto portal = Instance();
  return portal ? portal->ConnectPlayerDic.Or(RelayManager::kHost) : nullptr;
}

// ---- Ways in

// What still runs ends here, and takes its own room along, not the one to come.
void GameNetPortal::Prepare() {
  auto rooms = MultiplayManager::Instance();
  // Held across Stop, which can clear the current room on its way out; the caller may have set the
  // new one already.
  const auto room = rooms->RoomProperty;
  // Has to come before Stop: the old connection ends on purpose and mustn't be taken for a lost
  // one.
  isException = false;
  m_NetworkManager->Stop();
  rooms->RoomProperty = room;
  ConnectPlayerDic.clear();
  AppGlobal::IsWaitHelp = false;
  m_NetworkManager->address = ProxyUser::Instance()->Relay.server;
  m_NetworkManager->version = Version();
  m_NetworkManager->nickname = OwnId();
  m_NetworkManager->token = ProxyUser::Instance()->Token;
}

void GameNetPortal::StartHostRelayTransport(const CustomRoomProperty& room) {
  StartRelayConnectNetWaitting(kConnectTime);
  Prepare();
  // Set after Prepare, which clears isException. From here on, an end of the connection counts as
  // unwanted.
  AppGlobal::isInPvp = isException = true;
  m_NetworkManager->StartHost(room.RoomName, room.MaxRoomNum, room.ToDictionary());
}

void GameNetPortal::StartClient(const std::string& roomName, const std::string& password, bool inBattle) {
  StartRelayConnectNetWaitting(kConnectTime);
  Prepare();
  AppGlobal::isInPvp = inBattle;
  isException = true;
  m_NetworkManager->StartClient(roomName, password);
}
void GameNetPortal::StartClientRelayTransport(const CustomRoomProperty& room, bool inBattle) {
  StartClient(room.RoomName, room.RoomPasswordLock, inBattle);
}
void GameNetPortal::StartClientRelayTransport(const std::string& nickName, const std::string& roomName, bool inBattle) {
  Console::Info("Joins the room " + roomName + " as " + nickName);
  // RoomPassword must belong to this room already, by SetRoomNameAndPassword, since nothing here
  // asks for it. It serves for the entry and for the record below.
  StartClient(roomName, RoomPassword, inBattle);
  // This replaces the current room by a record that knows just name, password and two seats.
  // Whoever wants to set more, as JoinAsWaiting does, must do so after this call.
  MultiplayManager::Instance()->InitCurRoomProperty(MakeShared<CustomRoomProperty>(
      CustomRoomProperty{.RoomName = roomName, .RoomPasswordLock = RoomPassword, .MaxRoomNum = 2}));
}

void GameNetPortal::StartLobbyRelayTransport(const std::string&, Action<const Map<std::string, RelayRoom>&> callback) {
  Prepare();
  m_NetworkManager->StartLobby(std::move(callback));
}

void GameNetPortal::LookForInvitation(Action<const Map<std::string, RelayRoom>&> callback) {
  auto giveUp = [this](int32) {
    Tip("uiRelayConnectDesc_1");
    StopConnection(true);
  };
  // Without a result after 10 s the lobby is left again. StopConnection takes the wait away, so a
  // search that has ended that way doesn't come back with the tip.
  UINetWaitting::WaitForSeconds(kWait, kConnectTime, Action<int32>(this, giveUp), true);
  StartLobbyRelayTransport(OwnId(), std::move(callback));
}

void GameNetPortal::TryPassword(Shared<CustomRoomProperty> room, Handle<InputField> field, Action<> fits) {
  ScreenKeys::WriteIn(field->object);  // a wrong one can be mended
  // The password is captured when the question is sent. If the player types on before the answer,
  // the room still gets the one that was tested.
  auto answered = [=, password = field->Value()](PasswordFit fit) {
    // Anything but Yes leaves the room's record untouched, and fits isn't called.
    if (fit != PasswordFit::Yes) return Tip(fit == PasswordFit::No ? "PushTipInputPWDError" : "uiPasswordTooEarly");
    room->RoomPasswordLock = password;
    fits();
  };
  m_NetworkManager->TryPassword(room->RoomName, field->Value(), answered);
}

void GameNetPortal::StartRelayConnectNetWaitting(float delay) {
  UINetWaitting::WaitForSeconds(kWait, delay, On<&GameNetPortal::ConnectRelayFailed>(this), true);
}

// Nobody can come.
static void GiveUp(GameNetPortal& portal) {
  portal.StopConnection(true);
  // These pages have a search or a room of their own to end. Either may be absent, and the trial
  // is left only if it is in a room.
  if (auto duels = GameUIRoots::Get<PvpMainScreen>()) duels->OnClickQuitMatching();
  if (auto trial = GameUIRoots::Get<TheTrialOfBraveScreen>(); trial && trial->IsInRoom()) trial->OutRoom();
}

// As a host he doesn't hear of a line that breaks before his room is open: nobody could invite him any more.
static Routine EndIfLost(Handle<GameNetPortal> portal) {
  auto relay = portal->NetManager();
  // Waits for one of two ends: the relay has stopped, or the client side is up and the room is
  // open.
  AWAIT(Until([=] { return !relay->IsRunning() || relay->IsClient(); }));
  // If isInPvp is off, StopConnection has run in the meantime and has cleaned up already.
  if (!relay->IsRunning() && AppGlobal::isInPvp) GiveUp(*portal);
}

// A slow way in goes on; one that has been refused is over.
void GameNetPortal::ConnectRelayFailed() {
  UINetWaitting::RemoveByTag(kWait);
  Tip("uiRelayConnectDesc_1");
  // While the relay still runs, the attempt continues without the waiting page, and EndIfLost
  // looks after it. The cast to void gives both branches the same type.
  m_NetworkManager->IsRunning() ? void(StartRoutine(EndIfLost(this))) : GiveUp(*this);
}

void GameNetPortal::SetRelayRoomCustomProperties(const CustomRoomProperty& room) {
  m_NetworkManager->SetProperties(room.ToDictionary());
}

// ---- Inside

void GameNetPortal::ClientNetworkReadyWrapper(uint64 clientId) {
  // Other clients are reported here, too. Without the comparison, each member who comes would
  // start this client's setup again.
  if (clientId == LocalClientId()) OnNetworkReady();
}

void GameNetPortal::OnNetworkReady() {
  OnceMore::Instance()->BeginOther();
  if (MultiplayManager::Instance()->SelectMode == MultiplayerType::TeamBattle)
    RelayVoiceNetwork::Instance()->AddStateChanged();
  // A host has nobody who lets him in, so he notes the success himself, before the client portal
  // goes on below.
  if (m_NetworkManager->IsHost()) m_ClientPortal->OnConnectFinished(ConnectStatus::Success);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_OnConnectFinished_PVP, 0);
  m_ClientPortal->OnNetworkReady();
}

// ---- The way out

void GameNetPortal::StopConnection(bool isLost) {
  Console::Info(std::string("The way into rooms closes") + (isLost ? ", which nobody wanted" : ""));
  // Stored before the relay stops, so that whoever hears of the end finds the right cause.
  isException = isLost;
  AppGlobal::isInPvp = Store()->ttobLobbyIn = false;
  RelayVoiceNetwork::Instance()->RemoveStateChanged();  // the next room may be a duel's
  ConnectPlayerDic.clear();
  MultiplayManager::Instance()->InitCurRoomProperty(nullptr);
  UINetWaitting::RemoveByTag(kWait);
  AppGlobal::SetConnectPlayerCount(0);
  MemberHeroes::KeepOwn();
  m_NetworkManager->Stop();
  RequestDisconnect();
  // Name and password are gone after this. Who goes on into another room must set them after
  // StopConnection, not before.
  SetRoomNameAndPassword("", "", MultiplayerType::None);
}

void GameNetPortal::RequestDisconnect() {
  m_ClientPortal->OnUserDisconnectRequest();
  m_ServerPortal->Clear();
  m_NetworkManager->Stop();
}

void GameNetPortal::SetRoomNameAndPassword(const std::string& roomName, const std::string& password,
                                           MultiplayerType playMode) {
  RoomName = roomName;
  RoomPassword = password;
  RoomPlayMode = static_cast<int32>(playMode);
}
