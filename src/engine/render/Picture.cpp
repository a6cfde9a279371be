#include "engine/render/Picture.h"

#include <zlib.h>

namespace {

uint32 Number(std::string_view bytes, size_t at, size_t size) {
  uint32 number = 0;
  for (size_t i = 0; i < size; i++) number = number << 8 | static_cast<uint8>(bytes[at + i]);
  return number;
}

Vector2 Size(uint32 width, uint32 height) { return {static_cast<float>(width), static_cast<float>(height)}; }

// Parts with their length, name and checksum, from IHDR to IEND.
std::optional<Vector2> SizeOfPng(std::string_view file) {
  constexpr size_t kFrame = 12;
  std::optional<Vector2> size;
  for (size_t at = 8; file.size() - at >= kFrame;) {
    size_t length = Number(file, at, 4);
    if (length > file.size() - at - kFrame) return std::nullopt;
    std::string_view name = file.substr(at + 4, 4);
    auto* checked = reinterpret_cast<const Bytef*>(name.data());
    if (crc32(0, checked, static_cast<uInt>(length + 4)) != Number(file, at + 8 + length, 4)) return std::nullopt;
    if (name == "IHDR" && length >= 8) size = Size(Number(file, at + 8, 4), Number(file, at + 12, 4));
    if (name == "IEND") return size;
    at += kFrame + length;
  }
  return std::nullopt;
}

// Segments with their length up to the picture itself, which ends with a mark of its own.
std::optional<Vector2> SizeOfJpeg(std::string_view file) {
  if (!file.ends_with("\xFF\xD9")) return std::nullopt;
  for (size_t at = 2; at + 9 <= file.size();) {
    if (file[at] != '\xFF') return std::nullopt;
    uint32 mark = Number(file, at + 1, 1);
    constexpr uint32 kTables = 0xC4, kExtension = 0xC8, kCoding = 0xCC;
    if (mark >= 0xC0 && mark <= 0xCF && mark != kTables && mark != kExtension && mark != kCoding)
      return Size(Number(file, at + 7, 2), Number(file, at + 5, 2));
    at += 2 + Number(file, at + 2, 2);
  }
  return std::nullopt;
}

}  // namespace

std::optional<Vector2> PictureSize(std::string_view file) {
  if (file.starts_with("\x89PNG\r\n\x1A\n")) return SizeOfPng(file);
  if (file.starts_with("\xFF\xD8\xFF")) return SizeOfJpeg(file);
  return std::nullopt;
}
