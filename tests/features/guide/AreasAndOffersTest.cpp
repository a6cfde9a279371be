/*
 * Checks the map of areas against lists of areas written into the role, and how the offers of the
 * old ones are chosen by difficulty. The map is shown once and then updated by hand after each
 * change to the lists. The offers need no screen.
 */
#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_old_ones.pb.h"
#include "features/chapters/AreaPizzaScreen.h"
#include "features/chapters/AreaPizzaScreenControl.h"
#include "features/chapters/OldOnesInfo.h"
#include "net/NetDataMgr.h"
#include "tests/ui/GameUI.h"

namespace {

TEST_F(GameUI, TheMapOfAreasShowsWhatComesNext) {
  auto& areas = *Store()->RoleBaseInfo->mutable_maincityareainfo();
  for (int32 id : {1, 2}) areas.add_areaactive_infos(id);
  areas.add_areaunlock_infos(3);
  areas.add_areaunactive_infos(4);
  areas.add_area_gift_infos(1);
  auto screen = Show<AreaPizzaScreen>();
  ASSERT_TRUE(screen);
  auto& c = *screen->control;
  // Gives areas to the items by position, so index 2 is area 3. That is why the checks below are
  // one lower than the ids above.
  for (size_t i = 0; i < c.areaBlockItems.size(); i++)
    c.areaBlockItems[i]->areaId = c.areaGiftItems[i]->areaId = static_cast<int32>(i) + 1;
  screen->Update();
  EXPECT_EQ(c.areaBlockItems[1]->CurAreaState, AreaLook::Active);
  EXPECT_EQ(c.areaBlockItems[2]->CurAreaState, AreaLook::Waiting);
  EXPECT_EQ(c.areaBlockItems[3]->CurAreaState, AreaLook::Locked);
  EXPECT_TRUE(c.btnActiveArea->ActiveSelf());
  EXPECT_FALSE(c.btnGetAreaGift->ActiveSelf());
  // An area that waits to be opened comes before a gift. With none waiting, the gift button gets
  // its turn.
  areas.clear_areaunlock_infos();
  screen->Update();
  EXPECT_FALSE(c.btnActiveArea->ActiveSelf());
  EXPECT_TRUE(c.btnGetAreaGift->ActiveSelf());
  EXPECT_FALSE(c.areaGiftItems[0]->spButterfly->object->ActiveSelf());
  EXPECT_TRUE(c.areaGiftItems[1]->spButterfly->object->ActiveSelf());  // the next gift
}

TEST(OldOnes, DifficultiesGoRound) {
  OldOnesInfo info;
  EXPECT_FALSE(info.GetOldOnesActiveList(1));
  std::vector<OldOnesInfo::Offer> offers;
  // Two offers share difficulty 3 and none has 2, so the ring is 1, 3 and back to 1.
  for (int32 difficulty : {1, 3, 3}) {
    offers.push_back(MakeShared<Proto::CS::OldOnesActiveInfo>());
    offers.back()->set_difficulty(difficulty);
  }
  info.SetActiveList(offers);
  EXPECT_EQ(info.ChangeDifficulty(0), 1);
  EXPECT_EQ(info.PrevChangeDifficulty(1), 3);
  EXPECT_EQ(info.PostChangeDifficulty(3), 1);
  // Beyond the hardest, the hardest is taken, with both of its offers.
  EXPECT_EQ(info.GetOldOnesActiveList(9)->size(), 2u);
  EXPECT_EQ(info.GetOldOnesActiveList(2)->size(), 1u);  // nobody offers that one: the easiest
}

}  // namespace
