#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "lang/Types.h"

// Rows keep lists in texts that are read again and again: each text is taken apart once and its value kept for the run.
template <class V>
class Memo {
 public:
  template <class Read>
  const V& operator()(const std::string& text, Read read) {
    auto found = values_.find(text);
    return found != values_.end() ? found->second : values_.emplace(text, read(text)).first->second;
  }

 private:
  std::unordered_map<std::string, V> values_;
};

// The numbers between separators. What is no number counts as 0, so an empty text gives one 0.
const std::vector<int32>& Numbers(const std::string& text, char separator);
