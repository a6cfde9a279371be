/*
 * Shows the monthly cards of the shop with their rewards, state and buttons, and the two text
 * panels of the page. Clicks on a card send requests to the server, and the replies come back to
 * the page as UIMsg messages; it shows what was received and fills all cards again from
 * ShopInfoManager. A click on a privilege goes over the same bus, because the description panel
 * belongs to the page. MonthlyCardPanel::Init must come before UpdateMonthCardPanel, which needs
 * the shop info and the card types set there.
 */
#include "features/shop/pay/MonthlyCardPanel.h"

#include "account/QevCollectClient.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/items/GetItemScreen.h"
#include "features/shop/RewardDisplayScreen.h"
#include "net/MapOf.h"
#include "net/send/Shop.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<UIMsg>;

// ---- A card

void MonthCardInfoItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("cardType", cardType, Optional)("templateReward", templateReward)("gridDailyReward", gridDailyReward);
  f("gridBuyReward", gridBuyReward)("lbPrice", lbPrice)("lbDays", lbDays, Optional)("lbSweepCount", lbSweepCount,
                                                                                    Optional)("btnBuy", btnBuy);
  f("btnClaim", btnClaim)("btnClaimed", btnClaimed)("btnSweep", btnSweep, Optional)("goRetrieve", goRetrieve, Optional);
  f("goEff", goEff, Optional)("privilegeItemList", privilegeItemList, Optional);
}

// Runs again after each buy, claim or sweep reply, so whatever depends on the card's state has to
// be set here or in UpdateBtnState. Without data the card stays as it was.
void MonthCardInfoItem::Init(Shared<MonthCardData> info, int32 maxSweepCount) {
  if (!info) return;
  info_ = info;
  MaxSweepCount = maxSweepCount;
  BindClick(btnBuy, On<&MonthCardInfoItem::OnClickBtnBuy>(this));
  BindClick(btnClaim, On<&MonthCardInfoItem::OnClickBtnClaim>(this));
  BindClick(btnClaimed, On<&MonthCardInfoItem::OnClickBtnClaimed>(this));
  BindClick(btnSweep, On<&MonthCardInfoItem::OnClickBtnSweep>(this));
  // Owned means any state but Lock. The purchase rewards and privileges are ticked as soon as the
  // card is owned, the daily rewards only in the state Claimed.
  const bool isOwned = info->CardState() != RewardState::Lock;
  ShowRewards(dailyRewards_, gridDailyReward, templateReward, info->DailyRewardDic());
  ShowRewards(buyRewards_, gridBuyReward, templateReward, info->BuyRewardDic());
  for (auto& icon : dailyRewards_.items) icon->SetClaimeState(info->CardState() == RewardState::Claimed);
  for (auto& icon : buyRewards_.items) icon->SetClaimeState(isOwned);
  for (size_t i = 0; i < privilegeItemList.size(); i++) {
    privilegeItemList[i]->SetClaimeState(isOwned);
    // The position is captured because it also picks the text: icon i belongs to entry i of the
    // card's desc list.
    BindClick(privilegeItemList[i]->btnIcon, {this, [this, i] { OnClickBtnPrivilegeItem(i); }});
  }
  UpdateBtnState();
}

void MonthCardInfoItem::UpdateBtnState() {
  const RewardState state = info_->CardState();
  const bool isOwned = state != RewardState::Lock;
  Show(btnBuy, !isOwned);
  Show(lbPrice, !isOwned);
  SetTxt(lbPrice, PriceInMoney(info_->TranstractionId()));
  // A card that isn't owned advertises its whole duration; an owned one counts down what is left.
  const int32 days = isOwned ? info_->LeftDays() : info_->data->total_day();
  SetTxt(lbDays, GetUIText(isOwned ? "uiRemainTimeDay" : "UIMonthCard_Days", {std::to_string(days)}));
  Show(btnClaim, state == RewardState::AbleClaim);
  Show(btnClaimed, state == RewardState::Claimed);
  Show(goRetrieve, info_->IsRetrieve());
  // Sweeps belong to the weekly card alone, and only while it is owned.
  const bool hasSweeps = isOwned && cardType == MonthCardType::Week;
  Show(btnSweep, hasSweeps);
  Show(lbSweepCount, hasSweeps);
  Show(goEff, isOwned);
  // With a maximum of 3 and 1 sweep used, the label gets 2 and 3. At 3 used, nothing is left and
  // the colour tags turn the text grey.
  const int32 left = MaxSweepCount - info_->SweepCount();
  const std::string count = GetUIText("UIMonthCard_SweepDes", {std::to_string(left), std::to_string(MaxSweepCount)});
  SetTxt(lbSweepCount, left == 0 ? "[8E8E8E]" + count + "[-]" : count);
}

void MonthCardInfoItem::OnClickBtnBuy() {
  // The id is captured by value, so the request names the card that was clicked even if Init has
  // given this item other data by then.
  BuyForMoney(info_->TranstractionId(), QevCollectBillingEntrance::TreasurySC,
              [id = info_->Id()] { CClientSendMessage::SendShopMonthlyCardBuyReq(id); });
}
void MonthCardInfoItem::OnClickBtnClaim() { CClientSendMessage::SendShopMonthDailyRewardGetReq(info_->Id()); }
void MonthCardInfoItem::OnClickBtnClaimed() { Tip("PushTipTodayRewarded"); }
void MonthCardInfoItem::OnClickBtnSweep() {
  using enum FunctionType;
  // The used-up count is checked first, so a player without sweeps left gets that refusal whatever
  // functions are still locked.
  if (info_->SweepCount() >= MaxSweepCount) return Refuse("UIPayShopScreen_NoSweepCount");
  constexpr FunctionType kNeeded[] = {SoulOfSecrtArea, LandOfLust,
                                      TreasureOfSecrtArea};  // the last to open comes first
  // all_of stops at the first function that answers false and doesn't ask the rest, so the order
  // of kNeeded decides which lock is reported. The request goes out only if all three pass.
  if (std::ranges::all_of(kNeeded, &ExFunctionOpen::InstanceLockTips)) CClientSendMessage::SendShopMontCardSweepReq();
}
void MonthCardInfoItem::OnClickBtnPrivilegeItem(size_t index) {
  auto& texts = info_->data->desc();
  const auto place = static_cast<int32>(index);
  // A card may have more icons than texts; a click on an icon without one does nothing.
  if (place >= texts.size()) return;
  Bus::SendMessage(UIMsg::Shop_MonthCard_PriviliegeSelect, 0, SelectedPrivilege{cardType, place, texts[place]});
}

// ---- The page

void MonthlyCardPanel::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("cardItemList", cardItemList, 2)("btnSystemhelp", btnSystemhelp)("goSystemHelp", goSystemHelp);
  f("btnSystemHelpClose", btnSystemHelpClose)("lbSystemHelpTitle", lbSystemHelpTitle);
  f("lbSystemHelpContent", lbSystemHelpContent)("goDesPanel", goDesPanel)("goDes", goDes)("btnCloseDes", btnCloseDes);
  f("lbDesTitle", lbDesTitle)("lbDesContent", lbDesContent);
}

void MonthlyCardPanel::Init(Shared<ShopInfoManager> info) {
  TempShopInfo = info;
  // A card whose type wasn't set gets it from its place, counted from 1: the first becomes 1, the
  // second 2. A type that is set stays. UpdateMonthCardPanel uses the type as the id of the card's
  // data, so this can't wait until then.
  for (size_t i = 0; i < cardItemList.size(); i++)
    if (auto& type = cardItemList[i]->cardType; type == MonthCardType::None) type = static_cast<MonthCardType>(i + 1);
  Show(goDesPanel, false);
  Show(goSystemHelp, false);
  BindClick(btnCloseDes, {this, [this] { Show(goDesPanel, false); }});
  BindClick(btnSystemhelp, On<&MonthlyCardPanel::OnClickBtnSystemhelp>(this));
  BindClick(btnSystemHelpClose, {this, [this] { Show(goSystemHelp, false); }});
}
void MonthlyCardPanel::AddListener() {
  Bus::AddListener(UIMsg::Shop_MonthCard_Buy, On<&MonthlyCardPanel::OnMsgShop_MonthCard_Buy>(this));
  Bus::AddListener(UIMsg::Shop_MonthCard_Claim, On<&MonthlyCardPanel::OnMsgShop_MonthCard_Claim>(this));
  Bus::AddListener(UIMsg::Shop_MonthCard_Sweep, On<&MonthlyCardPanel::OnMsgShop_MonthCard_Sweep>(this));
  Bus::AddListener(UIMsg::Shop_MonthCard_PriviliegeSelect,
                   On<&MonthlyCardPanel::OnMsgShop_MonthCard_PriviliegeSelect>(this));
}
// Takes off exactly what AddListener put on. Each message must be named with the same method in
// both, so a listener added there needs its line here too.
void MonthlyCardPanel::RemoveListener() {
  Bus::RemoveListener(UIMsg::Shop_MonthCard_Buy, On<&MonthlyCardPanel::OnMsgShop_MonthCard_Buy>(this));
  Bus::RemoveListener(UIMsg::Shop_MonthCard_Claim, On<&MonthlyCardPanel::OnMsgShop_MonthCard_Claim>(this));
  Bus::RemoveListener(UIMsg::Shop_MonthCard_Sweep, On<&MonthlyCardPanel::OnMsgShop_MonthCard_Sweep>(this));
  Bus::RemoveListener(UIMsg::Shop_MonthCard_PriviliegeSelect,
                      On<&MonthlyCardPanel::OnMsgShop_MonthCard_PriviliegeSelect>(this));
}

void MonthlyCardPanel::UpdateMonthCardPanel() {
  for (auto& card : cardItemList)
    card->Init(TempShopInfo->GetMonthCardDataById(static_cast<int32>(card->cardType)),
               TempShopInfo->MonthCardSweepMaxCount());
}
void MonthlyCardPanel::UpdateQevCollect() {
  std::vector<int32> offers;
  // Cards without data add no offer, so the cards should have been filled by UpdateMonthCardPanel
  // before this is called.
  for (auto& card : cardItemList)
    if (auto info = card->GetMonthCardData()) offers.push_back(info->TranstractionId());
  QevCollectClient::UpdateBillingDisplay(QevCollectBillingEntrance::TreasurySC, offers);
}

// "title|content", or the content alone.
static void SetTitleAndContent(const std::string& text, Handle<Label> title, Handle<Label> content) {
  // "Bonus | Text" gives the title "Bonus", trimmed, and the content " Text", untrimmed. Unless
  // there are exactly two parts, the title label isn't touched and the first part becomes the
  // content.
  const auto parts = Split(text, '|');
  if (parts.size() == 2) SetTxt(title, std::string(Trim(parts[0])));
  SetTxt(content, parts.size() == 2 ? parts[1] : parts[0]);
}
void MonthlyCardPanel::OnMsgShop_MonthCard_PriviliegeSelect(const Message<UIMsg>& message) {
  const auto selected = message.data.Or(SelectedPrivilege());
  Show(goDesPanel, true);
  // The panel is moved next to the clicked icon: the card decides the column and the icon the row.
  // The second privilege of the weekly card gives -390 and -120; any index other than 0 uses that
  // lower row.
  goDes->localPosition = {selected.card == MonthCardType::Week ? -390.0f : -16.0f, selected.index == 0 ? 0 : -120.0f,
                          0};
  SetTitleAndContent(GetUIText(selected.text), lbDesTitle, lbDesContent);
}
void MonthlyCardPanel::OnClickBtnSystemhelp() {
  Show(goSystemHelp, true);
  SetTitleAndContent(GetUIText(TempShopInfo->GetMonthCardSystemHelpDes()), lbSystemHelpTitle, lbSystemHelpContent);
}

void MonthlyCardPanel::OnMsgShop_MonthCard_Buy(const Message<UIMsg>& message) {
  GetItemScreen::ShowGetItems(MapOf(message.data.Or(Shared<ResShopMonthCardBuyRes>())->reward()));
  UpdateMonthCardPanel();
}
void MonthlyCardPanel::OnMsgShop_MonthCard_Sweep(const Message<UIMsg>& message) {
  GetItemScreen::ShowGetItems(MapOf(message.data.Or(Shared<ResShopMonthCardSweep>())->reward()));
  UpdateMonthCardPanel();
}

// The week's card also brings back what the player has missed: that is shown apart.
void MonthlyCardPanel::OnMsgShop_MonthCard_Claim(const Message<UIMsg>& message) {
  // The reply holds one sum for each item, so the missed part has to be worked out by comparing it
  // with the card's usual daily reward.
  auto reply = message.data.Or(Shared<Kyv2_RecvMonthCardRewardRes>());
  const Rewards all = MapOf(reply->reward());
  Rewards today, retrieved;
  if (reply->id() == static_cast<int32>(MonthCardType::Week)) {
    const Rewards daily = TempShopInfo->GetMonthCardDataById(reply->id())->DailyRewardDic();
    for (auto& [item, count] : all) {
      // If 50 of an item are usual and 150 arrive, today gets 50 and retrieved 100. If just 50
      // arrive, the difference is 0 and nothing is entered as retrieved. An item that isn't among
      // the daily rewards goes to retrieved alone.
      if (auto usual = daily.Find(item)) today[item] = *usual;
      if (const int32 more = count - daily.Or(item)) retrieved[item] = more;
    }
  }
  // Also true for cards other than the weekly one, as both maps stay empty for them; the plain
  // screen therefore takes all, not today.
  if (retrieved.empty())
    GetItemScreen::ShowGetItems(all);
  else
    RewardDisplayScreen::ShowRewards(GetUIText("uiAchObtainTips"), GetUIText("UIPayShopScreen_MonthCardRetriveTip"),
                                     today, retrieved, 0);
  UpdateMonthCardPanel();
}
