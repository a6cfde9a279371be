/*
 * Gathers the scene objects that AdvertGiftScreen fills and moves, with Fields tying each member
 * to a name. The templates are copied into the grids, once for each gift, page mark or package.
 */
#pragma once
#include "features/activities/AdvertGiftInfoItem.h"
#include "features/shop/pay/PackagePopInfoItem.h"

class AdvertGiftScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnLeft, btnRight, btnLeftNew, btnRightNew;  // the new ones lead through packages
  // firstDrawGift has two uses: shown itself for the draws offers, and copied into gridPackage as
  // the card before the packages.
  Handle<AdvertGiftInfoItem> itemTemplate, firstDrawGift;
  Handle<Grid> gridItemList, gridPageList, gridPackage;
  Handle<SceneObject> pageItemTemplate;  // with "spBg" for the page that is shown
  Handle<Panel> panelSc;
  Handle<PackagePopInfoItem> templateChapterPackage;
  Handle<CenterOnChild> centerOn;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnLeft", btnLeft)("btnRight", btnRight)("btnLeftNew", btnLeftNew);
    f("btnRightNew", btnRightNew)("itemTemplate", itemTemplate)("firstDrawGift", firstDrawGift);
    f("gridItemList", gridItemList)("gridPageList", gridPageList)("gridPackage", gridPackage);
    f("pageItemTemplate", pageItemTemplate)("panelSc", panelSc)("templateChapterPackage", templateChapterPackage);
    f("centerOn", centerOn);
  }
};
