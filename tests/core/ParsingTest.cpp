/*
 * Checks how texts from data tables become numbers, positions, enum values and rewards. Unreadable
 * values mostly turn into a default and one log entry, and the first test compares those entries
 * in order at its end. Reward lists are stricter and abandon the work at a bad number.
 */
#include "core/common/Parsing.h"

#include <gtest/gtest.h>

#include "core/ConsoleLogger.h"
#include "core/Logger.h"
#include "features/items/ItemShowVo.h"

namespace {

// Fast is 3 so that the text "3" can show that an enum is read by name and not by number.
NAMED_ENUM(Mode, None, Fast = 3);

struct Parsing : testing::Test {
  Parsing() { Logger::Init({std::make_shared<ConsoleLogger>()}); }
  Console::Recording log;
};

TEST_F(Parsing, LogsWhatItCannotReadAndGoesOn) {
  // An empty number and a position with too few parts give defaults in silence, unlike the values
  // below.
  EXPECT_EQ(CommonUtil::Parse<int32>(""), 0);
  EXPECT_EQ(CommonUtil::Parse<Vector3>("1,2"), Vector3::zero);
  EXPECT_TRUE(log.entries.empty());

  EXPECT_EQ(CommonUtil::Parse<int32>("12a"), 0);
  EXPECT_EQ(CommonUtil::Parse<float>("1.5"), 1.5f);
  EXPECT_EQ(CommonUtil::Parse<uint64>("-1"), 0u);
  EXPECT_FALSE(CommonUtil::Parse<bool>(""));
  EXPECT_TRUE(CommonUtil::Parse<bool>("TRUE"));
  EXPECT_EQ(CommonUtil::Parse<Vector3>("1,2,3,4"), Vector3(1, 2, 3));
  EXPECT_EQ(CommonUtil::Parse<Mode>("Fast"), Mode::Fast);
  EXPECT_EQ(CommonUtil::Parse<Mode>("3"), Mode::None);
  // Inside an array the empty piece is logged, while an empty text on its own is not.
  EXPECT_EQ(CommonUtil::ParseToArray<int32>("1,,x", ','), (std::vector<int32>{1, 0, 0}));
  EXPECT_EQ(CommonUtil::ParseToArray<float>("", ','), std::vector<float>{0});
  EXPECT_EQ(CommonUtil::GetPosBySplit("1;x,3", ",;"), Vector3(1, 0, 3));
  EXPECT_EQ(CommonUtil::GetPosBySplit("1;2", ";"), Vector3::zero);

  std::string texts;
  for (auto& entry : log.entries) texts += entry.text + "|";
  EXPECT_EQ(texts,
            "Not a whole number: 12a|Not a positive whole number: -1|Neither true nor false: |Not a known name: 3|"
            "Not a whole number: |Not a whole number: x|Not a position: 1;2|");
}

TEST_F(Parsing, Rewards) {
  using Items = std::vector<ItemShowVo>;
  // Entries are split at ";" and a count follows "$". A missing count means 1, and empty entries
  // are skipped.
  EXPECT_EQ(CommonUtil::GetItemShowVoListByRewardData("1001$2;; 1002 "), (Items{{1001, 2}, {1002, 1}}));
  EXPECT_EQ(CommonUtil::GetDorpItem("$5"), (Items{{5, 1}}));
  EXPECT_EQ(CommonUtil::GetDorpItem(""), Items());
  // An entry with "2|" in front is for job 2 alone; 3001 has no job and goes to everyone.
  EXPECT_EQ(CommonUtil::GetItemShowVoListByRewardDataAndJob("1|2001$1;2|2002$1;3001", 2),
            (Items{{2002, 1}, {3001, 1}}));
  EXPECT_THROW(CommonUtil::GetDorpItem("1001$x"), Abandon);
}

}  // namespace
