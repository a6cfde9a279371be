#pragma once

#include "battle/skill/Recoverer.h"
#include "battle/skill/SoulManager.h"
#include "battle/unit/UnitBaseInfo.h"

class EnduranceSystem;
class EnduranceSystem4Boss;
class EnergySystem;
class EnitiyMonsterBase;
class SkillLinkSystem;
class TotalHurt;
enum class BELONGS_TYPE : int32;
struct EntryItem;
struct SoulCoreInfo;
struct SoulCoreLinkInfo;

// The attributes of a monster, a boss, or one that stands for a player.
class UnitMonsterInfo final : public UnitBaseInfo {
 public:
  using EntryList = std::vector<Shared<Proto::Com::EntryAttr>>;
  using SoulcoreEntries = Map<int32, Map<int32, std::vector<Shared<EntryItem>>>>;  // by skill link, then position
  using SkillLinks = Map<int32, Map<int32, int32>>;                                // link -> position -> skill leaf

  UnitMonsterInfo();
  ~UnitMonsterInfo() override;

  Handle<EnitiyMonsterBase> monster() const;  // whose attributes these are
  Ptr<Data::MonsterProperty> monsterProperty;
  int32 monsterFeture = 0;  // feature row; 0: that of the property row
  int32 refreshGroup = 0;
  std::vector<Shared<Proto::Com::InstanceDropItem>> dropItems;
  std::vector<SoulData> soulDataList;  // that fly to the hero when it dissolves
  bool BloodEnable = false;            // hits may draw blood
  bool IsBoss() const;
  bool IsElite() const;
  bool IsPlayerAI() const;
  bool AllowAtkSuperArmor() const { return IsElite() || IsBoss(); }

  // ---- Set-up from the tables. -1 as owner stands for the monster; kOfRole for what the player's role has.
  static constexpr int32 kOfRole = -100;
  void init(int32 uid) override;
  void InitMonsterProperty(int32 enduranceOwner = -1, int32 hardMode = kOfRole, int32 topLevel = kOfRole);
  void InitWolrdBossProperty();  // after the ordinary set-up

  // ---- Set-up of monsters that stand for players
  void initPlayerAttr(int32 uid, Shared<Proto::CS::OtherRoleInfoRes> role);  // absent: an ordinary monster
  void InitOtherRoleId(const Proto::Com::RoleInfo& role);                    // a mirror of another player
  void InitRoleId(int32 jobId, int32 JobSkillType, int32 monsterId);         // a copy of the hero
  void InitPVPMonsterProperty();                                             // as strong as the players are together
  void InitPlayMonsterMonsterProperty(const Proto::Com::RoleAttrInfo& attributes);
  void InitMonsterFeture();  // of a summoned one, after the last
  void InitPlayerEntry(const EntryList& entries, const SoulcoreEntries& soulcoreEntries, const SkillLinks& skillLinks);
  void SetChaosNpcMonsterProperty(int32 monsterId);
  Shared<Proto::CS::OtherRoleInfoRes> OtherRoleInfo;
  bool IsNpcMonster = false;
  bool IsMirror() const { return static_cast<bool>(mirrorRow_); }  // a copy of a hero
  SkillLinks SkillLinkDic;
  std::vector<Shared<SoulCoreLinkInfo>> EquipSoulCore;
  std::vector<Shared<SoulCoreInfo>> SoulCoreList;

  void Update() override;

  // ---- Life
  void SetHp(int32 hp) override;
  bool CanKilled();  // weak enough to be executed
  bool IsWeak() const { return isWeak_; }
  int32 MaxHpStage = 0;
  int32 CurHpStage = 0;  // from 1
  bool IsRidingStage() const;
  int32 GetStageLimitHP(int32 stage);  // below which its HP does not fall in that stage
  void CheckLimitHP();

  // ---- Hits
  static inline bool Hurt9999 = false;  // auto fight: every hit does the damage below
  static constexpr float HurtDamge = 49999;
  void handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt> sh, int32 reduceByEmission) override;

  // ---- Gauges
  Ptr<EnduranceSystem> CommonEndurance();     // absent for a boss
  Ptr<EnduranceSystem4Boss> BossEndurance();  // absent for all others

  void EndSkill(int32 sid) override;
  void ResetSkill() override;

 private:
  // Set-up, in the order of its steps
  bool InitFromRow(int32 uid);  // is there such a row?
  bool InitFromValues(Ptr<Data::MonsterValue> values, int32 topLevel);
  void InitEndurance(int32 owner, int32 jobSign, float max, float recovery);
  Ptr<Data::MonsterFeature> Feature();
  void ScaleAttributes(const Data::MonsterFeature& feature, const Data::InstanceDiffpram* difficulty);
  void InitElementResist(const Data::MonsterFeature& feature, const Data::MonsterValue& values,
                         const Data::InstanceDiffpram* difficulty);
  void InitElementGauges(float ice, float fire, float poison, float electric, BELONGS_TYPE kind);
  void SetBaseToughness(float toughness);
  void FinishAttributes();
  void InitPvpReduction();
  void SetTrialRoomMonsterProperty();
  void FinishSetUp(UnitGrabType grab);
  void InitImage(Shared<Proto::CS::OtherRoleInfoRes> role);
  void InitFixedAI();
  void InitMirror(int32 job, Ptr<Data::RoleProperty> role, int32 resource, std::string name);
  void InitNpcSoulCores(const Data::NpcBattle& npc);
  int32 LayersHp();
  int32 LayersMp();
  void SetHpOfNewMaximum(int32 hp);

  // Hits
  bool IsSameCamp(const UnitBaseInfo& attacker) const;
  ::TotalHurt DamageBy(Handle<EntityBase> attacker, const Data::SkillHurt& sh);
  void DieAtOnce();
  void ShowDamage(const ::TotalHurt& damage, Handle<EntityBase> attacker);
  void KeepAliveForGuide();

  std::unique_ptr<IEnduranceSystem> MakeEndurance() override;
  void StartPropertyScale(float scale) override;
  void ResumePropertyScale() override;
  struct Unscaled;
  std::unique_ptr<Unscaled> unscaled_;  // what its property scale has changed
  void CheckSoundChangeLogic();
  void ChooseTarget();
  std::unique_ptr<Data::MonsterProperty> mirrorRow_;  // of one who is in no table
  UnitGrabType ownGrabType_{};                        // outside of skills
  bool isWeak_ = false;
  bool toBossDeformation_ = false;                                    // the boss music has changed
  float currentPastSwitchTargetTime_ = 0, switchTargetDuration_ = 3;  // s
  float declineTime_ = 0;                                             // s
  Recoverer entryUpdate_{1}, entryDurationUpdate_{0.1f};
};
