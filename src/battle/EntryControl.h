#pragma once
#include <array>

#include "data/TableEnums.h"
#include "lang/Lang.h"
#include "net/StoreRecords.h"

class EntityBase;
class TotalHurt;
class UnitBaseInfo;
struct BuffItem;
struct EntryItem;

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

// The affixes and buffs of a unit at work.
class EntryControl {
 public:
  Map<int32, Shared<BuffItem>> BuffDic;  // by buff id

  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  Handle<EntityBase> GetEntity() const { return entity_; }
  void InitEntryControl(const std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                        const Map<int32, Map<int32, std::vector<Shared<EntryItem>>>>& soulcoreEntry,
                        const Map<int32, Map<int32, int32>>& skillLinkDic) {
    NOT_BUILT;
  }
  void RefreshControl() { NOT_BUILT; }       // applies all of them anew
  void EntryUpdate() { NOT_BUILT; }          // every second
  void EntryDurationUpdate() { NOT_BUILT; }  // every tenth of a second

  // ---- What they add up to
  EntryAdd FinalHurtBonus, FinalHurtReduction;
  EntryAdd DeductEnduranceAdd, ReduceEndurance;         // of endurance taken from others, of its own
  EntryAdd GetHpRecAdd, SendHpRecAdd;                   // healing received and given
  Map<Shared<EntryItem>, EntryAdd> DicBeHurtLessMaxHp;  // most that one hit may do: a share of the maximum HP, points
  HurtType WeaponElement = HurtType::PHYSICS_TYPE;
  bool KillTarget = false;  // the next hit kills
  int32 AddComber = 0;      // more hits a combo
  int32 Defen_add = 0;      // per mille
  float Attack_speed = 0;   // a fraction
  int32 ExchangeHurt = 0;   // per mille of each damage that becomes ExchangeType
  HurtType ExchangeType{};
  Map<Shared<EntryItem>, ExFixDamage> ExFixDamageList;
  Map<int32, SkillHurtUp> skillHurtUp;  // by skill hurt
  EntryAdd OneSkillCdLess;              // off the cool-down of every skill
  float GetSkillCdMin(int32 link) { NOT_BUILT; }
  int32 CheckExDamage(Handle<UnitBaseInfo> target) { NOT_BUILT; }  // per mille
  float GetHurtPercentAdd(int32 skillHurtId) { NOT_BUILT; }
  int32 GetHurtFixAdd(int32 skillHurtId) { NOT_BUILT; }
  std::array<int32, 6> abnormalImmunity{};  // by element: how many affixes keep its abnormal state away
  bool GetAbnormalImmune(HurtType element) const {
    return element >= HurtType::ICE_TYPE && element <= HurtType::ELECTRIC_TYPE &&
           abnormalImmunity[static_cast<size_t>(element)] > 0;
  }
  std::array<int32, 4> GetERAdd() { NOT_BUILT; }     // ice, fire, poison, electric
  std::array<float, 4> GetPerERAdd() { NOT_BUILT; }  // the same

  // ---- What sets them off
  void OnHitSomeone(Handle<EntityBase> target, int32 skillHurtId) { NOT_BUILT; }
  void OnHurtEnd() { NOT_BUILT; }
  void OnBreakSkill() { NOT_BUILT; }
  void OnTriggerCrit(Handle<EntityBase> target, const TotalHurt& damage) { NOT_BUILT; }
  void OnEnityBeDamage(Handle<EntityBase> attacker, const TotalHurt& damage) { NOT_BUILT; }
  void OnEnityDie() { NOT_BUILT; }

 private:
  Handle<EntityBase> entity_;
};
