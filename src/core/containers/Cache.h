#pragma once
#include <memory>
#include <vector>

// Objects to use again, as their last user left them.
template <class T>
class Cache {
 public:
  std::unique_ptr<T> Get() {
    if (free_.empty()) return std::make_unique<T>();
    auto object = std::move(free_.front());
    free_.erase(free_.begin());
    return object;
  }
  void Ret(std::unique_ptr<T> object) { free_.push_back(std::move(object)); }

 private:
  std::vector<std::unique_ptr<T>> free_;
};
