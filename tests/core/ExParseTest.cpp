/*
 * Draws the line between lenient readers, which fall back to a given value or leave entries out,
 * and strict ones, which throw Abandon. The collection helpers follow, with their edge cases for
 * empty, full and ambiguous input.
 */
#include "core/ex/Collections.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"

#include <set>

#include "core/events/MSG_SP.h"

namespace {

TEST(ExParse, BadTextsGiveTheOtherValue) {
  EXPECT_EQ(Ex::ParseInt(" 42 ", 5), 42);
  for (const char* bad : {"12a", "", "99999999999", "0x10", "1.0"}) EXPECT_EQ(Ex::ParseInt(bad, 5), 5) << bad;
  EXPECT_EQ(Ex::ParseFloat("-1e3"), -1000);
  EXPECT_EQ(Ex::ParseUlong("18446744073709551615"), ~uint64(0));
  EXPECT_TRUE(Ex::ParseBool(" TRUE "));
  EXPECT_TRUE(Ex::ParseBool("1", true));
  EXPECT_FALSE(Ex::ParseBool("1", false));
  Vector3 nines(9, 9, 9);
  // A bad component becomes 0, but too few components give the whole fallback; extra ones are
  // ignored.
  EXPECT_EQ(Ex::ParseVector3("1,x,3", nines), Vector3(1, 0, 3));
  EXPECT_EQ(Ex::ParseVector3("1,2", nines), nines);
  EXPECT_EQ(Ex::ParseVector3("1,2,3,4", nines), Vector3(1, 2, 3));
}

TEST(ExParse, PairsLeaveOutWhatIsNone) {
  using Pairs = std::vector<std::pair<int32, int32>>;
  // Only entries of exactly two parts count, so 1002 and 1004 drop out, while the unreadable x
  // becomes 0. LeadingPairsOf accepts longer entries and takes their first two parts.
  EXPECT_EQ(Ex::PairsOf("1001,5;;1002;1003,x;1004,1,9"), (Pairs{{1001, 5}, {1003, 0}}));
  EXPECT_EQ(Ex::LeadingPairsOf("1001:5,1004:1:9", ',', ':'), (Pairs{{1001, 5}, {1004, 1}}));
  EXPECT_EQ(Ex::PairsOf(""), Pairs());
}

TEST(ExParse, StrictReadersGiveUp) {
  EXPECT_EQ(Ex::SplitToListInt("", ','), std::vector<int32>());
  EXPECT_EQ(Ex::SplitToListInt("3, -4", ','), std::vector<int32>({3, -4}));
  EXPECT_THROW(Ex::SplitToListInt("3,,4", ','), Abandon);
  EXPECT_EQ(Ex::Convert<MSG_SP>("MSG_MAX_ENDURANCE"), MSG_SP::MSG_MAX_ENDURANCE);
  EXPECT_THROW(Ex::Convert<MSG_SP>("msg_max_endurance"), Abandon);
}

TEST(ExCollections, ShufflesAndDraws) {
  std::vector<int32> one = {1}, many = {0, 1, 2, 3, 4, 5, 6};
  Ex::Rand(one);
  Ex::Rand(many);
  EXPECT_EQ(one, std::vector<int32>({1}));
  // The shuffle leaves no element in its old place, which a single element can't fulfil.
  for (size_t i = 0; i < many.size(); i++) EXPECT_NE(many[i], static_cast<int32>(i));
  auto drawn = MathUtils::RandomIntRange(0, 5, 5);
  EXPECT_EQ(std::set(drawn.begin(), drawn.end()).size(), 5u);
  // The upper end is excluded: 0 to 4 has four values, too few for five different ones.
  EXPECT_TRUE(MathUtils::RandomIntRange(0, 4, 5).empty());
  // Powers of two stay as they are; ~0u gives 0 because the next power doesn't fit 32 bits.
  for (auto [from, to] : {std::pair{0u, 0u}, {1u, 1u}, {5u, 8u}, {64u, 64u}, {1u << 31, 1u << 31}, {~0u, 0u}})
    EXPECT_EQ(MathUtils::UpPowerOf2(from), to);
}

TEST(ExCollections, LooksUpBothWays) {
  Map<std::string, int32> map = {{"b", 2}, {"a", 1}, {"c", 1}};
  EXPECT_EQ(Ex::GetValue(map, "x"), -1);
  EXPECT_EQ(Ex::GetValue(map, "b", 0), 2);
  // Both "a" and "c" hold 1; the first one found wins.
  EXPECT_EQ(Ex::GetKey(map, 1, ""), "a");
  EXPECT_EQ(ExtensionUtil::ToStringInfo(std::vector<std::optional<int32>>{1, std::nullopt, 3}), "1, null, 3");
}

}  // namespace
