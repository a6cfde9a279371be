/*
 * Opens files and digests them as streams, then writes the result as hexadecimal or as Base64
 * without its padding.
 */
#include "core/encoding/Hashing.h"

#include <fstream>

#include "core/encoding/Base64.h"

namespace {
std::ifstream Open(const std::string& path) {
  // Binary mode keeps Windows from converting line ends, which would change the digest.
  std::ifstream file(path, std::ios::binary);
  if (!file) Give("cannot open " + path);
  return file;
}
}  // namespace

std::string Hashing::Md5(const std::string& filePath) {
  auto file = Open(filePath);
  return ToHex(Digest(file, HashAlgorithm::Md5));
}
std::string Hashing::SHA1(const std::string& filePath) { return GetHash(filePath, HashAlgorithm::Sha1); }
std::string Hashing::SHA1(std::istream& stream) { return GetHash(stream, HashAlgorithm::Sha1); }
std::string Hashing::GetHash(const std::string& filePath, HashAlgorithm algorithm) {
  auto file = Open(filePath);
  return GetHash(file, algorithm);
}
std::string Hashing::GetHash(std::istream& stream, HashAlgorithm algorithm) {
  std::string text = ToBase64(Digest(stream, algorithm));
  // The 20 bytes of SHA-1 make 28 characters with one "=", so 27 remain.
  text.resize(text.find_last_not_of('=') + 1);
  return text;
}
