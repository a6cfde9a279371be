/*
 * Helpers for reward cells and soul core figures. SoulCoreOf turns an item into a core's number
 * and ShowFigure draws that core; the 0 for other items can be passed straight on, since a number
 * without a row draws nothing.
 */
#include "features/activities/events/LoginDays.h"

#include "com/com_item.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_compound_soulcore.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/SoulCores.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/SmallWords.h"

void LoginDays::SetIcon(ItemShowCompent& cell, int32 item, int32 count) {
  cell.SetItemIcon(item, count);
  Show(cell.lbItemNum, true);
}

void LoginDays::SetCaption(Handle<Label> label, int32 day) {
  label->SetText(GetUIText("uiActivityCheckInDay", {std::to_string(day)}));
}

void LoginDays::ShowClaimed(ItemShowCompent& cell) {
  Show(cell.object->Find("SpMask"), true);
  cell.BindClick();
}

int32 LoginDays::SoulCoreOf(int32 item) {
  constexpr int32 kPieces = 27;  // an effect of items
  auto tables = DataManager::Instance();
  auto row = tables->GetItemInfo(item);
  // A piece is swapped for the item its recipe makes, so the last line tests cores and pieces
  // alike. A missing item or recipe leaves row null and gives 0.
  if (row && row->type() != Proto::Com::IT_SoulCore && row->effect_type() == kPieces) {
    auto recipe = tables->GetCompoundSoulcoreByItemId(item);
    row = recipe ? tables->GetItemInfo(recipe->id()) : nullptr;
  }
  return row && row->type() == Proto::Com::IT_SoulCore ? row->effect_value() : 0;
}

void LoginDays::ShowFigure(int32 soulCore, Handle<SceneObject> parent, int32 sortOrder) {
  auto row = DataManager::Instance()->GetSoulcoreInfo(soulCore);
  if (!row) return;
  // sortOrder is captured by value, so the callback may also run after this function has returned.
  AttachAsset(GetSpinePrefabRes(*row), parent, [sortOrder](Handle<SceneObject> figure) {
    figure->localRotation = {};
    figure->localScale = Vector3::one;
    for (auto& renderer : figure->GetAllBelow<MeshRenderer>(true)) renderer->sortingOrder = sortOrder;
  });
}
