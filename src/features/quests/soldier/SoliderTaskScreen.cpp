/*
 * Runs the task book: it gathers lists of tasks and the player's progress, shows two tasks on a
 * spread, and handles turning, claiming and the countdown. Lists and progress arrive separately
 * and in no fixed order; each tab keeps both, joined by BuildKey, and ShowBook draws whatever is
 * there for curTaskType. The pages stay hidden until two progress answers have come, after which
 * OpenBook plays. Turning goes through Flip, where an InFlip object blocks input and redraws at
 * the end. A claim is remembered until HandleReceiveTask takes it, as the answer itself doesn't
 * name the task.
 */
#include "features/quests/soldier/SoliderTaskScreen.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_task.pb.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/events/DayMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/soldier/SoliderTaskScreenControl.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Items.h"
#include "net/send/Tasks.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/DragObject.h"

static constexpr const char* kAddup = "adduptasklst";  // the player waits for that list
// FetchAddup and CheckAddup wait under one tag, so each way out of either must remove it.
static void WaitForAddup() { UINetWaitting::WaitForSeconds(kAddup, 15, nullptr, true); }

void SoliderTaskScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&SoliderTaskScreen::Update>(this));
  auto& c = *control;
  c.dragPanel->dragPanel = On<&SoliderTaskScreen::OnDragPanel>(this);
  // Letting go clears the flag and a new press leaves it cleared, so each press can turn one page
  // at most.
  c.dragPanel->pressPanel = Action<bool>(this, [this](bool isPressed) { bHaveDrag = bHaveDrag && isPressed; });
  auto bind = [this](Handle<Component> button, auto act) {
    BindClick(button, {this, [act] {
                         Click();
                         act();
                       }});
  };
  bind(c.btnDailyTask, [this] { FetchDaily(); });
  bind(c.btnAddupTask, [this] { FetchAddup(); });
  bind(c.btnAd, [] {});
  BindClick(c.btnRtn, On<&SoliderTaskScreen::GoBack>(this));
  SetTxt(c.lblDailyTask, GetUIText("uiDailyTask"));
  SetTxt(c.lblAddupTask, GetUIText("uiAddupTask"));
  if (c.btnAd) c.btnAd->spriteName = "HD_AD3";
  // The spread is read at the click, not when the buttons are bound, so the same action works on
  // both tabs and after any number of turns.
  auto turn = [this](int32 by) { return Action<>(this, [this, by] { TurnTo(Of(curTaskType).spread + by); }); };
  c.bookLeftRoot->BindPageBtn(turn(-1), On<&SoliderTaskScreen::Claim>(this));
  c.bookRightRoot->BindPageBtn(turn(1), On<&SoliderTaskScreen::Claim>(this));
  DailyTaskManager::Instance()->RecordLogin();  // which may have failed at login; then the book hears how far they are
  CClientSendMessage::SendAddupTaskReq();
  FetchDaily();
  Show(c.go2dPart, false);  // until it is known how far they are
  CheckAddup();
  // The countdown shows whole seconds; running five times a second keeps it from visibly skipping
  // one.
  c.InvokeRepeating(On<&SoliderTaskScreen::CountDown>(this), 0.2f, 0.2f);
}

void SoliderTaskScreen::OnClose() {
  if (IsClosed()) return;
  // The wait may still be on when the player leaves before an answer; it would otherwise stay over
  // the next screen.
  UINetWaitting::RemoveByTag(kAddup);
  ScreenBase::OnClose();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MainCityIconUnLock, 1.5f);
}

void SoliderTaskScreen::Update() {
  // The other tab needs nothing here, since going to the daily one fetches its list anyway.
  if (curTaskType == TASK_TYPE::DAILY) FetchDaily();
}

// ---- Which tasks there are

void SoliderTaskScreen::FetchTask(TASK_TYPE _taskType) {
  if (_taskType == curTaskType) return;
  _taskType == TASK_TYPE::DAILY ? FetchDaily() : FetchAddup();
}

void SoliderTaskScreen::FetchDaily() {
  // The tab changes at once and shows the list already held, until the answer replaces it.
  // FetchAddup does it the other way round, because its tasks may turn out not to be open.
  ShowTab(TASK_TYPE::DAILY);
  DailyTaskManager::Instance()->FetchTasks(Action<>(this, [this] {
    auto list = ProxyUser::Instance()->RecTaskDaily;
    auto& tab = Of(TASK_TYPE::DAILY);
    tab.tasks = list ? list->taskLst : TaskList();
    // Keeps the spread within a shorter list: 5 tasks have spreads 0 to 2, as (5 - 1) / 2 is 2, so
    // 3 becomes 2. For an empty list -1 / 2 rounds towards zero and gives 0. The cast matters, as
    // an unsigned size would wrap around.
    tab.spread = std::min(tab.spread, (static_cast<int32>(tab.tasks.size()) - 1) / 2);  // the day may have turned
    // The player may have changed tabs while the list was on its way.
    if (curTaskType == TASK_TYPE::DAILY) ShowBook();
  }));
}

static bool IsOpen(const RecAddupTask& list) { return list.IsOpen(ProxyUser::Instance()->ServerTime()); }

void SoliderTaskScreen::FetchAddup() {
  WaitForAddup();
  auto done = [this](const Shared<RecAddupTask>& list) {
    UINetWaitting::RemoveByTag(kAddup);
    auto& tab = Of(TASK_TYPE::ADDUP);
    tab.tasks.clear();
    // Other times mean another activity, whose progress and place in the book start afresh.
    // HandleAddupTaskInfo stores the same times, so progress that came before this list is kept
    // when they match.
    if (std::pair(addupStartTime, addupEndTime) != std::pair(list->addupTaskStartTime, list->addupTaskEndTime)) {
      addupStartTime = list->addupTaskStartTime;
      addupEndTime = list->addupTaskEndTime;
      tab.status.clear();
      tab.spread = 0;
    }
    if (!IsOpen(*list)) return Logger::Error(LoggerChannel::UI_CHANNEL, "The tasks that add up aren't open");
    tab.tasks = list->taskLst;
    ShowTab(TASK_TYPE::ADDUP);
  };
  ProxyUser::Instance()->ReqAddupTask(Action<const Shared<RecAddupTask>&>(this, done),
                                      Action<int32>([](int32) { UINetWaitting::RemoveByTag(kAddup); }));
}

// Asks for the same list as FetchAddup, but only decides whether the tab's button shows; tasks and
// the current tab are left alone. A failed request hides the button just as a closed activity
// does.
void SoliderTaskScreen::CheckAddup() {
  WaitForAddup();
  auto show = [this](bool on) {
    UINetWaitting::RemoveByTag(kAddup);
    Show(control->btnAddupTask, on);
  };
  ProxyUser::Instance()->ReqAddupTask(
      Action<const Shared<RecAddupTask>&>(this, [show](const Shared<RecAddupTask>& list) { show(IsOpen(*list)); }),
      Action<int32>(this, [show](int32) { show(false); }));
}

void SoliderTaskScreen::ShowTab(TASK_TYPE type) {
  // Has to be set before ShowBook, which finds its tasks, progress and spread through it.
  curTaskType = type;
  auto& c = *control;
  const bool isDaily = type == TASK_TYPE::DAILY;
  const Color chosen(240 / 255.0f, 223 / 255.0f, 177 / 255.0f, 1), other(1, 1, 1, 1);
  c.btnDailyTask->spriteName = isDaily ? "Btn_Select3" : "Btn_Select2";
  c.btnAddupTask->spriteName = isDaily ? "Btn_Select2" : "Btn_Select3";
  c.lblDailyTask->color = isDaily ? chosen : other;
  c.lblAddupTask->color = isDaily ? other : chosen;
  Show(c.btnDailyIconActive, isDaily);
  Show(c.btnDailyIconDeactive, !isDaily);
  Show(c.btnAddupIconActive, !isDaily);
  Show(c.btnAddupIconDeactive, isDaily);
  ShowBook();
}

// ---- How far they are

template <class Tasks>
void SoliderTaskScreen::TakeStatus(TASK_TYPE type, const Tasks& tasks) {
  auto& tab = Of(type);
  tab.status.clear();
  // Each status is a copy of its own, since HandleReceiveTask changes it later. The key must equal
  // the one built from the TaskInfo in the list, or the page finds no progress.
  for (auto& task : tasks) tab.status[BuildKey(task)] = MakeShared<Proto::Com::TaskInfo>(task);
  // The counter starts at 2: the first answer makes it 1 and draws nothing, the second makes it 0
  // and opens the book. From then on it stays 0 and each answer just redraws.
  if (waitTagCounter == 0) return ShowBook();  // a new day
  if (--waitTagCounter > 0) return;
  Show(control->go2dPart, true);
  StartRoutine(OpenBook());
}
void SoliderTaskScreen::HandleDailyTaskInfo(const Proto::Com::DailyTaskInfo& _info) {
  // Sent back with each daily claim, so it has to follow the progress it came with.
  dailyTaskIndex = _info.day_index();
  TakeStatus(TASK_TYPE::DAILY, _info.tasks());
}
void SoliderTaskScreen::HandleAddupTaskInfo(const Proto::Com::AddupTaskInfo& _info) {
  addupStartTime = _info.start_time();
  addupEndTime = _info.end_time();
  TakeStatus(TASK_TYPE::ADDUP, _info.tasks());
}

// ---- The book

int32 SoliderTaskScreen::Spreads() { return (static_cast<int32>(Of(curTaskType).tasks.size()) + 1) / 2; }

void SoliderTaskScreen::ShowBook() {
  // Spread 2 holds the tasks with indexes 4 and 5.
  const int32 left = Of(curTaskType).spread * 2;
  ShowPage(control->bookLeftRoot, left);
  ShowPage(control->bookRightRoot, left + 1);
  ShowBookmarks();
}
void SoliderTaskScreen::ShowPage(Handle<SoliderTaskContentControl> page, int32 task) {
  auto& tab = Of(curTaskType);
  const auto count = static_cast<int32>(tab.tasks.size());
  Show(page, task < count);
  if (task >= count) return;
  auto& info = *tab.tasks[static_cast<size_t>(task)];
  // The first page has nothing before it, and a last page on the right nothing after it. With 5
  // tasks the last, index 4, is on the left and keeps its way back; its right neighbour is hidden,
  // so no button leads on.
  const bool isEnd = task == 0 || (task % 2 == 1 && task == count - 1);
  page->Init(curTaskType, info, tab.status.Or(BuildKey(info)), task, isEnd);
}

void SoliderTaskScreen::ShowBookmarks() {
  auto& tab = Of(curTaskType);
  TransformExtension::DestroyImmediateAllChild(control->bookmarkGrid->object);
  auto isReceived = [&](size_t task) {
    if (task >= tab.tasks.size()) return false;
    auto status = tab.status.Or(BuildKey(*tab.tasks[task]));
    return status && status->accept1() && status->accept2();
  };
  for (int32 i = 0; i < Spreads(); i++) {
    auto mark = AddChild(control->bookmarkGrid->object, control->bookmarkTemplate);
    SetTxt(mark->lblPage, std::to_string(2 * i + 1) + "-" + std::to_string(2 * i + 2));
    mark->iconBg->spriteName = i == tab.spread ? "HD_Tip_XZ" : "HD_Tip_WXZ";
    Show(mark->iconCheck, isReceived(static_cast<size_t>(2 * i)) && isReceived(static_cast<size_t>(2 * i + 1)));
    // Each mark keeps its own i; a click on the current one is ignored by Flip.
    BindClick(mark, {this, [this, i] { TurnTo(i); }});
  }
  control->bookmarkGrid->Reposition();
}

void SoliderTaskScreen::SetInFlip(bool on) {
  bIsInFlip = on;
  Show(control->goEventMask, on);
}

// While a page turns. It is done with also when the book is hidden meanwhile, which ends the routine that turns it.
struct SoliderTaskScreen::InFlip {
  explicit InFlip(Handle<SoliderTaskScreen> book) : book(book) { book->SetInFlip(true); }
  InFlip(const InFlip&) = delete;
  ~InFlip() {
    // The routine can end because the screen is going away, and then there is nothing left to
    // restore.
    if (!book || book->IsClosed() || !book->control) return;
    Guard("a turned page", [this] {
      book->SetInFlip(false);
      Show(book->control->go2dPart, true);
      // Draws the tab and spread that are current now, which also brings back the two pages that
      // Flip hid.
      book->ShowBook();
    });
  }
  const Handle<SoliderTaskScreen> book;
};

Routine SoliderTaskScreen::OpenBook() {
  if (bIsInFlip) co_return;
  SoundManager::PlayUISound(UISoundID::TaskChapterSwitch);
  Show(control->go2dPart, false);
  if (control->aniBook) control->aniBook->Play("Start");
  // Made only after the early return: its end clears bIsInFlip, so a refused start would otherwise
  // unblock a turn still running. It lives through the wait below.
  const InFlip inFlip(this);
  AWAIT(Seconds(0.9f));
}

Routine SoliderTaskScreen::Flip(int32 spread) {
  auto& tab = Of(curTaskType);
  // Buttons, bookmarks and drags all pass here, so this is where turning past either end stops,
  // such as spread -1 from the first one.
  if (bIsInFlip || spread == tab.spread || spread < 0 || spread >= Spreads()) co_return;
  SoundManager::PlayUISound(UISoundID::TaskChapterSwitch);
  Show(control->bookLeftRoot, false);
  Show(control->bookRightRoot, false);
  // Compares with the old spread to choose the direction, so it must come before the assignment
  // below.
  if (control->aniBook) control->aniBook->Play(spread < tab.spread ? "FlipLeftStay" : "FlipStay");
  tab.spread = spread;
  const InFlip inFlip(this);
  AWAIT(Seconds(0.7f));
}

void SoliderTaskScreen::OnDragPanel(Vector2) {
  const int32 side = PulledAside();
  if (bHaveDrag || side == 0) return;
  bHaveDrag = true;
  // A positive side turns back and a negative one forward.
  TurnTo(Of(curTaskType).spread - side);
}

// ---- Rewards

void SoliderTaskScreen::Claim(const Proto::Com::TaskInfo& claim) {
  if (claim.task_data() < claim.task_condition()) return Refuse("EcQuestNoCompleted");
  // Tab and claim are stored before sending, because the answer only says yes or no and the player
  // may have changed tabs by then. A later claim replaces an unanswered one.
  receiveTaskType = curTaskType;
  receiveTaskInfo = MakeShared<Proto::Com::TaskInfo>(claim);
  if (curTaskType == TASK_TYPE::DAILY)
    CClientSendMessage::SendReceiveDailyTaskReq(dailyTaskIndex, claim);
  else
    CClientSendMessage::SendReceiveAddupTaskReq(ProxyUser::Instance()->ServerTime(), claim);
}

void SoliderTaskScreen::HandleReceiveTask(bool _status) {
  // Taking the claim out means that it is used once; a further answer finds none and is ignored.
  const auto claim = std::exchange(receiveTaskInfo, nullptr);
  if (!claim) return;
  if (!_status) return Tip("uiTaskDayOver");  // it turned as he clicked
  auto& tab = Of(receiveTaskType);
  const int32 key = BuildKey(*claim);
  if (auto status = tab.status.Or(key)) {
    // Marks just the claimed reward, so the other can still be claimed. Without a status nothing
    // is marked or brought.
    claim->accept1() ? status->set_accept1(true) : status->set_accept2(true);
    auto task = std::ranges::find_if(tab.tasks, [key](auto& task) { return BuildKey(*task) == key; });
    if (task != tab.tasks.end())
      for (auto& [item, count] : claim->accept1() ? (*task)->RewardMap() : (*task)->Reward4PassportMap())
        CClientSendMessage::SendItemGetItemWithTip(item, count);
  }
  ShowBook();
}

// ---- Words

void SoliderTaskScreen::CountDown() {
  auto list = ProxyUser::Instance()->RecTaskAddup;
  if (curTaskType != TASK_TYPE::ADDUP || !list || !IsOpen(*list)) return;
  // For example, 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds, shown as 01:02:03:04.
  const auto left = static_cast<int32>(list->addupTaskEndTime - ProxyUser::Instance()->ServerTime());
  char text[32];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d:%02d", left / 86400, left % 86400 / 3600, left % 3600 / 60,
                left % 60);
  SetTxt(control->lblAddupTime, GetUIText("uiTaskTimeDown", {text}));
}

void SoliderTaskScreen::OnClickedSystemHelp() {
  Click();
  if (curTaskType == TASK_TYPE::DAILY) return GameUIRoots::ShowHelperDialog(GetUIText("uiDailyTaskRule"));
  // The rule names the start and end of the activity, so without a list there is no help to show.
  auto list = ProxyUser::Instance()->RecTaskAddup;
  if (!list) return;
  auto local = [](int64 second) { return TimeHere(second, "yyyy-MM-dd HH:mm:ss"); };
  GameUIRoots::ShowHelperDialog(GetUIText(
      "uiAddupTaskRule",
      {local(list->addupTaskStartTime) + "-" + local(list->addupTaskEndTime), std::to_string(AppGlobal::LotteryNeed)}));
}

SCREEN(SoliderTaskScreen);
