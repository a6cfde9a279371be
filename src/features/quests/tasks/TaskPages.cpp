/*
 * Fills the pages of the task book: a shared base draws one task with its conditions, rewards and
 * buttons, and the story and branch pages choose which task that is. The choice lives in mQuset.
 * Show picks a task if it has to and draws it, while Turn moves mQuset to a neighbour and ends in
 * Show. Clicks on a bookmark or on the way back to the present task change mQuset without drawing;
 * the new page appears when the book's flip calls Show again.
 */
#include "features/quests/tasks/TaskPages.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_quest.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_quest.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/tasks/TaskScreen.h"
#include "features/quests/tasks/TaskTrackScreen.h"
#include "net/NetDataMgr.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace Proto::Com;

// ---- Both pages

void TaskPage::Start() {
  BindClick(btnGo, On<&TaskPage::OnClickGo>(this));
  BindClick(btnComplete, On<&TaskPage::OnClickComplete>(this));
}

static void CloseBook() {
  if (auto book = GameUIRoots::Get<TaskScreen>()) book->OnClose();
}
void TaskPage::OnClickGo() {
  Click();
  // Worked out now and captured as a plain bool, so the callback that reopens the book needs
  // nothing of this page, whose book is closed below.
  const bool isBranch = static_cast<bool>(Handle(this).As<TaskBranchPanel>());
  ComeBackTo<TaskScreen>([isBranch] { TaskTrackScreen::OpenBook(isBranch); });
  TaskScreen::OnTaskGo(*mQuset);
  CloseBook();
}
void TaskPage::OnClickComplete() {
  Click();
  TaskScreen::OnTaskCommit(*mQuset);
  CloseBook();
}

// Story and branch tasks stand in one list.
Shared<PendingQuestInfo> TaskPage::Pending() const { return Store()->GetTaskPendingById(mQuset->id(), TaskType_Story); }

bool TaskPage::ShowTask() {
  ::Show(goNoTask, !mQuset);
  ::Show(goChapterRight, static_cast<bool>(mQuset));
  // Everything below dereferences mQuset, and callers rely on the false to stop as well.
  if (!mQuset) return false;
  SetTxt(lbTaskName, GetUIText(mQuset->name()));
  SetTxt(lbTaskDesc, GetUIText(mQuset->desc()));
  for (auto& condition : CompleteCondition) {
    // ConIndex counts from 1 and the helper from 0, so the control with ConIndex 3 asks for
    // condition 2. An empty text hides the control.
    const std::string text = TaskScreen::GetTaskConditionComboText(condition->ConIndex - 1, *mQuset);
    SetTxt(condition->lbText, text);
    ::Show(condition, !text.empty());
  }
  ShowRewards();
  // Without a pending record neither button is shown. With one, its is_completed picks a single
  // button: go while the task is under way, complete once it can be handed in.
  auto pending = Pending();
  ::Show(btnGo, pending && !pending->is_completed());
  ::Show(btnComplete, pending && pending->is_completed());
  // Laid out after both buttons have their final visibility.
  gdBtns->Reposition();
  return true;
}

void TaskPage::ShowRewards() {
  // The page is redrawn on each Show, so the old prizes have to go first or the new ones would be
  // added to them.
  TransformExtension::DestroyImmediateAllChild(prizeItemParent->object);
  for (auto [item, count] : TaskScreen::Prizes(*mQuset))
    ItemShowCompent::CopyItemShowCompent(item, count, prizeItemParent->object);
  prizeItemParent->Reposition();
}

void TaskPage::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goChapterRight", goChapterRight)("goNoTask", goNoTask)("btnGo", btnGo)("btnComplete", btnComplete);
  f("lbTaskName", lbTaskName)("lbTaskDesc", lbTaskDesc)("CompleteCondition", CompleteCondition, 3);
  f("prizeItemParent", prizeItemParent)("gdBtns", gdBtns);
}

// ---- The story

void TaskStoryPanel::Start() {
  TaskPage::Start();
  BindClick(btnCurrent, On<&TaskStoryPanel::OnClickCurrent>(this));
  for (auto& item : leftItems) BindClick(item->btnChapterIndex, {this, [this, item] { OnClickLeftItem(item); }});
}

// A task already in mQuset is kept, which lets Turn and the click handlers set it beforehand.
// Without one, the first display prefers the story task under way, then the lowest one not done,
// and at last a fixed closing task.
void TaskStoryPanel::Show(bool on) {
  constexpr int32 kLastChapter = 5, kLastTask = 100163;
  object->SetActive(on);
  if (!on) return;
  auto store = Store();
  if (!mQuset) {
    if (mCurrentShowChapter == 0) {
      const auto doing = store->GetInDoingTaskIds(TaskType_Story);
      if (!doing.empty()) mQuset = DataManager::GetTaskById(doing[0]->data_id());
    }
    if (!mQuset) mQuset = store->GetMinUndoTaskId();
    if (mQuset) {
      mCurrentShowChapter = mCurrentStoryChapter = mQuset->chapter_index();
      mCurrentShowTaskId = mCurrentStoryTaskId = mQuset->id();
    } else if (mCurrentShowChapter == 0) {  // the player has done them all
      // With nothing left to do the book stands at the last chapter instead of showing the notice.
      // Setting mCurrentStoryChapter to 5 also keeps the bookmarks up to that chapter visible.
      mCurrentShowChapter = mCurrentStoryChapter = kLastChapter;
      mCurrentShowTaskId = mCurrentStoryTaskId = kLastTask;
      mQuset = DataManager::GetTaskById(kLastTask);
    }
  }
  ShowBookmarks();
  UpdateTask();
}

void TaskStoryPanel::ShowBookmarks() {
  for (size_t i = 0; i < leftItems.size(); i++) {
    auto& item = *leftItems[i];
    // With the player in chapter 3, bookmarks for chapters up to 3 are shown, and those before 3
    // bear the finish mark. Once no task is left undone, all bear it. The visibility of the first
    // bookmark is not touched here.
    if (i > 0) item.object->SetActive(item.chapterIndex <= mCurrentStoryChapter);
    ::Show(item.spFinish, item.chapterIndex < mCurrentStoryChapter || !Store()->GetMinUndoTaskId());
    auto first = DataManager::GetFristStoryTaskByChapterIndex(item.chapterIndex);
    SetTxt(item.lbChapterTitle,
           first ? GetUIText(first->chapter_title()) : GetUIText("章节{0}不存在", {std::to_string(item.chapterIndex)}));
  }
}

void TaskStoryPanel::UpdateTask() {
  if (!ShowTask()) return;
  auto store = Store();
  const int32 id = mCurrentShowTaskId = mQuset->id();
  SetTxt(lbChapterNum, mQuset->chapter_index());
  SetTxt(lbChapterText, GetUIText(mQuset->chapter_desc()));
  const int32 all = DataManager::GetTotalStoryTaskByChapterIndex(mCurrentShowChapter);
  SetTxt(lbProgressValue,
         all == 0 ? "0/0"
                  : std::to_string(store->GetCompletedStoryTaskNum(mCurrentShowChapter)) + "/" + std::to_string(all));
  const bool isPending = static_cast<bool>(Pending());
  // A task with a pending record does not count as done, even if it merely waits to be handed in.
  // OnClickCurrent reads this flag later to choose the direction of the flip.
  isDone_ = !isPending && store->IsTaskCompleted(id, TaskType_Story);
  // The level is shown just for the next undone task while no story task is under way, as the
  // level is then what the player still lacks.
  const bool needsLevel =
      !isPending && !isDone_ && store->GetInDoingTaskIds(TaskType_Story).empty() && mQuset == store->GetMinUndoTaskId();
  ::Show(spCompleted, isDone_);
  ::Show(btnCurrent, store->GetMinUndoTaskId() && id != mCurrentStoryTaskId);
  ::Show(lbLevel, needsLevel);
  if (needsLevel)
    SetTxt(lbLevel, GetUIText("UITaskLevelNotEnough", {std::to_string(store->GetStoryTaskStartLevel(id))}));
  gdBtns->Reposition();
  // Chapter 1 maps to index 0. Chapter 0 would give -1, which becomes a huge size_t, so the one
  // upper check below catches it too.
  const auto place = static_cast<size_t>(mCurrentShowChapter - 1);
  if (!picSelectItem || place >= leftItems.size()) return;
  picSelectItem->SetParent(leftItems[place]->object, false);
  picSelectItem->ResetLocalPose();
}

void TaskStoryPanel::GetCurTask() {
  mQuset = DataManager::GetTaskById(mCurrentStoryTaskId);
  // A chapter of 0 together with an empty mQuset makes the next Show choose afresh, as on the
  // first display.
  mCurrentShowChapter = mQuset ? mQuset->chapter_index() : 0;
}

static Ptr<Data::Quest> Neighbour(int32 task, bool back) {
  return back ? DataManager::GetPreStoryTaskById(task) : DataManager::GetNextStoryTaskById(task);
}
// Asks merely whether a neighbour exists. Turn has stricter rules, so a permitted turn can still
// end on the same task.
bool TaskStoryPanel::CanTurn(bool back) const { return static_cast<bool>(Neighbour(mCurrentShowTaskId, back)); }

// Tasks that ask for nothing are passed over. It never goes beyond the present chapter, nor beyond what is done.
void TaskStoryPanel::Turn(bool back) {
  if (mQuset) {
    // Going forward from task A, if B has condition type 0 and C does not, the loop passes B and
    // stops at C, or at null when the tasks run out.
    auto next = Neighbour(mQuset->id(), back);
    while (next && next->complete_cond_type0() == 0) next = Neighbour(next->id(), back);
    // Going back needs no condition; going forward needs the shown task to be completed.
    const bool mayGo = back || Store()->IsTaskCompleted(mQuset->id(), TaskType_Story);
    if (next && mayGo && next->chapter_index() == mCurrentShowChapter) mQuset = next;
  }
  // Needed even if the task stays the same, because the flip has hidden the page and this brings
  // it back.
  Show(true);
}

void TaskStoryPanel::OnClickCurrent() {
  Click();
  GetCurTask();
  // isDone_ still describes the page on view, as GetCurTask does not update it. If that task is
  // done, the present one lies ahead and the book flips forwards; otherwise it flips backwards.
  if (auto book = GameUIRoots::Get<TaskScreen>()) book->ClickStoryChapterLeftItem(!isDone_);
}

void TaskStoryPanel::OnClickLeftItem(Handle<TaskChapterLeftItemControl> item) {
  if (!item->btnChapterIndex->Enabled() || item->chapterIndex == mCurrentShowChapter) return;
  SoundManager::PlayUISound(UISoundID::TaskChapterSwitch);
  // Must be taken before mCurrentShowChapter is overwritten. A click on chapter 2 while 4 is shown
  // gives true, a flip backwards.
  const bool isBefore = item->chapterIndex < mCurrentShowChapter;
  mCurrentShowChapter = item->chapterIndex;
  // The player's own chapter opens at the present task, other chapters at their first.
  mQuset = mCurrentShowChapter == mCurrentStoryChapter
               ? DataManager::GetTaskById(mCurrentStoryTaskId)
               : DataManager::GetFristStoryTaskByChapterIndex(mCurrentShowChapter);
  if (auto book = GameUIRoots::Get<TaskScreen>()) book->ClickStoryChapterLeftItem(isBefore);
}

void TaskStoryPanel::Fields(FieldList& f) {
  TaskPage::Fields(f);
  f("lbChapterNum", lbChapterNum)("lbChapterText", lbChapterText)("lbProgressValue", lbProgressValue);
  f("lbLevel", lbLevel)("spCompleted", spCompleted)("btnCurrent", btnCurrent)("leftItems", leftItems, 5);
  f("picSelectItem", picSelectItem, Optional);
}

// ---- Branches

static auto Branches() { return Store()->GetInDoingTaskIds(TaskType_Branch); }

// Where the task that is shown stands among those under way; -1: it has ended, or there is none.
int32 TaskBranchPanel::Place() const {
  const auto doing = Branches();
  for (size_t i = 0; i < doing.size(); i++)
    if (mQuset && doing[i]->data_id() == mQuset->id()) return static_cast<int32>(i);
  return -1;
}

void TaskBranchPanel::Show(bool on) {
  object->SetActive(on);
  if (!on) return;
  const auto doing = Branches();
  // A task that has left the list is replaced by the first one under way. With an empty list
  // mQuset becomes null and ShowTask puts up the notice.
  if (Place() < 0) mQuset = doing.empty() ? nullptr : DataManager::GetTaskById(doing[0]->data_id());
  ShowTask();
}

bool TaskBranchPanel::CanTurn(bool back) const {
  // The size is made signed before 1 is taken off: an empty list gives -1 < -1, which is false,
  // where an unsigned size would wrap round. With three tasks, place 1 may go forward and place 2
  // may not.
  return back ? Place() >= 1 : Place() < static_cast<int32>(Branches().size()) - 1;
}
void TaskBranchPanel::Turn(bool back) {
  // Asked again because the list may have changed while the page was turning, and the index below
  // must lie within it.
  if (CanTurn(back))
    mQuset = DataManager::GetTaskById(Branches()[static_cast<size_t>(Place() + (back ? -1 : 1))]->data_id());
  Show(true);
}
