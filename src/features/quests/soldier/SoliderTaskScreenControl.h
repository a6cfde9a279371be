#pragma once
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/soldier/SoliderTaskScreen.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class SoliderTaskRewardTemplate final : public Component {
 public:
  Handle<ItemShowCompent> itemShowCompent;
  Handle<Label> taskRewardTitle;
  void Fields(FieldList& f) override { f("itemShowCompent", itemShowCompent)("taskRewardTitle", taskRewardTitle); }
};

// A page: one task, with its reward and another for those who have bought the season.
class SoliderTaskContentControl final : public UIControlBase {
 public:
  using Claim = Action<const Proto::Com::TaskInfo&>;
  Handle<Label> taskTitle, taskIndex, taskProgress, taskRewardTitle, lblAccept, lblPassport;
  Handle<Grid> taskRewardGrid;
  Handle<SoliderTaskRewardTemplate> template_;
  Handle<Sprite> btnAccept, btnPassport, iconPage;
  Handle<SceneObject> iconAccept, iconPassport;  // received

  void BindPageBtn(Action<> turn, Claim claim);  // the claim says which reward, and how far the task is
  void Init(TASK_TYPE _taskType, const TaskInfo& _task, const SoliderTaskScreen::Status& _taskStatus, int32 _taskIndex,
            bool _notShowPage);
  void Fields(FieldList& f) override;

 private:
  void ShowReward(bool isReceived, bool isDone, Handle<Sprite> button, Handle<SceneObject> mark);
  void AddRewards(const Map<int32, int32>& rewards, const std::string& title);
  void OnClick(bool isPassport);
  Claim claim_;
  Shared<Proto::Com::TaskInfo> shown_;  // its task, how many it asks for, how far it is
};

class BookmarkTemplate final : public Component {
 public:
  Handle<Label> lblPage;
  Handle<Sprite> iconBg;
  Handle<SceneObject> iconCheck;  // everything there has been received
  void Fields(FieldList& f) override { f("lblPage", lblPage)("iconBg", iconBg)("iconCheck", iconCheck); }
};

class SoliderTaskScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> go2dPart;  // the pages
  Handle<Animator> aniBook;
  Handle<SceneObject> goEventMask;  // keeps input away while a page turns
  Handle<SceneObject> btnDailyIconActive, btnDailyIconDeactive, btnAddupIconActive, btnAddupIconDeactive;
  Handle<Label> lblDailyTask, lblAddupTask, lblAddupTime;
  Handle<Sprite> btnDailyTask, btnAddupTask, btnAd;
  Handle<SceneObject> btnRtn;
  Handle<SoliderTaskContentControl> bookLeftRoot, bookRightRoot;
  Handle<Grid> bookmarkGrid;
  Handle<BookmarkTemplate> bookmarkTemplate;
  Handle<DragEventPanel> dragPanel;
  void Fields(FieldList& f) override;
};
