#pragma once
#include <vector>

#include "ui/Screen.h"

class ActivityQuestInfoItem;
class VersionActivityQuestScreenControl;

enum class UIMsg : int32;

// Quests of the version's event, those of each day and the others.
class VersionActivityQuestScreen final : public Screen<VersionActivityQuestScreenControl> {
 public:
  void OnLoadSuccess() override;
  void Update() override;

  int32 Tab() const { return currentTab; }
  static inline int32 opensOn = 0;  // tab, the next time only

 private:
  using Msg = const Message<UIMsg>&;
  void UpdateQuestPanel(int32 tab);
  void OnClaimed(Msg message);
  int32 currentTab = 0;
  std::vector<Handle<ActivityQuestInfoItem>> questItemList;
};
