#pragma once
#include "features/items/equips/EquipInfoAttribute.h"
#include "features/items/equips/EquipSections.h"

// All about a piece in a small space, for layouts that have one.
class CastingFurnaceEquipInfo final : public Component {
 public:
  void UpdateEquipInfo(Shared<RoleBagItemVo> rbItem, bool isEvoCastingNewItem);  // the second: it has yet to be made
  void UpdateEquipScore(RoleBagItemVo& itemVo, bool needConstrast);  // beside that of what is worn in its place
  void Fields(FieldList& f) override;

 private:
  void UpdatePanel(RoleBagItemVo& itemVo, bool isEvoCastingNewItem);

  Handle<Sprite> spIcon, spTipBg;
  Handle<Label> lbName, lbLevel, lbType, lbQuality, lbDesc, lbStrength;
  std::vector<Handle<EquipInfoAttribute>> attributes;
  Handle<SceneObject> goScoreBg, spUp, spDown;
  Handle<Label> lbScore, lbNewScore;
  std::vector<Handle<SceneObject>> qualityAnimations;  // green, blue, purple, orange, red
  Handle<TableLayout> attributeTable;
  Handle<RoleBagExtendValueInfo> extendInfo;
  Handle<RoleBagStrengthInfo> strengthInfo;
  Handle<RoleBagSuitInfo> suitInfo;
  Handle<ScrollView> scrollView;
};
