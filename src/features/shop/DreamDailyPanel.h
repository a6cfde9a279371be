#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

// A page of a shop with what is for sale today.
class DreamDailyPanel final : public Component {
 public:
  Handle<SceneObject> gird;  // its children are the cells; the first is copied for more
  void Init(Shared<Proto::CS::SaleShopInfo> info);
  void Fields(FieldList& f) override { f("gird", gird); }
};
