#pragma once
#include <vector>

#include "engine/scene/Component.h"

class Widget;

// Makes its panel smaller as a whole on a display that is less wide than the panel was drawn for. What belongs to the
// upper or lower edge stays there.
class FitDisplay final : public Component {
 public:
  std::vector<Handle<SceneObject>> top, bottom;
  Handle<Widget> whole;  // as large as the display
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  float shift_ = 0;
};
