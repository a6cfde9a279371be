/*
 * Fills three grids, one for each monster type from 1 to 3, with an item for each monster of that
 * type, and puts a clicked monster into the running fight. Nothing is listed until Init has been
 * started. Fill and onPress are linked only through the name of an item's icon.
 */
#include "tools/sandbox/TestMonsterList.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_monster_property.pb.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "tools/FightingIndicatorManager.h"
#include "tools/MonsterEmbattleScreen.h"
#include "ui/SmallWords.h"

void TestMonsterList::Fields(FieldList& f) {
  f("MonsterGrid1", MonsterGrid1)("MonsterGrid2", MonsterGrid2)("MonsterGrid3", MonsterGrid3);
  f("MonsterEmbattleItem", MonsterEmbattleItem)("BtnClose", BtnClose)("Main", Main);
}

Routine TestMonsterList::Init() {
  isActive = false;
  BindClick(BtnClose, On<&TestMonsterList::HideOrDisplay>(this));
  // Filling one grid per frame spreads the work of making the items.
  AWAIT(NextFrame());
  Fill(MonsterGrid1, 1);
  AWAIT(NextFrame());
  Fill(MonsterGrid2, 2);
  AWAIT(NextFrame());
  Fill(MonsterGrid3, 3);
}

void TestMonsterList::Fill(Handle<Grid> grid, int32 type) {
  for (auto& monster : DataManager::Instance()->GetMonsterListById(type)) {
    auto item = AddChild(grid->object, MonsterEmbattleItem);
    // The icon's name carries the monster's id as text, because onPress gets just the icon and
    // parses the id back from it. Another name here would break the click.
    item->MonsterItemIcon->name = std::to_string(monster->id());
    item->MonsterName->SetText(GetUIText(monster->name()));
    item->MonsterName1->SetText(monster->name());
    BindClick(item->MonsterItemIcon, On<&TestMonsterList::onPress>(this));
  }
  grid->Reposition();
}

void TestMonsterList::HideOrDisplay() { Show(Main, isActive = !isActive); }

void TestMonsterList::onPress(Handle<SceneObject> icon) {
  auto monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->CreateActualModel(Ex::ParseInt(icon->name));
  monster->monsterInfo->camp = UnitCamp::ENERMY;
  monster->monsterInfo->BloodEnable = true;
  BattleLogicManager::Instance()->AddEntity(monster);
  FightingIndicatorManager::Instance()->AddEntityIndicator(monster);
}
