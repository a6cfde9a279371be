#pragma once
#include <string_view>
#include <type_traits>
#include <vector>

#include "lang/Types.h"

// Positions of rows by key. Those of one key come in file order. They count from 1; 0 is none.
class RowIndex {
 public:
  explicit RowIndex(const std::vector<uint64>& keys);
  uint32 First(uint64 key) const {
    size_t slot = Place(key);
    while (slots_[slot].first && slots_[slot].key != key) slot = (slot + 1) & mask_;
    return slots_[slot].first;
  }
  uint32 Next(uint32 position) const { return next_[position]; }

 private:
  struct Slot {
    uint64 key = 0;
    uint32 first = 0, last = 0;
  };
  size_t Place(uint64 key) const { return (key * 0x9E3779B97F4A7C15u >> 32) & mask_; }

  size_t mask_;
  std::vector<Slot> slots_;
  std::vector<uint32> next_;
};

// Up to two numbers are a whole key; texts and longer lists of values only give a hash.
template <class... Values>
inline constexpr bool kIsWholeKey = sizeof...(Values) <= 2 && (!std::is_convertible_v<Values, std::string_view> && ...);

inline uint64 KeyPart(std::string_view text) { return std::hash<std::string_view>()(text); }
template <class T>
requires(std::is_integral_v<T> || std::is_enum_v<T>) constexpr uint64 KeyPart(T value) {
  static_assert(sizeof(T) <= 4);
  return static_cast<uint32>(value);
}
template <class... Values>
uint64 RowKey(const Values&... values) {
  uint64 key = 0;
  if constexpr (kIsWholeKey<Values...>)
    ((key = key << 32 | KeyPart(values)), ...);
  else
    ((key = (key ^ KeyPart(values)) * 0xFF51AFD7ED558CCDu, key ^= key >> 32), ...);
  return key;
}
template <class A, class B>
bool IsSameKey(const A& a, const B& b) {
  if constexpr (std::is_convertible_v<A, std::string_view>)
    return std::string_view(a) == std::string_view(b);
  else
    return KeyPart(a) == KeyPart(b);
}
