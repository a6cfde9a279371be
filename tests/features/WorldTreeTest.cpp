/*
 * Checks the rewards of the world tree on the screen and on the server, and the tool bar over a
 * guide film. Most tests write the progress straight into the store and then open the screen, so
 * that they don't depend on an answer. One test goes the other way: it empties the store and lets
 * the server fill it. The dial is moved by drags and judged by its angle and by the worlds on its
 * buttons.
 */
#include "cs/cs_area.pb.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "engine/ui/Widgets.h"
#include "features/activities/GuideMovieScreen.h"
#include "features/activities/GuideMovieScreenControl.h"
#include "features/activities/version/WorldTreeRewardControl.h"
#include "features/activities/version/WorldTreeRewardScreen.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/City.h"
#include "tests/features/Growth.h"

using namespace Proto::CS;

namespace {

class WorldTreeTest : public Growth {
 protected:
  // Replaces all progress at once: steps that aren't named are missing, and an empty list gives an
  // empty record, not a null one.
  static void Know(std::initializer_list<std::pair<int32, int32>> states) {
    auto info = MakeShared<GetTreeProgressInfoRes>();
    for (auto& [step, state] : states) {
      auto& entry = *info->add_tree_progress_info();
      entry.set_key(step);
      entry.set_value(state);
    }
    Store()->TreeProgressInfo = info;
  }
  static std::string Looks(const WorldTreeRewardControl& c) {  // of the steps: unlocked, to be looked at, neither
    std::string looks;
    // Unlocked wins if both marks are on. A step with neither gives '-', so seven steps make seven
    // letters.
    for (auto& step : c.trProgresRewards)
      looks += step->ItemState2->ActiveSelf() ? 'u' : step->ItemState1->ActiveSelf() ? 'w' : '-';
    return looks;
  }
};

TEST_F(WorldTreeTest, StepsAreUnlockedOneByOne) {
  // State 2 shows as unlocked. State 1 on the next two shows nothing yet, but offers the button
  // for step 102.
  Know({{101, 2}, {102, 1}, {103, 1}});
  auto screen = GameUI::Show<WorldTreeRewardScreen>();
  auto& c = *screen->control;
  EXPECT_EQ(Looks(c), "u------");
  EXPECT_TRUE(c.btnUnlock->ActiveSelf());
  // Stands in for the server's word that the step is unlocked. The step then waits to be looked
  // at, and the button stays away until the reward has been clicked.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::WorldTreeUnlock, 0);
  EXPECT_EQ(Looks(c), "uw-----");
  EXPECT_FALSE(c.btnUnlock->ActiveSelf());
  ASSERT_TRUE(Click(c.btnReward));
  EXPECT_EQ(Looks(c), "uu-----");
  EXPECT_TRUE(c.btnUnlock->ActiveSelf());  // for the next one
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(GameUIRoots::Get<GetItemScreen>());
}

TEST_F(WorldTreeTest, TheServerGivesEachStepOnce) {
  // Gives 0 while there is no answer or an empty one, and otherwise the state of the first entry.
  auto state = [] {
    auto info = Store()->TreeProgressInfo;
    return info && info->tree_progress_info_size() ? info->tree_progress_info(0).value() : 0;
  };
  auto ask = [&](int32 wanted) {
    // Forgets the old progress first, or the wait could end on what was known before the request.
    Store()->TreeProgressInfo = nullptr;
    CClientSendMessage::GetWorldTreeProgressInfo();
    return Play([&] { return state() == wanted; }, 3);
  };
  ASSERT_TRUE(ask(1));  // the introduction lies behind every role
  const int64 diamonds = Count(1000);
  // The same step is asked for twice, and one far ahead once. Only 50 diamonds may come of it, not
  // 100.
  for (int32 i = 0; i < 2; i++) CClientSendMessage::UnlockWorldTreeProgress(101);
  CClientSendMessage::UnlockWorldTreeProgress(106);  // not reached
  EXPECT_TRUE(ask(2));
  EXPECT_EQ(Count(1000), diamonds + 50);
}

TEST_F(WorldTreeTest, ADialTurnsToOpenWorlds) {
  Know({});
  auto screen = GameUI::Show<WorldTreeRewardScreen>();
  auto& c = *screen->control;
  World::AdvanceFor(1);
  auto shown = [&] {
    std::string worlds;
    for (auto& slot : c.btnWorldChanges) worlds += std::to_string(slot->difficult);
    return worlds;
  };
  // Five buttons show three worlds in a ring, with difficulty 1 in the middle.
  EXPECT_EQ(shown(), "23123");
  EXPECT_TRUE(c.btnWorldChanges[1]->spUnknown->ActiveSelf());
  c.btnWorldChangeDrag->OnDrag({0, 30});
  // Angles are given from 0 to 360, so a small turn back reads as 355.5, and taking off 360 makes
  // it -4.5. That is 0.15 degrees for each unit of the drag.
  const float angle = c.worldBtnsRotation->object->LocalEulerAngles().z - 360;
  EXPECT_NEAR(angle, -4.5f, 0.01f);
  c.btnWorldChangeDrag->OnPress(false);  // not far enough
  World::AdvanceFor(1);
  // The sine is near zero at 0 as well as at 360, so it doesn't matter on which side the dial
  // comes to rest. 57.3 is the number of degrees in a radian.
  EXPECT_NEAR(std::sin(c.worldBtnsRotation->object->LocalEulerAngles().z / 57.3f), 0, 0.01f);
  c.btnWorldChangeDrag->OnDrag({0, 80});  // a closed world
  World::AdvanceFor(1);
  EXPECT_EQ(shown(), "23123");
}

TEST_F(WorldTreeTest, ADialTurnsOnWhenItIsPressedAgain) {
  // Passing these chapters opens the next world, so that the same drag of 80 isn't turned back
  // here.
  for (int32 chapter : {101, 102, 103})
    for (auto level : DataManager::Instance()->GetInstanceChapterByChapterIdByDiff(chapter, 1)) Pass(level->id());
  Know({});
  auto& c = *GameUI::Show<WorldTreeRewardScreen>()->control;
  c.btnWorldChangeDrag->OnDrag({0, 80});
  World::AdvanceFor(0.1f);
  const float angle = c.worldBtnsRotation->object->LocalEulerAngles().z;
  c.btnWorldChangeDrag->OnPress(false);
  World::AdvanceFor(0.1f);
  // The release comes while the dial is still turning. It must go on the same way, by more than
  // one degree within a tenth of a second.
  EXPECT_LT(c.worldBtnsRotation->object->LocalEulerAngles().z, angle - 1) << "it turned back and leapt";
}

TEST_F(WorldTreeTest, ToolsOfAFilmGoAfterTheLastTap) {
  auto screen = GameUI::Show<GuideMovieScreen>();
  auto& c = *screen->control;
  screen->UpdateSpecialVideo(7);
  EXPECT_EQ(c.player->fileName, "Movie/VersionVideo_7.mp4");
  ASSERT_TRUE(Click(c.btnMovie));
  World::AdvanceFor(3);
  ASSERT_TRUE(Click(c.btnMovie));
  // Now 6 s have gone by since the first tap but only 3 since the second, and the bar is still
  // there. It is gone 5.5 s after the last tap, so each tap has to start the time anew.
  World::AdvanceFor(3);
  EXPECT_TRUE(c.goToolBar->ActiveSelf());
  World::AdvanceFor(2.5f);
  EXPECT_FALSE(c.goToolBar->ActiveSelf());
}

}  // namespace
