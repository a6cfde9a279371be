#pragma once
#include <tuple>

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

// The affixes and buffs of a unit at work.
class EntryControl {
 public:
  Map<int32, Shared<BuffItem>> BuffDic;  // by buff id

  // ---- What they add up to
  int32 ExchangeHurt = 0;  // per mille of each damage that becomes ExchangeType
  HurtType ExchangeType{};
  Map<Shared<EntryItem>, ExFixDamage> ExFixDamageList;
  int32 CheckExDamage(Handle<UnitBaseInfo> target) { NOT_BUILT; }  // per mille
  float GetHurtPercentAdd(int32 skillHurtId) { NOT_BUILT; }
  int32 GetHurtFixAdd(int32 skillHurtId) { NOT_BUILT; }
  bool GetAbnormalImmune(HurtType element) { NOT_BUILT; }
  std::tuple<int32, int32, int32, int32> GetERAdd() { NOT_BUILT; }     // ice, fire, poison, electric
  std::tuple<float, float, float, float> GetPerERAdd() { NOT_BUILT; }  // the same

  // ---- What sets them off
  void OnHitSomeone(Handle<EntityBase> target, int32 skillHurtId) { NOT_BUILT; }
  void OnHurtEnd() { NOT_BUILT; }
  void OnBreakSkill() { NOT_BUILT; }
  void OnTriggerCrit(Handle<EntityBase> target, const TotalHurt& damage) { NOT_BUILT; }
  void OnEnityBeDamage(Handle<EntityBase> attacker, const TotalHurt& damage) { NOT_BUILT; }
  void OnEnityDie() { NOT_BUILT; }
};
