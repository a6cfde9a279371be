/*
 * Sends what the player does with his equipment: breaking, protecting, wearing, strengthening,
 * washing and setting gems. Most functions copy their arguments into a record and use the default
 * wait, which shows a notice on time-out and doesn't repeat the request. Strengthening and washing
 * add a step of their own after that notice, because the outcome is then unknown.
 */
#include "net/send/Equips.h"

#include "battle/entries/EntryMgr.h"
#include "com/com_item.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_rec_collocate.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"

using namespace Proto::CS;

// The whole list goes in one message; an empty one is sent as it is, so callers check for that.
void CClientSendMessage::SendEquipBrokeReq(const std::vector<uint64>& uniqueIds) {
  BrokeEquipReq request;
  request.mutable_id()->Assign(uniqueIds.begin(), uniqueIds.end());
  Ask(CT_Equip, CC_EquipBrokeReq, request);
}
// The player isn't held up for this, and isn't told when the answer fails to come.
void CClientSendMessage::SendEquipProtect(uint64 uniqueId, bool protects) {
  EquipProtectReq request;
  request.set_id(uniqueId);
  request.set_protect(protects);
  Ask(CT_Equip, CC_EquipProtectReq, request, Quietly());
}
// Both entries are copied into the request, the new one and the one it replaces, so the caller may
// change its own afterwards.
void CClientSendMessage::SendEquipWashSaveReq(uint64 uniqueId, const Proto::Com::EntryAttr& entry,
                                              const Proto::Com::EntryAttr& old) {
  ConfirmWashAttrReq request;
  request.set_id(uniqueId);
  *request.mutable_entry_attr() = entry;
  *request.mutable_entry_attr_old() = old;
  Ask(CT_Equip, CC_EquipConfirmWashAttrReq, request);
}
void CClientSendMessage::SendGetAwardReq(int32 order, int32 progress) {
  GetAwardReq request;
  request.set_order(order);
  request.set_pregress(progress);
  Ask(CT_RecCollocate, RC_GetAwardReq, request);
}

// Each pointer is followed without a check, so none may be null. The level is read from the store
// at the moment of sending.
void CClientSendMessage::SendEquipWear(const std::vector<Shared<Proto::Com::WearEquipInfo>>& pieces) {
  WearEquipReq request;
  for (auto& piece : pieces) *request.add_wear_equip_infos() = *piece;
  request.set_equiplesslevel(Store()->EquipLessLevel());
  Ask(CT_Equip, CC_EquipWearReq, request);
}

void CClientSendMessage::SendEquipStReq(Proto::Com::EquipWearPos wearPos, uint64 uniqueId) {
  StrengEquipReq request;
  request.set_wear_pos(wearPos);
  request.set_item_id(uniqueId);
  // On a missing reply the handler is called with nullptr after the notice, so it must keep
  // accepting null.
  Ask(CT_Equip, CC_EquipStrengReq, request, OkDialog().OrElse([] { Store()->HandleEquipStRes(nullptr); }));
}

void CClientSendMessage::SendEquipWashReq(uint64 uniqueId, EquipWashMode mode, int32 entryPool, int32 entryId,
                                          const std::vector<int32>& entryIds) {
  WashAttrEquipReq request;
  request.set_id(uniqueId);
  request.set_wash_mode(mode);
  request.set_entry_pool(entryPool);
  request.set_entry_id(entryId);
  request.mutable_entry_ids()->Assign(entryIds.begin(), entryIds.end());
  // After the notice a second request goes out under the same code with the id alone; mode, pool
  // and entries keep their defaults. It is quiet, so its own silence brings neither a further
  // notice nor a third request.
  auto askAgain = [uniqueId] {  // it may be paid for
    WashAttrEquipReq last;
    last.set_id(uniqueId);
    Ask(CT_Equip, CC_EquipWashAttrReq, last, Quietly());
  };
  Ask(CT_Equip, CC_EquipWashAttrReq, request, OkDialog().OrElse(askAgain));
}

// ---- Not every server answers these

void CClientSendMessage::SendFashionWear(const std::vector<Shared<Proto::Com::WearEquipInfo>>& pieces) {
  // Uses the same pieces as SendEquipWear, but sends no level with them.
  WearFashionReq request;
  for (auto& one : pieces) *request.add_wear_equip_infos() = *one;
  Ask(CT_Equip, CC_FashionWearReq, request);
}
void CClientSendMessage::SendEquipRefineReq(Proto::Com::EquipWearPos wearPos, uint64 uniqueId) {
  RefineEquipReq request;
  request.set_wear_pos(wearPos);
  request.set_item_id(uniqueId);
  Ask(CT_Equip, CC_EquipRefineReq, request);
}
// The gem goes into id and the equipment into item_id. Both are uint64, so the compiler won't
// notice if they are swapped.
void CClientSendMessage::SendStrengthInlaidReq(Proto::Com::EquipWearPos wearPos, int32 place, uint64 gem,
                                               uint64 uniqueId) {
  InlaidEquipReq request;
  request.set_wear_pos(wearPos);
  request.set_inlaid_pos(place);
  request.set_id(gem);
  request.set_item_id(uniqueId);
  Ask(CT_Equip, CC_GemInlaidReq, request);
}
void CClientSendMessage::SendStrengthEquipGemActivityReq(int32 position) {
  EquipGemActivityReq request;
  request.set_id(position);
  Ask(CT_Equip, CC_EquipGemActivityReq, request);
}
// Here the gem comes before the place, the reverse of SendStrengthInlaidReq. Integers convert
// silently, so check the order at each call.
void CClientSendMessage::SendStrengthEquipGemInlaidReq(uint64 gem, int32 place) {
  EquipGemInlaidReq request;
  request.set_id(gem);
  request.set_inlaid_pos(place);
  Ask(CT_Equip, CC_EquipGemInlaidReq, request);
}
// Carries no fields, so the request doesn't say which pieces are meant; SendAutoRefine names a
// position and a count.
void CClientSendMessage::SendAllPosStrength() { Ask(CT_Equip, CC_EquipAllPosStrengReq, Quenra::NullReq()); }
void CClientSendMessage::SendAutoStrength() { Ask(CT_Equip, CC_EquipAutoStrengReq, Quenra::NullReq()); }
void CClientSendMessage::SendAutoRefine(Proto::Com::EquipWearPos wearPos, int32 count) {
  EquipAutoRefineReq request;
  request.set_wear_pos(wearPos);
  request.set_count(count);
  Ask(CT_Equip, CC_EquipAutoRefineReq, request);
}
// The code lacks the usual ending, but the wait still expects the next number as its reply.
void CClientSendMessage::SendStrengthResetWashReq() { Ask(CT_Equip, CC_EquipWashCountReset, Quenra::NullReq()); }
