#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "player/WeaponState.h"

class EntityPlayerMain;
class Material;
class ParticleSystem;

// Changes the model with the weapon in hand, for the job that switches weapons: one dissolves into the other.
class BSFemaleController final : public Component {
 public:
  WeaponState CurWeaponState = WeaponState::NORMAL;

  void Init(Handle<EntityPlayerMain> player);
  int32 process() const { return process_; }  // of the change, 0 to 100
  void SetProcess(int32 percent);
  void StartBS(WeaponState weaponState);
  void StartBSFinish();
  void EndBS();
  void EndBSFinish();
  void Finish() { CurWeaponState == WeaponState::NORMAL ? EndBSFinish() : StartBSFinish(); }
  void OnDestroy() override;

 private:
  struct Form {
    Handle<SceneObject> model;
    std::vector<Handle<Material>> materials;  // those that can dissolve
    Handle<ParticleSystem> particles;         // shown with the weapon
  };
  Form& Of(WeaponState weapon) { return forms_[static_cast<size_t>(weapon)]; }
  void Take(WeaponState weapon, const char* leavingAction);
  Routine ChangeMaterials(int32 step, int32 end);

  Handle<EntityPlayerMain> player_;
  Form forms_[3];
  int32 process_ = -1;
  bool hasStarted_ = false, hasEnded_ = false;
};
