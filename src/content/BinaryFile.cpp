/*
 * Reads numbers and texts off the front of a byte view, and appends them to a string in the same
 * form. Each read goes through Take, which checks the end.
 */
#include "content/BinaryFile.h"

#include <cstring>

#include "lang/Abandon.h"

std::string_view BinaryReader::Take(size_t size) {
  if (size > rest_.size()) Give("the file ends in the middle");
  std::string_view part = rest_.substr(0, size);
  rest_.remove_prefix(size);
  return part;
}

int32 BinaryReader::Int32() {
  int32 number;
  std::memcpy(&number, Take(sizeof number).data(), sizeof number);
  return number;
}

size_t BinaryReader::Count(size_t smallest) {
  auto count = static_cast<uint32>(Int32());
  // Dividing avoids an overflow, so smallest must not be 0. With 10 bytes left and 4 for each, 2
  // pass and 3 don't; a negative number turns huge and fails.
  if (count > rest_.size() / smallest) Give("the file ends in the middle");
  return count;
}

// Seven bits of the length in each byte, the low ones first; the last has no top bit.
std::string BinaryReader::Text() {
  size_t length = 0;
  for (int shift = 0; shift < 35; shift += 7) {
    uint8 part = Byte();
    length |= static_cast<size_t>(part & 0x7F) << shift;
    if (part < 0x80) break;
  }
  return std::string(Take(length));
}

void PutInt32(std::string& bytes, int32 number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); }

void PutText(std::string& bytes, std::string_view text) {
  size_t length = text.size();
  // A length of 300 becomes 0xAC, 0x02.
  for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
  bytes += static_cast<char>(length);
  bytes += text;
}
