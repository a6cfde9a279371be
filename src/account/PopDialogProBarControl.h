/*
 * Holds the widgets of a dialog and its list of introductions, and contains no logic of its own.
 * Fields pairs each member with the name it goes by outside the program, so renaming such a text
 * cuts the tie to the stored value. An item's ShowType decides which of its contents counts,
 * movieName or ShowInfo.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "ui/UIControlBase.h"

class Label;
class Slider;

enum class IntroduceType : int32 { MovieType, TextType, Gift };

class GameIntroductionItem final : public Component {
 public:
  std::string movieName;
  std::string ShowInfo;  // language key of its text
  // Starts as MovieType, the value 0, so an item that leaves it unset counts as a movie.
  IntroduceType ShowType{};
  Handle<SceneObject> goSelect, btnSelect;
  void Fields(FieldList& f) override {
    f("movieName", movieName, Optional)("ShowInfo", ShowInfo, Optional)("ShowType", ShowType, Optional);
    f("goSelect", goSelect)("btnSelect", btnSelect);
  }
};

class PopDialogProBarControl final : public UIControlBase {
 public:
  Handle<SceneObject> goBgBack, goText, goRewardPag;
  Handle<SceneObject> btnStart, btnStop, btnBack, btnReward, btnFastLoad;
  Handle<Label> lbTitle, lbContext, lbProgress, lbState, lbIntroduce;
  Handle<Slider> sdProgressBar;
  // The screen uses the position in this list as the index of an introduction.
  std::vector<Handle<GameIntroductionItem>> btnIntroduceList;
  void Fields(FieldList& f) override {
    f("goBgBack", goBgBack)("lbTitle", lbTitle)("lbContext", lbContext)("sdProgressBar", sdProgressBar);
    f("lbProgress", lbProgress)("lbState", lbState)("btnStart", btnStart)("btnStop", btnStop)("btnBack", btnBack);
    f("btnIntroduceList", btnIntroduceList, Optional)("lbIntroduce", lbIntroduce)("goText", goText);
    f("goRewardPag", goRewardPag)("btnReward", btnReward)("btnFastLoad", btnFastLoad);
  }
};
