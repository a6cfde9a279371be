/*
 * Fills one page of the book with a task and turns clicks on its two reward buttons into claims.
 * Init works out the progress, draws the texts, rewards and buttons, and keeps the task's numbers
 * in shown_. A later click copies them, marks the reward that is wanted and hands the copy to the
 * action given to BindPageBtn, which therefore has to be bound before a page can be used. Init may
 * run again at any time and replaces all that the page showed before.
 */
#include <bit>

#include "com/com_task.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_addup_task.pb.h"
#include "data/data_daily_task.pb.h"
#include "features/quests/soldier/SoliderTaskScreenControl.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

void SoliderTaskContentControl::BindPageBtn(Action<> turn, Claim claim) {
  claim_ = std::move(claim);
  BindClick(iconPage, [turn] { turn(); });
  BindClick(btnAccept, {this, [this] { OnClick(false); }});
  BindClick(btnPassport, {this, [this] { OnClick(true); }});
}
// Before the first Init there is no task to claim, so a click does nothing. Exactly one of the two
// flags is set, and the screen later reads accept1 alone to tell which reward was meant.
void SoliderTaskContentControl::OnClick(bool isPassport) {
  if (!shown_) return;
  auto claim = *shown_;
  claim.set_accept1(!isPassport);
  claim.set_accept2(isPassport);
  claim_(claim);
}

void SoliderTaskContentControl::Init(TASK_TYPE _taskType, const TaskInfo& _task,
                                     const SoliderTaskScreen::Status& _taskStatus, int32 _taskIndex,
                                     bool _notShowPage) {
  constexpr int32 kDifferentOnes = 4;  // counted by a bit for each
  const bool isDaily = _taskType == TASK_TYPE::DAILY;
  int32 done = _taskStatus ? _taskStatus->task_data() : 0;
  // These tasks keep a bit for each different thing done, so the set bits are counted: 11 is 1011
  // in binary and gives 3. This must come before shown_ is filled, because the claim compares
  // task_data with the condition.
  if (!isDaily && _task.taskType == kDifferentOnes) done = std::popcount(static_cast<uint32>(done));
  shown_ = MakeShared<Proto::Com::TaskInfo>();
  shown_->set_task_id(_task.taskType);
  shown_->set_task_condition(_task.taskCondition);
  shown_->set_task_data(done);

  // Even indexes are left pages and lead back, odd ones are right pages and lead on, as the screen
  // binds them.
  iconPage->spriteName = _taskIndex % 2 ? "HD_Btn_Next" : "HD_Btn_Previous";
  Show(iconPage, !_notShowPage);
  SetTxt(taskRewardTitle, GetUIText("uiTaskReward"));
  // Without this the cells of the task shown before would stay among the new ones.
  TransformExtension::DestroyImmediateAllChild(taskRewardGrid->object);
  AddRewards(_task.RewardMap(), "");
  AddRewards(_task.Reward4PassportMap(), GetUIText("uiTaskPassportReward"));
  taskRewardGrid->Reposition();

  SetTxt(taskTitle, GetUIText(isDaily ? "uiDailyTaskTitle" : "uiAddupTaskTitle"));
  SetTxt(taskIndex, _taskIndex + 1);
  const int32 target = _task.taskCondition;
  // Past the target the text stops at it: with a target of 5, 7 done reads 5/5, while 3 done reads
  // 3/5 in the other colour.
  const bool isDone = done >= target;
  auto data = DataManager::Instance();
  std::string content;
  if (isDaily) {
    if (auto row = data->GetDailyTask(_task.taskType)) content = row->taskcontent();
  } else if (auto row = data->GetAddupTask(_task.taskType)) {
    content = row->taskcontent();
  }
  const std::string all = std::to_string(target);
  SetTxt(taskProgress, "[1D1203]" + GetUIText(content, {all}) + "\n" + GetUIText("uiTaskProgress") +
                           (isDone ? "[-][1f7a2e]" + all : "[-][b02a1a]" + std::to_string(done)) + "[-][1D1203]/" +
                           all + "[-]");

  SetTxt(lblAccept, GetUIText(isDone ? "uiTaskReceive" : "uiTaskNotFinished"));
  SetTxt(lblPassport, GetUIText("uiTaskPassportReward"));
  // A task without a status counts as nothing done and nothing received.
  ShowReward(_taskStatus && _taskStatus->accept1(), isDone, btnAccept, iconAccept);
  ShowReward(_taskStatus && _taskStatus->accept2(), isDone, btnPassport, iconPassport);
}

void SoliderTaskContentControl::ShowReward(bool isReceived, bool isDone, Handle<Sprite> button,
                                           Handle<SceneObject> mark) {
  // Button and mark take turns in the same role: one is hidden whenever the other shows. An
  // unfinished task keeps its button in view, but disabled.
  Show(button, !isReceived);
  Show(mark, isReceived);
  button->spriteName = isDone ? "Btn_Red" : "HD_Btn_No";
  button->Get<Claims>()->SetEnabled(isDone);
  ColorCaption(*button->object, isDone);
}

// Only adds cells, so that Init can call it for both kinds of rewards and lay out the grid once
// afterwards. An empty title marks the ordinary ones.
void SoliderTaskContentControl::AddRewards(const Map<int32, int32>& rewards, const std::string& title) {
  for (auto& [item, count] : rewards) {
    auto cell = AddChild(taskRewardGrid->object, template_);
    cell->itemShowCompent->SetItemIcon(item, count);
    cell->itemShowCompent->BindClick();
    SetTxt(cell->taskRewardTitle, title);
  }
}

void SoliderTaskContentControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("taskTitle", taskTitle)("taskIndex", taskIndex)("taskProgress", taskProgress)("taskRewardTitle", taskRewardTitle);
  // The field is template_ because template is a keyword in C++; its name in the data has no
  // underscore.
  f("lblAccept", lblAccept)("lblPassport", lblPassport)("taskRewardGrid", taskRewardGrid)("template", template_);
  f("btnAccept", btnAccept)("btnPassport", btnPassport)("iconPage", iconPage)("iconAccept", iconAccept);
  f("iconPassport", iconPassport);
}

void SoliderTaskScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  // What is Optional here may be absent, so the screen tests aniBook and btnAd before it uses
  // them.
  f("go2dPart", go2dPart)("aniBook", aniBook, Optional)("goEventMask", goEventMask);
  f("btnDailyIconActive", btnDailyIconActive)("btnDailyIconDeactive", btnDailyIconDeactive);
  f("btnAddupIconActive", btnAddupIconActive)("btnAddupIconDeactive", btnAddupIconDeactive);
  f("lblDailyTask", lblDailyTask)("lblAddupTask", lblAddupTask)("lblAddupTime", lblAddupTime);
  f("btnDailyTask", btnDailyTask)("btnAddupTask", btnAddupTask)("btnAd", btnAd, Optional)("btnRtn", btnRtn);
  f("bookLeftRoot", bookLeftRoot)("bookRightRoot", bookRightRoot)("bookmarkGrid", bookmarkGrid);
  f("bookmarkTemplate", bookmarkTemplate)("dragPanel", dragPanel);
}
