/*
 * Runs the task book as a series of timed page turns. A tab, a bookmark or a drag starts Flip,
 * which hides both pages, plays the animation, waits, and then either redraws the page or has it
 * turn to a neighbour. mCurrentTaskType decides which page that is. While bIsInFlip is set, a
 * further flip ends at once, so callers set their state before asking for one.
 */
#include "features/quests/tasks/TaskScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_quest.pb.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/quests/tasks/TaskPanelScreenControl.h"
#include "ui/SmallWords.h"
#include "ui/widgets/DragObject.h"

using namespace Proto::Com;

// While a page turns nothing else can be touched.
struct TaskScreen::InFlip {
  explicit InFlip(Handle<TaskScreen> book) : book(book) { book->SetInFlip(true); }
  InFlip(const InFlip&) = delete;
  ~InFlip() {
    // The book may have gone or been closed during the wait, and its control must not be touched
    // then.
    if (book && !book->IsClosed()) book->SetInFlip(false);
  }
  const Handle<TaskScreen> book;
};

TaskScreen::TaskScreen() : mCurrentTaskType(TaskType_Story) {}

void TaskScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  c.dragPanel->dragPanel = On<&TaskScreen::OnDragPanel>(this);
  // A release clears the flag and a press leaves it as it was, so one press turns at most one page
  // by dragging.
  c.dragPanel->pressPanel = Action<bool>(this, [this](bool isPressed) { bHaveDrag = bHaveDrag && isPressed; });
  for (auto [button, tab] : {std::pair{c.btnStory, TaskType_Story},
                             {c.btnBranch, TaskType_Branch},
                             {c.btnDaily, TaskType_Daily},
                             {c.btnActived, TaskType_Activity},
                             {c.btnDelegate, TaskType_Delegate},
                             {c.btnSociaty, TaskType_Sociaty}})
    BindClick(button, {this, [this, tab = tab] { ChooseTab(tab); }});
  BindClick(c.btnClose, On<&TaskScreen::GoBack>(this));
  StartRoutine(OpenBook());
}

void TaskScreen::InitLanguage() {
  auto& c = *control;
  for (auto [label, key] : {std::pair{c.lbFightChapter, "uiTaskChapter"},
                            {c.lbCompleted, "uiTaskClearNum"},
                            {c.lbCompletedCount, "uiTaskTotalNum"},
                            {c.lbTarget, "uiTaskTarget"},
                            {c.lbReward, "uiTaskReward"},
                            {c.lbBtnCurrentTask, "uiTaskBackTo"}})
    SetTxt(label, GetUIText(key));
}

void TaskScreen::OnClose() {
  // Stops a repeated close before the message to the city is sent again.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MainCityIconUnLock, 1.5f);
}

// ---- Tabs

void TaskScreen::ShowBranchScreen() {
  control->btnStory->SetValue(false);
  control->btnBranch->SetValue(true);
  ChooseTab(TaskType_Branch);
}

void TaskScreen::ChooseTab(TaskType tab) {
  // Set before the flip is asked for. If the opening animation is still running, the flip is
  // dropped, but OpenBook's UpdateTask reads this type after its wait and shows the right tab.
  mCurrentTaskType = tab;
  if (tab == TaskType_Story || tab == TaskType_Branch) Click();
  // Choosing the story tab returns to the player's present task, whatever page was browsed last.
  if (tab == TaskType_Story) control->storyPanel->GetCurTask();
  // A tab with a page passes true for bOnlyFlip, so its page is redrawn and not turned to a
  // neighbour. For the others the value has no effect, as Flip ends before reading it.
  PlayBookFlip(tab == TaskType_Story, Page() != nullptr);
}

Handle<TaskPage> TaskScreen::Page() const {
  if (mCurrentTaskType == TaskType_Story) return control->storyPanel;
  if (mCurrentTaskType == TaskType_Branch) return control->branchPanel;
  return nullptr;
}

void TaskScreen::UpdateTask() {
  auto& c = *control;
  Show(c.go2dPart, true);
  if (!Page()) return;
  const bool isStory = mCurrentTaskType == TaskType_Story;
  c.storyPanel->Show(isStory);
  c.branchPanel->Show(!isStory);
  Show(c.goStoryLeftArea, isStory);
  Show(c.goBranchLeftArea, !isStory);
}

// ---- Turning pages

void TaskScreen::SetInFlip(bool on) {
  bIsInFlip = on;
  Show(control->goEventMask, on);
}

Routine TaskScreen::OpenBook() {
  if (bIsInFlip) co_return;
  SoundManager::PlayUISound(UISoundID::TaskChapterSwitch);
  Show(control->go2dPart, false);
  if (control->aniBook) control->aniBook->Play("Start");
  // Lives in the coroutine, so input stays blocked through the wait and is released after the page
  // has been drawn.
  const InFlip inFlip(this);
  AWAIT(Seconds(0.9f));
  UpdateTask();
}

void TaskScreen::PlayBookFlip(bool bPreFlip, bool bOnlyFlip) { StartRoutine(Flip(bPreFlip, bOnlyFlip)); }

Routine TaskScreen::Flip(bool bPreFlip, bool bOnlyFlip) {
  if (bIsInFlip) co_return;
  auto& c = *control;
  SoundManager::PlayUISound(UISoundID::TaskChapterSwitch);
  Show(c.lbNoTaskTemp, false);
  c.storyPanel->Show(false);
  c.branchPanel->Show(false);
  if (c.aniBook) c.aniBook->Play(bPreFlip ? "FlipLeftStay" : "FlipStay");
  const InFlip inFlip(this);
  AWAIT(Seconds(0.7f));
  Show(control->lbNoTaskTemp, !Page());
  // The tab is looked up after the wait. One without a page ends here with the notice and no left
  // area.
  if (!Page()) {
    Show(control->goStoryLeftArea, false);
    Show(control->goBranchLeftArea, false);
    co_return;
  }
  // True when the caller has already settled what to show, as tabs and bookmarks do. Otherwise the
  // page itself moves to the neighbour.
  if (bOnlyFlip)
    UpdateTask();
  else
    Page()->Turn(bPreFlip);
}

void TaskScreen::ClickStoryChapterLeftItem(bool bChapterSmall) { PlayBookFlip(bChapterSmall, true); }

void TaskScreen::TurnPage(bool back) {
  // A page with no neighbour on that side does not flip. A tab without a page flips and ends on
  // the notice again.
  if (!Page() || Page()->CanTurn(back)) PlayBookFlip(back, false);
}

void TaskScreen::OnDragPanel(Vector2) {
  const int32 side = PulledAside();
  if (bHaveDrag || side == 0 || !control->storyPanel->goChapterRight->ActiveSelf()) return;
  // Set before the turn, so later drag events of the same press are ignored.
  bHaveDrag = true;
  TurnPage(side > 0);
}

SCREEN(TaskScreen);
