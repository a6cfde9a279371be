#pragma once
#include "engine/scene/Component.h"

// Makes its object the head of a page, along the upper edge of the display, whatever size the page has there. In the
// order in which they stand below it: the way back, the title, what belongs to it, and at the right end all the rest.
class PageHead final : public Component {
 public:
  int32 left = 2;  // so many stand at the left
  void Awake() override;
  void LateUpdate() override;
  void Fields(FieldList& f) override { f("left", left, Optional); }
};
