#pragma once
#include <iosfwd>
#include <string>
#include <string_view>

enum class HashAlgorithm { Md5, Sha1, Sha256 };

std::string Digest(std::string_view bytes, HashAlgorithm algorithm);  // 16, 20 or 32 bytes
std::string Digest(std::istream& rest, HashAlgorithm algorithm);      // from where it stands to its end
std::string ToHex(std::string_view bytes);                            // lower-case, two digits a byte
inline std::string Md5Text(std::string_view bytes) { return ToHex(Digest(bytes, HashAlgorithm::Md5)); }
