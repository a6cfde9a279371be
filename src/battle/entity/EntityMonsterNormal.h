#pragma once

#include "battle/entity/EnitiyMonsterBase.h"

class EntityPlayerMain;
class NetworkMonsterServer;
class SwitchStateCtrl;
enum class HurtType : int32;
struct LoadFashionInfo;
struct SummonedMonster;
template <class T>
struct Message;
enum class MsgConst : int32;

// Every monster and boss, and whoever stands for a player without being one.
class EntityMonsterNormal : public EnitiyMonsterBase {
 public:
  EntityMonsterNormal();
  ~EntityMonsterNormal() override;

  // ---- Making one: sets up its attributes and puts it into the world. Its model comes later.
  void CreateActualModel(int32 nRoleID);
  void CreaterPlayerModel(int32 RoleJob, int32 JobSkillType, int32 camp);  // a copy of the hero
  void CreaterOtherPlayerModel(Shared<Proto::Com::RoleInfo> role);         // a mirror of another player
  void CreaterUserPlayerAttr(int32 nRoleID, Shared<Proto::CS::OtherRoleInfoRes> role, Data::Camp camp);
  void CreateNpcActualModel(int32 monsterID);
  void OnModelLoad(Handle<SceneObject> model);  // a copy of its own, or what stands in the scene; absent: failed
  bool isUseAI = true;
  void Preload() { isPreload = true; }  // before it is made: its model will be hidden
  void Show();                          // one that was loaded ahead
  void ShowLocal();
  void ChangeStatePvp(const std::string& name);
  Handle<EntityPlayerMain> m_Launcher;  // who summoned it
  Shared<LoadFashionInfo> MonsterFashionInfo;
  SwitchStateCtrl& StateCtrl();

  // ---- Relay rooms
  Handle<NetworkMonsterServer> m_NetworkMonsterServer;
  void CreateEntryMonster(const SummonedMonster& monster);
  void CreateEntryMonsterLocal(const SummonedMonster& monster);  // only the host makes it

  // ---- Place: where it died when there is no model any more, its spawn point when there is none yet
  void setPosition(Handle<SceneObject> spawnPoint);
  void setPosition(Vector3 pos, Vector3 forward);
  Vector3 GetPos() const override;
  Vector3 GetForward() const override;
  Handle<SceneObject> GetTransform() const override;
  Vector3 LockPoint() const override;

  void UpdateAnimEvent(const std::string& actionName, float normalTime) override;
  void ResetAnimEvent(const std::string& actionName) override;

  // ---- Being hit
  void Hitted(Handle<EntityBase> defender, Ptr<Data::SkillHurt> sh) override;
  void BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos, bool ignoreInvincible,
                int32 reduceByEmission, bool isGrabSkill) override;
  void BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) override;
  void BeHittedByEntry(Handle<EntityBase> attacker, int32 extra_damage, int32 extra_damage_type) override;
  void ProcessNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission);
  void DirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker, int32 direcHurtType) override;
  void HurtPercent(float percent) override;
  void HurtDamage(int32 damage) override;
  void ChangeColor(int32 id);         // tints some images of players
  Handle<SceneObject> buffEffectPos;  // the part of its body that the last hit has struck
  Vector3 delPos;                     // from there
  float effsize = 1;                  // size of effects that fits that part
  float GetEffSize(Handle<SceneObject> effect);
  // The number on the screen.
  bool NormalHurtView(bool isCrit, int32 hpHurt, HurtType kind, bool isImmune, Handle<EntityBase> attacker = nullptr);

  // ---- Block, break and stagger
  const std::string& AIState() const;  // name of the player state that its action stands for
  void SetAIState(std::string state) { aiState_ = std::move(state); }
  std::string brokenAnim;                        // of the last break in a duel
  bool breakJudge(Handle<EntityBase> attacker);  // has the hit broken it?
  void EnterBreakStatus(float seconds, Action<> ended) override;
  void EnterBebrokenStatus(float seconds, const std::string& animName) override;
  void ExitHurtStatus(int32 type) override;
  void SetWeakState(bool weak) override;
  void OnStaggerHandler(int32 lastStatusId, int32 statusId) override;
  void OnStaggerExitHandler(const std::string& animName) override;

  // ---- Quick-time events, riding and HP stages. Offsets are from the monster; direc: 1 or -1, the way to face.
  void InitQTEPos();
  Vector3 GetQTEDistance(Handle<EntityPlayerMain> player, int32& direc);
  void GetQTECameraInit(Handle<EntityPlayerMain> player, Vector3& pos, Vector3& eluangle);
  void StartQTE(Handle<EntityPlayerMain> player);
  void FinishQTE();
  void FailQTE();
  void resumeQTEHP(int32 hpPercent);
  void EnterNextStage(int32 hurtPercent);
  Vector3 GetRidingDistance(Handle<EntityPlayerMain> player, bool isUp, int32& direc);
  void GetRidingCameraInit(Handle<EntityPlayerMain> player, bool isUp, Vector3& pos, Vector3& eluangle);
  void StartRiding(Handle<EntityPlayerMain> player);
  void FinishRiding(Handle<EntityPlayerMain> player);
  void EnterRidingFighting(Handle<EntityPlayerMain> player);
  void AddAwakeEventTrigger();  // the hero can wake it

  // ---- Death
  virtual void logicDie();  // out of the fight, for whoever finds it dead
  bool BeKilled(Handle<EntityBase> attacker) override;
  void OnLeaveWorld() override;

 private:
  // How toughness took a hit.
  enum class Toughness { Held = -1, Unjudged = 0, Broken = 1 };

  // Model
  void LoadRes();
  std::string Dress(const std::string& usualModel);
  void InitStateCtrl();
  void LoadFashionData(const std::string& fashion, int32 roleId, int32 jobId);
  void LoadShadow();
  void OnModel_Shadow_Load(Handle<SceneObject> shadow);

  // Hits, in the order of their steps
  bool isHitReturn(Handle<EntityBase> attacker);
  void CheckOpenAI(Handle<EntityBase> attacker);
  bool processNormalHurt(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, Vector3 hitPos, int32 reduceByEmission);
  void PlayHitSound(const std::string& sound, Handle<EntityBase> attacker);
  void ShakeCamera(const Data::SkillHurt& sh, Handle<EntityBase> attacker);
  void Bleed(const Data::SkillHurt& sh);
  void PlaceHitEffect(Handle<SceneObject> effect, Handle<EntityBase> attacker, Vector3 hitPos);
  Handle<SceneObject> GetNearBones(Handle<SceneObject> effect);  // and notes what fits there
  void TakeHit(Ptr<Data::SkillHurt> sh, Handle<EntityBase> attacker, int32 reduceByEmission, bool isBlocked);
  void AddThreat(const Data::SkillHurt& sh, Handle<EntityBase> attacker);
  bool React(const Data::SkillHurt& sh, Handle<EntityBase> attacker, bool isBlocked, bool isAction);
  int32 HurtTypeByState(const Data::SkillHurt& sh) const;
  void FollowSickle(Handle<EntityBase> attacker);
  void LoseHp(int32 hurt);
  void ShowLoss(int32 hurt);
  void Die();
  void DieFromHit(Handle<EntityBase> attacker);

  // Block, break and stagger
  bool CanBeBroken(Handle<EntityBase> attacker) const;
  bool GetBlockstate(Handle<EntityBase> attacker);
  Toughness toughDeduct(Handle<EntityBase> attacker, const Data::SkillHurt& sh);
  void enduranceDeduct(const Data::SkillHurt& sh, Handle<EntityBase> attacker, bool isBreak);
  void PVPState(Handle<EntityBase> attacker, const Data::SkillHurt& sh);
  std::string BrokenAnimOfRole();
  void PlayPvpBreak(float animSpeed);
  bool IsStaggered();
  void staggerLoop(int32 statusId, int32 type);
  void playBreakupAnim(std::string animName);

  // Stages and waking
  void Ride(StateEventType event, Handle<EntityPlayerMain> player);
  void HandleTriggerAwakeMonsterEvent();
  void HandleCheckMonsterInfoEvent();

  // Death
  void LeaveGrabs();
  bool IsTrialBoss() const;
  void AskForBossDrop();
  void PostDeath();
  void CountDeath();
  void ReportDeath();
  void ReportTomb();

  Handle<SceneObject> initPosition_;  // spawn point
  Vector3 diePos_, dieForward_;
  Handle<SceneObject> hurtEffectPos_;  // where effects of hits play, if the row names a place
  std::unique_ptr<SwitchStateCtrl> stateCtrl_;
  std::string aiState_;
  bool firstAdd_ = true;  // nobody has angered it yet
};
