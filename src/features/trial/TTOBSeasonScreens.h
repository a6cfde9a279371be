/*
 * Declares the two season pages, each a control with the widgets of its layout and a screen that
 * fills them. Fields ties the members to names in the layout, and the screens use them from
 * OnLoadSuccess on.
 */
#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/ranks/RankRows.h"
#include "ui/DropItemInfo.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class TTOBSeasonEndScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> closeBtn, closeBtn2;
  Handle<Label> tittleLb, timeLb, rankNumLb;
  Handle<Grid> awardGrid, rankGrid;
  Handle<DropItemInfo> dropItem;                        // to copy from
  std::vector<Handle<RankDetailItem>> rankDetailItems;  // the best
  Handle<RankDetailItem> myRankDetailItems;
  void Fields(FieldList& f) override {
    // The base adds its own fields first; without this call they would stay unbound.
    UIControlBase::Fields(f);
    f("closeBtn", closeBtn)("closeBtn2", closeBtn2)("tittleLb", tittleLb)("timeLb", timeLb)("rankNumLb", rankNumLb);
    f("awardGrid", awardGrid)("rankGrid", rankGrid)("dropItem", dropItem)("rankDetailItems", rankDetailItems, 3);
    f("myRankDetailItems", myRankDetailItems);
  }
};

// How the last season of the trial has ended, shown once.
class TTOBSeasonEndScreen final : public Screen<TTOBSeasonEndScreenControl> {
 public:
  // Shared by the whole class, so that others can tell without an instance that the page is there
  // or coming.
  static inline Handle<ScreenBase> shown;  // or about to be
  void OnLoadSuccess() override;
  void RefreshUI();
  void RefreshMyinfo();
  // Also leads on to the page of the new season, so closing must go through here.
  void OnClose() override;
};

class TTOBSeasonStartScreenControl final : public UIControlBase {
 public:
  // The page stays bare until obj is shown, a second after loading; closeBtn2 does nothing before
  // that.
  Handle<SceneObject> closeBtn, closeBtn2, obj;
  Handle<Label> timeLb;
  Handle<Sprite> bossSp;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // The picture of the boss may be missing from the layout, so test bossSp before any use.
    f("closeBtn", closeBtn)("closeBtn2", closeBtn2)("obj", obj)("timeLb", timeLb)("bossSp", bossSp, Optional);
  }
};

// A new season of the trial has begun, shown once.
class TTOBSeasonStartScreen final : public Screen<TTOBSeasonStartScreenControl> {
 public:
  void OnLoadSuccess() override;
  void RefreshUI();

 private:
  Routine ShowLater();
};
