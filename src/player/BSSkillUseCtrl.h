#pragma once
#include <array>
#include <string>

#include "engine/scene/Component.h"
#include "player/SkillTimer.h"

class EntityBase;
class EntityPlayerMain;

// The three skills of a transformed hero, and its light attack.
class BSSkillUseCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }
  Handle<EntityBase> GetEntity() const { return _entity; }

  void PlaySkill1() { PlaySkill(0); }
  void PlaySkill2() { PlaySkill(1); }
  void PlaySkill3() { PlaySkill(2); }
  void PlayLightAttack();
  void StartSkill();  // starts the cool-down of the skill that plays

  bool IsSkill1MpEnough() const { return CanPay(0); }
  bool IsSkill2MpEnough() const { return CanPay(1); }
  bool IsSkill3MpEnough() const { return CanPay(2); }
  float GetCurSkill1CDPer() const { return skills_[0].Share(); }  // share of the cool-down that is left
  float GetCurSkill2CDPer() const { return skills_[1].Share(); }
  float GetCurSkill3CDPer() const { return skills_[2].Share(); }
  std::string GetCurSkill1CD() const { return skills_[0].Text(); }
  std::string GetCurSkill2CD() const { return skills_[1].Text(); }
  std::string GetCurSkill3CD() const { return skills_[2].Text(); }

  void Start() override;
  void Update() override;

 private:
  Handle<EntityPlayerMain> Player() const;
  int32 Playing() const;  // which of them; -1: none
  bool CanPay(size_t skill) const;
  void PlaySkill(int32 skill);

  Handle<EntityBase> _entity;
  std::array<SkillTimer, 3> skills_;
};
