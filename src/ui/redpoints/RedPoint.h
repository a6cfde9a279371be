/*
 * Keeps up to eight bit marks for each key and stores them as JSON through red_point::Load and
 * Save. Queries and changes both go through Points(), which reads the stored marks at its first
 * call. Changes touch only the map in memory and set isDirty_, so they are lost unless SaveData is
 * called afterwards. ToKey and FromKey must undo each other, or entries vanish at the next load.
 */
#pragma once
#include <algorithm>
#include <concepts>
#include <optional>
#include <string>
#include <vector>

#include "lang/Map.h"
#include "lang/NamedEnum.h"
#include "lang/Numbers.h"
#include "lang/Types.h"

// Up to eight marks in a byte. Any enumeration of them will do; 0 stands for all where that is asked for.
struct RedPointMask {
  uint8 bits;
  template <class E>
  requires(std::is_enum_v<E> || std::integral<E>) RedPointMask(E marks) : bits(static_cast<uint8>(marks)) {}
};

namespace red_point {

Map<std::string, int32> Load(const std::string& prefsKey);  // empty when nothing sound is there
void Save(const std::string& prefsKey, const Map<std::string, int32>& marks);

template <class T>
std::string ToKey(const T& key) {
  // Enumerations are stored by name: their values may be renumbered freely, but a renamed one no
  // longer finds its saved marks.
  if constexpr (std::is_same_v<T, std::string>)
    return key;
  else if constexpr (std::is_enum_v<T>)
    return std::string(NameOf(key));
  else
    return std::to_string(key);
}
template <class T>
std::optional<T> FromKey(const std::string& text) {
  if constexpr (std::is_same_v<T, std::string>)
    return text;
  else if constexpr (std::is_enum_v<T>)
    return ParseEnum<T>(text);
  else
    return ParseNumber<T>(text);
}

}  // namespace red_point

// Marks of things by their ids, kept on this device. They say where a red point shows.
template <class T>
class RedPoint {
 public:
  RedPoint(std::string prefsKey, RedPointMask allType) : prefsKey_(std::move(prefsKey)), allType_(allType.bits) {}

  const Map<T, uint8>& redPoints() { return Points(); }
  bool ContainsKey(const T& key) { return Points().contains(key); }
  bool CheckData(const T& key) { return ContainsKey(key); }
  bool CheckPoint(const T& key, RedPointMask rpp) {  // all of these marks
    auto* marks = Points().Find(key);
    // No wanted bit may be left once those of the key are taken away. With marks 0101, asking for
    // 0001 is true and for 0011 false.
    return marks && (rpp.bits & ~*marks) == 0;
  }
  bool CheckPointOneTrue(const T& key, RedPointMask rpp) { return (Points().Or(key) & rpp.bits) != 0; }
  bool CheckNeedShow(RedPointMask type = 0) {  // any of them on anything
    // With an allType_ of 0011, a type of 0 ignores an entry that has only 0100.
    const uint8 wanted = type.bits ? type.bits : allType_;
    return std::ranges::any_of(Points(), [&](auto& entry) { return (entry.value & wanted) != 0; });
  }

  void AddData(const T& key) {
    // A key with 0 marks is known to ContainsKey but shows no point.
    if (Points().Add(key, 0)) isDirty_ = true;
  }
  void AddPoint(const T& key, RedPointMask rpp) {
    Points()[key] |= rpp.bits;
    isDirty_ = true;
  }
  void RemoveData(const T& key) {
    Points().erase(key);
    isDirty_ = true;
  }
  void RemovePoint(const T& key, RedPointMask rpp) {
    auto* marks = Points().Find(key);
    // A key that loses its last mark stays in the map; RemoveData takes it out.
    if (!marks) return;
    *marks &= static_cast<uint8>(~rpp.bits);
    isDirty_ = true;
  }
  void SetPoint(const T& key, RedPointMask rpp, bool on) { on ? AddPoint(key, rpp) : RemovePoint(key, rpp); }
  void RemoveOneTypePoint(RedPointMask rpp) {  // from everything
    for (auto& entry : Points()) entry.value &= static_cast<uint8>(~rpp.bits);
    isDirty_ = true;
  }
  void ClearRedundancy(const std::vector<T>& keepList) {
    // The loop calls Points() first, so points_ is sure to be filled when it is assigned below.
    Map<T, uint8> kept;
    for (auto& [key, marks] : Points())
      if (Has(keepList, key)) kept[key] = marks;
    *points_ = std::move(kept);
    isDirty_ = true;
  }

  void SaveData() {  // if anything has changed
    if (!std::exchange(isDirty_, false)) return;
    Map<std::string, int32> marks;
    for (auto& entry : Points()) marks[red_point::ToKey(entry.key)] = entry.value;
    red_point::Save(prefsKey_, marks);
  }

 private:
  Map<T, uint8>& Points() {
    if (points_) return *points_;
    // An empty map is set before loading, so a device without marks is read only once. Texts that
    // FromKey can't turn into a key are dropped.
    points_.emplace();
    for (auto& [text, marks] : red_point::Load(prefsKey_))
      if (auto key = red_point::FromKey<T>(text)) (*points_)[*key] = static_cast<uint8>(marks);
    return *points_;
  }

  std::string prefsKey_;
  uint8 allType_;
  bool isDirty_ = false;
  std::optional<Map<T, uint8>> points_;  // from the first use on
};
