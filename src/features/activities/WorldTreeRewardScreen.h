#pragma once
#include "core/UIMsg.h"
#include "ui/Screen.h"

class LevelSelectWorldBtn;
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

  // --- The dial (WorldTreeDial.cpp); worlds go round from 3 to 1
  void InitDial();
  static int32 DifficultFixed(int32 world);
  bool DiffWorldUnlock(int32 world);
  void SetWorldChangeBtnDif();
  void SetWorldChangeBtnShow(bool show);
  void OnClickWorldChange(Handle<LevelSelectWorldBtn> world);
  void OnDragWorldChange(Vector2 delta);
  void OnPressWorldChange(bool pressed);
  void toWorldChange(int32 world);
  void WorldChange(int32 world, bool forward);
  Routine WorldChangeBtnAni(bool forward);
  float DialAngle() const;
  void TurnSlots(float from, float to, float seconds);
  void Fade(int32 slot, float to, float seconds);

  WorldTreeChapter mWorldTreeType = WorldTreeChapter::WorldTree1;
  int32 mCanUnlockProgressId = 0, mCanRewardProgressId = 0;  // 0: none
  bool ShowPic = true;
  Map<int32, bool> diffWorldUnlockList{{1, true}};
};
