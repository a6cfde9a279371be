#pragma once
#include <string>

#include "engine/ui/EventListener.h"

// Gives a clickable object its looks. While it is switched off, its object takes no clicks.
class Button final : public Component {
 public:
  std::string normalSprite, hoverSprite, pressedSprite, disabledSprite;
  void Fields(FieldList& f) override;
};

// Lets an object shrink while it is pressed.
class PressScale final : public Component {};
