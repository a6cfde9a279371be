#pragma once
#include <string_view>

#include "lang/Pointers.h"

namespace google::protobuf {
class MessageLite;
}

namespace decode {
bool Whole(std::string_view bytes, google::protobuf::MessageLite& message);
}

// The message that the bytes hold, from the first to the last. Absent when they are cut short or hold something else:
// the log names the message then. Bodies, table rows and saved records all come in this way.
template <class Message>
Shared<Message> Decode(std::string_view bytes) {
  auto message = MakeShared<Message>();
  return decode::Whole(bytes, *message) ? message : nullptr;
}
