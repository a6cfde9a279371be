#pragma once
#include "lang/Lang.h"

namespace EntryUtils {

struct SkillSlots {
  int32 empty = 0, filled = 0;
};
// Of the links' open positions: link -> position -> skill leaf. Link 0 doesn't count.
SkillSlots GetEmptySkillLEaf(const Map<int32, Map<int32, int32>>& skillLinks);

}  // namespace EntryUtils
