#include "core/ex/Bytes.h"

#include <bit>

#include "core/encoding/CompressStream.h"

std::array<char, 4> Ex::ToBytes(uint32 value) { return std::bit_cast<std::array<char, 4>>(value); }

std::string_view Ex::Compress(std::string_view body) {
  static CompressStream stream(4096);
  return body.size() < 2 ? body : stream.Compress(body);
}
std::string_view Ex::DeCompress(std::string_view bytes) {
  static DecompressStream stream(4096);
  bool isPacked = bytes.starts_with("\x78\x9C") || bytes.starts_with("\x78\xDA");
  return isPacked ? stream.Decompress(bytes) : bytes;
}
