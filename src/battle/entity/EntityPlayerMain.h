#pragma once

#include "battle/StateEventType.h"
#include "battle/entity/EntityPlayerBase.h"

class AnimatorController;
class EffectPrefabCtrl;
class EnduranceView;
class NetworkRoleServer;
class RoleActionData;
class XoqFixedFollowCamera;
class XoqVirtualLockCamera;
struct SummonedMonster;

// A hero: the local player's, and every other that this client shows.
//
// In a relay room (AppGlobal::isInPvp) each hero belongs to the client that plays it. Operations come in pairs: X is
// what the game calls, and tells the others; XLocal only applies it, and is what their copies of the hero get.
class EntityPlayerMain : public EntityPlayerBase {
 public:
  EntityPlayerMain();
  ~EntityPlayerMain() override;

  // ---- Model. The root carries the components; the avatar below it has the bones to which everything else is bound.
  Handle<SceneObject> m_EntityGoTemp;  // the avatar

  // ---- Events and motion
  void SendEvent(StateEventType stateEvent, const Args& args = {}) override;
  void SendEventLocal(StateEventType stateEvent, const Args& args = {}) override;
  bool ForceChangeMotionState(const std::string& newState, const Args& args = {}) override;
  bool ForceChangeMotionStateLocal(const std::string& newState, const Args& args = {});
  void SetThisSkill(int32 skillId, int32 status) override;
  void SetThisSkillLocal(int32 skillId, int32 status) { EntityPlayerBase::SetThisSkill(skillId, status); }
  void UpdateAnimEvent(const std::string& actionName, float normalTime) override;
  void ResetAnimEvent(const std::string& actionName) override;
  bool SetIsRobot(bool isRobot, const std::vector<std::string>& param) override;  // param: the file that it plays by
  void OnLeaveWorld() override;
  void ResetStatus() override { BInStoringForceStatus = false; }
  void RepairMotionForward() override;

  bool isFighting = false;
  void SetIsFighting(bool isFighting);
  float ForceTime = 0;  // s that the force attack has been held
  bool BInStoringForceStatus = false;
  bool AllowChargeStatus = false;
  bool AllowDoubelHit = false;
  float DoubelHitCD = 0;
  bool AllownAzimuth = false;
  bool UseBlendTree() const;  // walks exhausted

  void FailQTE() { SendEvent(StateEventType::FSM_EVENT_QTE_FAIL); }
  void SuccessQTE() { SendEvent(StateEventType::FSM_EVENT_QTE_SUCCESS); }
  void AISuccessSliderQTE();
  void StartInterac();
  void ShowHpBar();

  // ---- Relay rooms
  Handle<SceneObject> MLEntityObj;  // its network object
  Handle<NetworkRoleServer> m_NetworkRoleServer;
  Shared<Proto::CS::SpaceRoleInfo> MySpaceRoleInfo;
  void CreateEntryMonster(const SummonedMonster& monster);
  void CreateEntryMonsterLocal(const SummonedMonster& monster);  // only the host makes it

  // ---- Cameras
  Handle<XoqVirtualLockCamera> LockCamera;
  Handle<XoqFixedFollowCamera> FollowCamera;
  bool UseLockCamera = false;  // it steers by the lock camera
  const std::string& LockCameraName() const { return lockCameraName_; }
  void SetLockCameraName(Handle<XoqVirtualLockCamera> camera, bool isStart);

  // ---- Being hit
  void BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos, bool ignoreInvincible,
                int32 reduceByEmission, bool isGrabSkill) override;
  void Hitted(Handle<EntityBase> defender, Ptr<Data::SkillHurt> sh) override;
  void ProcessNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission);
  bool NormalHurtView(bool isCrit, int32 hpHurt);
  Ptr<Data::SkillHurt> GetNetSkillHurt(int32 hurtID);
  bool IsCanbeHurt() const;  // alive, and not about to transform

  void BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) override;
  void DirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker, int32 direcHurtType) override;
  void HurtPercent(float percent) override;
  void HurtDamage(int32 damage) override;
  bool BeKilled(Handle<EntityBase> attacker) override;
  void DirectDie();

  // ---- Break and stagger
  Handle<EnduranceView> RoleEnduranceView;  // its endurance bar
  void BindEnduranceView(Handle<EnduranceView> view) { RoleEnduranceView = view; }
  bool breakJudge(Handle<EntityBase> attacker);                                         // has the hit broken it?
  void StaggerBrokenAnim(int32 brokeID, const std::string& brokenAnim, float animSpe);  // as the host says
  void ExitHurtStatus(int32 type) override;
  void OnStaggerExitHandler(std::string animName);
  void EnterBreakStatus(float time, Action<> callback) override;
  void EnterBebrokenStatus(float time, const std::string& animName) override;

  // ---- Back to life
  void ResetEntity() override;
  void RespawnPvp(float per);  // share of the maximum HP
  void RespawnPvpNotReal(float per);
  void RespawnPvpLocal(float per);

 private:
  // How toughness took a hit.
  enum class Toughness { Held = -1, Unjudged = 0, Broken = 1 };

  static bool IsDuel();
  bool IsRelayed() const;      // others see what it does
  bool IsTransformed() const;  // in its rage form
  Ptr<RoleActionData> ActionData() const;
  void sendEventPvp(StateEventType stateEvent, const Args& args);

  bool isHitReturn(int32 dogeType);  // the hit is turned away
  void processNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, Vector3 hitPos, int32 reduceByEmission);
  void TakeHit(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission, bool isBlocked);
  void BeHittedBySkill(Handle<EntityBase> attacker, XoqEmission& emission);
  void SendBack(Handle<EntityBase> attacker, const XoqEmission& emission);
  void TakeDirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker);
  void LoseHp(int32 points);
  void DieWithoutHp();

  bool ChangeEnergy(const Data::SkillHurt& sh, bool isFinal);  // says whether the final form paid
  void CostEndurance(float endurance);
  void React(const Data::SkillHurt& sh);
  bool GetBlockstate(Handle<EntityBase> attacker);  // does it block?
  Toughness toughDeduct(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh);
  void PVPState(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh);
  void playBreakupAnim(std::string animName);
  std::string BrokenAnim();
  void RewardBreak(Handle<EntityBase> attacker);
  bool ShrugsOff(Handle<EntityBase> attacker) const;
  void Weaken();

  std::string lockCameraName_;
};
