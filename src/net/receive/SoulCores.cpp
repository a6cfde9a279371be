/*
 * Passes soul core replies on to the store, which keeps the player's cores. Most functions here
 * only unwrap one field of the reply and choose the matching store method. Two do more: an
 * exchange also resets the chosen core info, and a single upgrade also reports progress to the
 * quests. Rows with Told<Nothing> have no function here that changes the store.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/records/SoulCoreGrowth.h"
#include "net/send/Quests.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleRecvSoulcoreGachaRes(Shared<SoulcoreGachaRes> reply) { Store()->HandleRoleSoulCoreGet(reply->results); }

void HandleRecvSoulcoreExchangeRes(Shared<SoulcoreExchangeRes> reply) {
  // The new links are stored before the core info is set to a pair of nulls, so whatever that
  // second call sets off finds the links already in place.
  Store()->HandleRoleSoulCoreExchange(reply->linkInfos);
  Store()->ChangeSoulCoreInfo(nullptr, nullptr);
}

// This and the next three replies share one type, so the type can't tell them apart: only the
// command in the table decides which store method runs. Mind the differing words: the Stepup
// command leads to Advanced in the store, and the Upgrade command to Breach.
void HandleRecvSoulcoreLvupRes(Shared<SoulcoreInfoRes> reply) { Store()->HandleRoleSoulCoreUpgrade(reply->info); }
void HandleRecvSoulcoreFuseRes(Shared<SoulcoreInfoRes> reply) { Store()->HandleRoleSoulCoreFuse(reply->info); }
void HandleRecvSoulcoreStepupRes(Shared<SoulcoreInfoRes> reply) { Store()->HandleRoleSoulCoreAdvanced(reply->info); }
void HandleRecvSoulcoreUpgradeRes(Shared<SoulcoreInfoRes> reply) {
  Store()->HandleRoleSoulCoreBreach(reply->info);
  // The quest request carries the star level from the reply, not one read back from the store. A
  // reply with StarLv 3 sends the values 1, 3 and 0. The info is read without a null test, so the
  // reply has to bring one.
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::SoulCoreStarUp, 1, reply->info->StarLv, 0);
}
// The list version hands over the changed cores together with the materials, and unlike the single
// upgrade it sends no quest request.
void HandleRecvSoulcoreUpgradeListRes(Shared<SoulcoreUpgradeListRes> reply) {
  Store()->HandleRoleSoulCoreBreachList(reply->infolist, reply->materials);
}

}  // namespace

std::span<const Handler> SoulCoreHandlers() {
  static constexpr Handler handlers[] = {
      {CT_SoulcoreSystem, ResGetSoulcore, Into<&NetDataMgr::HandleSoulCoreBagRefresh>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreGacha, Into<HandleRecvSoulcoreGachaRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreEquip, Told<Nothing>, Silent},  // taken where it was asked for, like the next
      {CT_SoulcoreSystem, ResSoulcoreUnequip, Told<Nothing>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreExchange, Into<HandleRecvSoulcoreExchangeRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreLvUp, Into<HandleRecvSoulcoreLvupRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreFuse, Into<HandleRecvSoulcoreFuseRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreUpgrade, Into<HandleRecvSoulcoreUpgradeRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreUpgradeList, Into<HandleRecvSoulcoreUpgradeListRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreStepup, Into<HandleRecvSoulcoreStepupRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreProtect, Told<Nothing>, Silent},  // it is protected since it was asked for
      {CT_SoulcoreSystem, ResSoulcoreBreakdown, Told<Nothing>, Silent},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
