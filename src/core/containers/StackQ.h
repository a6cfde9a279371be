#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "lang/Console.h"
#include "lang/Types.h"

// A stack whose entries carry the key of who pushed them.
template <class T>
class StackQ {
 public:
  int32 Count() const { return static_cast<int32>(entries_.size()); }
  void Clear() { entries_.clear(); }
  const T& Peek() const {
    static const T none{};
    return entries_.empty() ? none : entries_.back().second;
  }
  std::string PeekPushKey() const { return entries_.empty() ? "" : entries_.back().first; }
  void Push(std::string key, T value) { entries_.emplace_back(std::move(key), std::move(value)); }

  T Pop() { return entries_.empty() ? T() : Take(entries_.size() - 1); }

  // The top, if its key ends like this, otherwise the lowest that does.
  T Pop(std::string_view key) {
    if (entries_.empty() || entries_.back().first.ends_with(key)) return Pop();
    for (size_t i = 0; i + 1 < entries_.size(); i++)
      if (entries_[i].first.ends_with(key)) return Take(i);
    Console::Error(std::string(key) + " isn't in the stack");
    return T();
  }

  // Removes the lowest entry with exactly this key and all above it. False if there is none.
  bool PopToTop(std::string_view key, T& value) {
    value = T();
    for (size_t i = 0; i < entries_.size(); i++) {
      if (entries_[i].first != key) continue;
      value = std::move(entries_[i].second);
      entries_.resize(i);
      return true;
    }
    return false;
  }

 private:
  T Take(size_t position) {
    T value = std::move(entries_[position].second);
    entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(position));
    return value;
  }

  std::vector<std::pair<std::string, T>> entries_;  // the top last
};
