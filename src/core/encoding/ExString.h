/*
 * Gives a text's MD5 digest as 32 lower-case hexadecimal digits.
 */
#pragma once
#include "core/encoding/Digest.h"

namespace ExString {
inline std::string Md5Hash(std::string_view text) { return Md5Text(text); }
}  // namespace ExString
