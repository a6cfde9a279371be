#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_guild.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/records/GuildRoles.h"

using namespace Proto::CS;

namespace CHandleRecveMsg {
namespace {

// Who is in no guild comes with a hole in the text.
void HandleGuildRoleInfoRes(const CNetRecvMsg& msg) {
  constexpr std::string_view kHole = "\"RoleGuildInfo\":}";
  std::string text = msg.Msg_Body1;
  for (size_t at; (at = text.find(kHole)) != std::string::npos;) text.insert(at + kHole.size() - 1, "{}");
  if (auto profile = FromJson<ResGuildRoleInfo>(text)) Tell<UIMsg::Guild_OtherRoleInfo>(profile);
}

}  // namespace

std::span<const Handler> GuildHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Guild, CC_GuildRoleInfoRes, By<HandleGuildRoleInfoRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
