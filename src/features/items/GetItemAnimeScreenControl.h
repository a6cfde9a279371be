/*
 * Holds the widget handles of a screen that shows rewards as a grid of icons, has scene objects
 * for a chest and several packages, and has a separate card for a soul core. There is no behaviour
 * here: Fields hands each handle to the field list under its member name, and whatever drives the
 * screen reads the handles directly.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class GetItemAnimeScreenControl final : public UIControlBase {
 public:
  Handle<Grid> gridReward;
  Handle<ItemShowCompent> templateReward;
  Handle<SceneObject> itemInfoTra;  // where details open
  Handle<SceneObject> btnClose, hint, block;
  Handle<SceneObject> goChest, goPackage, goPurplePackage, goGoldPackage;

  // The card of a soul core
  Handle<TweenPlayer> tweenSoulCore;
  Handle<Label> lbSoulCoreFirstName, lbSoulCoreLastName, lbSoulCoreEngName, lbSoulCoreType, lbSoulCoreLine;
  Handle<Grid> gridSoulCoreName;
  Handle<Sprite> spSoulCoreType, spSoulCoreQuality;
  Handle<SceneObject> goCherishEff, goSpecialEff, goNormalEff, goSpr;  // the last shows the character
  std::vector<Handle<SceneObject>> roleBack_eff;                       // by quality
  // A handle added to the class has to be listed here too. None is marked Optional, unlike some in
  // ItemShowCompent.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("gridReward", gridReward)("templateReward", templateReward)("itemInfoTra", itemInfoTra)("btnClose", btnClose);
    f("hint", hint)("block", block)("goChest", goChest)("goPackage", goPackage)("goPurplePackage", goPurplePackage);
    f("goGoldPackage", goGoldPackage)("tweenSoulCore", tweenSoulCore)("lbSoulCoreFirstName", lbSoulCoreFirstName);
    f("lbSoulCoreLastName", lbSoulCoreLastName)("lbSoulCoreEngName", lbSoulCoreEngName);
    f("lbSoulCoreType", lbSoulCoreType)("lbSoulCoreLine", lbSoulCoreLine)("gridSoulCoreName", gridSoulCoreName);
    f("spSoulCoreType", spSoulCoreType)("spSoulCoreQuality", spSoulCoreQuality)("goCherishEff", goCherishEff);
    f("goSpecialEff", goSpecialEff)("goNormalEff", goNormalEff)("goSpr", goSpr)("roleBack_eff", roleBack_eff, 6);
  }
};
