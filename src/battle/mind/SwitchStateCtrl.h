#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class EntityMonsterNormal;
enum class ComboTriggerType : int32;

// Weapon states of one who fights like a hero without being one: its animations, skills and looks are those of the
// job's present state.
class SwitchStateCtrl final : public Object {
 public:
  ~SwitchStateCtrl() override;
  void Init(Handle<EntityMonsterNormal> entity, int32 roleJob, int32 jobSign);
  int32 CurStatus() const { return curStatus_; }
  void RestComboSkill();  // the next light attack is the first again

  // Animations for states of a mind, by the name of the action; empty when there is none.
  std::string GetNormalStateAnim(const std::string& action);
  std::string GetHurtStateAnim(const std::string& action);
  std::string GetAtkStateAnim(ComboTriggerType combo);
  std::string GetSkillLink();
  std::string SwitchState(int32 status);  // changes to it

  // Until it may transform itself again. That counts down by itself, in slow motion, too.
  Action<float> onCDChange;
  float normal2BSCDTimer() const { return coolDown_; }  // s
  void SetCoolDown(float seconds);
  void SetNormal2BSCDTimer(float time);  // so much has passed
  Ptr<Data::RoleBSstate> BSStatus();

  void InitWeaponFashion();
  Ptr<Data::DataPVPFunction> GetPVPFunctionState(int32 breakState);

 private:
  using Combos = Map<int32, std::vector<Ptr<Data::SkillCombo>>>;  // by status, in the table's order
  struct Weapon {
    int32 status;
    std::string bone, name;
    Handle<SceneObject> model;
  };
  std::string ComboKey() const;
  void FollowCombo();
  void TellSwitch(int32 from, int32 to, const std::string& animation);
  void SwitchWeapon(const std::string& weapons, int32 from, int32 to);
  void Remember(const std::string& bone);
  void HideWeapons();
  void TakeWeapon(Handle<SceneObject> asset, const std::string& bone, int32 from, int32 to);
  Handle<SceneObject> MakeWeapon(Handle<SceneObject> asset, const std::string& bone, int32 status);

  Handle<EntityMonsterNormal> owner_;
  int32 job_ = 0, jobSign_ = 0;
  int32 curStatus_ = 1;
  float coolDown_ = 0;
  Map<int32, Combos> combos_;  // by trigger
  size_t comboStep_ = 0;
  std::vector<std::string> weaponPaths_;  // bones that have held one
  std::vector<Weapon> weapons_;           // made so far
  Handle<SceneObject> lastWeapon_;
  int32 lastStatusId_ = -1;  // of its looks
};
