#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class AnimCtrl;

// A treasure chest that can be opened.
class ChestInfo final : public Component {
 public:
  void InitChest(Ptr<Data::Collection> collection, const std::vector<Shared<Proto::Com::InstanceDropItem>>& dropItems,
                 Handle<AnimCtrl> animCtrl) {
    NOT_BUILT;
  }
};
