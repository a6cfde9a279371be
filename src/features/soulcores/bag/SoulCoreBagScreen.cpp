/*
 * Opens, fills and closes the screen of the soul cores and passes on what the store reports. After
 * loading, mode_ decides the way: UpdateSoulCoreBag shows the whole bag, while OpenCardCultivate
 * shows one core for the screen of skill links. Both set the shared selection and then go through
 * UpdateSoulcoreScreen, which refreshes whatever the mode has on display. If the handbook is open,
 * just the info page is set up; mSoulCoreCultivate then stays empty, and the methods that need the
 * lists return early because of it.
 */
#include "features/soulcores/bag/SoulCoreBagScreen.h"

#include "account/QevCollectClient.h"
#include "core/ExUIEvent.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "engine/video/VideoPlayer.h"
#include "features/handbook/HandbookScreen.h"
#include "features/items/ItemShowDetails.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/soulcores/SkillLInkTips.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "features/soulcores/growth/SoulCoreBreachShortcut.h"
#include "features/soulcores/growth/SoulCoreGrowPanel.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Guild.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/Prices.h"

using enum SoulCorepBagPanelType;

// One control serves several boxes that differ in their parts, so everything but the confirming
// button may be absent.
void SoulCoreBoxControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbTitle", lbTitle, Optional)("lbContent", lbContent, Optional)("grid", grid, Optional)("panel", panel, Optional);
  f("btnSure", btnSure)("lbSure", lbSure, Optional)("btnCancel", btnCancel, Optional)("lbCancel", lbCancel, Optional);
  f("tgDontShow", tgDontShow, Optional)("lbDontShow", lbDontShow, Optional);
}

void SoulCoreBagScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goBagMove", goBagMove)("goBagItemAreaMove", goBagItemAreaMove)("goBagBtnAreaMove", goBagBtnAreaMove);
  f("goBagAlpha", goBagAlpha, Optional)("gobtnInfoAreaAlpha", gobtnInfoAreaAlpha, Optional)("bagDargArea", bagDargArea);
  // Six tabs, whose order matters: InitLanguage names them by position, and Choose takes the last
  // one for the materials.
  f("rows", rows)("tgTypes", tgTypes, 6)("lbTypes", lbTypes, 6)("btnSort", btnSort)("lbSort", lbSort);
  f("btnSortOrder", btnSortOrder)("lbSortOrder", lbSortOrder)("iconSortOrder", iconSortOrder, Optional);
  f("btnMultiResolve", btnMultiResolve)("lbMultiResolve", lbMultiResolve, Optional)("btnDraw", btnDraw);
  f("btnViewBack", btnViewBack);
  f("lbDraw", lbDraw, Optional)("btnCard", btnCard)("lbCard", lbCard, Optional)("btnHandbook", btnHandbook);
  f("lbRule", lbRule, Optional)("btnBreachShortcut", btnBreachShortcut)("lbBagStatistic", lbBagStatistic);
  f("goBagSoulCoreResolveRedPoint", goBagSoulCoreResolveRedPoint)("goSoulCoreBreachShortcut", goSoulCoreBreachShortcut);
  f("goCultivateMove", goCultivateMove)("goCultivatePanel", goCultivatePanel)("btnToCultivate", btnToCultivate);
  f("lbToCultivate", lbToCultivate, Optional)("goToCultivateEffect", goToCultivateEffect, Optional);
  f("soulCoreCultivateBtnGrid", soulCoreCultivateBtnGrid)("btnSoulCoreProtect", btnSoulCoreProtect);
  f("lbSoulCoreProtect", lbSoulCoreProtect, Optional)("btnSoulCoreResolve", btnSoulCoreResolve);
  f("btnSoulCoreAdvanced", btnSoulCoreAdvanced)("btnSoulCoreAdvancedFull", btnSoulCoreAdvancedFull);
  f("btnSoulCoreUpgrade", btnSoulCoreUpgrade)("btnSoulCoreUpgradeFull", btnSoulCoreUpgradeFull);
  f("btnSoulCoreBreach", btnSoulCoreBreach)("btnSoulCoreSublimation", btnSoulCoreSublimation);
  f("btnSoulCoreFuse", btnSoulCoreFuse)("btnSoulCoreAllFull", btnSoulCoreAllFull);
  f("spSoulCoreAdvancedRedpoint", spSoulCoreAdvancedRedpoint, Optional);
  f("goBagSoulCoreBreachRedPoint", goBagSoulCoreBreachRedPoint, Optional);
  f("goBagSoulCoreLevelUpRedPoint", goBagSoulCoreLevelUpRedPoint, Optional);
  f("soulCoreInfoControl", soulCoreInfoControl)("btnInfoToLast", btnInfoToLast)("btnInfoToNext", btnInfoToNext);
  f("goName", goName)("lbSoulcorePrefix", lbSoulcorePrefix)("lbSoulcoreName", lbSoulcoreName);
  f("spSoulcoreType", spSoulcoreType, Optional)("stage", stage)("goSoulCore3DMove", goSoulCore3DMove);
  f("tipsParent", tipsParent)("btnTipsCloseMask", btnTipsCloseMask)("resolveWarning", resolveWarning);
  f("gainPreview", gainPreview)("gainBox", gainBox)("fuseWarning", fuseWarning)("soulCoreItemRow", soulCoreItemRow);
  f("spSoulCoreSelect", spSoulCoreSelect)("spInnerSoulCoreSelect", spInnerSoulCoreSelect)("spIsEquip", spIsEquip);
  f("spSoulCoreRedpoint", spSoulCoreRedpoint)("spProtected", spProtected)("goCultivateSelectEff", goCultivateSelectEff);
  f("goSkillUnlockEff", goSkillUnlockEff)("btnDialog", btnDialog)("activeDialog", activeDialog);
  f("lockDialog", lockDialog)("btnStoryMovie", btnStoryMovie)("storyMoviePanel", storyMoviePanel);
  f("closeStoryMovieMask", closeStoryMovieMask)("btnStoryVoice", btnStoryVoice)("activeStoryVoice", activeStoryVoice);
  f("lockStoryVoice", lockStoryVoice)("soulCoreStoryMovieCtrl", soulCoreStoryMovieCtrl);
}

// ---- Opening

void SoulCoreBagScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  for (auto& turn : {c.stage->btnSoulCore3DTurn, c.stage->btnSoulCore3DTurnIcon})
    BindClick(turn, {this, [this] {
                       // No turning while the pages slide, as the figure is moving with them.
                       if (!isMoving_) control->stage->Turn();
                     }});
  // Hidden before the handbook's way branches off, so both ways start without open boxes.
  for (auto& part : {c.storyMoviePanel, c.btnTipsCloseMask, c.btnStoryMovie, c.btnStoryVoice, c.btnDialog})
    Show(part, false);
  for (auto& box : {c.resolveWarning, c.gainPreview, c.gainBox, c.fuseWarning}) Show(box, false);
  Show(c.goSoulCoreBreachShortcut, false);
  // The info page is the one part that the handbook needs as well, so it is built before the
  // return below.
  mSoulCoreBagInfo = c.soulCoreInfoControl->Add<SoulCoreBagInfo>();
  mSoulCoreBagInfo->mControl = c.soulCoreInfoControl;
  // From here on everything serves the lists. With the handbook open it is left out, and the empty
  // mSoulCoreCultivate tells the other methods so.
  if (GameUIRoots::Get<HandbookScreen>()) return SetSoulInfoPanel();

  BindList();
  BindActions();
  BindMoves();
  Show(c.btnBreachShortcut, ExFunctionOpen::CheckFunctionOpen(FunctionType::BreachShortcut, "", true));
  mSoulCoreCultivate = c.goCultivatePanel->Add<SoulCoreBagCultivate>();
  // The page gets its widgets and the way back to this screen before its set-up runs, which may
  // need both.
  mSoulCoreCultivate->mControl = c.goCultivatePanel;
  mSoulCoreCultivate->soulCoreBag = this;
  mSoulCoreCultivate->SetUpSoulCoreCultivate();
  Show(c.goCultivatePanel, false);
  // A change of currency can alter what a core may do. The bag follows only in its own mode, while
  // an open panel of the cultivate page follows in either.
  Listen(UIMsg::Refresh_Currency, {this, [this] {
                                     if (mode_ == Mode::Bag) FollowBag();
                                     if (auto panel = mSoulCoreCultivate->Panel()) panel->FollowBag();
                                   }});
  // Tells that the player is in this screen now. OnClose sends the counterparts, under the same
  // condition that the cultivate page exists.
  QevCollectClient::SceneDuration(SceneDurationQevType::UISoul);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::SoulScreen, "", "");
}

void SoulCoreBagScreen::InitLanguage() {
  static constexpr const char* kTypes[] = {"all_soulcorebag",    "attack_soulcorebag", "defend_soulcorebag",
                                           "resume_soulcorebag", "skill_soulcorebag",  "material_soulcorebag"};
  auto& c = *control;
  // Stops at the shorter of the two lists, so labels without a key stay as they are.
  for (size_t i = 0; i < c.lbTypes.size() && i < std::size(kTypes); i++) SetTxt(c.lbTypes[i], GetUIText(kTypes[i]));
  SetTxt(c.lbToCultivate, GetUIText("cultivate_soulcorebag"));
  SetTxt(c.lbDraw, GetUIText("draw_soulcorebag"));
  SetTxt(c.lbCard, GetUIText("card_soulcorebag"));
  SetTxt(c.lbRule, GetUIText("rule_soulcorebag"));
  SetTxt(c.lbMultiResolve, GetUIText("multiResolve_soulcorebag"));
  SetTxt(c.lbSoulCoreProtect, GetUIText("soulcoreProtect"));
  const std::pair<Handle<ButtonAndTxt>, const char*> buttons[] = {
      {c.btnSoulCoreResolve, "SoulCoreResolve"},           {c.btnSoulCoreAdvanced, "SoulCoreAdvanced"},
      {c.btnSoulCoreAdvancedFull, "SoulCoreAdvancedFull"}, {c.btnSoulCoreUpgrade, "SoulCoreUpgrade"},
      {c.btnSoulCoreUpgradeFull, "SoulCoreUpgradeFull"},   {c.btnSoulCoreBreach, "SoulCoreBreach"},
      {c.btnSoulCoreSublimation, "SoulCoreSublimation"},   {c.btnSoulCoreFuse, "SoulCoreFuse"},
      {c.btnSoulCoreAllFull, "ECGhostIsMaxLevel"}};
  for (auto& [button, key] : buttons) SetTxt(button->lbTxt, GetUIText(key));
  // Fills the parts that the boxes have in common. A box without a key for its content keeps its
  // content label untouched.
  auto box = [](SoulCoreBoxControl& box, const char* title, const char* content) {
    SetTxt(box.lbTitle, GetUIText(title));
    if (*content) SetTxt(box.lbContent, GetUIText(content));
    SetTxt(box.lbSure, GetUIText("itemGainShowTipsPreviewSure"));
    SetTxt(box.lbCancel, GetUIText("itemGainShowTipsPreviewCancel"));
  };
  box(*c.resolveWarning, "SoulCoreResolve", "SoulCoreResolveWarning");
  box(*c.gainPreview, "itemGainShowTipsPreviewTitle", "itemGainShowTipsPreviewContent");
  box(*c.gainBox, "itemGainShowTipsTitle", "");
  box(*c.fuseWarning, "FuseWarningTipsTitle", "FuseWarningTipsContent");
  SetTxt(c.fuseWarning->lbDontShow, GetUIText("FuseWarningShow"));
}

// Fills the bag, unless the one who opened the screen has chosen another page.
void SoulCoreBagScreen::OnScreenIntro() {
  // The second test leaves out the handbook's way, where there is no list to fill.
  if (mode_ == Mode::None && mSoulCoreCultivate) UpdateSoulCoreBag();
}

void SoulCoreBagScreen::UpdateSoulCoreBag() {
  // Calling it again while the bag is shown changes nothing, so sort, category and selection
  // survive.
  if (mode_ == Mode::Bag) return;
  TittleBar::ShowTittle(true, On<&SoulCoreBagScreen::GoBack>(this), GetUIText("titlebar_soulcorebag"));
  // Set before UpdateSoulcoreScreen is called below, which does nothing for the bag in any other
  // mode.
  mode_ = Mode::Bag;
  sBagShowType = SoulCoreBagShowType::All;
  control->tgTypes[0]->SetValue(true);
  sBagSortType = SoulCoreSortType::BagSortType_Quality;
  sShowsMaterials = false;
  sBagSortOrder = SoulCoreSortOrder::BagSortOrder_Positive;
  ShowSort();
  // With no selection, the update below ends in UpdateBagInfo choosing a core from the fresh list.
  SoulCoreBagItem::SetSelect(nullptr);
  mSoulCoreCultivate->OnClose();
  UpdateSoulcoreScreen(nullptr, true);
  // With 0 seconds the bloom is in its place at once, since nothing slides on opening.
  SoulCoreStage::MoveBloom({-0.84f, 0.73f}, 0);
}

// Opened by the screen of skill links, for that core alone.
void SoulCoreBagScreen::OpenCardCultivate(int32 id) {
  auto& c = *control;
  // Going back closes this screen, then shows the skill links again if their screen still exists,
  // and gives the title bar its heading.
  TittleBar::ShowTittle(true,
                        {this,
                         [this] {
                           GoBack();
                           auto links = GameUIRoots::Get<SkillLinkScreen>();
                           if (!links) return;
                           TittleBar::SetLittle(GetUIText("UISkillScreen_SkillTree"));
                           Show(links->mPanelRoot, true);
                         }},
                        GetUIText("titlebar_soulcoreCultivate"));
  // This keeps OnScreenIntro from filling the bag later on, and FitScreen from moving the pages.
  mode_ = Mode::Cultivate;
  // The parts are put where MoveBagArea would have brought them, without a slide.
  c.goBagMove->object->localPosition = {-Width(), 0, 0};
  c.goCultivateMove->object->localPosition = {};
  c.goSoulCore3DMove->object->localPosition = {-289, -19, 0};
  // A drag would slide over to the bag, which this way of opening does not show. The arrows go for
  // the same reason: there is no list to step through.
  c.bagDargArea->DragPanel = nullptr;
  if (auto drag = c.stage->btnSoulCore3DTurn->Get<DragObject>()) drag->DragPanel = nullptr;
  Show(c.btnInfoToLast, false);
  Show(c.btnInfoToNext, false);
  Show(c.goBagMove, false);
  SoulCoreStage::MoveBloom({-0.12f, 0.73f}, 0);
  auto core = Store()->GetSoulCoreBagItemVoById(id);
  // If the store no longer has this core, its info is hidden and the page stays without one; the
  // selection is not touched.
  Show(c.soulCoreInfoControl, static_cast<bool>(core));
  if (!core) return;
  // Row and column 0 mean that no cell stands behind this choice. It has to be set before the two
  // calls below, as both ask Selected().
  SoulCoreBagItem::s_SelectBagItem = {0, 0, id, SoulCoreBag};
  UpdateSoulcoreScreen(core, true);
  UpdateMonster3D(true);
}

// ---- What the store says

Shared<SoulCoreItemVo> SoulCoreBagScreen::Selected() const {
  // Looked up anew each time instead of being kept, so it turns empty as soon as the core has left
  // the bag. Callers have to test for that.
  return Store()->GetSoulCoreBagItemVoById(SoulCoreBagItem::s_SelectBagItem.id);
}

void SoulCoreBagScreen::UpdateSoulcoreScreen(Shared<SoulCoreItemVo> itemVo, bool resetPanel) {
  if (!mSoulCoreCultivate) return;
  // The effect belongs to the figure, so a change to some other core must not touch it.
  if (itemVo && itemVo == Selected()) control->stage->ShowCherishEff(itemVo->sData->is_cherish());
  if (mode_ == Mode::Cultivate) {
    if (auto core = Selected()) mSoulCoreBagInfo->UpdateSoulCoreInfo(core, SoulCoreBag);
    if (auto links = GameUIRoots::Get<SkillLinkScreen>()) {
      links->UpdateSkillLinkPanel();  // another star may have switched the skill
      links->UpdateSoulCoreInfo();
    }
  } else if (mode_ == Mode::Bag) {
    // Sorting comes before the rows, and scrolling after them: the changed core has to be found at
    // its new place, not at the old one.
    Store()->LstSoulCoreBagOrderAssistSort();
    UpdateBagRows(resetPanel);
    if (itemVo && itemVo == Selected()) control->rows->ScrollTo(itemVo->sInfo->Id);  // it may have changed its place
  }
}

void SoulCoreBagScreen::ShowProtected(int32 id, bool protects) {
  if (!mSoulCoreCultivate) return;
  // A core that has no cell in the list at the moment is passed over.
  if (auto cell = control->rows->CellOf(id)) cell->ShowProtected(protects);
}

void SoulCoreBagScreen::ShowGrowupEffects(bool show) {
  if (!mSoulCoreCultivate) return;
  for (auto& effect : control->goCultivatePanel->soulcoreGrowupEffs) {
    Show(effect, false);  // it begins anew
    Show(effect, show);
  }
}

void SoulCoreBagScreen::ShowSkillUnlockEffects(const std::vector<int32>& skills) {
  if (!mSoulCoreCultivate) return;
  for (int32 skill : skills) {
    // The numbers are positions among the skill lines of the cultivate page. The cast makes a
    // negative one huge, so this single test skips both ends.
    const auto& lines = mSoulCoreCultivate->mSoulCoreBagInfo->mControl->soulCoreSkillItems;
    if (static_cast<size_t>(skill) >= lines.size()) continue;
    // Each line gets its own copy of the effect, which is removed after 2.5 s; the template itself
    // stays.
    Destroy(AddChild(lines[static_cast<size_t>(skill)]->object, control->goSkillUnlockEff), 2.5f);
  }
}

// The box is kept by pressed_, where OnClose finds it and destroys it.
void SoulCoreBagScreen::ShowBagSoulCoreInfo(Shared<SoulCoreItemVo> core) { pressed_.OpenSoulcore(this, core); }

// ---- Closing

void SoulCoreBagScreen::OnClose() {
  // A second call ends here, so the messages below are not sent twice.
  if (IsClosed()) return;
  if (mSoulCoreCultivate) {
    mSoulCoreCultivate->OnClose();
    QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
    CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
  }
  // The control may be absent if the screen closes before it has loaded.
  if (control) {
    control->stage->Clear();
    control->soulCoreStoryMovieCtrl->Unload();
  }
  if (pressed_.soulcoreInfo) Destroy(pressed_.soulcoreInfo->object);
  if (mSoulCoreFetterTips) Destroy(mSoulCoreFetterTips->object);
  soulCoreHandboolSelect = nullptr;
  HideHandbook(false);
  // The base class closes last, because the steps above still use the control and the pages.
  ScreenBase::OnClose();
}

SCREEN(SoulCoreBagScreen);
