#include "net/NetDataMgr.h"

#include "cs/cs_activity.pb.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/PartyDailyRewardPushPop.h"
#include "ui/GameUIRoots.h"

void NetDataMgr::HandleGuildSeasonInfoRes(Shared<Proto::CS::GuildSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGuildRankInfoRes(Shared<Proto::CS::GuildRankListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGuildMemberListRes(Shared<RecGuildMemberList> reply) { NOT_BUILT; }
void NetDataMgr::HandleGuildGraceInfoRes(Shared<Proto::CS::GuildGraceInfoRes> reply) {
  guildGraceInfo = reply;
  PartyDailyRewardPushPop::SetStartEndTimeWithString(reply->time_start(), reply->time_end());
  auto city = GameUIRoots::Get<MainCityScreen>();
  auto shown = city && city->CurrentPushPop ? city->CurrentPushPop.As<PartyDailyRewardPushPop>() : nullptr;
  if (shown) shown->RefleshDisplay();
}
void NetDataMgr::HandleGuildGraceClaimRes(Shared<Proto::CS::GuildGraceClaimRes> reply) {
  if (guildGraceInfo) guildGraceInfo->set_claimed(true);
  Map<int32, int32> items;
  for (auto& item : reply->items()) items[item.id()] += item.count();
  GetRewardShow(items);
}
void NetDataMgr::HandleGetOtherRoleInfoRes(Shared<Proto::CS::OtherRoleInfoRes> reply) { NOT_BUILT; }
Shared<Proto::CS::OtherRoleInfoRes> NetDataMgr::GetOtherRoleInfo(uint64 uid) { NOT_BUILT; }
bool NetDataMgr::GetPlayerInfoFinish() { NOT_BUILT; }
Shared<Proto::CS::OtherRoleInfoRes> NetDataMgr::CreateRoleInfoRes(int32 roleId, int32 jobId, int32 level,
                                                                  const std::string& name) {
  NOT_BUILT;
}
