#pragma once
#include <string>
#include <string_view>

#include "lang/Types.h"

namespace google::protobuf {
class MessageLite;
}

// What client and game servers send each other: one frame after the other on a stream of bytes.
//
//   length of the whole frame, 4 bytes, highest first · command word, 4 bytes, lowest first · body
//
// The body of a JSON module is a text, packed. Any other holds a message; in a reply a return code of 4 bytes, lowest
// first, stands before it.
struct Frame {
  int32 type = 0;  // Proto::CS::CmdType, the module
  int32 code = 0;  // command of that module
  std::string_view body;
};

namespace frame {

inline constexpr size_t kHead = 8;
inline constexpr size_t kLargest = 1 << 20;
inline constexpr size_t kLargestText = 2 << 20;  // unpacked

constexpr int32 CommandWord(int32 type, int32 code) { return code | type << 16; }
bool IsJson(int32 type);

// Takes the first frame off the bytes; its body points into them. After Broken nothing behind can be read any more.
enum class Cut { Whole, Partial, Broken };
Cut Take(std::string_view& bytes, Frame& first);

// Each appends one frame.
void Write(std::string& out, const Frame& frame);
void WriteText(std::string& out, int32 type, int32 code, std::string_view json);
void WriteRequest(std::string& out, int32 type, int32 code, const google::protobuf::MessageLite& message);
void WriteReply(std::string& out, int32 type, int32 code, int32 retCode, const google::protobuf::MessageLite& message);

// The text in the body of a JSON module, good until the next call of this thread. Damaged data is given up.
std::string_view Text(std::string_view body);
// Takes the return code off the body of a reply; EC_Unknown when it is too short to hold one.
int32 TakeReturnCode(std::string_view& body);

}  // namespace frame
