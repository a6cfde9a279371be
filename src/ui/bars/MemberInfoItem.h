#pragma once
#include <string>

#include "engine/scene/Component.h"

class AlphaTween;
class Label;
class Sprite;

// A member of the team: name, health and damage.
class MemberInfoItem final : public Component {
 public:
  Handle<Label> lbPlayerName, lbPlayerDamageNum;
  Handle<AlphaTween> tweenHpBar;  // flashes while little health is left
  Handle<Sprite> spHpStrandsRed;  // follows behind
  Handle<Sprite> spHpStrand;

  void Init(const std::string& name, int32 hp, int32 hpMax);
  void UpdateHp(int32 hp, int32 hpMax);
  void UpdateDamageNum(int32 dnum);
  void ShowGone();  // he has left the fight
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  std::string name_;
  bool hasFallen_ = false;
};

// Runs through the numbered pictures of a sprite, ten a second.
class nuqiAction1 final : public Component {
 public:
  int32 maxIndx = 0;
  std::string namePre;
  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void ShowPicture();
  Handle<Sprite> Nuqi;
  int32 picture_ = 0;
  float shownTime_ = 0;  // s
};
