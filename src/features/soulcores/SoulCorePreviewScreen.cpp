/*
 * Shows one soul core from its table row instead of the player's bag, so the player need not own
 * it. SetLastUIScreen hides the opener's panels and keeps them; it belongs before
 * OpenCrdCultivate, which brings them back at once when the id has no row. Otherwise
 * OpenCrdCultivate fills the info control and the stage, and leaves the id in SoulCoreId for the
 * dialog button and the activation check. Closing clears the stage, then shows the panels again.
 */
#include "features/soulcores/SoulCorePreviewScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_preview.pb.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "net/records/SoulCores.h"
#include "story/PlotManager.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

// Makes up a state for a core that has no record. A fighter takes level, star and progress from
// the preview row of its quality; other cores, and a fighter without such a row, get level 1,
// progress 1 and the star they start with. Skills stand at level 1 under the limits of the table.
Shared<SoulCoreInfo> SoulCorePreviewScreen::GetPreviwSoulCoreInfo(Ptr<Data::Soulcore> soulcore) {
  const Data::Soulcore& row = *soulcore;
  auto info = MakeShared<SoulCoreInfo>();
  auto state = SoulCoreUtils::IsFighter(row) ? DataManager::Instance()->GetSoulcorePreview(row.quality()) : nullptr;
  info->Lv = state ? state->soulcore_level() : 1;
  info->StarLv = state ? state->star_level() : row.origin_star();
  info->ProgLv = state ? state->progress_level() : 1;
  auto skill = [](int32 limit) { return MakeShared<SoulCoreSkill>(SoulCoreSkill{1, limit, 0}); };
  info->sk1 = skill(row.skill1_limit());
  info->sk2 = skill(row.skill2_limit());
  info->sk3 = skill(row.skill3_limit());
  info->sk4 = skill(row.skill4_limit());
  info->sk5 = skill(row.skill5_limit());
  info->sk6 = skill(row.skill6_limit());
  return info;
}

void SoulCorePreviewScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  mSoulCoreBagInfo = c.soulCoreInfoControl->Add<SoulCoreBagInfo>();
  mSoulCoreBagInfo->mControl = c.soulCoreInfoControl;
  BindClick(c.btnClose, On<&SoulCorePreviewScreen::OnClickClose>(this));
  BindClick(c.btnDialog, On<&SoulCorePreviewScreen::OnClickDialog>(this));
  for (auto& turn : {c.stage->btnSoulCore3DTurn, c.stage->btnSoulCore3DTurnIcon})
    BindClick(turn, {this, [this] { control->stage->Turn(); }});
}

void SoulCorePreviewScreen::SetLastUIScreen(bool showTitleBar, const std::vector<Handle<SceneObject>>& panels) {
  isShowTitleBar = showTitleBar;
  lastUIPanels = panels;
  for (auto& panel : panels) Show(panel, false);
}
// The list is emptied before the panels are shown, so a second call finds nothing to do.
void SoulCorePreviewScreen::ShowLastPanels() {
  for (auto& panel : std::exchange(lastUIPanels, {})) Show(panel, true);
}
// Goes through the screen behind each panel's control; an empty handle, or a panel without control
// or screen, is passed over.
void SoulCorePreviewScreen::CloseLastPanel() {
  for (auto& panel : lastUIPanels)
    if (auto its = panel ? panel->Get<UIControlBase>() : nullptr; its && its->screenBase) its->screenBase->OnClose();
}

bool SoulCorePreviewScreen::IsActivated() const {
  return HandbookDataMgr::Instance()->ContainsActiveSoul(static_cast<uint64>(SoulCoreId));
}

void SoulCorePreviewScreen::OpenCrdCultivate(int32 id, bool showTrial) {
  auto& c = *control;
  auto row = DataManager::Instance()->GetSoulcoreInfo(id);
  if (!row) {
    Console::Error("There is no soul core " + std::to_string(id) + ": back to the last screen");
    OnClose();
    return ShowLastPanels();
  }
  SoulCoreId = id;
  auto core = MakeShared<SoulCoreItemVo>();
  core->sData = row;
  core->sInfo = GetPreviwSoulCoreInfo(row);
  mSoulCoreBagInfo->UpdateSoulCoreInfo(core, SoulCorepBagPanelType::SoulCorePreview);
  mSoulCoreBagInfo->SetEnterTrialRoomShow(showTrial);
  // The level cap depends on the star of the made-up state, so sInfo has to be filled by now.
  mSoulCoreBagInfo->SetSoulcoreLvMax(
      DataManager::Instance()->GetSoulcoreMaxLvInStar(core->sInfo->StarLv, row->quality()), false, true);
  const bool isActivated = IsActivated();
  Show(c.activeDialog, isActivated);
  Show(c.lockDialog, !isActivated);
  c.stage->ShowFigure(id, id);
  c.stage->ShowCherishEff(row->is_cherish());
}

void SoulCorePreviewScreen::OnClickDialog() {
  if (!IsActivated()) return Refuse("uiHandbook_SoulCoreDialogUnlockTips");
  auto row = DataManager::Instance()->GetSoulcoreInfo(SoulCoreId);
  if (!row || PlotManager::IsPlotting || PlotManager::IsSimplePlotting) return;
  auto show = [this](bool on) {
    Show(control->soulCoreInfoControl, on);
    Show(control->btnDialog, on);
    Show(control->btnClose, on);
  };
  // The controls stay hidden while the plot runs. Its callback shows them again, unless the
  // control has gone in the meantime.
  show(false);
  PlotManager::TriggerPlot(row->plot_dialog(), {this, [this, show] {
                                                  if (control) show(true);
                                                }});
}

void SoulCorePreviewScreen::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  control->stage->Clear();
  OnClose();
  ShowLastPanels();
  if (isShowTitleBar) TittleBar::ShowTittle(true);
  // Taken out of the member before the call, so it runs once and may itself set a new one.
  std::exchange(closeCallback_, nullptr)();
}

SCREEN(SoulCorePreviewScreen);
