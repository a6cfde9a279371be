#pragma once
#include <cstddef>

namespace google::protobuf {
class Arena;
class Message;
}  // namespace google::protobuf

// How to make a list of rows of one class.
struct RowKind {
  void* (*makeRows)(size_t count);
  void (*dropRows)(void* rows);
  google::protobuf::Message* (*add)(void* rows, google::protobuf::Arena& arena);
};
