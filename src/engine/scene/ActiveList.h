#pragma once
#include <algorithm>
#include <vector>

#include "lang/Abandon.h"

// Calls each of them but for gaps. One that fails doesn't keep the others from their turn; those that come in meanwhile
// have theirs in the next run.
template <class T, class Call>
void RunEach(std::vector<T*>& members, const char* step, Call call) {
  size_t count = members.size();
  for (size_t i = 0; i < count; i++) {
    try {
      for (; i < count; i++)
        if (T* member = members[i]) call(*member);
    } catch (const std::exception& failure) { LogFailure(step, failure); }
  }
}

// Components of one kind that are switched on, in the order in which they came: added in OnEnable, removed in
// OnDisable. They may come and go during a run.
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

  template <class Call>
  void Run(const char* step, Call call) {
    RunEach(members_, step, call);
    if (!hasGaps_) return;
    std::erase(members_, nullptr);
    hasGaps_ = false;
  }

 private:
  std::vector<T*> members_;
  bool hasGaps_ = false;
};
