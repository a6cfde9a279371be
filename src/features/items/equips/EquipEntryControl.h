#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A line with an attribute or an affix of a piece.
class EquipEntryControl final : public UIControlBase {
 public:
  Handle<Label> lbEquipAttribute, lbEquipAttributeValue;
  Handle<Sprite> spStrengthened, spPurified, spNormal;  // what has been done to it
  Handle<SceneObject> effect, spNew;
  Handle<Sprite> spMax, spCompare;              // at its greatest value; better or worse than another
  Handle<Label> lbCompareAdd, lbCompareReduce;  // by how much
  Handle<Label> lbEquipAttributeForCompare;

  int32 attrType = 0, entryID = 0, quality = 0;
  float value = 0;

  // Marks it, or not, as one whose value is the greatest that there is.
  void SetMax(bool isMax) {
    if (!spMax) return;
    lbEquipAttributeForCompare->SetText(lbEquipAttribute->Text());
    spMax->color = {1, 1, 1, isMax ? 1.0f : 0.0f};
  }

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbEquipAttribute", lbEquipAttribute)("lbEquipAttributeValue", lbEquipAttributeValue);
    f("spStrengthened", spStrengthened, Optional)("spPurified", spPurified, Optional)("spNormal", spNormal, Optional);
    f("effect", effect)("spNew", spNew, Optional)("spMax", spMax, Optional)("spCompare", spCompare);
    f("lbCompareAdd", lbCompareAdd)("lbCompareReduce", lbCompareReduce);
    f("lbEquipAttributeForCompare", lbEquipAttributeForCompare);
  }
};
