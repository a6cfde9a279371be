#pragma once
#include "Forward.h"
#include "core/Singletons.h"

class EntityBase;

// Slows a fighter, or everything, for the moment in which a blow lands.
class FreezeFrameContronal final : public BehaviorSingleton<FreezeFrameContronal> {
 public:
  void Clear() { NOT_SHOWN; }
  void SetFreezeFrame(Handle<EntityBase> entity, Ptr<const Data::SkillHurt> hurt) { NOT_SHOWN; }
};
