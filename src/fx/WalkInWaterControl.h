#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class CharacterController;
class EntityBase;
class Renderer;
class Texture2D;
class WaterWall;

// Slows the hero in shallow water and draws rings around its feet.
class WalkInWaterControl final : public Component {
 public:
  static inline bool IsInWater = false;  // it is slowed

  using Wall = std::vector<Handle<Renderer>>;
  bool onBattle = false;
  Handle<SceneObject> ripperL_role, ripperR_role;  // rings, and the toes that they rest on
  Handle<SceneObject> LFoot, RFoot;

  void Init(Handle<EntityBase> entity);
  float SpeedScale(Vector3 direction);  // of a step that way
  float curSpeedScale() const { return speedScale_; }

  // The arena's walls: outside of fights, and in them.
  void AssignWaterWall(const Wall& calm, const Wall& fight, Handle<WaterWall> owner, float density, float backDensity);
  void ClearWaterWall();
  const Wall& CurrentWall() const { return onBattle ? fightWall_ : calmWall_; }

  void Start() override;
  void Update() override;
  void LateUpdate() override;
  void OnDestroy() override { IsInWater = false; }

 private:
  int32 Depth(Vector3 place) const;  // 1000: dry
  float Rate() const;                // of the arena's size
  bool IsCalmWallShown() const;
  void SetSpeedScale(float scale);
  void Sink(float depth);
  void MoveRings(float height);
  void SetRipple(float strength);
  void SetInWaterArea(bool is);
  void ShowWalls();
  void OnStartBattle();
  void OnFinishBattle();
  Routine AwaitFight();
  void SetWallValues(const Wall& wall);

  Handle<EntityBase> entity_;
  Handle<CharacterController> body_;
  Vector3 bodyCenter_;
  Handle<Texture2D> mask_;
  Handle<Renderer> water_;
  Wall calmWall_, fightWall_;
  Handle<WaterWall> waterWall_;
  float density_ = 0, backDensity_ = 0;
  bool slowsDown_ = false, isInWaterArea_ = false, ringsRest_ = true;
  float speedScale_ = 1;
};
