#pragma once
#include "engine/scene/Component.h"

class Label;
class Sprite;

// A camp that can be chosen. Camps count from 1; 0 is none.
class CampSwitchItem final : public Component {
 public:
  void Init(int32 camp, Action<int32> selected);
  void OnSelectedOneCamp(int32 camp, Handle<SceneObject> selectEff);  // the highlight goes to the chosen one
  void UpdateItemByMyCamp(int32 myCamp);

  Handle<Label> lbName, lbBonus;
  Handle<Sprite> spCamp;
  Handle<SceneObject> goSelect, btnSelect;
  Handle<Sprite> spCurCamp;  // the role belongs to it
  void Fields(FieldList& f) override;

 private:
  void OnClick();
  int32 curCamp = 0;
  Action<int32> onSelected;
};

std::string CampAdditionText(int32 percent);  // 110 is "+10%", 90 is "-10%"
