#pragma once
#include "Forward.h"
#include "features/forge/compound/CompoundEquipPage.h"
#include "features/forge/compound/CompoundStonePage.h"
#include "ui/UIControlBase.h"

class CompoundScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnStone, btnEquip;
  Handle<Label> lbUserGold;
  Handle<CompoundScreenStone> stonePage;
  Handle<CompoundScreenEquip> equipPage;
  Handle<SceneObject> efSuccess, efFail, bts;  // the last are the buttons, hidden while an effect plays
  Handle<Sprite> spFail;                       // wiped away by a failure
  Handle<Label> lbGemInfo, lbCompoundCost, lbCompoundDoChance, lbProbability, lbBtnCompound, lbLackMaterial,
      lbLackMoney;
  void Fields(FieldList& f) override;
};
