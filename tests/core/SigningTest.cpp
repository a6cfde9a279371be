/*
 * Checks how web forms are signed and how texts and numbers are encoded, with fixed expected
 * values where the result is a known one such as the MD5 of "abc". Signing changes the form it is
 * given and returns the same one.
 */
#include <gtest/gtest.h>

#include "core/encoding/ExHTTPRequest.h"
#include "core/encoding/ExString.h"
#include "core/encoding/StringExtension.h"
#include "core/keys/CollectKeyUtil.h"
#include "engine/web/WebRequest.h"

namespace {

TEST(ExHTTPRequest, SignsValuesInTheOrderOfTheirNames) {
  auto form = MakeShared<WebRequest>();
  // The fields are out of order on purpose: sorted by name the values are 1 and 2, so "12" and the
  // key are hashed.
  form->fields = {{"b", "2"}, {"a", "1"}};
  EXPECT_EQ(ExHTTPRequest::Hash(form, "key"), form);
  ASSERT_EQ(form->fields.size(), 3u);
  EXPECT_EQ(form->fields[2], std::pair(std::string("hash"), ExString::Md5Hash("12key")));
  // A form without fields is not signed and gets no hash field.
  EXPECT_TRUE(ExHTTPRequest::Hash(MakeShared<WebRequest>(), "key")->fields.empty());
  EXPECT_FALSE(ExHTTPRequest::Hash(nullptr, "key"));
}

TEST(StringExtension, Encodings) {
  EXPECT_EQ(ExString::Md5Hash("abc"), "900150983cd24fb0d6963f7d28e17f72");
  // Each byte is escaped, even a plain letter, with lower-case digits; é takes two bytes in UTF-8.
  EXPECT_EQ(StringExtension::UrlEncode("A\né"), "%41%0a%c3%a9");
  EXPECT_EQ(StringExtension::Decrypt(StringExtension::Encrypt(-5)), -5);
  EXPECT_NE(StringExtension::Encrypt(5), 5);
  EXPECT_TRUE(StringExtension::ContainsKey(R"({"a": {"b": 1}})", "a"));
  // Just the outermost object is searched, so the inner "b" is not found. A list, broken JSON and
  // an empty text hold no key.
  for (const char* without : {R"({"a": {"b": 1}})", R"(["b"])", "{", ""})
    EXPECT_FALSE(StringExtension::ContainsKey(without, "b"));
  EXPECT_EQ(StringExtension::KeyStr().substr(0, 8), StringExtension::KeyChars1());
  EXPECT_TRUE(StringExtension::KeyStr().ends_with(StringExtension::KeyChars2()));
  EXPECT_EQ(CollectKeyUtil::CachedKey(static_cast<QEV_COLLECT_OPC>(7), 100), "1007");
}

}  // namespace
