#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "Forward.h"
#include "data/TableEnums.h"
#include "lang/Lang.h"
#include "net/StoreRecords.h"

class EntityBase;
class TotalHurt;
class UnitBaseInfo;
class XoqEmission;
class BuffItem;
enum class TargetSelection : int32;
struct EntryItem;

enum class BuffType : int32 { NeutralBuff, GainBuff, DeBuff };

// Damage that an affix adds to a hit, from one of the attacker's attributes.
struct ExFixDamage {
  ::HurtType HurtType{};
  float HurtRatio = 0;
  int32 ValueSource = 0;  // number of the attribute
  int32 Probability = 0;  // percent
};

// What affixes add to the damage of one skill hurt.
struct SkillHurtUp {
  int32 skillRatio = 0;   // percent
  float ratioFactor = 0;  // a fraction
};

// The affixes and buffs of a unit at work. An affix waits for what sets it off, looks at its conditions, and raises an
// attribute or does something until it ends.
class EntryControl {
 public:
  using SoulcoreEntries = Map<int32, Map<int32, std::vector<Shared<EntryItem>>>>;  // by skill link, then position
  using SkillLinks = Map<int32, Map<int32, int32>>;                                // link -> position -> skill leaf

  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  Handle<EntityBase> GetEntity() const { return entity_; }
  void InitEntryControl(const std::vector<Shared<Proto::Com::EntryAttr>>& entries, const SoulcoreEntries& soulcoreEntry,
                        const SkillLinks& skillLinkDic);
  void RefreshControl();       // takes back what they have done, and forgets them
  void BeginFight();           // what works so often in a fight does so again
  void EntryUpdate();          // every second
  void EntryDurationUpdate();  // every tenth of a second

  void AddEntry(int32 id, bool needShowUi);
  void AddEntry(Shared<EntryItem> item, bool needShowUi);
  void AddEntryTTOB(Shared<EntryItem> item, bool needShowUi);  // of the trial; they go together
  void RemoveEntryByEntryItem();
  void AddEntryToTest(int32 id);  // waits for what sets it off, even if that is the scene
  void RemoveEntry(Shared<EntryItem> item);
  void RemoveEntry(int32 entryID);                         // the first of that id
  bool checkEntryCondition(EntryItem& item);               // would it work now?
  std::vector<std::string> EntryNames(int32 count) const;  // of the first so many that are shown
  std::string GetEntryName(int32 count) const;             // all in one

  // ---- Buffs that bring affixes, each once and then in so many parts
  Map<int32, Shared<BuffItem>> BuffDic;  // by buff id
  void AddBuff(int32 id, int32 level, Handle<EntityBase> from);
  void DeleteBuff(int32 id);
  void ChangeBuffCount(BuffItem& buff, int32 change);
  void CleanBuff();
  void DispelBuffByType(BuffType type);  // those that can be dispelled
  void DispelBuffByState(int32 state);
  // Keeps those whom the selection means; an empty list gets them all.
  void ChoseTarget(TargetSelection selection, std::vector<Handle<EntityBase>>& targets) const;
  void SelectBuffTargetAddBuff(int32 id, int32 level, std::vector<Handle<EntityBase>> targets);

  // ---- Affixes that go with a skill: those of the soul core in its socket, and of yokes
  static constexpr int32 YokePos = 10086;  // their link
  void OnUseSoulcoreInlaySkill(int32 link, int32 position);
  void OnUseYokeSkill(int32 yokeId) { UseSkill(YokePos, yokeId, ENTRY_TRIGGER_TYPE::ETT_USE_YOKE_SKILL); }
  Shared<EntryItem> GetSoulCoreSkillInfo(int32 link, int32 position) const;  // the first one
  std::vector<int32> GetRoleSoulCoreEffects() const;                         // that they will need, each once

  // ---- What they add up to
  EntryAdd FinalHurtBonus, FinalHurtReduction;
  EntryAdd DeductEnduranceAdd, ReduceEndurance;         // of endurance taken from others, of its own
  EntryAdd UseSpAdd, DodgeSpLess;                       // endurance for actions and dodges
  EntryAdd BaseEnergy, EnergyGetAdd;                    // at the start, and gained
  EntryAdd GetHpRecAdd, SendHpRecAdd;                   // healing received and given
  EntryAdd MoveSpeed;                                   // of monsters
  Map<Shared<EntryItem>, EntryAdd> DicBeHurtLessMaxHp;  // most that one hit may do: a share of the maximum HP, points
  HurtType WeaponElement = HurtType::PHYSICS_TYPE;
  bool KillTarget = false;  // the next hit kills
  int32 AddComber = 0;      // more hits a combo
  int32 Defen_add = 0;      // per mille
  float Attack_speed = 0;   // a fraction
  int32 ExchangeHurt = 0;   // per mille of each damage that becomes ExchangeType
  HurtType ExchangeType{};
  Map<Shared<EntryItem>, ExFixDamage> ExFixDamageList;
  Map<int32, SkillHurtUp> skillHurtUp;           // by skill hurt
  std::array<int32, 5> exDamageAbnormalState{};  // per mille more for each element's state, and for staggered ones
  std::array<int32, 6> abnormalImmunity{};       // by element: how many affixes keep its abnormal state away
  std::array<EntryAdd, 4> elementERAdd{};        // load of ice, fire, poison and electric that its hits leave
  EntryAdd OneSkillCdLess, BreakSkillCdLess;     // off the cool-down of every skill, of the break skill
  Map<int32, EntryAdd> SkillCdLess;              // by skill link; 0: all
  Map<int32, float> SkillCdMin;
  Map<int32, int32> ExSkillLevelDic;  // more levels by skill; 0: all

  EntryAdd GetSkillCDLess(int32 link) const;
  float GetSkillCdMin(int32 link) const;
  void setSkillCdMin(int32 link, int32 cdMin);
  int32 GetExSkillLevel(int32 id) const;
  void RefreshCD();                                        // of the hero's skill links, after a change
  int32 CheckExDamage(Handle<UnitBaseInfo> target) const;  // per mille
  float GetHurtPercentAdd(int32 skillHurtId);
  int32 GetHurtFixAdd(int32 skillHurtId);
  bool GetAbnormalImmune(HurtType element) const {
    return element >= HurtType::ICE_TYPE && element <= HurtType::ELECTRIC_TYPE &&
           abnormalImmunity[static_cast<size_t>(element)] > 0;
  }
  std::array<int32, 4> GetERAdd() const;     // ice, fire, poison, electric
  std::array<float, 4> GetPerERAdd() const;  // the same

  // ---- What some of them have brought into the fight, and take back when they end
  Map<Shared<EntryItem>, std::vector<Handle<EntityBase>>> summoneds;
  Map<Shared<EntryItem>, std::vector<Handle<XoqEmission>>> emissions;
  void ClearSummon();
  void ClearEmission();

  // ---- What sets them off
  void OnEnityUseSkill() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_USE_SKILL); }
  void OnAttributeUpdate() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_ATTRIBUTE_UPDATE); }
  void OnStatusChangeUpdate() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_STATUS_CHANGE); }
  void OnStatusExplosionUpdate() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_Stage_Explosion); }
  void OnBreakSkill() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_BREAK_SKILL); }
  void OnHitSomeone(Handle<EntityBase> target, int32 skillHurtId);
  void OnHurtEnd();  // the hit has been dealt with: on both sides
  void OnSkillCd() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_SKILL_CD); }
  void OnEnityDie() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_ENTITY_DIE); }
  void OnFriendDie() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_FRIEND_DIE); }
  void OnUnFriendDie() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_UNFRIEND_DIE); }
  void OnDoZanshin() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_DO_ZANSHIN); }
  void OnSwitchWeapon();
  void OnTriggerCrit(Handle<EntityBase> target, const TotalHurt& damage);
  void OnEnityBeDamage(Handle<EntityBase> attacker, const TotalHurt& damage);
  void OnTriggerFinialSkill() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_AFTER_FINIAL_SKILL); }
  void OnUseDoge() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_USE_DOGE); }
  void OnEnterPVEScene() { triggerSkill(ENTRY_TRIGGER_TYPE::ETT_Enter_StatePVE); }

 private:
  friend struct EntryFunction;
  using Items = std::vector<Shared<EntryItem>>;

  // Who and what it is about, while the affixes of one trigger are looked at.
  struct Context {
    Handle<EntityBase> attack = nullptr;        // who has hit this one
    Handle<EntityBase> AttackTarget = nullptr;  // whom it has hit
    const TotalHurt* damage = nullptr;
  };

  static Shared<EntryItem> MakeItem(int32 id);  // at its full value; absent when there is no row
  void Attach(Shared<EntryItem> item);
  void ClearSoulcoreEntries();

  void triggerSkill(ENTRY_TRIGGER_TYPE kind, const Context& context);
  void triggerSkill(ENTRY_TRIGGER_TYPE kind);
  void ProcessTrigger(ENTRY_TRIGGER_TYPE kind, const Context& context);
  void OnEnityBeHit(Handle<EntityBase> attacker);
  void checkProcessEntrys(Items& items);
  void EndEntries(bool (*isOver)(const EntryItem&));
  void ProcessOneEntry(Shared<EntryItem> item, bool isEnable, bool isCheckFail);
  void EndEntry(Shared<EntryItem> item, bool isCheckFail);
  void Apply(const Shared<EntryItem>& item, bool isEnable, bool isCheckFail);
  void ProcessAttrEntry(EntryItem& item, bool isEnable);
  void ProcessFunctionEntry(const Shared<EntryItem>& item, bool isEnable, bool isCheckFail);
  void ProcessEntryPerSecond(EntryItem& item);
  // Points, or per mille of what it is without affixes. The end of the affix takes back what it gave.
  void RaiseAttribute(EntryItem& item, bool isStart, int32 type, int32 value, bool isShare);
  Shared<EntryItem> LastAtWork(ENTRY_FUCTION_TYPE function) const;
  void Heal(EntryItem& item);

  bool checkEntryTrigger(const EntryItem& item) const;
  bool checkOneCondition(ENTRY_CONDITION_TYPE kind, const std::string& parameter, EntryItem& item);
  bool CheckUnit(ENTRY_CONDITION_TYPE kind, int32 value) const;
  bool CheckArea(const std::string& parameter, const EntryItem& item) const;
  bool CheckOpponent(const std::string& parameter, const EntryItem& item) const;
  bool CheckDelay(const std::string& parameter, EntryItem& item) const;
  bool CheckBuffCount(const std::string& parameter, const EntryItem& item) const;
  void PayConditions(EntryItem& item);

  void AttenuateBuffs(ENTRY_TRIGGER_TYPE kind);  // some fade with every trigger of a kind
  void UpdateBuffState();
  void Select(Ptr<Data::SelectionTarget> row, std::vector<Handle<EntityBase>>& targets) const;
  const Items* SkillEntries(int32 link, int32 position) const;
  void UseSkill(int32 link, int32 position, ENTRY_TRIGGER_TYPE kind);
  std::vector<int32> getSkillLinkHurtIds(int32 link, int32 position) const;
  void AddSoulcoreHurt();  // once

  Handle<EntityBase> entity_;
  Context context_;
  Map<ENTRY_TRIGGER_TYPE, std::shared_ptr<Items>> dicTrggierEntry_;
  Items processEntry_, processAttrEntry_, processPerEntry_;  // at work: functions, attributes, every so many seconds
  Items entryItemsTTOBBuff_, takenTTOB_;  // of the trial: those at work, and the last that were taken
  SoulcoreEntries soulcoreEntry_;
  SkillLinks skillLinkDic_;
  Map<int32, EntryAdd> skillHurtAdd_;  // by skill hurt
  bool hasSoulcoreHurt_ = false;
};
