#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Pointers.h"

// Servers as a game server lists them before the login. Nobody asks for that list at present: who does keeps the answer
// here. Whatever it lacks is null.
namespace PreparedServers {

extern Shared<Proto::CS::GetServerRes> serverRes;

inline bool IsServerListGot() { return static_cast<bool>(serverRes); }
std::vector<Shared<Proto::CS::ServerData>> GetPrepareServerDatas();
Shared<Proto::CS::ServerData> GetPrepareServerDataByIndex(int32 position);
Shared<Proto::CS::ServerData> GetCurrentPrepareServerData();
Shared<Proto::CS::ServerData> GetPrepareServerDataByID(int32 id);
Shared<Proto::CS::ServerData> GetPrepareServerDataByName(const std::string& name);
std::vector<Shared<Proto::Com::ServerRoleInfo>> GetPrepareServerRoleInfos();  // the account's roles there

}  // namespace PreparedServers
