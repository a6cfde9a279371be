/*
 * Plays the ghost god screen with a role that has three of five, moving between the book, which
 * lists the cards, and the page, which shows one of them on a turning disk. The fixture hands out
 * food and a bell before it opens the screen. The tests click, wait for the store or the page to
 * change and then read the labels. The last test leaves the screen aside and hands the store a
 * server message itself.
 */
#include "com/com_ghost_god.pb.h"
#include "cs/cs_ghost_god.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "features/guide/RecommendScreen.h"
#include "features/skills/ghostgods/GhostGodBook.h"
#include "features/skills/ghostgods/GhostGodCard.h"
#include "features/skills/ghostgods/GhostGodControls.h"
#include "features/skills/ghostgods/GhostGodInformation.h"
#include "features/skills/ghostgods/GhostGodItem.h"
#include "features/skills/ghostgods/GhostGodManager.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "tests/features/Growth.h"

using namespace Proto::CS;

namespace {

// Five ghost gods; the role has the first three, of which the first follows it.
class GhostGods : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    ASSERT_TRUE(Play([] { return Store()->ALLGhostGodList.size() == 3; }));
    CClientSendMessage::SendItemGetItem(1020, 70);  // what they eat
    CClientSendMessage::SendItemGetItem(3301, 1);   // the fourth one's bell
    ASSERT_TRUE(Play([] { return Count(3301) == 1; }));
    screen = GameUI::Show<GhostGodScreen>();
    book = screen->control->BookPage->Get<GhostGodBook>();
    page = screen->control->InfoPage->Get<GhostGodInformation>();
    World::AdvanceFor(0.5f);
  }
  // This static outlives the screen and would carry a ghost god into the next test.
  void TearDown() override {
    GhostGodScreen::sCurOptGhost = nullptr;
    Growth::TearDown();
  }
  static std::string Text(Handle<Label> label) { return label->Text(); }
  // i is the place in the book and not an id: with the order checked in the first test, 0 opens
  // 4003 and 2 opens 4001.
  testing::AssertionResult OpenCard(size_t i) { return Click(screen->control->BookPage->GAGItemControls[i]->DragItem); }

  Handle<GhostGodScreen> screen;
  Handle<GhostGodBook> book;
  Handle<GhostGodInformation> page;
};

TEST_F(GhostGods, TheBookShowsWhatTheRoleHasFirst) {
  std::vector<int32> ids;
  for (auto& card : book->mGhostList) ids.push_back(card->TemplateInfo->id());
  EXPECT_EQ(ids, (std::vector<int32>{4003, 4002, 4001, 4004, 4005}));
  auto& c = *screen->control->BookPage;
  EXPECT_EQ(book->GAGSeLectItem()->TemplateInfo->id(), 4001);  // it follows the role
  EXPECT_FALSE(c.BtnUse->ActiveSelf());
  EXPECT_EQ(Text(c.LbMainAttrAttack), "14");
  EXPECT_TRUE(c.GAGItemControls[3]->LbToActive->object->ActiveSelf());  // its bell is in the bag
  EXPECT_FALSE(c.GAGItemControls[4]->LbToActive->object->ActiveSelf());
  screen->SlectCardInBook(book->mGhostList[1]);
  EXPECT_EQ(Text(c.LbAttrHurt), "7.0%");  // a share of the damage
}

TEST_F(GhostGods, APageTellsAllAboutOne) {
  ASSERT_TRUE(OpenCard(2));
  World::AdvanceFor(0.1f);
  auto& c = *screen->control->InfoPage;
  EXPECT_FALSE(screen->control->BookPage->object->ActiveSelf());
  EXPECT_EQ(Text(c.MainAttrAttackControl->LbAttrValue), "4");
  EXPECT_EQ(Text(c.MainAttrAttackControl->LbAttrChange), "+3");
  EXPECT_EQ(Text(c.LbLevelUp), "20");
  ASSERT_TRUE(c.BtnLevelUp->ActiveSelf());
  EXPECT_TRUE(GhostGodManager::IsAnyCardCanLevelUp());
  EXPECT_FALSE(GhostGodManager::IsAnyCardCanStarUp());  // without chips

  // Each meal makes it stronger, and its hero with it, until it is fully grown.
  const int32 attack = Store()->RoleAttrInfo().attack();
  const int64 sugar = Count(1020);
  ASSERT_TRUE(Click(c.BtnLevelUp));
  ASSERT_TRUE(Play([&] { return page->InstanceInfo->level() == 2u; }));
  EXPECT_EQ(Count(1020), sugar - 20);
  EXPECT_EQ(Text(c.MainAttrAttackControl->LbAttrValue), "7");
  EXPECT_EQ(Store()->RoleAttrInfo().attack(), attack + 3 + 4);  // it is in use
  EXPECT_TRUE(c.goLecelUpEffs[0]->ActiveSelf());
  // Of the first 70, 50 are left; with these 200 they pay for three further levels and for the
  // first meal of 4002 below.
  CClientSendMessage::SendItemGetItem(1020, 200);
  for (uint32 level : {3u, 4u, 5u}) {
    ASSERT_TRUE(Click(c.BtnLevelUp));
    ASSERT_TRUE(Play([&] { return page->InstanceInfo->level() == level; }));
  }
  EXPECT_TRUE(c.GoLevelUpMax->ActiveSelf());
  World::AdvanceFor(2.5f);
  EXPECT_FALSE(c.goLecelUpEffs[0]->ActiveSelf());
  ASSERT_TRUE(Click(c.BtnLeftArrow));  // the next one on the disk grows as well
  World::AdvanceFor(1.5f);
  ASSERT_TRUE(Click(c.BtnLevelUp));
  ASSERT_TRUE(Play([&] { return page->TemplateInfo->id() == 4002 && page->InstanceInfo->level() == 2u; }));
  ASSERT_TRUE(Click(c.BtnClose));
  EXPECT_TRUE(screen->control->BookPage->object->ActiveSelf());
}

TEST_F(GhostGods, OneThatIsLookedAtCanEatWhatHasJustCome) {
  ASSERT_TRUE(OpenCard(2));
  World::AdvanceFor(0.1f);
  auto& c = *screen->control->InfoPage;
  // Feeds it until the food runs short and the button goes. The first meal lifts level 1 to 2, so
  // counting starts there. The short wait lets the button catch up before the loop looks at it
  // again.
  for (uint32 level = 2; c.BtnLevelUp->ActiveSelf(); level++) {
    ASSERT_TRUE(Click(c.BtnLevelUp));
    ASSERT_TRUE(Play([&] { return page->InstanceInfo->level() == level; }));
    World::AdvanceFor(0.1f);
  }
  ASSERT_TRUE(Click(c.GoLevelNotEnough));  // leads to where its food is sold
  ASSERT_TRUE(Play([] { return GameUIRoots::Get<RecommendScreen>(); }));
  GameUIRoots::Close<RecommendScreen>();
  CClientSendMessage::SendItemGetItem(1020, 200);
  EXPECT_TRUE(Play([&] { return c.BtnLevelUp->ActiveSelf(); }));
  EXPECT_TRUE(c.SelectCardControl->SpRedPointSelected->ActiveSelf());
}

TEST_F(GhostGods, TheOneInFrontIsTakenAlong) {
  ASSERT_TRUE(OpenCard(0));
  World::AdvanceFor(0.1f);
  ASSERT_TRUE(Click(screen->control->InfoPage->BtnClose));
  World::AdvanceFor(1);
  EXPECT_EQ(book->GAGSeLectItem()->TemplateInfo->id(), 4003);
  ASSERT_TRUE(Click(screen->control->BookPage->BtnUse));
  ASSERT_TRUE(Play([] { return Store()->GetWearGhostGodByPos(1)->id() == 4003; }));
  EXPECT_EQ(Store()->GetPosGhosts().size(), 1u);
  EXPECT_EQ(Store()->GetWearGhostGodByPos(1)->skill_id(), 5113);
  // Called for its effect here: the store is read again afterwards, and the choice must have
  // lasted.
  OwnedAfterLogin();
  EXPECT_EQ(Store()->GetWearGhostGodByPos(1)->id(), 4003);
}

TEST_F(GhostGods, TheDiskTurnsToTheNextOne) {
  ASSERT_TRUE(OpenCard(0));
  World::AdvanceFor(0.1f);
  auto shown = [&] { return page->TemplateInfo->id(); };
  EXPECT_EQ(shown(), 4003);
  std::vector<int32> seen;
  auto& c = *screen->control->InfoPage;
  for (int32 i = 0; i < 5; i++) {
    ASSERT_TRUE(Click(c.BtnRightArrow));
    World::AdvanceFor(1.5f);
    seen.push_back(shown());
  }
  EXPECT_EQ(seen, (std::vector<int32>{4002, 4001, 4004, 4005, 4003}));
  EXPECT_FALSE(c.BtnLevelUp->ActiveSelf() && !page->InstanceInfo);

  // Five places lie 72 degrees apart. The exact middle still falls back, so 36 rests at 0 and 36.5
  // at 72. Past 324 the next place would be 360, but 330 gives 359.
  for (auto [angle, place] :
       {std::pair(30.0f, 0.0f), {36, 0}, {36.5f, 72}, {108, 72}, {252, 216}, {324, 288}, {330, 359}})
    EXPECT_EQ(GhostGodInformation::RestingPlace(angle), place) << angle;
}

TEST_F(GhostGods, TheDiskGoesAsFarAsTheHandThatTurnsIt) {
  ASSERT_TRUE(OpenCard(0));
  World::AdvanceFor(0.1f);
  auto disk = screen->control->InfoPage->RotationCenter;
  const Vector3 middle = EventCamera::Main()->WorldToScreenPoint(disk->Position());
  // Puts the mouse on a circle of 150 pixels round the disk's middle and lets a moment pass, so
  // the disk sees each step of the drag.
  auto point = [&](float degrees) {
    const float angle = degrees / Maths::kDegrees;
    Input::SetMousePosition({middle.x + 150 * std::cos(angle), middle.y + 150 * std::sin(angle)});
    World::Advance(0.02f);
  };
  point(-90);
  Input::SetMouseButton(0, true);
  // From -90 to -10 the hand covers 80 degrees, and the disk must follow by as much. On release 80
  // lies between 36 and 108, so it settles at 72, one place on.
  for (float degrees = -90; degrees <= -10; degrees += 5) point(degrees);
  EXPECT_NEAR(Maths::DeltaAngle(0, disk->LocalEulerAngles().z), 80, 0.5f);
  Input::SetMouseButton(0, false);
  World::AdvanceFor(1);
  EXPECT_EQ(page->TemplateInfo->id(), 4005);  // the next one has come to rest at the bottom
}

TEST_F(GhostGods, TheStoreFollowsTheServer) {
  auto store = Store();
  EXPECT_EQ(store->GhostSumFightingForce, 150);
  EXPECT_EQ(store->GhostLeftFightingForce, 110);
  auto list = store->ALLGhostGodList;
  // Neighbours wrap round within the three: one past the last is the first, one before the first
  // is the last, and 0 gives the same one back.
  EXPECT_EQ(store->GetNeighbourGhost(1, list[2]), list[0]);
  EXPECT_EQ(store->GetNeighbourGhost(-1, list[0]), list[2]);
  EXPECT_EQ(store->GetNeighbourGhost(0, list[1]), list[1]);
  EXPECT_EQ(store->GetWearGhostGodByPos(1), list[0]);

  // The one being looked at is the one that is taken away, so the handler has to clear this
  // pointer too, or it would outlive its entry in the list.
  GhostGodScreen::sCurOptGhost = list[0];
  auto gone = MakeShared<GhostGodDelTrap>();
  gone->add_ghosts(list[0]->id());
  store->HandleGhostGodDelTrap(gone);
  EXPECT_FALSE(GhostGodScreen::sCurOptGhost);
  EXPECT_FALSE(store->IsPlayerHasGhostGod(4001));
}

}  // namespace
