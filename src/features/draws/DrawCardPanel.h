#pragma once
#include "ui/ScreenBase.h"

// Where soul cores are drawn.
class DrawCardPanel : public ScreenBase {
 public:
  static inline int32 defaultUpId = 0;  // the pool with this core comes to the middle
};
