#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// What a task still asks for.
class TaskCompleteConditionControl final : public UIControlBase {
 public:
  Handle<Label> lbText;
  int32 ConIndex = 1;  // its place in the task, from 1 to 3
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbText", lbText)("ConIndex", ConIndex, Optional);
  }
};

// A bookmark.
class TaskChapterLeftItemControl final : public UIControlBase {
 public:
  Handle<SceneObject> spFinish;
  Handle<Button> btnChapterIndex;
  Handle<Label> lbChapterTitle;
  int32 chapterIndex = 1;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spFinish", spFinish)("btnChapterIndex", btnChapterIndex)("lbChapterTitle", lbChapterTitle);
    f("chapterIndex", chapterIndex, Optional);
  }
};

// A page of the task book: one task, or the words that there is none.
class TaskPage : public UIControlBase {
 public:
  Handle<SceneObject> goChapterRight, goNoTask, btnGo, btnComplete;
  Handle<Label> lbTaskName, lbTaskDesc;
  std::vector<Handle<TaskCompleteConditionControl>> CompleteCondition;
  Handle<Grid> prizeItemParent, gdBtns;

  virtual void Show(bool on) = 0;
  virtual bool CanTurn(bool back) const = 0;
  virtual void Turn(bool back) = 0;  // shows the task there
  void Start() override;
  void Fields(FieldList& f) override;

 protected:
  bool ShowTask();  // false without one
  Shared<Proto::Com::PendingQuestInfo> Pending() const;
  Ptr<Data::Quest> mQuset;

 private:
  void ShowRewards();
  void OnClickGo();
  void OnClickComplete();
};

// The story, a task at a time, with a bookmark for each chapter that the player has come to.
class TaskStoryPanel final : public TaskPage {
 public:
  Handle<Label> lbChapterNum, lbChapterText, lbProgressValue, lbLevel;
  Handle<SceneObject> spCompleted, btnCurrent, picSelectItem;
  std::vector<Handle<TaskChapterLeftItemControl>> leftItems;  // by chapter

  void Show(bool on) override;
  bool CanTurn(bool back) const override;
  void Turn(bool back) override;
  void GetCurTask();  // back to where the player is
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void ShowBookmarks();
  void UpdateTask();
  void OnClickCurrent();
  void OnClickLeftItem(Handle<TaskChapterLeftItemControl> item);
  int32 mCurrentShowChapter = 0, mCurrentStoryChapter = 0;  // 0: not shown yet
  int32 mCurrentShowTaskId = 0, mCurrentStoryTaskId = 0;
  bool isDone_ = false;  // the task that is shown
};

// Branch tasks that are under way.
class TaskBranchPanel final : public TaskPage {
 public:
  void Show(bool on) override;
  bool CanTurn(bool back) const override;
  void Turn(bool back) override;

 private:
  int32 Place() const;
};
