/*
 * Shows the chat lines kept by the room's host and sends the player's own. Init loads the lines
 * already there, and from then on Chat_RoomMsgTrap brings in the latest one; both ways end in Add,
 * which turns a network line into a chat message. Sending takes a detour: the text goes out for a
 * check of its words, and only a good answer passes it to the local client.
 */
#include "features/rooms/RoomPanel.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_login.pb.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "net/records/Chat.h"
#include "net/send/Rooms.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using UIBus = MessageDispatcher<UIMsg>;

void RoomPanel::Init(Handle<ChatSystemScreen> host) {
  // Leaves before the base class is set up and before any listener is added.
  if (!AppGlobal::isInPvp) return;
  ChatPanel::Init(host);
  UIBus::AddListener(UIMsg::Chat_RoomMsgTrap, On<&RoomPanel::HandleRoomMsgTrap>(this));
  InitLines();
  const std::string name = NameOf(*MultiplayManager::Instance()->RoomProperty);
  SetTxt(lbChannelName, name);
  for (auto& label : btnChannel->GetAllBelow<Label>(true)) label->SetText(name);
  // Null stands for a call without a click: the channel is chosen, but no sound is played.
  OnClickBtnChannel(nullptr);
}
void RoomPanel::OnClose() { UIBus::RemoveListener(UIMsg::Chat_RoomMsgTrap, On<&RoomPanel::HandleRoomMsgTrap>(this)); }

void RoomPanel::OnClickBtnChannel(Handle<SceneObject> go) {
  if (go) SoundManager::PlayUISound(UISoundID::SidebarNormalClick);
  object->GetOrAdd<SelectionMark>()->MoveTo(btnChannel);
  SetSelect(true);
}

// ---- Lines

void RoomPanel::InitLines() {
  // Emptied first, or filling it again would show each line twice.
  messages.Clear();
  if (auto host = GameNetPortal::Host())
    for (auto& line : host->ChatMessage.Entries()) Add(line);
}
void RoomPanel::HandleRoomMsgTrap() {
  auto host = GameNetPortal::Host();
  // Only the last entry is taken, so the message has to come once for each new line.
  if (host && !host->ChatMessage.Entries().empty()) Add(host->ChatMessage.Entries().back());
}
void RoomPanel::Add(const NetworkChatMessage& line) {
  auto message = MakeShared<ChatMessage>();
  message->fromRoleId = line.UID;
  message->fromName = line.name;
  message->fromJob = line.roleId;
  message->fromSkillType = line.skillType;
  message->fromLevel = line.level;
  message->fromTopLevel = line.topLevel;
  message->fromCamp = line.camp;
  message->content = line.chatMessage;
  UpdateNewMessage(message);
}

// ---- Writing

void RoomPanel::OnClickBtnSend(Handle<SceneObject>) {
  const std::string text = inputField->Value();
  if (text.empty()) return Refuse("PushTipCannotEmpty");
  // Runs when the answer comes. The text is captured by value because the input field is empty by
  // then, and the room and user are looked up again because the player may have left meanwhile.
  auto say = [text](bool isFit) {
    if (!isFit) return Refuse("PushTipRoomChatMessageWords");
    if (!AppGlobal::isInPvp) return;
    if (auto user = GameNetPortal::Instance()->LocalUser())
      if (auto client = user->Get<NetworkUserClient>()) client->SendChatMessage(text);
  };
  CClientSendMessage::BadwordsTestReq(text, {this, say});
  inputField->SetValue("");
}
