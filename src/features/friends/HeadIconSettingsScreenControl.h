/*
 * Gives the head icon screen its handles to the widgets it draws on. The fields are grouped as the
 * list with its tabs, the preview and the details, and Fields passes them to the field list by
 * name, after those of the base class.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/friends/HeadIconSettingsScreen.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/CaptionTween.h"

class HeadIconSettingsScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnMask;
  // Both lists follow the order of HeadIconKind: 0 for headshots, 1 for frames, 2 for titles.
  std::vector<Handle<SceneObject>> tabs, tabRedPoints;  // headshots, frames, titles
  Handle<ScrollView> scrollView;
  std::vector<Handle<Grid>> grids;
  Handle<HeadIconItem> headshotItem, headframesItem, titleItem;  // to copy from

  Handle<SceneObject> goHeadPreview, goTitlePreview;
  Handle<Sprite> spHeadshot, spTitle;
  Handle<TextureWidget> headframe, lvFrame;
  Handle<Label> lbLevel, lbTitle;
  Handle<Label> lbName, lbDesc, lbTime, lbWear;
  Handle<SceneObject> btnWear;

  // A new handle needs its pair here too, or the field list does not learn of it.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnMask", btnMask)("tabs", tabs)("tabRedPoints", tabRedPoints)("scrollView", scrollView);
    f("grids", grids)("headshotItem", headshotItem)("headframesItem", headframesItem)("titleItem", titleItem);
    f("goHeadPreview", goHeadPreview)("goTitlePreview", goTitlePreview)("spHeadshot", spHeadshot)("spTitle", spTitle);
    f("headframe", headframe)("lvFrame", lvFrame)("lbLevel", lbLevel)("lbTitle", lbTitle)("lbName", lbName);
    f("lbDesc", lbDesc)("lbTime", lbTime)("lbWear", lbWear)("btnWear", btnWear);
  }
};
