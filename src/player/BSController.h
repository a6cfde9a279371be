#pragma once
#include "engine/scene/Component.h"

class EntityPlayerMain;

// Turns a hero into its rage form and back.
class BSController final : public Component {
 public:
  Handle<EntityPlayerMain> player;
  bool isInBS = false;            // from the request until the models have changed back
  bool _isBSStartFinish = false;  // the rage model has taken over

  bool IsInBS() const { return isInBS && _isBSStartFinish; }
  bool IsInBSAnimating() const { return isInBS && !_isBSStartFinish; }
  void NetEndBS() { NOT_BUILT; }  // at once: for heroes of other clients
};
