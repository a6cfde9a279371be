#pragma once
#include "lang/Abandon.h"
#include "lang/Types.h"

// Reminders of what the player could do.
class QuestGuideInfo {
 public:
  void RemoveGuideTipsByType(int32 remindId) { NOT_SHOWN; }
};
