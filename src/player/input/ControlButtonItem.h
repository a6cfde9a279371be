#pragma once
#include <memory>

#include "lang/Action.h"
#include "lang/Types.h"

// A widget that keys and gamepads reach from its neighbours. All belong to their screen's list, not to each other.
struct ControlButtonItem {
  int32 Id = 0;
  std::weak_ptr<ControlButtonItem> UpBtn, DownBtn, LeftBtn, RightBtn;
  Action<> CBClickAction, CBSelectAction;
};
