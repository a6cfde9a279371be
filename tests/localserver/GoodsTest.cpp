/*
 * Checks the rules for goods and growth by calling them directly, without a server or a client.
 * Where a role is needed, the test creates it in a House with a folder of its own, puts its id
 * into the Session so that the rules know whom they serve, sets the fields that matter by hand,
 * calls a rule and reads the role's records back. The tests of a piece's value need no role: they
 * work on a table row and an EquipInfo alone.
 */
#include "localserver/rules/Goods.h"

#include <gtest/gtest.h>

#include "com/com_instance.pb.h"
#include "com/com_item.pb.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_quest.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/scene/Device.h"
#include "localserver/Session.h"
#include "localserver/Tables.h"
#include "localserver/replies/City.h"
#include "localserver/replies/Quests.h"
#include "localserver/replies/SoulCores.h"
#include "localserver/rules/Pieces.h"

namespace {

TEST(LocalServer, GrowthGoesOnBeyondTheLastLevel) {
  local::House house(Device::persistentPath + "/growth-test");
  local::Session session(-1, house, local::Door::Logic);
  auto& role = house.roles.Create("anna", "Edda", 1003);
  session.roleId = role.info->id();
  role.info->set_level(59);
  role.info->set_exp(0);
  // Level 59 costs 4552, so 100 points stay over at level 60, and they don't yet make an extra
  // level.
  local::GrantExperience(session, 4552 + 100);
  EXPECT_EQ(role.info->level(), 60);
  EXPECT_EQ(role.info->exp(), 100);
  EXPECT_EQ(role.info->top_level(), 0);

  constexpr int32 kTalentPoints = 9005;
  const int64 points = local::CountOf(role, kTalentPoints);
  // The 100 left over count as well: 100 + 4612 + 4630 pays for two extra levels and leaves 100 in
  // top_exp. The two levels bring one talent point each.
  local::GrantExperience(session, 4612 + 4630);
  EXPECT_EQ(role.info->top_level(), 2);
  EXPECT_EQ(role.info->top_exp(), 100);
  EXPECT_EQ(local::CountOf(role, kTalentPoints), points + 2);

  role.info->set_top_level(100);  // the last one: its bar stays full
  local::GrantExperience(session, 1000000);
  EXPECT_EQ(role.info->top_level(), 100);
  EXPECT_EQ(role.info->top_exp(), 7600);

  role.info->set_camp(1);
  role.info->set_camp_level(1);
  local::RiseInCamp(*role.info, 1000000);
  EXPECT_EQ(role.info->camp_level(), 5);
  EXPECT_EQ(role.info->camp_exp(), 1000);
}

TEST(LocalServer, EquipmentIsWorthMoreInHarderWorlds) {
  constexpr int32 kBlade = 10301001;
  local::House house(Device::persistentPath + "/worlds-test");
  local::Session session(-1, house, local::Door::Logic);
  auto& role = house.roles.Create("anna", "Edda", 1003);
  session.roleId = role.info->id();
  role.info->set_top_level(50);
  // The hero's extra level stays at 50, so the pieces differ through the world alone. The newest
  // piece is expected at the end of the list.
  for (auto [world, level] : {std::pair(1, 20), {2, 20}, {3, 40}, {4, 50}}) {
    role.info->set_difficulty_mode(world);
    local::Grant(session, {{kBlade, 1}});
    EXPECT_EQ(role.worn->equip_infos().rbegin()->top_level(), level);
    EXPECT_EQ(role.worn->equip_infos().rbegin()->difficulty(), world);
  }

  Data::Equip row;
  row.set_attribute1_type("2");
  row.set_attribute1_score(120);
  row.set_attribute1_extra_random(30);
  Proto::Com::EquipInfo piece;
  local::SetBaseStat(piece, row);
  auto& value = *piece.mutable_equip_spec_info()->mutable_base_stats(0);
  // At the top of its range the value has no slack, so a higher top must take it along. From {1,
  // 20} to {2, 20} the world alone changes, and that has to raise it too.
  value.set_val(local::RangeOf(row, piece).most);
  for (auto [world, level] : {std::pair(1, 10), {1, 20}, {2, 20}, {3, 40}}) {
    const int32 before = value.val();
    local::SetLevel(piece, row, world, level);
    EXPECT_GT(value.val(), before) << world << ", " << level;
    EXPECT_EQ(value.val(), local::RangeOf(row, piece).most);
  }
}

TEST(LocalServer, EachExtraLevelRaisesAPiece) {
  Data::Equip row;
  row.set_attribute1_score(30);
  row.set_attribute1_extra_random(7);
  Proto::Com::EquipInfo piece;
  local::SetBaseStat(piece, row);
  auto& value = *piece.mutable_equip_spec_info()->mutable_base_stats(0);
  value.set_val(31);
  for (int32 level = 1; level <= 20; level++) {
    const int32 before = value.val(), most = local::RangeOf(row, piece).most;
    local::SetLevel(piece, row, 1, level);
    // The comparison counts as 1 or 0: if the top of the range goes from 40 to 41, the value must
    // gain at least 1; if it stays at 40, the value just must not fall.
    EXPECT_GE(value.val(), before + (local::RangeOf(row, piece).most > most)) << level;
    EXPECT_LE(value.val(), local::RangeOf(row, piece).most);
  }
}

TEST(LocalServer, AFinePieceThatCanGainNothingIsAMasterpiece) {
  const local::ServerTable<Data::Equip> rows("equip");
  for (int32 quality : {2, 3}) {
    const auto& row = *std::ranges::find(rows.Rows(), quality, &Data::Equip::quality);
    Proto::Com::EquipInfo piece;
    piece.mutable_item_info()->set_data_id(row.id());
    local::SetBaseStat(piece, row);
    for (int32 lacks : {0, 1}) {
      // One point below the top is enough to miss it, and at quality 2 even the top doesn't count:
      // of the four cases, quality 3 with nothing lacking is the one masterpiece.
      piece.mutable_equip_spec_info()->mutable_base_stats(0)->set_val(local::RangeOf(row, piece).most - lacks);
      local::CheckPerfection(piece);
      EXPECT_EQ(piece.equip_spec_info().is_master(), quality == 3 && !lacks) << quality << lacks;
    }
  }
}

TEST(LocalServer, ClothesThatHeHasAreToldAsTheSilkThatHeGets) {
  constexpr int32 kRobe = 35001, kSilk = 3201;
  local::House house(Device::persistentPath + "/clothes-test");
  local::Session session(-1, house, local::Door::Logic);
  session.account = "anna";
  session.roleId = house.roles.Create("anna", "Edda", 1003).info->id();
  // Both turns grant the same robe; what changes is the answer. The first names the robe, the
  // second five silk, since he has the robe by then.
  for (auto told : {local::Goods{kRobe, 1}, {kSilk, 5}})
    EXPECT_EQ(local::Grant(session, {{kRobe, 1}}), std::vector{told});
}

TEST(LocalServer, TheLongWatchAsksForVictoriesOnHard) {
  constexpr int32 kLastOfTheStory = 100163, kHask = 200201, kBriar = 200202, kBriarKing = 1013;
  local::House house(Device::persistentPath + "/watch-test");
  local::Session session(-1, house, local::Door::Logic);
  auto& role = house.roles.Create("anna", "Edda", 1003);
  session.roleId = role.info->id();
  for (int32 done : {kLastOfTheStory, kHask}) role.tasks->add_completed_quest_ids(done);
  role.info->set_level(25);
  auto task = [&] {
    auto& pending = role.tasks->pending_quest_infos();
    auto found = std::ranges::find(pending, kBriar, &Proto::Com::PendingQuestInfo::data_id);
    return found == pending.end() ? nullptr : &*found;
  };
  EXPECT_FALSE(task());
  // Just enough for one level. Writing the completed ids into the record hands out no task; the
  // rise in level does.
  local::GrantExperience(session, local::ExperienceToNext(*role.info));
  ASSERT_TRUE(task());
  auto win = [&](int32 difficulty) {
    local::CountDeed(session, QuestCompleteType::InstanceLeaveById, 1, kBriarKing, difficulty);
    return task()->is_completed();
  };
  EXPECT_FALSE(win(1));
  EXPECT_TRUE(win(2));

  // He has won this one already, so the task that the next level hands out anew must be complete
  // from the start, without another CountDeed.
  auto& won = *role.chapters[1]->add_info()->add_instance_list();
  won.set_instance_id(kBriarKing);
  won.set_pass_star(Proto::Com::StarThree);
  role.tasks->clear_pending_quest_infos();
  local::GrantExperience(session, local::ExperienceToNext(*role.info));
  EXPECT_TRUE(task()->is_completed());  // before he was asked to
}

TEST(LocalServer, SoulCoresLearnInLevelsWhereTheyArePlaced) {
  local::House house(Device::persistentPath + "/soul-core-test");
  local::Session session(-1, house, local::Door::Logic);
  auto& role = house.roles.Create("anna", "Edda", 1003);
  session.roleId = role.info->id();
  constexpr int32 kThorn = 120010;
  Data::Soulcore row;
  row.set_id(kThorn);
  row.set_origin_star(2);
  const int32 placed = local::AddSoulCore(role, row)->Id, kept = local::AddSoulCore(role, row)->Id;
  role.soulCores.linkInfos.push_back({placed, 1, 1, 0});
  // 26 points lift the placed core from level 1 to 2, and 5 remain. The link above is what makes
  // it placed; the other core gets nothing.
  local::TrainSoulCores(session, 26 + 5);
  auto core = [&](int32 id) { return *std::ranges::find(role.soulCores.bagInfos, id, &SoulCoreInfo::Id); };
  EXPECT_EQ(core(placed).Lv, 2);
  EXPECT_EQ(core(placed).exp, 5);
  EXPECT_EQ(core(kept).exp, 0);
}

}  // namespace
