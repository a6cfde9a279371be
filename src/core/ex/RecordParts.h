#pragma once
#include <bit>
#include <string>
#include <string_view>

#include "lang/Console.h"
#include "lang/Handle.h"

// Numbers that share one field of a record.

class Component;

namespace ExMath {
inline int32 BitCount2(int32 value) { return std::popcount(static_cast<uint32>(value)); }
}  // namespace ExMath

// A ranking's id: its type above, its index below.
namespace ExRankId {
template <class Record>
int32 IdOf(const Record& record) {
  if constexpr (requires { record.RankId; })
    return record.RankId;
  else
    return record.rank_id();
}
template <class Record>
int16 RankType(const Record& record) {
  return static_cast<int16>(IdOf(record) >> 16);
}
template <class Record>
int16 RankIndex(const Record& record) {
  return static_cast<int16>(IdOf(record));
}
}  // namespace ExRankId

// The server's switch for adverts of goods: 100 and more open them, then how often, then how many at once.
namespace ExSwitchControl {
template <class SwitchControl>
bool IsGoodsAdOpen(const SwitchControl& switches) {
  return switches.AdSwitch > 100;
}
template <class SwitchControl>
int32 GoodsAdShowTimes(const SwitchControl& switches) {
  return switches.AdSwitch % 100 / 10;
}
template <class SwitchControl>
int32 GoodsAdShowCount(const SwitchControl& switches) {
  return switches.AdSwitch % 10;
}
}  // namespace ExSwitchControl

namespace ExtendDebugClass {
inline void ConsolePrint(Handle<Component>, std::string_view message) { Console::Info(message); }
}  // namespace ExtendDebugClass
