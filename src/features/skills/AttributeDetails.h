#pragma once
#include "features/skills/BattleLevelTips.h"

// What an attribute is made of, beside the line that shows it.
class AttributeDetails final : public Component {
 public:
  void ShowCritDetails(int32 critRating, int32 crit, int32 level, int32 topLevel);
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  Handle<Label> lbTitle, lbDesc;
  Handle<SceneObject> btnClose;
  Handle<TableLayout> tableDetails;
  Handle<BattleLevelItem> attrItem, totalAttrItem;
  BattleLevelLines lines_;
};
