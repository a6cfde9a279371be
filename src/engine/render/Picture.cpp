/*
 * Turns the bytes of a PNG or JPEG file into a texture with four bytes a pixel. ReadPicture picks
 * the decoder by the file's first bytes; each decoder reads the header, has Make check the size
 * and reserve the room, and only then unpacks. Both pass back the size or nothing, so a texture is
 * created or changed only once decoding has succeeded.
 */
#include "engine/render/Picture.h"

#include <png.h>
#include <turbojpeg.h>

#include "engine/render/Texture.h"

namespace {

using Bytes = Texture2D::Bytes;

struct Size {
  int32 width = 0, height = 0;
};

// Room for the picture. Files of a few bytes can say that they are as large as the memory.
bool Make(Bytes& pixels, Size size) {
  // The limit is checked before the multiplication, so negative sizes never reach the casts and
  // the most that is reserved is 2048 * 2048 * 4 bytes, 16 MiB.
  constexpr int32 kMost = 2048;
  if (size.width < 1 || size.height < 1 || size.width > kMost || size.height > kMost) return false;
  pixels.resize(static_cast<size_t>(size.width) * static_cast<size_t>(size.height) * 4);
  return true;
}

// Without comments and profiles: each may unpack to megabytes.
std::string WhatIsSeen(std::string_view file) {
  constexpr size_t kSignature = 8, kAround = 12;
  std::string seen(file.substr(0, kSignature));
  bool hasTransparency = false;
  for (file.remove_prefix(seen.size()); file.size() >= kAround;) {
    const auto* size = reinterpret_cast<const uint8*>(file.data());
    // The length comes highest byte first and counts the data alone; a chunk with 13 bytes of data
    // is 25 bytes long.
    const size_t whole = kAround + (size_t{size[0]} << 24 | size_t{size[1]} << 16 | size_t{size[2]} << 8 | size[3]);
    // A length that runs past the end is cut to what is left, which also ends the loop. The loop's
    // condition ensures that the four letters of the name are there.
    const std::string_view chunk = file.substr(0, whole), name = chunk.substr(4, 4);
    const bool isCritical = !(name[0] & 0x20);  // its first letter is a capital
    // Transparency is the one optional chunk that changes the pixels kept here, and only the first
    // is taken.
    if (isCritical || (name == "tRNS" && !std::exchange(hasTransparency, true))) seen += chunk;
    file.remove_prefix(chunk.size());
  }
  return seen;
}

std::optional<Size> ReadPng(std::string_view whole, Bytes& pixels) {
  const std::string file = WhatIsSeen(whole);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return std::nullopt;
  image.format = PNG_FORMAT_RGBA;
  const Size size{static_cast<int32>(image.width), static_cast<int32>(image.height)};
  const bool isRead = Make(pixels, size) &&
                      png_image_finish_read(&image, nullptr, pixels.data(), -size.width * 4, nullptr);  // from below
  // Needed when Make refuses the size: the finishing call is then skipped, and what the first call
  // took would stay.
  png_image_free(&image);
  return isRead ? std::optional(size) : std::nullopt;
}

// A file of a few bytes more could be painted over and over, for minutes.
bool HasTooManyLayers(std::string_view file) {
  constexpr int32 kMost = 50;  // usual are ten
  int32 layers = 0;
  // Stepping on by one keeps the search from finding the same marker again; the 51st ends it.
  for (size_t at = 0; (at = file.find("\xFF\xDA", at)) != file.npos; at++)
    if (++layers > kMost) return true;
  return false;
}

std::optional<Size> ReadJpeg(std::string_view file, Bytes& pixels) {
  if (HasTooManyLayers(file)) return std::nullopt;
  auto* bytes = reinterpret_cast<const unsigned char*>(file.data());
  const std::unique_ptr<void, int (*)(void*)> reader(tjInitDecompress(), tjDestroy);
  Size size;
  int sampling = 0, colors = 0;
  // The order counts: the header fills in the size, Make sizes the buffer by it, and only then may
  // the decoder write there.
  const bool isRead =
      tjDecompressHeader3(reader.get(), bytes, file.size(), &size.width, &size.height, &sampling, &colors) == 0 &&
      Make(pixels, size) &&
      tjDecompress2(reader.get(), bytes, file.size(), pixels.data(), size.width, 0, size.height, TJPF_RGBA,
                    TJFLAG_BOTTOMUP) == 0;
  return isRead ? std::optional(size) : std::nullopt;
}

}  // namespace

Handle<Texture2D> ReadPicture(const std::string& name, std::string_view file) {
  Bytes pixels;
  const auto size = file.starts_with("\x89PNG") ? ReadPng(file, pixels) : ReadJpeg(file, pixels);
  if (!size) return nullptr;
  // A texture found by name is filled anew instead of replaced, so handles to it lead to the new
  // picture.
  auto texture = Asset::Find<Texture2D>(name);
  if (!texture) texture = new Texture2D;
  texture->name = name;
  texture->width = size->width;
  texture->height = size->height;
  // The bytes are a new block, not written over the old one, so whoever still shares the old
  // picture keeps it unchanged.
  texture->picture = std::make_shared<const Bytes>(std::move(pixels));
  return texture;
}
