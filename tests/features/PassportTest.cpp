#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "cs/cs_role.pb.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/quests/passport/PassportTaskItem.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/hall/RoomSelectModePanel.h"
#include "features/shop/RewardDisplayScreen.h"
#include "features/shop/RewardDisplayScreenControl.h"
#include "localserver/rules/Days.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "net/send/Passport.h"
#include "net/send/Quests.h"
#include "tests/features/Growth.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

class PassportTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    Ask();
  }
  static Shared<PassportInfoManager> Passport() { return Store()->PassportInfo(); }
  static void Ask() {
    CClientSendMessage::SendPassportInfoGetReq();
    EXPECT_TRUE(Play([] { return Passport()->IsInActivity(); }));
  }
  template <class Screen>
  static void Dismiss() {
    EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<Screen>()); }));
    GameUIRoots::Close<Screen>();
    World::Advance(0.02f);
  }
};

TEST_F(PassportTest, QuestsBringLevelsAndLevelsBringRewards) {
  auto screen = GameUI::Show<PassportScreen>();
  auto& c = *screen->control;
  World::AdvanceFor(0.2f);
  EXPECT_EQ(c.itemList.at(0)->GetRewardLevel(), 1);
  EXPECT_EQ(c.itemList.at(6)->GetRewardLevel(), 7);

  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::MonsterKillByInstanceType, 100, 0, 0);
  ASSERT_TRUE(Play([] { return Passport()->IsHavePassportQuestReward(); }));
  ASSERT_TRUE(Click(c.btnDailyQuest));
  auto rows = c.goDailyQuestPanel->GetAllBelow<PassportTaskItem>();
  ASSERT_TRUE(Click((*std::ranges::find_if(rows, [](auto& row) { return row->btnClaim->ActiveSelf(); }))->btnClaim));
  ASSERT_TRUE(Click(c.btnClaimAllQuestReward));  // is quicker, and leaves that one nothing to ask for
  EXPECT_FALSE(Play([] { return UINetWaitting::HasResponse(CT_PassportActivity, CC_PassportOneTaskRewardGetRes); }, 2));
  ASSERT_TRUE(Play([] { return Passport()->CurrentLevel() > 1; }));
  Dismiss<GetItemScreen>();
  Hands::Press(Keys::Escape);  // this news, not the page
  ASSERT_TRUE(Play([&] { return !c.levelUpTip->object->ActiveSelf(); }));
  ASSERT_TRUE(GameUIRoots::Get<PassportScreen>());
  const int32 level = Passport()->CurrentLevel();
  EXPECT_FALSE(Passport()->IsHavePassportQuestReward());

  EXPECT_GE(Passport()->DailyReceiveExp(), 100);
  ASSERT_TRUE(Click(c.chestRewardItems.at(0)->btnReward));
  Dismiss<GetItemScreen>();
  ASSERT_TRUE(Click(c.chestRewardItems.at(0)->btnReward));  // only shows what was in it
  EXPECT_TRUE(c.rewardPreviewPanel->ActiveSelf());
  ASSERT_TRUE(Click(c.btnCloseRewardPanel));

  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(c.btnReward));
  ASSERT_TRUE(Click(c.btnGetAllRewards));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<RewardDisplayScreen>()); }));
  EXPECT_GT(Count(1001), gold);
  EXPECT_FALSE(Passport()->IsHaveReward());

  // The second list shows what an edition would bring, and leads to it.
  ASSERT_TRUE(Click(GameUIRoots::Get<RewardDisplayScreen>()->control->btnPassportBuy));
  ASSERT_TRUE(Click(c.passportBuyPanel->btnBuyHigh));
  ASSERT_TRUE(Play([] { return Passport()->BuyType() == PBT_High; }));
  Dismiss<RewardDisplayScreen>();
  EXPECT_TRUE(c.passportMainPanel->ActiveSelf());
  EXPECT_TRUE(Passport()->IsHaveReward());
  ASSERT_TRUE(Click(c.btnGetAllRewards));
  Dismiss<GetItemScreen>();

  // All of it lasts, and nothing can be had twice.
  const std::string owned = Owned();
  EXPECT_EQ(OwnedAfterLogin(), owned);
  Ask();
  EXPECT_EQ(Passport()->CurrentLevel(), level);
  EXPECT_FALSE(Passport()->IsHaveReward());
  EXPECT_FALSE(Passport()->IsHavePassportQuestReward());
  CClientSendMessage::SendPassportAllRewardsGetReq();
  CClientSendMessage::SendPassportDailyChestRewardGetReq(1);
  CClientSendMessage::SendPassportOneQuestRewardGetReq(Proto::Com::QT_PassportDaily, 7001, 0);
  CClientSendMessage::SendPassportHighBuyReq(PBT_Normal);
  Settle();
  EXPECT_EQ(Owned(), owned);
}

TEST_F(PassportTest, AClaimOutlivesItsPage) {
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::MonsterKillByInstanceType, 100, 0, 0);
  ASSERT_TRUE(Play([] { return Passport()->IsHavePassportQuestReward(); }));
  auto& c = *GameUI::Show<PassportScreen>()->control;
  ASSERT_TRUE(Click(c.btnDailyQuest));
  auto rows = c.goDailyQuestPanel->GetAllBelow<PassportTaskItem>();
  ASSERT_TRUE(Click((*std::ranges::find_if(rows, [](auto& row) { return row->btnClaim->ActiveSelf(); }))->btnClaim));
  GameUIRoots::Close<PassportScreen>();
  EXPECT_TRUE(Play([] { return Passport()->DailyReceiveExp() > 0; }));
}

TEST_F(PassportTest, TheKeyForBackClosesTheEditions) {
  auto screen = GameUI::Show<PassportScreen>();
  auto& c = *screen->control;
  World::AdvanceFor(0.2f);
  ASSERT_TRUE(Click(c.btnUnlock));
  World::AdvanceFor(1);
  ASSERT_TRUE(c.passportBuyPanel->object->ActiveInHierarchy());
  ASSERT_TRUE(c.passportBuyPanel->fashionPanel->ActiveInHierarchy());
  Hands::Press(Keys::Escape);  // the whole page, not only its figure
  World::AdvanceFor(0.3f);
  EXPECT_FALSE(c.passportBuyPanel->object->ActiveInHierarchy());
  EXPECT_TRUE(c.passportMainPanel->ActiveInHierarchy());
}

TEST_F(PassportTest, OffersWhatTheNextSeasonWears) {
  auto& c = *GameUI::Show<PassportScreen>()->control;
  World::AdvanceFor(0.2f);
  ASSERT_TRUE(Click(c.btnUnlock));
  ASSERT_TRUE(Play([&] { return c.passportBuyPanel->fashionPanel->ActiveInHierarchy(); }));
  const std::string clothes = c.passportBuyPanel->lbRewardName->Text();
  local::clockAhead = Passport()->LeftActivityTime() + 1;
  CClientSendMessage::SendPassportInfoGetReq();
  EXPECT_TRUE(Play([&] { return c.passportBuyPanel->lbRewardName->Text() != clothes; }));
  local::clockAhead = 0;
}

// The next one that isn't in sight, also when the rows jump back.
TEST_F(PassportTest, PromisesTheNextGreatReward) {
  auto& c = *GameUI::Show<PassportScreen>()->control;
  auto promises = [&](int32 level) { return Play([&] { return c.stageRewardItem->GetRewardLevel() == level; }); };
  EXPECT_TRUE(promises(10));
  CClientSendMessage::SendPassportBuyExpReq(4);
  EXPECT_TRUE(promises(20));
  CClientSendMessage::SendItemGetItem(1000, 5000);
  CClientSendMessage::SendPassportBuyExpReq(25);
  EXPECT_TRUE(promises(-1));  // the chests behind the last level
  ASSERT_TRUE(Click(c.stageRewardItem->itemRepeatChest->btnIcon));
  EXPECT_TRUE(Play([] { return !Passport()->IsHaveRepeatReward(); }));
  local::clockAhead = Passport()->LeftActivityTime() + 1;
  CClientSendMessage::SendPassportInfoGetReq();
  EXPECT_TRUE(promises(10));
  local::clockAhead = 0;
}

TEST_F(PassportTest, TheGameHallShowsWhatIsClaimedThere) {
  auto hall = GameUI::Show<RoomScreen>()->mPanelRoot->GetBelow<RoomSelectModePanel>();
  EXPECT_EQ(hall->DailyTaskItem->GetQuestInfo()->ClaimState(), RewardState::AbleClaim);  // what waits comes first
  CClientSendMessage::SendPassportBuyExpReq(4);
  CClientSendMessage::SendItemGetItem(1000, 5000);
  CClientSendMessage::SendPassportBuyExpReq(25);
  ASSERT_TRUE(Play([] { return Passport()->CurrentLevel() == 30; }));
  ASSERT_TRUE(Click(hall->stageRewardItem->lowRewardItem->btnIcon));
  Dismiss<GetItemScreen>();
}

TEST_F(PassportTest, OpensOnThePageThatIsWanted) {
  PassportScreen::openType = 1;
  auto screen = GameUI::Show<PassportScreen>();
  EXPECT_TRUE(screen->control->goDailyQuestPanel->ActiveSelf());
  EXPECT_FALSE(screen->control->goRewardPanel->ActiveSelf());
}

TEST_F(PassportTest, NewChallengesAreMarkedOnce) {
  auto marks = [] {
    PassportScreen::openType = 2;
    auto screen = GameUI::Show<PassportScreen>();
    World::AdvanceFor(0.2f);
    Ask();
    Settle();
    size_t count = 0;
    for (auto& row : screen->control->gridSeasonQuestList->object->GetAllBelow<PassportTaskItem>())
      count += row->goRefresh->ActiveSelf();
    screen->OnClose();
    World::Advance(0.02f);
    return count;
  };
  EXPECT_GT(marks(), 0u);
  EXPECT_EQ(marks(), 0u);
}

TEST_F(PassportTest, BoughtLevelsDontMakeTheNextOneDearer) {
  const int32 needed = Passport()->ExpNextLevel();
  CClientSendMessage::SendPassportBuyExpReq(4);
  ASSERT_TRUE(Play([] { return Passport()->CurrentLevel() == 5; }));
  EXPECT_EQ(Passport()->ExpNextLevel(), needed);
  Ask();
  Settle();
  EXPECT_EQ(Passport()->ExpNextLevel(), needed);

  const int32 levels = Passport()->MaxLevel();  // so that he is past the last one
  for (int32 i = 0; i < 3; i++) CClientSendMessage::SendItemGetItem(1000, 10000);
  CClientSendMessage::SendPassportBuyExpReq(levels);
  ASSERT_TRUE(Play([&] { return Passport()->CurrentLevel() == 5 + levels; }));
  for (bool isFirst : {true, false}) {
    EXPECT_EQ(Passport()->IsHaveReward(), isFirst);
    CClientSendMessage::SendPassportAllRewardsGetReq();
    Settle();
  }
}

// Nobody goes through them one by one.
TEST_F(PassportTest, NumbersMayBeAsHighAsTheServerLikes) {
  const auto start = std::clock();  // of this program: the machine may be busy
  auto earned = MakeShared<ResPassportOneTaskRewardGet>();
  earned->set_level(INT32_MAX);
  Passport()->HandlePassportOneQuestRewardGet(earned);
  EXPECT_TRUE(Passport()->IsHaveRepeatReward());
  EXPECT_FALSE(Passport()->StillToCome().empty());  // an edition still brings the last level's
  auto record = MakeShared<RoleBaseInfoTrap>();
  *record->mutable_role_info() = *Store()->RoleBaseInfo;
  record->mutable_role_info()->set_level(INT32_MAX);
  Guard("without a hero", [&] { Store()->HandleRoleBaseChange(record); });
  InstanceDropList drops;
  drops.add_drop_list()->set_item_count(INT32_MAX);
  drops.mutable_drop_list(0)->set_is_equip(true);
  EXPECT_FALSE(SceneDropingManager::ComputeDrop(1, drops).empty());
  EXPECT_LT(std::clock() - start, 5 * CLOCKS_PER_SEC);
}

// An answer that says nothing leaves the screen usable, and closed it gives back what it took.
TEST_F(PassportTest, RepliesThatAreEmptyRefusedOrLate) {
  auto screen = GameUI::Show<PassportScreen>();
  auto& c = *screen->control;
  server.Disturb(CT_PassportActivity, CC_PassportInfoGetRes, {.body = std::string()});
  CClientSendMessage::SendPassportInfoGetReq();
  Settle();
  for (auto& button : {c.btnDailyQuest, c.btnChalQuest, c.btnReward}) EXPECT_TRUE(Click(button));
  server.Disturb(CT_PassportActivity, CC_PassportAllRewardsGetRes, {.copies = 0});
  CClientSendMessage::SendPassportAllRewardsGetReq();
  screen->OnClose();
  World::AdvanceFor(20);
  GameUIRoots::CloseCurrentDialog();
  EXPECT_FALSE(UINetWaitting::HasResponse(CT_PassportActivity, CC_PassportAllRewardsGetRes));
  EXPECT_FALSE(GameUIRoots::Get<PassportScreen>());
}

// Progress is told as so much more, for every quest of that number.
TEST_F(PassportTest, ProgressAddsUp) {
  auto trap = MakeShared<TrapPassportQuestInfo>();
  auto& news = *trap->add_progress_info();
  news.set_quest_type(Proto::Com::QT_PassportDaily);
  auto& entry = *news.add_progress();
  entry.set_key(7002);
  entry.set_value(1);
  auto done = [] {
    for (auto& quest : Passport()->GetPassportQuestListByType(Proto::Com::QT_PassportDaily))
      if (quest->QuestId() == 7002) return quest->CompleteCount();
    return -1;
  };
  Passport()->HandlePassportQuestInfoTrap(trap);
  EXPECT_EQ(done(), 1);
  Passport()->HandlePassportQuestInfoTrap(trap);
  EXPECT_EQ(done(), 2);
}

}  // namespace
