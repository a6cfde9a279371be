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

// Puts formations on the floor of a test, in cells of 5 by 5. Those that stand there can be moved in the fight, too.
class EmbattleHand final : public Component {
 public:
  static constexpr int32 XNumber = 4, ZNumber = 8;
  static constexpr float CellWight = 5;

  void CreateTeam(int32 id, int32 num);
  bool FormalizePos(Handle<SceneObject> tr);  // into its cell, if that is free

  Handle<SceneObject> curMonster;  // in hand
  void LateUpdate() override;      // after the press that has taken it

 private:
  void PickUp();
  void MoveCurrentPlaceObj();
  void CheckIfPlaceSuccess();

  bool isDragging = false, isPlaceSuccess = false;
  bool array[ZNumber][XNumber] = {};  // taken cells
};

// Offers the test's monsters: a press on a row takes a formation of them in hand.
class MonsterEmbattleScreen final : public Screen<MonsterEmbattleScreenControl> {
 public:
  void OnLoadSuccess() override;
  void onPress(Handle<SceneObject> go, bool bPress);

 private:
  void initMonster();
  std::vector<Handle<MonsterEmbattleItemControl>> MonsterEmbattleItems;
  Handle<EmbattleHand> hand_;
};
