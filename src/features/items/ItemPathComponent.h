#pragma once
#include "engine/scene/Component.h"
#include "lang/Action.h"

// Where an item comes from, with ways there.
class ItemPathComponent : public Component {
 public:
  void ShowItemPath(int32 itemId, bool showOutput, Action<> enterLevelCallback) { NOT_SHOWN; }
  void OnClose() { NOT_SHOWN; }
};
