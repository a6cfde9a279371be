/*
 * Feeds ReadPicture with files that are small but costly to read: a PNG full of packed comments,
 * which it must skip quickly, and a JPEG with a great many layers, which it must refuse. Both are
 * built here in memory from ordinary pictures, which have to be read as usual.
 */
#include "engine/render/Picture.h"

#include <gtest/gtest.h>
#include <png.h>
#include <turbojpeg.h>
#include <zlib.h>

#include <ctime>

#include "engine/render/Texture.h"

namespace {

constexpr int32 kSide = 1024;

std::string Png(uint8 alpha) {
  const std::vector<uint8> pixel = {10, 20, 30, alpha};
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = image.height = 1;
  image.format = PNG_FORMAT_RGBA;
  std::string file(1000, '\0');
  // Goes in as the room there is and comes out as the bytes used.
  png_alloc_size_t size = file.size();
  EXPECT_TRUE(png_image_write_to_memory(&image, file.data(), &size, 0, pixel.data(), 0, nullptr));
  file.resize(size);
  return file;
}

std::string BigEndian(size_t number) {
  // PNG stores its numbers in four bytes with the highest first: 258 becomes 0, 0, 1, 2.
  std::string bytes;
  for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
  return bytes;
}

// Some megabytes of nothing, in a few kilobytes.
std::string Comment() {
  const std::string text(7 << 20, ' ');
  std::string packed(100'000, '\0');
  uLongf size = packed.size();
  EXPECT_EQ(compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()),
                     text.size()),
            Z_OK);
  packed.resize(size);
  // The length has to be given, as the text holds zeros: 4 for the type, 7 for the keyword, its
  // closing zero and the zero for the method of packing.
  const std::string chunk = std::string("zTXtComment\0\0", 13) + packed;
  // The length counts the data without the 4 bytes of the type, while the checksum covers both.
  return BigEndian(chunk.size() - 4) + chunk +
         BigEndian(crc32(0, reinterpret_cast<const Bytef*>(chunk.data()), static_cast<uInt>(chunk.size())));
}

TEST(Picture, IsReadWithoutItsComments) {
  std::string file = Png(128);
  const std::string comment = Comment();
  // 8 bytes of signature and 25 of the header chunk.
  constexpr size_t kBehindSize = 33;  // which comes first
  // Unpacked, these would come to 700 MB.
  for (int32 i = 0; i < 100; i++) file.insert(kBehindSize, comment);
  const auto begin = std::clock();  // of this program: the machine may be busy
  const auto picture = ReadPicture("commented", file);
  EXPECT_LT(std::clock() - begin, CLOCKS_PER_SEC);
  ASSERT_TRUE(picture);
  EXPECT_EQ(*picture->picture, (Texture2D::Bytes{10, 20, 30, 128}));
}

TEST(Picture, IsNotPaintedOverAndOver) {
  const std::vector<uint8> grey(kSide * kSide, 100);
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  const auto writer = tjInitCompress();
  ASSERT_EQ(tjCompress2(writer, grey.data(), kSide, 0, kSide, TJPF_GRAY, &bytes, &size, TJSAMP_GRAY, 50,
                        TJFLAG_PROGRESSIVE),
            0);
  std::string file(reinterpret_cast<char*>(bytes), size);
  tjFree(bytes);
  tjDestroy(writer);
  // Several layers are normal in a progressive file, so the refusal below must come from their
  // number.
  EXPECT_TRUE(ReadPicture("usual", file));
  // The marker that begins the last scan, and the place before the two bytes that end the file.
  // The layer between them is repeated there, so the file stays well-formed.
  const size_t last = file.rfind("\xFF\xDA"), end = file.size() - 2;
  const std::string layer = file.substr(last, end - last);
  for (int32 i = 0; i < 1000; i++) file.insert(end, layer);
  EXPECT_FALSE(ReadPicture("layered", file));
}

}  // namespace
