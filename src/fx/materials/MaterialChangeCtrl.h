#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Material;
class Renderer;

NAMED_ENUM(MaterialChangeType, Weak = 1, Attack = 2);

// Lends a character other materials for a while, and lets those that it wears flash.
class MaterialChangeCtrl final : public Component {
 public:
  void Init(int32 roleResId);
  void Init();  // soon: what it wears then is its own

  // A weaker material doesn't take the place of a stronger one; one that tells of a hit always does.
  void ChangeMaterial(int32 id, int32 endTime);  // ms; -1: until reset
  void ResetMaterial(int32 id);                  // if it wears that
  void ChangeMaterialByType(MaterialChangeType type);
  void ResetMaterialByType(MaterialChangeType type);

  void FlashLighting();  // thunder
  void IceProgress();
  void OpenMaterialMask() { SetMask(1); }
  void CloseMaterialMask() { SetMask(0); }

  void Update() override;
  void OnDestroy() override;

 private:
  using Materials = std::vector<Handle<Material>>;
  struct Part {
    Handle<Renderer> renderer;
    Materials own;
  };

  void Capture();
  int32 MaterialOf(MaterialChangeType type) const;
  bool WearsElement() const;
  void Wear(const Data::MaterialCfg& row);
  void PutOn(const std::vector<Materials>& materials);
  void TakeOff();
  template <class Set>
  void EachWith(std::string_view shader, Set set);
  void SetHurtLight(Color color, float power, float scale);
  void SetThunder(float scale);
  void SetMask(int32 value);
  Routine HurtFlash();
  Routine ThunderFlash();
  Routine Freeze();
  void Restart(Handle<RoutineRun>& run, Routine routine);

  std::vector<Part> parts_;
  std::unordered_map<int32, std::vector<Materials>> copies_;  // by material, for each part
  Materials made_;                                            // all copies so far
  int32 roleResId_ = 0;
  int32 curMaterialId_ = -1;    // none
  int32 resetTime_ = -1;        // ms left; -1: until reset
  std::vector<int32> lasting_;  // all that it wears until reset: a blow or a stronger one may cover them
  int32 thunderMatId_ = 10003;  // the latest
  int32 skyThunderId_ = 0;      // wears that one only on its behalf
  float hurtShineTime_ = 0.2f;  // s
  Handle<RoutineRun> hurtFlash_, thunderFlash_, freeze_;
};
