#pragma once

#include <optional>
#include <unordered_map>

#include "battle/skill/Recoverer.h"
#include "battle/unit/UnitBaseInfo.h"

class EnduranceSystem;
class EntityPlayerMain;
struct EntryItem;
struct SoulCoreInfo;

// The attributes of a hero: the local player's, those of others, and their images.
class UnitRoleInfo final : public UnitBaseInfo {
 public:
  using EntryList = std::vector<Shared<Proto::Com::EntryAttr>>;
  using SoulcoreEntries = Map<int32, Map<int32, std::vector<Shared<EntryItem>>>>;  // by core and level
  using SkillLinks = Map<int32, Map<int32, int32>>;                                // link -> position -> skill leaf

  UnitRoleInfo();
  ~UnitRoleInfo() override;

  // ---- Set-up. The maker gives property_id, the job, and JobSign.
  int32 JobSign = 0;  // which of the job's skill sets
  void init(int32 jobid) override;
  void InitNetRoleInfo(Ptr<const Proto::Com::RoleAttrInfo> netInfo);  // the server's layers
  void InitBaseInfo(const std::string& name, int32 nLevel, int32 exLevel);
  void InitEntryInfo(const EntryList& entryList, const SoulcoreEntries& soulcoreEntry, const SkillLinks& skillLinkDic);
  void InitElementResist();
  void InitGrabType();
  void InitTest(int32 lev);
  void ResetData() override;
  void ResetDataForPvp(const EntryList& entryList, const SoulcoreEntries& soulcoreEntry,
                       const SkillLinks& skillLinkDic);
  void ResetDataTTOB();
  void ResetNetRoleData(bool withHp);  // what follows from the layers
  void Update() override;
  Ptr<Data::RoleProperty> RoleProperty() const { return roleProperty_; }
  Handle<EntityPlayerMain> player() const;

  // ---- Attributes that only heroes have
  int32 SpMax() const;
  int32 SpRecovery() const;
  int32 ToughnessMax() const;
  int32 MaxEnergy() const;
  void HPMPMax();
  void HPMax();
  void MPMax();
  void SetHP(float hp);       // a fraction of the maximum
  bool CanKilled();           // weak enough to be executed
  int32 AttractiveLevel = 0;  // draws monsters
  void ResetAttractiveLevel();
  // Percent of the damage that it does to monsters and that monsters do to it; from how it compares with the level.
  std::pair<int32, int32> GetBattleRatingInfo();
  void SetBattleRating();
  float fightLevel = 0;
  void CalcuteFightLevel(const std::vector<Shared<Proto::Com::EquipInfo>>& equipInfo,
                         const std::vector<Shared<SoulCoreInfo>>& soulCoreInfos, const EntryList& entryList,
                         const Proto::Com::RoleInfo& roleInfo);

  // ---- Hits
  void handleBeHurt(Handle<EntityBase> entity, Ptr<Data::SkillHurt> sh, int32 reduceByEmission) override;
  void calculateERRecord(Handle<EntityBase> attacker, Ptr<Data::SkillHurt> sh);
  int32 TotalBeHurt = 0;  // damage that monsters did to it
  int32 DamageNum = 0;

  // ---- Gauges
  Ptr<EnduranceSystem> ThisEnduranceSys();
  float RoleSPstateSpeedScale() override;
  int32 Anger() const { return anger_; }  // 0 to 200
  void SetAnger(int32 anger);
  float FemaleAnger() const { return femaleAnger_; }  // 0 to 100
  void SetFemaleAnger(float anger);
  int32 Power() const { return 300; }  // always full
  int32 ComboNumber() const { return comboNumber_; }
  void SetComboNumber(int32 count);  // forgotten when nothing is hit for 3 s

  // ---- Transformation
  void StartBS();
  void EndBS();
  Ptr<Data::RoleBSstate> BSStatus();
  bool BInBSStatus();
  bool BInFinalStatus();
  std::string BSActionXml();
  std::string BSPrefab();
  std::string SpecialActionXml;  // in the monster test scene

  // ---- Skills
  void InitNetSkill(const std::vector<Shared<Proto::Com::SkillInfo>>& skillInfos);
  void CheckNetSkillLevelInfo(const Proto::Com::SkillInfo& item);
  Ptr<Data::SkillHurt> GetNetSkillHurt(int32 id);  // with the bonuses of the skill tree
  Shared<Data::SkillUpgrade> GetCurSkill(UnitSkillSlotType slot) const;
  SkillStart StartSkill(int32 skillId) override;  // when its cost can be paid
  void EndSkill(int32 skillId) override;
  void ResetSkill() override;
  void LoadNewSkillLevelActionData(const Data::SkillUpgrade& su);
  Ptr<Data::ImprintUpgrade> GetSkillActiveImprint(UnitSkillSlotType slot) const;
  std::string GetImprintActions(UnitSkillSlotType slot);
  std::string ActionsOf(const Data::SkillUpgrade& skill);  // with the weapon in its hand
  std::string GetImprintSkillActions(UnitSkillSlotType slot);
  // startType 1: it is hit; 2: it starts a skill.
  void AddImprintBuff(UnitSkillSlotType slot, int32 startType, const PerKind& attackerBonus, const PerKind& reduction);
  void InitGhostSkill(const std::vector<Shared<Proto::Com::GhoestGodBaseInfo>>& netInfo);
  Shared<Data::SkillUpgrade> GetGhostGodSkill(Proto::Com::GhostGodPos slot);
  std::vector<std::string> GetGhostGodEmissionGroups();
  void InitSkillLink(const SkillLinks& skillLinkDic, const Map<int32, float>& linkCd);
  void UpdateSkillLink();

  // ---- Combos
  void InitRole3ComboSkill(int32 state);  // rows of one weapon
  void InitFemaleComboSkill(int32 weapon) { InitRole3ComboSkill(weapon); }
  void InitComboSkill();  // rows of a group of weapons
  void InitHammerComboSkill();
  void InitSickleComboSkill();
  void ChangeRoleResources();  // the figure and rows of its first weapon again
  Ptr<Data::SkillCombo> GetCurComboSkill(ComboTriggerType comboTriggerType, int32 comboValue) const;
  Map<ComboTriggerType, int32> SwitchSkillID;
  void SetNeedSwitchSkill(ComboTriggerType triggerType, int32 skillID) { SwitchSkillID[triggerType] = skillID; }
  int32 SpecialBreakSkill = 0;         // played in place of the next combo step
  bool openSpecialBreakSkill = false;  // an attacker has armed it
  bool ChangeBreakSkill = false;       // a hit has set it off

  // ---- Weapons
  int32 WeaponId = 0;                    // in hand, of jobs that switch
  std::vector<std::string> weaponPaths;  // loaded, each once
  void AddWeaponPath(const std::string& weaponPath);
  bool BInVariantSwitchStatus = false;

 private:
  struct BaseInfo {
    std::string name;
    int32 level, exLevel;
  };

  Shared<Data::SkillUpgrade> WithWeapon(Shared<Data::SkillUpgrade> skill) override;
  void TakeBuffs(Handle<EntityBase> attacker, const Data::SkillHurt& sh);
  void InitRoleProperty();
  void ResetRoleProperty();
  void InitTestSkills();
  void InitHammerSkills();
  void ForgetCombo();
  void FillToughness(int32 max);
  std::unique_ptr<IEnduranceSystem> MakeEndurance() override;
  void StartPropertyScale(float scale) override;
  void ResumePropertyScale() override;
  int32 OwnHp() const;  // of the layers that play does not change
  void RaiseAppendedHp(int32 points);
  bool HasStatus(int32 (Data::RoleBSstate::*status)() const);
  bool PayFor(const Data::SkillUpgrade& skill, int32 skillId);
  void FillCombos(int32 (*weaponOf)(int32 comboId), int32 weapon);
  void ShowSkillLinkCD(int32 group, float cd, float percent);

  Ptr<Data::RoleProperty> roleProperty_;
  std::optional<BaseInfo> baseInfo_;
  bool hasEntries_ = false;
  Recoverer hpRecoverer_{1}, mpRecoverer_{1}, entryUpdate_{1}, entryDurationUpdate_{0.1f};
  int32 damageRatio_ = 0, injuredRatio_ = 0;  // percent
  int32 anger_ = 0;
  float femaleAnger_ = 0;
  int32 comboNumber_ = 0;
  std::unordered_map<int32, std::unique_ptr<Data::SkillHurt>> netskillHurts_;
  Map<UnitSkillSlotType, Shared<Data::SkillUpgrade>> playerCurSkill_;
  Map<UnitSkillSlotType, Ptr<Data::ImprintUpgrade>> skillActiveImprint_;
  Map<int32, Shared<Data::SkillUpgrade>> playerGhostSkill_;  // by position
  Map<ComboTriggerType, Map<int32, Ptr<Data::SkillCombo>>> skillCombos_;
};
