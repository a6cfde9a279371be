#pragma once
#include <string>
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/quests/tasks/TaskInfo.h"
#include "ui/UIControlBase.h"

class ItemShowCompent;
class SoliderTaskScreen;

// A box that opens for as many points.
class ActivityBoxItem final : public UIControlBase {
 public:
  Handle<Label> lbIntegralNeed;
  Handle<SceneObject> btnOpenReward, goBoxSmall, goBoxBig, goBoxSmallOpen, goBoxBigOpen, goBoxCanOpenEff;
  int32 Process = 0;  // its points
  void UpdateItem(const RecAddupTask& list, int32 process, int32 processSum, bool isBigBox, Action<int32> openBox,
                  bool isOpening);
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Action<int32> openBox_;
};

// Points for add-up tasks, and the boxes that they open, one after another.
class ActivityRewardsPanel final : public UIControlBase {
 public:
  Handle<Label> lbCurIntegral;
  Handle<ActivityBoxItem> goTmpActivityBox;
  std::vector<Handle<SceneObject>> lstPoints;  // a place for each box
  Handle<Grid> itemGrid;
  Handle<SceneObject> itemTemp, goItemShowPanel, btnCloseItem;

  void UpdataPanel(Handle<SoliderTaskScreen> _screen);
  void GetRewards(int32 process);
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  using Rewards = Map<std::string, std::string>;
  void OpenBox(const RecAddupTask& list, int32 process, int32 processSum);
  void ShowOpened(int32 process);
  void ShowRewards(const Rewards& rewards);
  Handle<SoliderTaskScreen> soliderTaskScreen;
  std::vector<Handle<ActivityBoxItem>> lstActivityItem;  // by their points
  int32 curProcessSum = 0;
};
