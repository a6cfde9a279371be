/*
 * Decodes LZMA data through liblzma, with a fixed output block of 16 KiB between the two
 * callbacks. A new piece is fetched once the last is used up; after an empty one the decoder is
 * told to finish and read is not called again.
 */
#include "core/encoding/Lzma.h"

#include <lzma.h>

static const char* Describe(lzma_ret code) {
  switch (code) {
    case LZMA_FORMAT_ERROR: return "not LZMA data";
    case LZMA_BUF_ERROR: return "LZMA data ends early";
    case LZMA_MEM_ERROR:
    case LZMA_MEMLIMIT_ERROR: return "LZMA data needs too much memory";
    default: return "damaged LZMA data";
  }
}

void UnpackLzma(const std::function<std::string_view()>& read, const std::function<void(std::string_view)>& write) {
  constexpr uint64_t kMemory = 256 << 20;
  // The destructor frees the decoder even when a callback throws.
  struct Stream : lzma_stream {
    Stream() : lzma_stream(LZMA_STREAM_INIT) {}
    ~Stream() { lzma_end(this); }
  } stream;
  lzma_ret code = lzma_alone_decoder(&stream, kMemory);
  uint8_t room[1 << 14];
  lzma_action action = LZMA_RUN;
  while (code == LZMA_OK) {
    if (stream.avail_in == 0 && action == LZMA_RUN) {
      // The decoder reads the piece in place, perhaps over several rounds, so it must stay valid
      // until the next read.
      std::string_view piece = read();
      stream.next_in = reinterpret_cast<const uint8_t*>(piece.data());
      stream.avail_in = piece.size();
      if (piece.empty()) action = LZMA_FINISH;
    }
    stream.next_out = room;
    stream.avail_out = sizeof room;
    code = lzma_code(&stream, action);
    // May be empty, when a round took input but produced nothing.
    write({reinterpret_cast<const char*>(room), sizeof room - stream.avail_out});
  }
  if (code != LZMA_STREAM_END) Give(Describe(code));
}
