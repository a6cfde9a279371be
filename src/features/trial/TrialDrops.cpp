/*
 * Adds up what a trial has brought and draws it as cells in a grid. The constructor joins items of
 * the same id, Pictures counts how many cells they call for, and Show copies a template for them.
 * Show also matches cells with pieces that entered the bag during the run, so that a cell can
 * stand for the very piece.
 */
#include "features/trial/TrialDrops.h"

#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/ui/Widgets.h"
#include "features/items/RoleBagItemVo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "ui/DropItemInfo.h"
#include "ui/SmallWords.h"

namespace {

// Ids in the bag by row, of what has come since the run began.
using News = std::multimap<int32, uint64>;

News NewPieces() {
  auto store = Store();
  News news;
  // Ids listed in RoleBagEquipsTolevel were there before and are left out, as are pieces without a
  // row. A multimap is needed because several new pieces can share one row.
  for (auto& [id, piece] : store->RoleBagEquips)
    if (piece->eData && !store->RoleBagEquipsTolevel.contains(id)) news.emplace(piece->eData->id(), id);
  return news;
}
News NewSoulCores() {
  auto store = Store();
  News news;
  for (auto& [id, core] : store->SoulCoreBagitems())
    if (core->sData && !store->SoulCoreItemsTolevel.contains(id))
      news.emplace(core->sData->id(), static_cast<uint64>(id));
  return news;
}

}  // namespace

TrialDrops::TrialDrops(Items items) {
  Sort(items, [](auto& a, auto& b) { return NetDataMgr::SortItem(*a, *b); });
  for (auto& item : items) {
    // Equipment is filed under its data id, other things under their item id. The first of a kind
    // is copied, so adding to it leaves the caller's item unchanged: 3 and then 2 of one item give
    // a single entry of 5.
    auto& kept = items_[item->is_equip() ? item->data_id() : item->item_id()];
    if (kept)
      kept->set_item_count(kept->item_count() + item->item_count());
    else
      kept = MakeShared<Proto::Com::InstanceDropItem>(*item);
  }
}

int32 TrialDrops::Pictures() const {
  int32 count = 0;
  // Three swords of one row count as three, fifty of an ordinary item as one.
  for (auto& [id, item] : items_) count += item->is_equip() ? item->item_count() : 1;
  return count;
}

void TrialDrops::Show(Handle<DropItemInfo> copyFrom, Handle<Grid> grid, Handle<ScrollView> scrollView) const {
  auto tables = DataManager::Instance();
  auto store = Store();
  auto add = [&](int32 id, int32 count, News& news, ItemShowType kind) {
    auto cell = AddChild(grid->object, copyFrom);
    cell->object->localScale = copyFrom->object->localScale;
    cell->object->GetOrAdd<DragScroll>()->scrollView = scrollView;
    const auto found = news.find(id);
    // Zero means that the bag has no new piece of this row left, and the cell shows just the
    // general item.
    const uint64 own = found == news.end() ? 0 : found->second;
    if (own) cell->SetItemType(kind, own);  // a piece is drawn as it is
    cell->InitItem(id, count, nullptr);
    if (own) {
      cell->SetItemType(kind, own);  // a soul core has been filled in as any item
      // Each new piece is used up once, so a second cell of the same row gets the next one.
      news.erase(found);
    }
    cell->ShowNameAndNum(true);
    ::Show(cell->typeLabel, false);
    return cell;
  };
  // Ordinary items search the empty list and never find a piece, so the soul core kind passed
  // along with them has no effect.
  News pieces = NewPieces(), cores = NewSoulCores(), none;
  for (auto& [id, item] : items_) {
    if (item->is_equip()) {
      auto row = tables->GetEquipInfo(id, store->RoleJobId(), store->DifficultyMode());
      // Each piece gets a cell of its own with count 1, up to kMostPieces for a row. An unknown
      // row gives none.
      for (int32 i = 0; row && i < std::min(item->item_count(), SceneDropingManager::kMostPieces); i++)
        add(row->id(), 1, pieces, ItemShowType::ItemShowType_Equip);
      continue;
    }
    auto row = tables->GetItemInfo(id);
    if (!row) continue;
    const bool isCore = row->type() == Proto::Com::IT_SoulCore;
    auto cell = add(id, item->item_count(), isCore ? cores : none, ItemShowType::ItemShowType_Soulcore);
    if (!isCore) continue;
    if (auto core = tables->GetSoulcoreInfo(id)) SetTxt(cell->itemName, GetUIText(core->first_name()));
  }
  ::Show(copyFrom, false);
  // Has to come last, when all cells are in the grid and the template no longer shows.
  ArrangeDrops(grid, scrollView);
}
