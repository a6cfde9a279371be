#pragma once
#include "core/encoding/Digest.h"

// Digests of files and streams as texts. A file that can't be read is given up.
namespace Hashing {
std::string Md5(const std::string& filePath);   // 32 hexadecimal digits
std::string SHA1(const std::string& filePath);  // Base64 without "=" at the end, like those below
std::string SHA1(std::istream& stream);
std::string GetHash(const std::string& filePath, HashAlgorithm algorithm);
std::string GetHash(std::istream& stream, HashAlgorithm algorithm);
}  // namespace Hashing
