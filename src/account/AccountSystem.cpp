#include "account/AccountSystem.h"

#include "app/AppGlobal.h"
#include "core/common/Parsing.h"
#include "lang/Text.h"

Shared<ServerInfo> AccountSystem::GetServerById(int32 id) const {
  auto found = std::ranges::find_if(ServerList, [id](auto& server) { return server->id == id; });
  return found == ServerList.end() ? nullptr : *found;
}

Shared<ServerInfo> AccountSystem::ChoseServer() const {
  return choseServer_ || ServerList.empty() ? choseServer_ : ServerList[0];
}

void AccountSystem::SetChoseServer(Shared<ServerInfo> server) {
  if (std::ranges::find(ServerList, server) == ServerList.end()) return;
  choseServer_ = server;
  auto address = Split(server->loaction, ':');
  if (address.size() != 2) return;
  AppGlobal::curServerIP = address[0];
  AppGlobal::curServerPort = CommonUtil::Parse<int32>(std::string(address[1]));
}
