#pragma once
#include <string>
#include <vector>

#include "account/ServerInfo.h"
#include "core/Singletons.h"

// The account as this device remembers it, and the servers that it can enter.
class AccountSystem {
 public:
  static Ptr<AccountSystem> Instance() { return Singleton<AccountSystem>::Instance(); }

  std::vector<Shared<ServerInfo>> ServerList;  // the server's last comes first
  Shared<ServerInfo> GetServerById(int32 id) const;
  Shared<ServerInfo> ChoseServer() const;  // the first of the list before any has been chosen
  void SetChoseServer(Shared<ServerInfo> server);  // one of the list; the logic server's address follows

  // ---- Of the record on this device
  uint32 uin() { NOT_BUILT; }  // number of the account; 0: none is registered
  std::string uname() { NOT_BUILT; }
  uint64 role_id() { NOT_BUILT; }
  std::string thirdPlatformAccount() { NOT_BUILT; }
  std::string deviceid_withtimeid() { NOT_BUILT; }
  void Set_deviceid_withtimeid(const std::string& id) { NOT_BUILT; }

 private:
  Shared<ServerInfo> choseServer_;
};
