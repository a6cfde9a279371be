/*
 * Pins down the reuse rules of the small containers: which array a pool hands out or keeps, in
 * what order cached objects return, how a stack finds entries by key, and how bits are numbered
 * and masked.
 */
#include "core/containers/ArrCache.h"
#include "core/containers/BitMatrix.h"
#include "core/containers/BitUtil.h"
#include "core/containers/Cache.h"
#include "core/containers/StackQ.h"

namespace {

TEST(ArrayUtils, TheShortestThatFitsComesBack) {
  ArrayUtils<int32> pool;
  auto array = pool.Apply(5, false);
  EXPECT_EQ(array.size(), 8u);
  auto* memory = array.data();
  pool.Return(std::move(array));
  pool.Return(std::vector<int32>(64));
  // An exact request gets its own 6 elements; the pooled 8 and 64 stay where they are.
  EXPECT_EQ(pool.Apply(6, true).size(), 6u);
  array = pool.Apply(6, false);
  EXPECT_EQ(array.data(), memory);
  array[7] = 7;
  EXPECT_EQ(pool.Enlarge(array, 2, true), 10u);
  EXPECT_EQ(array[7], 7);
  // Enlarge put the old array back into the pool, where it is again the shortest.
  EXPECT_EQ(pool.Apply(0, false).data(), memory);
}

TEST(ArrayUtils, AFullPoolKeepsTheLonger) {
  ArrayUtils<int32> pool(2);
  // 8 and 4 fill the pool, the second 4 gains nothing, and 16 drives out the 4.
  for (size_t size : {8u, 4u, 4u, 16u}) pool.Return(std::vector<int32>(size));
  EXPECT_EQ(pool.Apply(0, false).size(), 8u);
  EXPECT_EQ(pool.Apply(0, false).size(), 16u);
  EXPECT_EQ(pool.Apply(0, false).size(), 0u);
}

TEST(Cache, GivesBackInOrder) {
  Cache<int32> cache;
  auto one = cache.Get(), two = cache.Get();
  auto* first = one.get();
  cache.Ret(std::move(one));
  cache.Ret(std::move(two));
  EXPECT_EQ(cache.Get().get(), first);
}

TEST(StackQ, PopsByKey) {
  Console::Recording console;
  StackQ<int32> stack;
  EXPECT_EQ(stack.Pop("x"), 0);
  stack.Push("A/x", 1);
  stack.Push("B/y", 2);
  stack.Push("C/x", 3);
  // Pop matches the part after the slash and takes the newest match, even from beneath other
  // entries.
  EXPECT_EQ(stack.Pop("x"), 3);
  EXPECT_EQ(stack.Pop("x"), 1);
  EXPECT_FALSE(console.Has("x isn't in the stack"));
  EXPECT_EQ(stack.Pop("x"), 0);
  EXPECT_TRUE(console.Has("x isn't in the stack"));
  stack.Push("D", 4);
  stack.Push("B/y", 5);
  stack.Push("E", 6);
  int32 value;
  EXPECT_FALSE(stack.PopToTop("y", value));
  // PopToTop wants the whole key and goes down to the oldest match, dropping everything above it.
  EXPECT_TRUE(stack.PopToTop("B/y", value));
  EXPECT_EQ(value, 2);
  EXPECT_EQ(stack.Count(), 0);
}

TEST(Bits, MatrixAndMasks) {
  BitMatrix matrix(8, 4);
  matrix(1, 2) = true;
  // With four columns, row 1 and column 2 make bit 1 * 4 + 2 = 6.
  EXPECT_TRUE(matrix[6]);
  EXPECT_ANY_THROW(matrix(8, 0));
  EXPECT_TRUE(BitUtil::Check(0x06, 0x02));
  EXPECT_FALSE(BitUtil::Check(0x06, 0x03));
  EXPECT_TRUE(BitUtil::CheckOneTrue(0x06, 0x03));
  uint8 flags = 0x06;
  BitUtil::Clear(flags, 0x03);
  BitUtil::Set(flags, 0x80);
  EXPECT_EQ(flags, 0x84);
}

}  // namespace
