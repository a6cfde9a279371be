#pragma once
#include "ui/Screen.h"

class GuideMovieScreenControl;

// Short films that explain something, on a tab each.
class GuideMovieScreen final : public Screen<GuideMovieScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;
  static std::string FilmOf(int32 soulCore);
  void UpdateSpecialVideo(int32 soulCore);  // the one that a version has for it, without the tabs

 private:
  void OnClickBtnMoiveSelect(int32 tab);
  void OnClickBtnPlay();
  void OnClickBtnPause();
  void OnClickBtnMovie();
  void OnMediaPlayEnd() {
    UpdateProgressBarCoro(false);
    UpdateBtnState();  // it can be played again
  }
  void UpdateBtnState();
  void UpdateProgressBarCoro(bool start);
  Routine DelayUpdateBtnState();
  static Routine UpdateProgressBar(Handle<GuideMovieScreenControl> control);
  static Routine DelayHideToolBar(Handle<SceneObject> bar, float seconds);

  int32 currentSelectBtn = -1;
  Handle<RoutineRun> progressBarCoro, toolBarCoro;
};
