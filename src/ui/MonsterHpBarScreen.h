#pragma once
#include "lang/Handle.h"
#include "ui/ScreenBase.h"

class ElementResistView;

// The screen with the bars of monsters and bosses.
class MonsterHpBarScreen : public ScreenBase {
 public:
  void ChangeViewListValue(Handle<ElementResistView> view, bool show) { NOT_SHOWN; }  // of a boss
};
