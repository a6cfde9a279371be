/*
 * Runs a column of buttons that slides between a folded and an open position. Awake wires the
 * clicks; Start then decides which buttons show and works out both ends of the slide from the
 * number of grid children. Redeem, contact and notices open side panels at centerPoint with
 * uiDepth, while the user centre and the policies go to the platform. foldMenu carries the
 * direction of the next slide from one click to the next.
 */
#include "features/settings/SystemSettingV2RightButtons.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/SettingsPanels.h"
#include "account/login/AnnouncementPanel.h"
#include "core/ExUIEvent.h"
#include "core/QevPlayerPrefs.h"
#include "engine/ui/Widgets.h"
#include "features/settings/AccountPages.h"
#include "features/settings/CustomerServerPanel.h"
#include "net/GatewayServer.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerControl.h"
#include "net/send/Login.h"
#include "ui/SmallWords.h"

using Buttons = SystemSettingV2RightButtons;

void Buttons::Fields(FieldList& f) {
  f("pullAnimation", pullAnimation)("rightButtonGrid", rightButtonGrid)("announcementPrefab", announcementPrefab);
  f("customerPrefab", customerPrefab)("redeemPrefab", redeemPrefab)("centerPoint", centerPoint)("btnPull", btnPull);
  f("btnRedeemCode", btnRedeemCode)("btnContact", btnContact)("btnUser", btnUser)("btnAnnouncement", btnAnnouncement);
  f("btnLogout", btnLogout)("btnUserPolicy", btnUserPolicy)("btnPrivacyPolicy", btnPrivacyPolicy);
  f("hideAfterBtnAmount", hideAfterBtnAmount, Optional);
}

void Buttons::Awake() {
  auto platform = PlatformInteraction::Instance();
  BindClick(btnPull, On<&Buttons::onClickPull>(this));
  BindClick(btnRedeemCode, On<&Buttons::onClickRedeemCode>(this));
  BindClick(btnContact, On<&Buttons::onClickContact>(this));
  BindClick(btnUser, On<&Buttons::onClickUser>(this));
  BindClick(btnAnnouncement, On<&Buttons::onClickAnnouncement>(this));
  BindClick(btnLogout, [](auto) { LogOutOfGame(); });
  BindClick(btnUserPolicy, [platform](auto) { Click(), platform->OpenUserPolicy(); });
  BindClick(btnPrivacyPolicy, [platform](auto) { Click(), platform->OpenPrivacyPolicy(); });
}

// Visibility is settled first, because InitPosition lays out the grid and counts its children.
void Buttons::Start() {
  BottonDisplayCheck();
  InitPosition();
}

// With FunctionAllOpen nonzero, the platform and the server switch are not asked at all, since ||
// stops early. Otherwise the notices and log-out buttons keep the state they already had.
void Buttons::BottonDisplayCheck() {
  const bool all = QevPlayerPrefs::Instance()->GetInt("FunctionAllOpen", 0) != 0;  // for tests
  auto platform = PlatformInteraction::Instance();
  Show(btnUser, all || platform->ShowUserCenterBtn());
  Show(btnUserPolicy, all || platform->ShowUserPolicyBtn());
  Show(btnPrivacyPolicy, all || platform->ShowPrivacyPolicy());
  Show(btnRedeemCode, all || ProxyUser::Instance()->ServerControl->SwitchControl.Redeem == 1);
  Show(btnContact, true);
  if (!all) return;
  Show(btnAnnouncement, true);
  Show(btnLogout, true);
}

void Buttons::InitPosition() {
  rightButtonGrid->Reposition();
  const auto count = static_cast<int32>(rightButtonGrid->GetChildList().size());
  // With cellHeight 80, one row gives -(80 + 44) = -124 and five rows give -444.
  auto yOf = [&](int32 rows) { return -(rightButtonGrid->cellHeight * static_cast<float>(rows) + 44); };
  const bool canFold = count > hideAfterBtnAmount;
  // std::min keeps a short column from reserving rows it lacks: a limit of 3 with 2 children uses
  // 2 rows. An empty grid takes 100 instead.
  const float folded = count == 0 ? 100 : yOf(std::min(hideAfterBtnAmount, count));
  Show(btnPull, canFold);
  Vector3& place = object->localPosition;
  place.y = folded;
  pullAnimation->from = place;
  pullAnimation->to = {place.x, canFold ? yOf(count) : folded, place.z};
  // foldMenu starts true, so this first pull slides to the open end.
  if (canFold) onClickPull();
}

// std::exchange hands Play the old value and stores its opposite, so successive pulls alternate.
void Buttons::onClickPull() { pullAnimation->Play(std::exchange(foldMenu, !foldMenu)); }

void Buttons::OpenSidePanel(int32 id) {
  switch (id) {
    case 0: return LogOutOfGame();
    case 1: return onClickAnnouncement();
    case 2: return onClickUser();
    case 3: return onClickContact();
    case 4: return onClickRedeemCode();
  }
}

// The leading :: picks the free function, which the member OpenSidePanel(int32) would otherwise
// hide.
void Buttons::onClickRedeemCode() {
  Click();
  ::OpenSidePanel(redeemCode, redeemPrefab, centerPoint, uiDepth);
}
void Buttons::onClickContact() {
  Click();
  ::OpenSidePanel(curtomerServer, customerPrefab, centerPoint, uiDepth);
}
void Buttons::onClickUser() {
  Click();
  PlatformInteraction::Instance()->OpenSDKUserCenter();
}
void Buttons::onClickAnnouncement() {
  Click();
  GatewayServer::Reach({this, [this] { CClientSendMessage::SendAnnouncementReq(On<&Buttons::ShowNotices>(this)); }});
}

void Buttons::ShowNotices() {
  auto& notices = Store()->AnnountcementList;
  if (notices.empty()) return Tip("UISetting_NoNews");
  // A panel left from an earlier opening gets the new list before it is opened again.
  if (announcement) announcement->Get<AnnouncementPanel>()->RefreshNotices(notices);
  ::OpenSidePanel(announcement, announcementPrefab, centerPoint, uiDepth);
}
