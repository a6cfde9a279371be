#pragma once
#include "Forward.h"
#include "lang/Lang.h"

class EntityBase;
enum class ComboTriggerType : int32;

// Weapon states of one who fights like a hero without being one.
class SwitchStateCtrl {
 public:
  void Init(Handle<EntityBase> entity, int32 roleJob, int32 jobSign) { NOT_BUILT; }
  int32 CurStatus() const { NOT_BUILT; }
  void RestComboSkill() { NOT_BUILT; }  // the next light attack is the first again

  // Animations for states of a mind, by the name of the action; empty when there is none.
  std::string GetNormalStateAnim(const std::string& action) { NOT_BUILT; }
  std::string GetHurtStateAnim(const std::string& action) { NOT_BUILT; }
  std::string GetAtkStateAnim(ComboTriggerType combo) { NOT_BUILT; }
  std::string GetSkillLink() { NOT_BUILT; }
  std::string SwitchState(int32 status) { NOT_BUILT; }  // changes to it

  void InitWeaponFashion() { NOT_SHOWN; }
  Ptr<Data::DataPVPFunction> GetPVPFunctionState(int32 breakState) { NOT_BUILT; }
};
