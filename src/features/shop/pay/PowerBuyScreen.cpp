/*
 * Sells stamina in multiples and keeps the chosen multiple within what can be bought.
 * RefreshScreen reads the limits, the price and the amount per purchase from the global table and
 * the role, then hands over to SetMultip, which clamps the multiple and redraws all that depends
 * on it. The four count buttons also end in SetMultip. A purchase is only a request: the role
 * change message refreshes the numbers, and the reply closes the screen.
 */
#include "features/shop/pay/PowerBuyScreen.h"

#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/pay/PowerBuyScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Roles.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

static std::string Global(GlobalType type) { return DataManager::Instance()->GetGlobalValue(type, "0"); }
static const Proto::Com::RoleInfo& Role() { return *Store()->RoleBaseInfo; }
static bool IsFull() { return Role().power() >= Ex::ParseInt(Global(GlobalType::PowerLimit)); }

void PowerBuyScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // The next count is worked out at the click, not at binding, so it starts from the current
  // multi_ and remainingTimes. The lambdas needn't check bounds, since SetMultip clamps: minus at
  // 1 asks for 0 and gets 1.
  auto bind = [this](Handle<SceneObject> button, std::function<int32()> next) {
    BindClick(button, {this, [this, next] {
                         if (!IsRefused()) SetMultip(next());
                       }});
  };
  bind(control->BtnMin, [] { return 1; });
  bind(control->BtnMax, [this] { return remainingTimes; });
  bind(control->BtnSub, [this] { return multi_ - 1; });
  bind(control->BtnAdd, [this] { return multi_ + 1; });
  BindClick(control->btnBuy, On<&PowerBuyScreen::OnBuyPower>(this));
  BindClick(control->btnGuideBuy, On<&PowerBuyScreen::OnGuideBuyPower>(this));
  BindClick(control->btnClose, On<&PowerBuyScreen::GoBack>(this));
  BindClick(control->btnCloseMask, On<&PowerBuyScreen::GoBack>(this));
  RefreshScreen();
  Listen(MsgConst::Msg_ServerRoleInfoChange, On<&PowerBuyScreen::RefreshScreen>(this));
  Listen(MsgConst::Msg_BuyPowerRes, On<&PowerBuyScreen::OnMsg_BuyPowerRes>(this));
}

void PowerBuyScreen::InitLanguage() {
  SetTxt(control->lbBuyItemName, GetUIText("uiBuyStaminaItemStamina"));
  SetTxt(control->lbRemainTitle, GetUIText("uiBuyStaminaRemainingDesc"));
  SetTxt(control->lbBuyTips, GetUIText("uiBuyStaminaDesc"));
  SetTxt(control->lbBtnSure, GetUIText("uiBuyStaminaConfimBtn"));
  SetTxt(control->lbGuideBuy, GetUIText("uiGuideBuyPower"));
}

void PowerBuyScreen::RefreshScreen() {
  SetTxt(control->lbRecoveryTime, GetUIText("uiBuyStaminaPurchaseTip", {ServerZone()}));
  // Can fall below 0 if the limit is lower than the count already bought. The label shows 0 then,
  // while the field keeps the raw value.
  remainingTimes = Ex::ParseInt(Global(GlobalType::PowerBuyLimit)) - Role().buy_power_count();
  SetTxt(control->lbRemainTimes,
         GetUIText("uiBuyStaminaRemainingTimes", {std::to_string(std::max(0, remainingTimes))}));
  ShowLack(control->lbRemainTimes, remainingTimes < 1, ToColor(0xf2e8d1));
  // "1000,50" gives costId 1000 and costNum 50; a plain "50" gives kDiamonds and 50.
  const auto cost = Split(Global(GlobalType::PowerBuyCost), ',');  // "1000,50", or the diamonds alone
  costId = cost.size() > 1 ? Ex::ParseInt(cost[0], kDiamonds) : kDiamonds;
  costNum = Ex::ParseInt(cost.size() > 1 ? cost[1] : cost[0]);
  powerBuyGet = Ex::ParseInt(Global(GlobalType::PowerBuyGet));
  ItemShowCompent::UpdateItemIcon(costId, control->spPayItemIcon, nullptr);
  SetTxt(control->lbPayItemName, DataManager::Instance()->GetItemName(costId));
  // Clamps the old choice again, as the limits may have shrunk: 5 chosen with 3 purchases left
  // becomes 3.
  SetMultip(multi_);
}

// No more than he has room for: what is beyond the limit wouldn't show.
void PowerBuyScreen::SetMultip(int32 multi) {
  const int32 room = Ex::ParseInt(Global(GlobalType::PowerLimit)) - Role().power(), each = std::max(powerBuyGet, 1);
  // Room is rounded up, so a last purchase that fits only in part still counts: room 100 at 60
  // each gives 159 / 60 = 2. The outer max keeps at least 1 even when nothing can be bought, so a
  // valid multi_ doesn't mean that buying is allowed; IsRefused decides that.
  multi_ = std::max(1, std::min({remainingTimes, multi, (room + each - 1) / each}));
  SetTxt(control->lbNum, multi_);
  SetTxt(control->lbPayItemCount, costNum * multi_);
  const bool canPay = Store()->GetRoleBagItemVoQtyByDataId(costId) >= costNum * multi_;
  ShowLack(control->lbPayItemCount, !canPay);
  MarkMain(*control->btnBuy, canPay && remainingTimes > 0 && !IsFull());
  SetTxt(control->lbBuyItemCount, powerBuyGet * multi_);
}

// There is no more to be had, or no room for it.
bool PowerBuyScreen::IsRefused() const {
  // Being full comes first: with no purchases left as well, the player is told about the full
  // stamina.
  if (!IsFull() && remainingTimes > 0) return false;
  Refuse(IsFull() ? "uiBuyStaminaMaxStamina" : "uiBuyStaminaMaxPurchase");
  return true;
}

void PowerBuyScreen::OnBuyPower() {
  if (IsRefused()) return;
  if (Store()->GetRoleBagItemVoQtyByDataId(costId) < costNum * multi_)
    return Refuse("uiCompoundLackMaterial", {DataManager::Instance()->GetItemName(costId)});
  Click();
  CClientSendMessage::SendBuyPowerReq(multi_, 0);
}
void PowerBuyScreen::OnGuideBuyPower() {
  // Sends a fixed count of 5 and a second argument of 1, where the normal purchase sends multi_
  // and 0.
  Click();
  CClientSendMessage::SendBuyPowerReq(5, 1);
}

void PowerBuyScreen::OnMsg_BuyPowerRes(const Message<MsgConst>& message) {
  // A reply without a string counts as empty and leaves the screen open.
  if (message.data.Or<std::string>("") == "ok") OnClose();
}

SCREEN(PowerBuyScreen);
