#pragma once
#include "lang/Handle.h"

class ElementResistView;

// The screen with the bars of monsters and bosses.
class MonsterHpBarScreen : public Object {
 public:
  static constexpr const char* kPath = "$HealthBarScreen/MonsterHpBarPanel.prefab";

  void ChangeViewListValue(Handle<ElementResistView> view, bool show) { NOT_SHOWN; }  // of a boss
};
