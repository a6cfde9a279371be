#pragma once
#include "ui/ScreenBase.h"

// How far a download is.
class PopDialogProBarScreen : public ScreenBase {
 public:
  void ShowGoReLoginBtn(bool show) { NOT_SHOWN; }
};
