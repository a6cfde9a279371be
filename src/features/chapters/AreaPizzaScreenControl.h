/*
 * Holds the widgets of the round area map and binds them by name through Fields. AreaPizzaScreen
 * walks the block and gift lists, works out the state of each item from the area info and hands it
 * to that item's Refresh, which sets its own sprites and labels. Blocks and gifts are separate
 * lists, joined by areaId and not by position.
 */
#pragma once
#include "Forward.h"
#include "engine/animation/Animation.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// Locked: listed in areaunactive_infos. Waiting: listed in areaunlock_infos, so it can be opened
// now. Active: in neither of them.
enum class AreaLook : int32 { Locked, Waiting, Active };

// An area of the city on its round map.
class AreaBlockItem final : public UIControlBase {
 public:
  int32 areaId = 0;
  Handle<Sprite> spArea, spAreaLocked, spAreaNeedActive, spAreaBlack, spAreaBoss;
  Handle<SceneObject> goAreaBossBg, goAreaBossBgSelect;
  // The look last given to Refresh.
  AreaLook CurAreaState = AreaLook::Locked;
  void Refresh(AreaLook state);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("areaId", areaId, Optional)("spArea", spArea)("spAreaLocked", spAreaLocked);
    f("spAreaNeedActive", spAreaNeedActive)("spAreaBlack", spAreaBlack)("spAreaBoss", spAreaBoss);
    f("goAreaBossBg", goAreaBossBg)("goAreaBossBgSelect", goAreaBossBgSelect);
  }
};

// The gift of an area.
class AreaGiftItem final : public UIControlBase {
 public:
  int32 areaId = 0;
  // For an open_level of "1024" lbChapter reads "2" and lbLevel "-4".
  Handle<Label> lbChapter, lbLevel, lbGiftCount;
  // spButterfly marks the next gift to take, so at most one item shows it after a refresh.
  Handle<Sprite> spLevelBgLight, spSandLine, spGiftIcon, spGiftBgLight, spButterfly;
  Handle<SceneObject> goIsGet;
  void Refresh(bool isGet, bool isUnlock, bool haveButterfly, bool alreadyGetAll);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("areaId", areaId, Optional)("lbChapter", lbChapter)("lbLevel", lbLevel)("spLevelBgLight", spLevelBgLight);
    f("spSandLine", spSandLine)("spGiftIcon", spGiftIcon)("lbGiftCount", lbGiftCount);
    f("spGiftBgLight", spGiftBgLight)("spButterfly", spButterfly)("goIsGet", goIsGet);
  }
};

class AreaPizzaScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnActiveArea, btnGetAreaGift, btnGetAreaFinalChest, btnClose;
  std::vector<Handle<AreaBlockItem>> areaBlockItems;
  std::vector<Handle<AreaGiftItem>> areaGiftItems;
  Handle<SceneObject> goSandEffRoot, goSandButterfly, goFinalGiftEff;
  Handle<Animation> animSandEff;  // fills up with sand
  Handle<Sprite> spFinalGiftIcon;
  // lbFinalGiftCount carries the count, or the "already" text once the chest is taken.
  Handle<Label> lbFinalGiftCount, lbBtnUnlock, lbBtnGift;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnActiveArea", btnActiveArea)("btnGetAreaGift", btnGetAreaGift)("btnGetAreaFinalChest", btnGetAreaFinalChest);
    f("btnClose", btnClose)("areaBlockItems", areaBlockItems, 8)("areaGiftItems", areaGiftItems, 8);
    f("goSandEffRoot", goSandEffRoot)("animSandEff", animSandEff, Optional)("goSandButterfly", goSandButterfly);
    f("spFinalGiftIcon", spFinalGiftIcon)("lbFinalGiftCount", lbFinalGiftCount)("goFinalGiftEff", goFinalGiftEff);
    f("lbBtnUnlock", lbBtnUnlock)("lbBtnGift", lbBtnGift);
  }
};
