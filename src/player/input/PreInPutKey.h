#pragma once
#include <vector>

#include "lang/Pointers.h"

// Heavy attacks that a hero has been asked for during one, oldest first. Each hero has his own.
class PreInPutKey {
 public:
  enum class PreKeyState { None, HAtk, LAtk };
  static constexpr size_t PreKeyCount = 3;

  static Ptr<PreInPutKey> Instance();  // the player's; absent without a hero

  PreKeyState GetState() const { return keys_.empty() ? PreKeyState::None : keys_.front(); }
  void PushPreKey() {
    if (!keys_.empty()) keys_.erase(keys_.begin());
  }
  void AddPreList(PreKeyState key) {
    if (keys_.size() < PreKeyCount) keys_.push_back(key);
  }
  void ClearPreList() { keys_.clear(); }

 private:
  std::vector<PreKeyState> keys_;
};
