#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityBase;
class Label;
class Slider;
class UnitBaseInfo;

// A simple plate over whoever stands for a player: health, name and level.
class PlayerHpBarUI final : public Component {
 public:
  static constexpr uint32 displayHp = 1, displayName = 2, displayLevel = 4;
  static inline bool globalShowSwitch = true;  // in the city
  static void SetGlobalShowSwitch(bool bShow);

  Vector3 vOffset{0.1f, 2.3f, 0};
  void SetFollowTarget(Handle<SceneObject> target, Handle<UnitBaseInfo> info);
  void SetCurrentDisplayType(uint32 displayType) { _currentDisplayType = displayType; }
  void SetHpProgress(float progress);
  void ShowName(bool isShow);
  void ShowLevel(bool isShow);
  void ShowHpProgress(bool isShow);
  void SetColorGreen() { colorIsGreen = true; }

  void Start() override;
  void Update() override;

 private:
  bool Wants(uint32 part, bool isShow) const;
  void ShowText(Handle<Label> label, bool isShow) const;
  void FindWidgets();

  Handle<Slider> hpSlider, hpSliderGreen;
  Handle<Label> nameLabel, levelLabel;
  Handle<SceneObject> targetObj;
  Handle<UnitBaseInfo> roleInfo;
  bool showValue = true, colorIsGreen = false;
  uint32 _currentDisplayType = displayHp | displayName | displayLevel;
};

// Sits on that one and loads its plate.
class PlayerHpBarCtrl final : public Component {
 public:
  Vector3 vOffset{0.1f, 2.3f, 0};
  void SetOwner(Handle<EntityBase> entity) { owner = entity; }
  // At once, or as soon as the plate is there. The latest counts.
  void ShowPlayerHpBar(bool bShow);    // the health alone
  void ShowPlayerProfile(bool bShow);  // all of it
  void SetHpbarGreen();
  void Start() override;

 private:
  void Apply() const;
  Handle<EntityBase> owner;
  Handle<PlayerHpBarUI> playerHpBar;
  bool isShown_ = false, withTexts_ = false, isGreen_ = false;
};
