#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

// Dresses the model that it stands on.
class FashionControl final : public Component {
 public:
  void InitFashionList(const Map<int32, Ptr<Data::FashionInfo>>& fashions, bool isInScene) { NOT_SHOWN; }
  void ReActive() { NOT_SHOWN; }
};
