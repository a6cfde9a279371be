#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

class EntityPlayerMain;
class MeshRenderer;

Handle<EntityPlayerMain> WielderOf(const SceneObject& weapon);  // the own hero for a weapon in nobody's hand

// The look of a weapon in a hero's hand, and where its blade points.
class WeaponAnimCtrl final : public Component {
 public:
  Handle<SceneObject> weapon;           // itself
  Handle<MeshRenderer> render;          // what it fades as
  Handle<MeshRenderer> mat;             // glows with the hero's energy
  Handle<SceneObject> weaponDirection;  // marks where the blade points

  void ShowWeapon();            // itself, not what it fades as
  void ShowFading();            // the other way round
  void SetValue(float energy);  // 0 to 1

  // Turns an effect as the blade has moved, or as an action wants it.
  void SetEffectDirection(Handle<SceneObject> effect, const std::string& animName);
  void AddAngleDict(const std::string& animName, float angle) { angles_.Add(animName, angle); }
  float GetWeaponDirection(const std::string& animName) const;  // degrees

  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Warn() const;
  Vector3 prePos_, curPos_;  // of the mark
  Map<std::string, float> angles_;
};
