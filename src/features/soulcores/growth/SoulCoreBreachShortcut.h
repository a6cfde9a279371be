#pragma once
#include "features/soulcores/SoulCoreItemControl.h"
#include "net/StoreRecords.h"

// A core, what it would use up, and what becomes of it.
class SoulCoreBreachShortcutRow final : public Component {
 public:
  Handle<SoulCoreItemControl> scItemOrigin, scItemResult;
  std::vector<Handle<SoulCoreUpgradeChooseItemControl>> scItemMaterials;
  Handle<SceneObject> IconChoose, btnbg;
  void init(Shared<BreachShortcutRowData> row, Handle<Panel> panel);
  void Fields(FieldList& f) override;

 private:
  void OnClickChoose();
  void ShowItem(Handle<SoulCoreItemControl> control, Shared<SoulCoreItemVo> core);
  Shared<BreachShortcutRowData> mRowData;
};

// A star more for many cores at once, as the store plans it.
class SoulCoreBreachShortcut final : public Component {
 public:
  void init();  // opens it
  Handle<SceneObject> btnConfirm;
  Handle<SoulCoreBreachShortcutRow> scBreachShortcutRow;  // template
  Handle<Grid> ugBreachShortcutGrid;
  Handle<Panel> scPanel;
  Handle<Label> lbDes, lbEmpty, lbConfirm;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void RefreshGrid();
  void OnClickConfirm();
  void Close();
  std::vector<Shared<BreachShortcutRowData>> bsRowData;
};
