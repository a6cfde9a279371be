#include "cs/cs_def.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/records/SoulCoreGrowth.h"
#include "net/records/SoulCoresAsked.h"
#include "net/send/Quests.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void HandleRecvSoulcoreGachaRes(Shared<SoulcoreGachaRes> reply) { Store()->HandleRoleSoulCoreGet(reply->results); }

void HandleRecvSoulcoreEquipRes(const CNetRecvMsg&) {
  Store()->HandleRoleSoulCoreEquip();
  Store()->ChangeSoulCoreInfo(nullptr, nullptr);
}
void HandleRecvSoulcoreExchangeRes(Shared<SoulcoreExchangeRes> reply) {
  Store()->HandleRoleSoulCoreExchange(reply->linkInfos);
  Store()->ChangeSoulCoreInfo(nullptr, nullptr);
}

void HandleRecvSoulcoreLvupRes(Shared<SoulcoreInfoRes> reply) { Store()->HandleRoleSoulCoreUpgrade(reply->info); }
void HandleRecvSoulcoreFuseRes(Shared<SoulcoreInfoRes> reply) { Store()->HandleRoleSoulCoreFuse(reply->info); }
void HandleRecvSoulcoreStepupRes(Shared<SoulcoreInfoRes> reply) { Store()->HandleRoleSoulCoreAdvanced(reply->info); }
void HandleRecvSoulcoreUpgradeRes(Shared<SoulcoreInfoRes> reply) {
  Store()->HandleRoleSoulCoreBreach(reply->info);
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::SoulCoreStarUp, 1, reply->info->StarLv, 0);
}
void HandleRecvSoulcoreUpgradeListRes(Shared<SoulcoreUpgradeListRes> reply) {
  Store()->HandleRoleSoulCoreBreachList(reply->infolist, reply->materials);
}
void HandleRecvSoulcoreBreakdownRes(Shared<SoulcoreBreakdownRes> reply) {
  Store()->HandleRoleSoulCoreFenJie(reply->paybacks);
}

// A refused request changes nothing; the next reply belongs to the next one.
template <auto list>
void Drop(const CNetRecvMsg&) {
  (SoulCoresAsked::Open().*list).Take();
}

}  // namespace

std::span<const Handler> SoulCoreHandlers() {
  static constexpr Handler handlers[] = {
      {CT_SoulcoreSystem, ResGetSoulcore, Into<&NetDataMgr::HandleSoulCoreBagRefresh>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreGacha, Into<HandleRecvSoulcoreGachaRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreEquip, By<HandleRecvSoulcoreEquipRes>, Drop<&SoulCoresAsked::placed>},
      {CT_SoulcoreSystem, ResSoulcoreUnequip, Into<&NetDataMgr::HandleRoleSoulCoreUnequip>,
       Drop<&SoulCoresAsked::taken>},
      {CT_SoulcoreSystem, ResSoulcoreExchange, Into<HandleRecvSoulcoreExchangeRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreLvUp, Into<HandleRecvSoulcoreLvupRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreFuse, Into<HandleRecvSoulcoreFuseRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreUpgrade, Into<HandleRecvSoulcoreUpgradeRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreUpgradeList, Into<HandleRecvSoulcoreUpgradeListRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreStepup, Into<HandleRecvSoulcoreStepupRes>, Silent},
      {CT_SoulcoreSystem, ResSoulcoreProtect, Told<Nothing>, Silent},  // it is protected since it was asked for
      {CT_SoulcoreSystem, ResSoulcoreBreakdown, Into<HandleRecvSoulcoreBreakdownRes>, Drop<&SoulCoresAsked::resolved>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
