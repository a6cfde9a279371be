/*
 * Drives three small settings pages: feedback, gift codes, and graphics quality with the way back
 * to login. Each Start looks up the page's controls and binds their clicks, so it has to run
 * before a handler uses mControls. Feedback goes out as a web request that a routine waits for, a
 * gift code goes as a message to the game server, and a quality level is stored locally and
 * applied at once.
 */
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/config/ConfigRecords.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/platform/WebView.h"
#include "engine/web/WebRequest.h"
#include "features/settings/AccountPages.h"
#include "features/settings/GameSystemSetting.h"
#include "features/settings/older/PageControls.h"
#include "features/settings/older/SettingPages.h"
#include "lang/Text.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class SystemSettingScreen;

// ---- Feedback

void SystemSettingFeedbackPage::Start() {
  mControls = Get<FeedBackSettingControl>();
  auto& c = *mControls;
  const auto& links = DataManager::Instance()->SysSettingData();
  // Each handler keeps its own copy of the address, so a click does not depend on the loop
  // variables.
  for (auto [button, address] :
       {std::pair(c.btnWebsite, links.website), {c.btnContactMe, links.contactUs}, {c.btnForum, links.forum}})
    BindClick(button, [address = address](auto) { WebView::OpenOutside(address); });
  BindClick(c.btnSend, On<&SystemSettingFeedbackPage::OnClickedSend>(this));
  c.inputMessage->onChange.Add(On<&SystemSettingFeedbackPage::CountCharacters>(this));
  // Shows the count for the text that is there before the first change.
  CountCharacters();
}

void SystemSettingFeedbackPage::CountCharacters() {
  auto& input = *mControls->inputMessage;
  // Shows what is used against the limit, such as 12/200, not what is left.
  mControls->lbRemainWordNumber->SetText(std::to_string(Units(input.Value())) + "/" +
                                         std::to_string(input.characterLimit));
}

void SystemSettingFeedbackPage::OnClickedSend() {
  const std::string text = mControls->inputMessage->Value();
  if (text.empty()) return GameUIRoots::ShowTipEx(GetUIText("请输入文字"));
  StartRoutine(Post(text));
}

// Takes the text by value: the routine goes on after OnClickedSend has returned, and a reference
// to its local string would dangle.
Routine SystemSettingFeedbackPage::Post(std::string text) {
  auto request = WebRequest::Post(DataManager::Instance()->SysSettingData().feedback, {{"data", text}});
  request->Send();
  // HasFailed is asked after this wait, once the outcome is known.
  AWAIT(Done(request));
  GameUIRoots::ShowTipEx(GetUIText(request->HasFailed() ? "提交数据失败！" : "已经成功反馈！"));
}

// ---- Gift codes

void SystemSettingGiftPage::Start() {
  mControls = Get<GiftSettingControl>();
  BindClick(mControls->btnSend, On<&SystemSettingGiftPage::OnClickedSend>(this));
}

void SystemSettingGiftPage::OnClickedSend() {
  const std::string code = mControls->inputText->Value();
  if (code.empty()) return GameUIRoots::ShowTipEx(GetUIText("uiSettingCDK_SubDesc_1"));
  CClientSendMessage::SendUseGiftCode(code);
}

// ---- Graphics

void SystemSettingQuality::Start() {
  // The same scale as on the game settings page, where 6 is low, 7 middle and 8 high. Low here is
  // middle there, and a stored 6 matches neither toggle.
  constexpr int32 kLow = 7, kHigh = 8;
  mControls = Get<SetQualityControl>();
  auto& c = *mControls;
  const int32 level = AppGlobal::GameSetting()->GetSetting(GameSystemSetting::GraphicQuality);
  for (auto [toggle, value] : {std::pair(c.btn_LowQuality, kLow), {c.btn_HightQuality, kHigh}}) {
    toggle->group = 654;
    toggle->SetValue(level == value);
    // Bound to the click and not to onChange, so setting the initial value above does not count as
    // a choice.
    BindClick(toggle, {this, [this, value = value] { OnChangeGraphics(value); }});
  }
  BindClick(c.btn_backLogin, [](auto) { LogOutOfGame(); });
  BindClick(c.btn_continue, On<&SystemSettingQuality::OnClickedBack>(this));
  c.LabUid->SetText(ProxyUser::Instance()->AccountID());
}

void SystemSettingQuality::OnChangeGraphics(int32 level) {
  Click();
  auto settings = AppGlobal::GameSetting();
  settings->SetSetting(GameSystemSetting::GraphicQuality, level);
  // Gets no level passed, so the new one is stored first.
  settings->ApplyQualitySetting();
}

void SystemSettingQuality::OnClickedBack() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  GameUIRoots::Close<SystemSettingScreen>();
}
