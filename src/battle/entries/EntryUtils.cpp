/*
 * Counts the open skill positions of each link but 0 as empty or filled, and leaves a link at its
 * first closed position.
 */
#include "battle/entries/EntryUtils.h"

#include "data/DataManager.h"

namespace EntryUtils {

SkillSlots GetEmptySkillLEaf(const Map<int32, Map<int32, int32>>& skillLinks) {
  SkillSlots slots;
  for (auto& [link, positions] : skillLinks) {
    if (link == 0) continue;
    for (auto& [position, leaf] : positions) {
      if (!DataManager::Instance()->GetSkillPosState(position, link)) break;
      (leaf == 0 ? slots.empty : slots.filled)++;
    }
  }
  return slots;
}

}  // namespace EntryUtils
