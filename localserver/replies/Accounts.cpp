#include <random>

#include "com/com_role.pb.h"
#include "core/encoding/Digest.h"
#include "cs/cs_announcement.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "localserver/Reply.h"
#include "localserver/replies/Quests.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Notices.h"
#include "net/records/Login.h"
#include "net/records/ServerTimeRes.h"

using namespace Proto::CS;

namespace local {

namespace {

struct Registration {
  std::string accountName, accountType, password;
  void Fields(FieldList& f) { f("accountName", accountName)("accountType", accountType)("password", password); }
};

struct Login {
  std::string account, accountName, thirdAcc;  // one of them
  std::string password, deviceid, lang;
  void Fields(FieldList& f) {
    f("account", account)("accountName", accountName)("thirdAcc", thirdAcc)("password", password)("lang", lang);
    f("deviceid", deviceid);
  }
};

struct Language {
  std::string lang;
  void Fields(FieldList& f) { f("lang", lang); }
};

struct NewPassword {
  std::string pwd;
  uint64 role = 0;  // that he plays
  void Fields(FieldList& f) { f("pwd", pwd)("role", role); }
};

struct NewName {
  std::string accountName;
  void Fields(FieldList& f) { f("accountName", accountName); }
};

// Refusals, by the numbers for which the client has words.
constexpr int32 kWrongPassword = -173004, kNoSuchAccount = -173005, kTooEarly = -173007, kTooManyAreNew = -173008,
                kNameIsTaken = 502701;

struct Sync {
  std::string acc, token;
  void Fields(FieldList& f) { f("acc", acc)("token", token); }
};

std::vector<AccountCharacterInfo> RolesOf(Session& session) {
  std::vector<AccountCharacterInfo> list;
  for (local::Role* role : session.house.roles.Of(session.account)) {
    AccountCharacterInfo& entry = list.emplace_back();
    entry.Name = role->info->name();
    entry.UserID = role->info->id();
    entry.ServerID = entry.RegServerID = kServer;
    entry.CharacterLevel = role->info->level();
    entry.LoginTime = role->social.lastSeen;
    entry.Job = role->info->role_job();
    entry.SkillType = role->info->skill_type();
    entry.TopLevel = role->info->top_level();
  }
  return list;
}

// All accounts stand in one file, and each change writes it anew.
bool IsTooLong(const std::string& name) { return name.size() > 100; }

// False when there have been too many new ones lately.
bool Add(Accounts& accounts, const std::string& id, const std::string& password) {
  if (accounts.newOnes.IsUsedUp()) return false;
  accounts.newOnes.Use();
  accounts.Add(id, password);
  return true;
}

// 0 if it is his. Whoever guesses waits.
int32 Check(Session& session, const std::string& id, const std::string& password, const std::string& device) {
  auto& accounts = session.house.accounts;
  auto& guesses = accounts.Guesses(id, device);
  if (session.guesses.IsUsedUp() || guesses.IsUsedUp()) return kTooEarly;
  if (accounts.Fits(id, password)) return 0;
  session.guesses.Use();
  guesses.Use();
  return kWrongPassword;
}

// A guest, who names no account, gets a number as its name, and a password that only the device knows.
int32 Register(Session& session, const Registration& request, RecRegAccount& reply) {
  auto& accounts = session.house.accounts;
  if (IsTooLong(request.accountName)) return kNameIsTaken;
  reply.Account = request.accountName;
  reply.Password = request.password;
  std::random_device random;
  while (reply.Account.empty() || (request.accountName.empty() && !accounts.IdOf(reply.Account).empty()))
    reply.Account = std::to_string(random() % 900000000 + 100000000);
  if (request.accountName.empty() && request.password.empty()) reply.Password = std::to_string(random());
  // Who has had no answer asks again: the account has his password, and nobody plays there yet.
  const std::string owner = accounts.IdOf(reply.Account);
  const bool isHis = owner == reply.Account && !request.password.empty() && session.house.roles.Of(owner).empty() &&
                     Check(session, owner, request.password, "") == 0;
  if (!owner.empty() && !isHis) return kNameIsTaken;
  if (!isHis && !Add(accounts, reply.Account, reply.Password)) {
    reply.Account.clear();
    return kTooManyAreNew;
  }
  reply.AccountName = reply.Account;
  reply.AccountType = request.accountType;
  return 0;
}

int32 SwitchLanguage(Session& session, const Language& request) {
  session.isChinese = request.lang.starts_with("zh");
  return 0;
}

// What a client has kept from an earlier store is an account from then on: all who reach this address sit at this
// machine. A name that somebody types must be known, or a slip would lead to an account without roles.
int32 LogIn(Session& session, const Login& request, RecAccountRoleList& reply) {
  auto& accounts = session.house.accounts;
  std::string name;
  for (auto* given : {&request.account, &request.accountName, &request.thirdAcc})
    if (!given->empty()) name = *given;
  if (name.empty() || IsTooLong(name)) return EC_AuthUserInvalid;
  std::string id = accounts.IdOf(name);
  if (id.empty() && name == request.accountName) return kNoSuchAccount;
  if (id.empty() && !Add(accounts, id = name, request.password)) return kTooManyAreNew;
  if (const int32 refusal = Check(session, id, request.password, request.deviceid)) return refusal;
  accounts.Know(id, request.deviceid);
  session.account = id;
  session.hasAskedForNews = false;
  SwitchLanguage(session, {request.lang});
  reply.AccountId = session.account;
  reply.SessionKey = Md5Text(session.account);
  reply.CharacterInfoLst = RolesOf(session);
  reply.firstRegistration = reply.CharacterInfoLst.empty();
  return 0;
}

int32 LogOut(Session& session) {
  session.account.clear();
  return 0;
}

// Who knew the old one doesn't play on. The player who changes it may be in the game himself, or have left it: his game
// has kept its link then, and enters anew with the next hero.
int32 ChangePassword(Session& session, const NewPassword& request) {
  session.house.accounts.SetPassword(session.account, request.pwd);
  for (Session* other : session.house.sessions) {
    if (other == &session || other->account != session.account) continue;
    if (!other->roleId && other->door == Door::Logic)
      other->account.clear();
    else if (!other->roleId || other->roleId != request.role)
      other->EndLogin();
  }
  return 0;
}

int32 ChangeName(Session& session, const NewName& request) {
  auto& accounts = session.house.accounts;
  if (request.accountName.empty() || IsTooLong(request.accountName) || !accounts.IdOf(request.accountName).empty())
    return kNameIsTaken;
  accounts.Rename(session.account, request.accountName);
  return 0;
}

int32 ListRoles(Session& session, RecGetRoleList& reply) {
  reply.CharacterInfoLst = RolesOf(session);
  return 0;
}

int32 ListServers(Session& session, RecServerList& reply) {
  ::ServerInfo server;
  server.id = kServer;
  server.name = "Greyhall";
  server.status = "1";
  server.loaction = "127.0.0.1:" + std::to_string(session.house.logicPort);
  server.relayId = server.relayRegion = "local";
  server.relayServer = "127.0.0.1:" + std::to_string(session.house.relayPort);
  reply.serverList.push_back(server);
  return 0;
}

int32 EnterServer(Session& session, RecEnterServer& reply) {
  reply.approveLogin = true;
  reply.logintoken = session.house.accounts.TokenOf(session.account);
  return 0;
}

int32 Authenticate(Session& session, const Sync& request, CsvMd5Res& reply) {
  reply.couldLogin = !request.acc.empty() && request.token == session.house.accounts.TokenOf(request.acc);
  session.account = reply.couldLogin ? request.acc : "";
  for (const Session* other : session.house.sessions)  // what he reads he has told the gateway
    if (other != &session && reply.couldLogin && other->account == request.acc) session.isChinese = other->isChinese;
  session.house.roles.Save(std::exchange(session.roleId, 0));
  return 0;
}

int32 TellTime(Session&, ServerTimeRes& reply) {
  reply.ServerTime = std::to_string(UnixTime());
  reply.TimeZone = 8;
  return 0;
}

std::vector<Reply> ForBothDoors() {
  return {
      {CT_System, CS_SyncServerTimeReq, TellTime},
      {CT_System, CC_SwitchLanguageReq, SwitchLanguage},
  };
}

}  // namespace

std::vector<Replies> AccountReplies() {
  return {
      {Door::Gateway, Stage::Stranger, ForBothDoors()},
      {Door::Logic, Stage::Stranger, ForBothDoors()},
      {Door::Gateway,
       Stage::Stranger,
       {
           {CT_Account, CC_TickReq, kDone},
           {CT_Account, CC_AccountRegisterReq, Register},
           {CT_Account, CC_LoginAccountReq, LogIn},
           {CT_Account, CC_AccountLogoutReq, LogOut},
       }},
      {Door::Gateway,
       Stage::Account,
       {
           {CT_Account, CC_AccountChangePwdReq, ChangePassword},
           {CT_Account, CC_AccountChangeNameReq, ChangeName},
           {CT_Account, CC_ServerListReq, ListServers},
           {CT_Account, CC_SelectServerReq, EnterServer},
           {CT_Account, CC_CancelQueueReq, kDone},
           {CT_Account, CC_GetRoleListReq, ListRoles},
           {CT_Announcement, CC_GetAnnouncementInfoReq, TellNotices},
       }},
      {Door::Logic,
       Stage::Stranger,
       {
           {CT_System, CC_TickReq, kDone},
           {CT_System, CC_SyncPvReq, Authenticate},
       }},
  };
}

}  // namespace local
