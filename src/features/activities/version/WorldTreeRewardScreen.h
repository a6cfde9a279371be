#pragma once
#include "core/UIMsg.h"
#include "ui/Screen.h"

class WorldTreeRewardControl;
enum class WorldTreeChapter : int32 { WorldTree1 = 1, WorldTree2, WorldTree3 };

// The story's three worlds as steps of a tree. The player unlocks those that he has reached, one by one.
class WorldTreeRewardScreen final : public Screen<WorldTreeRewardControl> {
 public:
  void OnLoadSuccess() override;
  void switchWorldTree(int32 chapter);

 private:
  void initList();
  void OnClickClose();
  void OnClickHideShow();
  void OnClickUnlock();
  void OnClickReward();
  void OnWorldTreeUnlock();
  static Routine PlayUnlock(int32 step, Handle<WorldTreeRewardControl> control);

  WorldTreeChapter mWorldTreeType = WorldTreeChapter::WorldTree1;
  int32 mCanUnlockProgressId = 0, mCanRewardProgressId = 0;  // 0: none
  bool ShowPic = true;
};
