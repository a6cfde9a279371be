#pragma once
#include <algorithm>
#include <vector>

#include "lang/Abandon.h"

// Components of one kind that are switched on, in the order in which they came: added in OnEnable, removed in
// OnDisable. They may come and go during a run; newcomers have their turn in the next one.
template <class T>
class ActiveList {
 public:
  void Add(T* member) { members_.push_back(member); }
  void Remove(T* member) {
    auto place = std::find(members_.begin(), members_.end(), member);
    if (place == members_.end()) return;
    *place = nullptr;
    hasGaps_ = true;
  }

  // One that fails doesn't keep the others from their turn.
  template <class Call>
  void Run(const char* step, Call call) {
    size_t count = members_.size();
    for (size_t i = 0; i < count; i++) {
      try {
        for (; i < count; i++)
          if (T* member = members_[i]) call(*member);
      } catch (const std::exception& failure) { LogFailure(step, failure); }
    }
    if (!hasGaps_) return;
    std::erase(members_, nullptr);
    hasGaps_ = false;
  }

 private:
  std::vector<T*> members_;
  bool hasGaps_ = false;
};
