#pragma once
#include <string>
#include <utility>
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class TaskPage;
class TaskPanelScreenControl;

// The book of story and branch tasks. A drag, or the choice of a chapter, turns its pages.
class TaskScreen final : public Screen<TaskPanelScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void ShowBranchScreen();
  void ClickStoryChapterLeftItem(bool bChapterSmall);  // backwards, if it is an earlier one

  // ---- What every screen with tasks needs (TaskActions.cpp)
  static std::string GetTaskConditionComboText(int32 conIndex, const Data::Quest& task);  // with its progress
  static void OnTaskGo(const Data::Quest& task);                                          // to where it is done
  static void OnTaskCommit(const Data::Quest& task);
  static int32 GetQuestExpPrize(const Data::Quest& task);  // for the role's level
  static int32 GetQuestGoldPrize(const Data::Quest& task);
  static std::vector<std::pair<int32, int32>> Prizes(const Data::Quest& task);  // each item, and how much of it

 private:
  void ChooseTab(Proto::Com::TaskType tab);
  void UpdateTask();
  Handle<TaskPage> Page() const;  // of the tab; the others have none
  void TurnPage(bool back);       // if there is one
  void PlayBookFlip(bool bPreFlip, bool bOnlyFlip);
  Routine Flip(bool bPreFlip, bool bOnlyFlip);
  Routine OpenBook();
  void OnDragPanel(Vector2 delta);
  void SetInFlip(bool on);

  Proto::Com::TaskType mCurrentTaskType;
  bool bHaveDrag = false;  // a page has been turned since the press
  bool bIsInFlip = false;
  struct InFlip;

 public:
  TaskScreen();
};
