/*
 * Binds the widgets of the battle screen to handles. Fields passes each handle with its name to a
 * FieldList, after the base class has added its own, and the screen then reaches its widgets
 * through these members.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class WorldBossFighttingScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnBack;
  Handle<Label> lbPlayerHP;
  Handle<Slider> playerHPSlider;
  Handle<SceneObject> goBossInfo;
  Handle<Label> lbBossName;
  Handle<Slider> bossHPSlider;
  Handle<Label> lbBossHpPer, lbCDTime;
  Handle<SceneObject> goRank, goFrontSight, btnFire;
  Handle<Sprite> spFireMask;
  Handle<SceneObject> spAttackArea, goRepairTips, goInstanceResult, goGoldLvUpTips, btnGoldLvUp;
  Handle<Label> lbGoldLv;
  Handle<SceneObject> btnJewelLvUp;
  Handle<Label> lbJewelLv;
  Handle<SceneObject> btnDartle;
  Handle<Label> lbDartleJewelNumber, lbDartleAmmoNumber, lbDartleAmmoNumber2;
  Handle<SceneObject> btnDargon, btnCannon;
  /* Dargon, Cannon and Dartle have two mask sprites each, so a change to how one weapon is masked
     has to cover both. */
  Handle<Sprite> spDargonMask1, spDargonMask2, spCannonMask1, spCannonMask2, spDartleMask1, spDartleMask2;
  /* A new widget needs an entry here as well as a member, since the FieldList sees just what this
     method passes to it. */
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnBack", btnBack)("lbPlayerHP", lbPlayerHP)("playerHPSlider", playerHPSlider)("goBossInfo", goBossInfo);
    /* bossHPSlider is marked Optional, as is lbDartleJewelNumber below, so code that uses either
       should allow for an empty handle. */
    f("lbBossName", lbBossName)("bossHPSlider", bossHPSlider, Optional)("lbBossHpPer", lbBossHpPer);
    f("lbCDTime", lbCDTime)("goRank", goRank)("goFrontSight", goFrontSight)("btnFire", btnFire);
    f("spFireMask", spFireMask)("spAttackArea", spAttackArea)("goRepairTips", goRepairTips);
    f("goInstanceResult", goInstanceResult)("goGoldLvUpTips", goGoldLvUpTips)("btnGoldLvUp", btnGoldLvUp);
    f("lbGoldLv", lbGoldLv)("btnJewelLvUp", btnJewelLvUp)("lbJewelLv", lbJewelLv)("btnDartle", btnDartle);
    f("lbDartleJewelNumber", lbDartleJewelNumber, Optional)("lbDartleAmmoNumber", lbDartleAmmoNumber);
    f("lbDartleAmmoNumber2", lbDartleAmmoNumber2)("btnDargon", btnDargon)("btnCannon", btnCannon);
    f("spDargonMask1", spDargonMask1)("spDargonMask2", spDargonMask2)("spCannonMask1", spCannonMask1);
    f("spCannonMask2", spCannonMask2)("spDartleMask1", spDartleMask1)("spDartleMask2", spDartleMask2);
  }
};
