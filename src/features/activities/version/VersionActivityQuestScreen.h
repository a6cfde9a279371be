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

 private:
  using Msg = const Message<UIMsg>&;
  void UpdateQuestPanel(int32 tab);
  void OnClaimed(Msg message);
  int32 currentTab = 0;
  std::vector<Handle<ActivityQuestInfoItem>> questItemList;
};
