#pragma once
#include "Forward.h"
#include "battle/unit/TotalHurt.h"
#include "battle/unit/UnitTypes.h"

// The damage formulas. They know nothing of entities: whole numbers in, damage out. Shares are per mille (1000 is all
// of it) unless a remark says percent.

// What an attacker brings into a hit.
struct HurtAttack {
  int32 baseVal = 0;                           // points
  HurtType hurtType = HurtType::PHYSICS_TYPE;  // of the skill part
  int32 level = 0;
  int32 crit = 0;
  int32 critDamage = 0;  // 1000: no more than without
  PerKind bonus{};
  int32 defencePen = 0;
  int32 skillRadio = 100;  // percent of the base value
  int32 buffRadio = 0;     // percent more
  int32 damageAdd = 0;     // points
  int32 extraDamage = 0;   // points
  HurtType extraDamageType = HurtType::PHYSICS_TYPE;
  int32 extraPercentDamage = 0;  // points, from the defender's maximum HP
  HurtType extraPercentDamageType = HurtType::PHYSICS_TYPE;
  int32 entryAddNum = 0;      // more against this defender
  int32 changeHurtRadio = 0;  // of every part that becomes changeType
  HurtType changeType{};
  bool bDynamic = true;  // spreads by 5 percent up and down
};

// What a defender sets against it.
struct HurtDefence {
  int32 defense = 0;    // points
  int32 defen_add = 0;  // more defence against physical damage
  PerKind reduction{};
  int32 critResis = 0;
  int32 critDamageResis = 0;
  int32 damageMinus = 0;  // points
};

struct HurtResult {
  TotalHurt damage;
  bool isCrit = false;
  bool isCritDef = false;  // critical damage below the defender's resistance to it
};

// An older rule, in percent throughout: for the weapons of ships and for the numbers that skill screens promise.
struct SimpleHurt {
  PerKind atk{}, def{};                  // points
  PerKind skillRadio{};                  // of the attack of that kind
  PerKind extraDamage{};                 // points
  int32 damageAdd = 0, damageMinus = 0;  // points
  int32 crit = 0, critDef = 0;
  int32 critdamagePercent = 0, critDefPercent = 0;  // a critical hit does no less than another
  int32 buffRadio = 0;                              // more
  int32 extraPercentDamage = 0;                     // points
  bool bDynamic = false;
};

namespace CalculationFormula {

inline float critConstValue = 5000;  // a global value

HurtResult CalculationHurt(const HurtAttack& attack, const HurtDefence& defence);
// Damage of an affix: no critical hits, no spread.
TotalHurt CalculationFixedHurt(int32 damage, HurtType hurtType, const HurtAttack& attack, const HurtDefence& defence);

float CalculationHurt(const SimpleHurt& hurt, bool& isCrit, bool& isCritDef);

// Parts of damage that a defender takes away.
int32 hurtReduceByPercent(int32 damage, int32 defence);  // the more defence, the less each point of it
int32 hurtReduceByPercents(int32 damage, int32 reduction);
int32 hurtReduceByFixedValue(int32 damage, int32 reduction);
int32 ChangeRealHurtRes(int32 origin, int32 radio, int32& realHurt);  // per mille of it become true damage

bool IsSteelSuccess(const Data::SkillHurt& sh, int32 steel);  // the hit does not stagger

}  // namespace CalculationFormula
