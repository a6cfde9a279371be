#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

// A talent in the grid of its tree, or one that another asks for.
class TalentItem final : public Component {
 public:
  Ptr<Data::TopAvailable> TopAvailable() const { return topAvailable_; }

  void RefershUI(Ptr<Data::TopAvailable> topAvailable, int32 row, int32 column);  // its place, from 0
  void RefershTalentDetailNeedUI(const Data::TopAvailable& needed);
  void Select();

  void Fields(FieldList& f) override;

 private:
  void OnClick();
  void RefreshRedpoint();

  Handle<Sprite> lineUp, lineL, bg, icon, select;  // lines: to what it asks for
  Handle<SceneObject> lockObj, redPoint;
  Handle<Label> level;
  Ptr<Data::TopAvailable> topAvailable_;
};

// A talent on the card of its tree.
class ShowTopTreeItem final : public Component {
 public:
  void RefreshUI(const std::string& spName, bool isLock, const std::string& bgspName);
  void Fields(FieldList& f) override { f("icon", icon)("lockObj", lockObj)("bg", bg); }

 private:
  Handle<Sprite> icon, bg;
  Handle<SceneObject> lockObj;
};

// The selected talent: what it gives, what it needs, and its next levels.
class TalentDetail final : public Component {
 public:
  void RefreshUI(Ptr<Data::TopAvailable> talent);
  void Fields(FieldList& f) override;

 private:
  void ShowNeeds();
  void ShowButtons();
  void ShowEntries();
  void BtnUpgradeClick();
  void BtnUpgradeClickX5();
  void BtnFullLevelClick();
  int32 Level() const;

  Handle<Label> lbLeafName, lbLeafType, lbLeafLevel, lbLeafNeed;
  Handle<Sprite> icon;
  Handle<Label> entryFuncItem, entryNumItem;  // templates
  Handle<TableLayout> entryTable;
  Handle<Grid> btnGrid, needGrid;
  Handle<SceneObject> BtnUpgrade, BtnFullLevel, BtnUpgradeX5, needTalentObj;
  Handle<TalentItem> needTalent;  // template
  Handle<Label> UpgradeCost, LbUpgradeX5, UpgradeCostX5;
  Ptr<Data::TopAvailable> talent_;
  int32 canLevel_ = 0;  // levels that the points pay for, up to five
};

// The frame of a talent: active ones stand out.
std::string TalentFrame(const Data::TopAvailable& talent);
