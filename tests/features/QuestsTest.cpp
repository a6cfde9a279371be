#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "com/com_achievement.pb.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/TableEnums.h"
#include "data/data_quest.pb.h"
#include "data/data_quest_part.pb.h"
#include "engine/input/Input.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/guide/GuideMgr.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/QuestScreen.h"
#include "features/quests/QuestScreenControl.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/quests/RewardState.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/quests/achievements/AchievementScreen.h"
#include "features/quests/achievements/AchievementScreenControl.h"
#include "features/quests/sevendays/SevenDayPartyScreenControl.h"
#include "features/quests/soldier/SoliderTaskScreen.h"
#include "features/quests/soldier/SoliderTaskScreenControl.h"
#include "features/quests/tasks/TaskPanelScreenControl.h"
#include "features/quests/tasks/TaskScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Items.h"
#include "net/send/Login.h"
#include "net/send/Quests.h"
#include "net/web/WebServices.h"
#include "tests/features/Growth.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"

using namespace Proto::CS;
using enum Proto::Com::TaskType;

namespace {

class QuestsTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    ASSERT_TRUE(Play([] { return !Store()->GetInDoingTaskIds(TaskType_Story).empty(); }));
  }
  static void Do(QuestCompleteType deed, int32 count, int32 second = 0) {
    CClientSendMessage::SendQuestInfoUpdateReq(deed, count, second, 0);
    Settle();
  }
};

TEST_F(QuestsTest, WhatWasDoneInATrialCountsInTheCity) {
  QuestNetInfo::dodgeCount = 4;
  QuestNetInfo::killCount = 3;
  GameUI::Show<MainCityScreen>();
  EXPECT_TRUE(Play([] {
    auto counts = [](QuestCompleteType type, int32 count) {
      return std::ranges::any_of(Store()->QuestInfo()->dailyQuestList, [&](auto& quest) {
        return quest->CompleteType() == type && quest->CompleteCount() == count;
      });
    };
    return counts(QuestCompleteType::DodgeUse, 4) && counts(QuestCompleteType::MonsterKillByInstanceType, 3);
  }));
}

TEST_F(QuestsTest, ADayIsDoneAndItsChestsOpen) {
  Do(QuestCompleteType::InstanceLeaveById, 2, 1011);
  Do(QuestCompleteType::MonsterKillByInstanceType, 20);
  const auto tracked = Store()->QuestInfo()->GetCurrentDailyQuest();
  EXPECT_EQ(tracked->CompleteCount(), tracked->MaxCount());
  auto screen = GameUI::Show<QuestScreen>();
  EXPECT_EQ(Store()->QuestInfo()->GetCurrentDailyQuest()->QuestId(), tracked->QuestId());
  ASSERT_TRUE(Click(screen->control->btnDailyQuest));
  auto& page = *screen->control->dailyQuestPanel;
  int32 claimed = 0;
  for (auto& quest : page.gridQuestList->object->GetAllBelow<QuestInfoItem>())
    if (quest->GetQuestState() == RewardState::AbleClaim) {
      Hands::Press(Keys::Return);  // the first of them
      ASSERT_TRUE(Play([&] { return quest->GetQuestState() == RewardState::Claimed; }));
      claimed++;
    }
  QuestTrackScreen::Claim(
      {Proto::Com::QT_PassportDaily, MakeShared<Proto::Com::QuestInfo>(), Data::QuestPart()});  // asks nobody
  for (auto& quest : page.gridQuestList->object->GetAllBelow<QuestInfoItem>())
    if (quest->btnGuide->ActiveInHierarchy()) {
      Hands::Click(quest->btnGuide);
      break;
    }
  EXPECT_TRUE(GameUIRoots::Get<QuestScreen>()) << "a double click on the last reward led away";
  EXPECT_GE(claimed, 3);
  EXPECT_GE(Store()->RoleBaseInfo->camp_exp(), 50);
  EXPECT_FALSE(page.IsHaveQuestReward());
  screen->Update();  // as at midnight
  EXPECT_EQ(page.gridQuestList->object->GetAllBelow<QuestInfoItem>().back()->GetQuestState(), RewardState::Claimed);

  auto chest = page.gridChestList->object->GetAllBelow<ChestInfoItem>().at(0);
  ASSERT_TRUE(Click(chest->btnClaim));
  ASSERT_TRUE(Play([&] { return chest->btnClaimed->ActiveSelf(); }));
  ASSERT_TRUE(Click(chest->btnClaimed));
  screen->Update();
  EXPECT_TRUE(page.goPreview->ActiveSelf()) << "midnight takes away what a chest holds";

  // So is the story, chapter by chapter
  auto& story = *Store()->QuestInfo();
  for (int32 chapter = 0; std::exchange(chapter, story.chapterId) != story.chapterId;) {
    for (auto& quest : QuestNetInfo::Quests(story.chapterQuestList)) {
      CClientSendMessage::SendQuestInfoUpdateReq(quest->CompleteType(), quest->MaxCount(), quest->Param2(), 1);
      CClientSendMessage::SendQuestChapterRewardGetReq(quest->QuestId());
    }
    CClientSendMessage::SendQuestChapterUnlockReq();
    Settle();
  }
  EXPECT_GT(story.chapterId, 1);

  const std::string owned = Owned();
  EXPECT_EQ(OwnedAfterLogin(), owned);
  CClientSendMessage::SendQuestDailyRewardGetReq(5001);
  CClientSendMessage::SendQuestDailyChestRewardGetReq(0);
  CClientSendMessage::SendQuestChapterUnlockReq();
  Settle();
  EXPECT_EQ(Owned(), owned);
}

TEST_F(QuestsTest, TheBookHandsInAStoryTaskAndShowsTheNext) {
  for (int32 level : {1011, 1012}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  const int64 gold = Count(1001);
  auto book = GameUI::Show<TaskScreen>();
  World::AdvanceFor(1.5f);
  ASSERT_TRUE(Click(book->control->storyPanel->btnComplete));
  ASSERT_TRUE(Play([&] { return Count(1001) > gold; }));
  ASSERT_TRUE(Play([] { return Store()->GetTaskPendingById(100102, TaskType_Story) != nullptr; }));

  book = GameUI::Show<TaskScreen>();
  World::AdvanceFor(1.5f);
  auto& page = *book->control->storyPanel;
  EXPECT_TRUE(page.btnComplete->ActiveInHierarchy());  // he has been there already
  Hands::Click(book->control->btnBranch->object);
  World::AdvanceFor(1.5f);
  EXPECT_TRUE(book->control->branchPanel->goChapterRight->ActiveInHierarchy());
  ASSERT_TRUE(Click(book->control->branchPanel->btnComplete));
  ASSERT_TRUE(Play([] { return !Store()->GetTaskPendingById(200101, TaskType_Branch); }));
  EXPECT_EQ(Store()->GetMinUndoTaskId()->id(), 100102);  // branches don't end the story

  // What has been handed in is so for good.
  const std::string owned = OwnedAfterLogin();
  CClientSendMessage::SendQuestCommint(100101);
  Settle();
  EXPECT_EQ(Owned(), owned);
}

// Two towers share a screen.
TEST_F(QuestsTest, ATaskLeadsToItsOwnTower) {
  for (auto [task, tower] : {std::pair{100105, EndlessType::talent}, {100104, EndlessType::skill}}) {
    TaskScreen::OnTaskGo(*DataManager::GetTaskById(task));
    EXPECT_EQ(EndlessCloisterScreen::EndlessTypeCur, tower) << task;
    EXPECT_TRUE(Play([] { return GameUIRoots::Get<EndlessCloisterScreen>(); }));
    GameUIRoots::Close<EndlessCloisterScreen>();
  }
}

TEST_F(QuestsTest, TheCityTellsTheEndOfTheFirstChapter) {
  constexpr int32 kChapterTold = 14;
  auto comeHome = [] {
    AppGlobal::nLevelID = AppGlobal::MainCityId();
    Store()->CurrentGuide.completeRings = {11, 12};
    Store()->TriggerGuideEventInMainCity();
    World::AdvanceFor(0.5f);
    return GuideMgr::Instance->GetCurrentGuideRing();
  };
  for (int32 level : {1011, 1012}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  EXPECT_EQ(comeHome(), 0);
  ASSERT_NO_FATAL_FAILURE(Pass(1013));
  EXPECT_EQ(comeHome(), kChapterTold);
}

TEST_F(QuestsTest, ABadgeIsHadOnce) {
  constexpr int32 kItem = 1321;
  auto screen = GameUI::Show<AchievementScreen>();
  const std::string front = screen->control->TypesDes->Text();
  Do(QuestCompleteType::MonsterKillByInstanceType, 500);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(screen->control->TypesDes->Text(), front) << "the ring has turned by itself";
  auto badge = screen->control->GAGTypeControls.at(0)->DragItem->object;
  ASSERT_TRUE(Click(badge));
  ASSERT_TRUE(Play([] { return Count(kItem) == 1; }));
  World::AdvanceFor(0.5f);
  Hands::Click(badge);  // now it shows what counted for it
  EXPECT_TRUE(screen->control->ItemScreen->ActiveSelf());
  const std::string first = screen->control->lbCurrSingleProgess->Text();
  Hands::Click(screen->control->GAGItemControls.at(3)->DragItem->object);
  World::AdvanceFor(0.5f);
  EXPECT_NE(screen->control->lbCurrSingleProgess->Text(), first) << "a click beside the front shows that one";
  auto drag = screen->control->GAGItemControls.at(4)->DragItem;
  for (int i = 0; i < 5; i++) {  // the ring ends with the last achievement
    drag->PressPanel(true);
    drag->DragPanel({300, 0});
    drag->PressPanel(false);
    World::AdvanceFor(0.5f);
    EXPECT_NE(screen->control->lbCurrSingleProgess->Text(), "");
  }

  OwnedAfterLogin();
  ASSERT_TRUE(Play([] {
    auto record = AchievementMangaer::GetAchievementInfoByid(1);
    return record && record->is_got();
  }));
  CClientSendMessage::SendItemGetItem(kItem, 1);
  Settle();
  EXPECT_EQ(Count(kItem), 1);
}

// The book of daily tasks, with everything as the servers have it.
TEST_F(QuestsTest, TheBookOfDailyTasksTurnsAndPaysOnce) {
  for (auto& [name, address] : WebServices::Get().Dev)
    address = "http://127.0.0.1:" + std::to_string(server.GetPorts().web) + "/";
  CClientSendMessage::SendSyncServerTimeReq();
  ASSERT_TRUE(Play([] { return ProxyUser::Instance()->IsServerTimeKnown(); }));
  auto deeds = DailyTaskManager::Instance();
  deeds->FetchTasks();
  ASSERT_TRUE(Play([&] { return ProxyUser::Instance()->RecTaskDaily && deeds->taskData; }));

  auto openBook = [] {
    auto book = GameUI::Show<SoliderTaskScreen>();
    Play([&] { return !UINetWaitting::KeepsInputAway(); });
    World::AdvanceFor(1.5f);
    return book;
  };
  auto book = openBook();
  auto* c = &*book->control;
  EXPECT_NE(c->bookLeftRoot->taskProgress->Text().find("[1f7a2e]1"), std::string::npos);
  auto reads = [](const std::string& text) {
    auto tips = GameUIRoots::Instance->object->GetBelow<UISuspendTextMgr>(true)->tipsGrid->object;
    return Play([&] {
      return std::ranges::any_of(tips->GetAllBelow<Label>(), [&](auto& tip) { return tip->Text() == text; });
    });
  };
  Hands::Click(c->bookRightRoot->btnAccept->object);  // not done yet
  EXPECT_FALSE(UINetWaitting::KeepsInputAway());
  EXPECT_TRUE(reads("The quest isn't done yet"));
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(c->bookLeftRoot->btnAccept));
  ASSERT_TRUE(Play([&] { return Count(1001) == gold + 1000; }));
  EXPECT_TRUE(reads("Gold×1000"));
  EXPECT_TRUE(c->bookLeftRoot->iconAccept->ActiveSelf());
  EXPECT_FALSE(c->bookLeftRoot->iconPassport->ActiveSelf());

  Drag(c->bookRightRoot->taskIndex->object, c->bookLeftRoot->taskIndex->object);
  World::AdvanceFor(1);
  EXPECT_EQ(c->bookLeftRoot->taskIndex->Text(), "3");
  book->OnClose();
  World::Advance(0.02f);
  EXPECT_TRUE(openBook()->control->bookLeftRoot->iconAccept->ActiveSelf());
  ProxyUser::Instance()->RecTaskDaily = nullptr;
}

TEST_F(QuestsTest, ThePartyOfTheFirstDaysGivesAndSellsOnce) {
  CClientSendMessage::SendGetSevenDayInfoReq();
  ASSERT_TRUE(Play([] { return static_cast<bool>(Store()->ActivitySevenDay); }));
  auto& c = *GameUI::Show<SevenDayPartyScreen>()->control;
  auto gift = [&] { return c.template1->grid->object->GetBelow<SevenDayOneTask>(); };
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(gift()->btnGet));
  ASSERT_TRUE(Play([&] { return Count(1001) > gold && gift()->spGot->ActiveSelf(); }));
  EXPECT_FALSE(gift()->btnGet->ActiveSelf());

  ASSERT_TRUE(Click(c.btnTabs[1]));
  for (auto task : c.template1->grid->object->GetAllBelow<SevenDayOneTask>())
    EXPECT_TRUE(task->btnGo->ActiveSelf() || task->btnGet->ActiveSelf() || task->spGot->ActiveSelf() ||
                task->lbStatusInfo->object->ActiveSelf())
        << task->lbTask->Text();

  constexpr int32 kOffer = 2002;
  ASSERT_TRUE(Click(c.btnTabs[3]));
  const int64 before = Count(kOffer);
  ASSERT_TRUE(Click(c.template2->btnBuy));
  Click(c.template2->btnBuy);  // unless the answer is there already
  Settle();
  EXPECT_EQ(Count(kOffer), before + 5);

  constexpr int32 kBranch = 200101;
  Pass(1011);
  TaskScreen::OnTaskCommit(*DataManager::GetTaskById(kBranch));
  Settle();
  c.template1->goOneTask->ShowQuest(kBranch);
  EXPECT_EQ(c.template1->goOneTask->lbTaskNumber->Text(), "(1/1)") << "it has been claimed";
}

// When there is something to claim of the first seven days.
TEST_F(QuestsTest, SevenDaysKnowWhatCanBeClaimed) {
  auto state = MakeShared<SevenDaysStateRes>();
  state->set_days(3);
  for (int32 i = 0; i < 7; i++) state->add_chests(true);
  Store()->HandleSevenDaysState(state);
  EXPECT_FALSE(Store()->haveSevenDaysRewardWaitRecive);
  state->set_chests(6, false);
  state->set_stars(100);
  Store()->CheckSevenDaysReward();
  EXPECT_TRUE(Store()->haveSevenDaysRewardWaitRecive);
  state->set_days(11);  // over
  Store()->CheckSevenDaysReward();
  EXPECT_FALSE(Store()->haveSevenDaysRewardWaitRecive);

  auto progress = MakeShared<QuestProgress>();
  progress->set_questid(7);
  progress->set_progress(2);
  Store()->UpdateSevenDayQuestProgress({progress});
  progress->set_progress(3);
  Store()->UpdateSevenDayQuestProgress({progress});
  EXPECT_EQ(state->dailydata_size(), 1);
  EXPECT_EQ(Store()->GetSevenDayQuestInfo(7)->completecount(), 3);
}

}  // namespace
