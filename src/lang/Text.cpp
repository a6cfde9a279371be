/*
 * Converts between UTF-8 and 16-bit units and offers small text helpers. NextCharacter is the one
 * decoder: ToU16, Units and FirstUnits hand it an index that it moves on by at least one byte, so
 * broken text cannot stall them. Append is its counterpart for FromU16. The remaining functions
 * work on single bytes.
 */
#include "lang/Text.h"

#include <algorithm>

namespace {
// Bytes of multi-byte characters lie outside A to Z and pass unchanged, so UTF-8 stays whole.
char LowerChar(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }

// Length of the sequence that a byte begins; 1 for a stray one.
size_t Length(unsigned char first) {
  // 0xC0 and 0xC1 could only begin overlong forms, and bytes from 0xF5 on would pass U+10FFFF, so
  // they count as stray, as continuation bytes do.
  return first < 0xC2 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 1;
}

void Append(std::string& text, char32_t c) {
  // A continuation byte carries six bits under the marker 10. U+20AC becomes E2, then 82 from
  // shift 6 and AC from shift 0.
  auto tail = [&](int shift) { text += static_cast<char>(0x80 | ((c >> shift) & 0x3F)); };
  if (c < 0x80) {
    text += static_cast<char>(c);
  } else if (c < 0x800) {
    text += static_cast<char>(0xC0 | (c >> 6));
    tail(0);
  } else if (c < 0x10000) {
    text += static_cast<char>(0xE0 | (c >> 12));
    tail(6);
    tail(0);
  } else {
    text += static_cast<char>(0xF0 | (c >> 18));
    tail(12);
    tail(6);
    tail(0);
  }
}
}  // namespace

// The index must be inside the text; it is read before any check.
char32_t NextCharacter(std::string_view text, size_t& at) {
  auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
  unsigned char first = byte(at);
  if (first < 0x80) return text[at++];
  size_t length = Length(first);
  // The mask keeps the payload of the first byte: for length 3 it is 0xFF >> 4, the low four bits.
  char32_t c = length == 1 ? 0xFFFD : first & (0xFF >> (length + 1));
  for (size_t i = 1; i < length; i++) {
    if (at + i >= text.size() || (byte(at + i) & 0xC0) != 0x80) {
      // Steps over the first byte only, so that a good character after a cut sequence is not
      // swallowed: E2 followed by "A" gives U+FFFD, then "A".
      at++;
      return 0xFFFD;
    }
    c = (c << 6) | (byte(at + i) & 0x3F);
  }
  at += length;
  return c;
}

std::u16string ToU16(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  for (size_t at = 0; at < text.size();) {
    char32_t c = NextCharacter(text, at);
    if (c >= 0x10000) {
      // U+1F600 leaves 0xF600 after the subtraction; its upper bits give D83D and its lower ten
      // DE00.
      units += static_cast<char16_t>(0xD800 + ((c - 0x10000) >> 10));
      units += static_cast<char16_t>(0xDC00 + ((c - 0x10000) & 0x3FF));
    } else {
      units += static_cast<char16_t>(c);
    }
  }
  return units;
}

std::string FromU16(std::u16string_view units) {
  std::string text;
  text.reserve(units.size());
  for (size_t i = 0; i < units.size(); i++) {
    char32_t c = units[i];
    // Only a high surrogate directly followed by a low one is joined. A lone one is written as
    // three bytes, which NextCharacter reads back unchanged.
    bool isPair = c >= 0xD800 && c < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000;
    if (isPair) c = 0x10000 + ((c - 0xD800) << 10) + (units[++i] - 0xDC00);
    Append(text, c);
  }
  return text;
}

size_t Units(std::string_view text) {
  size_t units = 0;
  for (size_t at = 0; at < text.size();) units += NextCharacter(text, at) >= 0x10000 ? 2 : 1;
  return units;
}

std::string FirstUnits(std::string_view text, size_t count) {
  size_t at = 0;
  for (size_t units = 0; at < text.size();) {
    size_t next = at;
    units += NextCharacter(text, next) >= 0x10000 ? 2 : 1;
    if (units > count) break;
    // Moves on only once the whole character has fitted. With a count of 1, a text that begins
    // with a two-unit character gives an empty result.
    at = next;
  }
  return std::string(text.substr(0, at));
}

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (;;) {
    size_t end = text.find(separator);
    parts.emplace_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
  std::string text;
  for (size_t i = 0; i < parts.size(); i++) {
    if (i) text += separator;
    text += parts[i];
  }
  return text;
}

std::string_view Trim(std::string_view text) {
  size_t begin = text.find_first_not_of(" \t\r\n\v\f");
  if (begin == std::string_view::npos) return {};
  return text.substr(begin, text.find_last_not_of(" \t\r\n\v\f") + 1 - begin);
}

std::string Lower(std::string_view text) {
  std::string lower(text);
  std::transform(lower.begin(), lower.end(), lower.begin(), LowerChar);
  return lower;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
  // An empty pattern would be found at the same position again and again, and the loop would never
  // end.
  if (what.empty()) return std::string(text);
  std::string result;
  for (size_t at = 0;;) {
    size_t found = text.find(what, at);
    result += text.substr(at, found - at);
    if (found == std::string_view::npos) return result;
    result += with;
    // Goes on behind the match in the source, so inserted text is not searched: "aaa" with "aa"
    // replaced by "b" gives "ba".
    at = found + what.size();
  }
}

// In ASCII "_" comes after the capitals, so it gets rank 0, ahead of digits as well. Keys that
// differ only in case are equivalent: neither is less.
bool KeyLess(std::string_view a, std::string_view b) {
  auto rank = [](char c) {
    if (c == '_') return 0;
    return 1 + static_cast<unsigned char>(c >= 'a' && c <= 'z' ? c - 32 : c);
  };
  return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(),
                                      [&](char x, char y) { return rank(x) < rank(y); });
}
