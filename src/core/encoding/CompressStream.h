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
  std::string_view Decompress(std::string_view bytes);  // good until the next call; damaged data is given up

 private:
  std::unique_ptr<z_stream_s, void (*)(z_stream_s*)> zip_;
  std::string buffer_;
};
