// Places and facings of the protocol.
#include "player/ServerAngle.h"

#include <gtest/gtest.h>

#include "player/ServerPoint.h"

namespace {

TEST(ServerAngleTest, TurnsTheShorterWay) {
  // The protocol counts angles in ten-thousandths of a degree.
  constexpr int32 kDegree = 10000;
  struct {
    int32 from, to;  // degrees from +x towards +z
    bool isTowardsZ;
  } cases[] = {{90, 90, true}, {90, 180, true}, {90, 0, false}, {350, 10, true}, {10, 350, false}, {300, 100, true}};
  // From 350 to 10 it is 20 degrees onward through zero, so true; from 300 to 100 it is 160 onward
  // against 200 back. An equal angle counts as true. Both overloads must agree.
  for (auto& [from, to, isTowardsZ] : cases) {
    const Quaternion facing = ServerAngle(from * kDegree).rotation;
    EXPECT_EQ(ServerAngle::GetTurnDir(facing, to * kDegree), isTowardsZ) << from << " to " << to;
    EXPECT_EQ(ServerAngle::GetTurnDir(facing, ServerAngle(to * kDegree).rotation), isTowardsZ) << from << " to " << to;
  }
  // The result is the share of the turn made per second: 45 of 90 degrees is 0.5.
  EXPECT_NEAR(ServerAngle::TransformRotateSpeed(Quaternion::Euler(0, 0, 0), Quaternion::Euler(0, 90, 0), 45), 0.5,
              1e-4);
  EXPECT_EQ(ServerAngle::TransformRotateSpeed(Quaternion::Euler(0, 0, 0), Quaternion::Euler(0, 90, 0), 0), 0);
}

TEST(ServerPointTest, ShiftsAsTheLookerSeesIt) {
  struct {
    ServerPoint shift;
    Vector3 place;
  } cases[] = {{{0, 0, 200}, {3, 0, 0}}, {{100, 0, 0}, {1, 0, -1}}, {{-100, 0, 0}, {1, 0, 1}}};
  // Shifts are in hundredths. Looking along +x from (1, 0, 0), z 200 leads two units ahead, and x
  // 100 one unit to the right, which is -z.
  for (auto& [shift, place] : cases) {
    const Vector3 got = ServerPoint::GetTargetPositionBy2DShift({1, 0, 0}, Vector3::right, shift);
    EXPECT_LT(Vector3::Distance(got, place), 0.001f) << shift.ToString();
  }
}

}  // namespace
