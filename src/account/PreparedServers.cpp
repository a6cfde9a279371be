/*
 * Answers questions about the one server list kept in serverRes: by position, id or name, or as a
 * whole. Lookups of a server go through GetPrepareServerDatas, which is empty while there is no
 * answer, so they then end in null.
 */
#include "account/PreparedServers.h"

#include "cs/cs_prepare.pb.h"
#include "net/store/Parts.h"

using Server = Shared<Proto::CS::ServerData>;

Shared<Proto::CS::GetServerRes> PreparedServers::serverRes;

// Searches in the order of the list, so of two servers with the same name the earlier one is
// returned.
static Server First(const std::function<bool(const Proto::CS::ServerData&)>& fits) {
  for (auto& server : PreparedServers::GetPrepareServerDatas())
    if (fits(*server)) return server;
  return nullptr;
}

std::vector<Server> PreparedServers::GetPrepareServerDatas() {
  if (!serverRes) return {};
  return PartsOf(serverRes, serverRes->mutable_server_datas());
}

Server PreparedServers::GetPrepareServerDataByIndex(int32 position) {
  auto servers = GetPrepareServerDatas();
  // With three servers, 0 to 2 give a server, while -1 and 3 give null.
  return position >= 0 && position < std::ssize(servers) ? servers[static_cast<size_t>(position)] : nullptr;
}
// The answer names it by its position.
Server PreparedServers::GetCurrentPrepareServerData() {
  return serverRes ? GetPrepareServerDataByIndex(serverRes->cur_server_id()) : nullptr;
}
Server PreparedServers::GetPrepareServerDataByID(int32 id) {
  return First([=](auto& server) { return server.id() == id; });
}
Server PreparedServers::GetPrepareServerDataByName(const std::string& name) {
  return First([&](auto& server) { return server.name() == name; });
}

std::vector<Shared<Proto::Com::ServerRoleInfo>> PreparedServers::GetPrepareServerRoleInfos() {
  if (!serverRes) return {};
  return PartsOf(serverRes, serverRes->mutable_server_role_infos());
}
