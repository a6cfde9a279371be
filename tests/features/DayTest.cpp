// A new role's first day, with clicks: the login's reward, a chapter of the story, the season.
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/activities/events/EventScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/guide/GuideMgr.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/PassportScreen.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/passport/PassportScreenControl.h"
#include "features/shop/RewardDisplayScreen.h"
#include "features/shop/RewardDisplayScreenControl.h"
#include "net/send/Quests.h"
#include "story/PlotDialogControl.h"
#include "story/PlotDialogScreen.h"
#include "tests/account/Road.h"

namespace {

class Day : public Road {
 protected:
  static MainCityPanelScreenControl& City() { return *GameUIRoots::Get<MainCityScreen>()->control; }
  static QuestTrackScreen& Tracker() { return *City().questPanel; }
  template <class Screen>
  static auto ControlOf() {
    auto screen = GameUIRoots::Get<Screen>();
    return screen ? screen->control : nullptr;
  }
  // A widget of a screen, once that is open.
  template <class Screen, class Find>
  static auto In(Find find) {
    return [find] {
      auto control = ControlOf<Screen>();
      return control ? find(*control) : decltype(find(*control))();
    };
  }
  static void Untaught() {
    if (auto guide = GuideMgr::Instance) guide->object->SetActive(false);
  }
  template <class Screen>
  static bool IsGone() {
    return Play([] { return !GameUIRoots::Get<Screen>(); }, 10);
  }
  static void TakeItems() {
    ASSERT_TRUE(Click(In<GetItemScreen>([](auto& c) { return c.btnClose; })));
    ASSERT_TRUE(IsGone<GetItemScreen>());
  }
  static void GoBack() {
    ASSERT_TRUE(Click([] { return TittleBar::instance->btnClose; }));
  }
  static void WinLevel(const char* level) {
    ASSERT_NO_FATAL_FAILURE(EnterLevel(level));
    ASSERT_NO_FATAL_FAILURE(WinAndReturn());
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<MainCityScreen>()); }, 30));
    Untaught();
  }
};

TEST_F(Day, LeadsFromTheLoginOverTheStoryToTheSeason) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  ASSERT_NO_FATAL_FAILURE(GoToSlots());
  ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && GameUIRoots::Get<MainCityScreen>(); }, 60));
  Untaught();

  // The login
  ASSERT_TRUE(Click([] { return City().btnTopRightEvent; }));
  ASSERT_TRUE(Click([]() -> Handle<SceneObject> {
    auto page = GameUIRoots::Instance->object->GetBelow<EventPageNewPlayerLogin>();
    return page && !page->rewardItemList.empty() ? page->rewardItemList[0]->btnIcon : nullptr;
  }));
  ASSERT_NO_FATAL_FAILURE(TakeItems());
  GameUIRoots::Get<EventScreen>()->OnClose();

  // The story's quests; then somebody in the harbour opens the next chapter
  ASSERT_NO_FATAL_FAILURE(WinLevel("Level1011"));
  using enum QuestCompleteType;
  CClientSendMessage::SendQuestInfoUpdateReq(std::vector<QuestDeed>{  // more of them, which take their time
      {MonsterKillByInstanceType, 30}, {DodgeUse, 10}, {InstanceLeaveById, 1, 1012, 1}});
  for (int32 id : {1001, 1002, 1003, 1004}) {
    ASSERT_TRUE(Play([&] { return Tracker().CurChapterQuest()->QuestId() == id; }));
    ASSERT_TRUE(Click([] { return Tracker().chapter.claim->ActiveSelf() ? Tracker().chapter.button : nullptr; })) << id;
  }
  ASSERT_TRUE(Play([] { return Tracker().CurChapterQuest()->ChapterUnlockInfo.isAsked; }));
  ASSERT_TRUE(Click([] { return Tracker().chapter.button; }));  // the hero walks there
  ASSERT_TRUE(Click([] { return City().lbNPCFuncHead; }));
  Play([] { return false; }, 2);  // something is said
  ASSERT_TRUE(Click(In<PlotDialogScreen>([](auto& c) { return c.BtnSkip; })));
  ASSERT_NO_FATAL_FAILURE(TakeItems());
  EXPECT_EQ(Tracker().CurChapterQuest()->QuestId(), 2001);

  // The season
  ASSERT_TRUE(Click([] { return Tracker().passport.title; }));
  ASSERT_TRUE(Click(In<PassportScreen>([](auto& c) { return c.btnClaimAllQuestReward; })));
  ASSERT_NO_FATAL_FAILURE(TakeItems());
  auto& season = *ControlOf<PassportScreen>();
  if (season.levelUpTip->object->ActiveInHierarchy()) {
    ASSERT_TRUE(Click([&] { return season.levelUpTip->btnConfirm; }));
  }
  ASSERT_TRUE(Click([&] { return season.btnReward; }));
  ASSERT_TRUE(Click([&] { return season.btnGetAllRewards; }));
  ASSERT_TRUE(Click(In<RewardDisplayScreen>([](auto& c) { return c.btnPassportClose; })));
  ASSERT_NO_FATAL_FAILURE(GoBack());
}

}  // namespace
