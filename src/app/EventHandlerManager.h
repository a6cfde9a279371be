#pragma once
#include "core/Singletons.h"

// Puts in place those who answer the events of actions.
class EventHandlerManager final : public BehaviorSingleton<EventHandlerManager> {
 public:
  void Awake() override { AwakeDontDestroyOnLoad(); }
  void InitHandlers();  // again: new ones
};
