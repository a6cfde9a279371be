#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

class StoryLevelLevelMarkControl final : public Component {
 public:
  Handle<Button> btnLvMask;
  Handle<SceneObject> goLockArea, goOpenArea, goPassArea;  // by how far the role is
  Handle<SceneObject> goLockedNormalLv, goLockedBossLv, goLockedBigBossLv;
  Handle<SceneObject> goOpenedNormalLv, goOpenedBossLv, goOpenedBigBossLv;
  Handle<Sprite> spPassedLevelIcon;
  Handle<SceneObject> goStarEmpty, goStar;
  std::vector<Handle<Sprite>> spStars;
  Handle<Sprite> spSelect, spGuide;
  // Each in two looks: before it is passed, and after.
  Handle<Label> lbLvNameUnpassed, lbLvNamePassed, lbLevelUnpassed, lbLevelPassed;
  Handle<Sprite> spNameBgUnpassed, spNameBgPassed;
  void Fields(FieldList& f) override;
};

// A level on the map of its chapter: locked, next to be played, or passed with stars.
class StoryLevelLevelMarkPanel final : public Component {
 public:
  int32 Order = 0;  // in the chapter, from 0
  void UpdateInfo(const Data::Instance& instData);
  void OnSetSelectInstId(int32 instId);
  void OnSetGuildInstId(int32 instId);
  void Start() override;

 private:
  enum class State { Locked, Next, Passed };
  State StateOf(const Data::Instance& row) const;
  void ShowLocked(const Data::Instance& row);
  void ShowNext(const Data::Instance& row);
  void ShowPassed(const Data::Instance& row);
  void ShowName(const Data::Instance& row);
  void OnClickMask();
  StoryLevelLevelMarkControl& Control() const { return *Get<StoryLevelLevelMarkControl>(); }
  int32 mInstId = 0;
};
