#pragma once
#include <string>
#include <vector>

#include "account/ServerInfo.h"
#include "net/records/WebRecBase.h"

// What the servers answer on the way from an account to a role.

struct AccountCharacterInfo {
  std::string Name;
  uint64 UserID = 0;  // the role
  std::string Password;
  int32 ServerID = 0;
  int32 RegServerID = 0;  // where it was made
  int32 CharacterLevel = 0;
  std::string LoginTime;
  int32 Job = 0;
  int32 SkillType = 0;
  int32 TopLevel = 0;

  void Fields(FieldList& f) {
    f("Name", Name)("UserID", UserID)("Password", Password)("ServerID", ServerID)("RegServerID", RegServerID);
    f("CharacterLevel", CharacterLevel)("LoginTime", LoginTime)("Job", Job)("SkillType", SkillType);
    f("TopLevel", TopLevel);
  }
};

struct RecRegAccount : WebRecBase {
  std::string AccountName, Account, AccountType, Password;

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("AccountName", AccountName)("Account", Account)("AccountType", AccountType)("Password", Password);
  }
};

struct RecAccountRoleList : WebRecBase {
  std::vector<AccountCharacterInfo> CharacterInfoLst;  // on all servers
  std::string AccountId;
  int32 autoGen = 0;  // 1 for a guest
  std::string SessionKey;
  Map<std::string, std::string> StorableDic, StorableDic2;  // saved archives by their kind
  int32 authority = 0;                                      // 1 enters any server, whatever its state
  std::string appleGameCenterPlayerId;
  bool firstRegistration = false;

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("CharacterInfoLst", CharacterInfoLst)("AccountId", AccountId)("autoGen", autoGen)("SessionKey", SessionKey);
    f("StorableDic", StorableDic)("StorableDic2", StorableDic2)("authority", authority);
    f("appleGameCenterPlayerId", appleGameCenterPlayerId)("firstRegistration", firstRegistration);
  }
};

struct RecServerList : WebRecBase {
  std::vector<ServerInfo> serverList;

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("serverList", serverList);
  }
};

struct RecEnterServer {
  bool approveLogin = false;  // otherwise the player queues
  std::string logintoken;     // for the logic server
  int32 queueLength = 0;
  int32 readyTime = 0;  // expected seconds of waiting

  void Fields(FieldList& f) {
    f("approveLogin", approveLogin)("logintoken", logintoken)("queueLength", queueLength)("readyTime", readyTime);
  }
};

struct RecGetRoleList : WebRecBase {
  std::vector<AccountCharacterInfo> CharacterInfoLst;

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("CharacterInfoLst", CharacterInfoLst);
  }
};

struct CsvMd5Res : WebRecBase {
  bool couldLogin = false;               // with the client's versions
  Map<std::string, std::string> csvMd5;  // of the server's tables

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("couldLogin", couldLogin)("csvMd5", csvMd5);
  }
};

// Accounts that were made before the game opened.
struct PreAccountinfo {
  std::string Id, InfoName;
  void Fields(FieldList& f) { f("Id", Id)("InfoName", InfoName); }
};
struct GetPreAccountListRes {
  std::vector<PreAccountinfo> PreAccountList;
  void Fields(FieldList& f) { f("PreAccountList", PreAccountList); }
};

struct RandomNameRes : WebRecBase {
  std::vector<std::string> NameList;

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("NameList", NameList);
  }
};

struct RecUserLogin : WebRecBase {
  Map<std::string, std::string> StorableDic;  // the role's archives

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("StorableDic", StorableDic);
  }
};

struct RecRoleCreat : WebRecBase {
  std::string uid, name, key, CurServerID;  // uid: the new role

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("uid", uid)("name", name)("key", key)("CurServerID", CurServerID);
  }
};
