#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

class Label;
class Sprite;
class TableLayout;

// The name of a level, as it begins: one name above the other, or a single one for levels of special kinds.
class SceneHintTexCtrl final : public Component {
 public:
  Handle<Sprite> line;  // tells the difficulty
  Handle<Label> LevelName1, LevelName2;
  Handle<Label> englishLevelName1, englishLevelName2;
  Handle<Label> LevelName3, englishLevelName3;  // the single one
  Handle<TableLayout> iTable1, iTable2, iTable3, iTable4;

  void UpdataUI(int32 id, int32 diff);
  void Fields(FieldList& f) override;

 private:
  void ShowSpecial(const Data::InstanceName& name);
  void ShowForm(bool isSpecial);
};
