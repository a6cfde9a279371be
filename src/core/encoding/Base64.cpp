/*
 * Turns bytes into Base64 text and back, moving three bytes or four digits at a time through a
 * 24-bit group. Reading gives up on foreign characters, misplaced padding and a text that stops
 * within a group.
 */
#include "core/encoding/Base64.h"

namespace {
constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string ToBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    auto byte = [&](size_t at) { return at < bytes.size() ? static_cast<uint8>(bytes[at]) : 0u; };
    uint32 group = byte(i) << 16 | byte(i + 1) << 8 | byte(i + 2);
    // n remaining bytes need n + 1 digits: with one byte left, digits 0 and 1 are written and the
    // other two become "=".
    for (size_t digit = 0; digit < 4; digit++)
      text += i + digit <= bytes.size() ? kDigits[group >> (18 - 6 * digit) & 63] : '=';
  }
  return text;
}

std::string FromBase64(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  uint32 group = 0;
  int digits = 0, pads = 0;
  for (char c : text) {
    if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
    size_t value = c == '=' ? 0 : kDigits.find(c);
    if (value == std::string_view::npos || (pads && c != '=') || pads == 3) Give("not a Base64 text");
    pads += c == '=';
    group = group << 6 | static_cast<uint32>(value);
    if (++digits < 4) continue;
    if (pads > 2) Give("not a Base64 text");
    // One pad leaves shifts 16 and 8, so two bytes; two pads leave only 16, so one.
    for (int shift = 16; shift >= 8 * pads; shift -= 8) bytes += static_cast<char>(group >> shift);
    group = 0;
    digits = 0;
    if (pads) pads = 3;  // nothing may follow
  }
  if (digits) Give("not a Base64 text");
  return bytes;
}
