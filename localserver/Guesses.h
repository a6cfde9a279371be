#pragma once
#include "localserver/Connection.h"

namespace local {

// Words that open something: after a few wrong ones in a row, one a second is looked at, whoever says it.
class Guesses {
 public:
  bool MustWait() const { return wrong_ >= 5 && Now() < last_ + 1; }
  bool Note(bool isRight) {
    last_ = Now();
    wrong_ = isRight ? 0 : wrong_ + 1;
    return isRight;
  }

 private:
  int32 wrong_ = 0;
  double last_ = 0;
};

}  // namespace local
