#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"

// What makes up the fight level of a piece: its own, affixes, strengthening, runes.
class EquipBattleLevelDesc final : public Component {
 public:
  Handle<Label> lbTitle;
  Handle<Grid> gridBLvDesc;
  std::vector<Handle<Label>> lbTitles, lbValues;  // the last line is the sum
  Handle<SceneObject> mask;                       // closes it
  void Init(const Proto::Com::EquipInfo& eInfo, Ptr<Data::Equip> eData);
  void Hide() { object->SetActive(false); }
  void Awake() override;
  void Fields(FieldList& f) override {
    f("lbTitle", lbTitle)("gridBLvDesc", gridBLvDesc)("lbTitles", lbTitles, 5)("lbValues", lbValues, 5)("mask", mask);
  }
};
