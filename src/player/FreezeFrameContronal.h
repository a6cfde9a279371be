#pragma once
#include "Forward.h"
#include "core/Singletons.h"

class EntityBase;

// Slows a fighter, or everything, for the moment in which a blow lands.
class FreezeFrameContronal final : public BehaviorSingleton<FreezeFrameContronal> {
 public:
  void Awake() override { AwakeDontDestroyOnLoad(); }
  void Clear();  // for a new world
  void SetFreezeFrame(Handle<EntityBase> entity, Ptr<const Data::SkillHurt> hurt);
  void Update() override;

 private:
  enum SlowType { Struck, Everything };
  Routine SlowAlone(Handle<EntityBase> entity, float speed, float seconds);
  void SlowAll(Handle<EntityBase> entity, float speed, float seconds);

  bool openFreezeFrame = false;  // only once a world has been cleared
  Handle<EntityBase> entity_;    // on whose account everything is slow, or was a moment ago
  float left_ = 0;               // s until it no longer is, and until another may slow everything
  bool inFreezeFram = false;
  float scale_ = 1;  // of the time meanwhile
};
