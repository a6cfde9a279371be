#include "features/shop/GoodsAdScreen.h"

#include "account/ProxyUser.h"
#include "account/ReqServerControl.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ex/RecordParts.h"
#include "data/Language.h"
#include "data/data_transactions.pb.h"
#include "features/quests/soldier/SoliderTaskScreen.h"
#include "features/settings/GameSystemSetting.h"
#include "features/shop/FashionSalesScreen.h"
#include "features/shop/GoodsAdScreenControl.h"
#include "features/shop/SalesManager.h"
#include "features/shop/pay/KyvIAPManager.h"
#include "features/shop/pay/PayRecords.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using enum UISoundID;
class ChestLotteryScreen;

static constexpr int32 kFashionGift = 30006;
static constexpr const char* kCounter = "setting.version_push_ad_count";

void GoodsAdScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  c.lbBtnDetails->SetText(GetUIText("uiFashionDetail"));
  c.lbBtnBuy->SetText(GetUIText("uiFashionPurchaseNow"));
  for (auto& panel : {c.goNormalAD, c.goAD3, c.goAD4, c.goAD5}) Show(panel, false);
  BindClick(c.btnClose, {this, [this] {
                           SoundManager::PlayUISound(BtnBack);
                           showNextAd();
                         }});
  BindClick(c.btnDetails, {this, [this] {
                             SoundManager::PlayUISound(BtnNormalClick);
                             GameUIRoots::Open<FashionSalesScreen>();
                             OnClose();
                           }});
  BindClick(c.btnBuy, On<&GoodsAdScreen::OnClickBuy>(this));
  BindClick(c.btnAd3Details, On<&GoodsAdScreen::OnClickFashions>(this));
  BindClick(c.btnAd4Details, On<&GoodsAdScreen::OnClickTasks>(this));
  BindClick(c.btnAd5Details, {this, [this] {
                                OnClose();
                                GameUIRoots::Open<ChestLotteryScreen>();
                              }});
  c.Invoke(Action<>(this,
                    [this] {
                      const bool isRunning = bAutoPush || curState != GoodsAdState::Normal;
                      if (!isRunning) ShowGoodsAd(false);  // who has opened it said nothing about it
                    }),
           0);
}

// ---- Is there anything to show?

bool GoodsAdScreen::HaveGoodsAd() { return !SalesManager::isAcquiredFashionGift(kFashionGift); }
bool GoodsAdScreen::CheckShowAutoAd() { return !Store()->IsAllLotteried() || !addupTaskNotOpen; }

void GoodsAdScreen::CheckAddupTaskState() {
  ProxyUser::Instance()->ReqAddupTask(
      [](const Shared<RecAddupTask>& tasks) { addupTaskNotOpen = !tasks->IsOpen(ProxyUser::Instance()->ServerTime()); },
      [](int32) { addupTaskNotOpen = true; });
}

// ---- One after another

void GoodsAdScreen::ShowGoodsAd(bool isAutoPush) {
  bAutoPush = isAutoPush;
  if (isAutoPush) initAutoActivity();
  if (!IsClosed()) showNextAd();
}

void GoodsAdScreen::initAutoActivity() {
  std::vector<Action<>> events;
  if (!addupTaskNotOpen) events.emplace_back(On<&GoodsAdScreen::ShowTasks>(this));
  if (!Store()->IsAllLotteried()) events.emplace_back(On<&GoodsAdScreen::ShowLottery>(this));
  if (events.empty()) return;
  const int32 count = ExSwitchControl::GoodsAdShowCount(ProxyUser::Instance()->ServerControl->SwitchControl);
  if (count == 0) return OnClose();
  auto settings = AppGlobal::GameSetting();
  const int32 shown = settings->GetSetting(kCounter);
  const auto first = static_cast<size_t>(std::max(shown, 0));
  showAd1 = events[first % events.size()];
  if (count > 1) showAd2 = events[(first + 1) % events.size()];
  settings->SetSetting(kCounter, shown + (count > 1 ? 2 : 1));
}

void GoodsAdScreen::showNextAd() {
  for (auto& panel : {control->goAD3, control->goAD4, control->goAD5}) Show(panel, false);
  if (bAutoPush) {
    const bool isFirst = curPushState == PushAdState::Normal;
    const Action<> next = isFirst ? showAd1 : curPushState == PushAdState::PushAd1 ? showAd2 : nullptr;
    if (!next) return OnClose();
    curPushState = isFirst ? PushAdState::PushAd1 : PushAdState::PushAd2;
    return next();
  }
  switch (curState) {
    case GoodsAdState::Normal:
    case GoodsAdState::GoodsAd1:
    case GoodsAdState::GoodsAd2: return ShowFashions();
    case GoodsAdState::GoodsAd3: return ShowTasks();
    default: OnClose();
  }
}

static void Grow(Handle<SceneObject> advert) {
  Show(advert, true);
  auto tween = advert->Get<ScaleTween>();
  if (!tween) return;
  tween->ResetToBeginning();
  tween->PlayForward();
}

void GoodsAdScreen::ShowFashions() {
  curState = GoodsAdState::GoodsAd3;
  HaveGoodsAd() ? Grow(control->goAD3) : showNextAd();
}
void GoodsAdScreen::ShowTasks() {
  curState = GoodsAdState::ActivityAd1;
  if (addupTaskNotOpen) return showNextAd();
  Show(control->goAD4, true);
  SoundManager::PlayUISound(SickleFashionAd);
}
void GoodsAdScreen::ShowLottery() {
  curState = GoodsAdState::ActivityAd2;
  Store()->IsAllLotteried() ? showNextAd() : Grow(control->goAD5);
}

// ---- What they lead to

void GoodsAdScreen::OnClickBuy() {
  SoundManager::PlayUISound(BtnNormalClick);
  if (SalesManager::isAcquiredFashionGift(goodsData->id())) return Tip("uiFashionSalesRepeat");
  KyvIAPManager::Instance()->BuyItemTrigger(
      goodsData, EventResultWithPayStateInfo(this, [this](const PayStateInfo& result) {
        if (!result.IsSuccess)
          return Console::Error("Transaction " + std::to_string(result.PayItem->id()) + " failed: " + result.FailCode);
        SoundManager::PlayUISound(BtnBuyItem);
        KyvIAPManager::onBudanCallback(result);
        OnClose();
      }));
}

void GoodsAdScreen::OnClickFashions() {
  GameUIRoots::Open<FashionSalesScreen>({.post = Action<>(this, [this] {
                                           constexpr int32 kOfRoles = 4;  // TransactionType::RoleJob
                                           GameUIRoots::Get<FashionSalesScreen>()->SelectSalesItem(kOfRoles,
                                                                                                   kFashionGift);
                                           OnClose();
                                         })});
}

void GoodsAdScreen::OnClickTasks() {
  OnClose();
  GameUIRoots::Open<SoliderTaskScreen>(
      {.post = [] { GameUIRoots::Get<SoliderTaskScreen>()->FetchTask(TASK_TYPE::ADDUP); }});
}

SCREEN(GoodsAdScreen);
