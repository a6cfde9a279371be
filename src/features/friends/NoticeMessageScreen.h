#pragma once
#include "ui/ScreenBase.h"

// Invitations that slide in and want an answer.
class NoticeMessageScreen : public ScreenBase {
 public:
  static inline bool IsWaiting = false;  // none may come up now
  static inline bool IsShow = false;     // one is there
  void InterruptShowMessage() { NOT_SHOWN; }
};
