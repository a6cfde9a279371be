#pragma once
#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8. Where lengths are counted in 16-bit units, these convert; lone surrogates survive both ways.
std::u16string ToU16(std::string_view text);
std::string FromU16(std::u16string_view units);
char32_t NextCharacter(std::string_view text, size_t& at);  // and steps over it; a broken one gives U+FFFD
size_t Units(std::string_view text);
std::string FirstUnits(std::string_view text, size_t count);  // never cuts inside a character

std::vector<std::string> Split(std::string_view text, char separator);  // keeps empty parts; "" gives one
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string_view Trim(std::string_view text);
std::string Lower(std::string_view text);  // ASCII letters only
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// Order of keys that feed digests: without case, "_" before letters.
bool KeyLess(std::string_view a, std::string_view b);
