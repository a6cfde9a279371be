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
  constexpr int32 kMost = 2048;
  if (size.width < 1 || size.height < 1 || size.width > kMost || size.height > kMost) return false;
  pixels.resize(static_cast<size_t>(size.width) * static_cast<size_t>(size.height) * 4);
  return true;
}

std::optional<Size> ReadPng(std::string_view file, Bytes& pixels) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return std::nullopt;
  image.format = PNG_FORMAT_RGBA;
  const Size size{static_cast<int32>(image.width), static_cast<int32>(image.height)};
  const bool isRead = Make(pixels, size) &&
                      png_image_finish_read(&image, nullptr, pixels.data(), -size.width * 4, nullptr);  // from below
  png_image_free(&image);
  return isRead ? std::optional(size) : std::nullopt;
}

std::optional<Size> ReadJpeg(std::string_view file, Bytes& pixels) {
  auto* bytes = reinterpret_cast<const unsigned char*>(file.data());
  const std::unique_ptr<void, int (*)(void*)> reader(tjInitDecompress(), tjDestroy);
  Size size;
  int sampling = 0, colors = 0;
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
  auto texture = Asset::Find<Texture2D>(name);
  if (!texture) texture = new Texture2D;
  texture->name = name;
  texture->width = size->width;
  texture->height = size->height;
  texture->picture = std::make_shared<const Bytes>(std::move(pixels));
  return texture;
}
