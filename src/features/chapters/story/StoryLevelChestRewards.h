/*
 * Splits the chest row in two: one component only holds the widgets, and the panel, which has to
 * sit beside it on the same object, holds the state and the clicks.
 */
#pragma once
#include "engine/ui/Widgets.h"

class StoryLevelChestRewardsControl final : public Component {
 public:
  Handle<Button> btnChest;
  Handle<Sprite> spMask;  // folds them too
  Handle<Sprite> spLock, spCanGet;
  Handle<SceneObject> goChestInfo;
  Handle<Button> btnLowChest, btnMidChest, btnHighChest, btnRewardPreview;
  Handle<Sprite> spLowLock, spMidLock, spHighLock;           // still closed
  Handle<Sprite> spLowCanGet, spMidCanGet, spHighCanGet;     // opened
  Handle<Label> lbLowStars, lbMidStars, lbHighStars;
  Handle<Sprite> spStarProgress;
  void Fields(FieldList& f) override;
};

// The chests of a chapter, which open with its stars.
class StoryLevelChestRewardsPanel final : public Component {
 public:
  static constexpr int32 S_GuildeStoryChestRing = 6;
  void UpdateInfo(int32 chapterId);
  void Start() override;

 private:
  // Looked up on each call and dereferenced, so the control must be there before Start or
  // UpdateInfo runs.
  StoryLevelChestRewardsControl& Control() const { return *Get<StoryLevelChestRewardsControl>(); }
  void OnClickChest();
  void OnTweenChestFinish();
  void OnClick(int32 chest, bool canOpen);
  void OnClickRewardPreview();

  int32 mChapterId = 0;
  // Set by UpdateInfo and read on a click.
  bool lowChestisEnabled = false, midChestisEnabled = false, highChestisEnabled = false;
  bool mBExtendState = false;  // folded out
  // True from a click until the fold has ended.
  bool mBTweening = false;
};
