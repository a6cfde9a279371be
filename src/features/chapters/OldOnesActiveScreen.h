/*
 * Declares a screen whose state is a difficulty, the selected row and three pools of widgets. The
 * handlers change the difficulty or the selection, and the Show methods redraw from the selected
 * offer.
 */
#pragma once
#include "features/chapters/OldOnesInfo.h"
#include "ui/Screen.h"

class Grid;
class ItemShowCompent;
class OldOnesActiveScreenControl;
class OldOnesInfoItem;
class OldOnesRewardItem;

// The bosses of the activity: what each gives, and the way to it.
class OldOnesActiveScreen final : public Screen<OldOnesActiveScreenControl> {
 public:
  void OnLoadSuccess() override;

 private:
  static Ptr<OldOnesInfo> Info();
  void RefreshOldOnesInfoList();
  void OnClickSelectOldOnesInfo(Handle<OldOnesInfoItem> row);
  void SetSelectOldOnesInfo();
  void ShowBoss(const Proto::CS::OldOnesActiveInfo& offer);
  void ShowFirstRewards(const Proto::CS::OldOnesActiveInfo& offer);
  void ShowDrops(const Proto::CS::OldOnesActiveInfo& offer);
  static void SetGridPosition(Handle<Grid> grid, size_t count);
  void OnClickPrev(Handle<SceneObject>);
  void OnClickPost(Handle<SceneObject>);
  void OnClickChallenge(Handle<SceneObject>);

  int32 curStage = 0;  // the difficulty shown
  Handle<OldOnesInfoItem> selectOldOnesInfoItem;
  // This pool and the two below grow to the longest list met so far; entries past the current list
  // are hidden.
  std::vector<Handle<OldOnesInfoItem>> rows;
  std::vector<Handle<OldOnesRewardItem>> firstRewards;
  std::vector<Handle<ItemShowCompent>> drops;
};
