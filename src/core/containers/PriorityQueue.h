#pragma once
#include <algorithm>
#include <functional>
#include <vector>

#include "lang/Abandon.h"

// Keeps what is put into it sorted and hands out the last: the greatest, or the smallest when it goes downwards. Among
// equals the latest comes out first.
template <class T>
class PriorityQueue {
 public:
  using Compare = std::function<int(const T& a, const T& b)>;  // less than 0 when a comes first

  PriorityQueue(Compare compare, bool ascending) : compare_(std::move(compare)), ascending_(ascending) {}

  void Enqueue(T item) {
    auto place = std::find_if(items_.begin(), items_.end(), [&](const T& other) {
      int order = compare_(item, other);
      return ascending_ ? order < 0 : order > 0;
    });
    items_.insert(place, std::move(item));
  }
  T Dequeue() {
    T last = Peek();
    items_.pop_back();
    return last;
  }
  const T& Peek() const {
    if (items_.empty()) Give("the queue is empty");
    return items_.back();
  }
  bool Contains(const T& item) const { return Has(items_, item); }
  void Clear() { items_.clear(); }
  const std::vector<T>& Items() const { return items_; }

 private:
  Compare compare_;
  bool ascending_;
  std::vector<T> items_;
};
