#pragma once
#include <vector>

#include "features/soulcores/SoulCoreItemControl.h"
#include "features/soulcores/SoulCorePanelType.h"
#include "ui/widgets/lists/LoopScrollView.h"

class SoulCoreBagItem;
enum class SoulCoreBagShowType : int32;

class SoulCoreBagItemRow final : public Component {
 public:
  Handle<SoulCoreItemRowControl> mControl;
  int32 rowIndex = 1;
  std::vector<Handle<SoulCoreBagItem>> bagItems;

  void ResetSoulCoreRowIndex(int32 row);
  void UpdateSoulCoreRow(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType);

 private:
  void InitSoulCoreRow(SoulCorepBagPanelType panelType);  // each way to grow has cells of its own
  SoulCorepBagPanelType bagPanelType{};
};

// A list of the store in rows of four: a few rows that come back at the other end as the player scrolls.
class SoulCoreRows final : public Component {
 public:
  Handle<BagLoopScrollView> loopScrollView;
  Handle<Grid> soulCoreItemGrid;
  Handle<Panel> bagPanel;
  Handle<SoulCoreItemRowControl> soulCoreItemRow;  // template
  void Fields(FieldList& f) override {
    f("loopScrollView", loopScrollView)("soulCoreItemGrid", soulCoreItemGrid)("bagPanel", bagPanel);
    f("soulCoreItemRow", soulCoreItemRow, Optional);
  }

  static constexpr int32 kFewest = 4;  // rows to scroll through
  int32 curRow = 1;                    // the first that is there
  int32 showNum = kFewest;             // how many are there
  int32 limit = kFewest;               // the last of the list

  void Refresh(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType, int32 count);  // each row where it is
  void ShowFrom(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType, int32 count,
                int32 firstRow = 1);                          // from that row on
  Handle<SoulCoreBagItem> ScrollTo(int32 row, int32 column);  // absent: no core is there
  void ScrollTo(int32 coreId);                                // if it is listed

  const std::vector<Handle<SoulCoreBagItemRow>>& Rows() const { return rows_; }
  std::vector<Handle<SoulCoreBagItem>> Cells() const;  // that hold a core, in order
  Handle<SoulCoreBagItem> CellAt(int32 row, int32 column) const;
  Handle<SoulCoreBagItem> CellOf(int32 coreId) const;
  // The first core of a row of the table; if asked, only one that is on no skill.
  Handle<SceneObject> ButtonOf(int32 dataId, bool isFree) const;

 private:
  void Measure(int32 count);
  void LayFrom(int32 firstRow);
  void OnSoulcoreRowChanged(Handle<SceneObject> row);
  std::vector<Handle<SoulCoreBagItemRow>> rows_;
  SoulCoreBagShowType showType_{};
  SoulCorepBagPanelType panelType_{};
};
