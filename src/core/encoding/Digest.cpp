/*
 * Computes digests through OpenSSL and writes bytes as hexadecimal. Both Digest functions feed a
 * Hasher made for that one digest, either all at once or in blocks of 64 KiB, so that a long
 * stream needs no more memory than a short one.
 */
#include "core/encoding/Digest.h"

#include <openssl/evp.h>

#include <istream>
#include <memory>

namespace {

class Hasher {
 public:
  explicit Hasher(HashAlgorithm algorithm) {
    // Indexed by the value of HashAlgorithm, so the two must keep the same order.
    const EVP_MD* kinds[] = {EVP_md5(), EVP_sha1(), EVP_sha256()};
    if (EVP_DigestInit_ex(state_.get(), kinds[static_cast<int>(algorithm)], nullptr) != 1) Give("no such digest");
  }
  void Add(std::string_view bytes) { EVP_DigestUpdate(state_.get(), bytes.data(), bytes.size()); }
  std::string End() {
    char digest[EVP_MAX_MD_SIZE];
    uint32 size = 0;
    EVP_DigestFinal_ex(state_.get(), reinterpret_cast<unsigned char*>(digest), &size);
    return std::string(digest, size);
  }

 private:
  std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> state_{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

}  // namespace

std::string Digest(std::string_view bytes, HashAlgorithm algorithm) {
  Hasher hasher(algorithm);
  hasher.Add(bytes);
  return hasher.End();
}

std::string Digest(std::istream& rest, HashAlgorithm algorithm) {
  Hasher hasher(algorithm);
  // The last block is mostly a short one, for which read reports failure; the loop therefore goes
  // by the count of bytes.
  char block[65536];
  while (rest.read(block, sizeof block), rest.gcount() > 0) hasher.Add({block, static_cast<size_t>(rest.gcount())});
  // Tells a read error from the normal end; otherwise the digest of a part would pass for that of
  // the whole.
  if (rest.bad()) Give("reading broke off");
  return hasher.End();
}

std::string ToHex(std::string_view bytes) {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string text;
  text.reserve(2 * bytes.size());
  for (char byte : bytes) {
    // The cast keeps bytes from 0x80 up from becoming a negative index. 0xAB gives "a", then "b".
    text += digits[static_cast<uint8>(byte) >> 4];
    text += digits[byte & 15];
  }
  return text;
}
