#pragma once

#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerBase.h"

class Animator;
class AnimatorController;
class EffectPrefabCtrl;
class EnduranceView;
class Light;
class MainPlayerVisualEffect;
class NetworkRoleServer;
class PartsControl;
class RoleActionData;
class XoqFixedFollowCamera;
class XoqVirtualLockCamera;
struct EntryItem;
struct ResLoadParams;
using ResLoadDelegate = Action<Shared<ResLoadParams>, Handle<Object>>;
struct SummonedMonster;
enum class TrapType : int32;

// A hero: the local player's, and every other that this client shows.
//
// In a relay room (AppGlobal::isInPvp) each hero belongs to the client that plays it. Operations come in pairs: X is
// what the game calls, and tells the others; XLocal only applies it, and is what their copies of the hero get.
class EntityPlayerMain : public EntityPlayerBase {
 public:
  EntityPlayerMain();
  ~EntityPlayerMain() override;

  // ---- Model. The root (m_EntityGo) carries the components; the avatar below it has the bones to which parts and
  // weapons are bound.
  Handle<SceneObject> m_EntityGoTemp;      // the avatar
  Handle<SceneObject> m_EntityGoDyncTemp;  // clothes of the latest avatar, also of one outside of scenes
  Handle<SceneObject> ModelRoot() const override { return IsTransformed() ? m_BSGO : m_EntityGoTemp; }
  Handle<MainPlayerVisualEffect> m_MainPlayerVisualEffect;
  bool bInitOK = false;  // has stood in a scene
  bool isLoadFashion = true;
  Shared<LoadFashionInfo> fashionInfo;
  void CreateActualModel(int32 roleId, int32 jobSign, Shared<LoadFashionInfo> fashion) override;
  void CreateRemotePlayerModel(Shared<Proto::CS::SpaceRoleInfo> sri, int32 roleId, int32 jobSign) override;
  // Of another job; root and components stay.
  void SwitchActualModel(int32 roleId, int32 jobSign, Shared<LoadFashionInfo> fashion);
  void SwitchActualModelByTest(int32 roleId, int32 jobSign);
  void UpdateActualModel();
  // A model to look at, outside of scenes. It goes to the callback, with job, style and extra data.
  void GetAvatarObject(ResLoadDelegate loaded, int32 jobid, int32 jobSkillType, Boxed extra = {},
                       Shared<LoadFashionInfo> fashion = nullptr);
  void PlayIdle() override;
  void PlayWalk() override;
  // Its root takes over the body and the animations of an avatar, or those that all of its job share.
  void CopyCommpoent(Handle<SceneObject> avatar, bool useGlobalAC);
  void ResetPartAnim();
  void SetModelScaleOne();
  void ResetModelScale();
  void ResetShadowProjectorTarget(Handle<SceneObject> target);
  bool IsFollowLightEnable() const { return isFollowLightEnable_; }
  void SetIsFollowLightEnable(bool enable);
  void SetFollowLightIntensity(float intensity);
  Ptr<RoleActionData> ActionData() const;
  void CreateIK();  // sets its feet on uneven ground

  // ---- Weapons
  // Status 0 to 3 of the job that changes weapon and outfit with it. Weaponinfo: "bone,item;...", empty for the usual.
  void SwitchWeaponRole3ActualModel(int32 jobid, const std::string& Weaponinfo, int32 weapon_state, int32 statusId,
                                    int32 nxtStatusId, bool forceStatus);
  void SwitchWeaponRole3ActualModelLocal(int32 jobid, const std::string& Weaponinfo, int32 weapon_state, int32 statusId,
                                         int32 nxtStatusId, bool forceStatus);
  void SwitchWeaponActualModel(int32 jobid, const std::string& Weaponinfo);  // of the job that switches weapons
  Handle<SceneObject> FindWeaponTransfrom() const;                           // the bone of the weapon
  void KeepFashionState();                                                   // no head under a helmet
  bool HoldsHammer() const;                                                  // whoever looks on: each has his own
  bool HoldsSickle() const;

  // ---- Other shapes
  Handle<SceneObject> m_BSGO;          // the rage form
  Handle<SceneObject> m_BSGoFemale;    // with two guns
  Handle<SceneObject> m_BSGoTwoBlade;  // with two blades
  void CreatBsModelTest(const std::string& bsPrefabPath, Action<> loaded);
  bool isSkillPerformance = false;  // only shows skills
  void CreatePerformanceModel(int32 jobid, ResLoadDelegate loaded);
  void PlayPerformanceBysid(int32 skillid, int32 level);
  void PlayPerformanceByimpid(int32 impid, int32 level);
  void ChangeAnimatorController(const std::string& groupName);  // for a while
  void ReverseAnimtorController();
  void ChangeMaterial(const Data::Buffer& buf);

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
  void ShowParry();               // a friend's game says that he has
  int32 LastKilledActionIdx = 0;  // of the actions with which it executes monsters, the next
  void BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos, bool ignoreInvincible,
                int32 reduceByEmission, bool isGrabSkill) override;
  void Hitted(Handle<EntityBase> defender, Ptr<Data::SkillHurt> sh) override;
  void ProcessNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission);
  bool NormalHurtView(bool isCrit, int32 hpHurt);
  Ptr<Data::SkillHurt> GetNetSkillHurt(int32 hurtID);
  bool IsCanbeHurt() const;  // alive, and not about to transform

  void BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) override;
  bool SendsBack(Handle<EntityBase> attacker, const Data::XoqEmissionData& emission);  // parried, to its launcher
  void DirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker, int32 direcHurtType) override;
  void HurtPercent(float percent) override;
  void HurtDamage(int32 damage) override;
  bool BeKilled(Handle<EntityBase> attacker) override;
  void DirectDie();
  void RunInto(TrapType trap, int32 hurt);  // what its player sees
  void RunIntoLocal(TrapType trap, int32 hurt);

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
  void InitRoleByPVPNotRealRevive(const Proto::CS::OtherRoleInfoRes& role);  // as duels have it
  void InitRoleByTTOBRevive(Shared<Proto::CS::OtherRoleInfoRes> role);       // as it is

 private:
  // How toughness took a hit.
  enum class Toughness { Held = -1, Unjudged = 0, Broken = 1 };

  double parriedAt_ = -1000, awaitsSparksUntil_ = 0;  // s, of a friend's copy
  void ShowHit(const std::string& sound, const std::string& effect, Handle<EntityBase> attacker, Vector3 hitPos);

  // Model
  struct AvatarLoad;
  static std::string ModelName(const std::string& path);
  void LoadAvatar(bool isFirst, Action<> loaded = {});
  void LoadAvatar(Shared<AvatarLoad> load);
  void LoadPart(Shared<AvatarLoad> load, size_t part);
  void AttachPart(AvatarLoad& load, Proto::Com::EquipWearPos pos, Handle<SceneObject> asset);
  void DressClothes(Handle<SceneObject> clothes, const AvatarLoad& load);
  void FinishAvatar(Shared<AvatarLoad> load);
  void EnterScene();    // the first time
  void ReenterScene();  // with a new avatar
  void CreateRoot();
  void CreateActorCtrl();
  void BindAvatar();
  void InitAffixes();
  void LoadShadows();
  void ResetShadowProjector();
  void LoadFollowLight();
  void OnPlaneShadow(Handle<SceneObject> asset);
  void OnProjectorShadow(Handle<SceneObject> asset);
  void OnGrounder(Handle<SceneObject> asset);
  void RemoveLastAvatar();
  void InitRole(int32 roleId, int32 jobSign);
  void InitActions();
  std::string StanceAction(const std::string& (Data::RoleSPStateInfo::*action)() const,
                           const std::string& otherwise) const;
  Routine BackToIdle();

  // Weapons
  struct RoleWeapon {
    int32 job, status;
    std::string path;
    Handle<SceneObject> weapon;
    bool operator==(const RoleWeapon&) const = default;
  };
  int32 RecordJob(int32 jobId) const;
  bool recordRoleWeapon(int32 jobId, int32 statusId, const std::string& path, Handle<SceneObject> weapon);
  Handle<SceneObject> containsRoleWeapon(int32 jobId, int32 statusId, const std::string& path,
                                         const std::string& weaponName) const;
  void ClearWeaponRecord() { roleWeapons_.clear(); }
  void Role3WeaponModelPreLoad();
  void KeepWeaponReady(Handle<SceneObject> asset, int32 status, const std::string& bone, const std::string& usualPath);
  void HideWeapons();
  void TakeWeapon(Handle<SceneObject> asset, const std::string& path, int32 from, int32 to, bool forceStatus);
  void ChangeStatus(Handle<PartsControl> parts, Handle<SceneObject> weapon, int32 from, int32 to, bool forceStatus);

  // Other shapes
  void LoadForm(const std::string& path, Handle<SceneObject> EntityPlayerMain::*place, Action<> loaded);
  void DressForm(Handle<SceneObject> form, Action<> dressed);
  void CreateBSModel();
  void AddBSController();
  void CreatFemaleBSModel();
  void AddBSFController();
  void EnterPerformance(Handle<SceneObject> model, int32 jobid);
  void SetControllerOf(const std::string& groupName, int32 jobid);

  bool IsRelayed() const;      // others see what it does
  bool IsTransformed() const;  // in its rage form
  void sendEventPvp(StateEventType stateEvent, const Args& args);

  bool isHitReturn(int32 dogeType);  // the hit is turned away
  void processNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, Vector3 hitPos, int32 reduceByEmission);
  void TakeHit(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission, bool isBlocked);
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
  bool ShrugsOff(Handle<EntityBase> attacker) const;
  void Weaken();

  void ClearFight();
  void Revive(float per, bool isDuel);

  std::string lockCameraName_;
  Map<Proto::Com::EquipWearPos, std::string> avatarInfos_;  // models of the latest avatar
  Shared<AvatarLoad> sceneLoad_;                            // the latest of those that stand in the scene
  std::string playerIdleAction_ = "standby", playerWalkAction_ = "walk";
  std::string partIdleAction_, partWalkAction_;  // of the wings
  Handle<Animator> partAnimator_;
  Vector3 normalScale_ = Vector3::one;
  bool isFollowLightEnable_ = false;
  Handle<Light> followLight_;
  std::vector<RoleWeapon> roleWeapons_;
  Handle<SceneObject> lastWeapon_;
  int32 lastStatusId_ = -1;  // of that weapon
  int32 weaponChange_ = 0;   // the latest: what an earlier one has loaded comes too late
  Handle<AnimatorController> beforeChangeAnimatorController_;
};
