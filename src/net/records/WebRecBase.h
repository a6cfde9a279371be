#pragma once
#include <string>

#include "lang/FieldList.h"

// Base of every JSON reply, from game servers and web services alike.
struct WebRecBase {
  int32 result = 0;    // 0 is success
  std::string errMsg;  // for the log
  Map<int32, int32> attach;

  void Fields(FieldList& f) { f("result", result)("errMsg", errMsg)("attach", attach); }
};
