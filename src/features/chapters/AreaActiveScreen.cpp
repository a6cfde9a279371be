/*
 * Offers the first area that waits to be opened, lists the materials it costs and starts the
 * opening. UpdataUIPanel reads the waiting list and the cost table, AddMaterialItem adds a cell
 * per material, and their joint verdict lands in isEnough, which OnClickActive reads before it
 * calls the store.
 */
#include "features/chapters/AreaActiveScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_area.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_area_unlock.pb.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

void AreaActiveScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnClose, On<&AreaActiveScreen::OnClose>(this));
  BindClick(control->btnActive, On<&AreaActiveScreen::OnClickActive>(this));
  UpdataUIPanel();
}
void AreaActiveScreen::OnClose() {
  // Asked before the base class closes the screen, so that a call on an already closed one makes
  // no sound.
  if (!IsClosed()) SoundManager::PlayUISound(UISoundID::BtnBack);
  ScreenBase::OnClose();
}

void AreaActiveScreen::UpdataUIPanel() {
  auto info = Store()->AreaInfo();
  const bool isWaiting = info && !info->areaunlock_infos().empty();
  for (auto& part : {control->btnActive, control->canActive, control->cost}) Show(part, isWaiting);
  Show(control->errorTip, !isWaiting);
  if (!isWaiting) return;
  areaID = info->areaunlock_infos(0);
  control->areaID->SetText(GetUIText("{0}区域", {std::to_string(areaID)}));
  TransformExtension::DestroyAllChild(control->costGrid->object);
  auto row = DataManager::Instance()->GetAreaUnlockByid(areaID);
  // Without a cost row the button stays in view, but isEnough is false and a press is refused.
  isEnough = static_cast<bool>(row);
  if (!row) return;
  // Up to three materials. The &= below has no short cut, so a lack in the first still lets the
  // others get their cells.
  for (auto [item, count] : {std::pair(row->consunm_id(), row->consunm_count()),
                             {row->consunm2_id(), row->consunm2_count()},
                             {row->consunm3_id(), row->consunm3_count()}})
    isEnough &= AddMaterialItem(item, count);
  Show(control->costItem, false);
  control->costGrid->Reposition();
}

bool AreaActiveScreen::AddMaterialItem(int32 itemId, int32 itemNum) {
  // An unused slot has an id below 1: it gets no cell and lacks nothing.
  if (itemId < 1) return true;
  const int32 owned = Store()->GetRoleBagItemVoQtyByDataId(itemId);
  auto cell = AddChild(control->costGrid->object, control->costItem);
  ItemShowCompent::UpdateItemIcon(itemId, cell->itemSprite, cell->itemQuality);
  cell->itemId = itemId;
  // 3 owned of 5 needed gives "3/5", marked as a lack.
  cell->itemNum->SetText(std::to_string(owned) + "/" + std::to_string(itemNum));
  ShowLack(cell->itemNum, owned < itemNum);
  cell->object->localScale = Vector3::one * 0.8f;
  return owned >= itemNum;
}

void AreaActiveScreen::OnClickActive(Handle<SceneObject>) {
  if (!isEnough) return Refuse("uiComposeLackMaterial");
  Store()->AreaActiveMainCity();
}
SCREEN(AreaActiveScreen);
