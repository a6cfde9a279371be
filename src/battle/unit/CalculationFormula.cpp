/*
 * Turns the figures of attacker and defender into damage. The main rule splits a hit into parts,
 * lowers each by the defences against its kind, gathers them by kind, and only then multiplies the
 * total by affix, buff, critical and spread factors. Fixed damage takes the same reduction and
 * skips the rest, while SimpleHurt follows a separate formula in percent and yields one number.
 * Parts become whole numbers between steps, so changing the order of the steps changes results.
 */
#include "battle/unit/CalculationFormula.h"

#include <algorithm>
#include <cmath>

#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Random.h"

namespace {

constexpr HurtType kElements[] = {HurtType::ICE_TYPE, HurtType::FIRE_TYPE, HurtType::POISON_TYPE,
                                  HurtType::ELECTRIC_TYPE};

float PerMille(int32 share) { return static_cast<float>(share) / 1000; }
float Percent(int32 share) { return static_cast<float>(share) / 100; }

// The kind is an index and is not checked here; Reduce therefore sends kinds that it does not know
// to the physical entry.
int32 Of(const PerKind& values, HurtType kind) { return values[static_cast<size_t>(kind)]; }
// Relies on the enumeration keeping the four elements next to each other, from ice to electric.
bool IsElement(HurtType kind) { return kind >= HurtType::ICE_TYPE && kind <= HurtType::ELECTRIC_TYPE; }

// The part of damage that defence takes away. It counts for less against attackers of a higher level.
float DefenceShare(int32 defense, int32 attackerLevel) {
  // Defence 400 against level 10 gives 400 / (400 + 200 + 200) = 0.5. The constant 200 keeps the
  // divisor above zero when defence and level are both 0.
  return static_cast<float>(defense) / static_cast<float>(defense + 20 * attackerLevel + 200);
}

int32 ReducePhysical(int32 damage, const HurtAttack& attack, const HurtDefence& defence) {
  // Penetration beyond 1000 counts as 1000; a negative factor would turn defence into extra
  // damage.
  const float open = std::max(1 - PerMille(attack.defencePen), 0.0f);
  // With a share of 0.5 and penetration 500, 0.25 is absorbed and 1000 damage leaves 750. A
  // physical reduction of 500 then halves that to 375.
  const float absorbed = open * (1 + PerMille(defence.defen_add)) * DefenceShare(defence.defense, attack.level);
  const float left = (1 - absorbed) * static_cast<float>(damage);
  return ToInt(std::ceil((1 - PerMille(Of(defence.reduction, HurtType::PHYSICS_TYPE))) * left));
}

int32 ReduceElement(int32 damage, HurtType kind, const HurtAttack& attack, const HurtDefence& defence) {
  // Penetration and defen_add play no part against elements.
  const float left = (1 - DefenceShare(defence.defense, attack.level)) * static_cast<float>(damage);
  return ToInt(std::ceil((1 - PerMille(Of(defence.reduction, kind))) * left));
}

// What is left of one part of the damage, with the attacker's bonus for its kind. True damage passes whole; a kind
// that does not exist counts as physical.
int32 Reduce(int32 damage, HurtType kind, const HurtAttack& attack, const HurtDefence& defence) {
  if (kind == HurtType::REALHURT_TYPE) return damage;
  const bool isElement = IsElement(kind);
  const int32 left = isElement ? ReduceElement(damage, kind, attack, defence) : ReducePhysical(damage, attack, defence);
  const int32 bonus = Of(attack.bonus, isElement ? kind : HurtType::PHYSICS_TYPE);
  // The bonus multiplies what defence has left: 400 left with a bonus of 500 gives 600.
  return ToInt((1 + PerMille(bonus)) * static_cast<float>(left));
}

}  // namespace

HurtResult CalculationFormula::CalculationHurt(const HurtAttack& attack, const HurtDefence& defence) {
  HurtResult result;
  auto add = [&](int32 damage, HurtType kind) {
    result.damage.ValAdd(static_cast<float>(Reduce(damage, kind, attack, defence)), kind);
    // A probe of 100 points tells whether the defender lets next to nothing of this kind through,
    // as with a reduction of 1000. The mark thus depends on the defences and not on the size of
    // this part.
    if (Reduce(100, kind, attack, defence) < 1) result.damage.MarkHurt(kind);
  };

  // Three parts, of each of which some may turn into another kind.
  const int32 skill = ToInt(Percent(attack.skillRadio) * static_cast<float>(attack.baseVal));
  // What changes is later subtracted from its part, so no points are lost: 200 at 250 per mille
  // moves 50 and keeps 150.
  auto changed = [&](int32 part) { return ToInt(PerMille(part * attack.changeHurtRadio)); };
  const int32 changedSkill = changed(skill);
  const int32 changedExtra = changed(attack.extraDamage);
  const int32 changedPercent = changed(attack.extraPercentDamage);
  add(changedSkill + changedExtra + changedPercent, attack.changeType);
  add(skill - changedSkill, attack.hurtType);
  add(attack.extraDamage - changedExtra, attack.extraDamageType);
  add(attack.extraPercentDamage - changedPercent, attack.extraPercentDamageType);
  // Goes in as true damage, past all defences, but is still multiplied with the total below. The
  // floor of 0 keeps a large damageMinus from eating into the other parts.
  result.damage.ValAdd(static_cast<float>(std::max(attack.damageAdd - defence.damageMinus, 0)),
                       HurtType::REALHURT_TYPE);

  // Crit 300 against a resistance of 100 needs a roll below 200.
  result.isCrit = Random::Range(0, 1000) < attack.crit - defence.critResis;
  result.isCritDef = attack.critDamage < defence.critDamageResis;
  // Critical damage 1500 against a resistance of 300 gives 1200, which is 1.2 times; 1200 against
  // 500 stops at 1000, so a critical hit never weakens the damage.
  const int32 critFactor = result.isCrit ? std::max(attack.critDamage - defence.critDamageResis, 1000) : 1000;
  const float spread = attack.bDynamic ? Random::Range(0.95f, 1.05f) : 1;
  // entryAddNum is per mille and buffRadio percent: 100 and 10 each add a tenth, together 1.1 *
  // 1.1 = 1.21.
  result.damage.TotalValMul((1 + PerMille(attack.entryAddNum)) *
                            ((1 + Percent(attack.buffRadio)) * PerMille(critFactor)) * spread);
  return result;
}

TotalHurt CalculationFormula::CalculationFixedHurt(int32 damage, HurtType hurtType, const HurtAttack& attack,
                                                   const HurtDefence& defence) {
  TotalHurt hurt;
  hurt.ValAdd(static_cast<float>(Reduce(damage, hurtType, attack, defence)), hurtType);
  return hurt;
}

float CalculationFormula::CalculationHurt(const SimpleHurt& hurt, bool& isCrit, bool& isCritDef) {
  auto part = [&](HurtType kind) {
    return Percent(Of(hurt.skillRadio, kind)) *
           static_cast<float>(hurtReduceByPercent(Of(hurt.atk, kind), Of(hurt.def, kind)));
  };
  float sum = part(HurtType::PHYSICS_TYPE) + part(HurtType::FIRE_TYPE) + part(HurtType::ICE_TYPE) +
              part(HurtType::POISON_TYPE) + part(HurtType::ELECTRIC_TYPE);
  // The flat amounts share one floor with the physical extra damage: 30 + 20 - 60 counts as 0, and
  // the remainder does not lower the elements, which have their own floors below.
  const int32 flat = Of(hurt.extraDamage, HurtType::PHYSICS_TYPE) + hurt.damageAdd - hurt.damageMinus;
  sum += static_cast<float>(std::max(flat, 0));
  for (HurtType kind : kElements) sum += static_cast<float>(std::max(Of(hurt.extraDamage, kind), 0));

  isCrit = Random::Range(0, 100) < hurt.crit - hurt.critDef;
  isCritDef = hurt.critdamagePercent < hurt.critDefPercent;
  const int32 critFactor = isCrit ? std::max(hurt.critdamagePercent - hurt.critDefPercent, 100) : 100;
  // The extraPercentDamage gains from the buff but not from a critical hit: a sum of 200 at 150
  // percent, 50 extra and a buff of 20 give 1.2 * (300 + 50) = 420.
  const float damage =
      (1 + Percent(hurt.buffRadio)) * (Percent(critFactor) * sum + static_cast<float>(hurt.extraPercentDamage));
  return hurt.bDynamic ? damage * Random::Range(0.95f, 1.05f) : damage;
}

int32 CalculationFormula::hurtReduceByPercent(int32 damage, int32 defence) {
  // Defence 50 gives a weight of 3, so 3/4 is taken away and 100 damage leaves about 25.
  const float weight = 0.06f * static_cast<float>(defence);
  return ToInt((1 - weight / (weight + 1)) * static_cast<float>(damage));
}
int32 CalculationFormula::hurtReduceByPercents(int32 damage, int32 reduction) {
  return ToInt((1 - Percent(reduction)) * static_cast<float>(damage));
}
int32 CalculationFormula::hurtReduceByFixedValue(int32 damage, int32 reduction) {
  return damage < 1 ? 0 : std::max(damage - reduction, 0);
}
int32 CalculationFormula::ChangeRealHurtRes(int32 origin, int32 radio, int32& realHurt) {
  const int32 changed = ToInt(PerMille(origin * radio));
  // Adds to realHurt, so the caller must give it a starting value: 400 at 250 per mille adds 100
  // there and returns 300.
  realHurt += changed;
  return origin - changed;
}

bool CalculationFormula::IsSteelSuccess(const Data::SkillHurt& sh, int32 steel) { return steel >= sh.steel_pass(); }
