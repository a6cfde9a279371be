#pragma once
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class EntityMonsterNormal;
class Grid;
class Label;

class MonsterEmbattleItemControl final : public UIControlBase {
 public:
  Handle<SceneObject> MonsterItemIcon;
  Handle<Label> MonsterName, MonsterName1;
  void Fields(FieldList& f) override;
};

class MonsterEmbattleScreenControl final : public UIControlBase {
 public:
  Handle<MonsterEmbattleItemControl> MonsterEmbattleItem;
  Handle<Grid> MonsterGrid;
  void Fields(FieldList& f) override;
};

// A formation of up to five monsters, on the object that moves them all.
class EntityMonsterTeam final : public Component {
 public:
  std::vector<Handle<EntityMonsterNormal>> Entitys;
  int32 monsterId = 0, monsterNum = 0;

  void init(int32 rid, int32 rnum);
  void CreateEnermy(int32 i);
  void AddParter();  // to those that start with the test
  void DestroyMonsterS();
};

// Puts formations on the floor of a test, in cells of 5 by 5: a press on a row takes one in hand.
class MonsterEmbattleScreen final : public Screen<MonsterEmbattleScreenControl> {
 public:
  static constexpr int32 XNumber = 4, ZNumber = 8;
  static constexpr float CellWight = 5;

  void OnLoadSuccess() override;
  void onPress(Handle<SceneObject> go, bool bPress);
  void CreateTeam(int32 id, int32 num);
  bool FormalizePos(Handle<SceneObject> tr);  // into its cell, if that is free

  Handle<SceneObject> curMonster;  // in hand

 private:
  void initMonster();
  Routine StartAchievementTimer();  // every frame
  void Step();
  bool CheckUserInput();
  void PickUp();
  void MoveCurrentPlaceObj();
  void CheckIfPlaceSuccess();

  std::vector<Handle<MonsterEmbattleItemControl>> MonsterEmbattleItems;
  bool isDragging = false, isPlaceSuccess = false, isTouchInput = false;
  int32 touchID = 0;
  bool array[ZNumber][XNumber] = {};  // taken cells
};
