/*
 * Packs and unpacks whole zlib streams in memory. Each object keeps its zlib state and output
 * buffer between calls and only resets the state. Both directions go through Run, which repeats
 * the given step and enlarges the buffer until zlib reports the end of the stream.
 */
#include "core/encoding/CompressStream.h"

#include <zlib.h>

namespace {

// Runs the whole input through and returns what has come out.
std::string_view Run(z_stream& zip, int (*step)(z_streamp, int), std::string_view in, std::string& out,
                     size_t largest = std::string::npos) {
  zip.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(in.data()));
  zip.avail_in = static_cast<uInt>(in.size());
  size_t size = 0;
  for (;;) {
    // Grows only when full: from 0 to 256, then 512 and so on. The output pointer is set anew
    // afterwards because resizing may move the data.
    if (size == out.size()) out.resize(std::max<size_t>(256, 2 * size));
    zip.next_out = reinterpret_cast<Bytef*>(out.data() + size);
    zip.avail_out = static_cast<uInt>(out.size() - size);
    int state = step(&zip, Z_FINISH);
    size = out.size() - zip.avail_out;
    // Checked after each step, so oversized data is stopped before the buffer doubles again.
    if (size > largest) Give("unpacks to more than " + std::to_string(largest) + " bytes");
    if (state == Z_STREAM_END) return {out.data(), size};
    // A full buffer is only a reason to go round again. Room left over without the end of the
    // stream means that the input ran out.
    if ((state != Z_OK && state != Z_BUF_ERROR) || zip.avail_out > 0) Give("damaged or cut zlib data");
  }
}

}  // namespace

CompressStream::CompressStream(size_t size)
    : zip_(new z_stream{},
           [](z_stream* zip) {
             deflateEnd(zip);
             delete zip;
           }),
      buffer_(size, '\0') {
  if (deflateInit(zip_.get(), Z_BEST_COMPRESSION) != Z_OK) Give("no memory to compress");
}
std::string_view CompressStream::Compress(std::string_view bytes) {
  deflateReset(zip_.get());
  return Run(*zip_, deflate, bytes, buffer_);
}

DecompressStream::DecompressStream(size_t size)
    : zip_(new z_stream{},
           [](z_stream* zip) {
             inflateEnd(zip);
             delete zip;
           }),
      buffer_(size, '\0') {
  if (inflateInit(zip_.get()) != Z_OK) Give("no memory to decompress");
}
std::string_view DecompressStream::Decompress(std::string_view bytes, size_t largest) {
  inflateReset(zip_.get());
  return Run(*zip_, inflate, bytes, buffer_, largest);
}
