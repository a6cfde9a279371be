#pragma once
#include <string>
#include <string_view>

#include "lang/Types.h"

// Little-endian numbers and texts after their length, as several files of the content side have them.
class BinaryReader {
 public:
  explicit BinaryReader(std::string_view bytes) : rest_(bytes) {}
  bool IsAtEnd() const { return rest_.empty(); }
  std::string_view Take(size_t size);  // gives up beyond the end, like those below
  uint8 Byte() { return static_cast<uint8>(Take(1)[0]); }
  int32 Int32();
  size_t Count(size_t smallest);  // of things that take at least so many bytes each
  std::string Text();

 private:
  std::string_view rest_;
};

void PutInt32(std::string& bytes, int32 number);
void PutText(std::string& bytes, std::string_view text);
