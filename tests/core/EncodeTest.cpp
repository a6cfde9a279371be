/*
 * Checks the byte and text helpers against fixed results: compression, digests, scrambling,
 * character codes, web addresses and prefixes. Many expectations are exact bytes, so a change here
 * also changes what stored or sent data looks like.
 */
#include "core/ex/Encode.h"

#include <fstream>
#include <sstream>

#include "core/encoding/CompressStream.h"
#include "core/encoding/Hashing.h"
#include "core/ex/Bytes.h"
#include "engine/scene/Device.h"

namespace {

TEST(CompressStream, StreamsServeAgain) {
  CompressStream pack;
  DecompressStream unpack(16);
  std::string random(50'000, '\0');
  for (uint32 i = 0; i < random.size(); i++) random[i] = static_cast<char>(i * i * 2654435761u >> 13);
  // The same two streams serve all bodies, including after the failures below, so an error mustn't
  // leave anything behind for the next round.
  for (auto& body : {random, std::string(), std::string(1'000'000, 'x'), std::string("short")}) {
    std::string packed(pack.Compress(body));
    EXPECT_TRUE(packed.starts_with("\x78\xDA"));
    EXPECT_EQ(unpack.Decompress(packed), body);
    // Only the last byte of the checksum is gone, and that alone must be refused.
    packed.pop_back();
    EXPECT_THROW(unpack.Decompress(packed), Abandon);
    packed[2] = static_cast<char>(0xFF);
    EXPECT_THROW(unpack.Decompress(packed), Abandon);
  }
}

TEST(Bytes, NumbersAndMessages) {
  EXPECT_EQ(Ex::ReverseInt(0x01020304), 0x04030201);
  EXPECT_EQ(Ex::ToBytes(0x01020304), (std::array<char, 4>{4, 3, 2, 1}));
  auto message = Ex::CreateMsg(MSG_SP::MSG_CUR_ENDURANCE, "system", 12.5f);
  auto values = message.data.As<Args>();
  ASSERT_TRUE(values);
  EXPECT_EQ(values->at(1).Or(0.0f), 12.5f);
}

TEST(Digests, OfTextsAndFiles) {
  std::string path = Device::persistentPath + "-digest";
  std::ofstream(path) << "abc";
  EXPECT_EQ(Hashing::Md5(path), "900150983cd24fb0d6963f7d28e17f72");
  // Base64 without the closing '=', unlike the hexadecimal MD5 above.
  EXPECT_EQ(Hashing::SHA1(path), "qZk+NkcGgWq6PiVxeFDCbJzQ2J0");
  std::remove(path.c_str());
  EXPECT_THROW(Hashing::SHA1(path), Abandon);
  // The values are joined in the order of their keys, then the key follows: "1", "2", "key".
  EXPECT_EQ(Ex::Hash({{"b", "2"}, {"a", "1"}}, "key"), Ex::MD5Hash("12key"));
}

TEST(Encode, ScramblingTwiceRestores) {
  struct Case {
    uint8 key;
    int32 offset;
    std::vector<uint8> bytes;
  };
  // Each byte is XORed with (index + offset) % key: for 3 and 1 that gives 1, 2, 0, 1, 2. With key
  // 0 the count wraps at 256 instead.
  for (auto& [key, offset, expected] : {Case{3, 1, {1, 2, 0, 1, 2}}, {0, 254, {0xFE, 0xFF, 0, 1, 2}}}) {
    std::string bytes(5, '\0');
    Ex::Encrypt(bytes, key, offset);
    EXPECT_EQ(bytes, std::string(expected.begin(), expected.end()));
    Ex::Decrypt(bytes, key, offset);
    EXPECT_EQ(bytes, std::string(5, '\0'));
  }
  std::string bytes(5, '\0');
  Ex::Encrypt(bytes, "abc", 2);
  // Here the offset skips bytes, and the key is indexed by absolute position, so byte 2 meets 'c'.
  EXPECT_EQ(bytes, std::string("\0\0cab", 5));
}

TEST(Encode, TextsInOtherCodes) {
  // The text is checked and freed of spaces, but not decoded.
  EXPECT_EQ(Ex::UnBase64String("YW Jj"), "YWJj");
  for (const char* bad : {"YWJ", "YW=j", "Y===", "YWJj=", "Y*Jj", "YQ==YQ=="})
    EXPECT_THROW(Ex::UnBase64String(bad), Abandon);
  EXPECT_EQ(Ex::ToBase64String("\xD6\xD0\xFFx"), "中?x");
  EXPECT_EQ(Ex::ToDefaultString("a中"), "YT8=");
  EXPECT_EQ(Ex::ToDefaultUnicodeString("a中"), "YQAtTg==");
  EXPECT_EQ(Ex::ToASCII("a中"), "a???");
}

TEST(Encode, FormsAndAddresses) {
  Map<std::string, std::string> fields = {{"x", "1"}, {"a", "2"}};
  EXPECT_EQ(Ex::Convert2GetParam(fields), "?x=1&a=2");
  EXPECT_EQ(Ex::Convert2GetParam(std::map<std::string, std::string>()), "");
  WebRequest request;
  request.url = "http://h/p";
  // Without fields the question mark stays, whereas an empty map above gives no text at all.
  EXPECT_EQ(Ex::GetUrl(request), "http://h/p?");
  request.fields = Ex::Convert2WWWForm(fields);
  EXPECT_EQ(Ex::GetUrl(request), "http://h/p?x=1&a=2");
}

TEST(Encode, Prefixes) {
  EXPECT_FALSE(Ex::IsSame("abc", "ab", 3));
  // Counting starts at index 1 of the first text: "bcd" agrees with the start of "bcde".
  EXPECT_EQ(Ex::SamePrefixLen("abcd", "bcde", 1), 3);
  EXPECT_TRUE(Ex::IsUpper("A-1") && !Ex::IsLower("A-1") && Ex::Upper("a1é") == "A1é");
}

}  // namespace
