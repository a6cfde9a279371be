#pragma once
#include "lang/Types.h"

struct PvpQuestCount {
  int32 HattackBreakCount = 0;
};

// Deeds in fights that quests count; reported with the result of a level.
class QuestNetInfo {
 public:
  static inline int32 breakUse = 0;
  static inline PvpQuestCount pvPCount;
};
