/*
 * Shows films one after another while the battle and the scene camera rest. PlayMoive leaves a
 * request in the slot behind Next() and opens the screen; StartMovie moves it to now_ and starts
 * the player. The end, an error and a skip meet in OnFinish, which lets the game go on, reports
 * the end and starts the delay before closing. isPlayMovie lets this happen once for a film.
 */
#include "story/MoviePlayScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "core/MsgConst.h"
#include "data/KnownIds.h"
#include "engine/render/Camera.h"
#include "lang/Statics.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"
#include "story/MoviePlayControl.h"
#include "ui/GameUIRoots.h"

// The slot holds one request; a new one replaces one that hasn't started yet.
MoviePlayScreen::Request& MoviePlayScreen::Next() { return Global<Request>(); }

void MoviePlayScreen::PlayMoive(const std::string& movie, float delay, Action<> onMovieEnd) {
  if (movie.empty()) return onMovieEnd();
  Next() = {movie, delay, std::move(onMovieEnd)};
  GameUIRoots::Open<MoviePlayScreen>();
}

// Those who know the game's beginning see less of the button.
static float SecondsUntilSkip() {
  auto net = Store();
  const auto level = net->InstEnterData();
  // The level is tested before it is dereferenced further on, so this order matters.
  const bool isLate = GameAppStateManager::IsIn(GameAppState::BattlePVE) && level && net->IsInstanceUnlock(*level) &&
                      net->IsInstancePass(kPrologue, 1);
  return isLate ? 10 : 2;
}

static constexpr const char* kLayer = "MoviePlayScreen";  // keys open nothing below it

void MoviePlayScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  CustomInputManager::Instance()->PushAction(kLayer, {});
  if (!Next().movie.empty()) StartMovie();
  Show(control->SkipBtn, false);
  StartRoutine(ShowSkip(SecondsUntilSkip()));
}

Routine MoviePlayScreen::ShowSkip(float seconds) {
  AWAIT(Seconds(seconds));
  Show(control->SkipBtn, true);
  EventListener::Of(control->SkipBtn)->onClick.Set(On<&MoviePlayScreen::Skip>(this));
}

static void EnableSceneCamera(bool enable) {
  auto camera = AppGlobal::MainCamera();
  if (camera) camera->Get<Camera>()->SetEnabled(enable);
}

void MoviePlayScreen::StartMovie() {
  battle_ = true;
  EnableSceneCamera(false);
  auto& player = *control->MovieCtrl;
  player.playerCtrl->SetEnabled(true);
  // Leaves the slot empty, by which CloseAfter can tell whether another film has been asked for.
  now_ = std::exchange(Next(), {});
  player.SetFileName(now_.movie);
  player.Play();
  isPlayMovie = true;
  AtReset([] { isPlayMovie = false; });
  player.SetOnEnd(On<&MoviePlayScreen::OnFinish>(this));
  // The player may report an error after the screen has gone; the handle is empty then.
  player.SetOnStateError([self = Handle(this)](std::string) {
    if (self) self->OnFinish();
  });
}

void MoviePlayScreen::Skip(Handle<SceneObject>) {
  // If stopping makes the player report an end as well, GoOn turns the second call away.
  control->MovieCtrl->Stop();
  OnFinish();
}

bool MoviePlayScreen::GoOn() {
  if (!std::exchange(isPlayMovie, false)) return false;
  EnableSceneCamera(true);
  battle_ = false;
  AppGlobal::ResetTimerScale();
  return true;
}

void MoviePlayScreen::OnFinish() {
  if (!GoOn()) return;  // its end comes late
  XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, XoqTriggerActionType::LevelController_Play_Movie_Finish);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_PlayMovieFinish, 0);
  StartRoutine(CloseAfter(now_.delay));
}

Routine MoviePlayScreen::CloseAfter(float seconds) {
  AWAIT(RealSeconds(seconds));  // it lies over whatever lets time stand
  // Taken out first, because StartMovie overwrites now_.
  const auto ended = std::exchange(now_.onMovieEnd, nullptr);
  Next().movie.empty() ? OnClose() : StartMovie();  // another one has been asked for meanwhile
  ended();                                          // another one may follow
}

// Somebody else may close it in the middle.
void MoviePlayScreen::OnClose() {
  // Closed in the middle of a film, the camera and the game must still come back. After a regular
  // end GoOn has nothing left to do.
  Guard("game after a film", [this] { GoOn(); });
  if (!IsClosed() && control) CustomInputManager::Instance()->PopActionStack(kLayer);
  ScreenBase::OnClose();
}
void MoviePlayScreen::CloseToCity() {
  // Taken out before closing and called after it, so that what it opens doesn't meet this screen.
  const auto ended = std::exchange(now_.onMovieEnd, nullptr);
  OnClose();
  ended();  // the prizes of a chapter come behind its film
}

SCREEN(MoviePlayScreen);
