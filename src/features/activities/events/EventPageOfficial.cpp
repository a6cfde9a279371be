/*
 * Opens the address of an official account and claims the reward for the first visit. The finished
 * flag in the stored account record decides whether a click still sends a request and whether the
 * reward is shown as got. It is set on the click and then overwritten by the server's answer.
 */
#include "features/activities/events/EventPageOfficial.h"

#include "app/AppGlobal.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/events/DayMsg.h"
#include "core/ex/Pairs.h"
#include "cs/cs_activity.pb.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

// Points into the stored message, so changes made through it last beyond the call; null until the
// server has sent an account, and then the page is not offered.
static Ptr<Proto::CS::OfficialAccountCommunity> Account() {
  auto accounts = Store()->OfficialAccounts;
  return accounts && accounts->has_official_account() ? accounts->mutable_official_account() : nullptr;
}

bool EventPageOfficial::isEventEnable() { return Account() != nullptr; }

void EventPageOfficial::Awake() {
  BindClick(btnFollowOfficial, On<&EventPageOfficial::onClickFollow>(this));
  MessageDispatcher<DayMsg>::AddListener(DayMsg::NewDay, On<&EventPageOfficial::ShowReward>(this));
  lbSubTitle->SetText(GetUIText("uiFollowSubTitle"));
  lbRewardDes->SetText(GetUIText("uiFollowRewardDes"));
  lbBtnLabel->SetText(GetUIText("uiFollowBtnJoin"));
}

void EventPageOfficial::ShowReward() {
  auto account = Account();
  // One object stands for the whole reward and is switched both ways, so this can run again after
  // a refusal.
  Show(rewardGot, account && account->finished());
}

void EventPageOfficial::OnEnable() {
  ShowReward();
  SpreadBackground(bg, pcTexture, 1.33333f, 180);
  // Just one of the two is shown; all languages other than zh_CN share goEn.
  const bool isChinese = AppGlobal::WordsLanguage == LanguageType::zh_CN;
  Show(goCn, isChinese);
  Show(goEn, !isChinese);
}

void EventPageOfficial::onClickFollow() {
  auto account = Account();
  if (!account) return;
  Device::openedAddresses.push_back(account->jump_url());
  if (account->finished()) return;
  // Listening precedes the request so that no answer is missed, and the early flag stops a second
  // tap from asking twice.
  AddListener();
  account->set_finished(true);
  CClientSendMessage::SendOfficialAccountRewardsGetReq(account->id());
}

void EventPageOfficial::HandleRewardGot(const Message<UIMsg>& message) {
  auto ok = message.data.As<bool>();
  // A message without a bool is no answer, so listening goes on.
  if (!ok) return;
  if (auto account = Account()) {
    // If refused, the flag is false again and the next click sends a new request.
    account->set_finished(*ok);
    if (*ok)
      for (auto& [item, count] : Ex::PairsOf(account->items())) UISuspendTextMgr::PushItemGetTipText(item, count);
  }
  ShowReward();
  SetRedPoint(false);
  RemoveListener();
}

void EventPageOfficial::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("btnFollowOfficial", btnFollowOfficial)("goCn", goCn, Optional)("goEn", goEn, Optional)("lbSubTitle", lbSubTitle);
  f("lbRewardDes", lbRewardDes)("lbBtnLabel", lbBtnLabel)("bg", bg, Optional)("pcTexture", pcTexture, Optional);
}
