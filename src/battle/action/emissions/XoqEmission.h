#pragma once
#include <functional>
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;

// A projectile, or a zone that moves and hits, on its way from one fighter to another. Times are seconds since it was
// launched.
class XoqEmission final : public Component {
 public:
  Handle<EntityBase> launcher;
  Handle<EntityBase> enermy;
  std::string param;
  Shared<const Data::XoqEmissionData> emissionData;  // shared by all of its name
  float currentPastTime = 0;
  int32 hurtEnemy = 0;    // how many it has struck
  int32 grabEffNum = -1;  // which of its grabs is on; -1: none

  // The entities are those that a chain of emissions has aimed at.
  static Handle<XoqEmission> Create(Handle<EntityBase> launcher, Handle<EntityBase> enemy,
                                    Shared<const Data::XoqEmissionData> data, std::string param, Vector3 pos,
                                    Vector3 forward, Vector3 launchPos, Vector3 launchForward,
                                    std::vector<Handle<EntityBase>> entities);
  void Tick(float deltaTime, float unscaledDeltaTime);
  void EndEmission();  // with the buff area that it has opened
  void Strike(Handle<EntityBase> attacker, EntityBase& struck);
  // It flies here as late as what he does about it is heard: its hit needn't wait for that.
  bool IsInTimeOf(const Handle<EntityBase>& struck) const { return isLate_ && enermy == struck; }
  // Whether he is still in its way, once his player has seen it there. Absent: he can't step out of it.
  std::function<bool(const EntityBase&)> ReachesLater(const EntityBase& struck) const;

  void Start() override;
  void OnDestroy() override;

 private:
  using Entities = std::vector<Handle<EntityBase>>;
  struct Struck {
    int32 hitsLeft;
    float wait;  // until it can be hit again
  };

  // Start
  void Appear();
  bool IsUnseen() const;  // its place isn't known yet
  Handle<SceneObject> PointOn(Handle<EntityBase> entity, const std::string& name) const;
  void StartParabola();
  void TakeOver();
  void OpenBuffArea();
  void LoadResource();
  Routine ShowResource();
  void GiveBackResource();
  Routine PlaySound(std::string name, float delay);

  // Life
  bool IsBroken();  // the launcher's action was interrupted, and takes the emission along
  void Advance(float deltaTime, float unscaledDeltaTime);  // by a short step
  bool Pause();                                            // stands still while the fight does; true: it does
  void LimitLife();                                        // ends it once its time is over or it has returned
  bool ReturnsToEntity() const;
  bool IsGone() const;   // it has ended, and nobody waits for it any more
  Vector3 Home() const;  // where it returns to
  bool IsBack() const;
  bool Hit(float deltaTime);
  bool Disappear(bool hasHit);
  void LaunchNext();
  void Launch(const std::string& name, Vector3 launchPos, Entities entities);

  // Flight
  void Fly(float step);
  void ChooseSegment(float time);
  void Steer(float step);
  void Bounce(Vector3 way);
  void LaunchOthers(float time);
  void Pull(float deltaTime);

  // What it touches
  void FindInside();
  bool TouchesLauncher() const;
  bool Touches(Vector3 direction, int32 layers) const;

  Handle<SceneObject> resource_;
  bool isReady_ = false, isPaused_ = false;
  bool isDisappear_ = false, isEndDue_ = false, isReturning_ = false;
  Vector3 launchPos_, launchForward_, createPos_;
  float height_ = 0;  // above its launcher, at first
  Entities chain_;
  Entities inside_;  // of whatever camp, in this frame; hits change the list of fighters
  Map<Handle<EntityBase>, Struck> struck_;
  int32 checksLeft_ = 0;
  bool isLate_ = false;  // or what has launched it
  float unseenFor_ = 0;  // s, until it flies
  float lastPastTime_ = 0;
  const Data::XoqEmissionFlying* segment_ = nullptr;
  float moveSpeed_ = 0;
  Vector2 parabola_;  // speed forward and up
  float gravityTime_ = 0, rise_ = 0;
  Vector3 jumpSpeed_;
  std::vector<bool> othersLaunched_, enemiesCreated_;
  bool hasStoppedPulling_ = false;
};
