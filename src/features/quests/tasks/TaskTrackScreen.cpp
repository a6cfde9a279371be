/*
 * Keeps the panel beside the city in step with the first story task and the first branch task
 * under way, and acts on clicks. Refresh runs every half second while the component is enabled,
 * looks both tasks up anew, stores them in story_ and branch_ and redraws the texts. Go works from
 * those stored pairs and leads to the task, to an NPC or to the book. For story tasks that ask for
 * a talk, a sign is also placed above the NPC, loaded when first needed.
 */
#include "features/quests/tasks/TaskTrackScreen.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entity/player/EntityPlayerNPC.h"
#include "battle/unit/UnitNpcInfo.h"
#include "com/com_quest.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "cs/cs_event.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_quest.pb.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/city/MainCityScreen.h"
#include "features/city/NpcCtrl.h"
#include "features/quests/tasks/TaskScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Proto::Com::TaskType;

void TaskTrackScreen::Awake() {
  mControl = Get<TaskTrackControl>();
  // Drops the clicked object that BindClick passes, so that plain actions without parameters can
  // be bound.
  auto bind = [](Handle<Component> button, Action<> act) { BindClick(button, [act](Handle<SceneObject>) { act(); }); };
  // story_ is read at the click, not here, so the button acts on the task of the latest refresh.
  bind(mControl->btnQuestGo, Action<>(this, [this] { Go(story_, false); }));
  bind(mControl->btnBranchGo, Action<>(this, [this] { Go(branch_, true); }));
  bind(mControl->lbQuestName, [] { OpenBook(false); });
  bind(mControl->lbQuestDescribe, [] { OpenBook(false); });
  bind(mControl->lbBranchName, [] { OpenBook(true); });
}
void TaskTrackScreen::OnEnable() { InvokeRepeating(On<&TaskTrackScreen::Refresh>(this), 0, 0.5f); }
void TaskTrackScreen::OnDisable() { CancelInvoke(); }

// A task that is done leads to where it is handed in.
static void ShowWay(const Button& button, const Shared<Proto::Com::PendingQuestInfo>& task) {
  // No record counts as not done and gives the button its ordinary text.
  const bool isDone = task && task->is_completed();
  SetTxt(button.object->GetBelow<Label>(), GetUIText(isDone ? "uiTaskHandIn" : "uiSevenDayBtnGo"));
}

// The order matters: the two refreshes set the records that ShowWay reads and the active flags
// that decide whether allObj is shown.
void TaskTrackScreen::Refresh() {
  RefreshStory();
  RefreshBranch();
  ShowWay(*mControl->btnQuestGo, story_.pending);
  ShowWay(*mControl->btnBranchGo, branch_.pending);
  const bool isInHall = GameAppStateManager::IsIn(GameAppState::GuildCamp);  // no list of the city is there
  Show(mControl->allObj, !isInHall && (mControl->objBranch->ActiveSelf() || mControl->objQuest->ActiveSelf()));
}

void TaskTrackScreen::RefreshStory() {
  auto store = Store();
  const auto doing = store->GetInDoingTaskIds(TaskType::TaskType_Story);
  story_.pending = doing.empty() ? nullptr : doing[0];
  // Without a record the row is the next undone task, which the player can't start yet. If that is
  // null too, the story is over and its part is hidden.
  story_.row =
      story_.pending ? DataManager::Instance()->GetTaskById(story_.pending->data_id()) : store->GetMinUndoTaskId();
  Show(mControl->objQuest, story_.row != nullptr);  // branches go on after the story
  store->IsDoingNpcTask = story_.row && story_.pending && story_.row->complete_cond_type0() == Proto::CS::ET_TalkNpc;
  // IsDoingNpcTask is true only with a row and a record, so the record can be read after it. With
  // no row this passes false, which hides the sign before the return below.
  PointAtNpc(store->IsDoingNpcTask && !story_.pending->is_completed());
  if (!story_.row) return;
  auto& task = *story_.row;
  store->DoingNpcTaskName = GetUIText(task.name());
  // A task without a record waits for a level: an accept_cond_val1 of 12 puts 12 into the text.
  SetTxt(mControl->lbQuestDescribe, story_.pending
                                        ? GetUIText(task.quest_target())
                                        : GetUIText("提升至{0}级", {std::to_string(task.accept_cond_val1())}));
  SetTxt(mControl->lbQuestName, store->DoingNpcTaskName);
}

void TaskTrackScreen::RefreshBranch() {
  const auto doing = Store()->GetInDoingTaskIds(TaskType::TaskType_Branch);
  branch_.pending = doing.empty() ? nullptr : doing[0];
  // Unlike the story, a branch has no next task to announce, so without a record its part is
  // hidden.
  Show(mControl->objBranch, branch_.pending != nullptr);
  if (!branch_.pending) return;
  branch_.row = DataManager::Instance()->GetTaskById(branch_.pending->data_id());
  if (branch_.row) SetTxt(mControl->lbBranchName, GetUIText(branch_.row->name()));
}

// A sign hovers over whom the hero has to meet.
void TaskTrackScreen::PointAtNpc(bool show) {
  constexpr float kAbove = 0.15f;
  // show may be true only while story_.row is set, since the row names the NPC.
  auto npc =
      show ? AppGlobal::ActiveGameWrold->GetNpcByID(story_.row->complete_cond_param0()).As<EntityPlayerNPC>() : nullptr;
  if (show && !npc) return;  // in another scene
  // Both values are stored even before the sign exists, because the load ends later. The callback
  // then uses the newest ones: if the talk was completed meanwhile, the sign is created hidden.
  isCursorShown_ = show;
  if (show) cursorPosition = npc->NpcInfo->NavPosition() + Vector3::up * kAbove;
  if (hintCursor) {
    hintCursor->SetPosition(cursorPosition);
    hintCursor->SetActive(show);
  } else if (show && !std::exchange(isCursorAsked_, true)) {
    // std::exchange hands back the old flag while setting it, so the load is asked for once,
    // however many refreshes pass before it ends.
    ResourceManager::Instance()->LoadResource(
        "Prefab/Effects/$Scenes/EF_Find Role_NPC.prefab",
        Action<Shared<ResLoadParams>, Handle<Object>>(this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
          auto asset = loaded.As<SceneObject>();
          if (!asset) return;
          hintCursor = asset->Copy();
          hintCursor->name = "HintCursor";
          hintCursor->SetPosition(cursorPosition);
          hintCursor->SetActive(isCursorShown_);
        }));
  }
}

void TaskTrackScreen::Go(const Tracked& task, bool isBranch) {
  constexpr int32 kToNpc = 2;
  Click();
  if (!task.row || !AppGlobal::m_MainPlayer) return;
  // A story task waiting for its level has a row but no record. There is nowhere to go yet, so the
  // book opens, where the story page shows the level needed.
  if (!task.pending) return OpenBook(false);
  if (!task.pending->is_completed()) {
    StoryLevelScreen2::ClearShowChapter();
    TaskScreen::OnTaskGo(*task.row);
  } else if (task.row->commit_mode_type() == kToNpc) {
    // A completed task with commit mode 2 is handed in at the NPC given by commit_mode_val; other
    // completed tasks are handed in from the book.
    NpcCtrl::MoveToNPC(task.row->commit_mode_val(), nullptr, true);
  } else {
    OpenBook(isBranch);
  }
}

void TaskTrackScreen::OpenBook(bool isBranch) {
  MainCityScreen::StopGotoStory();
  if (!isBranch) {
    GameUIRoots::Open<TaskScreen>();
    return;
  }
  // The branch tab can be chosen only once the book is there, so this waits for the post step,
  // which looks the book up and does nothing if there is none.
  GameUIRoots::Open<TaskScreen>({.post = [] {
    if (auto book = GameUIRoots::Get<TaskScreen>()) book->ShowBranchScreen();
  }});
}
