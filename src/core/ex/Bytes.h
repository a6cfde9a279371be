#pragma once
#include <span>
#include <string_view>

#include "core/MessageDispatcher.h"
#include "core/events/MSG_SP.h"

// Bodies and frames of the game's protocol.
namespace Ex {

// A message whose data are these values, as Args.
template <class... Values>
Message<MSG_SP> CreateMsg(MSG_SP type, Values&&... values) {
  Message<MSG_SP> message;
  message.type = type;
  message.data = Args{Boxed(std::forward<Values>(values))...};
  return message;
}

template <class M>
Shared<M> Proto3Clone(const M& message) {
  return MakeShared<M>(message);
}
template <class M>
uint32 GetMsgSize(const M& message) {  // encoded
  return static_cast<uint32>(message.ByteSizeLong());
}

std::array<char, 4> ToBytes(uint32 value);  // the least significant first
constexpr uint32 ReverseInt(uint32 value) { return __builtin_bswap32(value); }
constexpr int32 ReverseInt(int32 value) { return static_cast<int32>(ReverseInt(static_cast<uint32>(value))); }
constexpr int32 ExtensibleTag(int32 commandType, int32 commandCode) { return commandType * 100 + commandCode; }

}  // namespace Ex
