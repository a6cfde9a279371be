/*
 * Runs the two panels on which the selected core consumes other cores for gold: one for
 * experience, one for skills and their limits. SoulCoreManyPanel keeps the common part: a pick in
 * the list reaches SelectItem, which asks MayAdd, changes lstChooseItems and the places, and calls
 * ShowChoice. ShowChoice sets cost_, which OnClickSure later compares with the gold in the bag
 * before Send may go out. The derived panels supply Offer, MayAdd, ShowChoice and Send. Any change
 * of the choice must therefore be followed by ShowChoice, or the price and the buttons belong to
 * the previous one.
 */
#include "features/soulcores/bag/SoulCoreBagUpgrade.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "features/guide/RecommendScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreMaterialItem.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "features/soulcores/bag/SoulCoreBagCultivateControl.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/SoulCores.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/Prices.h"

using enum SoulCorepBagPanelType;
using namespace SoulCoreUtils;

void SoulCoreUpgradeControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbSoulcoreTitle", lbSoulcoreTitle)("lbSoulcoreCost", lbSoulcoreCost, Optional);
  // One control type serves both panels, and a layout may lack the parts marked Optional. Their
  // handles can be null, so check them before binding a click.
  f("btnUpgradeQuickSelect", btnUpgradeQuickSelect, Optional)("lbUpgradeQuickSelect", lbUpgradeQuickSelect, Optional);
  f("btnUpgradeQuickSelectDisable", btnUpgradeQuickSelectDisable, Optional);
  f("lbUpgradeQuickSelectDisable", lbUpgradeQuickSelectDisable, Optional)("btnUpgradeSure", btnUpgradeSure);
  f("btnUpgradeSureNoChoose", btnUpgradeSureNoChoose)("lbUpgradeSureNoChoose", lbUpgradeSureNoChoose, Optional);
  f("btnUpgradeMax", btnUpgradeMax, Optional)("lbUpgradeMax", lbUpgradeMax, Optional);
  f("upgradeSelectGrid", upgradeSelectGrid)("upgradeSelectSoulCoreItems", upgradeSelectSoulCoreItems, 5);
  f("unSelectRedPoint", unSelectRedPoint, Optional)("selectRedPoint", selectRedPoint, Optional);
}

// ---- Many places

void SoulCoreManyPanel::SetUp() {
  // Gives each place the layout brings its SoulCoreUpgradeChooseItem. Further places are made by
  // FillPlaces, which asks for all 40.
  for (size_t i = 0; i < mControl->upgradeSelectSoulCoreItems.size(); i++) Place(i);
  BindClick(mControl->btnUpgradeSure, On<&SoulCoreManyPanel::OnClickSure>(this));
  // Both buttons lead to the same handler, which tells the cases apart by whether lstChooseItems
  // is empty.
  BindClick(mControl->btnUpgradeSureNoChoose, On<&SoulCoreManyPanel::OnClickSure>(this));
}

// The layout has the first ones; the rest are copies, when the panel is first shown.
Handle<SoulCoreUpgradeChooseItem> SoulCoreManyPanel::Place(size_t place) {
  constexpr float kSmall = 0.62f;
  auto& places = mControl->upgradeSelectSoulCoreItems;
  // Copies the first place until the index exists. With 5 places present and place 39 asked for,
  // the loop adds 35.
  while (places.size() <= place) {
    auto control = AddChild(places[0]->object->Parent(), places[0]);
    control->object->localScale = {kSmall, kSmall, 1};
    // The first place may already carry its item, and the copy brings a duplicate along. It has to
    // go at once, not at the end of the frame, or the Get below would find it and return it
    // without the set-up that follows.
    if (auto copied = control->Get<SoulCoreUpgradeChooseItem>()) DestroyNow(copied);
    places.push_back(control);
    mControl->upgradeSelectGrid->Reposition();
  }
  auto item = places[place]->Get<SoulCoreUpgradeChooseItem>();
  if (item) return item;
  item = places[place]->Add<SoulCoreUpgradeChooseItem>();
  item->mControl = places[place];
  item->rowIndex = -1;
  // Columns count from 1 here: place 0 is column 1, place 39 is column 40.
  item->colIndex = static_cast<int32>(place) + 1;
  return item;
}

void SoulCoreManyPanel::FillPlaces() {
  // Goes through all 40 places, not just the chosen ones, so that places behind the last core are
  // cleared. If the second of three cores is taken out, the third moves up to place 1 and place 2
  // becomes empty.
  for (size_t i = 0; i < kPlaces; i++)
    Place(i)->UpdateSoulCoreItem(i < lstChooseItems.size() ? Store()->GetSoulCoreBagItemVoById(lstChooseItems[i])
                                                           : nullptr);
}

void SoulCoreManyPanel::UpdatePanel() {
  // The choice is emptied first because Offer hands it to the store. ShowChoice comes last and
  // works out price and buttons for the empty choice.
  lstChooseItems.clear();
  Offer();
  // SoulCoreBagUpgrade::ShowChoice hides the grid for a core that can rise no further, so it is
  // switched on again for the next one.
  Show(mControl->upgradeSelectGrid, true);
  FillPlaces();
  Details()->UpdateSoulCoreInfo(Grown(), SoulCoreUpgrade);
  soulCoreCultivate->UpdateBagRows(true);
  ShowCount();
  ShowChoice();
}

bool SoulCoreManyPanel::SelectItem(int32 id) {
  // Works as a switch: a core already chosen is taken out, another is added if it may be. The
  // result is true only for an added core; removal and refusal both give false.
  const bool isAdded = !IsChosen(id);
  if (isAdded) {
    auto core = Store()->GetSoulCoreBagItemVoById(id);
    if (!core || lstChooseItems.size() >= kPlaces || !MayAdd(*core)) return false;
    // The place is fetched before the id is stored, while the size is still the index of the first
    // free one: with three cores chosen, the new one goes to place 3.
    auto place = Place(lstChooseItems.size());
    lstChooseItems.push_back(id);
    place->UpdateSoulCoreItem(core);
    soulCoreCultivate->OnSoulcoreSelect(place->object);
  } else {
    std::erase(lstChooseItems, id);
    // Removal leaves a gap in the middle, so all places are filled anew.
    FillPlaces();
  }
  ShowChoice();
  return isAdded;
}

bool SoulCoreManyPanel::HasType(int32 type) const {
  return std::ranges::any_of(Chosen(), [=](auto& core) { return core->sData->type() == type; });
}

void SoulCoreManyPanel::OnClickSure() {
  if (lstChooseItems.empty()) return Refuse("PushTipPleasePutMaterial");
  // cost_ is the price from the last ShowChoice. Having exactly that much gold is enough.
  if (Store()->GetRoleBagItemVoQtyByDataId(kGold) < cost_) {
    Refuse("uiNPCStoreLackMoney");
    return RecommendScreen::OpenRecommendScreenByItemId(kGold);
  }
  // Send is passed on as an action, not called here, so the request waits for AskThen to run it.
  AskThen(On<&SoulCoreManyPanel::Send>(this));
}

// ---- Experience

void SoulCoreBagUpgrade::Start() {
  auto& c = *mControl;
  // The quick selection buttons are optional in the layout, so a null one is skipped.
  auto bind = [](Handle<SceneObject> button, Action<Handle<SceneObject>> click) {
    if (button) BindClick(button, click);
  };
  bind(c.btnUpgradeQuickSelect, On<&SoulCoreBagUpgrade::OnClickUpgradeQuickSelect>(this));
  bind(c.btnUpgradeQuickSelectDisable, On<&SoulCoreBagUpgrade::TellToChoose>(this));
  SetTxt(c.lbSoulcoreTitle, GetUIText("soulcore_upgrade"));
  SetTxt(c.lbSoulcoreCost, GetUIText("ExchangeShopScreen_Cost"));
  SetTxt(c.lbUpgradeQuickSelect, GetUIText("UpgradeQuickSelect"));
  SetTxt(c.lbUpgradeQuickSelectDisable, GetUIText("UpgradeQuickSelect"));
  SetTxt(c.btnUpgradeSure->lbTxt, GetUIText("UpgradeSure"));
  SetTxt(c.lbUpgradeSureNoChoose, GetUIText("UpgradeSure"));
  SetTxt(c.lbUpgradeMax, GetUIText("UpgradeMax"));
}

void SoulCoreBagUpgrade::Offer() { Store()->LstSoulCoreOrderAssistUpgradeRefresh(lstChooseItems); }
// Only sends the request. The core and the choice stay as they are on this side.
void SoulCoreBagUpgrade::Send() {
  SoundManager::PlayUISound(UISoundID::SkillSoulUpgrade);
  CClientSendMessage::SendSoulcoreLvupReq(Grown()->sInfo->Id, lstChooseItems);
}

bool SoulCoreBagUpgrade::IsFull() const {
  // Full means that all 40 places are taken or that the level from HeightAt has reached ten times
  // the star: level 30 for a core of star 3.
  const int32 star = Grown()->sInfo->StarLv;
  return lstChooseItems.size() >= kPlaces || HeightAt(star).level >= star * 10;
}

bool SoulCoreBagUpgrade::MayAdd(const SoulCoreItemVo& core) {
  // A full choice is turned away without a tip. After that only one rule is left: a single
  // kLevelMaterial may be in the choice, and a second one is refused with a tip.
  if (IsFull()) return false;
  if (core.sData->type() != kLevelMaterial || !HasType(kLevelMaterial)) return true;
  Tip("PushTipSoulcoreUpgradehighest");
  return false;
}

void SoulCoreBagUpgrade::ShowChoice() {
  auto& c = *mControl;
  const auto core = Grown();
  const SoulCoreInfo& info = *core->sInfo;
  const bool isAny = !lstChooseItems.empty();
  // The row is for the level the core has now, not the one it would reach. No row, or one without
  // experience to gain, means the core is at its highest.
  auto here = DataManager::Instance()->GetSoulcoreExpInfo(info.StarLv, info.Lv, core->sData->quality());
  const bool isAtMost = !here || here->upgrade_exp() < 1;
  // Set before the button shows it, and kept for OnClickSure and the quick selection.
  cost_ = GainOfChosen().gold;
  c.btnUpgradeSure->SetCost(kGold, cost_);
  c.btnUpgradeSure->SetTotal(static_cast<int32>(lstChooseItems.size()));
  // Of these three buttons exactly one is visible: the maximum when the core can't rise, otherwise
  // one of the other two, depending on whether anything is chosen.
  Show(c.btnUpgradeSure, isAny && !isAtMost);
  Show(c.btnUpgradeSureNoChoose, !isAny && !isAtMost);
  Show(c.btnUpgradeMax, isAtMost);
  Show(c.upgradeSelectGrid, !isAtMost);
  // Quick selection needs cores in the store's list for it and room in the choice. Otherwise the
  // disabled button takes its place, whose click leads to TellToChoose.
  const bool canPick = !Store()->SoulCoreitemsQuickSelect.empty() && !IsFull();
  Show(c.btnUpgradeQuickSelect, canPick);
  Show(c.btnUpgradeQuickSelectDisable, !canPick);
  isAny ? ShowProspect(info.StarLv) : ShowNoProspect();
  const bool isMarked = RedPointManager::Instance()->SoulCoreRedPointState().CheckPoint(
      info.Id, SoulCoreRedPointPos::EquipSoulCoreCanLvUp);
  Show(c.unSelectRedPoint, isMarked);
  Show(c.selectRedPoint, isMarked);
  UpdateSelected();
}

// The cheapest, as long as there is gold for them; the first in any case.
void SoulCoreBagUpgrade::OnClickUpgradeQuickSelect() {
  Click();
  auto store = Store();
  // Gold left after paying for what is already chosen. It is counted down locally from here on,
  // while SelectItem keeps cost_ up to date by itself.
  int64 gold = store->GetRoleBagItemVoQtyByDataId(kGold) - cost_;
  bool isAny = false;
  const auto offered =
      store->UpgradeQuickSelectSoulCoreInfoGet(static_cast<int32>(kPlaces - lstChooseItems.size()), lstChooseItems);
  for (auto& core : offered) {
    auto row =
        DataManager::Instance()->GetSoulcoreExpInfo(core->sInfo->StarLv, core->sInfo->Lv, core->sData->quality());
    const int32 cost = row ? row->gold_cost() : 0;
    // The gold check is skipped while nothing is chosen, so the first core goes in even if it
    // can't be paid. With 100 gold and costs of 60, 30 and 30, two are taken and the third stops
    // the loop with 10 left. A refusal by SelectItem ends it too, for instance once IsFull is
    // true.
    if ((!lstChooseItems.empty() && gold < cost) || !SelectItem(core->sInfo->Id)) break;
    gold -= cost;
    isAny = true;
  }
  if (!isAny) TellToChoose();
}

void SoulCoreBagUpgrade::TellToChoose() {
  // The tip to choose by hand makes sense only while the list still offers something and there is
  // room for it.
  if (OfferedCount() > 0 && !IsFull()) Tip("SoulCoreManualSelect");
}

// ---- Skills

void SoulCoreBagFuse::Start() {
  auto& c = *mControl;
  SetTxt(c.lbSoulcoreTitle, GetUIText("SoulCoreFuse"));
  SetTxt(c.lbSoulcoreCost, GetUIText("ExchangeShopScreen_Cost"));
  SetTxt(c.btnUpgradeSure->lbTxt, GetUIText("SoulCoreFuse"));
  SetTxt(c.lbUpgradeSureNoChoose, GetUIText("SoulCoreFuse"));
  // Fusing has no quick selection, maximum or red point. ShowChoice of this class never touches
  // these parts, so hiding them once at the start is enough.
  for (auto& part :
       {c.btnUpgradeQuickSelect, c.btnUpgradeQuickSelectDisable, c.btnUpgradeMax, c.unSelectRedPoint, c.selectRedPoint})
    Show(part, false);
}

void SoulCoreBagFuse::Offer() { Store()->LstSoulCoreOrderAssistFuseRefresh(lstChooseItems); }
void SoulCoreBagFuse::Send() {
  SoundManager::PlayUISound(UISoundID::SkillSoulUpgrade);
  CClientSendMessage::SendSoulcoreFuseReq(Grown()->sInfo->Id, lstChooseItems);
}

// Decides by the kind of core what limit applies. The counts cover what is already chosen, not the
// candidate, hence the >= in the comparisons. Kinds that match no branch are let through.
bool SoulCoreBagFuse::MayAdd(const SoulCoreItemVo& core) {
  const auto grown = Grown();
  const Data::Soulcore &row = *core.sData, &its = *grown->sData;
  auto isFigure = [&](const Data::Soulcore& other) { return IsFighter(other) && IsSameFigure(other, its); };
  const auto chosen = Chosen();
  bool isTooMuch = false;
  if (row.type() == kLevelMaterial) {
    isTooMuch = HasType(kLevelMaterial);
  } else if (row.type() == kLimitMaterial) {
    const auto limits = std::ranges::count_if(chosen, [](auto& one) { return one->sData->type() == kLimitMaterial; });
    // Present limit levels plus chosen limit materials must stay below the maximum. With 8 levels,
    // a maximum of 10 and one chosen, 9 leaves room for another; with two chosen, 10 does not.
    isTooMuch = GetSouldCoreSkillTotalBBlv(*grown) + limits >= GetSkillTotalLimitAddMax(its);
  } else if (row.type() == kSkillMaterial || (isFigure(row) && (!row.is_cherish() || its.is_cherish()))) {
    const auto levels = std::ranges::count_if(
        chosen, [&](auto& one) { return one->sData->type() == kSkillMaterial || isFigure(*one->sData); });
    // The maximum is asked for the grown core alone, so limit materials in the same choice make no
    // extra room for skill levels.
    isTooMuch = GetCurSouldCoreSkillTotalLv(*grown) + levels >= GetCurSouldCoreSkillTotalLvMax(*grown);
  }
  if (isTooMuch) Tip("PushTipSoulcoreUpgradehighest");
  return !isTooMuch;
}

void SoulCoreBagFuse::ShowChoice() {
  auto& c = *mControl;
  const bool isAny = !lstChooseItems.empty();
  cost_ = GainOfChosen().gold;
  c.btnUpgradeSure->SetCost(kGold, cost_);
  c.btnUpgradeSure->SetFuseTotal(static_cast<int32>(lstChooseItems.size()));
  // There is no state for a finished core here, unlike in the upgrade panel: one of the two
  // buttons is always visible.
  Show(c.btnUpgradeSure, isAny);
  Show(c.btnUpgradeSureNoChoose, !isAny);
  isAny ? ShowProspect(Grown()->sInfo->StarLv) : ShowNoProspect();
  UpdateSelected();
}
