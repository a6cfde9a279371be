#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "fx/materials/ReplacePos.h"
#include "lang/NamedEnum.h"

NAMED_ENUM(CommonAttribute, Ice, Fire, Bio, Thor, None);

// Looks of a boss by the element that it stands for: effects on its bones and other materials. -1 changes nothing.
class FourAttribute final : public Component {
 public:
  struct Look {
    std::vector<EffectPos> effects;
    std::vector<ReplacePos> parts;
  };
  std::string _BossName;  // folder of its effects
  std::array<Look, 5> looks;

  void SetAttribute(const std::string& name);
  void SetAttribute(int32 value);
  void ForceSetAttribute(int32 value);  // loads the look again even if the boss has it already

  void Fields(FieldList& f) override;

 private:
  void Refresh();
  CommonAttribute current_ = CommonAttribute::None, shown_ = CommonAttribute::None;
  std::vector<Handle<SceneObject>> effects_;
};

// The same for a monster: its parts are tinted and its weapons give off sparks.
class FourAttributeMonster final : public Component {
 public:
  bool replaceMaterial = false;  // whole materials instead of tints
  std::array<std::vector<ReplacePosForMonster>, 5> looks;
  std::vector<WeaponEffPos> _WeaponEffPos;

  void SetAttribute(const std::string& name);
  void SetAttribute(int32 value);
  void ForceSetAttribute(int32 value);

  void Fields(FieldList& f) override;

 private:
  void Refresh();
  void Tint(Renderer& renderer, const ReplacePosForMonster& look) const;
  void LoadWeaponEffect(WeaponEffPos& weapon);
  CommonAttribute current_ = CommonAttribute::Ice;
  std::vector<Handle<SceneObject>> effects_;
};
