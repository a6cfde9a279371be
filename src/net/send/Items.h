/*
 * Declares the requests for items and the bag. An int32 turns into a uint64 without complaint, so
 * the compiler won't notice a data id given where a unique id is wanted.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

// Naming the type is enough here, since the header handles it just through Shared.
struct RoleBagItemVo;

// The bag.
namespace CClientSendMessage {

void SendItemGetItem(int32 itemId, int32 count);
void SendItemGetItemWithTip(int32 itemId, int32 count);
void GetItemWithTip(int32 id, int32 count);  // only the tip; pieces of equipment too
void SendItemUseItem(uint64 uniqueId, int32 count);
// A caller who doesn't care for the outcome leaves opened out.
void SendItemUseGeneralReq(int32 itemId, int32 count, Action<bool> opened = nullptr);
void SendItemSaleItem(const std::vector<Shared<Proto::Com::ItemInfo>>& items);
void SendItemSaleItem(const std::vector<Shared<RoleBagItemVo>>& items);
void SendItemChoiceGiftReq(int32 gift, int32 amount);
void SendItemCompoundReq(int32 recipe, int32 count);

// Not every server answers these.
void SendItemUseItemByData(int32 itemId, int32 count);
void SendItemDelExpireItem(const std::vector<uint64>& uniqueIds);
void SendExtendBag(int32 count);
void SendSortBag();
void SendRemoveBagRedPoint(uint64 uniqueId);

}  // namespace CClientSendMessage
