#pragma once
#include <memory>
#include <string>
#include <string_view>

struct z_stream_s;

// Packs in the zlib format, as small as it gets. Nothing is allocated once the buffer has grown to its largest size.
class CompressStream {
 public:
  explicit CompressStream(size_t size = 0);           // room at the start
  std::string_view Compress(std::string_view bytes);  // good until the next call

 private:
  std::unique_ptr<z_stream_s, void (*)(z_stream_s*)> zip_;
  std::string buffer_;
};

class DecompressStream {
 public:
  explicit DecompressStream(size_t size = 0);
  // Good until the next call. Given up are damaged data, and those that unpack to more than the caller wants: a few
  // bytes can stand for a thousand times as many.
  std::string_view Decompress(std::string_view bytes, size_t largest = std::string::npos);

 private:
  std::unique_ptr<z_stream_s, void (*)(z_stream_s*)> zip_;
  std::string buffer_;
};
