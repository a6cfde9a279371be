#pragma once
#include <set>
#include <vector>

#include "lang/Lang.h"

class GuideTips;

// Reminders of what the player could do.
class QuestGuideInfo {
 public:
  using Tips = std::vector<Shared<GuideTips>>;
  QuestGuideInfo() { Init(); }
  void Init();  // what holds now, without those that the player has dismissed
  const Tips& GuideTipsList() const { return guideTipList_; }
  void RemoveGuideTips(Shared<GuideTips> tips, bool mark);  // marked ones don't come again
  void RemoveGuideTipsByType(int32 remindId);
  void AddMarkTips(int32 remindId) { markTipsSet_.insert(remindId); }

 private:
  Tips guideTipList_;
  std::set<int32> markTipsSet_;
};
