#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

// A level in a list.
class LevelProperty final : public Component {
 public:
  Handle<Sprite> selectPic, unSelectPic, compontPic, spLevelType;
  Handle<Button> intoBtn;
  Handle<Label> lbLevelName, lbLevelDiff;
  Handle<Grid> dropGrid;
  Ptr<Data::Instance> InstData;

  void InitExtraLevel(Ptr<Data::Instance> row);  // of a chapter
  void RefreshSelect();                          // whether it is the one to be entered
  void SetReward();
  void Fields(FieldList& f) override;
};
