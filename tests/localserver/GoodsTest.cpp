#include "localserver/rules/Goods.h"

#include <gtest/gtest.h>

#include "com/com_role.pb.h"
#include "engine/scene/Device.h"
#include "localserver/Session.h"

namespace {

TEST(LocalServer, GrowthGoesOnBeyondTheLastLevel) {
  local::House house(Device::persistentPath + "/growth-test");
  local::Session session(-1, house, local::Door::Logic);
  auto& role = house.roles.Create("anna", "Edda", 1003);
  session.roleId = role.info->id();
  role.info->set_level(59);
  role.info->set_exp(0);
  local::GrantExperience(session, 43948 + 100);
  EXPECT_EQ(role.info->level(), 60);
  EXPECT_EQ(role.info->exp(), 100);
  EXPECT_EQ(role.info->top_level(), 0);

  constexpr int32 kTalentPoints = 9005;
  const int64 points = local::CountOf(role, kTalentPoints);
  local::GrantExperience(session, 45412 + 46912);
  EXPECT_EQ(role.info->top_level(), 2);
  EXPECT_EQ(role.info->top_exp(), 100);
  EXPECT_EQ(local::CountOf(role, kTalentPoints), points + 2);
}

}  // namespace
