/*
 * Hosts the server's channels: passes each incoming line to the panel of its channel, open or not,
 * and pins the announcement above the lists. Init settles the announcement first, as it changes
 * the size of the lists, then initialises the panels and opens the world channel. OnClose takes
 * back the listener that Init added.
 */
#include "features/friends/chat/ChatSystemScreen.h"

#include "account/ProxyUser.h"
#include "core/ExUIEvent.h"
#include "cs/cs_chat.pb.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/friends/chat/ChatPanel.h"
#include "net/NetDataMgr.h"
#include "net/records/Chat.h"
#include "net/records/ServerTimeRes.h"
#include "net/records/SystemMessages.h"
#include "ui/SmallWords.h"

void ChatSystemScreen::Fields(FieldList& f) {
  f("chatPanelList", chatPanelList)("SystemTopMessage", SystemTopMessage, Optional);
}

void ChatSystemScreen::Init() {
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Chat_MsgTrap, On<&ChatSystemScreen::HandleMessage>(this));
  InitSystemMessage();
  for (auto& panel : chatPanelList) panel->Init(this);
  // The list must hold a world panel, as the lookup gives null for a channel without one.
  GetChatPanelByChannelType(Proto::CS::CT_WorldChannel)->OnClickBtnChannel(nullptr);
}
void ChatSystemScreen::OnClose() {
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Chat_MsgTrap, On<&ChatSystemScreen::HandleMessage>(this));
}

Handle<SelectionMark> ChatSystemScreen::Mark() const { return object->GetOrAdd<SelectionMark>(); }

Handle<ChatPanel> ChatSystemScreen::GetChatPanelByChannelType(int32 channel) const {
  auto found = std::ranges::find_if(chatPanelList, [&](auto& panel) { return panel->panelChannel == channel; });
  return found == chatPanelList.end() ? nullptr : *found;
}

void ChatSystemScreen::HandleMessage(const Message<UIMsg>& message) {
  auto line = message.data.As<Shared<ChatMessage>>();
  for (auto& panel : chatPanelList)
    if (panel->panelChannel == (*line)->msgType) panel->UpdateNewMessage(*line);
}

// Pins the server's announcement above the lines, which make room for it.
void ChatSystemScreen::InitSystemMessage() {
  constexpr float kHeight = 100;
  auto notice = Store()->SystemNotify;
  // Judged at this call: with a start of 1000 and a duration of 60 it is pinned up to 1059 and
  // hidden from 1060 on.
  const bool isPinned =
      notice && SystemTopMessage && notice->StartTime + notice->SetTopTime > ProxyUser::Instance()->ServerTime();
  Show(SystemTopMessage, isPinned);
  if (!isPinned) return;
  SystemTopMessage->Init(notice->Sender, notice->Content, GetUIText(notice->Type == 1 ? "系统" : "公告"), true,
                         TimeHere(notice->StartTime));
  for (auto& panel : chatPanelList) {
    auto& lines = *panel->messages.scPanel;
    // Half the height down and the full height off the clip keep the bottom where it was: a list
    // of 600 centred at 0 spans -300 to 300, then -300 to 200.
    lines.object->localPosition.y -= kHeight / 2;
    lines.clipRegion.w -= kHeight;
    // Measured from the moved list: (500 + 100) / 2 is 300, which was 250 before the move, the
    // middle of the freed strip.
    const float top = (lines.clipRegion.w + kHeight) / 2;  // high displays have longer lists
    TransformExtension::SetY(SystemTopMessage->object, lines.object->TransformPoint({0, top}).y);
  }
}

// ---- The announcement

void SystemMessageItem::Fields(FieldList& f) {
  f("PlayerName", PlayerName)("ChatContext", ChatContext)("lbSendTime", lbSendTime, Optional)("lbLevel", lbLevel);
  f("ChatMaxWidth", ChatMaxWidth, Optional);
}

void SystemMessageItem::Init(const std::string& name, const std::string& context, const std::string& level,
                             bool showTime, const std::string& sendTime) {
  lbLevel->SetText(level);
  PlayerName->SetText(name);
  // The text is set through the callback, so FitBubble chooses the moment.
  FitBubble(ChatContext, ChatMaxWidth, originalAlignment, [&] { ChatContext->SetText(context); });
  if (showTime) SetTxt(lbSendTime, sendTime);
  Show(lbSendTime, showTime);
}
