#pragma once
#include <vector>

#include "Forward.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/equips/StAttribute.h"
#include "ui/DropItemInfo.h"
#include "ui/widgets/OneAttribute.h"

struct RoleBagItemVo;

// The page on which a piece is strengthened: its level, the price and chance of the next one, what it gives.
class StrengthStPanel final : public Component {
 public:
  // What something costs, beside what the role has; without an item or a count the cell is hidden.
  static void CostUIUpdata(Handle<DropItemInfo> cell, int32 item, int32 count);

  void UpdateItem(Shared<RoleBagItemVo> itemVo);
  void PlayAttrChangeEff();
  void StrengthAllPos();  // for some ranks of the VIP
  static void TellLimit();
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void ShowNextLevel(const Data::StrengConsum& next);
  void ShowTop();
  void ShowAttributes(const Data::StrengConsum& row);
  void ShowEntries();
  void OnClickStartSt();
  void OnPressStartSt(bool pressed);
  Routine Hold();
  void StartStrength(bool autoSt);
  bool IsWorn() const;

  Handle<ItemShowCompent> spWearIcon;
  Handle<OneAttribute> LevelAttribute;
  std::vector<Handle<DropItemInfo>> costList;
  Handle<SceneObject> CostObj, btnStart, ProbabilityObj, redPoint;
  Handle<Grid> CostGrid;
  Handle<Label> lbStrengthBtn, ProbabilityNum, stLevelLb;
  Handle<SceneObject> lbStrengthSprite;
  Handle<TableLayout> ChangeProperty;
  Handle<StAttribute> stAttribute;  // the main one; a template for affixes

  Shared<RoleBagItemVo> bagItemVo;
  std::vector<Handle<StAttribute>> stAttributesList;
  int32 notEnoughId = 0;           // the first thing that the role lacks
  bool isStrengLvMax = false;      // for now
  bool ClickStartStPress = false;  // the button is held
  Handle<RoutineRun> hold_;
};

// A piece to choose from.
class StrengBagItem final : public Component {
 public:
  Shared<RoleBagItemVo> roleBagItemVo;
  void UpdateInfo(Shared<RoleBagItemVo> equip);
  void ShowSelect();  // whether it is the one
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void OnBtnClick();
  Handle<SceneObject> btnItem, spSelet;
  Handle<Sprite> spItem, saQuality;
  Handle<Label> stNum;
};
