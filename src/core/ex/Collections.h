#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "core/TextOf.h"
#include "core/time/DateTime.h"
#include "lang/Map.h"
#include "lang/SeededRandom.h"

namespace Ex {

template <class T>
bool IsNull(const T& reference) {  // absent or destroyed
  return !reference;
}

// From arrays and repeated fields of messages.
template <class List>
auto ToList(const List& items) {
  return std::vector<typename List::value_type>(items.begin(), items.end());
}
template <class List>
auto ToArray(const List& items) {
  return ToList(items);
}
template <class T, class List>
void AddRange(std::unordered_set<T>& set, const List& items) {
  set.insert(items.begin(), items.end());
}

template <class K, class V>
V GetValue(const Map<K, V>& map, const std::type_identity_t<K>& key, std::type_identity_t<V> otherwise) {
  return map.Or(key, std::move(otherwise));
}
inline int32 GetValue(const Map<std::string, int32>& map, const std::string& key) { return map.Or(key, -1); }
// The first key that holds the value.
template <class K, class V>
K GetKey(const Map<K, V>& map, const std::type_identity_t<V>& value, std::type_identity_t<K> otherwise) {
  for (auto& entry : map)
    if (entry.value == value) return entry.key;
  return otherwise;
}

// Shuffles so that no item stays in its place; how, depends on the clock's millisecond.
template <class T>
void Rand(std::vector<T>& list) {
  SeededRandom random(DateTime::Now().Millisecond());
  for (size_t last = list.size(); last-- > 1;)
    std::swap(list[last], list[static_cast<size_t>(random.Range(0, static_cast<int32>(last)))]);
}

int32 GetRoleIndex(int32 roleJob);  // 0 to 2: which of the three heroes a job belongs to

}  // namespace Ex

namespace ExtensionUtil {
template <class T>
std::string ToStringInfo(const std::vector<T>& items) {
  std::string text;
  for (const T& item : items) {
    if (&item != &items.front()) text += ", ";
    if constexpr (requires { *item; })
      text += item ? TextOf(*item) : "null";
    else
      text += TextOf(item);
  }
  return text;
}
}  // namespace ExtensionUtil

namespace MathUtils {
uint32 UpPowerOf2(uint32 value);  // 0 for 0 and for what is beyond the largest
inline float PercentInRange(float min, float max, float fraction) { return (max - min) * fraction + min; }
std::vector<int32> RandomIntRange(int32 min, int32 max, int32 count);  // all different; fewer than the range holds
}  // namespace MathUtils
