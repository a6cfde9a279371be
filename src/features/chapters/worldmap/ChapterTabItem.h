#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"

// A chapter in the strip beside the world map: its levels as small nodes, and what happens in it.
class ChapterTabItem final : public Component {
 public:
  int32 ChapterId = 0;
  Handle<Label> lbChapterName;
  Handle<SceneObject> btnChapter;
  std::vector<Handle<Widget>> instanceList, instancePointList;  // a node for each level, and its mark
  std::vector<Handle<Widget>> instanceLineList;                 // between them
  Handle<Grid> eventGird;
  Handle<Sprite> spSelect;
  bool isAbyssGrave = false, isGoldChest = false, isChaos = false;
  Map<Proto::CS::RandomEventType, std::string> event_tips;  // not read yet

  void UpdateChapterItem();
  void UpdateChapterEvent();
  void UpdateChapterRewards();
  void ShowChapterTips();
  void OnClickChapterItem();

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void AddEvent(Proto::CS::RandomEventType type);
  void AddEventIcon(Proto::CS::RandomEventType type);
  void SetEventPriority(Handle<SceneObject> icon);
  void UpdateIdleIcon();
  void ResetTabItemPos();
  std::string IdleIcon() const;

  Map<Proto::CS::RandomEventType, Handle<SceneObject>> eventIcons;
  std::vector<std::pair<Handle<SceneObject>, int32>> eventIconPriority;
};
