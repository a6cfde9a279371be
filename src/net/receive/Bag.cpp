/*
 * Connects the messages about items and bags with the store, which keeps the contents, and with
 * the screens that show what was received. Most rows lead straight to a method of the store; using
 * and selling items need no handling of their own, since the changes to the bag arrive as separate
 * messages.
 */
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_item.pb.h"
#include "features/items/GetItemScreen.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleGiftUseTrap(Shared<UseGiftTrap> trap) {
  // The callback holds the trap by value, so the gifts stay alive for as long as the screen keeps
  // it.
  GetItemScreen::Fill([trap](GetItemScreen& screen) {
    for (auto& gift : trap->gift_items()) screen.AddItem(gift.data_id(), gift.count());
    // Started once, after all gifts have been added.
    screen.StartAction();
  });
}

// Only the reward is handed on, not the whole reply.
void HandleItemChoiceGiftRes(Shared<ItemChoiceGiftRes> reply) { Store()->HandleItemChoiceGift(reply->reward()); }

}  // namespace

std::span<const Handler> BagHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Item, CC_ItemGetRes, Into<&NetDataMgr::HandleRoleBagItemGet>},
      {CT_Item, CC_ItemAddTrap, Into<&NetDataMgr::HandleRoleBagItemAdd>},
      {CT_Item, CC_ItemDelTrap, Into<&NetDataMgr::HandleRoleBagItemDelete>},
      {CT_Item, CC_EquipInfoTrap, Into<&NetDataMgr::HandleEquipInfoChangeTrap>},
      {CT_Item, CC_ExtendBagRes, Into<&NetDataMgr::HandleRoleBagExtendBagRes>},
      {CT_Item, CC_BagAddRedPoint, Into<&NetDataMgr::HandleAddBagRedPointTrap>, Silent},
      {CT_Item, CC_ItemUseRes, Told<Nothing>},  // the bag's changes come by themselves
      {CT_Item, CC_ItemSaleRes, Told<Nothing>},
      {CT_Item, CC_ItemGiftTrap, Into<HandleGiftUseTrap>},
      {CT_Item, CC_ItemGetPlotDialogRes, Into<&NetDataMgr::HandlePlotDialogGetItemRes>},
      {CT_Item, CC_ItemUseGeneralRes, Told<ItemUseGeneralRes, UIMsg::Item_Get>},
      {CT_Item, CC_ItemChoiceGiftRes, Into<HandleItemChoiceGiftRes>},
      {CT_Item, CC_ItemCompoundRes, Told<ResItemCompound, UIMsg::Compound_Finish>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
