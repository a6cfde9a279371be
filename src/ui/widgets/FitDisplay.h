#pragma once
#include <vector>

#include "engine/scene/Component.h"

class Widget;

// Makes its panel smaller as a whole on a display that is less wide than the panel was drawn for. What belongs to the
// upper or lower edge stays there. A flat display has no room below the upper ones, but beside them.
class FitDisplay final : public Component {
 public:
  std::vector<Handle<SceneObject>> top, belowTop, bottom;
  Handle<Widget> whole;  // as large as the display
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  float shift_ = 0;
  bool isFlat_ = false;
};
