#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class CharacterController;
class EntityBase;
class FullBodySolver;

// Moves a fighter on top of what its animation does, and keeps it on the floor and inside the fighting area. Of several
// moves only the first goes on: held by a grabber, towards a target, on and on, over a distance, and around a point.
// Angles are degrees from where the fighter looks, speeds units a second.
class AdditiveMove final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  Handle<EntityBase> GetEntity() const { return entity_; }
  bool isPause = false;  // frozen

  // On and on. A forced end comes at this distance from the lock target; a monster without one aims at the hero. One
  // that walks goes round walls between it and its target.
  void StartMove(float speed, float offsetAngle, bool isCheckForwardMove, bool isForceEndMove, float distance);
  void Chase(float speed, float distance);  // its target, up to there, through the navigation mesh
  void EndMove();                           // and every other way to somewhere

  // Whoever starts it says how far it has got: 0 to 1. Its height stays.
  void StartTowardsMove(Vector3 forward, float distance);
  void UpdateTowardsMove(float percent);
  void MoveToTarget(Vector3 target, float speed);  // by itself

  void StartDistanceMove(float angle, float distance, float seconds, bool isForceEndMove, float endDistance,
                         bool needCheckWall);
  void EndTowardsMove();

  Handle<SceneObject> aroundPoint;          // what it goes round or turns to; set before the next two
  void StartMoveAround(float aroundAngle);  // a second
  void EndMoveAround();
  void RotateSelf(float angle, float direction, float seconds);  // 0: its right side to the point, or -1 away from it

  Handle<EntityBase> Grabber() const { return grabber_; }  // the last one, also after he has let go
  void HandleGrab(Handle<EntityBase> attacker);
  void EndGrab(Handle<EntityBase> attacker = nullptr);  // absent: whoever holds it

  void Start() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void FollowGrab();
  void MoveOn(float deltaTime);
  bool GoRound(float way);
  bool WalksToTarget() const;
  void FindWayRound();
  void EndWayRound();
  bool IsWallBefore(Vector3 target) const;
  bool GoesBefore(const EntityBase& other) const;
  bool MeetsAnother(Vector3 place) const;
  void MoveDistance(float deltaTime);
  void UpdateDistanceMove(float percent);
  void MoveAround(float deltaTime);
  void Turn(float deltaTime);
  void Step(Vector3 way);  // stops at what is solid
  float MoveSpeed() const;
  bool IsBlocked(Vector3 forward) const;
  bool TakeTarget();  // a monster without one aims at the nearest hero; false: there is none
  float TargetDistance() const;
  void CheckFloor();

  Handle<EntityBase> entity_;
  Handle<CharacterController> controller_;
  Handle<FullBodySolver> IK_;

  bool isGrab_ = false, isMovingToTarget_ = false, isAutoMove_ = false, isDistanceMove_ = false, isMoveAround_ = false;
  float moveSpeed_ = 0, offsetAngle_ = 0;
  bool isCheckMoveForward_ = false, isChase_ = false;
  bool isForceEndMove_ = false;
  float endDistance_ = 0;
  std::vector<Vector3> corners_;  // of the way round a wall, as long as one stands before the target
  double nextLook_ = 0;           // for walls

  Vector3 towardsForward_, originalPos_;
  float distance_ = 0, lastPercent_ = 0;
  float duration_ = 0, pastTime_ = 0;  // s
  bool needCheckWall_ = false;

  float aroundAngle_ = 0;
  Vector3 aroundPos_;
  bool isTurning_ = false;
  float turnAngle_ = 0, turnDirection_ = 0, turnSeconds_ = 0, turnPast_ = 0;
  Handle<EntityBase> grabber_;

  float floorReach_ = 1;  // of the ray, up and down; it grows until it meets a floor
  bool hasStoodOnFloor_ = false;
  Vector3 lastFightingPos_;  // inside the fighting area; zero: none
};
