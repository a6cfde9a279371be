/*
 * Checks small helpers: number and size texts, id and list parsing, fields that pack several
 * numbers, and LZMA unpacking. The text cases are tables of a result and its expected value. For
 * LZMA, Packed makes a real stream with liblzma, and the test then unpacks it whole, damaged, from
 * memory and from files.
 */
#include "core/Util.h"

#include <gtest/gtest.h>
#include <lzma.h>

#include <filesystem>
#include <fstream>

#include "core/ex/RecordParts.h"
#include "db/db_game.pb.h"

namespace {

TEST(Util, Texts) {
  // Some edges: 0.29f lies just below 0.29, so cutting off the exact product would give 28%. 3600
  // s still count as minutes and hours appear at 3661. A fraction of a second adds hundredths, and
  // GetListToStr leaves a separator at the end.
  std::pair<std::string, const char*> cases[] = {
      {Util::ToPercentage(0.29f), "29%"},
      {Util::ToPercentage(1), "100%"},
      {Util::ToPercentage(-0.5f), "-49%"},
      {Util::ToTimeMinutes(65), "01:05"},
      {Util::ToTimeMinutes(3600), "60:00"},
      {Util::ToTimeMinutes(3661), "01:01:01"},
      {Util::ToTimeMinutes(65.25f), "01:05:25"},
      {Util::ToTimeMinutes(0.29f), "00:00:29"},
      {Util::ToTimeMinutes(3661.5f), "01:01:01:50"},
      {Utils::FormatSizeBinary(1023, 2), "1023B"},
      {Utils::FormatSizeBinary(1536, 1), "1.5K"},
      {Utils::FormatSizeBinary(1048576, 0), "1M"},
      {Utils::FormatSizeBinary(std::numeric_limits<int64>::max(), 1), "8EB"},
      {Utils::FormatSizeDecimal(1500, 1), "1.5kB"},
      {Util::GetListToStr<int32>({1, 2}, ','), "1,2,"},
  };
  for (auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(Util, IdsAndLists) {
  // Ids below 100 stand for themselves. 10305 / 100 gives 103 and 101 / 100 gives 1, while 100,
  // zero and negatives have no original and give -1.
  for (auto [id, original] : {std::pair{57, 57}, {99, 99}, {100, -1}, {101, 1}, {10305, 103}, {0, -1}, {-5, -1}})
    EXPECT_EQ(Util::GetOriginalID(id), original) << id;
  // The parsers treat bad parts differently: this one keeps the place of an empty or unreadable
  // part as 0, the float list leaves empty parts out, and GetIntLstFromString throws. An empty
  // text gives no list at all here, not an empty one.
  EXPECT_EQ(Util::GetIntArrayFromString("1,,x", ','), (std::vector<int32>{1, 0, 0}));
  EXPECT_EQ(Util::GetIntArrayFromString("", ','), std::nullopt);
  EXPECT_EQ(Util::GetFloatLstFromString("1.5;;2", ';'), (std::vector<float>{1.5f, 2}));
  EXPECT_THROW(Util::GetIntLstFromString("1,x", ','), Abandon);
}

TEST(RecordParts, NumbersThatShareAField) {
  struct {
    // The upper 16 bits hold the type, 3, and the lower 16 a signed index: 0x8002 is 32770, which
    // reads as 32770 - 65536 = -32766.
    int32 RankId;
  } web{3 << 16 | 0x8002};
  Proto::DB::RankInfo saved;
  saved.set_rank_id(3 << 16 | 2);
  EXPECT_EQ(ExRankId::RankType(web), 3);
  EXPECT_EQ(ExRankId::RankIndex(web), -32766);
  EXPECT_EQ(ExRankId::RankIndex(saved), 2);

  struct Switches {
    int32 AdSwitch;
  };
  // In 153 the tens digit is the show times, 5, and the units digit the show count, 3. With both
  // at 0, as in 100, the ad counts as closed.
  EXPECT_TRUE(ExSwitchControl::IsGoodsAdOpen(Switches{153}));
  EXPECT_FALSE(ExSwitchControl::IsGoodsAdOpen(Switches{100}));
  EXPECT_EQ(ExSwitchControl::GoodsAdShowTimes(Switches{153}), 5);
  EXPECT_EQ(ExSwitchControl::GoodsAdShowCount(Switches{153}), 3);
  // A negative number is the hard case, since shifting it right keeps the sign bit and never
  // reaches 0.
  EXPECT_EQ(ExMath::BitCount2(-1), 32);
}

std::string Packed(const std::string& plain) {
  lzma_options_lzma options;
  lzma_lzma_preset(&options, 6);
  lzma_stream stream = LZMA_STREAM_INIT;
  EXPECT_EQ(lzma_alone_encoder(&stream, &options), LZMA_OK);
  // The single lzma_code call below must finish the stream, so the buffer leaves room for the
  // header and for input that doesn't shrink.
  std::string packed(plain.size() + 1000, 0);
  stream.next_in = reinterpret_cast<const uint8_t*>(plain.data());
  stream.avail_in = plain.size();
  stream.next_out = reinterpret_cast<uint8_t*>(packed.data());
  stream.avail_out = packed.size();
  EXPECT_EQ(lzma_code(&stream, LZMA_FINISH), LZMA_STREAM_END);
  packed.resize(stream.total_out);
  lzma_end(&stream);
  return packed;
}

TEST(Util, UnpacksLzmaAndSaysWhenItCannot) {
  std::string plain;
  for (int i = 0; i < 20000; i++) plain += std::to_string(i * i);
  std::string packed = Packed(plain);
  EXPECT_EQ(Util::DecompressFileLZMA(packed), plain);

  Console::Recording log;
  std::string known = packed;  // with the length in its header and no end mark of the stream needed
  // The header has one byte of properties and four of dictionary size. The plain length follows at
  // byte 5 as eight bytes, lowest first; liblzma's encoder leaves it as unknown and writes an end
  // mark instead.
  for (int i = 0; i < 8; i++) known[static_cast<size_t>(5 + i)] = static_cast<char>(plain.size() >> (8 * i));
  EXPECT_EQ(Util::DecompressFileLZMA(known), plain);
  EXPECT_EQ(Util::DecompressFileLZMA(packed.substr(0, packed.size() / 2)), std::nullopt);
  EXPECT_EQ(Util::DecompressFileLZMA("nothing of the kind"), std::nullopt);
  EXPECT_EQ(Util::DecompressFileLZMA(""), std::nullopt);
  EXPECT_TRUE(log.Has("can't be unpacked"));

  auto folder = std::filesystem::temp_directory_path() / ("lzma" + std::to_string(getpid()));
  std::filesystem::create_directory(folder);
  std::string in = folder / "in", out = folder / "out";
  // The stream is a temporary, so it is flushed and closed at the end of this statement, before
  // the file is read.
  std::ofstream(in, std::ios::binary) << packed;
  EXPECT_TRUE(Util::DecompressFileLZMA(in, out));
  EXPECT_EQ(std::filesystem::file_size(out), plain.size());
  std::filesystem::resize_file(in, packed.size() - 100);
  EXPECT_FALSE(Util::DecompressFileLZMA(in, out));
  // Without an input file the call throws, and it must not leave an empty output file behind.
  EXPECT_THROW(Util::DecompressFileLZMA(folder / "none", folder / "new"), Abandon);
  EXPECT_FALSE(std::filesystem::exists(folder / "new"));
  std::filesystem::remove_all(folder);
}

}  // namespace
