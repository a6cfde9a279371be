#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Forward.h"
#include "battle/unit/UnitTypes.h"
#include "lang/Lang.h"
#include "player/ServerAngle.h"
#include "player/ServerPoint.h"

class BreakSystem;
class BuffAreaItem;
class ElementResistEntity;
class EnergySystem;
class EntityBase;
class EntryControl;
class IEnduranceSystem;
class RoleActionData;
class SceneObject;
class SkillLinkSystem;
class ToughnessSystem;
enum class ELEMENT_RESIST_STATUS : int32;
enum class ELEMENT_RESIST_TYPE : int32;
enum class HurtType : int32;
struct BuffAreaItemData;
struct EntryAdd;

struct SkillStart {
  Shared<Data::SkillUpgrade> skill;  // absent when there is no such skill
  bool started = false;
};

// The attributes of an entity, which owns them. Whatever fights keeps its attributes in three layers: its own, of its
// equipment, and what play adds; they are summed on every read, and only writing a layer changes them.
// Unless a remark says otherwise, whole-numbered shares are per mille and fractions are added to 1.
class UnitBaseInfo : public Object {
 public:
  UnitBaseInfo();
  ~UnitBaseInfo() override;
  virtual void init(int32 uid);
  virtual void Update() {}
  virtual void ResetData();  // between fights

  Handle<EntityBase> owner;
  UnitType unitType{};
  int32 property_id = 0;  // row of its property table
  uint64 FightObjId = 0;  // its key in fights, also over the network
  Ptr<Data::RoleResource> roleResource;
  virtual std::string Name() { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  UnitCamp camp = UnitCamp::FRIENDLY;
  Data::Camp Kyv2NewCamp{};  // hits within one camp do 1 point; 0 is no camp
  int32 fourattribute = 0;   // look of a monster

  int32 Level() const { return level_; }
  void SetLevel(int32 level);
  int32 ExLevel() const { return exLevel_; }
  void SetExLevel(int32 level);

  // ---- Life
  int32 Hp() const { return hp_; }
  virtual void SetHp(int32 hp) { hp_ = hp; }
  int32 HpMax();  // follows the layers: when it grows, HP grows with it
  int32 mp = 0;
  int32 mpMax = 0;
  bool IsDie = false;
  bool IsLimitHP = false;  // HP stays at LimiteHp or above
  int32 LimiteHp = 0;
  void RecoverHP(int32 amount, Handle<EntityBase> healer);
  void RecoverHP(float amount, Handle<EntityBase> healer);  // up to 1: a share of the maximum
  int32 CurrentHpRecover() const;                           // a second
  int32 CurrentMpRecover() const { return mpRecover_; }     // a second

  // ---- Attributes
  Proto::Com::RoleAttrInfo& RoleNetInfo() { return *layers_; }
  const Proto::Com::RoleAttrInfo& RoleNetInfo() const { return *layers_; }
  int32 Atk() const;
  int32 Defense() const;
  int32 PhyReduction() const;
  int32 IceReduction() const;
  int32 FireReduction() const;
  int32 PoisonReduction() const;
  int32 ElectricReduction() const;
  int32 PhyBonus() const;
  int32 IceBonus() const;
  int32 FireBonus() const;
  int32 PoisonPonus() const;
  int32 ElectricBonus() const;
  int32 DamageAdd() const;    // points
  int32 DamageMinus() const;  // points
  int32 Crit() const;
  int32 CritRating() const;  // points, worth more or less by level
  int32 CritProbability();   // what both come to
  int32 CritDamage() const;
  int32 CritResis() const;
  int32 CritDamageResis() const;
  int32 DefencePen() const;
  int32 MoveSpeed() const;
  void SetMoveSpeed(int32 speed);
  // By its number in Proto::CS::EquipWashType: the present value, or its maximum where it has one.
  float GetAttr(int32 type, bool getMax);
  float GetAttrPer(int32 type);  // present part of the maximum; of HP, MP and endurance

  // ---- Modifiers, mostly from buffs
  float AttackSpeedScale = 0;
  float MoveSpeedScale = 0, MoveSpeedScale2 = 0, MoveSpeedScale3 = 0;
  float NormalAtkPercent = 0;
  float atkWeakPercent = 0;
  float MagicAtkPercent = 0;
  float HPRecoverPercent = 0;
  float beHurtPer = 0;
  int32 BuffRadio = 0;        // percent more damage to others
  int32 EnermyBuffRadio = 0;  // percent more damage from others
  float MaxHurtReduce = 100;  // most that one hit does, in percent of the maximum HP; 100: no limit
  float PvpReduction = 0;     // percent of the damage that is left among players
  float RotateSpeed = 0, buffRotateSpeed = 1;
  float CurrentNormalAtkPercent() const { return 1 + NormalAtkPercent + atkWeakPercent; }
  float CurrentMagicAtkPercent() const { return 1 + MagicAtkPercent; }  // of all four elements
  float CurrentMoveSpeedScale() const { return 1 + MoveSpeedScale + MoveSpeedScale2 + MoveSpeedScale3; }
  float CurrentAtkSpeedScale() const { return 1 + AttackSpeedScale; }
  float EntryAtkSpeedScale();
  float CurrentRotateSpeed() const { return RotateSpeed * buffRotateSpeed; }
  virtual float RoleSPstateSpeedScale() { return 1; }
  float PropertyScale() const { return propertyScale_; }
  float CurrentPropertyScale() const { return 1 + propertyScale_; }
  void SetPropertyScale(float scale);  // of everything that wears down, in place of the last one

  // ---- Affixes and gauges
  Ptr<::EntryControl> EntryControl();
  const EntryAdd& FinalHurtBonus();
  const EntryAdd& FinalHurtReduction();
  HurtType WeaponElement();
  int32 Defen_add();
  Ptr<IEnduranceSystem> EnduranceLogic();  // heroes and monsters have one
  Ptr<EnergySystem> EnergyLogic();
  Ptr<SkillLinkSystem> SkillLinkLogic();
  Ptr<ToughnessSystem> ToughLogic();
  Ptr<BreakSystem> BreakLogic();
  Ptr<ElementResistEntity> erEntity() { return erEntity_.get(); }  // heroes and monsters have one
  bool IsInElementResistStatus(ELEMENT_RESIST_TYPE element, ELEMENT_RESIST_STATUS status);
  int32 basetoughness = 0;

  // ---- Hits
  virtual void handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt> sh, int32 reduceByEmission) {}
  bool KillTarget();                                       // the next hit kills
  int32 TotalHurt = 0;                                     // damage done
  int32 RealTotalHurt = 0;                                 // the same, no more than there was life
  int32 ExtraEnergy = 0, ExtraEndurance = 0, ExtraHP = 0;  // for breaking a target
  void SetExtraReward(int32 extraEnergy, int32 extraEndurance, int32 extraHP);
  void ResetExtraReward() { ExtraEnergy = ExtraEndurance = 0; }
  int32 realHurt = 0;      // what the last hit took
  int32 hurtMinus = 0;     // taken off each hit on a hero
  bool isCrit = false;     // the last hit was critical
  bool isCritDef = false;  // its critical damage was below this unit's resistance
  int32 GetOnceMaxHurt();  // most that one hit may do; 0: no limit
  int32 ShieldHp = 0;
  ELEMENT_RESIST_TYPE ShieldType{};
  void SetShieldCountAndValue(int32 points, ELEMENT_RESIST_TYPE type);
  int32 Deductionshield(int32 hurtValue, HurtType hurtType);  // what gets through
  UnitGrabType grabType{};
  UnitBlockType blockType{};
  int32 block = 0, blockAdd = 0;                    // blocks hits of less power; its own, of the present skill
  int32 steel = 0, steelAdd = 0, steelAddBuff = 0;  // the same for staggering hits
  bool WeakState() const { return weakState_; }
  void SetWeakState(bool weak);

  // ---- Windows that actions open and close
  bool IsInvincible = false, BuffInvincible = false;
  bool IsInAir = false;
  bool isHarmLessHit = false;  // its hits do no damage
  bool isElectrified = false;
  int32 ElectriHurtID = 0;  // the hit that an electrified one takes
  bool IsBlocking = false;
  bool RollCombo = false;
  bool CanHitDodge = false;
  bool IsInSeniorDodgeArea = false, IsInNormalDodgeArea = false;
  bool IsInPreIdleArea = false;
  bool IsInRecoveryMaxArea = false;
  bool CanHitReturn = false;
  bool IsInHarmlessArea = false;  // hits on it do no harm
  bool IsInSkillArea = false, IsInAttackArea = false;
  bool IsInKillArea = false;
  bool IsInBackEmission = false;  // sends emissions back
  bool IsInSickleCombo = false;
  bool Special_hammer_state = false;
  float Un_deltatime = 0, Un_deltatime_Size = 0;  // slow motion: seconds left, scale
  bool LockRotation = false;
  bool OpenFreeMove = false;
  float offsetAngle = 0, OldOffSetAngle = 0;
  int32 ProHammerAttackCount() const { return proHammerAttackCount_; }
  void SetProHammerAttackCount(int32 count) { proHammerAttackCount_ = count < 3 ? count : 3; }

  // ---- Buffs. Values add up by buff; the level reached is the row that the buff controller runs.
  Map<int32, Ptr<Data::Buffer>> currentbuffs;  // by buff; absent: to be finished
  Ptr<Data::Buffer> dieDebuff;                 // with which it died
  Ptr<Data::Buffer> currentDebuff;             // the one that ChangeNewBuff ends and replaces
  void AddBuffValue(int32 buffid, int32 value, bool ismechanism_buff);
  void SetBuffValue(int32 buffid, int32 value);
  void SetBuffValueToNeed(int32 buffid, bool ismechanism_buff);
  void ReduceBuffValue(int32 buffid, int32 amount);
  // "id,value". An attacker adds only so much of the value as its bonus in the buff's element makes of that and the
  // defender's reduction together.
  void ParseBuffString(const std::string& bs, const PerKind& attackerBonus, const PerKind& reduction);
  void ResetBuff(int32 buffid);
  void ChangeNewBuff();                   // on to the strongest debuff that is left
  void CleanBuffByType(int32 magicType);  // 0: of every element
  void ClearBuffValue() { buffersValue_.clear(); }
  bool CheckBuffIsmechanis(int32 buffid) const { return mechanismBuffs_.contains(buffid); }
  void SetBuffIsmechanisValue(int32 buffid, int32 seconds);
  void AddBufferAreaDic(const BuffAreaItemData& data, Handle<EntityBase> entity);
  void CloseBuffArea(const std::string& areaName, Handle<BuffAreaItem> area);
  void CloseBuffArea(const std::string& areaNames);  // separated by commas
  int32 BuffState() { return buffstate_; }           // up to 32 states as bits
  void SetRoleBuffState(int32 state, bool stay);
  bool CheckRoleBuffState(int32 state) { return buffstate_ >> (state & 31) & 1; }
  void ClearRoleBuffState() { buffstate_ = 0; }

  // ---- Actions and skills
  void InitRoleResource(int32 resourceID, int32 jobSkillType = -1);
  static void LoadActionData(const Data::RoleResource& resource);
  static std::string OfTransformation(const std::string& names);  // the one of the role's present form, or the first
  void CreateActionData(const std::string& actionPathName, Handle<EntityBase> entity);
  void CreateBSActionData(const std::string& actionPathName, Handle<EntityBase> entity);  // of the transformed model
  Ptr<RoleActionData> actionData() { return actionData_.get(); }
  Ptr<RoleActionData> BSActionData() { return bsActionData_.get(); }
  UnitSkillType currentSkillType{};
  int32 currentSkillLevel = 1;
  virtual int32 GetCurSkillLevel(int32 skillid) { return 1; }
  virtual SkillStart StartSkill(int32 sid);
  virtual void EndSkill(int32 sid);
  virtual void ResetSkill();

  // ---- Server position and facing
  void SetPosition(ServerPoint point) { position_ = point; }
  ServerPoint GetPosition() const { return position_; }
  void SetServerAngle(const ServerAngle& angle) { angle_ = angle; }
  const ServerAngle& GetServerAngle() const { return angle_; }
  int32 GetAngle() const { return angle_.angle; }

 protected:
  using Layer = Proto::Com::RoleAttrLayer;
  int32 hp_ = 0;
  int32 hpRecover_ = 0, mpRecover_ = 0;  // a second
  std::unique_ptr<ElementResistEntity> erEntity_;

  virtual std::unique_ptr<IEnduranceSystem> MakeEndurance();
  virtual Shared<Data::SkillUpgrade> WithWeapon(Shared<Data::SkillUpgrade> skill) { return skill; }
  virtual void StartPropertyScale(float scale) {}
  virtual void ResumePropertyScale() {}  // undoes the present one

  int32 Sum(int32 (Layer::*field)() const) const;  // over the layers

 private:
  int32 ElementBonus(int32 (Layer::*field)() const) const;
  std::unique_ptr<RoleActionData> BindActionData(const std::string& file, Handle<EntityBase> entity);
  void CreateVPandAD(EntityBase& entity, const RoleActionData& data);
  void CreateIk(Handle<EntityBase> entity, const std::string& actionPathName);
  void CreateMonsterCamera(Handle<EntityBase> entity);
  void AddSkillBuff(const Data::SkillUpgrade& skill);
  void FinishSkillBuff(int32 buffType);

  std::string name_;
  int32 level_ = 0, exLevel_ = 0;
  int32 hpMax_ = 0;
  Ptr<Data::CritLevel> critFormula_;  // of the present level
  std::unique_ptr<Proto::Com::RoleAttrInfo> layers_;
  std::unique_ptr<::EntryControl> entryControl_;
  std::unique_ptr<IEnduranceSystem> enduranceLogic_;
  std::unique_ptr<EnergySystem> energyLogic_;
  std::unique_ptr<SkillLinkSystem> skillLinkLogic_;
  std::unique_ptr<ToughnessSystem> toughLogic_;
  std::unique_ptr<BreakSystem> breakLogic_;
  std::unique_ptr<RoleActionData> actionData_, bsActionData_;
  float propertyScale_ = 0;
  bool weakState_ = false;
  int32 proHammerAttackCount_ = 0;
  int32 buffstate_ = 0;
  Map<int32, int32> buffersValue_;    // by buff
  Map<int32, int32> mechanismBuffs_;  // by buff: seconds until it may come again
  Map<std::string, std::vector<Handle<BuffAreaItem>>> bufferAreas_;
  ServerPoint position_;
  ServerAngle angle_;
};
