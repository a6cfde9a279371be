#pragma once
#include "engine/scene/Component.h"

// Turns currency into so many of another item, draw tickets as a rule.
class ExchangeDrawTicket : public Component {
 public:
  void InitQuickChange(int32 id, int32 needNum, Action<> callBackYes) { NOT_BUILT; }
};
