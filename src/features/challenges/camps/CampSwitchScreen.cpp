/*
 * Lets a role join a camp or pay to change it. Opening the panel sets it up on first use, selects
 * a camp, shows the object and starts two listeners, which OnClose removes again. Every selection
 * goes through OnSelectOneCamp, which redraws the price and the entries. The switch button checks
 * the choice, the price and the guild before it sends the request.
 */
#include "features/challenges/camps/CampSwitchScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/common/Parsing.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_item.pb.h"
#include "features/guild/GuildData.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/MainButton.h"

using Bus = MessageDispatcher<MsgConst>;

void CampSwitchScreen::Init(Handle<CampSwitchScreenControl> control) {
  if (!control) return;
  mControl = control;
  // The number of a camp is its place in the list, counted from 1, so the order of campItems
  // decides which entry stands for which camp.
  for (int32 camp = 1; auto& item : control->campItems) {
    item->Init(camp++, On<&CampSwitchScreen::OnSelectOneCamp>(this));
    item->UpdateItemByMyCamp(Store()->MyCamp());
  }
  BindClick(control->btnBack, On<&CampSwitchScreen::OnClickBack>(this));
  BindClick(control->btnSwitch, On<&CampSwitchScreen::OnClickSwitch>(this));
  ReadPrice();
  control->lbSwitchTips->SetText(GetUIText("uiCampSwitchDescribe"));
}

// An item and how many of it, or only how many.
void CampSwitchScreen::ReadPrice() {
  auto data = DataManager::Instance();
  // "7,50" means 50 of item 7, and "50" changes only the count. If item 7 is unknown, the default
  // item stays but the count still becomes 50. An empty value leaves both defaults.
  const auto price = CommonUtil::ParseToArray<int32>(data->GetGlobalValue(GlobalType::SwitchCampCost, ""), ',');
  if (price.size() > 1 && data->GetItemInfo(price[0])) switchCostItem = price[0];
  if (!price.empty()) switchCostCount = price[price.size() > 1 ? 1 : 0];
  ItemShowCompent::SetItemIconByItemId(mControl->spSwitchCost, switchCostItem);
}

void CampSwitchScreen::OpenCampSwitchScreen() { OpenCampSwitchScreen(Store()->MyCamp()); }

void CampSwitchScreen::OpenCampSwitchScreen(int32 selectCamp) {
  if (!mControl) Init(Get<CampSwitchScreenControl>());
  // Opening an active panel again does nothing, which also keeps the listeners below from being
  // added twice.
  if (!mControl || object->ActiveSelf()) return;
  OnSelectOneCamp(selectCamp);
  // Init marks the role's own camp just once, so the mark is set anew on each opening in case the
  // camp has changed since.
  for (auto& item : mControl->campItems) item->UpdateItemByMyCamp(Store()->MyCamp());
  object->SetActive(true);
  Bus::AddListener(MsgConst::Msg_CampSelectSucceed, On<&CampSwitchScreen::OnClose>(this));
  // What CanPay returns depends on the bag, so the price and the button are redrawn when the
  // currency changes.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&CampSwitchScreen::ShowPrice>(this));
}

// Who changes sides leaves his guild first.
static bool IsHeldByGuild() { return Store()->MyCamp() && Store()->GuildNetInfo()->BeInGuild(); }

bool CampSwitchScreen::CanPay() const {
  // A role with camp 0 passes without a look at the bag.
  return !Store()->MyCamp() || Store()->GetRoleBagItemVoQtyByDataId(switchCostItem) >= switchCostCount;
}
void CampSwitchScreen::ShowPrice() {
  Show(mControl->spSwitchCost, Store()->MyCamp() != 0);
  SetTxt(mControl->lbSwitchCost, Store()->MyCamp() ? std::to_string(switchCostCount) : GetUIText("ShopFreeBuyLb"));
  ShowLack(mControl->lbSwitchCost, !CanPay());
  // The button stands out only if a click would go through. With no camp and nothing selected both
  // sides are 0, so it doesn't stand out then either.
  MarkMain(*mControl->btnSwitch, curSelectedCamp != Store()->MyCamp() && CanPay() && !IsHeldByGuild());
}

void CampSwitchScreen::OnSelectOneCamp(int32 camp) {
  // Has to be set before ShowPrice, which compares it with the role's own camp.
  curSelectedCamp = camp;
  ShowPrice();
  for (auto& item : mControl->campItems) item->OnSelectedOneCamp(camp, mControl->goSelectEff);
}

void CampSwitchScreen::OnClickBack() {
  Click();
  // A role that has a camp just closes this panel; one without goes through the close button of
  // the title bar.
  Store()->MyCamp() ? OnClose() : TittleBar::InvokebtnClose();
}

void CampSwitchScreen::OnClickSwitch() {
  auto store = Store();
  const int32 own = store->MyCamp();
  // Each check ends the click with its own message. The price comes before the comparison with the
  // own camp, so a role that can't pay hears about the missing item first.
  if (!curSelectedCamp) return Refuse("UICampSelect_Title");
  if (!CanPay()) {
    auto item = DataManager::Instance()->GetItemInfo(switchCostItem);
    return Refuse("uiCompoundLackMaterial", {item ? GetUIText(item->name()) : ""});
  }
  if (curSelectedCamp == own) return Refuse("uiCampSwitchCannot");
  SoundManager::PlayUISound(UISoundID::BtnCampSelectSure);
  if (IsHeldByGuild()) return Tip("UICampScreen_NeedExitUnionTips");
  // The second argument is true for a change of camp and false for a first choice.
  CClientSendMessage::SendRoleSwitchCampReq(curSelectedCamp, own != 0);
  OnClose();
}

void CampSwitchScreen::OnClose() {
  // Must name the same messages and methods as the opening, or a hidden panel would go on reacting
  // to them.
  Bus::RemoveListener(MsgConst::Msg_CampSelectSucceed, On<&CampSwitchScreen::OnClose>(this));
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&CampSwitchScreen::ShowPrice>(this));
  object->SetActive(false);
}
