#pragma once
#include "engine/scene/Component.h"

class EnergySystem;
class FillTween;
class RotationTween;
class Sprite;
class UnitRoleInfo;

// The energy bar of the combat panel. It has one look for the hero as usual and one for the transformed hero.
class EnergyView final : public Component {
 public:
  Handle<Sprite> normal_barSprite, normal_animSprite, normal_foreLight;
  Handle<SceneObject> bs;  // all that belongs to the transformation; shown once that is unlocked
  Handle<Sprite> bs_barSprite, bs_whiteSprite, bs_foreLight;
  Handle<SceneObject> bs_effect;      // rides on the end of the bar
  Handle<SceneObject> slider_effect;  // while the hero could transform
  Handle<RotationTween> tr_s;         // turns it
  Handle<Sprite> smail_barSprite;     // the compact bar

  // Sets up the hero's gauge, which tells these from then on.
  void Init(Handle<UnitRoleInfo> unit, Action<> onEnergyEnough2BS, Action<int32> onEnergyZero,
            Action<bool> onEnergyChange4Final, Action<int32> onEnergyZero4Final);
  void ChangeToSmail(bool isSmail);
  void UpdateBar();  // the compact one; the others follow by themselves
  void SwitchWeaponSprite(bool isBS);
  void SwitchFillAmount(bool isBS);  // fills the bar of the transformation up from nothing, or empties it

  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  float Fill() const;

  Handle<UnitRoleInfo> unit_;
  Handle<Sprite> barSprite_, animSprite_, foreLight_;
  int32 maxEnergyLength_ = 0;
  bool isSmail_ = false;
};
