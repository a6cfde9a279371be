/*
 * Shows a drawing on the left and the piece that it makes on the right. InitEquipDrawingPanel
 * finds the recipe, builds a piece from table data and loads both panels, whose callbacks hide
 * their own close masks and lift them above this window. OnClickClose is the way out for the
 * player as well as for a failed lookup, and it ends with the close action.
 */
#include "features/items/equips/EquipDrawingInfo.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_legend_froge.pb.h"
#include "features/items/ItemInfoControl.h"
#include "features/items/ItemShowDetails.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/WidgetTemplates.h"

WIDGET(DrawingBagInfoControl);

// Keeps a control that has been set beforehand and looks for one on this object otherwise.
void EquipDrawingInfo::Awake() {
  if (!mControl) mControl = Get<DrawingBagInfoControl>();
  BindClick(mControl->btnInfoCloseMask, On<&EquipDrawingInfo::OnClickClose>(this));
}

// Hides the window before it calls close, so whoever listens finds it already gone.
void EquipDrawingInfo::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Show(mControl->btnInfoCloseMask, false);
  Show(this, false);
  close();
}

void EquipDrawingInfo::InitEquipDrawingPanel(int32 itemId) {
  auto data = DataManager::Instance();
  auto store = Store();
  auto recipe = data->GetLegendFrogeDataByID(itemId);
  if (!recipe) return OnClickClose();
  // This piece exists in no bag: eData alone is set here, from the tables.
  auto piece = MakeShared<RoleBagItemVo>();
  piece->eData = data->GetEquipInfo(recipe->equip_id(), store->RoleJobId(), store->DifficultyMode());
  // The first lookup goes by the job of the role. When that finds nothing, the piece is sought by
  // its id and the difficulty alone.
  if (!piece->eData) piece->eData = data->GetEquipInfoById(recipe->equip_id(), store->DifficultyMode());
  if (!piece->eData) {
    Console::Error("A drawing makes an unknown piece: " + std::to_string(recipe->equip_id()));
    return OnClickClose();
  }
  ItemShowDetails::LoadItemInfo(mControl->leftPoint,
                                Action<Handle<ItemInfoControl>>(this,
                                                                [this](auto panel) {
                                                                  Show(panel->btnInfoCloseMask, false);
                                                                  Raise(panel->object);
                                                                }),
                                itemId, true);
  ItemShowDetails::LoadLegendFrogeInfo(
      mControl->rightPoint,
      Action<Handle<EquipBagInfo>, Ptr<Data::LegendFroge>>(this,
                                                           [this, piece](auto panel, auto row) {
                                                             // The lambda holds a share of the piece, which keeps
                                                             // it alive until the panel has loaded.
                                                             panel->UpdateInfoLegendForge(piece, row);
                                                             Show(panel->mControl->btnInfoCloseMask, false);
                                                             Show(panel, true);
                                                             Raise(panel->object);
                                                           }),
      recipe, nullptr, EquipBagInfoPanelType::BagPanel, false);
}

// Stacks the layers of a loaded panel one by one above this window, keeping the order in which
// they are found. With an own depth of 10 and sorting order of 3, two layers get 11 and 4, then 12
// and 5. Both values use the same step, so it is raised after the second. Without a Panel on this
// object nothing changes.
void EquipDrawingInfo::Raise(Handle<SceneObject> panel) const {
  auto own = Get<Panel>();
  if (!own) return;
  for (int32 i = 1; auto& layer : panel->GetAllBelow<Panel>(true)) {
    layer->depth = own->depth + i;
    layer->sortingOrder = own->sortingOrder + i++;
  }
}
