/*
 * Records that list their members for a FieldList, each under the name it has in the request.
 * Those with a constructor take device and build from the running client when they are made, after
 * which the caller adds what belongs to the single request; the others start with plain defaults.
 * A new member has to be added to Fields as well, or it never gets into the request. The quoted
 * names are independent of the members' names, so renaming a member alone leaves the request as it
 * was.
 */
#pragma once
#include <optional>
#include <string>

#include "lang/FieldList.h"

// What the client sends on the way from an account to a role. New records already hold what they say of device and
// build.

struct ReqSeverList {
  // verison_name holds the version without its last part. Mending the spelling in the quoted text
  // would change the name of the field that is sent.
  std::string plf, game_name, channel_name, verison_name;  // spelled so in the request
  bool needMaintainServer = true;
  // The constructor leaves acc empty; the other two it fills.
  std::string acc, hotUpdateVersion, deviceid;

  ReqSeverList();
  void Fields(FieldList& f) {
    f("plf", plf)("game_name", game_name)("channel_name", channel_name)("verison_name", verison_name);
    f("needMaintainServer", needMaintainServer)("acc", acc)("hotUpdateVersion", hotUpdateVersion)("deviceid", deviceid);
  }
};

// One body serves both uses, so it can't tell them apart by itself: the request it goes with has
// to.
struct ReqServerId {  // to enter a server, or to leave its queue
  int32 serverid = 0;
  void Fields(FieldList& f) { f("serverid", serverid); }
};

struct ReqSwitchLanguage {
  std::string lang;
  void Fields(FieldList& f) { f("lang", lang); }
};

struct ReqAccountLogin {
  // These five depend on the way of logging in and stay empty until the caller sets them.
  std::string type, account, accountName, thirdAcc, password;
  // Filled by the constructor, except for phone, which is the caller's as well.
  std::string accountType, version, plf, gameName, deviceid, phone, hotUpdateVersion, ch, partnerid, device, os, lang;

  ReqAccountLogin();
  void Fields(FieldList& f) {
    f("type", type)("account", account)("accountName", accountName)("thirdAcc", thirdAcc)("password", password);
    f("accountType", accountType)("version", version)("plf", plf)("gameName", gameName)("deviceid", deviceid);
    f("phone", phone)("hotUpdateVersion", hotUpdateVersion)("ch", ch)("partnerid", partnerid)("device", device);
    f("os", os)("lang", lang);
  }
};

struct ReqAccountRegist {
  // The caller's part; the constructor doesn't touch these three, nor isYouke.
  std::string accountName, account, password;
  std::string accountType, plf, version, gameName, deviceid;
  int32 isYouke = 0;  // a guest
  std::string partnerid, device, os;

  ReqAccountRegist();
  void Fields(FieldList& f) {
    f("accountName", accountName)("account", account)("password", password)("accountType", accountType)("plf", plf);
    f("version", version)("gameName", gameName)("deviceid", deviceid)("isYouke", isYouke)("partnerid", partnerid);
    f("device", device)("os", os);
  }
};

struct ReqChangePassword {
  std::string pwd;
  // As wide as the UserID of a role; a 32-bit value would cut off larger ids.
  uint64 role = 0;  // which plays on; others of the account have to log in again
  void Fields(FieldList& f) { f("pwd", pwd)("role", role); }
};

struct ReqChangeName {
  std::string accountName;
  void Fields(FieldList& f) { f("accountName", accountName); }
};

struct ReqBindAppleGC {
  std::string playerId;
  void Fields(FieldList& f) { f("playerId", playerId); }
};

struct ReqRoleCharid {
  std::string charid, partnerid, lang, deviceid;
  bool isBack = false;

  // Explicit, so that a plain string doesn't turn into a request unnoticed. isBack stays false
  // unless the caller sets it.
  explicit ReqRoleCharid(const std::string& roleId);
  void Fields(FieldList& f) {
    f("charid", charid)("partnerid", partnerid)("lang", lang)("deviceid", deviceid)("isBack", isBack);
  }
};

struct ReqRoleDataGet {  // archives
  // No constructor fills this one, unlike in the larger requests: the caller has to.
  std::string deviceid;
  void Fields(FieldList& f) { f("deviceid", deviceid); }
};

struct ReqRoleCreat {
  // The name and jobid are the player's choice and are set after construction.
  std::string name;
  int32 jobid = 0;
  std::string deviceid, cliversion, thirdPltAccount, thirdAccountType, ch;
  // Taken from the server chosen when the record is built; 0 if there was none.
  int32 sid = 0;  // server
  std::string partnerid, device, os;
  ReqRoleCreat();

  void Fields(FieldList& f) {
    f("name", name)("jobid", jobid)("deviceid", deviceid)("cliversion", cliversion)("thirdPltAccount", thirdPltAccount);
    f("thirdAccountType", thirdAccountType)("ch", ch)("sid", sid)("partnerid", partnerid)("device", device)("os", os);
  }
};

struct GetPreAccountListReq {
  void Fields(FieldList&) {}
};
struct RandomNameReq {
  std::string lang;
  int32 result = 0;  // it is sent like a reply
  // Optional, so that an absent text differs from an empty one. Both start absent.
  std::optional<std::string> errMsg{}, attach{};
  void Fields(FieldList& f) { f("lang", lang)("result", result)("errMsg", errMsg)("attach", attach); }
};

struct ReqRoleSave {  // archives by their kind
  // Neither member is derived from the other here; whoever fills one has to keep the other in
  // step.
  std::string dataKeys;
  Map<std::string, std::string> dataDict;
  void Fields(FieldList& f) { f("dataKeys", dataKeys)("dataDict", dataDict); }
};

struct ReqSync {
  std::string deviceid, partnerid, device, os, accountType, hotUpdateVersion, pv, cv, ch, version;
  // Not known to the constructor: set them before sending.
  std::string acc, token, serverid;

  ReqSync();
  void Fields(FieldList& f) {
    f("deviceid", deviceid)("partnerid", partnerid)("device", device)("os", os)("accountType", accountType);
    f("hotUpdateVersion", hotUpdateVersion)("pv", pv)("cv", cv)("ch", ch)("version", version);
    f("acc", acc)("token", token)("serverid", serverid);
  }
};
