#include "net/NetDataMgr.h"

void NetDataMgr::HandleGuildSeasonInfoRes(Shared<Proto::CS::GuildSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGuildRankInfoRes(Shared<Proto::CS::GuildRankListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGuildMemberListRes(Shared<RecGuildMemberList> reply) { NOT_BUILT; }
void NetDataMgr::HandleGuildGraceInfoRes(Shared<Proto::CS::GuildGraceInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGuildGraceClaimRes(Shared<Proto::CS::GuildGraceClaimRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGetOtherRoleInfoRes(Shared<Proto::CS::OtherRoleInfoRes> reply) { NOT_BUILT; }
Shared<Proto::CS::OtherRoleInfoRes> NetDataMgr::GetOtherRoleInfo(uint64 uid) { NOT_BUILT; }
bool NetDataMgr::GetPlayerInfoFinish() { NOT_BUILT; }
Shared<Proto::CS::OtherRoleInfoRes> NetDataMgr::CreateRoleInfoRes(int32 roleId, int32 jobId, int32 level,
                                                                  const std::string& name) {
  NOT_BUILT;
}
