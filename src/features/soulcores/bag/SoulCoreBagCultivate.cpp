/*
 * Holds the growth screen: six panels of which one is open at a time, a list of cores shared by
 * them, and the details of the grown core. SetUpSoulCoreCultivate attaches the panels and has to
 * run before ShowCultivatePanel. sCultivatePanelType says which panel is open, the show type and
 * sort fields say what the list contains, and a change to them is followed by UpdateBagRows. The
 * grown core lies in the record's soulCoreSelect, set by the bag screen beforehand; both ways of
 * closing end in OnClose, which clears it.
 */
#include "features/soulcores/bag/SoulCoreBagCultivate.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagCultivateControl.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

using enum SoulCorepBagPanelType;
using enum SoulCoreSortType;
using enum SoulCoreSortOrder;

// ---- Orders of lists

SoulCoreSortType SoulCoreBagCultivate::NextSort(SoulCoreSortType sort) {
  // Goes round in a circle: quality, level, star, progress and back to quality, which is also the
  // answer to any unknown value.
  return sort == BagSortType_Quality     ? BagSortType_Level
         : sort == BagSortType_Level     ? BagSortType_StarLevel
         : sort == BagSortType_StarLevel ? BagSortType_ProgressLevel
                                         : BagSortType_Quality;
}
const char* SoulCoreBagCultivate::SortKey(SoulCoreSortType sort) {
  return sort == BagSortType_Level           ? "sortlevel_soulcorebag"
         : sort == BagSortType_StarLevel     ? "sortStar_soulcorebag"
         : sort == BagSortType_ProgressLevel ? "sortProgress_soulcorebag"
                                             : "sortQuality_soulcorebag";
}
SoulCoreSortOrder SoulCoreBagCultivate::OtherOrder(SoulCoreSortOrder order) {
  return order == BagSortOrder_Positive ? BagSortOrder_Negative : BagSortOrder_Positive;
}
const char* SoulCoreBagCultivate::OrderKey(SoulCoreSortOrder order) {
  return order == BagSortOrder_Positive ? "sortOrderPositive_soulcorebag" : "sortOrderNegative_soulcorebag";
}

// ---- Its parts

void SoulCoreBagCultivateControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnClose", btnClose, Optional)("multiResolveControl", multiResolveControl)("upgradeControl", upgradeControl);
  f("breachControl", breachControl)("sublimationControl", sublimationControl)("advancedControl", advancedControl);
  f("fuseControl", fuseControl)("tgTypes", tgTypes, 6)("lbTypes", lbTypes, 6)("rows", rows);
  f("lbBagStatistic", lbBagStatistic)("btnQuickSelect", btnQuickSelect)("lbQuickSelect", lbQuickSelect, Optional);
  f("btnSort", btnSort)("lbSort", lbSort)("btnSortOrder", btnSortOrder)("lbSortOrder", lbSortOrder);
  f("soulCoreInfoControl", soulCoreInfoControl)("soulcoreGrowupEffs", soulcoreGrowupEffs, Optional);
}

template <class PanelType, class Control>
static void AddPanel(Handle<Control> control, SoulCoreBagCultivate& cultivate) {
  auto panel = control->object->template Add<PanelType>();
  panel->mControl = control;
  panel->soulCoreCultivate = &cultivate;
  panel->SetUp();
  control->object->SetActive(false);
}

void SoulCoreBagCultivate::SetUpSoulCoreCultivate() {
  // With no type set there is no earlier panel to hide at the first opening.
  sCultivatePanelType = None;
  auto& c = *mControl;
  AddPanel<SoulCoreBagMultiResolve>(c.multiResolveControl, *this);
  AddPanel<SoulCoreBagUpgrade>(c.upgradeControl, *this);
  AddPanel<SoulCoreBagBreach>(c.breachControl, *this);
  AddPanel<SoulCoreBagSublimation>(c.sublimationControl, *this);
  AddPanel<SoulCoreBagAdvanced>(c.advancedControl, *this);
  AddPanel<SoulCoreBagFuse>(c.fuseControl, *this);
  mSoulCoreBagInfo = c.soulCoreInfoControl->Add<SoulCoreBagInfo>();
  mSoulCoreBagInfo->mControl = c.soulCoreInfoControl;
}

// The six types share a base class, so callers can handle them alike. Any other type, such as
// None, gives null and has to be checked for.
Handle<SoulCoreGrowPanel> SoulCoreBagCultivate::PanelOf(SoulCorepBagPanelType type) const {
  auto& c = *mControl;
  switch (type) {
    case SoulCoreMultiResolve: return c.multiResolveControl->Get<SoulCoreBagMultiResolve>();
    case SoulCoreUpgrade: return c.upgradeControl->Get<SoulCoreBagUpgrade>();
    case SoulCoreBreach: return c.breachControl->Get<SoulCoreBagBreach>();
    case SoulCoreSublimation: return c.sublimationControl->Get<SoulCoreBagSublimation>();
    case SoulCoreAdvanced: return c.advancedControl->Get<SoulCoreBagAdvanced>();
    case SoulCoreFuse: return c.fuseControl->Get<SoulCoreBagFuse>();
    default: return nullptr;
  }
}

bool SoulCoreBagCultivate::IsGrowing(int32 coreId) const {
  auto grown = Store()->soulCoreSelect;
  // The range relies on the enum keeping the growth panels together from SoulCoreUpgrade to
  // SoulCoreFuse. The stored core may be null.
  return sCultivatePanelType >= SoulCoreUpgrade && sCultivatePanelType <= SoulCoreFuse && grown &&
         grown->sInfo->Id == coreId;
}

void SoulCoreBagCultivate::Start() {
  // In the order of the toggles, whose index Choose receives; the last, 5, stands for materials.
  static constexpr const char* kTypes[] = {"all_soulcorebag",    "attack_soulcorebag", "defend_soulcorebag",
                                           "resume_soulcorebag", "skill_soulcorebag",  "material_soulcorebag"};
  auto& c = *mControl;
  if (c.btnClose) BindClick(c.btnClose, On<&SoulCoreBagCultivate::OnClickClose>(this));
  BindClick(c.btnSort, On<&SoulCoreBagCultivate::OnClickSort>(this));
  BindClick(c.btnSortOrder, On<&SoulCoreBagCultivate::OnClickSortOrder>(this));
  BindClick(c.btnQuickSelect, On<&SoulCoreBagCultivate::OnClickQuickSelect>(this));
  for (size_t i = 0; i < c.tgTypes.size(); i++) {
    BindClick(c.tgTypes[i], {this, [this, i] { Choose(i); }});
    // There may be fewer labels than toggles.
    if (i < c.lbTypes.size()) SetTxt(c.lbTypes[i], GetUIText(kTypes[i]));
  }
  SetTxt(c.lbQuickSelect, GetUIText("UpgradeQuickSelect"));
}

// ---- Open and closed

void SoulCoreBagCultivate::ShowCultivatePanel(SoulCorepBagPanelType panelType) {
  TittleBar::ShowTittle(true, On<&SoulCoreBagCultivate::OnClickClose>(this), GetUIText("titlebar_soulcoreCultivate"));
  object->SetActive(true);
  UpdateCultivatePanel(panelType);
}

void SoulCoreBagCultivate::UpdateCultivatePanel(SoulCorepBagPanelType panelType) {
  auto& c = *mControl;
  // Filter and order start afresh at each opening. This happens before ShowPanel, so that a panel
  // drawing the list there already finds the new values.
  sBagSortType = BagSortType_Quality;
  sShowsMaterials = false;
  sBagSortOrder = BagSortOrder_Negative;
  sBagShowType = SoulCoreBagShowType::Cultivate_All;
  ShowSort();
  c.tgTypes[0]->SetValue(true);
  // The old panel has to be hidden while the type still names it; with the type changed first, it
  // would stay visible behind the new one.
  if (auto old = Panel()) Show(old, false);
  sCultivatePanelType = panelType;
  // Resolving many grows no single core, so details, count and order button give way to the quick
  // choice.
  const bool isResolving = panelType == SoulCoreMultiResolve;
  Show(c.soulCoreInfoControl, !isResolving);
  Show(c.lbBagStatistic, !isResolving);
  Show(c.btnSortOrder, !isResolving);
  Show(c.btnQuickSelect, isResolving);
  if (auto panel = Panel()) panel->ShowPanel();
}

void SoulCoreBagCultivate::OnClickClose(Handle<SceneObject> btn) {
  if (btn) SoundManager::PlayUISound(UISoundID::BtnBack);
  // The screen's own close button has to take the title down itself; a close arriving through the
  // title bar's callback skips this.
  if (btn && mControl->btnClose == btn) TittleBar::PopCloseNoClick();
  OnClose();
}
void SoulCoreBagCultivate::CloseWithTitle() {
  // When the screen is already closed, the title on top belongs to something else and must not be
  // taken down.
  if (!object->ActiveSelf()) return;
  TittleBar::PopCloseNoClick();
  // The type is read before OnClose resets it; afterwards this could no longer tell that many were
  // being resolved.
  if (sCultivatePanelType == SoulCoreMultiResolve) TittleBar::SetLittle(GetUIText("titlebar_soulcorebag"));
  OnClose();
}
void SoulCoreBagCultivate::OnClose() {
  soulCoreBag->CloseBoxes(false);
  // Needs the type as well, which is why that is reset last.
  if (auto panel = Panel()) Show(panel, false);
  object->SetActive(false);
  Store()->soulCoreSelect = nullptr;
  sCultivatePanelType = None;
}

// What was asked for before the line broke may have been done.
void SoulCoreBagCultivate::FollowBag() {
  auto store = Store();
  const auto grown = store->soulCoreSelect;
  // Looks up the grown core again by its id, so that the panel works with the current object; the
  // result is null if the core has gone.
  if (grown) store->soulCoreSelect = store->GetSoulCoreBagItemVoById(grown->sInfo->Id);
  const bool hasGone = grown && !store->soulCoreSelect;
  auto panel = Panel();
  // An id of 0 is an empty place and not a lost core. With 12, 0 and 15 chosen, the screen closes
  // as soon as 12 or 15 is missing from the bag.
  const auto isUsedUp = [&](int32 id) { return id > 0 && !store->GetSoulCoreBagItemVoById(id); };
  if (hasGone || (panel && std::ranges::any_of(panel->lstChooseItems, isUsedUp))) return CloseWithTitle();
  if (grown && sCultivatePanelType == SoulCoreAdvanced) panel->UpdatePanel();  // it takes no cores that could tell
}

// ---- The list

void SoulCoreBagCultivate::UpdateBagRows(bool isNeedReposition) {
  auto& rows = *mControl->rows;
  const int32 count = Store()->GetSoulCoreCountByBagType(sBagShowType, Listed());
  // A new filter or order builds the list anew through ShowFrom; otherwise the rows are only
  // refreshed.
  if (isNeedReposition)
    rows.ShowFrom(sBagShowType, sCultivatePanelType, count);
  else
    rows.Refresh(sBagShowType, sCultivatePanelType, count);
}

void SoulCoreBagCultivate::Choose(size_t type) {
  constexpr size_t kMaterials = 5;
  const bool isMaterials = type == kMaterials;
  // Materials have no show type of their own: tab 2 gives Cultivate_All + 2, but tab 5 gives
  // Cultivate_All with the separate flag set.
  const auto shown = static_cast<SoulCoreBagShowType>(static_cast<int32>(SoulCoreBagShowType::Cultivate_All) +
                                                      (isMaterials ? 0 : static_cast<int32>(type)));
  // The flag is compared too, because going from all to materials leaves the show type as it was.
  if (shown == sBagShowType && isMaterials == sShowsMaterials) return SoundManager::PlayUISound(UISoundID::NoClick);
  Click();
  sBagShowType = shown;
  sShowsMaterials = isMaterials;
  // The record sorts after both fields are set and before the rows are drawn, so the list matches
  // the new tab.
  Store()->LstSoulCoreCultivateOrderAssistSort();
  UpdateBagRows(true);
}

void SoulCoreBagCultivate::ShowSort() {
  SetTxt(mControl->lbSort, GetUIText(SortKey(sBagSortType)));
  SetTxt(mControl->lbSortOrder, GetUIText(OrderKey(sBagSortOrder)));
}
void SoulCoreBagCultivate::OnClickSort() {
  Click();
  sBagSortType = NextSort(sBagSortType);
  ShowSort();
  Store()->LstSoulCoreCultivateOrderAssistSort();
  UpdateBagRows(true);
}
void SoulCoreBagCultivate::OnClickSortOrder() {
  Click();
  sBagSortOrder = OtherOrder(sBagSortOrder);
  ShowSort();
  // Unlike a new sort, a new order does not have the record sort again; drawing the rows is
  // enough.
  UpdateBagRows(true);
}
void SoulCoreBagCultivate::OnClickQuickSelect() {
  Click();
  // The quick choice belongs to the resolve panel, and its button is shown only while that one is
  // open.
  mControl->multiResolveControl->Get<SoulCoreBagMultiResolve>()->ShowQualities(true);
}

// Leads a guide to the button of a given core. The record sorts by that id and the order is set to
// positive before the rows are built, as the button is then taken from those rows.
Handle<SceneObject> SoulCoreBagCultivate::GuideSortOrder(int32 dataId, bool isFree) {
  Store()->LstBagSoulCoreCultivateOrderAssistSortById(dataId);
  sBagSortOrder = BagSortOrder_Positive;
  ShowSort();
  UpdateBagRows(true);
  return mControl->rows->ButtonOf(dataId, isFree);
}

// ---- A material is put in

void SoulCoreBagCultivate::OnSoulcoreSelect(Handle<SceneObject> parent) {
  auto effect = AddChild(parent, soulCoreBag->control->goCultivateSelectEff);
  // The effect is laid on the panel of the item it covers; a parent without such a control leaves
  // it as created.
  if (auto item = parent->Get<SoulCoreItemControl>()) SoulCoreStars::LayEffect(effect, item->bagPanel);
  // The handle is copied into the timer, so the effect is removed even though this method has long
  // returned.
  TimerBehaviour::After(1, [effect] { Destroy(effect); });
}
