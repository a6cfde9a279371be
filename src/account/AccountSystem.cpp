/*
 * Keeps the account's record on this device and the choice among the servers. The record is loaded
 * on first use through accountData(), and the setters compare, change and save in that order, so
 * an unchanged value costs no write. Counters are stored with the day they belong to and return to
 * 0 when a later day is set. The choice of a server also sets the address in AppGlobal that the
 * logic connection uses.
 */
#include "account/AccountSystem.h"

#include "account/saves/DBDataMrg.h"
#include "app/AppGlobal.h"
#include "core/common/Parsing.h"
#include "core/ex/RecordParts.h"
#include "db/db_game.pb.h"
#include "lang/Text.h"

// Gives null when no server has this id.
Shared<ServerInfo> AccountSystem::GetServerById(int32 id) const {
  auto found = std::ranges::find_if(ServerList, [id](auto& server) { return server->id == id; });
  return found == ServerList.end() ? nullptr : *found;
}

// The fallback isn't stored, so it follows the list when that changes. With no choice and an empty
// list the result is null.
Shared<ServerInfo> AccountSystem::ChoseServer() const {
  return choseServer_ || ServerList.empty() ? choseServer_ : ServerList[0];
}

void AccountSystem::SetChoseServer(Shared<ServerInfo> server) {
  // A server outside the list is ignored and the earlier choice stays.
  if (!Has(ServerList, server)) return;
  choseServer_ = server;
  auto address = Split(server->loaction, ':');
  // "host:9000" gives the address "host" and the port 9000. With another number of parts the
  // server is chosen but the address stays as it was.
  if (address.size() != 2) return;
  AppGlobal::curServerIP = address[0];
  AppGlobal::curServerPort = CommonUtil::Parse<int32>(std::string(address[1]));
}

// ---- Record on this device

const Proto::DB::AccountInfo& AccountSystem::accountData() {
  // The reference handed out belongs to the current record, so nobody should hold it across
  // SetAccountData, which replaces that record.
  if (accountData_) return *accountData_;
  Guard("the account's record", [&] { accountData_ = DBDataMrg::Get<Proto::DB::AccountInfo>(); });
  if (!accountData_) {
    accountData_ = MakeShared<Proto::DB::AccountInfo>();
    accountData_->set_uname("0");  // nobody
  }
  return *accountData_;
}

// Needs a loaded record; the callers have read it through accountData() or have just assigned it.
void AccountSystem::Save() { DBDataMrg::Save(0, *accountData_); }

void AccountSystem::SetAccountData(const Proto::DB::AccountInfo& account) {
  // A copy, so later setters don't change the caller's object.
  accountData_ = MakeShared<Proto::DB::AccountInfo>(account);
  Save();
}

void AccountSystem::SetRoleId(uint64 id) {
  if (accountData().role_id() == id) return;
  accountData_->set_role_id(id);
  Save();
}

void AccountSystem::SetUname(const std::string& name) {
  if (accountData().uname() == name) return;
  accountData_->set_uname(name);
  Save();
}

void AccountSystem::SetDeviceIdWithTimeId(const std::string& id) {
  if (accountData().deviceid_withtimeid() == id) return;
  accountData_->set_deviceid_withtimeid(id);
  Save();
}

void AccountSystem::SetHistoricalKeyStorage(const std::string& bindings) {
  if (accountData().historical_key_storage() == bindings) return;
  accountData_->set_historical_key_storage(bindings);
  Save();
}

void AccountSystem::CountCogEntry() {
  const int32 entries = accountData().cog_use_times();
  accountData_->set_cog_use_times(entries + 1);
  Save();
}
void AccountSystem::RaiseLastCogRefreshTime(int32 day) {
  // Days only move forward. With 10 stored, another 10 keeps the count, and 11 stores the day and
  // starts again from 0.
  if (day <= accountData().last_cog_refresh_time()) return;
  accountData_->set_last_cog_refresh_time(day);
  accountData_->set_cog_use_times(0);
  Save();
}

// A ranking without an entry gives 0, just like one that wasn't entered.
int32 AccountSystem::GetUsedTimes(int16 rankType, int16 rankIndex) {
  for (auto& rank : accountData().rank_infos())
    if (ExRankId::RankType(rank) == rankType && ExRankId::RankIndex(rank) == rankIndex) return rank.used_times();
  return 0;
}
// True means that an entry exists, even if its number was already right and nothing was saved.
// After false the caller can add one with AddRankInfo.
bool AccountSystem::SetUsedTimes(int32 rankId, int32 times) {
  // Called for its effect: the record must be loaded before it is changed through the pointer.
  accountData();
  for (auto& rank : *accountData_->mutable_rank_infos()) {
    if (rank.rank_id() != rankId) continue;
    if (rank.used_times() == times) return true;
    rank.set_used_times(times);
    Save();
    return true;
  }
  return false;
}
// Appends without looking for the same id. Lookups stop at the first match, so a second entry
// would stay unread.
void AccountSystem::AddRankInfo(int32 rankId, int32 times, int32 day) {
  accountData();
  auto* rank = accountData_->add_rank_infos();
  rank->set_rank_id(rankId);
  rank->set_used_times(times);
  rank->set_last_refresh_time(day);
  Save();
}
// The count is cleared along with a later day; an equal or earlier day, or an unknown id, changes
// nothing.
void AccountSystem::SetLastRefreshTime(int32 rankId, int32 day) {
  accountData();
  for (auto& rank : *accountData_->mutable_rank_infos()) {
    if (rank.rank_id() != rankId) continue;
    if (rank.last_refresh_time() >= day) return;
    rank.set_last_refresh_time(day);
    rank.set_used_times(0);
    return Save();
  }
}
