/*
 * Swaps a set of widgets for the panel with the story of a piece and back again. Open fills the
 * panel and hides what stands in its way, and Close restores exactly that from hideArrary.
 */
#include "features/items/equips/EquipDescription.h"

#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "ui/SmallWords.h"

void EquipDescriptionBtn::Open(Handle<EquipDescriptionPanel> panel, const RoleBagItemVo& piece) {
  // Restores what an earlier Open has hidden, so the list starts empty and the check for active
  // things below sees their normal state.
  Close(panel);
  Show(panel, true);
  panel->equipName->SetText(GetUIText(piece.eData->name()));
  panel->content->SetText(GetUIText(piece.eData->desc()));
  ItemShowCompent::SetItemIcon(panel->equipImage, IconRes(*piece.eData));
  if (auto view = panel->contentTable->object->GetAbove<ScrollView>()) view->ResetPosition();
  for (auto& thing : showArrary)
    if (thing && thing->ActiveSelf()) {
      // Notes just the things that were visible, or Close would reveal some that were hidden
      // before.
      hideArrary.push_back(thing);
      Show(thing, false);
    }
  Show(EquipPanelBG, false);
}

void EquipDescriptionBtn::Close(Handle<EquipDescriptionPanel> panel) {
  Show(panel, false);
  // Empties the list while reading it, so a second Close brings nothing back twice.
  for (auto& thing : std::exchange(hideArrary, {})) Show(thing, true);
  Show(EquipPanelBG, true);
}
