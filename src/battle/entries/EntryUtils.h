#pragma once
#include "lang/Lang.h"

class EntityBase;

namespace EntryUtils {

struct SkillSlots {
  int32 empty = 0, filled = 0;
};
// Of the links' open positions: link -> position -> skill leaf. Link 0 doesn't count.
SkillSlots GetEmptySkillLEaf(const Map<int32, Map<int32, int32>>& skillLinks);

void ShowRevival(const Handle<EntityBase>& entity);  // an affix has got him up again

}  // namespace EntryUtils
