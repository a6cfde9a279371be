#pragma once
#include <string>

#include "lang/Action.h"
#include "lang/FieldList.h"

namespace VerifyVersion {

// What the god challenge's service says of its time: the JSON text of a TimeFreshRequestMsg. Asked again before the
// answer is there, nothing happens.
void NetPlayTimeFreshRequest(int32 clientVersion, const std::string& env, Action<std::string> onSuccess,
                             Action<std::string> onFail);

struct TimeFreshRequestMsg {
  int32 serverTime = 0;  // seconds of its day
  int32 refreshDay = 0;
  void Fields(FieldList& f) { f("serverTime", serverTime)("refreshDay", refreshDay); }
};

}  // namespace VerifyVersion
