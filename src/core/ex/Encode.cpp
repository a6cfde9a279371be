/*
 * Turns texts and byte blocks into the forms that files, signatures, web requests and logs need.
 * The functions keep no state and, but for the in-place scrambling, return new strings. Most work
 * byte by byte; those that go through ToU16 count 16-bit units instead, which shows as soon as a
 * text leaves ASCII.
 */
#include "core/ex/Encode.h"

#include <iconv.h>

#include <algorithm>

#include "core/encoding/Base64.h"
#include "core/encoding/Digest.h"
#include "lang/Text.h"

namespace {

bool IsLowerLetter(char c) { return c >= 'a' && c <= 'z'; }
bool IsUpperLetter(char c) { return c >= 'A' && c <= 'Z'; }

std::string FromGbk(std::string_view bytes) {
  iconv_t converter = iconv_open("UTF-8", "GBK");
  if (converter == iconv_t(-1)) Give("no GBK on this machine");
  // One or two GBK bytes become at most three bytes of UTF-8, so three for each input byte is
  // always room enough, the "?" marks included.
  std::string text(bytes.size() * 3, '\0');
  char *in = const_cast<char*>(bytes.data()), *out = text.data();
  size_t inLeft = bytes.size(), outLeft = text.size();
  // On a bad or cut-off sequence iconv stops with the pointers at it. The loop skips one byte
  // there and resumes, so one bad byte doesn't lose the rest.
  while (inLeft > 0 && iconv(converter, &in, &inLeft, &out, &outLeft) == size_t(-1)) {
    in++;  // what means nothing shows as "?"
    inLeft--;
    *out++ = '?';
    outLeft--;
  }
  iconv_close(converter);
  text.resize(text.size() - outLeft);
  return text;
}

}  // namespace

void Ex::Encrypt(std::span<char> bytes, uint8 key, int32 offset) {
  for (char& byte : bytes) {
    // The offset counts on with each byte. Key 5 and offset 7 give the masks 2, 3, 4, 0, 1; key 0
    // can't be a divisor, so the offset itself is the mask.
    byte = static_cast<char>(byte ^ (key ? offset % key : offset));
    offset++;
  }
}
void Ex::Encrypt(std::span<char> bytes, std::string_view key, size_t from) {
  if (key.empty()) Give("an empty key");
  // The key is aligned to the start of the whole block, not to `from`: with 3 key bytes and from =
  // 4, the first byte changed meets key[1].
  for (size_t i = from; i < bytes.size(); i++) bytes[i] = static_cast<char>(bytes[i] ^ key[i % key.size()]);
}

std::string Ex::MD5Hash(std::string_view text) { return Md5Text(text); }
std::string Ex::Hash(const std::map<std::string, std::string>& fields, std::string_view key) {
  std::string text;
  // Only values go in, not names: b=2 and a=1 with key "k" hash "12k".
  for (auto& [name, value] : fields) text += value;
  return MD5Hash(text.append(key));
}

std::string Ex::UnBase64String(std::string_view text) { return ::ToBase64(FromBase64(text)); }
std::string Ex::ToBase64String(std::string_view text) { return FromGbk(text); }
std::string Ex::ToASCII(std::string_view text) {
  std::string ascii(text);
  for (char& c : ascii)
    if (c & 0x80) c = '?';
  return ascii;
}
std::string Ex::ToDefaultString(std::string_view text) {
  std::string ascii;
  for (char16_t unit : ToU16(text)) ascii += unit < 0x80 ? static_cast<char>(unit) : '?';
  return ToBase64(ascii);
}
std::string Ex::ToDefaultUnicodeString(std::string_view text) {
  std::u16string units = ToU16(text);
  // The length is in bytes, two for each unit, and the bytes stand in the machine's own order.
  return ToBase64({reinterpret_cast<const char*>(units.data()), 2 * units.size()});
}

std::string Ex::Convert2GetParam(const WebRequest::Pairs& fields) {
  std::string text;
  for (auto& [name, value] : fields) text += (text.empty() ? "?" : "&") + name + "=" + value;
  return text;
}
std::string Ex::GetUrl(const WebRequest& request) {
  return request.url + (request.fields.empty() ? "?" : Convert2GetParam(request.fields));
}

// A text without letters, even an empty one, passes both this and IsLower.
bool Ex::IsUpper(std::string_view text) { return std::none_of(text.begin(), text.end(), IsLowerLetter); }
bool Ex::IsLower(std::string_view text) { return std::none_of(text.begin(), text.end(), IsUpperLetter); }
std::string Ex::Upper(std::string_view text) {
  std::string upper(text);
  for (char& c : upper)
    if (IsLowerLetter(c)) c = static_cast<char>(c - 32);
  return upper;
}
std::string Ex::Lower(std::string_view text) { return ::Lower(text); }

bool Ex::IsSame(std::string_view a, std::string_view b, int32 count, size_t from) {
  // Nothing to compare counts as the same, even when `from` lies beyond the end.
  if (count <= 0) return true;
  auto length = static_cast<size_t>(count);
  // Checking `from` first keeps the unsigned subtraction from wrapping round.
  return from <= a.size() && a.size() - from >= length && b.size() >= length &&
         a.substr(from, length) == b.substr(0, length);
}
int32 Ex::SamePrefixLen(std::string_view a, std::string_view b, size_t from) {
  // Removing more than the text holds is undefined, hence the limit. "xxabc" from 2 against "abd"
  // gives 2.
  a.remove_prefix(std::min(from, a.size()));
  return static_cast<int32>(std::mismatch(a.begin(), a.end(), b.begin(), b.end()).first - a.begin());
}
