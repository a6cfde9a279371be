/*
 * Guides the player through tying an account to a phone number or mail address. A message with the
 * bind type opens the dialog, the SDK service sends a code to the address entered, and the game
 * server checks that code; its reply refreshes the matching item and shows the rewards. Between
 * these steps currentBindType says which of the two types the dialog works for. The bind data and
 * the times of the last codes are static, so the cool-down outlives the page. The bind data must
 * have arrived before the page is initialized, since the items are filled from it without a check.
 */
#include "features/activities/events/EventPageAccountBind.h"

#include "account/ProxyUser.h"
#include "account/sdk/QevCore.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/AccountBindItem.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/records/ServerControl.h"
#include "net/send/Activities.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<UIMsg>;
using enum AccountBindItem::BindType;

static constexpr int32 kCoolDown = 120;  // s between two codes

// Failure codes of the SDK service and refusals of the game server both pass through here, so both
// are read as values of the same enum.
static std::string ErrorText(int32 code) { return GetUIText(TextKey(static_cast<Proto::CS::ErrorCode>(code))); }

bool EventPageAccountBind::isEventEnable() {
  // While the server's control data is absent the page is not offered, just as with the switch at
  // 0.
  auto control = ProxyUser::Instance()->ServerControl;
  return control && control->SwitchControl.Bindaccount != 0;
}

void EventPageAccountBind::EventInitialize() {
  Bus::AddListener(UIMsg::Activity_AccountBind, On<&EventPageAccountBind::OnMsgAccountBind>(this));
  Bus::AddListener(UIMsg::Activity_AccountBindResult, On<&EventPageAccountBind::OnMsgAccountBindResult>(this));
  BindClick(btnCancelBind, On<&EventPageAccountBind::CloseBindPanel>(this));
  BindClick(btnSendCode, On<&EventPageAccountBind::OnClickBtnSendCode>(this));
  BindClick(btnBindAccount, On<&EventPageAccountBind::OnClickBtnBindAccount>(this));
  Init();
}

void EventPageAccountBind::Init() {
  for (auto& item : itemList) InitItem(*item);
  SpreadBackground(bg, pcTexture, 1.3333f);
}
// Looks up the date by the item's own type, not by the type the dialog is for, so it can refresh
// an item whatever the dialog shows.
void EventPageAccountBind::InitItem(AccountBindItem& item) { item.Init(MapOf(info->bind_date()).Or(item.bindType)); }

// ---- The dialog

std::string EventPageAccountBind::BoundAccount() const { return MapOf(info->bind_info()).Or(currentBindType); }
// Returns a reference, so the same call serves to read the date and to set it. A type other than
// Phone uses the mail date.
int64& EventPageAccountBind::LastCode(int32 type) { return type == Phone ? sendPhoneCodeDate : sendMailCodeDate; }

void EventPageAccountBind::OnMsgAccountBind(const Message<UIMsg>& message) {
  if (auto type = message.data.As<int32>()) OpenBindPanel(*type);
}

void EventPageAccountBind::OpenBindPanel(int32 type) {
  // Has to come first: BoundAccount and UpdateBtnSendCode both read the type from this field.
  currentBindType = type;
  const std::string bound = BoundAccount();
  inputBindInfo->SetValue(bound);
  // The prompt matters for an empty field; with an account already bound the field holds that
  // account and the prompt is left as it was.
  if (bound.empty())
    lbInputTip->SetText(GetUIText(type == Phone ? "UIEventScreen_InputCodePhone" : "UIEventScreen_InputCodeMaIl"));
  inputBindCode->SetValue("");
  lbBindTitle->SetText(GetUIText(type == Phone ? "UIEventScreen_PhoneBind" : "UIEventScreen_MailBind"));
  // An earlier use may have left the error or the success view on and goBind off, so all parts are
  // set anew before the panel appears.
  Show(lbErrorInfo, false);
  Show(goBindSuccess, false);
  Show(goBind, true);
  Show(goBindPanel, true);
  UpdateBtnSendCode();
}
void EventPageAccountBind::CloseBindPanel() { Show(goBindPanel, false); }

void EventPageAccountBind::UpdateBtnSendCode() {
  auto host = TimerBehaviour::Instance();
  // The running countdown must end first. Otherwise, after a change from phone to mail, two
  // routines would write different times to the same label.
  host->StopRoutine(timeCounter);
  const int64 elapsed = ProxyUser::Instance()->ServerTime() - LastCode(currentBindType);
  // A code sent 45 s ago leaves 120 - 45 = 75 s. After 200 s the result would be -80 and is raised
  // to 0. A date of 0, with no code sent in this run, gives 0 as well, and the routine then goes
  // straight to the button's normal words.
  const auto rest = static_cast<int32>(std::max<int64>(kCoolDown - elapsed, 0));
  timeCounter = host->StartRoutine(StartTimeCounter(rest, btnSendCode->GetBelow<Label>(true)));
}

// Counts down to the next code, also while the page is hidden.
Routine EventPageAccountBind::StartTimeCounter(int32 remainSecond, Handle<Label> label) {
  // The label is tested again after each wait, as it may be destroyed meanwhile. The routine is
  // static and holds nothing else of the page.
  for (; remainSecond > 0 && label; remainSecond--) {
    label->SetText(TimeUtil::GetStringBySecond2(remainSecond, ":", false));
    AWAIT(Seconds(1));
  }
  if (label) label->SetText(GetUIText("UIEventScreen_BtnSendCode"));
}

// Words of a host are parted by single signs, and one more sign stands before its ending.
static bool IsMail(std::string_view text) {
  // isalnum is undefined for negative values other than EOF, which bytes from 0x80 up become where
  // char is signed; hence the cast.
  auto isOfWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '-'; };
  const size_t at = text.find('@');
  // Something must stand before the '@', and without an '@' there is no host to look at.
  if (at == 0 || at == std::string::npos) return false;
  if (!std::ranges::all_of(text.substr(0, at), [&](char c) { return isOfWord(c) || c == '_' || c == '.'; }))
    return false;
  std::string_view host = text.substr(at + 1);
  for (std::string_view ending : {"com", "cn", "net"}) {
    // At least one character must remain once the ending and the sign before it are cut, or front
    // and back below would read an empty view. "x.cn" has 4 characters, just the 2 + 2 needed, and
    // leaves "x".
    if (!host.ends_with(ending) || host.size() < ending.size() + 2) continue;
    host.remove_suffix(ending.size() + 1);
    // Finds two neighbours that are both signs: "a..b" fails, while "a.b-c" passes because '-'
    // counts as part of a word. The tests of front and back refuse a host such as ".a".
    auto isBad = [&](char c, char next) { return !isOfWord(c) && !isOfWord(next); };
    return isOfWord(host.front()) && isOfWord(host.back()) && std::ranges::adjacent_find(host, isBad) == host.end();
  }
  return false;
}

bool EventPageAccountBind::CheckInputFormat(int32 bindType, const std::string& account) {
  if (account.empty()) {
    Tip("UIEventScreen_NoInputTip");
    return false;
  }
  // A type that is neither Mail nor Phone fails here, whatever the text.
  if (bindType == Mail) return IsMail(account);
  return bindType == Phone && account.find_first_of("0123456789") != std::string::npos;
}

void EventPageAccountBind::OnClickBtnSendCode() {
  const std::string account = inputBindInfo->Value();
  // Copied for the callback: the dialog may have been opened for the other type by the time the
  // service answers, and the date belongs to the type the code was sent for.
  const int32 type = currentBindType;
  if (!CheckInputFormat(type, account)) return Refuse("UIEventScreen_UnCorrectFormat");
  // The countdown only changes the label and leaves the button clickable, so the time is checked
  // here too.
  if (ProxyUser::Instance()->ServerTime() - LastCode(type) < kCoolDown)
    return Refuse("UIEventScreen_SendCodeInCoolDown");
  auto sent = [type, page = Handle<EventPageAccountBind>(this)] {  // it may be closed by then
    // Written on success alone, so a failed request starts no cool-down and the player can try
    // again at once.
    LastCode(type) = ProxyUser::Instance()->ServerTime();
    Tip("UIEventScreen_SendCodeSuccess");
    if (page) page->UpdateBtnSendCode();
  };
  auto failed = [](int32 code) { GameUIRoots::ShowDialogEx("", ErrorText(code), PopDlgStyle::PS_YES, nullptr); };
  auto service = QevSDK::QevCore::Instance();
  // The format check has let through just Mail and Phone, so the other branch is a phone number.
  if (type == Mail)
    service->RequestSendMailVerifyCode(account, sent, failed);
  else
    service->RequestSendVerifyCode("+86", account, sent, failed);
}

void EventPageAccountBind::OnClickBtnBindAccount() {
  const std::string account = inputBindInfo->Value(), bound = BoundAccount();
  const int32 type = currentBindType;
  if (!CheckInputFormat(type, account)) return Refuse("UIEventScreen_UnCorrectFormat");
  // Holds copies of the inputs. The question below may delay the call, and what is sent must be
  // what the player had entered on the click.
  auto bind = [type, account, code = inputBindCode->Value()] {
    CClientSendMessage::SendActivityAccountCheckCodeReq(type, account, code);
  };
  // Only the change from one bound account to another needs a confirmation; a first binding or the
  // same account goes out directly.
  if (bound.empty() || bound == account) return bind();
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIEventScreen_AccountChangeTip" + std::to_string(type),
                                        PopDlgStyle::PS_YESNO, bind, On<&EventPageAccountBind::CloseBindPanel>(this));
}

void EventPageAccountBind::OnMsgAccountBindResult(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<Proto::CS::ResActivityAccountCheckCode>());
  // On a refusal bind_info holds the word "fail" and bind_type holds an error code instead of a
  // bind type, so bind_type may be read as a type only after this test.
  const bool isRefused = reply->bind_info() == "fail";
  // Runs for both outcomes, so that a success also removes the error of an earlier try.
  Show(lbErrorInfo, isRefused);
  if (isRefused) return lbErrorInfo->SetText(ErrorText(reply->bind_type()));
  Show(goBind, false);
  Show(goBindSuccess, true);
  lbBindeSuccess->SetText(
      GetUIText(reply->bind_type() == Phone ? "UIEventScreen_PhoneBindSuccess" : "UIEventScreen_MailBindSuccess"));
  // Goes by the type in the reply, as the dialog may serve another by now. InitItem reads the date
  // from info, so info must be updated before this message for the new state to appear.
  for (auto& item : itemList)
    if (item->bindType == reply->bind_type()) InitItem(*item);
  Store()->GetRewardShow(MapOf(reply->rewards()));
}

void EventPageAccountBind::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("itemList", itemList)("goBindPanel", goBindPanel)("goBind", goBind)("goBindSuccess", goBindSuccess);
  f("btnSendCode", btnSendCode)("btnBindAccount", btnBindAccount)("btnCancelBind", btnCancelBind);
  f("inputBindInfo", inputBindInfo)("inputBindCode", inputBindCode)("lbBindTitle", lbBindTitle);
  f("lbInputTip", lbInputTip)("lbErrorInfo", lbErrorInfo)("lbBindeSuccess", lbBindeSuccess)("bg", bg, Optional);
  f("pcTexture", pcTexture, Optional);
}
