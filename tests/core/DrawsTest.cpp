/*
 * Checks weighted draws, by certain outcomes or a repeated seed, and the small helpers for
 * comparing and swapping.
 */
#include "core/common/Draws.h"

#include <gtest/gtest.h>

#include "core/common/Comparing.h"

namespace {

TEST(Draws, ByWeight) {
  EXPECT_EQ(CommonUtil::GetRandomValueByWeight({}, 0), 0);
  // Without any weight the last key wins.
  EXPECT_EQ(CommonUtil::GetRandomValueByWeight({{1, 0}, {2, 0}}, 0), 2);
  for (int i = 0; i < 20; i++) EXPECT_EQ(CommonUtil::GetRandomValueByWeight({{5, 0}, {7, 3}, {8, 0}}, 0), 7);

  Map<int32, int32> even;
  for (int32 i = 0; i < 1000; i++) even[i] = 1;
  SeededRandom same(5);
  // With 1000 weights of 1, the number drawn is the key itself. The sequence for seed 5 goes on
  // between calls.
  for (int i = 0; i < 5; i++) EXPECT_EQ(CommonUtil::GetRandomValueByWeight(even, 5), same.Range(0, 1000));

  for (int i = 0; i < 20; i++) {
    EXPECT_FALSE(CommonUtil::IsRadomTrue(0));
    EXPECT_TRUE(CommonUtil::IsRadomTrue(100));
  }
}

TEST(Comparing, NearNumbersAreTheSame) {
  EXPECT_EQ(CommonUtil::CompareFloat(1, 1.00005f), 0);
  EXPECT_EQ(CommonUtil::CompareFloat(1, 2), -1);
  // NaN is neither less nor greater, so it counts as equal.
  EXPECT_EQ(CommonUtil::CompareFloat(NAN, 2), 0);
  // Strings compare in descending order.
  EXPECT_EQ(CommonUtil::CompareString("b", "a"), -1);
  std::vector<int32> list = {1, 2, 3};
  CommonUtil::Swap(list, 0, 3);
  CommonUtil::Swap(list, 0, 2);
  EXPECT_EQ(list, (std::vector<int32>{3, 2, 1}));
  EXPECT_EQ(CommonUtil::GetCurrTime().size(), 13u);
}

}  // namespace
