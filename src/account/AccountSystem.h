#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "account/ServerInfo.h"
#include "core/Singletons.h"

// The account as this device remembers it, and the servers that it can enter.
class AccountSystem {
 public:
  static Ptr<AccountSystem> Instance() { return Singleton<AccountSystem>::Instance(); }

  std::vector<Shared<ServerInfo>> ServerList;  // the server's last comes first
  Shared<ServerInfo> GetServerById(int32 id) const;
  Shared<ServerInfo> ChoseServer() const;          // the first of the list before any has been chosen
  void SetChoseServer(Shared<ServerInfo> server);  // one of the list; the logic server's address follows

  // ---- Kept on this device; changes are saved at once
  const Proto::DB::AccountInfo& accountData();
  void SetAccountData(const Proto::DB::AccountInfo& account);
  void SetRoleId(uint64 id);                // of the role being played
  void CountCogEntry();                     // into the god challenge, today
  void RaiseLastCogRefreshTime(int32 day);  // on a new day the god challenge has not been entered yet
  void SetUname(const std::string& name);
  int32 GetUsedTimes(int16 rankType, int16 rankIndex);     // entries into that ranking's mode
  bool SetUsedTimes(int32 rankId, int32 times);            // false: they aren't counted for this one
  void AddRankInfo(int32 rankId, int32 times, int32 day);  // from now on they are
  void SetLastRefreshTime(int32 rankId, int32 day);        // on a new day there are none yet
  void SetDeviceIdWithTimeId(const std::string& id);
  void SetHistoricalKeyStorage(const std::string& bindings);  // of the keys

 private:
  void Save();

  Shared<ServerInfo> choseServer_;
  Shared<Proto::DB::AccountInfo> accountData_;
};
