#pragma once

#include <string>
#include <vector>

#include "Forward.h"
#include "battle/entity/HitAreas.h"
#include "lang/Lang.h"

class EffectPrefabCtrl;
class ServerAngle;
class UnitBaseInfo;
class XoqEmission;
enum class SHADOWTYPE : int32;
enum class StateEventType : int32;
struct ServerPoint;

// A variable of a state machine that resets itself.
struct sTimerValueInfo {
  std::string sValName;
  float fInitTime = 0;          // real time at which it was armed
  float fValTimeResetLife = 0;  // ms
  bool bEnable = false;
};

// Whatever takes part in a fight or stands in a scene as an actor. The kinds fill the operations that they support.
class EntityBase : public Object {
 public:
  static constexpr const char* BIP_POINT = "Bip001";  // root bone of every model

  Handle<SceneObject> m_EntityGo;                                  // the model; absent until it has loaded
  Action<Handle<SceneObject>, Handle<Object>> mInitCB;             // from the creator: the model is ready
  virtual Handle<UnitBaseInfo> GetUnitInfo() const { return {}; }  // every kind has one

  bool IsGuildMirror = false;                      // a copy of a guild member in the guild camp
  bool CheckFloor = true;                          // kept on the floor when it moves
  bool IsRobot = false;                            // another player's, but driven here
  virtual bool IsMirror() const { return false; }  // driven by another client
  virtual bool SetIsRobot(bool robot, const std::vector<std::string>& param);  // says whether that changed anything

  // ---- Life in the world
  virtual void OnEnterWorld() {}
  virtual void OnLeaveWorld() {}
  virtual void RecieveTouch(Handle<SceneObject> part) {}
  virtual void ResetEntity() {}

  // ---- Place
  virtual Vector3 GetPos() const { return m_EntityGo ? m_EntityGo->Position() : Vector3::zero; }
  virtual Vector3 GetForward() const { return m_EntityGo ? m_EntityGo->Forward() : Vector3::zero; }
  virtual Handle<SceneObject> GetTransform() const { return m_EntityGo; }
  void SetPosition(Vector3 pos, Vector3 forward);  // where it also goes back to
  void SetPosition(const ServerPoint& point);
  void ResetPos();
  void SetFaceDir(const ServerAngle& angle);
  void SetLookAt(Vector3 point);  // turns about the vertical only
  virtual void RepairMotionForward() {}
  Vector3 GetEmptyPosition(float r) const;  // the first free place around at this distance, or zero
  static bool LookAround(Handle<SceneObject> controller, Quaternion eulerAnger, float distance);  // free that way?
  bool HitCollider(int32 state, Vector3& pos) const;  // state 1: floor at its feet or up to 1 above
  void MoveTransform(Vector3 v);                      // units a second; stays on the floor
  Handle<SceneObject> HeroYPosInScene() const { return heroYPosInScene_; }
  void SetHeroYPosInScene(Handle<SceneObject> place);

  // ---- Points and areas of the model
  virtual Handle<SceneObject> ModelRoot() const { return m_EntityGo; }  // of the shape that it has now
  std::vector<SphereData> GetHitAreaDatas;                              // where it can be hit
  std::vector<SphereData> AttackAreaPoints;                             // of the present attack
  std::vector<CubeData> AttackCubeAreaPoints;                           // of the present attack
  std::vector<Handle<SceneObject>> ColliderAreaDatas;
  Map<std::string, Handle<SceneObject>> VirtualPoints;
  std::string HitPoint = BIP_POINT;                                    // the bone that attackers aim at
  Handle<SceneObject> GetVirtualPoint(const std::string& name) const;  // or the model itself
  Handle<SceneObject> GetBip001Pos() const;
  Vector3 EmissionLockPostion() const;  // where emissions of enemies aim
  Handle<SceneObject> EmissionLockTransform() const;
  void OpenColliderArea(const std::string& name, bool isOpen, bool isAll);
  void ClearAttackAreaPoints();
  void CombineEntity(Handle<EntityBase> entity);  // a mount becomes part of its rider
  void SeparateEntity(Handle<EntityBase> entity);

  // ---- Being hit. An attack step: the attacker's Hitted, then the defender's BeHitted; an emission the other way
  // round.
  virtual void Hitted(Handle<EntityBase> defender, Ptr<Data::SkillHurt> sh) {}
  virtual void BeHitted(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh, Vector3 HitPos, bool ignoreInvincible,
                        int32 reduceByEmission, bool isGrabSkill);  // reduced by so many percent
  virtual void BeHittedByEmission(Handle<EntityBase> attacker, Handle<XoqEmission> data) {}
  virtual void BeHittedByEntry(Handle<EntityBase> attacker, int32 extra_damage, int32 extra_damage_type) {}
  virtual void DirectHurt(Ptr<Data::SkillHurt> sh, bool isAction, Handle<EntityBase> attacker, int32 direcHurtType) {}
  virtual void HurtPercent(float percent) {}  // a fraction
  virtual void HurtDamage(int32 damage) {}
  virtual bool BeKilled(Handle<EntityBase> attacker) { return false; }  // executed?
  virtual void EnterBreakStatus(float seconds, Action<> ended) {}
  virtual void EnterBebrokenStatus(float seconds, const std::string& animName) {}
  virtual void ExitHurtStatus(int32 type) {}
  bool isFrozen = false;
  bool NOFightHurt = false;                   // a buff holds it: a hit on a monster costs 1 HP
  int32 CurHitNum = 0;                        // hits of the present attack step
  Handle<SceneObject> hitDirectionTransform;  // direction of the present attack
  float hitHeight = 0;                        // of the present attack; not positive: the direction's
  std::string beBlockAnimName, blockAnimName;
  void SetBeBlockName(std::string beBlock, std::string block);

  // ---- Grabs
  bool startGrab = false;                                 // the present attack is a grab that has caught nobody yet
  Handle<EntityBase> GrabEntity;                          // whom it holds
  Handle<SceneObject> grabPoint;                          // where to it pulls
  float grabSpeed = 0;                                    // share of the way a second
  virtual bool ProcessGrab(Handle<EntityBase> attacker);  // caught?

  // ---- Locks
  bool IgnoreLock = false;
  bool canBeLock = true;
  bool canBeCatchByEmission = true;
  bool closeLock = false;             // while the special lock is held, no new target
  bool lockLockTarget = false;        // the special lock is held
  Handle<SceneObject> lockTransform;  // where the lock camera aims
  virtual Vector3 LockPoint() const { return GetPos(); }
  Handle<EntityBase> LockTarget() const { return lockTarget_; }
  void SetLockTarget(Handle<EntityBase> target);
  void StartSpLock(int32 chooseType);
  void EndSpLock(Handle<EntityBase> newTarget);

  // ---- State machine
  bool BInSkillLink = false;
  bool AllowBreak = false;
  std::vector<StateEventType> mEventList;  // events since the monster's machine last looked
  Map<std::string, std::string> mGlobalStrValue;
  std::vector<sTimerValueInfo> m_sTimerValueInfo;
  void ClearAllGloablStrValue();
  virtual void SetGlobalStrValueBack(const std::string& var, const std::string& val) {}  // has just been set
  virtual void SendEvent(StateEventType stateEvent, const Args& args = {}) {}
  virtual void SendEventLocal(StateEventType stateEvent, const Args& args = {}) {}  // not to other clients
  virtual void ForceSendEvent(StateEventType stateEvent, const Args& args = {}) {}  // takes effect at once

  // ---- Animation: the normalised time runs from 0 to 1, in a loop again and again
  virtual void UpdateAnimEvent(const std::string& actionName, float normalTime) {}
  virtual void ResetAnimEvent(const std::string& actionName) {}
  virtual void SetAnimSpeed(float speed) {}
  virtual void SetWitchTimeSpeed(float speed) {}

  // ---- Effects and shadows
  void AddEffect(Handle<EffectPrefabCtrl> effect);
  void RemoveEffect(const std::string& effectName);
  void ClearEffect();
  void SetEffectSpeed(float speed);
  bool IsInWater = false;  // no shadow there
  bool isShadowVisible = true;
  Handle<SceneObject> PlaneShadowGO;
  Handle<SceneObject> ProjectorShadowGO;
  Handle<SceneObject> objGrounderIK;
  virtual void UpdateShadowVisible(SHADOWTYPE type);
  void SetShadowVisible(bool visible);
  void SetPlaneShadowScale(float scale);

 private:
  Handle<SceneObject> EmissionLockPoint() const;

  Vector3 initPos_, initForward_;
  Handle<SceneObject> heroYPosInScene_;
  Handle<EntityBase> lockTarget_;
  std::vector<Handle<EffectPrefabCtrl>> effectCtrls_;
};
