/*
 * Gathers the widgets of the task book, which TaskScreen drives, and names them for loading in
 * Fields. Both pages exist side by side; TaskScreen shows one at a time together with its left
 * area.
 */
#pragma once
#include "engine/animation/Animator.h"
#include "features/quests/tasks/TaskPages.h"
#include "ui/widgets/DragObject.h"

class TaskPanelScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> go2dPart;  // the pages
  Handle<Animator> aniBook;
  Handle<SceneObject> goEventMask;  // keeps input away while a page turns
  // Put up after a flip to a tab that has no page.
  Handle<SceneObject> lbNoTaskTemp;
  // Six tabs, of which story and branch have a page of their own.
  Handle<Toggle> btnStory, btnBranch, btnDaily, btnActived, btnDelegate, btnSociaty;
  Handle<SceneObject> btnClose, goStoryLeftArea, goBranchLeftArea;
  Handle<TaskStoryPanel> storyPanel;
  Handle<TaskBranchPanel> branchPanel;
  Handle<Label> lbFightChapter, lbCompleted, lbCompletedCount, lbTarget, lbReward, lbBtnCurrentTask;
  // TaskScreen hooks both its drag and its press events, since a release is what permits the next
  // turn by dragging.
  Handle<DragEventPanel> dragPanel;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // aniBook may be absent: TaskScreen tests it before playing, and the timed wait of a flip runs
    // either way.
    f("go2dPart", go2dPart)("aniBook", aniBook, Optional)("goEventMask", goEventMask)("lbNoTaskTemp", lbNoTaskTemp);
    f("btnStory", btnStory)("btnBranch", btnBranch)("btnDaily", btnDaily)("btnActived", btnActived);
    f("btnDelegate", btnDelegate)("btnSociaty", btnSociaty)("btnClose", btnClose);
    f("goStoryLeftArea", goStoryLeftArea)("goBranchLeftArea", goBranchLeftArea);
    f("storyPanel", storyPanel)("branchPanel", branchPanel)("lbFightChapter", lbFightChapter, Optional);
    f("lbCompleted", lbCompleted, Optional)("lbCompletedCount", lbCompletedCount, Optional);
    f("lbTarget", lbTarget, Optional)("lbReward", lbReward, Optional)("lbBtnCurrentTask", lbBtnCurrentTask, Optional);
    f("dragPanel", dragPanel);
  }
};
