// What offers itself when the hero comes to the city.
#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "app/loading/LoadingPanel.h"
#include "com/com_quest.pb.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "engine/ui/Widgets.h"
#include "features/activities/ActivityPushPop.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/chapters/results/GameOverScreen.h"
#include "features/city/MainCityPushPop.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/PartyDailyRewardPushPop.h"
#include "features/guide/GuideMgr.h"
#include "features/guild/LabourUnionManager.h"
#include "features/items/RoleLevelUpScreen.h"
#include "features/quests/AllCompleteTip.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/shop/ShopInfoManager.h"
#include "features/shop/pay/PushGiftManager.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "net/send/Activities.h"
#include "net/send/Shop.h"
#include "story/PlotDialogScreen.h"
#include "ui/AllScreens.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"
#include "ui/tips/SystemHelperDialog.h"

class VersionActivityScreen;

static constexpr float kAfterLoading = 1.2f;  // s

static bool IsEventOpen() { return DataManager::Instance()->IsFunctionOpen(FunctionType::Event); }
static bool IsVersionActivityOn() { return Store()->VersionActivityInfoNew()->bVersionActivityActive(); }

static bool IsExplaining() {
  auto help = GameUIRoots::Instance->itemTipsRoot->GetBelow<SystemHelperDialog>();
  return help && help->rootGo->ActiveSelf();
}

// ---- The event of the version opens by itself, once; afterwards, or instead, a window may

void MainCityScreen::VersionActivityCheck() { Restart(versionActivityCheck_, WaitToVersionActivityCheck()); }

Routine MainCityScreen::WaitToVersionActivityCheck() {
  AWAIT(Until([] { return GameRunner::MainCityLoadFinish() && !GameOverScreen::ShowGameOverScreen; }));
  // Asked behind the loading screen: what opens by itself comes in the very frame in which that goes, or the city would
  // flash up between them.
  const bool isKnown = AppGlobal::versionActivityHavePop && IsVersionActivityOn();  // another hero has to ask first
  auto hasAnswer = MakeShared<bool>(isKnown);
  if (!isKnown) CClientSendMessage::SendVersionActivityReq([hasAnswer] { *hasAnswer = true; });
  AWAIT(Seconds(kAfterLoading));
  // It still fades; and then there may be the last word after the end.
  AWAIT(Until([] { return !GameUIRoots::Get<LoadingPanel>() && !GameUIRoots::Get<PlotDialogScreen>(); }));
  const bool isRuleNew =
      Store()->RoleBaseInfo->top_level() > 0 && Store()->GetSignStrValue("FristShowTopLevelRule").empty();
  // In a fight that was lost or left; or amid the login, by what yesterday has left: what he was then is half known.
  if (auto before = Store()->OldCacheRoleInfo(); !Store()->isLimitState && before->HasRisen()) {
    if (before->BeforeSoulGrid == 0) before->ClearAttrData();
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Instance_Success_Finish, 0);
    RoleLevelUpScreen::ShowInCity();
  }
  while (RoleLevelUpScreen::shown || AllCompleteTip::shown) AWAIT(NextFrame());
  if (isRuleNew) {
    Store()->ShowTopLevelRule();  // unless the page of the new level has done so
    do AWAIT(NextFrame());
    while (IsExplaining());
  }
  if (LabourUnionManager::Find()) {  // who goes to the guild's hall wants to see that
    PartyDailyRewardPushPop::LeadOn();
    co_return;
  }
  if (isKnown) {
    backToSelectLevel = false;  // nothing to hold back; his own click comes through
    PushPopCheck();
    ShowBtnVersionActivity();
    co_return;
  }
  while (!*hasAnswer) AWAIT(NextFrame());
  backToSelectLevel |= !IsFree();
  OnMsg_VersionActivityRes();
}

// Neither the menu nor a page is open, or on its way, be it behind a little play: that would shine through what opens
// by itself.
bool MainCityScreen::IsFree() const {
  return !rightMenuInOrOut && !IsCityHidden() && GameUIRoots::CheckIfTopmostScreen().Get() == this && !IsPageLoading();
}

void MainCityScreen::OnMsg_VersionActivityRes() {
  const bool isWanted = IsVersionActivityOn() && !AppGlobal::versionActivityHavePop && GuideMgr::BNotInGuide() &&
                        IsEventOpen() && !backToSelectLevel;
  ShowBtnVersionActivity();
  if (isWanted)
    GameUIRoots::Open<VersionActivityScreen>();
  else
    PushPopCheck();
  backToSelectLevel = false;
}

void MainCityScreen::ShowBtnVersionActivity() {
  if (!IsVersionActivityOn() || !IsEventOpen()) return;
  Show(control->btnVersionActivity, true);
  control->gridTopRight->Reposition();
}

void MainCityScreen::PushPopCheck() { Restart(pushPopCheck_, WaitToPushPopCheck()); }

Routine MainCityScreen::WaitToPushPopCheck() {
  AWAIT(Until([] { return GameRunner::MainCityLoadFinish(); }));
  AWAIT(Seconds(kAfterLoading));
  const auto offer = control->recommendPanel->object;
  auto isBusy = [this, offer] { return offer->ActiveSelf() || rightMenuInOrOut || AllCompleteTip::shown; };
  while (isBusy()) {  // the offer would lie below, also when it comes back
    AWAIT(Until([isBusy] { return !isBusy(); }));
    AWAIT(Seconds(3));  // and then below what the new pieces add
  }
  ShowPushPop();
  ActivityPushPop::havePop = true;
}

// The first that has something to say.
void MainCityScreen::ShowPushPop() {
  if (!GuideMgr::BNotInGuide() || CurrentPushPop) return;  // the calendar opens one, too
  for (auto& pop : control->mainCityPushPops) {
    if (!pop || !pop->PopupAvailable()) continue;
    CurrentPushPop = AddChild(control->trPushPopParent, pop);
    return;
  }
}

// ---- Offers for a while

void MainCityScreen::OnMsgShopPushGiftInfo() {
  Stop(pushGiftCounter_);
  auto gift = Store()->PushGift()->GetLastGiftInfo();
  Show(control->btnPushGift, gift != nullptr);
  control->gridTopRight->Reposition();
  if (gift) Restart(pushGiftCounter_, StartTimeCounter(static_cast<int32>(gift->GetRemainSecond())));
}

Routine MainCityScreen::StartTimeCounter(int32 second) {
  const int64 end =
      TimeUtil::GetDateTime() / 1000 + second + 1;  // by the clock: the machine may sleep; a begun second counts
  while ((second = static_cast<int32>(end - TimeUtil::GetDateTime() / 1000)) >= 1) {
    SetTxt(control->lbPushGiftTimeCounter, TimeUtil::GetStringBySecond2(second, ":", false));
    AWAIT(Seconds(1));
  }
  CClientSendMessage::SendShopAdvertGiftInfoListReq();
}

bool MainCityScreen::CheckLimitPackage() {
  auto shop = Store()->ShopInfoNew();
  if (!shop->IsShopInfoLoad()) return false;
  const auto draws = shop->GetZUDEInfo();
  return !shop->GetChapterPackageInfoList(true, true).empty() || (draws.isGuided && !draws.isBought);
}

void MainCityScreen::OnMsgShopGetSaleShopInfo() {
  const bool hasPackage = CheckLimitPackage();
  Show(control->btnZUDE, hasPackage);
  if (!hasPackage) CClientSendMessage::SendShopAdvertGiftInfoListReq();
  control->gridTopRight->Reposition();
}

// ---- A survey stands where the season's quests are

void MainCityScreen::ShowSurveyQuest() {
  auto survey = Store()->SurveyQuestion;
  auto& tracker = *control->questPanel;
  const bool hasSurvey = survey && !survey->question_url().empty();
  control->goSurvey->SetActive(hasSurvey);
  if (hasSurvey) {
    SetTxt(control->lbSurveyTitle, survey->question_title());
    tracker.passport.root->SetActive(false);
  } else if (DataManager::Instance()->IsFunctionOpen(FunctionType::Passport)) {
    tracker.RefreshShowQuest(Proto::Com::QT_PassportDaily);
  }
  tracker.RepositionQuestGrid();
}

// ---- The story is over

void MainCityScreen::OpenAllCompleteTip() {
  auto store = Store();
  const bool isComplete = !store->GetSignStrValueWithOutClear("IsAllComplete").empty();
  Show(control->btnAllComplete, isComplete);
  control->gridTopRight->Reposition();
  if (!isComplete || !store->GetSignStrValueWithOutClear("IsShowAllComplete").empty()) return;
  AllCompleteTip::isWait = true;
  OnClickBtnAllComplete();
}
void MainCityScreen::OnClickBtnAllComplete() {
  AttachAsset("Prefab/UI/$MainCityScreen/$AllCompleteTip/AllCompleteTip.prefab", control->object);
}
