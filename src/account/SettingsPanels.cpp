/*
 * Runs two panels of the settings screen, one for a new account password and one for gift codes.
 * In both, Awake binds the buttons, the yes button sends what was typed, and the answer comes back
 * later to a method of the same panel. A refusal is shown in the warning label and leaves the
 * panel open; success empties the fields and hides it. Help opens the support side panel of the
 * settings screen and then closes the panel as cancel does.
 */
#include "account/SettingsPanels.h"

#include "account/AccountRegisterControl.h"
#include "core/ExUIEvent.h"
#include "core/ex/Pairs.h"
#include "data/Language.h"
#include "features/items/GetItemScreen.h"
#include "features/settings/SettingScreenV2Control.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "net/GatewayServer.h"
#include "net/NetDataMgr.h"
#include "net/records/LoginRequests.h"
#include "net/send/Items.h"
#include "net/send/Login.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

static void OpenSupport() {
  constexpr int32 kSupport = 3;
  if (auto settings = GameUIRoots::Get<SystemSettingV2Screen>())
    settings->control->rightButtons->OpenSidePanel(kSupport);
}

// An empty text hides the label, so the same call both shows a warning and takes it away.
static void Warn(Handle<Label> label, const std::string& text) {
  label->SetText(text);
  Show(label, !text.empty());
}

// ---- Password

void ChangePasswordPanel::Fields(FieldList& f) {
  f("inputField", inputField)("inputField2", inputField2)("warningText", warningText)("btnNeedHelp", btnNeedHelp);
  f("btnYes", btnYes)("btnCancel", btnCancel);
}

void ChangePasswordPanel::Awake() {
  BindClick(btnNeedHelp, On<&ChangePasswordPanel::onClickNeedHelp>(this));
  BindClick(btnYes, On<&ChangePasswordPanel::onClickYes>(this));
  BindClick(btnCancel, On<&ChangePasswordPanel::onClickCancel>(this));
}

void ChangePasswordPanel::onClickYes() {
  Click();
  const std::string password = inputField->Value();
  // CheckPassword answers with the reason for a refusal, or with an empty text if both entries
  // will do. Warn therefore runs before the test, to clear what an earlier try left.
  const std::string why = AccountRules::CheckPassword(password, inputField2->Value());
  Warn(warningText, why);
  if (!why.empty()) return;
  // The password is captured by value: what is sent is what was checked, even if the field has
  // changed by the time the gateway is reached.
  auto change = [this, password] {
    CClientSendMessage::SendChangeAccountPasswordReq({password}, On<&ChangePasswordPanel::GetRes>(this));
  };
  GatewayServer::Reach({this, change});
}

void ChangePasswordPanel::GetRes(int32 result) {
  if (result != 0) return Warn(warningText, GetUIText("uiSettingAccountSub_7"));
  Tip("uiSettingAccountSub_6");
  // The settings screen may be gone when the answer comes, hence the test.
  if (auto settings = GameUIRoots::Get<SystemSettingV2Screen>()) settings->control->accountInfo->Init();
  onClickCancel();
}

void ChangePasswordPanel::onClickCancel() {
  Click();
  Warn(warningText, "");
  for (auto& input : {inputField, inputField2}) input->SetValue("");
  object->SetActive(false);
}

void ChangePasswordPanel::onClickNeedHelp() {
  OpenSupport();
  onClickCancel();
}

// ---- Gift codes

void RedeemCodePanel::Fields(FieldList& f) {
  f("inputField", inputField)("warningText", warningText)("btnNeedHelp", btnNeedHelp)("btnYes", btnYes);
  f("btnCancel", btnCancel);
}

void RedeemCodePanel::Awake() {
  BindClick(btnNeedHelp, On<&RedeemCodePanel::onClickNeedHelp>(this));
  BindClick(btnYes, On<&RedeemCodePanel::onClickYes>(this));
  BindClick(btnCancel, On<&RedeemCodePanel::onClickCancel>(this));
}

void RedeemCodePanel::onClickYes() {
  Click();
  Warn(warningText, "");
  // The callback is registered before the request goes out, so that the answer finds it in place.
  Store()->RegistRedeemCodeCallBack(On<&RedeemCodePanel::ReciveRedeemResult>(this));
  CClientSendMessage::SendRedeemCodeReq(inputField->Value());
}

// "item:count;item:count". The role says itself what it takes.
void RedeemCodePanel::ReciveRedeemResult(int32 code, const std::string& content) {
  // The codes from kFirst to kLast have texts of their own, numbered from 1: 162004 gives 162004 -
  // 162002 + 1, so "uiSettingCDK_Error_3". Other codes, and a success without content, show
  // "EcUnknown".
  constexpr int32 kFirst = 162002, kLast = 162008;
  if (code != 0 || content.empty()) {
    const bool isKnown = code >= kFirst && code <= kLast;
    return Warn(warningText,
                GetUIText(isKnown ? "uiSettingCDK_Error_" + std::to_string(code - kFirst + 1) : "EcUnknown"));
  }
  // An item named twice is added up for the screen but asked for pair by pair: "5:1;5:2" sends two
  // requests and shows one entry of 3.
  Map<int32, int32> items;
  for (auto& [id, count] : Ex::PairsOf(content, ';', ':')) {
    items[id] += count;
    CClientSendMessage::SendItemGetItem(id, count);
  }
  inputField->SetValue("");  // the next code begins anew
  object->SetActive(false);  // it would cover the gift
  GetItemScreen::ShowGetItems(items, "uiAchObtainTips");
}

void RedeemCodePanel::onClickCancel() {
  Click();
  Warn(warningText, "");
  inputField->SetValue("");
  object->SetActive(false);
}

void RedeemCodePanel::onClickNeedHelp() {
  OpenSupport();
  onClickCancel();
}
