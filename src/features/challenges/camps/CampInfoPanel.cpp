/*
 * Fills the panel that describes a camp: its name and creed, level, progress, coin bonuses and
 * daily gift. Init must run first, because it keeps the control through which the other methods
 * write. OnCampInfoUpdate then joins the numbers it is given with rows of the data tables and ends
 * in ShowGift, which decides whether the gift can be had. The click handler relies on that
 * decision.
 */
#include "features/challenges/camps/CampInfoPanel.h"

#include "account/ProxyUser.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_camp_info.pb.h"
#include "data/data_camp_level.pb.h"
#include "features/challenges/camps/CampSwitchItem.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "net/send/Roles.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

void CampInfoPanel::Init(Handle<CampInfoPanelControl> control) {
  mControl = control;
  BindClick(control->btnGetGift, On<&CampInfoPanel::OnClickGetGift>(this));
  control->lbSacrifice->SetText(GetUIText("SacrificeCoinAddition"));
  control->lbSavior->SetText(GetUIText("SaviorCoinAddition"));
}

void CampInfoPanel::OnCampInfoUpdate(int32 campId, int32 level, int32 campExp, int32 giftTime) {
  auto data = DataManager::Instance();
  auto row = data->GetCampLevelByCamp(campId, level);
  auto addition = data->GetCampAddtionBycampid(campId);
  // Both rows are needed before anything is written, so an unknown camp or level leaves the panel
  // as it was.
  if (!row || !addition)
    return Console::Error("Nothing is known of camp " + std::to_string(campId) + " at level " + std::to_string(level));
  if (auto camp = data->GetCampInfoByCamp(campId)) {
    mControl->lbCamp->SetText(GetUIText("uiCampName", {GetUIText(camp->camp_name())}));
    mControl->lbCreed->SetText(GetUIText(camp->camp_creed()));
    mControl->spCampIcon->spriteName = camp->camp_icon();
  }
  mControl->lbCampLevel->SetText(GetUIText("uiCampScreenLevelMould", {std::to_string(level)}));
  mControl->lbLevelTitle->SetText("-" + GetUIText(row->camptitle()));
  // The top level is the one with no row after it. If the rows end at 10, level 10 shows
  // UpgradeMax and a full bar.
  const bool isGrown = !data->GetCampLevelByCamp(campId, level + 1);
  mControl->lbCampExp->SetText(isGrown ? GetUIText("UpgradeMax")
                                       : std::to_string(campExp) + "/" + std::to_string(row->groupexp()));
  // With 150 of 600 points the bar is filled to 0.25. The casts prevent integer division, and a
  // groupexp of 0 gives a full bar instead of a division by zero.
  mControl->spCampExp->fillAmount =
      row->groupexp() && !isGrown ? static_cast<float>(campExp) / static_cast<float>(row->groupexp()) : 1;
  mControl->lbSacrificeAdd->SetText(CampAdditionText(addition->sacrifice_addtion()));
  mControl->lbSaviorAdd->SetText(CampAdditionText(addition->redeem_addtion()));
  ShowGift(giftTime, row->reward_show());
}

void CampInfoPanel::ShowGift(int32 giftTime, const std::string& rewards) {
  // Day numbers are compared, not hours passed: a gift taken late on one day can be had again
  // early on the next.
  canGetGift = Ex::Convert2DayIndex(giftTime) < Ex::Convert2DayIndex(ProxyUser::Instance()->ServerTime());
  mControl->lbBtnGetGift->SetText(GetUIText(canGetGift ? "uiCampScreenGetGift" : "uiCampScreenAlreadyGet"));
  MarkMain(*mControl->btnGetGift, canGetGift);
  mControl->btnGetGift->Get<Sprite>()->color = canGetGift ? Color::white : Color::black;
  auto grid = mControl->gridReward;
  // The old rewards go first, or each refresh would add another set to the grid.
  TransformExtension::DestroyAllChild(grid->object);
  for (auto& item : CommonUtil::GetItemShowVoListByRewardData(rewards))
    ItemShowCompent::CopyItemShowCompent(item.itemId, item.itemNum, grid->object);
  grid->RepositionLater();
}

void CampInfoPanel::OnClickGetGift() {
  // The button still receives clicks while it is dark, so the flag is what stops the request.
  if (!canGetGift) return;
  Click();
  CClientSendMessage::SendRoleGetCampDayGiftReq();
}
