/*
 * Turns the bag's actions into requests under CT_Item: getting, using, selling, combining and
 * tidying items. Some name a kind of item by its data id, others one particular item by its 64-bit
 * unique id. Sales of bag entries are first brought into the form of ItemInfo and then take the
 * same way as other sales. Most functions leave the result to whoever handles the reply;
 * SendItemUseGeneralReq can also tell its caller.
 */
#include "net/send/Items.h"

#include "com/com_item.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_item.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

using namespace Proto::CS;

void CClientSendMessage::SendItemGetItem(int32 itemId, int32 count) {
  GetItemReq request;
  request.set_item_id(itemId);
  request.set_item_num(count);
  Ask(CT_Item, CC_ItemGetReq, request, Quietly());
}
// Wants the unique id, though the message calls the field item_id; for a data id there is
// SendItemUseItemByData.
void CClientSendMessage::SendItemUseItem(uint64 uniqueId, int32 count) {
  UseItemReq request;
  request.set_item_id(uniqueId);
  request.set_item_num(count);
  Ask(CT_Item, CC_ItemUseReq, request);
}
void CClientSendMessage::SendItemUseGeneralReq(int32 itemId, int32 count, Action<bool> opened) {
  ItemUseGeneralReq request;
  request.set_id(itemId);
  request.set_count(count);
  Ask(CT_Item, CC_ItemUseGeneralReq, request, OkDialog().Outcome(std::move(opened)));
}
void CClientSendMessage::SendItemSaleItem(const std::vector<Shared<Proto::Com::ItemInfo>>& items) {
  SaleItemReq request;
  // Copies the whole record into the request, so the pointers must not be null. An empty list
  // still sends a request.
  for (auto& one : items) *request.add_item_infos() = *one;
  Ask(CT_Item, CC_ItemSaleReq, request);
}
void CClientSendMessage::SendItemChoiceGiftReq(int32 gift, int32 amount) {
  ItemChoiceGiftReq request;
  request.set_id(gift);
  request.set_amount(amount);
  Ask(CT_Item, CC_ItemChoiceGiftReq, request);
}

void CClientSendMessage::SendItemCompoundReq(int32 recipe, int32 count) {
  ReqItemCompound request;
  request.set_id(recipe);
  request.set_count(count);
  Ask(CT_Item, CC_ItemCompoundReq, request);
}

// An entry with bItem set holds its record in iInfo. For the others the record is a part of eInfo:
// the pointer made for it aims at that part and shares ownership of eInfo, which so stays alive
// while the list is in use.
void CClientSendMessage::SendItemSaleItem(const std::vector<Shared<RoleBagItemVo>>& items) {
  std::vector<Shared<Proto::Com::ItemInfo>> infos;
  for (auto& item : items)
    infos.push_back(item->bItem ? item->iInfo
                                : Shared<Proto::Com::ItemInfo>(item->eInfo, item->eInfo->mutable_item_info()));
  // The element type picks the other overload, so this doesn't call itself.
  SendItemSaleItem(infos);
}

void CClientSendMessage::SendItemGetItemWithTip(int32 itemId, int32 count) {
  // The tip follows at once and doesn't wait for the reply.
  SendItemGetItem(itemId, count);
  GetItemWithTip(itemId, count);
}

void CClientSendMessage::GetItemWithTip(int32 id, int32 count) { UISuspendTextMgr::PushItemGetTipText(id, count); }

// ---- Not every server answers these

void CClientSendMessage::SendItemUseItemByData(int32 itemId, int32 count) {
  UseItemByDataReq request;
  request.set_data_id(itemId);
  request.set_item_num(count);
  Ask(CT_Item, CC_ItemUseByDataReq, request, Quietly());
}
void CClientSendMessage::SendItemDelExpireItem(const std::vector<uint64>& uniqueIds) {
  DelExpireItemReq request;
  // Assign replaces what the field holds and keeps the order of the ids.
  request.mutable_item_id()->Assign(uniqueIds.begin(), uniqueIds.end());
  Ask(CT_Item, CC_ItemDelExpireReq, request);
}
void CClientSendMessage::SendExtendBag(int32 count) {
  ExtendBagReq request;
  request.set_count(count);
  Ask(CT_Item, CC_ExtendBagReq, request);
}
void CClientSendMessage::SendSortBag() { Ask(CT_Item, CC_SortOutBagReq, Quenra::NullReq()); }
void CClientSendMessage::SendRemoveBagRedPoint(uint64 uniqueId) {
  RemoveBagRedPointTrap request;
  request.set_id(uniqueId);
  Ask(CT_Item, CC_BagRemoveRedPoint, request, Quietly());
}
