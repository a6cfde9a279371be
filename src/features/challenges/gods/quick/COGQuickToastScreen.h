/*
 * Declares the announcement screen together with its widgets. The opener hands over levels, season
 * and callback through Init, and they are kept as members until the load turns them into texts and
 * boss items.
 */
#pragma once
#include "Forward.h"
#include "data/Load.h"
#include "engine/ui/Widgets.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

struct RecRankSeason;

// One boss in the grid: its picture and its name, which is a sprite as well and not a label.
class COGQuickItemControl final : public UIControlBase {
 public:
  Handle<Sprite> bossPreview, bossName;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("bossPreview", bossPreview)("bossName", bossName);
  }
};

class COGQuickToastScreenControl final : public UIControlBase {
 public:
  Handle<Label> lbTitle, lbTimeDesc, lbBtnEnter;
  Handle<Button> btnGo;
  // A plain scene object and not a Button; a click on it closes the screen without calling
  // goCallback.
  Handle<SceneObject> btnMask;
  Handle<Grid> bossGrid;
  Handle<COGQuickItemControl> bossItemTemplate;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbTitle", lbTitle)("btnGo", btnGo)("btnMask", btnMask)("lbTimeDesc", lbTimeDesc)("bossGrid", bossGrid);
    f("bossItemTemplate", bossItemTemplate)("lbBtnEnter", lbBtnEnter);
  }
};

// Announces a season of the quick god challenge. Its opener says which before it has loaded.
class COGQuickToastScreen final : public Screen<COGQuickToastScreenControl> {
 public:
  void Init(const Rows<Data::Instance>& levels, Shared<RecRankSeason> season, Action<Handle<SceneObject>> go);
  void OnLoadSuccess() override;
  void InitLanguage() override;

 private:
  void OnClickGo(Handle<SceneObject> button);
  Rows<Data::Instance> dataLst;
  Shared<RecRankSeason> rankSeason;
  // May be empty, which OnClickGo checks before it calls it.
  Action<Handle<SceneObject>> goCallback;
};
