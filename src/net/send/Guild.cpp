#include "net/send/Guild.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_guild.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {
struct ReqGuildRoleInfo {
  uint64 UID = 0;
  void Fields(FieldList& f) { f("UID", UID); }
};
}  // namespace

void CClientSendMessage::SendGuildRoleInfoReq(uint64 role) {
  Ask(CT_Guild, CC_GuildRoleInfoReq, ReqGuildRoleInfo{role});
}
