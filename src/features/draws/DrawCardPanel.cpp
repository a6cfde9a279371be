/*
 * Runs the screen of draws: choosing a pool, paying and asking for draws, and claiming the chest
 * for many draws. A list of pools from the server is sorted and set up as a carousel, and
 * ChangeSelectPool redraws what depends on the chosen one. Clicks go through DrawCard, which
 * checks the tickets, to DrawCardReq; ChangeProcess later updates counters and currencies on a
 * message. The chosen pool lives in the store, while reward and pools point into the server's
 * reply and keep it alive. The stage, camera, sound and title that OnLoadSuccess switches on are
 * switched back by OnClose.
 */
#include "features/draws/DrawCardPanel.h"

#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "cs/cs_draw.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "engine/animation/Animator.h"
#include "features/chapters/DiceRotate.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/draws/DrawCardPanelControl.h"
#include "features/draws/DrawDragSelect.h"
#include "features/draws/DrawHistory.h"
#include "features/draws/DrawLimits.h"
#include "features/draws/DrawPoolRewardsShowPanel.h"
#include "features/draws/DrawProbabilityPanel.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/pay/PackageShop.h"
#include "features/soulcores/SkillLInkTips.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/growth/SoulCoreUpItem.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Draws.h"
#include "net/send/Guild.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/CountField.h"
#include "ui/widgets/lists/CustomScrollView.h"

using enum UISoundID;

static int32 Owned(int32 item) { return Store()->GetRoleBagItemVoQtyByDataId(item); }

// ---- Its widgets

void DrawCardPanelControl::CheckVal() {
  // Text that is no number counts as 1, and a number is brought into the range from 1 to
  // kMostAtOnce, so 0 becomes 1.
  const auto count = ParseNumber<int32>(inputDrawConst->Value());
  inputDrawConst->SetValue(std::to_string(std::clamp(count.value_or(1), 1, kMostAtOnce)));
}
void DrawCardPanelControl::InputVal() {
  KeepCount(*inputDrawConst, kMostAtOnce);
  if (inputDrawConst->Value() == "0") CheckVal();
}

void DrawCardPanelControl::OnEnable() {
  Show(btnGuideGift, Store()->GetSignStrValueWithOutClear("ZUDEGuideFinish").empty());
  auto stage = MainCityTimeLineCtrl::Instance;
  if (stage && stage->DrawCamera01 && stage->pos1) stage->DrawCamera01->SetPosition(stage->pos1->Position());
  // OnLoadSuccess sets this to StartCountDown, so each enabling starts the countdown that ended
  // when the panel was hidden.
  onShown();
}

void DrawCardPanelControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnOne", btnOne)("btnOneToggle", btnOneToggle, Optional)("btnTen", btnTen)("btnTenToggle", btnTenToggle, Optional);
  f("inputDrawConst", inputDrawConst)("btnAdd", btnAdd)("btnDel", btnDel)("SprCost", SprCost);
  f("goTicketBase", goTicketBase)("goDownHandEff", goDownHandEff)("goUpHandEff", goUpHandEff)("guidePanel", guidePanel);
  f("lbHighPieces", lbHighPieces)("lbLowPieces", lbLowPieces)("lbHighTicket", lbHighTicket);
  f("lbLowTicket", lbLowTicket)("lbHighCurrency", lbHighCurrency)("lbLowCurrency", lbLowCurrency);
  f("btnAddCurrency", btnAddCurrency)("btnAddLowCurrency", btnAddLowCurrency)("btnAddHighTrick", btnAddHighTrick);
  f("lbPoolName", lbPoolName)("lbDrawCount", lbDrawCount)("lbTime", lbTime)("sprPoolProcess", sprPoolProcess);
  f("labPoolProcess", labPoolProcess)("noPreviewYoke", noPreviewYoke)("btnYokePreview", btnYokePreview);
  f("sprTotalProcess", sprTotalProcess)("labTotalProcess", labTotalProcess)("btnGetTexture", btnGetTexture);
  f("goTip", goTip)("btnCloseTip", btnCloseTip)("goLottery", goLottery)("goChest", goChest)("goDice", goDice);
  f("diceRotate", diceRotate)("chestAnimator", chestAnimator, Optional)("effChest", effChest);
  f("aniEff", aniEff, Optional)("effOpen", effOpen)("btnLottery", btnLottery)("btnCancelLottery", btnCancelLottery);
  f("Process_Eff", Process_Eff)("FanLi_Eff", FanLi_Eff)("Teature_Eff", Teature_Eff)("sprRoleCore", sprRoleCore);
  f("sprMask", sprMask)("spineParent", spineParent)("btnSpine", btnSpine)("customScroll", customScroll);
  f("dragSelectPanel", dragSelectPanel)("rewardPanel", rewardPanel)("probabilityPanel", probabilityPanel);
  f("drawHistory", drawHistory)("packageShop", packageShop, Optional)("sprUpIcon", sprUpIcon);
  f("upSoulCoreList", upSoulCoreList, 5)("gridSoulCoreList", gridSoulCoreList)("sprBack", sprBack);
  f("backCloseAd", backCloseAd)("btnReturn", btnReturn)("btnExchange", btnExchange)("btnShowRewards", btnShowRewards);
  f("btnDetial", btnDetial)("btnShowAd", btnShowAd)("btnHistory", btnHistory)("btnGift", btnGift);
  f("btnGuideGift", btnGuideGift)("btnPackageShop", btnPackageShop)("btnPedestals", btnPedestals);
}

// ---- Opening and closing

void DrawCardPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  BindClick(c.btnOne, On<&DrawCardPanel::OnClickOne>(this));
  BindClick(c.btnTen, On<&DrawCardPanel::OnClickTen>(this));
  BindClick(c.btnAdd, {this, [this] { AddCount(1); }});
  BindClick(c.btnDel, {this, [this] { AddCount(-1); }});
  for (auto& toggle : {c.btnOneToggle, c.btnTenToggle})
    BindClick(toggle, [](auto) { SoundManager::PlayUISound(BtnNormalClick); });
  c.inputDrawConst->onChange.Add(On<&DrawCardPanelControl::InputVal>(control.Get()));
  c.inputDrawConst->SetValue("1");
  BindClick(c.btnGetTexture, On<&DrawCardPanel::OnClickChest>(this));
  BindClick(c.btnCloseTip, {this, [this] { Show(control->goTip, false); }});
  BindClick(c.btnLottery, On<&DrawCardPanel::OnClickLottery>(this));
  BindClick(c.btnCancelLottery, On<&DrawCardPanel::OnClickCancelLottery>(this));
  BindClick(c.btnReturn, On<&DrawCardPanel::OnClickReturn>(this));
  BindClick(c.guidePanel, {this, [this] { ShowOneDrawGuide(false); }});
  BindLinks();
  for (auto& closed : {c.goTip, c.goLottery, c.goUpHandEff, c.guidePanel, c.sprBack->object, c.drawHistory->object,
                       c.rewardPanel->object, c.probabilityPanel->object})
    Show(closed, false);
  InitCurrency();
  c.onShown = On<&DrawCardPanel::StartCountDown>(this);

  Listen(MsgConst::Msg_GetDrawCardRes, On<&DrawCardPanel::OnMsg_ClickDrawAgain>(this));
  Listen(UIMsg::DrawCard_RefreshUi, On<&DrawCardPanel::ChangeProcess>(this));
  Listen(UIMsg::DrawCard_GetTotalReward, On<&DrawCardPanel::OnMsg_GetReward>(this));
  Listen(UIMsg::DrawCard_CustomItem_Center, On<&DrawCardPanel::OnMsg_CustomItem_Center>(this));
  Listen(UIMsg::Refresh_Currency, On<&DrawCardPanel::InitCurrency>(this));
  Listen(UIMsg::Shop_GetSaleShopInfo, Action<const Message<UIMsg>&>(this, [this](auto&) { CheckGiftBtn(false); }));

  GameUIRoots::ShowUILayout(false);
  if (auto stage = MainCityTimeLineCtrl::Instance) Show(stage->DrawCardTimeline, true);
  ShowCamera(true);
  StartSound(true);
  title_.emplace();
  CheckGiftBtn(false);
  RedPointManager::Instance()->SetDailyRefreshRedPoint(FunctionType::DrawCard);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::DrawTicketSoul, "", "");
  // The store may still hold the pool of an earlier visit. Once it is cleared, the first choice
  // differs from it, so ChangeSelectPool does not return early and fills the labels.
  selectPool() = nullptr;
  if (auto pools = Store()->DrawPool) UpdateOneDrawState(pools);
}

void DrawCardPanel::OnClickReturn() {
  GoBack();
  if (GameUIRoots::Get<SoulCoreBagScreen>()) TittleBar::ShowTittle(GetUIText("titlebar_soulcorebag"), false);
}

void DrawCardPanel::OnClose() {
  // Closed already or not loaded: there is nothing to switch back, and a second pass would repeat
  // the calls below.
  if (IsClosed() || !mPanelRoot) return ScreenBase::OnClose();
  StartSound(false);
  ScreenBase::OnClose();
  title_.reset();
  GameUIRoots::ShowUILayout(true);
  if (auto stage = MainCityTimeLineCtrl::Instance) Show(stage->DrawCardTimeline, false);
  ShowCamera(false);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
  // The tips hang on fixedLayout4, not on this panel's root, so they have to be removed by hand.
  if (yokeTip) Destroy(yokeTip->object);
}

void DrawCardPanel::SetActivity(bool show) {
  Show(mPanelRoot, show);
  InitCurrency();
}

// ---- Pools

DrawCardPanel::Pool& DrawCardPanel::selectPool() { return Store()->SelectPool; }

// One of the changing pools around a certain core.
bool DrawCardPanel::IsUpPool(const Proto::CS::DrawCardPoolInfo& pool) {
  return pool.upid() != 0 && pool.pooltype() != 1 && pool.pooltype() != 2;
}

void DrawCardPanel::UpdateOneDrawState(Shared<Proto::CS::ResDrawCardPoolList> reply) {
  // reward points into the reply and shares its ownership, so counts written through it later
  // change the reply itself.
  reward = {reply, reply->mutable_totalreward()};
  ShowTotalProcess();
  pools.clear();
  for (auto& pool : *reply->mutable_cardpoollist()) pools.push_back({reply, &pool});
  // Higher types come first, then later starts. The id is negated to turn its order round: with
  // ids 5 and 7, -5 is greater than -7, so 5 leads.
  std::ranges::stable_sort(pools, std::greater(), [](auto& pool) {
    return std::tuple(pool->pooltype(), pool->starttime(), -pool->cardpoolid());
  });
  InitCarousel();
  control->dragSelectPanel->RegisterUIEvents();
  SetProcessEffPosition();
}

void DrawCardPanel::ChangeSelectPool(Pool pool) {
  // Objects are compared, not ids. After a fresh reply the same pool is a new object, so the
  // labels are filled again.
  if (pool == selectPool()) return;
  // The old pool's sound is stopped before the selection moves and the new one's started after it,
  // since StartPoolSound is told only on or off.
  StartPoolSound(false);
  selectPool() = pool;
  StartPoolSound(true);
  auto& c = *control;
  c.SprCost->spriteName = pool->costitemid() == HighTicket ? "bg_Chouka" : "icon_lowJiangjuan";
  RefreshFingerEff();
  SetCenterEff();
  c.lbPoolName->SetText(GetUIText(pool->poolnmae()));
  UpdateLbDrawDes();
  const bool isUp = IsUpPool(*pool);
  Show(c.btnShowAd, isUp);
  Show(c.sprUpIcon, isUp);
  Show(c.sprPoolProcess->object->Parent(), isUp);
  // For a pool that is not an up pool this only stops the old countdown. That must happen before
  // lbTime is emptied below, or the routine would write there again.
  StartCountDown();
  if (isUp) {
    if (auto core = DataManager::Instance()->GetSoulcoreInfo(pool->upid()))
      SoulCoreBagItem::SetSoulCoreIcon(c.sprUpIcon, core->icon_res());
    ShowPity();
  } else {
    c.lbTime->SetText("");
    c.labPoolProcess->SetText("");
    c.sprPoolProcess->fillAmount = 0;
  }
  SetProcessEffPosition();
  UpdateUpPreview();
}

void DrawCardPanel::ShowPity() {
  const int32 draws = selectPool()->drawtime();
  control->labPoolProcess->SetText(std::to_string(draws) + "/" + std::to_string(kBestWithin));
  control->sprPoolProcess->fillAmount = static_cast<float>(draws) / kBestWithin;
}

void DrawCardPanel::UpdateLbDrawDes() {
  auto& pool = *selectPool();
  // Type 2 is neither up nor normal: it takes the text of up pools but shows no count. Type 1 is
  // normal, and so is a type 3 pool whose upid is 0.
  const bool isUp = IsUpPool(pool), isNormal = !isUp && pool.pooltype() != 2;
  control->noPreviewYoke->SetText(GetUIText(isNormal ? "UIDrawPanel_NormalDes" : "UIDrawPanel_UpDes"));
  control->lbDrawCount->SetText(isUp ? GetUIText("DrawPanel_UpInfo", {std::to_string(kGoodWithin - pool.drawtime2()),
                                                                      std::to_string(kBestWithin - pool.drawtime())})
                                     : "");
}

// Waits end with what is hidden: it begins anew whenever the panel is shown.
void DrawCardPanel::StartCountDown() {
  control->StopRoutine(std::exchange(countDown_, nullptr));
  if (selectPool() && IsUpPool(*selectPool())) countDown_ = StartRoutine(CountDown());
}

// Tells how long the pool is open, in the largest unit. When the time is up, the server is asked what there is now.
Routine DrawCardPanel::CountDown() {
  struct Unit {
    int32 seconds;
    const char* key;
  };
  // Largest first, since find_if takes the first match. 90000 s left match the day and show 1;
  // 3599 match the minute and show 59. At 0 or below nothing matches and the loop ends.
  static constexpr Unit kUnits[] = {{86400, "UIGoodItem_DayCountDown"},
                                    {3600, "UIGoodItem_HourCountDown"},
                                    {60, "UIGoodItem_MinCountDown"},
                                    {1, "UIGoodItem_CountDown"}};
  constexpr int32 kLookAgain = 10;  // s; the machine may have slept meanwhile
  while (true) {
    // Worked out anew from server time in each round instead of counted down, so late wakings do
    // not add up.
    const int64 left = selectPool()->endtime() - ProxyUser::Instance()->ServerTime();
    auto unit = std::ranges::find_if(kUnits, [&](auto& unit) { return left >= unit.seconds; });
    if (unit == std::end(kUnits)) break;
    control->lbTime->SetText(GetUIText(unit->key, {std::to_string(left / unit->seconds)}));
    // The last minute is followed second by second, larger units every 10 s: min(60, 10) is 10 and
    // min(1, 10) is 1.
    AWAIT(Seconds(static_cast<float>(std::min(unit->seconds, kLookAgain))));
  }
  AWAIT(Seconds(1));
  CClientSendMessage::SendDrawCardInfoReq();
}

// ---- What the role owns

void DrawCardPanel::InitCurrency() {
  auto& c = *control;
  const std::pair<Handle<Label>, int32> counts[] = {{c.lbHighPieces, HighPiece},      {c.lbLowPieces, LowPiece},
                                                    {c.lbHighCurrency, HighCurrency}, {c.lbLowCurrency, LowCurrency},
                                                    {c.lbHighTicket, HighTicket},     {c.lbLowTicket, LowTicket}};
  for (auto& [label, item] : counts) label->SetText(std::to_string(Owned(item)));
  RefreshFingerEff();
}

// A hand shows that ten draws can be had.
void DrawCardPanel::RefreshFingerEff() {
  // Ten tickets are enough and nine are not. Only the kind the chosen pool takes counts, and
  // during the guide the hand stays hidden.
  if (auto pool = selectPool())
    Show(control->goDownHandEff, !inGuide && Owned(pool->costitemid() == HighTicket ? HighTicket : LowTicket) > 9);
}

// ---- Draws

void DrawCardPanel::AddCount(int32 change) {
  SoundManager::PlayUISound(BtnNormalClick);
  // The result stays within the limits: minus at 1 leaves 1, plus at kMostAtOnce leaves that. Text
  // that is no number is left alone.
  if (auto count = ParseNumber<int32>(control->inputDrawConst->Value()))
    control->inputDrawConst->SetValue(std::to_string(std::clamp(*count + change, 1, kMostAtOnce)));
}

void DrawCardPanel::OnClickOne() {
  // btnOne draws the number in the field. CheckVal runs first and writes its correction back, so
  // the number drawn is the one shown.
  control->CheckVal();
  DrawCard(ParseNumber<int32>(control->inputDrawConst->Value()).value_or(1));
  if (inGuide) ShowOneDrawGuide(false);
}
void DrawCardPanel::OnClickTen() { DrawCard(10); }
// A message without a number gives 0, which DrawCard ignores.
void DrawCardPanel::OnMsg_ClickDrawAgain(const Message<MsgConst>& message) { DrawCard(message.data.Or(0)); }

// A ticket for each card. What is missing can be exchanged on the spot.
void DrawCardPanel::DrawCard(int32 count) {
  auto pool = selectPool();
  if (!pool || count < 1) return;
  const int32 owned = Owned(pool->costitemid());
  if (owned >= count) return DrawCardReq(count);
  SoundManager::PlayUISound(NoClick);
  // With 3 tickets and 10 draws wanted, 7 are offered for exchange; the request that follows is
  // for all 10.
  GameUIRoots::OpenExchangeHunShi(pool->costitemid(), count - owned,
                                  Action<>(this, [this, count] { DrawCardReq(count); }));
}

void DrawCardPanel::DrawCardReq(int32 count) {
  // Remembered because another pool may be chosen before the result comes; ChangeProcess judges
  // the draws by this one.
  lastDrawPool = selectPool();
  Proto::CS::ReqDrawCard request;
  request.set_cardpoolid(lastDrawPool->cardpoolid());
  request.set_activityid(lastDrawPool->activityid());
  request.set_drawcount(count);
  CClientSendMessage::SendDrawCardReq(request);
}

void DrawCardPanel::ChangeProcess(const Message<UIMsg>& message) {
  auto pool = lastDrawPool ? lastDrawPool : selectPool();
  if (!pool) return;
  // Only draws paid with HighTicket count towards the chest. The number is added here: a total of
  // 8 and a message of 10 give 18.
  if (pool->costitemid() == HighTicket) {
    reward->set_totaldrawcount(reward->totaldrawcount() + message.data.Or(0));
    ShowTotalProcess();
  }
  if (IsUpPool(*selectPool())) ShowPity();
  UpdateLbDrawDes();
  SetProcessEffPosition();
  InitCurrency();
}

// ---- The reward for many draws

void DrawCardPanel::ShowTotalProcess() {
  // Draws beyond the goal are cut to fit: 130 of 100 reads 100/100 with a full bar. If needed is 0
  // the bar stays empty and nothing is divided by 0.
  const int32 needed = reward->needdrawcount(), drawn = reward->totaldrawcount();
  control->labTotalProcess->SetText(std::to_string(std::min(drawn, needed)) + "/" + std::to_string(needed));
  control->sprTotalProcess->fillAmount =
      needed > 0 ? Maths::Clamp01(static_cast<float>(drawn) / static_cast<float>(needed)) : 0;
}

void DrawCardPanel::OnClickChest() {
  auto& c = *control;
  // The test for needdrawcount below 1 matters: with 0 of 0 the last test alone would let the
  // chest open.
  if (!reward || reward->needdrawcount() < 1 || reward->totaldrawcount() < reward->needdrawcount())
    return Show(c.goTip, true);
  SoundManager::PlayUISound(DrawChestClick);
  c.diceRotate->diffValue = 0.15f;
  // This only sets the scene; the reward is asked for in OnClickLottery. The buttons are shown
  // again because RollForReward hides them.
  for (auto& part : {c.goLottery, c.goChest, c.effChest, c.btnLottery, c.btnCancelLottery}) Show(part, true);
  for (auto& part : {c.goDice, c.effOpen}) Show(part, false);
  if (c.chestAnimator) c.chestAnimator->Play("ui_1");
}

void DrawCardPanel::OnClickLottery() {
  // exchange gives the old value, so only the first click sends. Until CloseLottery clears the
  // flag, cancelling does nothing either.
  if (!std::exchange(isInLottery, true)) CClientSendMessage::SendGetTotalRewardReq();
}
void DrawCardPanel::OnClickCancelLottery() {
  if (!isInLottery) CloseLottery();
}
void DrawCardPanel::CloseLottery() {
  isInLottery = false;
  for (auto& part : {control->goLottery, control->goChest, control->goDice}) Show(part, false);
}

// Without an answer the chest stays closed.
void DrawCardPanel::OnMsg_GetReward(const Message<UIMsg>& message) {
  auto reply = message.data.As<Shared<Proto::CS::ResGetTotalReward>>();
  // Closing also clears isInLottery; otherwise later clicks on btnLottery would send nothing.
  if (!reply) return CloseLottery();
  SoundManager::PlayUISound(DrawChest);
  StartRoutine(RollForReward(*reply));
}

// Opens the chest, rolls the dice and shows the items won. The reply is taken by value, since the
// routine goes on after the message handler has returned, and the finish callback keeps its own
// share. isInLottery stays set until the screen of items is closed.
Routine DrawCardPanel::RollForReward(Shared<Proto::CS::ResGetTotalReward> reply) {
  auto& c = *control;
  auto play = [&c](const char* chest) {
    if (c.chestAnimator) c.chestAnimator->Play(chest);
    if (c.aniEff) c.aniEff->Play("UI_huanrao_Anim", 0);
  };
  play("ui_2");
  for (auto& button : {c.btnLottery, c.btnCancelLottery}) Show(button, false);
  Show(c.effOpen, true);
  AWAIT(Seconds(1));
  Show(c.goDice, true);
  auto finish = Action<>(this, [this, reply] {
    GetItemScreen::Fill([this, reply](GetItemScreen& screen) {
      screen.AddItem(MapOf(reply->rewards()));
      screen.StartAction();
      screen.InitTitle("uiPopDialogGetItem");
      screen.SetOnCloseCallback(On<&DrawCardPanel::CloseLottery>(this));
    });
  });
  // Play is not awaited: the steps below go on without it, and the items come up through finish.
  c.diceRotate->Play(reply->multiple(), PlayType::rotate, finish, "Rin_DicePack_D12_1");
  play("ui_1");
  AWAIT(Seconds(0.05f));
  Show(c.effChest, false);
  Show(c.goChest, false);
  // The reply's total replaces the sum ChangeProcess has kept, before the label and bar are drawn
  // from it.
  reward->set_totaldrawcount(reply->totaldrawcount());
  ShowTotalProcess();
  SetProcessEffPosition();
  InitCurrency();
}

SCREEN(DrawCardPanel);
