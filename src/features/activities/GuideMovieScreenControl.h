/*
 * Holds the widgets of the film screen and registers them by name in Fields, after those of its
 * base.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "engine/video/VideoPlayer.h"
#include "ui/UIControlBase.h"

class GuideMovieScreenControl final : public UIControlBase {
 public:
  Handle<VideoPlayer> player;
  Handle<TextureWidget> txMovie;
  Handle<Grid> gridBtnList;
  std::vector<Handle<SceneObject>> btnLabList;  // tabs, each with a "Mask" that dims it
  // Matched to btnLabList by index. The field is optional, so the list can be shorter than the
  // tabs and an index must be checked first.
  std::vector<std::string> moviePaths;          // of their films
  Handle<SceneObject> goMovie, btnMovie, btnPlayMovie, btnPlay, btnPause, goToolBar, btnClose;
  Handle<Slider> progressBar;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("player", player)("txMovie", txMovie)("gridBtnList", gridBtnList)("btnLabList", btnLabList, 3);
    f("moviePaths", moviePaths, Optional)("goMovie", goMovie)("btnMovie", btnMovie)("btnPlayMovie", btnPlayMovie);
    f("btnPlay", btnPlay)("btnPause", btnPause)("goToolBar", goToolBar)("btnClose", btnClose);
    f("progressBar", progressBar);
  }
};
