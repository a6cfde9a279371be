/*
 * Runs the hub of the god challenge: its modes, the choice of helpers and the matching that leads
 * into a battle. Opening builds the lists, sends requests and picks a first mode; answers come in
 * later through the Refresh and Notify methods. wanted_ is the mode touched last, while COGMode in
 * the store is the one a battle starts in, and the two can differ while a quick season is on its
 * way. EnterQuickMatch takes level and mode from the store, so both must be set before it.
 */
#include "features/challenges/gods/COGMainScreen.h"

#include <algorithm>

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "core/ex/RecordParts.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_instance.pb.h"
#include "features/challenges/gods/COGInstanceList.h"
#include "features/challenges/gods/COGScreenControl.h"
#include "features/challenges/gods/GodRules.h"
#include "features/challenges/gods/quick/COGQuickDetailScreen.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/send/GodChallenge.h"
#include "net/send/Shop.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/MainButton.h"

using enum COG_MODE;

class ExchangeShopScreen;

void COGScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goLoading", goLoading)("lbBattleCancel", lbBattleCancel)("lbBtnStore", lbBtnStore)("singleMode", singleMode);
  f("singleModeIcon", singleModeIcon, Optional)("lbSingle", lbSingle)("spSingle", spSingle);
  f("iconSingleffect", iconSingleffect, Optional)("singleLock", singleLock)("quickMode", quickMode);
  f("quickModeIcon", quickModeIcon, Optional)("lbQuick", lbQuick)("spQuick", spQuick);
  f("iconQuickEffect", iconQuickEffect, Optional)("quickLock", quickLock);
  f("singleModeScreenCtrl", singleModeScreenCtrl)("quickModeScreenCtrl", quickModeScreenCtrl);
  f("netModeScreenCtrl", netModeScreenCtrl)("btnGoChallengeShop", btnGoChallengeShop)("checkMultip", checkMultip);
  f("checkMultipOKBtn", checkMultipOKBtn)("checkMultipCloseBtn", checkMultipCloseBtn);
  f("gridFridendList", gridFridendList, 5)("checkMultipRefreshBtn", checkMultipRefreshBtn);
  f("costRefresh", costRefresh)("costRefreshCount", costRefreshCount)("bg", bg)("bgTexture", bgTexture, Optional);
  f("blackEdge", blackEdge, Optional);
}

// ---- Opening

void COGMainScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // A new day brings new runs and perhaps a new season, so everything is asked for again.
  Listen(DayMsg::NewDay, On<&COGMainScreen::Update>(this));
  // Spending or gaining the currency can change whether other helpers are affordable while their
  // panel is open.
  Listen(UIMsg::Refresh_Currency, On<&COGMainScreen::ShowWhetherPayable>(this));
  auto& c = *control;
  // The book is only hidden here; OnClickBack returns to it.
  if (auto book = GameUIRoots::Get<InstanceEntranceScreen>()) book->ScreenShow(false);
  TittleBar::ShowTittle(true, On<&COGMainScreen::OnClickBack>(this), GetUIText("uiCOGScreen_TipCog"));
  matching.Init(c.goLoading->object);
  // The list for the mode with helpers isn't made here but in RefreshSingle, once its season is
  // known. Until then singleInstLst is null.
  quickInstLst = c.quickModeScreenCtrl->Add<COGInstanceList>();
  netInstLst = c.netModeScreenCtrl->Add<COGInstanceList>();
  // These levels come from the local tables, so the list can be filled at once. The other two wait
  // for a season from the server.
  netInstLst->Init(NET, DataManager::Instance()->GetInstanceOfCOG());
  BindTabs();
  BindClick(c.btnGoChallengeShop, On<&COGMainScreen::GoChallengeShop>(this));
  BindHelp();

  AskForRuns();
  Show(c.checkMultip, false);
  // Needs the quick list from above, since showing that mode can go on to look up a level in it.
  ChooseFirstMode();
  c.onUpdate = On<&COGMainScreen::UpdateCountdown>(this);
  BindClick(c.checkMultipCloseBtn, {this, [this] { Show(control->checkMultip, false); }});
  BindClick(c.checkMultipRefreshBtn, On<&COGMainScreen::RefreshCheckMultiplayerClick>(this));
  // The value is an item and a count: "12;50" would mean 50 of item 12. With any other number of
  // parts both stay 0.
  const auto cost = Split(DataManager::Instance()->GetGlobalValue(GlobalType::COGrefreshCost, "0;0"), ';');
  if (cost.size() == 2) {
    RefreshCostItemid = Ex::ParseInt(cost[0]);
    RefreshCostCount = Ex::ParseInt(cost[1]);
  }
}

void COGMainScreen::AskForRuns() {
  CClientSendMessage::SendCOGGetInfo();
  CClientSendMessage::SendCOGTeamSEASONReq(AppGlobal::GetChannelId());
  CClientSendMessage::SendCOGOffRewardTimesReq();
}

// The quick season is fetched only if that mode is the wanted one, because switchQuickMode would
// otherwise pull the player away from another tab.
void COGMainScreen::Update() {
  AskForRuns();
  if (wanted_ == QUICK) switchQuickMode();                                  // with the levels of its season
  // Asks again for the level tapped last, so the open details get the ranking of the current
  // season, or a tip if the level is no longer part of it.
  if (GameUIRoots::Get<COGQuickDetailScreen>()) quickInstLst->AskSeason();  // its ranking, too
}

void COGMainScreen::InitLanguage() {
  control->lbBattleCancel->SetText(GetUIText("UIPopDialogCancel"));
  control->lbSingle->SetText(GetUIText("uiCOGScreen_CooperationBtn"));
  control->lbQuick->SetText(GetUIText("uiCOGScreen_QuickPassBtn"));
  control->lbBtnStore->SetText(GetUIText("uiGodChallengeEnterShop"));
}

// Panels without a help button are passed over. The handler holds a copy of the key and looks up
// the text only on the click.
void COGMainScreen::BindHelp() {
  for (UIControlBase* panel : std::initializer_list<UIControlBase*>{
           control->singleModeScreenCtrl.Get(), control->quickModeScreenCtrl.Get(), control->netModeScreenCtrl.Get()})
    if (panel->btnSystemHelper)
      BindClick(panel->btnSystemHelper, [key = panel->systemHelperStrId](auto) {
        Click();
        GameUIRoots::ShowHelperDialog(GetUIText(key));
      });
}

// ---- Tabs

// What a mode that isn't open yet looks like stands in its row: 0 as usual, 1 locked, 2 locked with the reason, and
// otherwise it doesn't show.
static int32 LookOf(FunctionType mode) {
  auto row = DataManager::Instance()->GetFunctionOpen(mode);
  // An open mode gives 0 whatever its row says. A closed one without a row gives -1, and BindTabs
  // hides its tab.
  return DataManager::Instance()->IsFunctionOpen(mode) ? 0 : row ? row->front_show() : -1;
}

void COGMainScreen::BindTabs() {
  struct Tab {
    FunctionType function;
    Handle<SceneObject> button, lock;
    Action<> choose, chooseLocked;
  };
  // A locked quick tab still asks the server for the season, whereas a locked single tab only
  // shows a tip.
  const Tab tabs[] = {{FunctionType::COGQuick, control->quickMode, control->quickLock,
                       On<&COGMainScreen::switchQuickMode>(this), On<&COGMainScreen::switchQuickMode>(this)},
                      {FunctionType::COGSingle, control->singleMode, control->singleLock,
                       On<&COGMainScreen::switchSingleMode>(this), [] { Tip("PushTipFunctionNotOpen"); }}};
  for (auto& tab : tabs) {
    const int32 look = LookOf(tab.function);
    Show(tab.lock, look == 1 || look == 2);
    Show(tab.button, look >= 0 && look <= 2);
    // Look 0 takes the usual action and 1 the locked one. Look 2 replaces both with a check that
    // tells the reason.
    auto choose = look == 1 ? tab.chooseLocked : tab.choose;
    if (look == 2)
      choose = [function = tab.function] {
        ExFunctionOpen::CheckFunctionOpen(function, GetUIText("UIUnlockTips_CommonUnlock"), true);
      };
    // The action is copied into the handler because the table of tabs ends with this method.
    BindClick(tab.button, [choose](auto) { choose(); });
  }
}

// Whoever comes back from a battle goes on in its mode.
void COGMainScreen::ChooseFirstMode() {
  // A reference, so that writing 0 clears the state manager's own value. After a quick run it is
  // left standing, since BackToQuickDetail needs it once the season's levels have arrived.
  int32& from = GameAppStateManager::Instance()->backToWorld;
  if (from == Proto::CS::IT_COG_Quick) {
    Init(QUICK);
  } else if (from == Proto::CS::IT_COG_Offline) {
    Init(multiplayer);
    from = 0;
  }
  // Set after the calls of Init above, which may have replaced the default.
  Store()->COGMode = wanted_ = defaultCOGMode;
  // If the quick mode isn't open, its panel is shown without a request for the season.
  if (defaultCOGMode == QUICK && LookOf(FunctionType::COGQuick) == 0)
    switchQuickMode();
  else
    updateModeShow(defaultCOGMode);
}

void COGMainScreen::updateModeShow(COG_MODE mode) {
  auto& c = *control;
  Show(c.singleModeScreenCtrl, mode == multiplayer);
  Show(c.quickModeScreenCtrl, mode == QUICK);
  Show(c.netModeScreenCtrl, mode == NET);
  // The net mode has no tab of its own, so the two tabs keep the look they had.
  if (mode == NET) return;
  constexpr Color kChosen{185 / 255.0f, 185 / 255.0f, 183 / 255.0f, 1},
      kOther{128 / 255.0f, 128 / 255.0f, 128 / 255.0f, 1};
  auto look = [&](bool isChosen, Handle<Sprite> back, Handle<Label> caption, Handle<SceneObject> effect) {
    back->spriteName = isChosen ? "Btn_Select3" : "Btn_Select2";
    back->color = caption->color = isChosen ? kChosen : kOther;
    Show(effect, isChosen);
  };
  look(mode == multiplayer, c.spSingle, c.lbSingle, c.iconSingleffect);
  look(mode == QUICK, c.spQuick, c.lbQuick, c.iconQuickEffect);
  // When refreshQuickLst comes through here, the list has just been filled and the level of the
  // last run can be found.
  if (mode == QUICK) BackToQuickDetail();
}

// After a quick run its level opens by itself.
void COGMainScreen::BackToQuickDetail() {
  int32& from = GameAppStateManager::Instance()->backToWorld;
  if (from != Proto::CS::IT_COG_Quick) return;
  if (auto item = quickInstLst->Find(Store()->ShowCurInstance)) {
    Store()->COGCurrentInstanceId = Store()->ShowCurInstance;
    // A release without a press acts as a tap and starts the chain of requests for season and
    // ranking.
    quickInstLst->OnPressInstance(item, false);
  }
  // Cleared even if the level wasn't found, so that later visits to the tab don't open the details
  // again.
  from = 0;
}

void COGMainScreen::switchSingleMode() {
  // wanted_ changes too, so a quick season that arrives late fills its list without taking the
  // screen over.
  Store()->COGMode = wanted_ = multiplayer;
  updateModeShow(multiplayer);
}
void COGMainScreen::switchNetMode() {
  Store()->COGMode = wanted_ = NET;
  updateModeShow(NET);
}

// Only notes the wish and asks for the season. The store's mode and the panel change in
// refreshQuickLst, when there are levels to show; until then the old mode stays visible.
void COGMainScreen::switchQuickMode() {
  wanted_ = QUICK;
  auto take = [this](const std::string& json) {
    auto season = FromJson<RecRankSeason>(json);
    if (!season) return Tip("uiCOGQuickModeNotOpen");
    // Must come before refreshQuickLst, because the items read their records from this season
    // while they are built.
    ProxyUser::Instance()->RankSeason = season;
    refreshQuickLst(*season);
    CClientSendMessage::SendCOGOffRankRewardReq(ExRankId::RankType(*season), ExRankId::RankIndex(*season));
  };
  CClientSendMessage::SendCOGOffRankSeasonReq(AppGlobal::RankTypeQuickCOG, {this, take},
                                              {this, [] { Tip("uiCOGQuickModeNotOpen"); }});
}

// Takes the levels in the order of the season's ids and drops ids that have no row. If nothing is
// left, the old list stays and a tip appears.
void COGMainScreen::refreshQuickLst(const RecRankSeason& season) {
  const auto all = DataManager::Instance()->GetInstanceOfQuickCOG();
  Rows<Data::Instance> levels;
  for (int32 id : season.ActiveLvIdArr)
    if (auto level = GodRules::FindLevel(all, id)) levels.push_back(level);
  if (levels.empty()) return Tip("uiCOGQuickModeNotOpen");
  quickInstLst->Init(QUICK, levels);
  // The player may have touched another tab in the meantime. The list is filled by then, but the
  // screen stays where it is.
  if (wanted_ != QUICK) return;
  Store()->COGMode = QUICK;
  updateModeShow(QUICK);
}

void COGMainScreen::RefreshSingle() {
  constexpr size_t kFewest = 3;
  Rows<Data::Instance> levels;
  // Id and difficulty must both match: a row with the right id but another difficulty isn't part
  // of the season.
  for (auto level : DataManager::Instance()->GetInstanceOfCOGOffline())
    if (std::ranges::any_of(Store()->cC_COG_TEAM_SEASONInfo->instanceinfos(), [&](auto& one) {
          return one.instanceid() == level->id() && one.instance_diff() == level->diffcult();
        }))
      levels.push_back(level);
  // A shorter season is logged and dropped, and the list on the screen remains as it was.
  if (levels.size() < kFewest) return Console::Error("A season of god challenges has too few levels");
  // Made once; later seasons refill the same list.
  if (!singleInstLst) singleInstLst = control->singleModeScreenCtrl->Add<COGInstanceList>();
  singleInstLst->Init(multiplayer, levels);
}

void COGMainScreen::RefreshQuickRanking() { quickInstLst->RefeshRankListData(); }

// ---- How long the seasons last

bool COGMainScreen::UpdateSingleInfo(int32& day, int32& hour, int32& minute, int32& second) {
  constexpr int32 kDay = 86400, kHour = 3600;
  // Without a season the four numbers stay untouched, so callers should set them to 0 beforehand.
  if (!Store()->IsSingleInfo()) return false;
  const auto left =
      static_cast<int32>(Store()->cC_COG_TEAM_SEASONInfo->end_time() - ProxyUser::Instance()->ServerTime());
  // With 93784 seconds left: 1 day, a rest of 7384 that holds 2 hours, then 184 seconds beyond the
  // full hours, which make 3 minutes and 4 seconds.
  day = left / kDay;
  hour = left % kDay / kHour;
  minute = left % kHour / 60;
  second = left % 60;
  return true;
}

void COGMainScreen::UpdateCountdown() {
  auto show = [](COGSingleScreenControl& panel, bool isRunning, int32 day, int32 hour, int32 minute) {
    // Whole minutes only: 1 day, 2 hours and 3 minutes give 93780. Starting with int64 keeps the
    // whole product in 64 bits.
    const int64 left = ((int64{day} * 24 + hour) * 60 + minute) * 60;
    panel.lbSurplusTime->SetText(GetUIText("uiCOGScreen_lbDownTime", {Ex::FormatTimeStrWithDays(left)}));
    Show(panel.lbSurplusTime->object->Parent(), isRunning);
    Show(panel.RightgroupScroll, isRunning);
    Show(panel.noOpenSea, !isRunning && !UINetWaitting::KeepsInputAway());  // the answer may still be on its way
  };
  ProxyUser::QuickCOGInfo quick;
  const bool isQuickRunning = ProxyUser::Instance()->UpdateQuickCOGInfo(quick);
  show(*control->quickModeScreenCtrl, isQuickRunning, quick.day, quick.hour, quick.minute);
  const std::string runs = std::to_string(quick.remain) + "/" + std::to_string(quick.total);
  control->quickModeScreenCtrl->lbSurplusTimes->SetText(quick.total > 0 ? runs : "");  // not known yet
  ShowLack(control->quickModeScreenCtrl->lbSurplusTimes, quick.remain < 1, ToColor(0xf0c261));
  int32 day = 0, hour = 0, minute = 0, second = 0;
  const bool isSingleRunning = UpdateSingleInfo(day, hour, minute, second);
  show(*control->singleModeScreenCtrl, isSingleRunning, day, hour, minute);
}

// ---- Helpers

void COGMainScreen::ChooseHelpers(int32 level) {
  // RefreshCheckMultiplayer gives the items of the grid one offer each by index, so there must be
  // no fewer offers than items.
  constexpr int32 kFewest = 5;
  // The level travels with the handler, as the store learns of it only when the player confirms.
  BindClick(control->checkMultipOKBtn, {this, [this, level] { ConfirmHelpers(level); }});
  // Offers that are already there are shown at once. Otherwise the panel waits for the server's
  // answer.
  auto offers = Store()->cC_COG_TEAMPlayerListRes;
  if (offers && offers->info_size() >= kFewest)
    RefreshCheckMultiplayer();
  else
    CClientSendMessage::SendCOGTEAMPlayerListReq(AppGlobal::GetChannelId());
}

void COGMainScreen::RefreshCheckMultiplayer() {
  auto offers = Store()->cC_COG_TEAMPlayerListRes;
  // The choice starts from nothing each time, both in the store and in the items' own list, so
  // that helpers from earlier offers don't count.
  Store()->creatCOGFriendList.clear();
  COGQuickFriendItem::checkItem().clear();
  Show(control->checkMultip, true);
  for (int32 i = 0; auto& item : control->gridFridendList) {
    item->Init({offers, offers->mutable_info(i++)});
    item->IToggle->onChange.Add(On<&COGMainScreen::MarkBattle>(this));
  }
  // With the choice just emptied, the button has to lose its mark now, not at the first toggle.
  MarkBattle();
  control->costRefreshCount->SetText(std::to_string(RefreshCostCount));
  ShowWhetherPayable();
}
// The number must be met exactly; fewer helpers don't do.
static bool HasHelpers() { return Store()->creatCOGFriendList.size() == COGQuickFriendItem::maxCheck; }
void COGMainScreen::MarkBattle() { MarkMain(control->checkMultipOKBtn, HasHelpers()); }
bool COGMainScreen::CanPayOthers() const {
  // A count of 0, as with a missing setting, can always be paid.
  return Store()->GetRoleBagItemVoQtyByDataId(RefreshCostItemid) >= RefreshCostCount;
}
void COGMainScreen::ShowWhetherPayable() { ShowLack(control->costRefreshCount, !CanPayOthers(), ToColor(0xf2e8d1)); }

void COGMainScreen::RefreshCheckMultiplayerClick() {
  constexpr float kPause = 3;  // s
  // Checked before the pause, so a refusal for lack of money doesn't use up the player's turn.
  if (!CanPayOthers()) return Refuse("EcRoleDiamondNoEnough");
  // The first tap lowers the flag and the timer raises it 3 seconds later. After a tap at 0 s, one
  // at 1 s is refused and one at 4 s passes; the refused one doesn't prolong the wait.
  if (!std::exchange(spaceOp, false)) return Refuse("PushTipDontDoubleClick");
  control->Invoke({this, [this] { spaceOp = true; }}, kPause);
  CClientSendMessage::SendCOGTEAMPlayerListReq(AppGlobal::GetChannelId());
}

void COGMainScreen::ConfirmHelpers(int32 level) {
  if (!HasHelpers()) return Refuse("PushTipSelectTwoAssist");
  auto store = Store();
  std::vector<uint64> helpers;
  for (auto& helper : store->creatCOGFriendList) helpers.push_back(helper->roleinfo().id());
  CClientSendMessage::SendCOGTEAMHELPREWARDReq(helpers);
  // Must be set before EnterQuickMatch, which reads the level from the store.
  store->COGCurrentInstanceId = level;
  EnterQuickMatch();
}

// ---- Into the battle

void COGMainScreen::EnterQuickMatch() {
  SoundManager::PlayUISound(UISoundID::Matching);
  // While a matching is under way a further call ends here, so no second request goes out.
  if (IsMatching() || !GodRules::MayStart(AppGlobal::CanCOG())) return;
  const int32 level = Store()->COGCurrentInstanceId;
  const COG_MODE mode = Store()->COGMode;
  // The list may be null, as the one with helpers is before its season has come. Then the check
  // below is left out.
  auto list = mode == multiplayer ? singleInstLst : mode == QUICK ? quickInstLst : netInstLst;
  if (list && !list->IsCurrentInstanceCanEnter(level)) return;  // an advert can be faster than the season's list
  if (mode == NET)
    CClientSendMessage::SendCOGQuickMatch(level);
  else
    CClientSendMessage::SendCOGOfflineQuickMatch(level);
  matching.Begin(On<&COGMainScreen::cancelCOGMatch>(this));
}

void COGMainScreen::cancelCOGMatch() {
  // Relies on level and mode in the store still being those the matching began with, since they
  // decide what is cancelled and by which message.
  const int32 level = Store()->COGCurrentInstanceId;
  matching.EndLater(this);
  if (Store()->COGMode != NET) return CClientSendMessage::SendCOGOfflineCancelQuickMatch(level);
  CClientSendMessage::SendCOGCancelQuickMatch(level);
}

void COGMainScreen::NotifyQuickMatchResult(bool isSuccess) {
  // Success changes nothing yet: the matching goes on until the battle is entered, cancelled or
  // fails.
  if (isSuccess) return;
  Tip("ECCOGFastMatchingFail");
  matching.End();
}

void COGMainScreen::NotifyEnterBattleTrap() {
  matching.EnterBattle(this, Store()->COGMode == NET ? GameAppState::BattleCOG : GameAppState::BattleCOGOffline);
  TittleBar::ShowTittle(false);
}

void COGMainScreen::NotifyLeaveResult(bool) { Logger::Debug(LoggerChannel::NET_CHANNEL, "NotifyLeaveResult"); }

// ---- Leaving

void COGMainScreen::GoChallengeShop() {
  Click();
  CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq();
}

void COGMainScreen::OnClose() {
  // A second call does nothing, so the cancellation below isn't sent twice.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  // Whoever closes the screen gives up the matching as well, or the server would go on without a
  // screen to follow it.
  if (IsMatching()) cancelCOGMatch();
}

void COGMainScreen::OnClickBack() {
  TittleBar::ShowTittle(false);
  OnClose();
  InstanceEntranceScreen::BackToBook();
}

SCREEN(COGMainScreen);
