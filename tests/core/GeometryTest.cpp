/*
 * Checks plane and space geometry against hand-worked answers, then the search for free places
 * around an object. The first two tests pass plain numbers and need no scene. The last one builds
 * a node and a collider, and counts how many of the node's ten places remain once the collider
 * stands on the layer that blocks them.
 */
#include "core/common/Geometry.h"

#include <gtest/gtest.h>

#include "core/TagManager.h"
#include "core/VectorUtil.h"
#include "engine/physics/Collider.h"

namespace {

// Touching ends count as a meeting, as at (1, 1) in the third case. In the fourth the lines would
// cross at (2, 0), but the first segment ends at x = 1.
TEST(VectorUtil, WhereSegmentsMeet) {
  struct {
    Vector2 u1, u2, v1, v2, meet;
  } cases[] = {
      {{0, 0}, {2, 2}, {0, 2}, {2, 0}, {1, 1}},
      {{0, 0}, {1, 0}, {2, 0}, {3, 0}, VectorUtil::NoIntersection},
      {{0, 0}, {1, 1}, {1, 1}, {2, 0}, {1, 1}},
      {{0, 0}, {1, 0}, {2, 1}, {2, -1}, VectorUtil::NoIntersection},
  };
  for (auto& c : cases) EXPECT_EQ(VectorUtil::GetIntersection(c.u1, c.u2, c.v1, c.v2), c.meet);
  EXPECT_TRUE(VectorUtil::intersect_in({0, 0}, {2, 0}, {1, 0}, {3, 0}));
  EXPECT_FALSE(VectorUtil::intersect_in({0, 0}, {1, 0}, {2, 0}, {3, 0}));
}

TEST(Geometry, DistanceAndAngle) {
  int32 side = 0;
  // The distance is to the endless line: z = 5 lies past the end at 2, yet the answer is 1. Side
  // is 1 past the end, -1 before the start and 0 between them.
  EXPECT_EQ(CommonUtil::DistancePointToVector({0, 1, 5}, {0, 0, 0}, {0, 0, 2}, side), 1);
  EXPECT_EQ(side, 1);
  EXPECT_EQ(CommonUtil::DistancePointToVector({0, 1, -5}, {0, 0, 0}, {0, 0, 2}, side), 1);
  EXPECT_EQ(side, -1);
  for (int i = 0; i < 100; i++) {  // on the line, where rounding may go either way
    Vector3 end{0.1f * static_cast<float>(i), 0.7f, 1.3f};
    EXPECT_LT(CommonUtil::DistancePointToVector(end * 0.3f, {}, end, side), 0.01f) << i;
    EXPECT_EQ(side, 0);
  }
  // Start and end coincide here, so the distance to that point is taken: the root of 9 + 16 is 5.
  EXPECT_EQ(CommonUtil::DistancePointToVector({0, 3, 4}, {}, {}, side), 5);
  EXPECT_FLOAT_EQ(CommonUtil::GetVectorAngle({1, 0, 0}, {0, 0, 1}), -90);
  EXPECT_FLOAT_EQ(CommonUtil::GetVectorAngle({0, 0, 1}, {1, 0, 0}), 90);
}

TEST(Geometry, FreePlacesLeaveOutWhatIsBlocked) {
  Console::Recording log;
  auto node = SceneObject::Create("node");
  auto places = CommonUtil::GetEmptyPos(node, 1.5f);
  ASSERT_EQ(places.size(), 10u);
  EXPECT_EQ(places[0], Vector3(0, 0, 0));
  EXPECT_EQ(places[1], Vector3(-1.5f, 1, 4.5f));
  EXPECT_EQ(places[9], Vector3(0, 1, 3));

  auto block = SceneObject::Create("block");
  block->SetPosition({1.5f, 1, 4.5f});
  block->Add<BoxCollider>();
  EXPECT_EQ(CommonUtil::GetEmptyPos(node, 1.5f).size(), 10u);  // on another layer
  block->layer = TagManager::RefreshPointLayer;
  EXPECT_EQ(CommonUtil::GetEmptyPos(node, 1.5f).size(), 6u);  // it reaches into four cells
  // With distance 0 the object's own position is the single answer, though its own collider stands
  // there.
  EXPECT_EQ(CommonUtil::GetEmptyPos(block, 0), std::vector<Vector3>{block->Position()});
}

}  // namespace
