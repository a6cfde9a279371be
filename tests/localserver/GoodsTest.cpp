#include "localserver/rules/Goods.h"

#include <gtest/gtest.h>

#include "com/com_role.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/scene/Device.h"
#include "localserver/Session.h"
#include "localserver/rules/SoulCores.h"

namespace {

TEST(LocalServer, GrowthGoesOnBeyondTheLastLevel) {
  local::House house(Device::persistentPath + "/growth-test");
  local::Session session(-1, house, local::Door::Logic);
  auto& role = house.roles.Create("anna", "Edda", 1003);
  session.roleId = role.info->id();
  role.info->set_level(59);
  role.info->set_exp(0);
  local::GrantExperience(session, 4552 + 100);
  EXPECT_EQ(role.info->level(), 60);
  EXPECT_EQ(role.info->exp(), 100);
  EXPECT_EQ(role.info->top_level(), 0);

  constexpr int32 kTalentPoints = 9005;
  const int64 points = local::CountOf(role, kTalentPoints);
  local::GrantExperience(session, 4612 + 4630);
  EXPECT_EQ(role.info->top_level(), 2);
  EXPECT_EQ(role.info->top_exp(), 100);
  EXPECT_EQ(local::CountOf(role, kTalentPoints), points + 2);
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
  local::TrainSoulCores(session, 26 + 5);
  auto core = [&](int32 id) { return *std::ranges::find(role.soulCores.bagInfos, id, &SoulCoreInfo::Id); };
  EXPECT_EQ(core(placed).Lv, 2);
  EXPECT_EQ(core(placed).exp, 5);
  EXPECT_EQ(core(kept).exp, 0);
}

}  // namespace
