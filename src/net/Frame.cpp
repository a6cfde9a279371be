/*
 * Packs and unpacks the frames of the stream between client and game servers. The writers append
 * to a string, head first, and share WriteHead, which puts the length and the command word. Take
 * does the reverse on received bytes and hands out a view of the body, which Text unpacks or
 * TakeReturnCode shortens by its first 4 bytes.
 */
#include "net/Frame.h"

#include <google/protobuf/message_lite.h>

#include <algorithm>

#include "core/encoding/CompressStream.h"
#include "cs/cs_def.pb.h"

using namespace Proto::CS;

namespace {

constexpr int32 JsonCmdType[] = {CT_System, CT_Account,         CT_SkillSystem,   CT_SoulcoreSystem,
                                 CT_Mail,   CT_COG_OfflineJson, CT_Friend,        CT_Guild,
                                 CT_Chat,   CT_QuestSystem,     CT_CustomerServer};

// The cast to uint8 comes first: a char may be signed, and 0xFF would otherwise widen to
// 0xFFFFFFFF and spoil the bytes it is joined with.
uint32 Byte(std::string_view bytes, size_t at) { return static_cast<uint8>(bytes[at]); }
uint32 LowestFirst(std::string_view bytes) {
  return Byte(bytes, 0) | Byte(bytes, 1) << 8 | Byte(bytes, 2) << 16 | Byte(bytes, 3) << 24;
}
void PutLowestFirst(std::string& out, int32 value) {
  for (int32 shift = 0; shift < 32; shift += 8) out += static_cast<char>(value >> shift);
}

// The length counts the 8 bytes of the head too: a body of 4 bytes gives 12. It is checked before
// anything is appended, so a refused frame leaves no half head in out.
void WriteHead(std::string& out, int32 type, int32 code, size_t bodySize) {
  size_t length = frame::kHead + bodySize;
  if (length > frame::kLargest) Give("a frame that nobody may read: " + std::to_string(length) + " bytes");
  for (int32 shift = 24; shift >= 0; shift -= 8) out += static_cast<char>(length >> shift);
  PutLowestFirst(out, frame::CommandWord(type, code));
}

}  // namespace

bool frame::IsJson(int32 type) { return Has(JsonCmdType, type); }

frame::Cut frame::Take(std::string_view& bytes, Frame& first) {
  // Partial leaves the bytes as they are, so the caller can add what arrives next and ask again.
  if (bytes.size() < 4) return Cut::Partial;
  uint32 length = Byte(bytes, 0) << 24 | Byte(bytes, 1) << 16 | Byte(bytes, 2) << 8 | Byte(bytes, 3);
  // Checked before waiting for the rest: a wrong length could otherwise keep the reader waiting
  // for bytes that never come. Below 8 the body's size would also wrap around.
  if (length < kHead || length > kLargest) return Cut::Broken;
  if (bytes.size() < length) return Cut::Partial;
  uint32 word = LowestFirst(bytes.substr(4));
  // Undoes CommandWord: type 2 with code 5 is 0x00020005, on the wire 05 00 02 00.
  first = {static_cast<int32>(word) >> 16, static_cast<int32>(word & 0xFFFF), bytes.substr(kHead, length - kHead)};
  bytes.remove_prefix(length);
  return Cut::Whole;
}

void frame::Write(std::string& out, const Frame& frame) {
  WriteHead(out, frame.type, frame.code, frame.body.size());
  out += frame.body;
}

void frame::WriteText(std::string& out, int32 type, int32 code, std::string_view json) {
  // One packer per thread, so threads share no buffer and needn't lock.
  thread_local CompressStream zip(4096);
  Write(out, {type, code, json.size() < 2 ? json : zip.Compress(json)});
}

void frame::WriteRequest(std::string& out, int32 type, int32 code, const google::protobuf::MessageLite& message) {
  WriteHead(out, type, code, message.ByteSizeLong());
  message.AppendToString(&out);
}

void frame::WriteReply(std::string& out, int32 type, int32 code, int32 retCode,
                       const google::protobuf::MessageLite& message) {
  // The 4 is the return code, which belongs to the body and so to the length.
  WriteHead(out, type, code, 4 + message.ByteSizeLong());
  PutLowestFirst(out, retCode);
  message.AppendToString(&out);
}

std::string_view frame::Text(std::string_view body) {
  // These are the two-byte heads of zlib data at default and at best compression. A body without
  // them is taken for plain text, as WriteText leaves texts of fewer than 2 bytes.
  if (!body.starts_with("\x78\x9C") && !body.starts_with("\x78\xDA")) return body;
  thread_local DecompressStream zip(4096);
  return zip.Decompress(body, kLargestText);
}

int32 frame::TakeReturnCode(std::string_view& body) {
  if (body.size() < 4) {
    // Emptied, so that the stray bytes aren't read as a message.
    body = {};
    return EC_Unknown;
  }
  auto code = static_cast<int32>(LowestFirst(body));
  body.remove_prefix(4);
  return code;
}
