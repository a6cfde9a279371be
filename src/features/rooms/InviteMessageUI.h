#pragma once
#include "engine/scene/Component.h"

// Invitations to a room pop up on its object.
class InviteMessageUI final : public Component {
 public:
  void Start() override { NOT_SHOWN; }
};
