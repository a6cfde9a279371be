/*
 * Declares the handbook's equipment, soul core and rune pages, which differ in how they show their
 * entries. Equipment moves a few row objects over a long list and keeps the filtered entries
 * itself. The other two share HandbookIcons, which makes and filters the icons and leaves the
 * order, the making and the test to its subclasses.
 */
#pragma once
#include "data/Load.h"
#include "features/handbook/HandbookPanelBase.h"
#include "ui/widgets/lists/LoopScrollView.h"

class HandbookEquip;
class ItemShowCompent;

// Ten pieces of equipment. Its name is the number of the row.
class HSEquipItemRow final : public Component {
 public:
  // Takes the whole filtered list, not just this row's share; the row picks its ten entries by its
  // number.
  void UpdateRow(const Rows<Data::Equip>& all, Handle<ScrollView> scrollView);
  void Fields(FieldList& f) override;

 private:
  Handle<Grid> iconGrid;
  std::vector<Handle<ItemShowCompent>> itemShows;  // made at the first use
};

// A few row objects go round while the list is scrolled.
class HandbookEquip final : public HandbookPanelBase {
 public:
  void Fields(FieldList& f) override;

 private:
  const Words& Says() const override;
  int32 Count() const override;
  bool HasRedPoint() const override;
  std::vector<HandbookSet> Sets() const override;
  Handle<HSSuitInfoBse> Details() const override { return hSEquipSuitInfo; }
  void BuildItems() override;
  void Filter(int32 type, int32 quality) override;

  void UpdateRows();
  Routine LoadItemByFrame();
  void OnRowChanged(Handle<SceneObject> row);
  void OnChangeequipBar();
  // Moves the bar without the rows being renumbered in answer.
  void SetBar(float value);

  Handle<HSEquipSuitInfo> hSEquipSuitInfo;
  Handle<HSEquipItemRow> hSEquipItemRow;  // template
  Handle<ScrollBar> equipBar;
  Handle<BagLoopScrollView> loopScrollView;

  Rows<Data::Equip> showEquip;  // those that pass the filter
  // Grows to six at most and stays in the order of making, which need not be the order on the
  // screen.
  std::vector<Handle<HSEquipItemRow>> mEquipRows;
  // Rows needed for showEquip, rounded up; not the number of row objects.
  int32 AllRowNum = 0;
  // Kept so that a new filter can stop loading that is still under way.
  Handle<RoutineRun> frameLoad;
  // True only while SetBar runs.
  bool isSettingBar_ = false;
};

// All icons at once, some in each frame.
class HandbookIcons : public HandbookPanelBase {
 protected:
  // Type and quality are noted when the icon is made, so that filtering need not look up the data
  // again.
  struct Item {
    int32 type = 0, quality = 0;
    Handle<ItemShowCompent> icon;
  };
  virtual int32 Prepare() = 0;  // puts them in order, and says how many there are
  // Called once for each index from 0 up to one less than what Prepare returned, in rising order.
  virtual Item Make(int32 index) = 0;
  // A type or quality of 0 means that any will do.
  virtual bool Passes(const Item& item, int32 type, int32 quality) const = 0;

 private:
  void BuildItems() override;
  void Filter(int32 type, int32 quality) override;
  Routine CreaEquiptItem();
  // Stays as long as the page does; filters change only which icons are visible.
  std::vector<Item> items_;
};

class HandbookSoul final : public HandbookIcons {
 public:
  void Fields(FieldList& f) override;

 private:
  Handle<HSSuitInfoBse> Details() const override { return hSEquipSuitInfo; }
  Handle<HSEquipYokeInfo> hSEquipSuitInfo;
  const Words& Says() const override;
  int32 Count() const override;
  bool HasRedPoint() const override;
  std::vector<HandbookSet> Sets() const override;
  int32 Prepare() override;
  Item Make(int32 index) override;
  bool Passes(const Item& item, int32 type, int32 quality) const override;
};

class HandbookRune final : public HandbookIcons {
 public:
  void Fields(FieldList& f) override;

 private:
  Handle<HSSuitInfoBse> Details() const override { return hSEquipSuitInfo; }
  Handle<HSRuneWordsInfo> hSEquipSuitInfo;
  const Words& Says() const override;
  int32 Count() const override;
  bool HasRedPoint() const override;
  bool HasSets() const override;
  std::vector<HandbookSet> Sets() const override;
  int32 Prepare() override;
  Item Make(int32 index) override;
  bool Passes(const Item& item, int32 type, int32 quality) const override;
};
