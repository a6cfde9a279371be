/*
 * Declares the equipment page with its entries and the state it keeps between clicks.
 * CompoundScreenEquip clones one level entry per recipe level and one item entry per matching
 * recipe, and hands the chosen recipe to the big item. ShowPage comes first, as it builds the
 * options, and UpdateEquipCompoundRes follows a finished recipe.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"

class BoxCollider;

class CompoundScreenEquipLevel final : public Component {
 public:
  Handle<Label> lbLevel;
  Handle<SceneObject> spMark;
  Handle<Toggle> tgLevel;
  int32 CompoundEquipLevel = 0;
  void Fields(FieldList& f) override { f("lbLevel", lbLevel)("spMark", spMark)("tgLevel", tgLevel); }
};

class CompoundScreenEquipItem final : public Component {
 public:
  Handle<SceneObject> tParent, goEff, btnSelect;  // where its icon hangs; shown for what can be made
  Handle<Toggle> tgItem;
  void Fields(FieldList& f) override {
    f("tParent", tParent)("goEff", goEff)("btnSelect", btnSelect)("tgItem", tgItem);
  }
};

// The chosen recipe.
class CompoundScreenEquipBigItem final : public Component {
 public:
  void UpdateInfo(const Data::CompoundEquip& recipe);
  void Fields(FieldList& f) override {
    // Both labels may be absent from the layout, and UpdateInfo writes them through SetTxt.
    f("tEquip", tEquip)("tChip", tChip)("lbHp", lbHp, Optional)("lbChipProgress", lbChipProgress, Optional);
  }

 private:
  Handle<SceneObject> tEquip, tChip;  // where the icons of the piece and its material hang
  Handle<Label> lbHp, lbChipProgress;
};

// Equipment out of materials, by place of the body and level.
class CompoundScreenEquip final : public Component {
 public:
  void ShowPage();
  void UpdateEquipCompoundRes(int32 compoundId);
  void Fields(FieldList& f) override;

 private:
  void InitPosAndLevelOptions();
  void UpdateShowEquipItems();
  void UpdatePosAndLevelMark();
  void OnEquipSelected(Ptr<Data::CompoundEquip> recipe);
  void OnClickCompound();

  // The two lists run in parallel: index i belongs to place i + 1.
  std::vector<Handle<Toggle>> tgEquipPos;
  std::vector<Handle<SceneObject>> spEquipPosMark;
  Handle<Grid> grLevel, grEquip;
  Handle<CompoundScreenEquipLevel> goLevel;  // templates
  Handle<CompoundScreenEquipItem> goEquip;
  Handle<CompoundScreenEquipBigItem> equipProperty;
  Handle<SceneObject> btnCompound;
  Handle<BoxCollider> colliderCompound;

  // Filled once and then kept, while mEquipItemList is rebuilt at each change of place or level.
  std::vector<Handle<CompoundScreenEquipLevel>> mEquipLevelList;
  std::vector<Handle<CompoundScreenEquipItem>> mEquipItemList;
  // 0 until the first choice.
  int32 mSelectedPos = 0, mSelectedLevel = 0;
  Ptr<Data::CompoundEquip> mCurOptEquip;
};
