/*
 * Runs the frame of the forge: the tabs, the bag of what can be forged, and the cost helpers that
 * the forging panels share. Loading wires the buttons, shows or locks the tabs and opens one
 * through SwitchTo, which sets type_, drops selected_ and has UpdateBag list the Candidates of
 * that type. A click on a cell stores its piece in selected_ and opens the panel that fits type_.
 * A change of currency runs UpdateBag again before it redraws an open panel.
 */
#include "features/forge/casting/CastingFurnaceScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/events/DayMsg.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_legend_froge.pb.h"
#include "features/forge/casting/CastingFurnaceControl.h"
#include "features/guide/RecommendScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/StrengthStPanel.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"

using enum ForgeType;
using enum UISoundID;

namespace {

struct Tab {
  FunctionType function;
  ForgeType type;
};
// A row's index is also the index into btnTypes and btnLocks, and into redPoints for the first two
// rows; targetPage counts the same rows from 1. EvolveForge has no row, so while it is open no tab
// is marked.
constexpr Tab kTabs[] = {{FunctionType::ExLvAdvForging, ExLvEvolveForge},
                         {FunctionType::LegForging, LegendForge},
                         {FunctionType::MasterForging, MasterForge}};

void TellRedPoint() { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0); }

}  // namespace

void CastingFurnaceControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  // The third argument is the length of an array of widgets. Three btnTypes and btnLocks match the
  // rows of kTabs, and the five fillItems below match kMost in MasterForgeLeftBag, so these change
  // together.
  f("btnTypes", btnTypes, 3)("btnLocks", btnLocks, 3)("redPoints", redPoints, 2)("lbTip", lbTip)("bag", bag);
  f("itemRow", itemRow)("costItem", costItem);
  f("jhdzPanel", jhdzPanel)("btnBack", btnBack)("btnEvolution", btnEvolution)("cailiaoObj", cailiaoObj);
  f("Before_eff", Before_eff)("After_eff", After_eff)("oldPiece", oldPiece)("newPiece", newPiece)("gridCosts",
                                                                                                  gridCosts);
  f("legendPanel", legendPanel)("legendBack", legendBack)("btnLegend", btnLegend)("legendTip", legendTip);
  f("btnLegendTip", btnLegendTip)("legendPiece", legendPiece)("gridLegendCosts", gridLegendCosts);
  f("newEquipParent", newEquipParent)("lbNewEquip", lbNewEquip);
  f("masterPanel", masterPanel)("masterBack", masterBack)("btnFill", btnFill)("btnOrder", btnOrder)("btnSort", btnSort);
  f("lbOrder", lbOrder)("lbSort", lbSort)("equipInfoP", equipInfoP)("fillItems", fillItems, 5)("btnSwallow",
                                                                                               btnSwallow);
  f("masterBag", masterBag)("effectAbsorb", effectAbsorb)("perfectMask", perfectMask)("perfectPiece", perfectPiece);
  f("checkPanel", checkPanel)("checkPiece", checkPiece);
}

void CastingFurnaceScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  TittleBar::ShowTittle(true, On<&CastingFurnaceScreen::GoBack>(this), GetUIText("uiCFS_TipForging"));
  auto& c = *control;
  BindClick(c.btnBack, On<&CastingFurnaceScreen::OnClickEvolutionCastingBack>(this));
  BindClick(c.btnEvolution, On<&CastingFurnaceScreen::OnClickExLvEvolutionConfirm>(this));
  BindClick(c.btnLegend, On<&CastingFurnaceScreen::LegendCastingBtn>(this));
  BindClick(c.legendBack, On<&CastingFurnaceScreen::LegendCastingPanelClose>(this));
  BindClick(c.btnLegendTip, On<&CastingFurnaceScreen::CloseTipClick>(this));
  BindClick(c.btnFill, On<&CastingFurnaceScreen::OnClickAddFill>(this));
  BindClick(c.btnOrder, On<&CastingFurnaceScreen::OnClickPosAndNeg>(this));
  BindClick(c.btnSort, On<&CastingFurnaceScreen::OnClickQualitySort>(this));
  BindClick(c.btnSwallow, On<&CastingFurnaceScreen::MasterCastingSwallow>(this));
  BindClick(c.masterBack, On<&CastingFurnaceScreen::MasterClickClose>(this));
  BindClick(c.checkPanel, On<&CastingFurnaceScreen::CloseEquipInfo>(this));
  BindClick(c.perfectMask, On<&CastingFurnaceScreen::ClosePerfect>(this));
  for (auto& hidden : {c.jhdzPanel, c.legendPanel, c.legendTip, c.masterPanel, c.perfectMask, c.checkPanel,
                       c.Before_eff, c.After_eff, c.effectAbsorb})
    Show(hidden, false);
  Show(c.itemRow, false);
  Show(c.costItem, false);
  c.bag->Init(c.itemRow, On<&CastingFurnaceScreen::FillCell>(this));
  c.masterBag->Init(c.itemRow, On<&CastingFurnaceScreen::FillMasterCell>(this));
  for (auto& slot : c.fillItems) slot->Bind(On<&CastingFurnaceScreen::MasterForgeRightBag>(this));
  // Has to come before OpenFirstTab, which looks for a tab whose button this call has left
  // visible.
  ShowCastingLeftList();
  SoundManager::PlayUISound(EquipForgeLoop);
  Listen(MsgConst::Msg_UpdateMaincityRedPoint, On<&CastingFurnaceScreen::MsgUpdateRedPoint>(this));
  Listen(UIMsg::Casting_ExLvEvolutionRes, On<&CastingFurnaceScreen::OnMsg_ExLvEvolutionRes>(this));
  Listen(DayMsg::NewDay, On<&CastingFurnaceScreen::OnNoAnswer>(this));  // the line may be back only now
  Listen(UIMsg::Refresh_Currency, {this, [this] {  // the shop above has sold blueprints, or what they ask for
                                     // Comes first because it points selected_ at the drawing's
                                     // new record, from which the panel is then drawn. The panel
                                     // of a piece is left alone while success_ is set, so a
                                     // refresh does not cut into the result being shown.
                                     UpdateBag();
                                     if (selected_ && control->legendPanel->ActiveSelf())
                                       ShowLegendForgePanel(selected_);
                                     if (selected_ && !success_ && control->cailiaoObj->ActiveInHierarchy())
                                       ShowjhEquipInfoPanel(selected_);
                                     if (control->masterPanel->ActiveSelf()) UpdateMasterLeftBag();
                                   }});
  OpenFirstTab();
}

void CastingFurnaceScreen::OnClose() {
  if (!IsClosed()) SoundManager::StopUISound(EquipForgeLoop);
  ScreenBase::OnClose();
}

// ---- Tabs

bool CastingFurnaceScreen::CheckFunctionOpen(FunctionType function) {
  static const Map<FunctionType, std::string> tips = {{FunctionType::AdvForging, "{0}，解锁【赋灵进化】"},
                                                      {FunctionType::ExLvAdvForging, "{0}，解锁【赋灵进化】"},
                                                      {FunctionType::LegForging, "{0}，解锁【虚空锻造】"},
                                                      {FunctionType::MasterForging, "{0}，解锁【混沌重铸】"}};
  return ExFunctionOpen::CheckFunctionOpen(function, GetUIText(tips.Or(function)), true);
}

void CastingFurnaceScreen::ShowCastingLeftList() {
  constexpr int32 kLocked = 1, kTellsWhy = 2;
  for (size_t i = 0; i < std::size(kTabs); i++) {
    const auto [function, type] = kTabs[i];
    // An open function counts as 0 and shows its button. A closed one goes by its show value: 1
    // shows a plain lock, 2 a lock that tells why when clicked, and a value such as 3 hides both.
    const int32 look =
        DataManager::Instance()->IsFunctionOpen(function) ? 0 : DataManager::Instance()->GetFunctionShow(function);
    Show(control->btnTypes[i], look == 0);
    Show(control->btnLocks[i], look == kLocked || look == kTellsWhy);
    BindClick(control->btnTypes[i], {this, [this, type = type](auto clicked) { SwitchTo(type, clicked); }});
    if (look == kTellsWhy)
      BindClick(control->btnLocks[i], {this, [function = function] { CheckFunctionOpen(function); }});
  }
  MsgUpdateRedPoint();
}

void CastingFurnaceScreen::MsgUpdateRedPoint() {
  auto red = RedPointManager::Instance();
  // Counts by redPoints, which has two entries, so the master tab gets none. The legend tab lights
  // up for a new drawing or for its daily point, the first tab for its daily point alone.
  for (size_t i = 0; i < control->redPoints.size(); i++) {
    const bool hasNewDrawing = kTabs[i].type == LegendForge && red->CastingRedPointState().CheckNeedShow();
    Show(control->redPoints[i], hasNewDrawing || red->CheckNeedShowDailyRefreshRedPoint(kTabs[i].function));
  }
}

void CastingFurnaceScreen::OpenFirstTab() {
  auto isShown = [this](size_t tab) { return control->btnTypes[tab]->ActiveInHierarchy(); };
  size_t tab = 0;
  while (tab < std::size(kTabs) && !isShown(tab)) tab++;
  if (tab == std::size(kTabs)) tab = 0;
  // With targetPage 0 the subtraction gives -1, which as size_t is huge and fails the range test,
  // so the first visible tab stays. With 3 it gives 2, the master tab, taken only if its button is
  // visible.
  const auto wanted = static_cast<size_t>(targetPage - 1);
  if (wanted < std::size(kTabs) && isShown(wanted)) tab = wanted;
  SwitchTo(kTabs[tab].type, nullptr);
}

void CastingFurnaceScreen::OnClickBtnEvolutionCasting(Handle<SceneObject> go) { SwitchTo(EvolveForge, go); }

void CastingFurnaceScreen::SwitchTo(ForgeType type, Handle<SceneObject> clicked) {
  const bool isRefused = type == type_, isEvolution = type == EvolveForge || type == ExLvEvolveForge;
  // A null clicked, as from OpenFirstTab, makes no sound. Clicking what is already open gives
  // NoClick for legend and master but silence for the two evolutions.
  if (clicked && !(isRefused && isEvolution)) SoundManager::PlayUISound(isRefused ? NoClick : BtnNormalClick);
  if (isRefused) return;
  // Set before UpdateBag, because Candidates and the tip text go by it. selected_ is dropped as
  // well, since it belongs to the list of the former type.
  type_ = type;
  for (size_t i = 0; i < std::size(kTabs); i++) MarkOpen(control->btnTypes[i], kTabs[i].type == type);
  selected_ = nullptr;
  UpdateBag(true);
  if (type == MasterForge) return;
  RedPointManager::Instance()->SetDailyRefreshRedPoint(type == LegendForge   ? FunctionType::LegForging
                                                       : type == EvolveForge ? FunctionType::AdvForging
                                                                             : FunctionType::ExLvAdvForging);
  TellRedPoint();
}

// ---- What can be forged

// The lowest quality that can become a master.
static int32 MasterForgeReqQuality() {
  const std::string value = DataManager::Instance()->GetGlobalValue(GlobalType::MasterForgeReqQuality, "");
  // A setting that is not a number becomes the greatest int32, so the master list stays empty
  // instead of letting every quality in.
  return ParseNumber<int32>(value).value_or(INT32_MAX);
}

std::vector<Shared<RoleBagItemVo>> CastingFurnaceScreen::Candidates() const {
  auto data = DataManager::Instance();
  auto store = Store();
  std::vector<Piece> items;
  if (type_ == LegendForge) {
    for (auto& [id, drawing] : store->RoleDrawItems) {
      auto recipe = data->GetLegendFrogeDataByID(drawing->iInfo->data_id());
      if (!recipe) continue;
      // This writes into the shared record although the method is const: a drawing carries the
      // data of the equipment that it makes for the role's job. Drawings without a recipe or
      // without such data are left out.
      drawing->eData = data->GetEquipInfo(recipe->equip_id(), store->RoleJobId(), recipe->equip_hardmode());
      if (drawing->eData) items.push_back(drawing);
    }
    return items;
  }
  for (auto& [id, piece] : store->RoleBagEquips) {
    const auto& info = *piece->eInfo;
    const int32 quality = piece->eData->quality();
    // A future master must not be one yet and must reach the required quality. EvolveForge needs
    // an evolution id above 0. Otherwise the levels must allow it and a row must exist for the
    // quality and difficulty. Being worn or protected does not matter here, unlike for the
    // materials in UpdateMasterLeftBag.
    if (type_ == MasterForge ? !info.equip_spec_info().is_master() && quality >= MasterForgeReqQuality()
        : type_ == EvolveForge
            ? data->GetCastingEvolutionId(piece->eData->id()) > 0
            : data->CheckCanExLvEvolution(info.difficulty(), info.top_level(), store->RoleBaseInfo->top_level()) &&
                  data->GetEvolutionFrog(quality, info.difficulty()))
      items.push_back(piece);
  }
  Sort(items, &NetDataMgr::SortEquipByQuality);
  return items;
}

void CastingFurnaceScreen::UpdateBag(bool withoutFilter) {
  auto pieces = Candidates();
  const bool isLegend = type_ == LegendForge;
  // Matched by id and then replaced, because FillCell compares pointers and would not recognise
  // the old record. If the drawing is no longer listed, selected_ keeps the old one; OnNoAnswer
  // deals with that.
  if (isLegend && selected_)  // each answer brings the blueprints anew
    for (auto& drawing : pieces)
      if (drawing->iInfo->id() == selected_->iInfo->id()) selected_ = drawing;
  control->lbTip->SetText(GetUIText(pieces.empty()         ? isLegend ? "uiCFS_lbNoDrawing" : "uiCFS_lbNoPiece"
                                    : isLegend             ? "uiCFS_lbSelectDrawingForging"
                                    : type_ == MasterForge ? "uiCFS_lbSelectEquipRecast"
                                                           : "uiCFS_lbSelectEquipEvolution"));
  if (withoutFilter)
    control->bag->ShowAll(std::move(pieces));
  else
    control->bag->Show(std::move(pieces));
}

void CastingFurnaceScreen::FillCell(Handle<CastingFurnaceItem> cell, const Piece& piece) {
  cell->Bind(On<&CastingFurnaceScreen::OnClickCell>(this));
  // The null test matters: with nothing selected, an empty cell would otherwise equal selected_
  // and be marked.
  cell->UpdateItem(piece, piece && piece == selected_ ? CastingFurnaceItem::Selected : CastingFurnaceItem::None);
}

void CastingFurnaceScreen::OnClickCell(Handle<CastingFurnaceItem> cell) {
  selected_ = cell->mBagItemVo;
  for (auto& other : control->bag->Cells())
    other->SetMark(other == cell ? CastingFurnaceItem::Selected : CastingFurnaceItem::None);
  if (type_ == LegendForge)
    ShowLegendForgePanel(selected_);
  else if (type_ == MasterForge)
    ShowMasterForgePanel(selected_);
  else
    ShowjhEquipInfoPanel(selected_);
}

// What was sent may have been done all the same.
void CastingFurnaceScreen::OnNoAnswer() {
  auto store = Store();
  auto isGone = [store](auto& piece) { return !store->RoleBagEquips.contains(piece->eInfo->item_info().id()); };
  // erase_if returns how many materials have left the bag. With none, target_ is not touched, and
  // it may still be null if no master panel has been opened.
  if (std::erase_if(materials_, isGone)) {
    control->equipInfoP->Show(target_, EquipBagInfoPanelType::MasterPanel);
    MasterRightFillUpdata();
  }
  if (type_ != LegendForge || !selected_ || store->RoleDrawItems.contains(selected_->iInfo->id())) return;
  selected_ = nullptr;
  Show(control->legendPanel, false);
}

// ---- Costs

static int32 MissingOf(const std::vector<DataMgr::DropItem>& costs) {  // an item, 0: none
  // The same item may stand in two costs, so the counts are added up first: 3 and 4 of one item
  // are checked as 7, where separate checks would both pass with 4 in the bag.
  Map<int32, int32> sums;
  for (auto& cost : costs) sums[cost.id] += cost.Count;
  return RecommendScreen::CheckConsumeEnough(sums);
}

void CastingFurnaceScreen::ShowCosts(Handle<Grid> grid, const Costs& costs, Handle<SceneObject> button) {
  TransformExtension::DestroyImmediateAllChild(grid->object);
  for (auto& cost : costs)
    StrengthStPanel::CostUIUpdata(AddChild(grid->object, control->costItem), cost.id, cost.Count);
  grid->Reposition();
  MarkMain(*button, !MissingOf(costs));
}

bool CastingFurnaceScreen::PaysOrAdvises(const Costs& costs) {
  // Takes nothing away: it only tests, and the caller goes on to its request when the result is
  // true.
  const int32 missing = MissingOf(costs);
  if (!missing) return true;
  Refuse("uiComposeLackMaterial");
  RecommendScreen::OpenRecommendScreenByItemId(missing);
  return false;
}

// ---- Tutorial

Handle<SceneObject> CastingFurnaceScreen::GetEquipByDataId(int32 dataId, int32 itemType) {
  constexpr int32 kPiece = 0, kDrawing = 1, kMaterial = 2;
  auto screen = GameUIRoots::Get<CastingFurnaceScreen>();
  if (!screen) return nullptr;
  const ForgeType type = screen->type_;
  // A kind of item is listed under certain types only, so a request that does not fit the open
  // tab, or an unknown itemType, gives null rather than a cell from the wrong bag.
  const bool fits = itemType == kPiece      ? type != LegendForge && type != ForgeType::None
                    : itemType == kDrawing  ? type == LegendForge
                    : itemType == kMaterial ? type == MasterForge
                                            : false;
  if (!fits) return nullptr;
  auto& bag = itemType == kMaterial ? *screen->control->masterBag : *screen->control->bag;
  // Of several pieces of this kind the one that the role got last.
  std::optional<size_t> newest;
  // A drawing has iInfo, while equipment keeps its id inside eInfo. The greatest id counts as the
  // newest: of 12, 40 and 31 the cell with 40 is chosen.
  auto idOf = [](const RoleBagItemVo& item) { return (item.iInfo ? *item.iInfo : item.eInfo->item_info()).id(); };
  for (size_t i = 0; i < bag.Shown().size(); i++) {
    auto& item = *bag.Shown()[i];
    // The eData of a drawing is the equipment it makes, set in Candidates, so its own id has to
    // come from iData.
    if ((itemType == kDrawing ? item.iData->id() : item.eData->id()) != dataId) continue;
    if (!newest || idOf(item) > idOf(*bag.Shown()[*newest])) newest = i;
  }
  return newest ? bag.BringToFront(*newest) : nullptr;
}

SCREEN(CastingFurnaceScreen);
