/*
 * Runs the page of the two-wheel lottery: it fills the wheel, the ranks and the counters from the
 * manager, sends draws and takes in the replies. A button leads to Draw and its request; the reply
 * reaches OnDraw, which keeps it in resDraw and starts the turning or goes straight to the end.
 * From there until the result is shown isDrawing_ is set, which refuses further draws and puts off
 * a refresh of the page. UpdateTurntablePanel sets currentStep, on which the wheel, the ranks and
 * the buttons depend, so it has to run before them.
 */
#include "features/activities/lotteries/TurntableLotteryPanel.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/events/DayMsg.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/events/EventScreen.h"
#include "features/activities/lotteries/DrawnCoreCard.h"
#include "features/activities/lotteries/LotteryItem.h"
#include "features/city/MainCityScreen.h"
#include "features/draws/DrawHistory.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/RankRewardPanel.h"
#include "features/handbook/HandbookMusicPanel.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "features/soulcores/growth/SoulCoreUpItem.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Lotteries.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using Bus = MessageDispatcher<UIMsg>;
using enum UISoundID;

Ptr<TurntableLotteryInfoManager> TurntableLotteryPanel::InfoManager() {
  return Store()->EventInfoManager()->TurntableLotteryManager();
}
bool TurntableLotteryPanel::isEventHasRedPoint() { return RedPointManager::Instance()->CheckTurntableLottery(); }

void TurntableLotteryPanel::EventInitialize() {
  using Page = TurntableLotteryPanel;
  BindClick(steps[0].btnDrawOne, On<&Page::DrawOne1>(this));
  BindClick(steps[0].btnDrawTen, On<&Page::DrawTen1>(this));
  BindClick(steps[1].btnDrawOne, On<&Page::DrawOne2>(this));
  BindClick(steps[1].btnDrawTen, On<&Page::DrawTen2>(this));
  for (auto& step : steps) {
    BindClick(step.btnToken, On<&Page::OnClickBtnAddToken>(this));
    BindClick(step.btnHelp, On<&Page::OnClickBtnSystemHelp>(this));
  }
  BindClick(btnSkip, On<&Page::OnClickBtnSkilp>(this));
  BindClick(btnRankReward, On<&Page::OnClickBtnRankReward>(this));
  for (auto& button : {btnSoulCorePreview, btnSoulCoreSpine})
    BindClick(button, On<&Page::OnClickShowSoulCorePreview>(this));
  BindClick(btnDrawHistory, On<&Page::OnClickBtnDrawHistory>(this));
  BindClick(btnClosePreview, On<&Page::OnClickBtnClosePreview>(this));
  trTurntable->onFinished.Add(On<&Page::OnTurntableRotateFinish>(this));
  // If the screen closes in the middle of a draw, the player is still told what he has won. A page
  // without an event screen has nobody to tell it of the closing.
  if (eventScreen) eventScreen->AddOnCloseAction(On<&Page::TellPrizes>(this));
  Listen();
  UpdateTurntablePanel();
  LoadUIEff();
  SpreadBackground(bg, pcTexture, 1.33333f);
  SpreadBackground(bg2, nullptr, 1.33333f);
}

void TurntableLotteryPanel::Listen() {
  Bus::AddListener(UIMsg::Shop_TurntableLotteryPreview, On<&TurntableLotteryPanel::OnPreview>(this));
  Bus::AddListener(UIMsg::Shop_TurntableLotteryDraw, On<&TurntableLotteryPanel::OnDraw>(this));
  Bus::AddListener(UIMsg::Shop_TurntableLotteryDrawRecord, On<&TurntableLotteryPanel::OnDrawRecord>(this));
  Bus::AddListener(UIMsg::Item_Get, On<&TurntableLotteryPanel::OnItemGet>(this));
  Bus::AddListener(UIMsg::Item_Select, On<&TurntableLotteryPanel::OnItemSelect>(this));
  Bus::AddListener(UIMsg::Refresh_Currency, On<&TurntableLotteryPanel::ShowCounts>(this));
  Bus::AddListener(UIMsg::RedPoint_Refresh, On<&TurntableLotteryPanel::OnRedPointRefresh>(this));
  // A refresh would set wheel and pointer back to zero while they turn. During a draw the news is
  // only noted, and ShowDrawResult catches up on it.
  Bus::AddListener(UIMsg::Shop_TurntableLotteryInfo, {this, [this] {
                                                        hasNews_ = isDrawing_;
                                                        if (!isDrawing_) UpdateTurntablePanel();
                                                      }});
  MessageDispatcher<DayMsg>::AddListener(DayMsg::NewDay,
                                         {this, [] { CClientSendMessage::SendShopTurntableLotteryInfoReq(); }});
}

// ---- What it shows

void TurntableLotteryPanel::UpdateTurntablePanel() {
  auto manager = InfoManager();
  currentStep = manager->GetCurrentStep();
  auto info = manager->GetStepInfo(currentStep);
  // Before the server has told anything the step is 0 and the page stays as it is.
  if (!info) return;
  soulCoreId = manager->GetFinalSoulCoreId(currentStep);
  const auto [begin, end] = manager->ActivityDate();
  lbTimeCounter->SetText(GetUIText("UITurntableLottery_TimeCounter") + ServerPeriod(begin, end));
  // Steps count from 1, the array from 0: the second wheel is steps[1].
  for (int32 i = 0; i < 2; i++) {
    auto& step = steps[static_cast<size_t>(i)];
    const bool isIt = currentStep == i + 1;
    Show(step.panel, isIt);
    Show(step.btnHelp, isIt);
    if (!isIt) continue;
    // Both steps share one wheel, one clock and one skip toggle, which move to the places marked
    // in the current step's panel. The last two marks are optional; without them clock and toggle
    // stay where they are.
    turntableTra->localPosition = step.tablePlace->localPosition;
    if (step.timePlace) lbTimeCounter->object->localPosition = step.timePlace->localPosition;
    if (step.skipPlace) tgSkip->object->localPosition = step.skipPlace->localPosition;
    for (auto& sprite : {step.spIconToken, step.spConsume})
      ItemShowCompent::SetItemIconByItemId(sprite, info->tokenid());
  }
  pointer->Get<Sprite>()->spriteName = currentStep == 2 ? "pic_ZhuanPan_ZhiZhen" : "pic_ZhuanPan_ZhiZhen2";
  Show(btnSoulCorePreview, currentStep == 1);
  Show(btnRankReward, currentStep == 2);  // the first wheel's turns don't count there
  // The ranks, the figure and the single great reward belong to the second wheel and are filled
  // only for it.
  if (currentStep == 2) {
    stepTwoReward->effSortOrder = 25;
    stepTwoReward->SetItemIcon(soulCoreId, 1);
    BindClick(stepTwoReward->btnIcon, On<&TurntableLotteryPanel::OnClickShowSoulCorePreview>(this));
    spinePanel->LoadSpine(soulCoreId, 23);
    InitTLRankList();
    rankRewardPanel->Init(manager->RankRewardList(), manager->MyRank());
  }
  // Set back before the cells are filled, because UpdateLotteryItemList turns their words by the
  // wheel's angle.
  trPointer->object->localRotation = {};
  trTurntable->object->localRotation = {};
  ShowCounts();
  UpdateLotteryItemList();
}

void TurntableLotteryPanel::ShowCounts() {
  // Counts the tokens of both wheels, also of the one that is hidden, so a change of step finds
  // its number ready.
  for (int32 step = 1; step <= 2; step++)
    SetTxt(steps[static_cast<size_t>(step - 1)].lbCountToken,
           Store()->GetRoleBagItemNumByDataId(InfoManager()->GetTokenId(step)));
}

void TurntableLotteryPanel::UpdateLotteryItemList() {
  auto info = InfoManager()->GetStepInfo(currentStep);
  const int32 count = info->lotteryitemlist_size();
  // An empty list would mean a division by zero in the next step.
  if (count == 0) return;
  // 8 prizes stand 45 degrees apart, the one with index 3 at 135. AngleOf and GetCurrentIndex
  // reckon with the same interval.
  angleInterval = 360 / static_cast<float>(count);
  for (int32 i = 0; i < count; i++) {
    // Cells are kept and used again. If a wheel of 10 is followed by one of 8, the last two cells
    // are merely hidden below, so the size of the list can exceed the number of prizes.
    if (i >= static_cast<int32>(lotteryItemList.size()))
      lotteryItemList.push_back(AddChild(turnTable, lotteryItemTemplate));
    auto& cell = lotteryItemList[static_cast<size_t>(i)];
    // The cell gets a pointer into the manager's reply, not a copy of the prize.
    cell->InitTL({info, info->mutable_lotteryitemlist(i)}, angleInterval * static_cast<float>(i));
    cell->UpdateItemRotation(trTurntable->object->LocalEulerAngles().z);
  }
  for (size_t i = 0; i < lotteryItemList.size(); i++) Show(lotteryItemList[i], static_cast<int32>(i) < count);
  // With 7 draws left the label says 7, and Draw asks for just as many on the first wheel. With
  // one left the button would do the same as the single draw and is hidden.
  const int32 spins = std::min(InfoManager()->GetRemainLotteryCount(currentStep), 10);
  auto& step = steps[static_cast<size_t>(currentStep - 1)];
  SetTxt(step.lbDrawCount, GetUIText("UITurntableLottery_Spins", {std::to_string(spins)}));
  Show(step.btnDrawTen, spins > 1);
}

// The player's own row shines; how far it has come is told of it and its neighbours. Without a place, or far behind, he
// has one below the others.
void TurntableLotteryPanel::InitTLRankList() {
  const auto places = InfoManager()->RankList();
  auto mine = InfoManager()->MyRank();
  // A player without a place gets an empty row with his name; its index of 0 is what makes the row
  // below the others appear.
  if (!mine) mine = MakeShared<Proto::CS::TurntableLotteryRankInfo>();
  mine->set_name(Store()->RoleBaseInfo->name());
  auto fill = [](PlayerInfoItem& row, Shared<Proto::CS::TurntableLotteryRankInfo> place) {
    row.Init(place);
    // Progress is 100 for each draw: 12 draws show as 1200.
    if (place) SetTxt(row.lbState, GetUIText("uiExploreProgress", {std::to_string(place->drawtimes() * 100)}));
  };
  fill(*myRankItem, mine);
  Show(myRankItem->lbState, true);
  // Places 1 to 5 are found in the list itself, so the separate row is for 0 and for 6 and above.
  Show(myRankItem, mine->index() == 0 || mine->index() > 5);
  const size_t rows = rankItemList.size();
  // One past the end stands for no row of his own in the list.
  size_t own = rows;
  for (size_t i = 0; i < rows; i++) {
    auto place = i < places.size() ? places[i] : nullptr;
    fill(*rankItemList[i], place);
    if (place && place->roleid() == Store()->RoleBaseInfo->id()) own = i;
  }
  for (size_t i = 0; i < rows; i++) {  // without an own row: the last one
    Show(rankItemList[i]->goSelect, i == own);
    Show(rankItemList[i]->object->Find("First_Eff"), i != own);
    // With his row at index 2, rows 1 to 3 tell their progress. With 5 rows and none of his own,
    // own is 5 and i + 1 >= 5 leaves the last row, next to his place below. Rows without a player
    // tell nothing.
    Show(rankItemList[i]->lbState, i < places.size() && i + 1 >= own && i <= own + 1);
  }
  // Without a row of his own the light goes to the last one, as own would be past the end.
  LightRank(rankItemList[std::min(own, rows - 1)]->object);
}

void TurntableLotteryPanel::LightRank(Handle<SceneObject> row) {
  // Kept as one step for both cases: a light that is already there is only moved, a new one is
  // placed once it has loaded.
  auto place = [this, row] {
    rankLight_->SetParent(row, false);
    rankLight_->localPosition = {0, -95, 0};
    rankLight_->localScale = {100, 100, 1};
  };
  if (rankLight_) return place();
  AttachAsset("arts/effect/$2d_prefeb/$Common/UI_MyRank_eff.prefab", row,
              {this, [this, place](Handle<SceneObject> light) {
                 // Two calls before the first has loaded bring two lights; the later one takes
                 // over and the earlier is destroyed. It must be stored before place runs, which
                 // works on rankLight_.
                 Destroy(std::exchange(rankLight_, light));
                 place();
               }});
}

// ---- Buttons

void TurntableLotteryPanel::Draw(int32 step, bool isTen) {
  auto manager = InfoManager();
  if (isDrawing_) return;
  // Ten on the first wheel means as many as are left, at most 10; the second wheel asks for 10
  // whatever its stock.
  const int32 times = !isTen ? 1 : step == 1 ? std::min(manager->GetRemainLotteryCount(1), 10) : 10;
  const auto [token, one] = manager->OneToken(step);
  // The price for ten holds for exactly 10 draws. With 7 left on the first wheel the player pays 7
  // times the single price.
  const int32 price = times == 10 ? manager->TenToken(step).price : one * times;
  // Asked here so that a player who is short of tokens is offered the way to the shop and no
  // request goes out.
  if (Store()->GetRoleBagItemNumByDataId(token) < price) {
    return GameUIRoots::ShowDialogExImpl(GetUIText("UIPopTips_NotEnoughTitle"),
                                         GetUIText("UIEventScreen_TokenNotEnough"), PopDlgStyle::PS_YESNO,
                                         On<&TurntableLotteryPanel::GoToShop>());
  }
  RedPointManager::Instance()->SetIsNewTurntableLotteryToken(false);  // bought from here, too
  // Two ids go along: that of the whole lottery and that of the step's own wheel.
  CClientSendMessage::SendShopTurntableLotteryDrawReq(manager->ActivityId(), manager->GetStepInfo(step)->activityid(),
                                                      times);
}

void TurntableLotteryPanel::OnClickBtnAddToken() {
  ComeBackTo<EventScreen>([] { EventScreen::OpenningPage = ActivityEventSID::TurntableLottery; });
  // The screen is closed before the shop opens; GoToShop needs nothing of this page and can still
  // run then.
  GameUIRoots::Close<EventScreen>();
  GoToShop();
}
void TurntableLotteryPanel::GoToShop() {
  // Set before the shop is opened, so that it is there when the shop looks for its first page.
  PayShopScreen::defaultIndex = 2;
  if (auto city = GameUIRoots::Get<MainCityScreen>()) city->OnClickShop();
}
void TurntableLotteryPanel::OnClickBtnSystemHelp() {
  GameUIRoots::ShowHelperDialog(GetUIText(InfoManager()->GetRuleDes(currentStep)));
}
void TurntableLotteryPanel::OnClickBtnDrawHistory() {
  CClientSendMessage::SendTurntableDrawRecordReq(InfoManager()->ActivityId());
}
void TurntableLotteryPanel::OnClickBtnRankReward() {
  Show(rankRewardPanel, true);
  rankRewardPanel->Init(InfoManager()->RankRewardList(), InfoManager()->MyRank());
}
void TurntableLotteryPanel::OnClickBtnClosePreview() {
  Show(btnClosePreview, false);
  Show(goPreview, false);
}

void TurntableLotteryPanel::OnClickShowSoulCorePreview() {
  // Inside an event screen the preview is given the root of the whole screen, otherwise this page
  // alone.
  auto root = eventScreen ? eventScreen->mPanelRoot : object;
  // The id is copied into the action, since soulCoreId can change with the step before the preview
  // is open.
  GameUIRoots::Open<SoulCorePreviewScreen>({.post = [root, id = soulCoreId] {
    auto screen = GameUIRoots::Get<SoulCorePreviewScreen>();
    screen->SetLastUIScreen(false, {root});
    screen->OpenCrdCultivate(id, true);
    screen->afterTrial = [] {
      EventScreen::OpenningPage = ActivityEventSID::TurntableLottery;
      GameUIRoots::Open<EventScreen>();
    };
  }});
}

// ---- What it hears

void TurntableLotteryPanel::OnPreview(const Data& message) {
  // The object comes with the message and is kept, so that the close button knows what to hide.
  goPreview = message.data.As<SceneObject>();
  Show(btnClosePreview, true);
}
void TurntableLotteryPanel::OnItemSelect(const Data&) {
  // The message reaches this page even while another one is shown; a hidden page must not open its
  // preview.
  if (object->ActiveInHierarchy()) OnClickShowSoulCorePreview();
}
void TurntableLotteryPanel::OnRedPointRefresh(const Data& message) {
  // A message that names no type counts as ALL and is passed over here; only the type of the event
  // screen renews the point.
  if (message.data.Or(RedPointType::ALL) == RedPointType::EVENTSCREEN) SetRedPoint(isEventHasRedPoint());
}
void TurntableLotteryPanel::OnDrawRecord(const Data& message) {
  goDrawHistory->OpenTurntableDrawRecord(message.data.Or(Shared<Proto::CS::ResTurntableDrawRecord>()));
}
void TurntableLotteryPanel::OnDraw(const Data& message) {
  resDraw = message.data.Or(Shared<Proto::CS::ResShopTurntableLotteryDraw>());
  if (currentStep == 1)
    isStepOneFinish = resDraw->is_complete();
  else
    InitTLRankList();
  // Set before the way parts: EndUnturned leads to ShowDrawResult, which shows nothing without it.
  isDrawing_ = true;
  // With the toggle on, the wheel doesn't turn, but the cards and the list of prizes still come.
  if (tgSkip->Value()) return EndUnturned();
  rotateCoro = StartRoutine(RotateTurntable({resDraw->idlist().begin(), resDraw->idlist().end()}));
}

// ---- Its music. The screen makes all pages when it opens, and hides them at once

void TurntableLotteryPanel::OnEnable() {
  hasMusic_ = false;
  if (isDrawing_) EndUnturned();  // it was hidden in the middle of a draw
}
void TurntableLotteryPanel::OnDisable() {
  // A page that was hidden before its first Update never started its music and must leave the
  // city's alone.
  if (!hasMusic_) return;
  SetTurntableBGM(false);
  HandbookMusicPanel::PlayCityMusic();
}
// Two sounds make up the music, and one of them is played as a UI sound. Stopping the BGM doesn't
// name it, so it is stopped by itself.
void TurntableLotteryPanel::SetTurntableBGM(bool on) {
  if (on) {
    SoundManager::PlayUIBGM(TurntableDrumBgm, true);
    SoundManager::PlayUISound(TurntableLoopBgm);
  } else {
    SoundManager::StopAllBGM();
    SoundManager::StopUISound(TurntableLoopBgm);
  }
}

void TurntableLotteryPanel::Step::Fields(FieldList& f) {
  f("panel", panel)("btnDrawOne", btnDrawOne)("btnDrawTen", btnDrawTen)("btnToken", btnToken)("btnHelp", btnHelp);
  f("tablePlace", tablePlace)("timePlace", timePlace, Optional)("skipPlace", skipPlace, Optional)(
      "lbCountToken", lbCountToken)("lbDrawCount", lbDrawCount);
  f("spIconToken", spIconToken)("spConsume", spConsume);
}
void TurntableLotteryPanel::Fields(FieldList& f) {
  EventPage::Fields(f);
  // Code all over the page indexes steps with 0 and 1, so both entries are needed.
  f("steps", steps, 2)("turnTable", turnTable)("turntableTra", turntableTra)("pointer", pointer);
  f("lotteryItemTemplate", lotteryItemTemplate)("trTurntable", trTurntable)("trPointer", trPointer);
  f("lbTimeCounter", lbTimeCounter)("tgSkip", tgSkip)("btnSkip", btnSkip)("goSkip", goSkip);
  f("btnSoulCorePreview", btnSoulCorePreview)("btnSoulCoreSpine", btnSoulCoreSpine)("btnRankReward", btnRankReward);
  f("btnDrawHistory", btnDrawHistory)("btnClosePreview", btnClosePreview)("spinePanel", spinePanel);
  f("stepTwoReward", stepTwoReward)("rankItemList", rankItemList)("myRankItem", myRankItem);
  f("rankRewardPanel", rankRewardPanel)("goDrawHistory", goDrawHistory)("card", card);
  f("goPackage", goPackage, Optional)("goPurplePackage", goPurplePackage, Optional);
  f("goGoldPackage", goGoldPackage, Optional)("bg", bg, Optional)("bg2", bg2, Optional);
  f("pcTexture", pcTexture, Optional);
}
