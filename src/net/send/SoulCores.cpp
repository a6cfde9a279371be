/*
 * Builds the soul core requests and hands them to Ask on CT_SoulcoreSystem. Growth, equipping,
 * unequipping and breakdown also leave a note in SoulCoresAsked: growth notes its materials before
 * the request goes out, the other three write theirs from the reply callback. Equip and exchange
 * first tell the store of the pending change through ChangeSoulCoreInfo; a granted equip then
 * clears it.
 */
#include "net/send/SoulCores.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCoreGrowth.h"
#include "net/records/SoulCoresAsked.h"
#include "net/send/Common.h"

using namespace Proto::CS;

static void AskGrowth(int32 code, int32 id, const std::vector<int32>& materials) {
  // Keyed by the core's id and written before Ask, so the note exists when the answer comes. A
  // second request for the same core replaces the first one's materials; other cores keep theirs.
  SoulCoresAsked::Open().materials[id] = materials;
  CClientSendMessage::Ask(CT_SoulcoreSystem, code, SoulcoreUpgradeReq{id, materials});
}

void CClientSendMessage::SendSoulcoreBagInfoReq() {
  Ask(CT_SoulcoreSystem, ReqGetSoulcore, SoulcoreBagInfoReq(), Quietly());
}
// Reuses the bag's empty request; only the code ReqSoulcoreGacha tells the two apart.
void CClientSendMessage::SendSoulcoreGachaReq() { Ask(CT_SoulcoreSystem, ReqSoulcoreGacha, SoulcoreBagInfoReq()); }
void CClientSendMessage::SendSoulcoreUnequipReq(int32 link, int32 place, int32 slot, int32 id) {
  // Captures by value, because it runs after this function has returned. HandleRoleSoulCoreUnequip
  // takes no arguments, so the note is written before it is called.
  auto taken = [=] {
    SoulCoresAsked::Open().taken = {id, link, place, slot};
    Store()->HandleRoleSoulCoreUnequip();
  };
  Ask(CT_SoulcoreSystem, ReqSoulcoreUnequip, SoulcoreEquipReq{id, link, place, slot}, OkDialog().IfGranted(taken));
}
void CClientSendMessage::SendSoulcoreLvupReq(int32 id, const std::vector<int32>& materials) {
  AskGrowth(ReqSoulcoreLvUp, id, materials);
}
void CClientSendMessage::SendSoulcoreFuseReq(int32 id, const std::vector<int32>& materials) {
  AskGrowth(ReqSoulcoreFuse, id, materials);
}
void CClientSendMessage::SendSoulcoreUpgradeReq(int32 id, const std::vector<int32>& materials) {
  AskGrowth(ReqSoulcoreUpgrade, id, materials);
}
void CClientSendMessage::SendSoulcoreUpgradeListReq(const std::vector<SoulcoreUpgradeReq>& breaches) {
  Ask(CT_SoulcoreSystem, ReqSoulcoreUpgradeList, SoulcoreUpgradeListReq{breaches});
}
void CClientSendMessage::SendSoulcoreStepupReq(int32 id, const Map<int32, int32>& costs) {
  Ask(CT_SoulcoreSystem, ReqSoulcoreStepup, SoulcoreStepupReq{id, costs});
}
void CClientSendMessage::SendSoulcoreProtectReq(int32 id, bool protects) {
  Ask(CT_SoulcoreSystem, ReqSoulcoreProtect, SoulcoReqrotectReq{id, protects});
}
void CClientSendMessage::SendSoulcoreBreakdownReq(const std::vector<int32>& ids) {
  // Copies ids: the caller's vector may be gone when the reply arrives.
  auto resolved = [ids](const CNetRecvMsg& msg) {
    // Only a return code of 0 is decoded. On any other, reply stays null and no paybacks reach the
    // store.
    auto reply = msg.nRetCode == 0 ? msg.GetMsgDataJson<SoulcoreBreakdownRes>() : nullptr;
    SoulCoresAsked::Open().resolved = ids;
    if (reply) Store()->HandleRoleSoulCoreFenJie(reply->paybacks);
  };
  Ask(CT_SoulcoreSystem, ReqSoulcoreBreakdown, SoulcoreBreakdownReq{ids}, OkDialog().Then(resolved));
}

void CClientSendMessage::SendSoulcoreEquipReq(int32 link, int32 place, int32 slot, int32 id) {
  auto placed = [=] {
    auto store = Store();
    SoulCoresAsked::Open().placed = {id, link, place, slot};
    store->HandleRoleSoulCoreEquip();
    store->ChangeSoulCoreInfo(nullptr, nullptr);
  };
  // The second argument is null because just one core moves; an exchange fills both.
  Store()->ChangeSoulCoreInfo(MakeShared<SoulCoreLinkInfo>(id, link, place, slot), nullptr);
  Ask(CT_SoulcoreSystem, ReqSoulcoreEquip, SoulcoreEquipReq{id, link, place, slot}, OkDialog().IfGranted(placed));
}
void CClientSendMessage::SendSoulcoreExchangeReq(const SoulCoreLinkInfo& dragged, const SoulCoreLinkInfo& target) {
  // Copies, since the arguments are only references. Dragged comes first and target second, as in
  // the request.
  Store()->ChangeSoulCoreInfo(MakeShared<SoulCoreLinkInfo>(dragged), MakeShared<SoulCoreLinkInfo>(target));
  Ask(CT_SoulcoreSystem, ReqSoulcoreExchange, SoulcoreExchangeReq{dragged, target});
}
