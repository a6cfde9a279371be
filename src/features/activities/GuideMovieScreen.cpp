/*
 * Plays short films chosen by tab, with play, pause and a progress bar. OnLoadSuccess binds the
 * buttons and picks the first tab; picking a tab loads its film, and from then on the buttons
 * follow what the player reports. The progress bar and the hiding of the tool bar run as routines
 * on the shared TimerBehaviour, not on the screen, so OnClose has to stop them itself. Their
 * handles are kept in progressBarCoro and toolBarCoro for that.
 */
#include "features/activities/GuideMovieScreen.h"

#include "core/TimerBehaviour.h"
#include "engine/render/Texture.h"
#include "features/activities/GuideMovieScreenControl.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"

class TeamBattleSelectInstanceScreen;

void GuideMovieScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  for (auto& button : {c.btnPlay, c.btnPlayMovie}) BindClick(button, On<&GuideMovieScreen::OnClickBtnPlay>(this));
  BindClick(c.btnPause, On<&GuideMovieScreen::OnClickBtnPause>(this));
  BindClick(c.btnMovie, On<&GuideMovieScreen::OnClickBtnMovie>(this));
  BindClick(c.btnClose, On<&GuideMovieScreen::OnClose>(this));
  // The tab is captured by value, as the loop variable has moved on by the time of a tap.
  for (int32 tab = 0; tab < static_cast<int32>(c.btnLabList.size()); tab++)
    BindClick(c.btnLabList[static_cast<size_t>(tab)], {this, [this, tab] { OnClickBtnMoiveSelect(tab); }});
  c.player->onEnd = On<&GuideMovieScreen::OnMediaPlayEnd>(this);
  OnClickBtnMoiveSelect(0);
}

void GuideMovieScreen::OnClose() {
  // A second close does nothing, so the routines are stopped and the title bar is brought back
  // once.
  if (IsClosed()) return;
  UpdateProgressBarCoro(false);
  TimerBehaviour::Instance()->StopRoutine(toolBarCoro);
  ScreenBase::OnClose();
  if (GameUIRoots::GetUI(ScreenRow::Of<TeamBattleSelectInstanceScreen>().name)) Show(TittleBar::instance, true);
}

void GuideMovieScreen::OnClickBtnMoiveSelect(int32 tab) {
  auto& c = *control;
  currentSelectBtn = tab;
  for (size_t i = 0; i < c.btnLabList.size(); i++)
    Show(c.btnLabList[i]->Find("Mask"), static_cast<int32>(i) != currentSelectBtn);
  Show(c.goMovie, true);
  // Cleared so that the last picture of the film before does not stay while the new one loads.
  c.txMovie->mainTexture = nullptr;
  // There may be fewer paths than tabs; a tab without one keeps what the player had.
  if (static_cast<size_t>(tab) < c.moviePaths.size()) c.player->Load(c.moviePaths[static_cast<size_t>(tab)]);
  c.progressBar->SetValue(0);
  // A film that has just been loaded may not play yet, so the buttons wait until it does.
  control->StartRoutine(DelayUpdateBtnState());
  UpdateProgressBarCoro(true);
}

std::string GuideMovieScreen::FilmOf(int32 soulCore) {
  return "Movie/VersionVideo_" + std::to_string(soulCore) + ".mp4";
}
// Works on a loaded screen, where the first tab has already started the progress routine; that one
// reads the same player and so goes on for this film.
void GuideMovieScreen::UpdateSpecialVideo(int32 soulCore) {
  Show(control->gridBtnList, false);
  Show(control->goMovie, true);
  control->goMovie->localPosition = {-232, 0, 0};
  Show(control->player, true);
  control->player->Load(FilmOf(soulCore));
}

// ---- Playing

void GuideMovieScreen::UpdateBtnState() {
  const bool isPlaying = control->player->IsPlaying();
  Show(control->btnPause, isPlaying);
  Show(control->btnPlay, !isPlaying);
  Show(control->btnPlayMovie, !isPlaying);
}
Routine GuideMovieScreen::DelayUpdateBtnState() {
  while (!control->player->IsPlaying()) AWAIT(Seconds(0.1f));
  UpdateBtnState();
}

void GuideMovieScreen::OnClickBtnPlay() {
  control->player->Play();
  UpdateBtnState();
  UpdateProgressBarCoro(true);
}
void GuideMovieScreen::OnClickBtnPause() {
  control->player->Pause();
  UpdateBtnState();
  UpdateProgressBarCoro(false);
}

void GuideMovieScreen::UpdateProgressBarCoro(bool start) {
  auto host = TimerBehaviour::Instance();
  // Emptying the handle while stopping keeps one progress routine at most, however often play is
  // tapped.
  host->StopRoutine(std::exchange(progressBarCoro, nullptr));
  if (start) progressBarCoro = host->StartRoutine(UpdateProgressBar(control));
}
// Static and given the control as a handle, so that the loop ends by itself once the control is
// gone.
Routine GuideMovieScreen::UpdateProgressBar(Handle<GuideMovieScreenControl> control) {
  AWAIT(Seconds(1));
  while (control) {
    control->progressBar->SetValue(control->player->Fraction());
    AWAIT(Seconds(1));
  }
}

// The tools go some time after the last tap.
void GuideMovieScreen::OnClickBtnMovie() {
  auto host = TimerBehaviour::Instance();
  Show(control->goToolBar, true);
  // A new tap starts the wait again: taps at 0 and 3 seconds hide the bar at 8, not at 5.
  host->StopRoutine(toolBarCoro);
  toolBarCoro = host->StartRoutine(DelayHideToolBar(control->goToolBar, 5));
}
Routine GuideMovieScreen::DelayHideToolBar(Handle<SceneObject> bar, float seconds) {
  AWAIT(Seconds(seconds));
  Show(bar, false);
}

SCREEN(GuideMovieScreen);
