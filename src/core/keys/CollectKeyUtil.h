#pragma once
#include <string>

#include "lang/Types.h"

enum class QEV_COLLECT_OPC : int32;

namespace CollectKeyUtil {
// Under which an analytics post waits until it is sent.
inline std::string CachedKey(QEV_COLLECT_OPC code, int64 ticks) {
  return std::to_string(ticks) + std::to_string(static_cast<int32>(code));
}
}  // namespace CollectKeyUtil
