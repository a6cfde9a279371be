/*
 * Watches the link of a client to its host and takes the player out of the room when it ends.
 * Update measures how long a loading screen has lasted and gives up on a host who stays silent;
 * OnDisconnectOrTimeout then does the leaving, whatever ended the link. DisconnectReason carries a
 * cause from the moment it is known to that handler, which tells the player and clears it.
 */
#include "features/rooms/ClientGameNetPortal.h"

#include "app/AppGlobal.h"
#include "app/loading/LoadingPanel.h"
#include "audio/RelayVoiceNetwork.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/Time.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/PvpMainScreen.h"
#include "net/NetProcessLayer.h"
#include "net/relay/RelayManager.h"
#include "net/send/Common.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void ClientGameNetPortal::Awake() {
  m_Portal = Get<GameNetPortal>();
  Get<RelayManager>()->OnClientDisconnected.Add(On<&ClientGameNetPortal::OnDisconnectOrTimeout>(this));
}

void ClientGameNetPortal::OnNetworkReady() {
  // Whoever isn't a client has no host to wait for, so the component switches itself off.
  if (!m_Portal->NetManager()->IsClient()) SetEnabled(false);
}
void ClientGameNetPortal::OnUserDisconnectRequest() {
  // Noted before the link ends, so that OnDisconnectOrTimeout finds it.
  if (m_Portal->NetManager()->IsClient()) DisconnectReason.SetDisconnectReason(ConnectStatus::UserRequestedDisconnect);
}
void ClientGameNetPortal::OnConnectFinished(ConnectStatus status) {
  Console::Info("The room is made: " + std::to_string(static_cast<int32>(status)));
}

// Whoever waits for a host who begins a fight and doesn't go on with it leaves him.
void ClientGameNetPortal::Update() {
  // s: the host may wait for others, a minute for each step
  const double patience = m_Portal->ConnectPlayerDic.size() > 2 ? 180 : 90;
  auto relay = m_Portal->NetManager();
  // Pushes the start forward for as long as there is no loading or this is the host, so that just
  // one unbroken wait counts. With two in the room it may last 90 seconds, with three 180.
  // Unscaled time runs on even if the game is slowed or paused.
  if (!LoadingPanel::IsLoading || !relay->IsClient() || relay->IsHost()) loadsSince_ = Time::unscaledTime;
  if (Time::unscaledTime >= loadsSince_ + patience) LeaveSilentHost();
}
void ClientGameNetPortal::LeaveSilentHost() {
  if (m_Portal->NetManager()->IsClient()) m_Portal->NetManager()->OnLost();
}

void ClientGameNetPortal::OnDisconnectOrTimeout(uint64 clientId) {
  auto relay = m_Portal->NetManager();
  Console::Info("Client " + std::to_string(clientId) + " has left the room");
  if (clientId == relay->LocalClientId()) {
    AppGlobal::isInPvp = false;
    RelayVoiceNetwork::Instance()->RemoveStateChanged();
  }
  // Still a client: somebody else has left, and this player stays in the room.
  if (relay->IsClient()) return;
  // Taken before the connection is stopped below. An empty list of players means that he was never
  // let in.
  const bool hasBeenInside = !m_Portal->ConnectPlayerDic.empty();
  // A search for a duel goes on after a failed try, so the player gets no message and keeps his
  // screen.
  if (auto duels = GameUIRoots::Get<PvpMainScreen>(); duels && !hasBeenInside && duels->SearchOn()) return;

  // Cleared as it is told, or the next lost connection would show the same tip again.
  if (DisconnectReason.HasTransitionReason()) {
    DisconnectReason.Clear();
    Tip("UITips_DestroyRoom");
  }
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_ReturnLastPanel, 0);
  auto rooms = MultiplayManager::Instance();
  // Someone who was never inside another's room learns why: while the game server still answers,
  // it was the room that didn't take him; otherwise his own connection is at fault.
  if (!hasBeenInside && rooms->RoomProperty && rooms->RoomProperty->CreatorId != GameNetPortal::OwnId())
    Tip(CClientSendMessage::GameLogicProcessLayer()->IsConnected() ? "uiRoomNotLetIn" : "uiRelayConnectDesc_1");
  // Read before the room is left, as the next call may change what is known of it.
  const bool isDuelOver =
      rooms->BattleMode() == MultiplayerType::PVP && rooms->CheckRoomIsInStatus(TeamRoomStatus::Finish);
  rooms->PassiviteDisconnectExitRoom();
  m_Portal->StopConnection(!isDuelOver);  // then nobody misses it
}
