// One soul core as a page of the handbook, with its dialogue, voice and film.
#include "account/ProxyUser.h"
#include "app/GameCommon.h"
#include "audio/SoundManager.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "engine/video/VideoPlayer.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "story/PlotManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

// Asks by the id of the data row, so the answer holds for the kind of core and not for a single
// copy.
static bool IsActivated(const SoulCoreItemVo& core) {
  return HandbookDataMgr::Instance()->ContainsActiveSoul(static_cast<uint64>(core.sData->id()));
}

// The core is kept before the screen opens, because SetSoulInfoPanel takes it from there. It must
// not be null: its name is read for the log.
void SoulCoreBagScreen::ShowSoulInfoByHandbook(Shared<SoulCoreItemVo> core, bool needPlayVoice) {
  Console::Info("The handbook shows the soul core " + core->sData->name() + (needPlayVoice ? ", with its voice" : ""));
  soulCoreHandboolSelect = core;
  GameUIRoots::Open<SoulCoreBagScreen>();
}

// The handbook's root is left alone while mSoulCoreCultivate is set, and also when no handbook is
// open.
void SoulCoreBagScreen::HideHandbook(bool hide) {
  auto book = GameUIRoots::Get<HandbookScreen>();
  if (book && !mSoulCoreCultivate) Show(book->mPanelRoot, !hide);
}

void SoulCoreBagScreen::SetSoulInfoPanel() {
  auto& c = *control;
  HideHandbook(true);
  // The clicks are bound before the test for a core below, so each handler that needs the core
  // tests for it again.
  BindClick(c.btnDialog, On<&SoulCoreBagScreen::OnClickOpenDialog>(this));
  BindClick(c.btnStoryMovie, On<&SoulCoreBagScreen::OnClickOpenStoryMovie>(this));
  BindClick(c.btnStoryVoice, On<&SoulCoreBagScreen::OnClickOpenStoryVoice>(this));
  // The film is stopped before its panel is hidden, so that it doesn't play on behind the page.
  BindClick(c.closeStoryMovieMask, {this, [this] {
                                      control->soulCoreStoryMovieCtrl->Stop();
                                      Show(control->storyMoviePanel, false);
                                    }});
  auto core = soulCoreHandboolSelect;
  if (!core) return;
  const Data::Soulcore& row = *core->sData;
  for (Handle<Component> part : {Handle<Component>(c.goBagMove), Handle<Component>(c.goCultivatePanel),
                                 Handle<Component>(c.soulCoreCultivateBtnGrid)})
    Show(part, false);
  for (auto& part : {c.btnToCultivate, c.btnInfoToLast, c.btnInfoToNext}) Show(part, false);
  Show(c.btnSoulCoreProtect, false);  // it isn't in the bag
  c.goCultivateMove->object->localPosition = {};
  c.goSoulCore3DMove->object->localPosition = {-289, -19, 0};
  // For the type SoulCoreBag this call goes on to SetBagButtons, which is why the grid of buttons
  // is hidden after it and not with the other parts above.
  mSoulCoreBagInfo->UpdateSoulCoreInfo(core, SoulCorepBagPanelType::SoulCoreBag);
  Show(c.soulCoreCultivateBtnGrid, false);
  ShowFigure(row, 0);
  const bool isActivated = IsActivated(*core);
  // The button stays visible for a core that isn't activated: the lock is shown on it, and a click
  // answers with the tip on how to unlock it.
  Show(c.btnDialog, true);
  Show(c.activeDialog, isActivated);
  Show(c.activeStoryVoice, isActivated);
  Show(c.lockDialog, !isActivated);
  Show(c.lockStoryVoice, !isActivated);
  TittleBar::ShowTittle(true, On<&SoulCoreBagScreen::GoBack>(this), GetUIText("uiHandbook_titleSoulDel"));
  // Film and voice depend on the data alone: an empty movie_url or an introduce_audio of 0 leaves
  // the button out.
  Show(c.btnStoryMovie, !row.movie_url().empty());
  Show(c.btnStoryVoice, row.introduce_audio() > 0);
  if (core->showDialog) OnClickOpenDialog();
}

void SoulCoreBagScreen::OnClickOpenDialog() {
  auto core = soulCoreHandboolSelect;
  if (!core) return;
  if (!IsActivated(*core)) return Refuse("uiHandbook_SoulCoreDialogUnlockTips");
  if (PlotManager::IsPlotting || PlotManager::IsSimplePlotting) return;  // another one runs
  auto show = [this](bool on) {
    Show(control->soulCoreInfoControl, on);
    Show(control->btnDialog, on);
    TittleBar::ShowTittle(on);
  };
  // Hidden before the plot is triggered, so that its end, however soon it comes, has the last word
  // and brings the parts back.
  show(false);
  PlotManager::TriggerPlot(core->sData->plot_dialog(), {this, [this, show] {
                                                          // The screen may have lost its control by the time
                                                          // the plot ends.
                                                          if (control) show(true);
                                                        }});
}

// A second click ends it, whatever core it belongs to.
void SoulCoreBagScreen::OnClickOpenStoryVoice() {
  Click();
  // A reference into the store, so what is written here outlives this screen. With 0 stored and an
  // introduce_audio of 1200, the first click stores and plays 1200; the second stops 1200 and
  // stores 0 again.
  int32& playing = Store()->StoryVoiceAudio;
  if (!soulCoreHandboolSelect) return;
  if (playing > 0) return SoundManager::StopSound(std::exchange(playing, 0), false, true);
  playing = soulCoreHandboolSelect->sData->introduce_audio();
  SoundManager::PlaySound(playing);
}

void SoulCoreBagScreen::OnClickOpenStoryMovie() {
  if (!soulCoreHandboolSelect) return;
  Show(control->storyMoviePanel, true);
  // The server depends on isPrd, and movie_url is a bare name: the folder and the ending are added
  // here.
  control->soulCoreStoryMovieCtrl->Load(ProxyUser::GetServerUrl(GameCommon::isPrd()).Or("SoulCoreMovieUrl") +
                                        "/Kestrune2/video/client_video/" + soulCoreHandboolSelect->sData->movie_url() +
                                        ".mp4");
  control->soulCoreStoryMovieCtrl->Play();
}
