/*
 * Runs one chat: its channel button, its lines and the field to write in. Init ties it to the
 * host, whose currentPanel says which chat is open, so opening one closes the former. Lines,
 * stored or new, pass through UpdateNewMessage, which picks the bubble by sender. A subclass that
 * sends calls CheckInvalidation first and TakeInput after, since the latter empties the field.
 */
#include "features/friends/chat/ChatPanel.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "cs/cs_chat.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/ui/Widgets.h"
#include "features/friends/chat/Channels.h"
#include "features/friends/chat/ChatSystemScreen.h"
#include "features/friends/chat/ConverseItem.h"
#include "net/NetDataMgr.h"
#include "net/NetProcessLayer.h"
#include "net/records/Chat.h"
#include "net/send/Common.h"
#include "ui/Refuse.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using enum UISoundID;

void ChatPanel::Fields(FieldList& f) {
  f("panelChannel", panelChannel)("btnChannel", btnChannel, Optional)("spSelect", spSelect, Optional);
  f("lbChannelName", lbChannelName, Optional)("goPanel", goPanel, Optional)("inputField", inputField, Optional);
  f("btnSend", btnSend, Optional)("btnPic", btnPic, Optional);
  f("selfMessageTemp", selfMessageTemp)("otherMessageTemp", otherMessageTemp);
  messages.Fields(f);
}

void ChatPanel::Init(Handle<ChatSystemScreen> host) {
  static const Map<int32, const char*> names = {{CT_WorldChannel, "CtWorldChannel"},
                                                {CT_GuildChannel, "CtGuildChannel"},
                                                {CT_FriendChannel, "CtFriendChannel"},
                                                {CT_CampChannel, "CtCampChannel"},
                                                {CT_SystemChannel, "CtSystemChannel"}};
  mControl = host;
  messages.Init();
  BindClick(btnChannel, On<&ChatPanel::OnClickBtnChannel>(this));
  BindClick(btnSend, On<&ChatPanel::OnClickBtnSend>(this));
  BindClick(btnPic, [] { Tip("PushTipFunctionNotOpen2"); });
  if (btnChannel)
    for (auto& label : btnChannel->GetAllBelow<Label>(true)) label->SetText(GetUIText(names.Or(panelChannel, "")));
  Show(btnChannel, panelChannel != CT_SystemChannel && panelChannel != CT_FriendChannel);
  // A panel without a field is done here; the limit below is for writing alone.
  if (!inputField) return;
  // The limit follows the language of the words: by default 60 characters in English and 25
  // otherwise.
  const bool isEnglish = AppGlobal::WordsLanguage == LanguageType::en;
  const auto limit = isEnglish ? GlobalType::EnglishMsgLengthMax : GlobalType::ChineseMsgLengthMax;
  inputField->characterLimit = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(limit, isEnglish ? "60" : "25"));
}

// ---- Lines

void ChatPanel::InitMessageList(const std::vector<Shared<ChatMessage>>& lines) {
  messages.Clear();
  for (auto& line : lines) UpdateNewMessage(line);
}
void ChatPanel::UpdateNewMessage(Shared<ChatMessage> message) {
  messages.Add(message, message->fromRoleId == Store()->roleId ? selfMessageTemp : otherMessageTemp);
}

// ---- Channels

void ChatPanel::OnClickBtnChannel(Handle<SceneObject> go) { OpenChannel(*mControl, *this, static_cast<bool>(go)); }
void ChatPanel::SetSelect(bool isSelected) {
  Show(spSelect, isSelected);
  Show(goPanel, isSelected);
}
// A click may have switched the toggle of this button although the channel did not open. Off comes
// before on: if this panel is the current one, the second step lights it again.
void ChatPanel::RestoreToggles() {
  if (auto toggle = btnChannel->Get<Toggle>()) toggle->SetValue(false);
  auto current = mControl->currentPanel;
  if (auto toggle = current ? current->btnChannel->Get<Toggle>() : nullptr) toggle->SetValue(true);
}

// ---- Writing

bool ChatPanel::CheckInvalidation() {
  auto store = Store();
  // The flag alone does not bar him: once the clock reaches bannedTime, given in ticks, only the
  // checks below count.
  if (store->isBanned && TimeUtil::GetDate().Ticks() < store->bannedTime) return Tip("PushTipForbidden"), false;
  // Only the first problem found is told: empty text is reported even when the connection is lost
  // too. Trim serves the test alone; TakeInput returns the text with its spaces.
  const char* problem = Trim(inputField->Value()).empty()                             ? "PushTipCannotEmpty"
                        : !CClientSendMessage::GameLogicProcessLayer()->IsConnected() ? "PushTipNetworkLost"
                                                                                      : nullptr;
  if (!problem) return true;
  Refuse(problem);
  return false;
}
std::string ChatPanel::TakeInput() {
  SoundManager::PlayUISound(DialogClick);
  const std::string text = inputField->Value();
  inputField->SetValue("");
  ScreenKeys::WriteIn(inputField->object);  // for the next line
  return text;
}
// Sends nothing itself: subclasses with a request of their own replace it and get the same sound
// from TakeInput.
void ChatPanel::OnClickBtnSend(Handle<SceneObject>) {
  if (CheckInvalidation()) SoundManager::PlayUISound(DialogClick);
}
