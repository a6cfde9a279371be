#pragma once
#include <string>

#include "lang/Action.h"
#include "lang/FieldList.h"

// Questions to the services of version and god challenge. Each is asked once at a time: again before its answer is
// there, nothing happens. Callbacks get the answer's text, or why there is none.
namespace VerifyVersion {

struct Client {
  int32 clientVersion = 0;
  std::string env, channel, platform, version;
};

// May this version play?
void VerifyValid(int32 clientVersion, Action<std::string> onSuccess, Action<std::string> onFail);

// Of the god challenge: whether this role may play it, what is switched on, and its time.
void NetPlayPreverify(const Client& client, uint32 uin, uint64 roleId, const std::string& roleName,
                      Action<std::string> onSuccess, Action<std::string> onFail);
void FetchCOGControl(const Client& client, Action<std::string> onSuccess, Action<std::string> onFail);
void NetPlayTimeFreshRequest(int32 clientVersion, const std::string& env, Action<std::string> onSuccess,
                             Action<std::string> onFail);

struct TimeFreshRequestMsg {  // the last one's answer, as JSON
  int32 serverTime = 0;       // seconds of its day
  int32 refreshDay = 0;
  void Fields(FieldList& f) { f("serverTime", serverTime)("refreshDay", refreshDay); }
};

}  // namespace VerifyVersion
