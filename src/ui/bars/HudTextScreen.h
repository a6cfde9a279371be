#pragma once
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class HUDText;

class HudTextControl final : public UIControlBase {
 public:
  Handle<HUDText> TEXT1, PuGong, BeiDong, BaoJi, Others, Hp, Mp, Coin, Immune;  // to copy from
  void Fields(FieldList& f) override;
};

// Below it all floating texts of a fight stand.
class HudTextScreen final : public Screen<HudTextControl> {
 public:
  void EnableJoystick(bool) override {}
};
