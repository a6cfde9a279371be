/*
 * Ties a panel that shows a room's members to the room's connection: while it is shown, arrivals
 * and departures reach it as messages, and hiding it stops the connection. Derived panels fill
 * their seats in InitRoom and keep them current in AddRoomer and RemoveRoomer. The invite buttons
 * open the screen's invite panel or post the room to the world chat.
 */
#include "features/rooms/hall/BaseRoomInfoPanel.h"

#include "core/ExUIEvent.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "net/records/Chat.h"
#include "net/send/Social.h"
#include "ui/UINetWaitting.h"

using Bus = MessageDispatcher<UIMsg>;

void BaseRoomInfoPanel::Fields(FieldList& f) {
  f("btnSingleInvite", btnSingleInvite, Optional)("btnMultiInvite", btnMultiInvite, Optional);
}

void BaseRoomInfoPanel::Show() {
  BaseRoomPanel::Show();
  // Listening begins before InitRoom fills the seats. Each listener added here needs its
  // counterpart in Hide.
  Bus::AddListener(UIMsg::Room_AddRoomer, On<&BaseRoomInfoPanel::AddRoomer>(this));
  Bus::AddListener(UIMsg::Room_RemoveRoomer, On<&BaseRoomInfoPanel::RemoveRoomer>(this));
  InitRoom();
  UINetWaitting::RemoveByTag(RoomScreen::ROOM_NET_WAITING_TAG);
}
void BaseRoomInfoPanel::Hide() {
  BaseRoomPanel::Hide();
  // This also happens when BaseRoomPanel::Open hides the panel to put another in its place.
  GameNetPortal::Instance()->StopConnection(true);
  Bus::RemoveListener(UIMsg::Room_AddRoomer, On<&BaseRoomInfoPanel::AddRoomer>(this));
  Bus::RemoveListener(UIMsg::Room_RemoveRoomer, On<&BaseRoomInfoPanel::RemoveRoomer>(this));
  screen->HideInvitePanel();
}

void BaseRoomInfoPanel::BindUIListener() {
  BindClick(btnSingleInvite, On<&BaseRoomInfoPanel::OnClickSingleInvite>(this));
  BindClick(btnMultiInvite, On<&BaseRoomInfoPanel::OnClickMultiInvite>(this));
}
void BaseRoomInfoPanel::OnClickSingleInvite(Handle<SceneObject>) { screen->ShowInvitePanel(); }
void BaseRoomInfoPanel::OnClickMultiInvite(Handle<SceneObject>) {
  Tip("uiSendMoreInviteTips");
  auto portal = GameNetPortal::Instance();
  // Name, password and mode number, split by semicolons: "Camp" without a password in mode 4 gives
  // "Camp;;4".
  CClientSendMessage::SendChatWorldMsgSendReq(
      portal->RoomName + ";" + portal->RoomPassword + ";" + std::to_string(static_cast<int32>(roomProperty->Type())),
      kInvitation);
}

Handle<RoomerInfo> BaseRoomInfoPanel::UpdateRoomerInfo(Handle<SceneObject> roomer, Handle<NetworkUserData> userData,
                                                       Handle<RoomerInfo> info) {
  // A caller that keeps the returned widget and passes it next time spares this lookup.
  if (!info) info = roomer->Get<RoomerInfo>();
  info->Init(userData);
  return info;
}
void BaseRoomInfoPanel::UpdateRoomerInfo(Handle<RoomerInfo> info, Handle<NetworkUserData> userData) {
  if (info) info->Init(userData);
}
