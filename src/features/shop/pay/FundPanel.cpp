/*
 * Shows one kind of fund, normal or high, as a free and a paid list of rewards by level, with
 * buying, claiming and the unlocking show. Init must come first, as it hands over the shop's
 * state; InitFundInfo then picks the two funds of the kind and redraws the page. Clicks send
 * requests, and the replies come back as messages whose handlers redraw from TempShopInfo, so that
 * state has to be updated before they run. After a purchase the paid cells keep their locks until
 * a routine takes them off one by one and calls InitFundInfo at its end.
 */
#include "features/shop/pay/FundPanel.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Fashions.h"
#include "features/items/GetItemScreen.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/FashionPreviewScreen.h"
#include "lang/Text.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<UIMsg>;

static constexpr int32 kFirstCenter = 2;  // cell in the middle at the start

// High funds go by the role's top level and the others by its normal level. States and the current
// level's light both use this, so they agree.
static int32 LevelFor(bool isHigh) {
  auto role = Store()->RoleBaseInfo;
  return isHigh ? role->top_level() : role->level();
}
// Null for an item that isn't a fashion, which lets callers use it as a test too.
static Ptr<Data::FashionInfo> FashionOf(int32 id) {
  auto item = DataManager::Instance()->GetItemInfo(id);
  return item && item->type() == Proto::Com::IT_Fashion ? DataManager::Instance()->GetFashionDataByItem(item) : nullptr;
}

static bool IsChinese() { return AppGlobal::WordsLanguage == LanguageType::zh_CN; }
// Chinese joins number and name directly; other languages get a space and a name in lower case,
// such as "500 diamonds".
static std::string Counted(int32 count, int32 item) {
  const std::string name = DataManager::Instance()->GetItemName(item);
  return std::to_string(count) + (IsChinese() ? name : " " + Lower(name));
}

// ---- A level

void FundQuestItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbLevel", lbLevel, Optional)("templateReward", templateReward)("gridReward", gridReward);
  f("templateUnlockEff", templateUnlockEff, Optional)("templateAbleClaimEff", templateAbleClaimEff, Optional);
}

// Runs again on the same cell whenever the list is refreshed, so each part must also undo what an
// earlier state left, such as locks and effects.
void FundQuestItem::Init(Shared<FundQuestInfo> questInfo) {
  questInfo_ = questInfo;
  const std::string level = GetUIText("UIPassportScreen_ItemLevel", {std::to_string(questInfo->Level())});
  SetTxt(lbLevel, questInfo->isHigh ? "[91b9ff]" + level + "[-]" : level);
  const RewardState state = questInfo->GetQuestState(LevelFor(questInfo->isHigh));
  ShowRewards(rewards_, gridReward, templateReward, questInfo->RewardDic(), {.scale = 0.72f});
  for (size_t i = 0; i < rewards_.items.size(); i++) {
    auto& icon = *rewards_.items[i];
    icon.effSortOrder = 25;
    icon.SetLockState(state == RewardState::Lock);
    icon.SetClaimeState(state == RewardState::Claimed);
    Show(icon.highEffect, false);
    // The glow is created once, when a reward can first be claimed, and after that only shown or
    // hidden; creating it on each refresh would pile up copies.
    if (!icon.lowEffect && templateAbleClaimEff && state == RewardState::AbleClaim)
      icon.lowEffect = AddChild(icon.object, templateAbleClaimEff);
    Show(icon.lowEffect, state == RewardState::AbleClaim);
    // Comes after ShowRewards, which binds a click of its own. Rewards that are neither claimable
    // nor a fashion keep that one.
    const bool isFashion = static_cast<bool>(FashionOf(icon.mItemVo->itemId));
    if (state == RewardState::AbleClaim || isFashion) BindClick(icon.btnIcon, {this, [this, i] { OnClickReward(i); }});
  }
}

// The state is worked out at the click, so a level gained since Init counts. A claimable reward
// asks for the rewards of the whole kind at once, not just for this one. Otherwise the item's id
// goes out as Item_Select, which FundPanel answers with a preview if it is a fashion.
void FundQuestItem::OnClickReward(size_t place) {
  if (questInfo_->GetQuestState(LevelFor(questInfo_->isHigh)) == RewardState::AbleClaim)
    CClientSendMessage::SendShopFundGetAllRewardReq(questInfo_->isHigh);
  else
    Bus::SendMessage(UIMsg::Item_Select, 0, rewards_.items[place]->mItemVo->itemId);
}

// The page has a single light, so this moves it here from the cell that had it before.
void FundQuestItem::ShowLight(Handle<SceneObject> goLight) {
  goLight->SetParent(object, false);
  goLight->localPosition = {0, -52, 0};
}
void FundQuestItem::SetRewardItemLockState(bool isShow) {
  for (auto& icon : rewards_.items) icon->SetLockState(isShow);
}
// The effect is created at the first use and kept. Cells are unlocked about half a second apart
// while an effect stays for three, so several glow at the same time.
void FundQuestItem::UpdateUnlockEff(bool isShow) {
  for (auto& icon : rewards_.items) {
    if (!icon->highEffect && templateUnlockEff) icon->highEffect = AddChild(icon->object, templateUnlockEff);
    Show(icon->highEffect, isShow);
  }
  StartRoutine(HideUnlockEff());
}
Routine FundQuestItem::HideUnlockEff() {
  AWAIT(Seconds(3));
  for (auto& icon : rewards_.items) Show(icon->highEffect, false);
}

// ---- The page

void FundPanel::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("templateFreeQuest", templateFreeQuest)("templatePayQuest", templatePayQuest)("gridFreeList", gridFreeList);
  f("gridPayList", gridPayList)("panelQuest", panelQuest)("centerOn", centerOn)("goBlock", goBlock);
  f("goCurrLevelLight", goCurrLevelLight)("btnClaimAll", btnClaimAll)("btnClaimed", btnClaimed)("btnBuy", btnBuy);
  f("btnSold", btnSold)("btnFashionPreview", btnFashionPreview)("lbPrice", lbPrice)("lbBuyReward", lbBuyReward);
  f("lbSumReward", lbSumReward)("panelTxRole", panelTxRole, Optional)("txRoleNormal", txRoleNormal);
  f("txRoleHigh", txRoleHigh)("txFrameBgNormal", txFrameBgNormal)("txFrameBgHigh", txFrameBgHigh);
  f("goRewardGetPanel", goRewardGetPanel)("btnClose", btnClose)("btnBuyReward", btnBuyReward);
  f("itemInfoTra", itemInfoTra)("templateReward", templateReward)("gridReward", gridReward);
  f("gridUnlockReward", gridUnlockReward);
}

// Has to run before anything else on the page, since the other methods read TempShopInfo without a
// check. The buttons of the page and of the reward panel share one purchase handler.
void FundPanel::Init(Shared<ShopInfoManager> info) {
  TempShopInfo = info;
  BindClick(btnBuy, On<&FundPanel::OnClickBtnBuy>(this));
  BindClick(btnBuyReward, On<&FundPanel::OnClickBtnBuy>(this));
  BindClick(btnClaimed, On<&FundPanel::OnClickBtnClaimed>(this));
  BindClick(btnClaimAll, {this, [this] {
                            // Ends a running unlocking show first, so that its routine doesn't go
                            // on while the claim is under way; otherwise the call does nothing.
                            EndUnlocking();
                            CClientSendMessage::SendShopFundGetAllRewardReq(isHigh_);
                          }});
  BindClick(btnClose, {this, [this] { Show(goRewardGetPanel, false); }});
  BindClick(btnFashionPreview, {this, [this] {
                                  if (auto fashion = TempShopInfo->GetFundFashion(isHigh_))
                                    FashionPreviewScreen::ShowPreviewFashion(fashion);
                                }});
  BindClick(goBlock, On<&FundPanel::EndUnlocking>(this));
  Show(goRewardGetPanel, false);
  Show(goBlock, false);
}
void FundPanel::AddListener() {
  Bus::AddListener(UIMsg::Shop_Fund_Buy, On<&FundPanel::OnShop_Fund_Buy>(this));
  Bus::AddListener(UIMsg::Shop_Fund_Reward, On<&FundPanel::OnShop_Fund_Reward>(this));
  Bus::AddListener(UIMsg::Shop_Fund_AllReward, On<&FundPanel::OnShop_Fund_AllReward>(this));
  Bus::AddListener(UIMsg::Item_Select, On<&FundPanel::OnItem_Select>(this));
}
// Must mirror AddListener: a message that is added there and not removed here would go on calling
// this page.
void FundPanel::RemoveListener() {
  Bus::RemoveListener(UIMsg::Shop_Fund_Buy, On<&FundPanel::OnShop_Fund_Buy>(this));
  Bus::RemoveListener(UIMsg::Shop_Fund_Reward, On<&FundPanel::OnShop_Fund_Reward>(this));
  Bus::RemoveListener(UIMsg::Shop_Fund_AllReward, On<&FundPanel::OnShop_Fund_AllReward>(this));
  Bus::RemoveListener(UIMsg::Item_Select, On<&FundPanel::OnItem_Select>(this));
}

static void ToStart(ScrollView& list) {
  if (auto slide = list.Get<SpringMove>()) slide->SetEnabled(false);  // to locks that were still opening
  list.ResetPosition();
}

void FundPanel::OnEnable() { ToStart(*panelQuest); }

void FundPanel::InitFundInfo(bool isHigh) {
  // exchange gives the old kind, so this runs only on a real switch. A refresh of the same kind
  // keeps the place of the list and the running routines.
  if (std::exchange(isHigh_, isHigh) != isHigh) {
    StopAllRoutines();  // the other one's locks were still opening
    ToStart(*panelQuest);
  }
  Show(txRoleNormal, !isHigh);
  Show(txFrameBgNormal, !isHigh);
  Show(txRoleHigh, isHigh);
  Show(txFrameBgHigh, isHigh);
  Show(btnFashionPreview, !isHigh);
  // Picks funds 1 and 2 for the normal kind and 3 and 4 for the high one, the free fund first in
  // each pair.
  for (auto& fund : ShopInfoManager::fundIdDic)
    if (fund.isHigh == isHigh)
      (fund.isFree ? freeFund_ : paidFund_) = DataManager::Instance()->GetFundInfoByFundId(fund.id);
  // The methods below use both funds without a check, so nothing may be drawn while a table row is
  // missing.
  if (!freeFund_ || !paidFund_) return;
  ShowWhatItBrings();
  UpdateQuestItemList();
  UpdateBtnState();
  UpdateBuyLight();
}

FundPanel::Quests FundPanel::PaidQuests() const { return TempShopInfo->GetFundQuestInfoList(paidFund_->id()); }

// Only the first item of the purchase gift is named. The preview button's text changes only if the
// role owns the outfit already; otherwise the label keeps what it has.
void FundPanel::ShowWhatItBrings() {
  SetTxt(lbPrice, PriceInMoney(paidFund_->price()));
  if (const Rewards gift = ReadRewards(paidFund_->buy_reward()); !gift.empty())
    SetTxt(lbBuyReward, Counted(gift.begin()->value, gift.begin()->key));
  auto outfit = TempShopInfo->GetFundFashion(isHigh_);
  for (auto& own : Store()->FashionInfo()->FashionInfoList())
    if (outfit && own->DataId() == outfit->fashion_id())
      SetTxt(btnFashionPreview->GetBelow<Label>(true),
             GetUIText("uiFashionSalesTips", {GetUIText(outfit->fashion_name())}));
  // Adds up the diamonds over all levels of the paid fund, reached or not: 100 at one level and 50
  // at another show as 150. With none the label is left as it is.
  int32 diamonds = 0;
  for (auto& quest : PaidQuests()) diamonds += quest->RewardDic().Or(kDiamonds);
  if (diamonds > 0) SetTxt(lbSumReward, Counted(diamonds, kDiamonds));
}

// The order matters: both calls set currentLevelIndex, and the paid list has to be last because
// ShowUnlocked uses the index on payItemList.
void FundPanel::UpdateQuestItemList() {
  UpdateFundQuestItemList(freeItemList, true);
  UpdateFundQuestItemList(payItemList, false);
  ShowWhatToClaim();
}

// One claimable reward in either fund is enough. Exactly one of the two buttons is shown, so
// btnClaimed stands for having nothing to claim now.
void FundPanel::ShowWhatToClaim() {
  const int32 level = LevelFor(isHigh_);
  bool canClaim = false;
  for (auto& fund : {freeFund_, paidFund_})
    for (auto& quest : TempShopInfo->GetFundQuestInfoList(fund->id()))
      canClaim = canClaim || quest->GetQuestState(level) == RewardState::AbleClaim;
  Show(btnClaimAll, canClaim);
  Show(btnClaimed, !canClaim);
}

// currentLevelIndex ends at the last row whose level is reached, which needs rows in rising order:
// with levels 1, 5 and 10, level 7 gives index 1. It is -1 when no row is reached.
void FundPanel::UpdateFundQuestItemList(Cells<FundQuestItem>& cells, bool isFree) {
  const int32 level = LevelFor(isHigh_);
  currentLevelIndex = -1;
  int32 i = 0;
  cells.Fill(isFree ? gridFreeList : gridPayList, isFree ? templateFreeQuest : templatePayQuest,
             TempShopInfo->GetFundQuestInfoList((isFree ? freeFund_ : paidFund_)->id()),
             [&](Handle<FundQuestItem> cell, auto& quest) {
               cell->Init(quest);
               if (level >= quest->Level()) currentLevelIndex = i;
               i++;
             });
  // The light belongs to the free list alone, so the paid list ends here. An index of -1 hides the
  // light and must not be used for the cells.
  if (!isFree) return;
  Show(goCurrLevelLight, currentLevelIndex >= 0);
  if (currentLevelIndex >= 0) cells.items[static_cast<size_t>(currentLevelIndex)]->ShowLight(goCurrLevelLight);
}

void FundPanel::UpdateBtnState() {
  const bool isBought = TempShopInfo->IsFundBuy(paidFund_->id());
  Show(btnBuy, !isBought);
  Show(btnSold, isBought);
}

// The bool serves as index, so each kind has its own light. areLightsAsked_ is set before loading
// starts and not when it ends, so a refresh in between doesn't load a second one.
void FundPanel::UpdateBuyLight() {
  Show(goLights_[!isHigh_], false);
  Show(goLights_[isHigh_], true);
  if (std::exchange(areLightsAsked_[isHigh_], true)) return;
  AttachShopEffect(isHigh_ ? "UI_shoplight_chiyan_eff" : "UI_shoplight_qingye_eff", isHigh_ ? txRoleHigh : txRoleNormal,
                   {0, 200, 0}, 1, nullptr, {this, [this, isHigh = isHigh_](Handle<SceneObject> light) {
                                               // The lambda keeps the kind that it was started for.
                                               // The page may have switched while the effect was
                                               // loading, in which case the light is stored but
                                               // stays hidden.
                                               goLights_[isHigh] = light;
                                               Show(light, isHigh == isHigh_);
                                             }});
}

void FundPanel::UpdateQevCollect() {
  if (paidFund_) QevCollectClient::UpdateBillingDisplay(QevCollectBillingEntrance::TreasurySC, {paidFund_->price()});
}

// ---- Purchase

void FundPanel::OnClickBtnBuy() {
  // The fund's price is the id of a transaction, not an amount. The direct way sends the fund's id
  // instead, copied so that a later switch of the kind can't change what is bought.
  BuyForMoney(paidFund_->price(), QevCollectBillingEntrance::TreasurySC,
              [id = paidFund_->id()] { CClientSendMessage::SendShopFundBuy(id); });
}

// Refreshes the buttons but not the lists: the paid cells must still look locked, so that
// ShowUnlocked can open them once the screen with the gift is closed.
void FundPanel::OnShop_Fund_Buy(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResShopFundBuyRes>());
  if (!reply || !paidFund_) return;
  Show(goRewardGetPanel, false);
  UpdateBtnState();
  ShowWhatToClaim();
  GetItemScreen::Fill([self = Handle<FundPanel>(this), rewards = MapOf(reply->reward())](GetItemScreen& screen) {
    screen.AddItem(rewards);
    screen.StartAction();
    // The page may be gone or hidden by the time the player closes that screen, so the handle is
    // tested before the routine starts.
    screen.SetOnCloseCallback([self] {
      if (self && self->IsActiveAndEnabled()) self->StartRoutine(self->ShowUnlocked());
    });
  });
}

// As far as the list has cells on both sides.
void FundPanel::CenterOnCell(int32 index) {
  auto& cells = payItemList.items;
  const int32 last = static_cast<int32>(cells.size()) - 1, middle = last / 2;
  const int32 aside = ToInt(panelQuest->GetPanel()->ViewSize().x / gridPayList->cellWidth) / 2;
  const int32 place = std::clamp(index, std::min(aside, middle), std::max(last - aside, middle));
  if (last >= 0) centerOn->CenterOn(cells[static_cast<size_t>(place)]->object);
}

// He needn't wait for all locks.
void FundPanel::EndUnlocking() {
  if (!goBlock->ActiveInHierarchy()) return;
  StopAllRoutines();
  InitFundInfo(isHigh_);
}

// Takes the locks off one after the other; the list follows.
Routine FundPanel::ShowUnlocked() {
  constexpr int32 kStep = 5;  // cells that are seen at once
  // Hiding the mask in a destructor ties it to the routine's frame, so it also goes when the
  // routine ends before its last line. A mask left behind would keep covering the page.
  struct Block {
    Handle<SceneObject> mask;
    ~Block() { Show(mask, false); }
  } block{goBlock};
  Show(goBlock, true);
  int32 center = kFirstCenter;
  CenterOnCell(center);
  AWAIT(Seconds(0.5f));
  // Runs up to the last level reached in the paid list; with -1 nothing is opened and the page is
  // only refreshed.
  for (int32 i = 0; i <= currentLevelIndex; i++) {
    auto cell = payItemList.items[static_cast<size_t>(i)];
    cell->UpdateUnlockEff(true);
    cell->SetRewardItemLockState(false);
    AWAIT(Seconds(0.5f));
    // Scrolls after the last visible cell has been opened: around center 2 cells 0 to 4 are seen,
    // so that is i = 4. At the final cell there is nothing more to follow.
    if (i != center + kStep / 2 || i == currentLevelIndex) continue;
    const auto count = static_cast<int32>(payItemList.items.size());
    // Moves on by a full view, or halfway to the end if that would pass it. With 12 cells the
    // center goes from 2 to 7, as 9 isn't above 12, and then from 7 to 9, as 14 is.
    center = center + kStep + kStep / 2 > count ? (center + count) / 2 : center + kStep;
    AWAIT(Seconds(1));
    CenterOnCell(center);
    AWAIT(Seconds(0.5f));
  }
  AWAIT(Seconds(1));
  CenterOnCell(kFirstCenter);
  AWAIT(Seconds(1));
  // The show changed only the looks of the cells; this sets their states from the shop's data, so
  // that rewards can be claimed by a click.
  InitFundInfo(isHigh_);
}

// ---- Rewards

void FundPanel::OnClickBtnClaimed() {
  bool hasAll = true;
  for (auto& fund : {freeFund_, paidFund_})
    for (auto& quest : TempShopInfo->GetFundQuestInfoList(fund->id()))
      hasAll = hasAll && (quest->isReceive || !quest->isBuy);  // a fund that isn't his doesn't count
  Refuse(hasAll ? "UIPayShopScreen_FundRewardAllClaimed" : "UIPayShopScreen_FundQuestUnCompletetTip");
}

void FundPanel::OnShop_Fund_AllReward(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResShopFundGetAllReward>());
  if (!reply || !paidFund_) return;
  Rewards rewards;
  // Applies the same rule as FundQuestInfo::RewardDic, so the fashions shown as received match
  // those in the cells.
  for (auto& [item, count] : MapOf(reply->reward())) {
    auto fashion = FashionOf(item);
    if (!fashion || IsAbleWear(*fashion, Store()->RoleJobId(), 0)) rewards[item] = count;
  }
  // With the paid fund bought a plain list is enough. Otherwise the panel also shows what that
  // fund would add, next to a button that buys it.
  if (TempShopInfo->IsFundBuy(paidFund_->id()))
    GetItemScreen::ShowGetItems(rewards);
  else
    OpenRewardItemPanel(rewards);
  ShowWhatItBrings();  // an outfit may be his now
  UpdateQuestItemList();
}
// The rewards are shown even before InitFundInfo has found its funds; only the lists have to wait
// for both.
void FundPanel::OnShop_Fund_Reward(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResShopFundQuestRewardGet>());
  if (!reply) return;
  GetItemScreen::ShowGetItems(MapOf(reply->reward()));
  if (freeFund_ && paidFund_) UpdateQuestItemList();
}

void FundPanel::OpenRewardItemPanel(const Rewards& rewardDic) {
  Show(goRewardGetPanel, true);
  Show(rewardLightEff, true);
  // The effect is kept after the first opening and only shown again later.
  if (!rewardLightEff)
    AttachShopEffect("UI_gain_eff", goRewardGetPanel, {}, 1, nullptr,
                     {this, [this](Handle<SceneObject> effect) { rewardLightEff = effect; }});
  // Adds up the paid fund over all its levels, so an item that comes at several gets a single
  // cell: 3 at one level and 2 at another show as 5.
  Rewards locked;
  for (auto& quest : PaidQuests())
    for (auto& [item, count] : quest->RewardDic()) locked[item] += count;
  ShowRewards(rewardShowItemList, gridReward, templateReward, rewardDic, {0.8f, true, itemInfoTra});
  ShowRewards(unlockRewardShowItemList, gridUnlockReward, templateReward, locked, {0.8f, true, itemInfoTra});
  // Comes after ShowRewards, which creates the cells. This panel opens only while the paid fund
  // isn't bought, so these rewards are always locked.
  for (auto& icon : unlockRewardShowItemList.items) icon->SetLockState(true);
}

// The message isn't tied to this page, so a hidden page ignores it. Items that aren't fashions
// have no preview here.
void FundPanel::OnItem_Select(const Message<UIMsg>& message) {
  if (!object->ActiveInHierarchy()) return;
  if (auto fashion = FashionOf(message.data.Or(0))) FashionPreviewScreen::ShowPreviewFashion(fashion);
}
