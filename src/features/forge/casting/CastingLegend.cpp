// The forge makes new pieces out of drawings.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_compound.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_legend_froge.pb.h"
#include "features/forge/casting/CastingFurnaceControl.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Forge.h"
#include "ui/redpoints/RedPointManager.h"

using enum UISoundID;

// Inside the class the member CostsOf hides this one, hence the :: at the calls.
static std::vector<DataMgr::DropItem> CostsOf(const Data::LegendFroge& row) {
  return DataMgr::Costs({{row.consum_id(), row.consum_count()},
                         {row.consum2_id(), row.consum2_count()},
                         {row.consum3_id(), row.consum3_count()},
                         {row.consum4_id(), row.consum4_count()}});
}

void CastingFurnaceScreen::ShowLegendForgePanel(const Piece& drawing) {
  // Comes first: a ShowForged still waiting from the last forging would otherwise hide legendPiece
  // and open legendTip over the drawing just chosen.
  EndSuccess();
  const int32 item = drawing->iData->id();
  RedPointManager::Instance()->CastingRedPointState().RemovePoint(item, CastingRedPoint::GetNewDrawing);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
  // Filled again after the red point has been removed, so that the cell is drawn from the new
  // state.
  for (auto& cell : control->bag->Cells())
    if (cell->mBagItemVo == drawing) cell->UpdateItem(drawing, CastingFurnaceItem::Selected);
  auto row = DataManager::Instance()->GetLegendFrogeDataByID(item);
  Show(control->legendPanel, true);
  control->legendPiece->Show(drawing, row);
  ShowCosts(control->gridLegendCosts, ::CostsOf(*row), control->btnLegend);
}

void CastingFurnaceScreen::LegendCastingBtn() {
  // selected_ is null once a forging has succeeded, so another click while the result is showing
  // sends nothing. Sending does not clear it, because the drawing is still there if the forging is
  // refused.
  if (!selected_) return;
  auto row = DataManager::Instance()->GetLegendFrogeDataByID(selected_->iData->id());
  if (!PaysOrAdvises(::CostsOf(*row))) return;
  SoundManager::PlayUISound(BtnNormalClick);
  CClientSendMessage::SendEquipLegendCastingReq(row->blueprint_id());
}

void CastingFurnaceScreen::LegendCastingPanelClose() {
  SoundManager::PlayUISound(BtnBack);
  // Without this the result could still pop up after the panel has closed. selected_ stays, which
  // is why the currency refresh also asks whether the panel is active.
  EndSuccess();
  Show(control->legendPanel, false);
}
void CastingFurnaceScreen::CloseTipClick() {
  SoundManager::PlayUISound(BtnNormalClick);
  Show(control->legendPanel, false);
  Show(control->legendTip, false);
}

void CastingFurnaceScreen::LegendCastingSuccessBack(int32 bagitem_id) {
  SoundManager::PlayUISound(EquipUpgrade);
  // selected_ is emptied before UpdateBag, which would otherwise look for the used drawing. The
  // local copy still leads to the recipe, so its costs can be shown against what is left.
  if (const auto used = std::exchange(selected_, nullptr))
    ShowCosts(control->gridLegendCosts, ::CostsOf(*DataManager::Instance()->GetLegendFrogeDataByID(used->iData->id())),
              control->btnLegend);
  UpdateBag();
  auto piece = Store()->RoleBagEquips.Or(static_cast<uint64>(bagitem_id));
  if (!piece) return;
  TransformExtension::DestroyImmediateAllChild(control->newEquipParent);
  auto icon = ItemShowCompent::CopyItemShowCompent();
  TransformExtension::AttachChild(control->newEquipParent, icon->object, true);
  icon->UpdateItemByVo(piece);
  // lbNewEquip shows the name in the colour of the quality, so the icon's own labels are hidden.
  Show(icon->lbItemName, false);
  Show(icon->lbItemNum, false);
  control->lbNewEquip->SetText(GetUIText(piece->eData->name()));
  control->lbNewEquip->color =
      DataManager::Instance()->GetColorByItemQuality(ItemOREquipQuality(piece->eData->quality()));
  EndSuccess();
  success_ = StartRoutine(ShowForged());
}

Routine CastingFurnaceScreen::ShowForged() {
  control->After_eff->localPosition = control->legendPiece->object->localPosition;
  Show(control->After_eff, true);
  // The effect plays for one second at the place of the piece, which then gives way to the tip
  // with the new equipment.
  AWAIT(Seconds(1));
  Show(control->After_eff, false);
  SoundManager::PlayUISound(GetRewards);
  control->legendPiece->Hide();
  Show(control->legendTip, true);
}
