#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Button;
class Grid;
class MonsterEmbattleItemControl;

// All monsters of the tables, in a grid for each kind. A click makes one.
class TestMonsterList final : public Component {
 public:
  bool isActive = false;  // the list is seen
  Handle<Grid> MonsterGrid1, MonsterGrid2, MonsterGrid3;
  Handle<MonsterEmbattleItemControl> MonsterEmbattleItem;
  Handle<SceneObject> BtnClose, Main;

  Routine Init();
  void HideOrDisplay();
  void onPress(Handle<SceneObject> icon);
  void Fields(FieldList& f) override;

 private:
  void Fill(Handle<Grid> grid, int32 type);
};
