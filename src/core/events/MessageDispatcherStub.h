#pragma once
#include "engine/scene/Component.h"

// Pumps the event buses once a frame.
class MessageDispatcherStub final : public Component {
 public:
  void Awake() override;
  void Update() override;
  void OnDisable() override;
};
