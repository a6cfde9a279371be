/*
 * Shows the lines of one channel as rows and sends what the player writes. ChatManager owns the
 * lines; OnMessage and UpdateChannel call Refresh, which draws the whole list of the current
 * channel again. Rows are created when the list outgrows them and hidden when it shrinks, so row i
 * stands for line i. OnEnable and OnDisable must stay in pairs, since they count the open views in
 * ChatManager and add and remove the listener.
 */
#include "features/guild/chat/ChatView.h"

#include "account/ProxyUser.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/guild/chat/ChatManager.h"
#include "features/guild/chat/ChatScreenControl.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

using enum ChannelType;

void ChatContentFunc::Awake() {
  // The label is fetched at the click, so the link followed is that of the line the row shows by
  // then.
  BindClick(object, {this, [this] { ChatManager::ClickContent(Get<Label>()); }});
}

void ChatView::Fields(FieldList& f) {
  f("CurChannel", CurChannel, Optional)("tableMsgBox", tableMsgBox)("MsgBoxView", MsgBoxView, Optional);
  f("MsgTemplate", MsgTemplate)("btnSend", btnSend)("SendInfo", SendInfo)("TAAfterSec", TAAfterSec, Optional);
}

void ChatView::OnEnable() {
  ChatManager::isOpen++;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_ChatMsgRecv, On<&ChatView::OnMessage>(this));
  BindClick(btnSend, On<&ChatView::OnClickSend>(this));
  Refresh();
}
void ChatView::OnDisable() {
  ChatManager::isOpen--;
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_ChatMsgRecv, On<&ChatView::OnMessage>(this));
  ChatManager::Instance()->GetMessageList(Team).clear();  // a team's talk ends with it
}

void ChatView::OnMessage(const Message<MsgConst>& message) {
  // The message carries the channel of the new line. The view of all channels redraws for each of
  // them.
  if (CurChannel == All || message.data.As<ChannelType>() == CurChannel) Refresh();
}
void ChatView::UpdateChannel(ChannelType channel) {
  // exchange returns the former channel, so choosing the same one again redraws nothing.
  if (std::exchange(CurChannel, channel) != channel) Refresh();
}

void ChatView::Refresh() {
  // Stops a DelayHideTable left from an earlier refresh, which would otherwise hide the table too
  // early after a new line.
  StopAllRoutines();
  Show(tableMsgBox, true);
  auto& messages = ChatManager::Instance()->GetMessageList(CurChannel);
  for (size_t i = 0; i < messages.size(); i++) AddMessage(*messages[i], i);
  // Rows beyond the list are left over from a longer one. With 8 rows and 5 lines, rows 5 to 7 are
  // hidden and kept for later.
  for (size_t i = messages.size(); i < lstMessageObjList.size(); i++) Show(lstMessageObjList[i], false);
  if (TAAfterSec && !messages.empty()) {
    TAAfterSec->ResetToBeginning();
    TAAfterSec->PlayForward();
    StartRoutine(DelayHideTable());
  }
  tableMsgBox->Reposition();
  if (MsgBoxView) MsgBoxView->ResetPosition();  // to the newest
}
Routine ChatView::DelayHideTable() {
  AWAIT(Seconds(7.1f));
  Show(tableMsgBox, false);
}

static std::string GetMessageColor(ChannelType channel, const std::string& text) {
  static const Map<ChannelType, const char*> colors = {
      {World, "e37c1d"}, {Union, "64e337"}, {Private, "9f0fb9"}, {Team, "0f6fb9"}, {TeamSys, "0f6fb9"}};
  // Wraps the text in colour markup: World with "hi" gives "[e37c1d]hi[-]". A channel without a
  // colour gets black.
  return "[" + std::string(colors.Or(channel, "000000")) + "]" + text + "[-]";
}

void ChatView::AddMessage(const ChatMessageType& message, size_t place) {
  static constexpr const char* names[] = {"UIChatAllChannel",     "UIChatWorldChannel", "UIChatGuildChannel",
                                          "UIChatPrivateChannel", "UIChatTeamChannel",  "UIChatTeamChannel"};
  // Refresh counts places up from 0, so a place is at most one past the last row and a single new
  // row is enough. The click handler is added here once for each row.
  if (place == lstMessageObjList.size()) {
    lstMessageObjList.push_back(AddChild(tableMsgBox->object, MsgTemplate));
    lstMessageObjList.back()->lbContent->Add<ChatContentFunc>();
  }
  auto& row = *lstMessageObjList[place];
  const bool isOwn = message.senderRoleID == Store()->roleId;
  // A system message holds markup of its own, its link included, and is shown as it stands; what
  // players typed goes through Typed first.
  const std::string text = message.msgType ? message.msgContent : CommonUtil::Typed(message.msgContent);
  row.lbContent->SetText(
      GetMessageColor(message.channelType, CommonUtil::Typed(message.senderName) + GetUIText("uiColon")) +
      (isOwn ? "[e0cf7c]" + text + "[-]" : text));
  const std::string channel = GetUIText(names[static_cast<size_t>(message.channelType)]);
  row.lbChannelAndName->SetText(GetMessageColor(message.channelType, "【 " + channel + " 】"));
  row.lbTime->SetText(message.sendTime);
  Show(row.spBgSelf, isOwn);
  // Measured after SetText, because the height depends on the text just set.
  if (row.spBgSelf) row.spBgSelf->SetHeight(row.lbContent->Height() + 10);
  Show(row.object, true);
}

void ChatView::OnClickSend() {
  constexpr int64 kPause = 3;  // s
  if (Trim(SendInfo->Value()).empty()) return Tip("UIChatNoContent");
  const int64 now = TimeUtil::GetDateTime();
  // A gap of exactly 3000 ms is still refused, 3001 ms passes. If the clock went back, the first
  // condition fails, so the player isn't locked out until it catches up.
  if (now >= lastSendTime && now - lastSendTime <= kPause * 1000)  // the clock may have gone back
    return Tip("UIChatCantSendMsgFrequently", {std::to_string(kPause)});
  // Set before the channel checks, so a message that SendChatMessage refuses also starts the
  // pause.
  lastSendTime = now;
  auto& role = *Store()->RoleBaseInfo;
  ChatMessageType message{.channelType = CurChannel,
                          .msgContent = DataManager::ReplaceSensitiveWord(SendInfo->Value()),
                          .senderName = role.name(),
                          .senderRoleID = role.id(),
                          .sendTime = DateTime::Now().Format("HH:mm")};
  SendInfo->SetValue("");
  const std::string refusal = ChatManager::Instance()->SendChatMessage(message);
  if (!refusal.empty()) UISuspendTextMgr::PushCommonTipText(refusal);
}
