/*
 * Shows the piece that a shop offers beside the one worn in the same place, together with its
 * price. InitPanel remembers the offer, writes the price and fills two EquipBagInfo panels, which
 * are loaded once through callbacks and reused by later calls. The panel of the offer is filled by
 * ShowOffer, which reads equipItem, so that has to be set before the panel arrives.
 */
#include "features/items/equips/EquipContrastControl.h"

#include "core/ex/Parse.h"
#include "data/QualityColors.h"
#include "data/data_equip.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowDetails.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using enum EquipBagInfoPanelType;

// Gives all layers of a loaded panel the same depth, so that the panel lies above the shop window.
static void Raise(Handle<EquipBagInfo> panel) {
  constexpr int32 kAboveShops = 1000;
  for (auto& layer : panel->mControl->infoPanels) layer->depth = kAboveShops;
  Show(panel->mControl->btnInfoCloseMask, false);  // this window has its own
}

void EquipContrastControl::InitPanel(Shared<RoleBagItemVo> equip, int32 costId, const std::string& costNum) {
  // Without a piece there is nothing to compare, and Close destroys the whole window.
  if (!equip) return Close();
  equipItem = equip;
  costLabel->SetText(costNum);
  // The price comes as text. With "500" and exactly 500 in the bag the player can pay, with 499
  // the label shows the lack.
  const bool canPay = Store()->GetRoleBagItemVoQtyByDataId(costId) >= Ex::ParseInt(costNum);
  MarkMain(*btnBuy, canPay);
  ShowLack(costLabel, !canPay, ToColor(0x33210d));
  ItemShowCompent::SetItemIconByItemId(costIcon, costId);
  // This is null when nothing is worn there, and a panel loaded earlier is then hidden.
  auto worn = Store()->GetRoleEquipByWearPos(equip->eData->wear_pos(), false);
  if (oldEquip) {
    Show(oldEquip, worn != nullptr);
    oldEquip->UpdateEquipInfo(worn, Evolution);
  } else {
    ItemShowDetails::LoadEquipInfo(nowEquipArea,
                                   Action<Handle<EquipBagInfo>>(this,
                                                                [this](auto panel) {
                                                                  oldEquip = panel;
                                                                  Raise(panel);
                                                                }),
                                   worn, Evolution, true);
  }
  if (newEquip) return ShowOffer();
  // Loads the panel without a piece, since the callback fills it from equipItem, which holds the
  // latest offer by then.
  ItemShowDetails::LoadEquipInfo(contrastEquipArea,
                                 Action<Handle<EquipBagInfo>>(this,
                                                              [this](auto panel) {
                                                                newEquip = panel;
                                                                Raise(panel);
                                                                ShowOffer();
                                                              }),
                                 nullptr, BagPanel, false);
}

void EquipContrastControl::ShowOffer() {
  // Uses the same filling as for a drawing, but with no recipe row.
  newEquip->UpdateInfoLegendForge(equipItem, nullptr);
  Show(newEquip, true);
}
