/*
 * Checks the rules of duels that need no running battle: who is accepted as an opponent, which
 * levels and floors belong together, and how ranks and limits are worded. The first tests call
 * plain functions with tables of cases; those on DuelTexts need the game's data loaded.
 */
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_monster_property.pb.h"
#include "data/rows/Monsters.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"
#include "features/versus/PvpHistoryPanel.h"
#include "features/versus/PvpMainScreen.h"
#include "features/versus/PvpRoomScreen.h"
#include "tests/StarterContent.h"

namespace {

TEST(DuelRules, WhoIsAnOpponent) {
  // A higher room is refused, a lower one is taken while at least 5 is left, and an equal one even
  // at 1. With an own value of 0 room 2 is taken at 4 as well.
  const struct {
    int32 room, own;
    float left;
    bool isOne;
  } cases[] = {{3, 4, 9, true}, {4, 4, 9, true},  {5, 4, 9, false}, {2, 0, 4, true}, {6, 7, 5, true},
               {7, 7, 9, true}, {8, 7, 9, false}, {6, 7, 4, false}, {7, 7, 1, true}};
  for (auto& c : cases)
    EXPECT_EQ(PvpMainScreen::AllowSearch(c.room, c.own, c.left), c.isOne)
        << c.room << " for " << c.own << ", " << c.left;
}

TEST(DuelRules, LevelsOfMirrors) {
  // Levels go in tens, cut off at the cap: 47 gives 40 to 49, but 80 gives 80 alone.
  for (auto [level, cap, min, max] : {std::array{47, 80, 40, 49}, {80, 80, 80, 80}, {9, 80, 0, 9}}) {
    const auto levels = MirrorLevels::Of(level, cap);
    EXPECT_EQ(levels.min, min);
    EXPECT_EQ(levels.max, max);
  }
}

TEST(DuelRules, FloorsInTens) {
  // Ranks count from 1, so 10 still belongs to band 0 and 11 opens band 1.
  for (auto [rank, band] : {std::pair(1, 0), {10, 0}, {11, 1}, {100, 9}})
    EXPECT_EQ(InstanceRankLobbyPanel::BandOf(rank), band);
}

class DuelTexts : public StarterContent {};

TEST_F(DuelTexts, RanksAndLimits) {
  EXPECT_EQ(PvpHistoryPanel::GetRankInfo(0, 0, 20), std::pair(std::string("Unranked"), 20));
  EXPECT_EQ(PvpHistoryPanel::GetRankInfo(1, 2, 20), std::pair(std::string("Squire II"), 120));
  EXPECT_EQ(PvpHistoryPanel::GetRankInfo(9, 1, 20), std::pair(std::string(), 0));
  EXPECT_EQ(LevelLimitText(0, 0), "Anybody");
  EXPECT_EQ(LevelLimitText(0, 40), "Up to level 40");
  EXPECT_EQ(LevelLimitText(30, 0), "From level 30");
  EXPECT_EQ(LevelLimitText(30, 40), "Level 30 to 40");
  EXPECT_EQ(PvpRoomScreen::GetPvpModeName(PvpAttrType::Max),
            PvpRoomScreen::GetPvpModeName(PvpAttrType::PvpFairAttrMode));
}

TEST_F(DuelTexts, WhoSlaysTheMonsterThatJoinsGrowsStronger) {
  auto data = DataManager::Instance();
  // The monster is drawn at random, hence the many draws.
  for (int draws = 0; draws < 30; draws++) {
    const int32 monster = Ex::ParseInt(Split(data->GetPVPRandomMonsterPos(6002), ',')[0]);
    EXPECT_TRUE(IsBoss(*data->GetMonsterProperty(monster))) << monster;  // the only ones that count
  }
}

}  // namespace
