#pragma once
#include "engine/ui/EventListener.h"

// On the surface that turns the city's camera. A click on somebody of the city leads the hero there, to a talk; one on
// the book to the levels.
class ClickedInCity final : public Component, public PointerEvents {
 public:
  void OnClick() override;
};
