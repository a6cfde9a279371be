/*
 * Draws one place of the body, with or without a piece, and reports a click on it. Init binds the
 * click and draws, and RefreshDisplay can be called again whenever the piece changes. The piece is
 * kept in equipInfo, which is what a click sends along.
 */
#include "features/items/equips/EquipIconItem.h"

#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/data_equip.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "ui/SmallWords.h"

void EquipIconItem::Fields(FieldList& f) {
  f("equipPos", equipPos)("spEquipIcon", spEquipIcon)("spEquipQuality", spEquipQuality)("lbEquipPos", lbEquipPos);
  f("lbStLevel", lbStLevel)("spPurified", spPurified)("spProtected", spProtected)("btnSelect", btnSelect);
  f("goLock", goLock, Optional);
}

void EquipIconItem::Init(Shared<RoleBagItemVo> piece) {
  BindClick(btnSelect, On<&EquipIconItem::OnClickBtnSelect>(this));
  RefreshDisplay(piece);
}

// Takes null for an empty place: icon, quality, marks and level are then all hidden.
void EquipIconItem::RefreshDisplay(Shared<RoleBagItemVo> piece) {
  equipInfo = piece;
  Show(spEquipIcon, static_cast<bool>(piece));
  Show(spEquipQuality, static_cast<bool>(piece));
  // Stays null without a piece or without growth data, which then counts as not washed and level
  // 0.
  const auto* growth = piece && piece->eInfo->has_equip_grow_info() ? &piece->eInfo->equip_grow_info() : nullptr;
  Show(spProtected, piece && piece->eInfo->is_protected());
  Show(spPurified, growth && growth->is_have_wash());
  const int32 level = growth ? growth->streng_level() : 0;
  Show(lbStLevel, level > 0);
  lbStLevel->SetText(std::to_string(level));
  // Everything below reads the piece, so an empty place ends here and leaves goLock as it is.
  if (!piece) return;
  Show(goLock, false);
  ItemShowCompent::UpdateItemIcon(spEquipIcon, IconRes(*piece->eData), spEquipQuality, piece->eData->quality());
}

// An empty place sends the message too, with a null piece.
void EquipIconItem::OnClickBtnSelect() { MessageDispatcher<UIMsg>::SendMessage(UIMsg::Equip_Select, 0, equipInfo); }
