#pragma once
#include <algorithm>

#include "localserver/Connection.h"

namespace local {

// How often something may happen: so many times at once, and then so often a second. Words that open something are
// tried by it.
class Allowance {
 public:
  explicit Allowance(double most = 5, double aSecond = 1) : most_(most), aSecond_(aSecond), left_(most) {}
  bool IsUsedUp() const { return Left() < 1; }
  double Rests() const { return Now() - last_; }  // s since the last use
  void Use() {
    left_ = Left() - 1;
    last_ = Now();
  }

 private:
  double Left() const { return std::min(most_, left_ + (Now() - last_) * aSecond_); }

  double most_, aSecond_, left_, last_ = Now();
};

}  // namespace local
