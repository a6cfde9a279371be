#pragma once
#include "core/Singletons.h"
#include "player/BoneCamera.h"
#include "player/LedHero.h"
#include "ui/Holds.h"

// The hero mounts a beaten monster, and gets down again when the level says so. What happens in between is the hero's
// state RIDING.
class RidingManager final : public BehaviorSingleton<RidingManager> {
 public:
  void StartRiding(Handle<EntityMonsterNormal> monster);
  void WatchRiding(Handle<EntityMonsterNormal> monster, Handle<EntityPlayerMain> rider);  // a friend's
  Handle<EntityMonsterNormal> Mount() const;  // on which he sits, until he gets down
  void FinishRiding();                        // of a hero who is on foot it wants nothing
  void ThrownOff();                           // a roll, a heavy blow or death has ended the ride
  void RidingUpEnd();                         // the animation is over; told again it does nothing
  void RidingDownEnd();
  void LateUpdate() override { camera_.LateUpdate(); }

 private:
  void RidingQTE_Start(bool isUp);
  void RidingQTE_Finish(bool isUp);

  Held<LeadHero> joystick_;
  Held<HideFight> display_;  // nothing on it could be pressed
  Handle<EntityMonsterNormal> _monster;
  bool getsDown_ = false;
  BoneCamera camera_;
};
