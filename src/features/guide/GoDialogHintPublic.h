#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

// The hint box of the tutorial of fighting.
class GoDialogHintPublic : public Component {
 public:
  void Show(Ptr<Data::FightGuide> row, Action<> endActionCallBack, Action<> startActionCallBack) { NOT_BUILT; }
  void Close() { NOT_BUILT; }  // runs the end action
};
