#pragma once
#include <functional>
#include <initializer_list>
#include <utility>
#include <vector>

#include "lang/Abandon.h"
#include "lang/Types.h"

// A map that keeps the order in which keys first came. Assigning an existing key keeps its place; erasing keeps the
// order of the rest. Growing and erasing move the entries: walk by position when the body calls out.
template <class K, class V>
class Map {
 public:
  struct Entry {
    K key;
    V value;
  };

  Map() = default;
  Map(std::initializer_list<Entry> entries) {
    for (auto& entry : entries) (*this)[entry.key] = entry.value;
  }

  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  Entry& At(size_t position) {
    if (position >= entries_.size()) Give("position beyond the end of a map");
    return entries_[position];
  }

  bool contains(const K& key) const { return Position(key) != kNone; }
  V* Find(const K& key) {
    size_t position = Position(key);
    return position == kNone ? nullptr : &entries_[position].value;
  }
  const V* Find(const K& key) const { return const_cast<Map*>(this)->Find(key); }
  [[gnu::always_inline]] V& at(const K& key) {
    V* value = Find(key);
    if (!value) Give("no such key in a map");
    return *value;
  }
  [[gnu::always_inline]] const V& at(const K& key) const { return const_cast<Map*>(this)->at(key); }
  V Or(const K& key, V otherwise = V()) const {
    const V* value = Find(key);
    return value ? *value : otherwise;
  }

  V& operator[](const K& key) {
    size_t position = Position(key);
    if (position != kNone) return entries_[position].value;
    entries_.push_back({key, V()});
    if (!index_.empty() && entries_.size() * 2 <= index_.size())
      Link(entries_.size() - 1);
    else
      Reindex();
    return entries_.back().value;
  }
  // Adds only when the key is new; says whether it was.
  bool Add(const K& key, V value) {
    if (contains(key)) return false;
    (*this)[key] = std::move(value);
    return true;
  }

  bool erase(const K& key) {
    size_t position = Position(key);
    if (position == kNone) return false;
    entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(position));
    Reindex();
    return true;
  }
  void clear() {
    entries_.clear();
    index_.clear();
  }

 private:
  static constexpr size_t kNone = static_cast<size_t>(-1);
  static constexpr size_t kSmall = 8;  // up to here a walk is faster than a hash

  static size_t Hash(const K& key) { return std::hash<K>()(key) * 0x9E3779B97F4A7C15u >> 20; }

  size_t Position(const K& key) const {
    if (index_.empty()) {
      for (size_t i = 0; i < entries_.size(); i++)
        if (entries_[i].key == key) return i;
      return kNone;
    }
    size_t mask = index_.size() - 1;
    for (size_t slot = Hash(key) & mask; index_[slot]; slot = (slot + 1) & mask)
      if (entries_[index_[slot] - 1].key == key) return index_[slot] - 1;
    return kNone;
  }
  void Link(size_t position) {
    size_t mask = index_.size() - 1;
    size_t slot = Hash(entries_[position].key) & mask;
    while (index_[slot]) slot = (slot + 1) & mask;
    index_[slot] = static_cast<uint32>(position + 1);
  }
  void Reindex() {
    if (entries_.size() <= kSmall) {
      index_.clear();
      return;
    }
    size_t size = 32;
    while (size < entries_.size() * 3) size *= 2;
    index_.assign(size, 0);
    for (size_t i = 0; i < entries_.size(); i++) Link(i);
  }

  std::vector<Entry> entries_;
  std::vector<uint32> index_;  // position + 1 by hash; empty for small maps
};
