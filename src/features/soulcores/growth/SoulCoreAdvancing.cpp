/*
 * Raises the progress of the selected core by one step at a time, paid with materials.
 * UpdateAdvancedInfo is the centre: it looks up the next step, keeps its price in costs_, picks
 * the button to show and previews the result. Opening the panel and selecting a core both lead
 * there, and the click handlers then use the costs_ it left behind. The list cells at the end pass
 * a click to SelectItem, which here changes the grown core itself instead of collecting cores to
 * consume.
 */
#include "features/soulcores/growth/SoulCoreAdvancing.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/FightForce.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "features/guide/RecommendScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Shop.h"
#include "net/send/SoulCores.h"
#include "ui/DropItemInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using enum SoulCorepBagPanelType;

void SoulCoreAdvancedControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbSoulcoreTitle", lbSoulcoreTitle)("btnAdvancedSure", btnAdvancedSure)("lbAdvancedSure", lbAdvancedSure, Optional);
  f("btnAdvancedSureNoEnough", btnAdvancedSureNoEnough)("lbAdvancedSureNoEnough", lbAdvancedSureNoEnough, Optional);
  f("btnAdvancedMax", btnAdvancedMax)("lbAdvancedMax", lbAdvancedMax, Optional)("lbCurrNum", lbCurrNum);
  f("materialItemGrid", materialItemGrid)("materialItem", materialItem)("unSelectRedPoint", unSelectRedPoint, Optional);
  f("selectRedPoint", selectRedPoint, Optional);
}

void SoulCoreBagAdvanced::SetUp() {
  auto& c = *mControl;
  BindClick(c.btnAdvancedSure, On<&SoulCoreBagAdvanced::OnClickAdvancedSure>(this));
  BindClick(c.btnAdvancedSureNoEnough, On<&SoulCoreBagAdvanced::OnClickAdvancedSureNoEnough>(this));
  SetTxt(c.lbSoulcoreTitle, GetUIText("soulcore_Advanced"));
  SetTxt(c.lbAdvancedSure, GetUIText("soulcore_AdvancedSure"));
  SetTxt(c.lbAdvancedSureNoEnough, GetUIText("soulcore_AdvancedSure"));
  SetTxt(c.lbAdvancedMax, GetUIText("AdvancedMax"));
}

void SoulCoreBagAdvanced::Offer() { Store()->LstSoulCoreOrderAssistAdvancedRefresh(); }
void SoulCoreBagAdvanced::UpdatePanel() {
  Offer();
  // The rows are brought up to date before the scroll, which looks for the grown core among them
  // by its id.
  soulCoreCultivate->UpdateBagRows(false);
  soulCoreCultivate->mControl->rows->ScrollTo(Grown()->sInfo->Id);
  ShowCount();
  UpdateAdvancedInfo();
}
bool SoulCoreBagAdvanced::SelectItem(int32 id) {
  auto store = Store();
  // An id the store doesn't know leaves the selection as it was. The panel is refreshed and true
  // returned in either case.
  if (auto core = store->GetSoulCoreBagItemVoById(id)) store->soulCoreSelect = core;
  UpdateAdvancedInfo();
  return true;
}

void SoulCoreBagAdvanced::UpdateAdvancedInfo() {
  auto& c = *mControl;
  const auto core = Grown();
  const SoulCoreInfo& info = *core->sInfo;
  auto details = Details();
  details->UpdateSoulCoreInfo(core, SoulCoreAdvanced);
  Ptr<Data::SoulcoreProgressConsum> row;
  // Progress ends at 5 for qualities up to 2 and at 10 above. A core of quality 2 at progress 4
  // gets the row for step 5; at 5 no row is looked up. A row absent from the table also counts as
  // the end.
  if (info.ProgLv < (core->sData->quality() <= 2 ? 5 : 10))
    row = DataManager::Instance()->GetSoulcoreProgressConsum(core->sData->id(), info.ProgLv + 1);
  const bool isAtMost = !row;
  Show(c.btnAdvancedMax, isAtMost);
  Show(c.materialItemGrid, !isAtMost);
  Show(c.lbCurrNum, !isAtMost);
  // Emptied at the end of progress, so no price of an earlier core stays behind.
  costs_ = isAtMost ? Map<int32, int32>() : SoulCoreUtils::CostOf(*row);
  const auto isOwned = [](auto& cost) { return Store()->GetRoleBagItemVoQtyByDataId(cost.key) >= cost.value; };
  // Counts kinds of material held in full amount, not pieces. With two of three kinds complete,
  // the label gets 2 and 3 and the button for missing material appears. A step without costs
  // counts as payable.
  const auto owned = std::ranges::count_if(costs_, isOwned);
  const bool canPay = owned == std::ssize(costs_);
  Show(c.btnAdvancedSure, !isAtMost && canPay);
  Show(c.btnAdvancedSureNoEnough, !isAtMost && !canPay);
  const bool isMarked = RedPointManager::Instance()->SoulCoreRedPointState().CheckPoint(
      info.Id, SoulCoreRedPointPos::EquipSoulCoreCanAdvanced);
  Show(c.unSelectRedPoint, isMarked);
  Show(c.selectRedPoint, isMarked);
  // The details already show the core as it is, and there is no next step to preview.
  if (isAtMost) return;
  SetTxt(c.lbCurrNum, GetUIText("soulcore_Advancematerial", {std::to_string(owned), std::to_string(costs_.size())}));
  ShowCosts();
  // Only progress moves, by one; level and star stay as they are in the preview.
  const SoulCoreBagInfo::State after = {info.Lv, info.ProgLv + 1, info.StarLv};
  details->ShowProgressAfter(after.progress);
  details->ShowAttributesAfter(after);
  details->ShowForceAfter(after, Ex::GetTotalSkillLv(core.Get(), -1));
}

void SoulCoreBagAdvanced::ShowCosts() {
  auto& c = *mControl;
  auto tips = soulCoreCultivate->soulCoreBag->control->tipsParent;
  size_t next = 0;
  for (auto& [item, count] : costs_) {
    // Cells are kept and used again, and a new one is copied only when the costs have more kinds
    // than any before. After four kinds, a core with two fills cells 0 and 1, and the loop below
    // hides 2 and 3.
    if (next == cells_.size()) {
      cells_.push_back(AddChild(c.materialItemGrid->object, c.materialItem));
      cells_.back()->object->localScale = {0.62f, 0.62f, 0.62f};
    }
    auto& cell = cells_[next++];
    Show(cell, true);
    cell->InitItemWithNum(item, count, tips);
  }
  for (; next < cells_.size(); next++) Show(cells_[next], false);
  // The template serves only for copying and is not one of cells_.
  Show(c.materialItem, false);
  c.materialItemGrid->Reposition();
}

void SoulCoreBagAdvanced::OnClickAdvancedSure() {
  Click();
  SoundManager::PlayUISound(UISoundID::SkillSoulUpgrade);
  // Sends the costs found by the last UpdateAdvancedInfo, so they must belong to the core that is
  // selected now.
  CClientSendMessage::SendSoulcoreStepupReq(Grown()->sInfo->Id, costs_);
}
void SoulCoreBagAdvanced::OnClickAdvancedSureNoEnough() {
  constexpr int32 kOffer = 3;  // packages for advancing
  Refuse("uiComposeLackMaterial");
  // CheckConsumeEnough gives the id of an item to recommend, and 0 opens nothing.
  if (const int32 item = RecommendScreen::CheckConsumeEnough(costs_))
    RecommendScreen::OpenRecommendScreenByItemId(item);
  // Requested whether or not a recommendation was opened. The second value is the next end of
  // progress, 5 or 10: a core at progress 3 sends 5, one at 7 sends 10.
  CClientSendMessage::SendShopAdvertGiftReq(kOffer, Grown()->sInfo->ProgLv < 5 ? 5 : 10);
}

// ---- The list

void SoulCoreBagAdvancedItem::Start() {
  SoulCoreBagItem::Start();
  SetPress();
}
void SoulCoreBagAdvancedItem::UpdateSoulCoreItem(Shared<SoulCoreItemVo> core) {
  SoulCoreBagItem::UpdateSoulCoreItem(core);
  // An empty cell gets null and is never marked. The mark is set only while the cell is being
  // filled, so a new selection shows once the rows are updated.
  ShowCultivateSelect(core && Store()->soulCoreSelect == core);
}
void SoulCoreBagAdvancedItem::OnClickSoulCoreItem(Handle<SceneObject>) {
  Click();
  auto screen = GameUIRoots::Get<SoulCoreBagScreen>();
  // A cell without a core has id 0 and ignores the click, as does one whose screen is gone.
  if (!mBagItemId || !screen) return;
  auto cultivate = screen->mSoulCoreCultivate;
  cultivate->PanelOf(SoulCoreAdvanced)->SelectItem(mBagItemId);
  // Must follow SelectItem: the cells compare themselves with the store's selection, and this
  // moves the mark from the old core to the new one.
  cultivate->UpdateBagRows(false);
}
