#pragma once
#include "engine/scene/Component.h"

// What an attribute is made of, beside the line that shows it.
class AttributeDetails final : public Component {
 public:
  void ShowCritDetails(int32 critRating, int32 crit, int32 level, int32 topLevel) { NOT_SHOWN; }
};
