#pragma once
#include "battle/unit/CalculationFormula.h"

class UnitBaseInfo;

// What a hit's row and both fighters put into the damage formulas, and what affixes make of the result.

bool IsFighter(const UnitBaseInfo& unit);  // a monster or a hero; only these break others, and have a camp in hits
PerKind BonusesOf(const UnitBaseInfo& unit);
PerKind ReductionsOf(const UnitBaseInfo& unit);
HurtType HurtTypeOf(const Data::SkillHurt& sh, UnitBaseInfo& attacker);
// Monsters and heroes only: of anything else an attack has but its level and what the row says.
HurtAttack AttackOf(UnitBaseInfo& attacker, UnitBaseInfo& defender, const Data::SkillHurt& sh);
HurtDefence DefenceOf(UnitBaseInfo& defender);

void AddAffixDamage(TotalHurt& damage, UnitBaseInfo& attacker, const HurtAttack& attack, const HurtDefence& defence,
                    int32 hurtId);
void WeakenByEmission(TotalHurt& damage, int32 percent);  // -5000 to 100
void CapDamage(TotalHurt& damage, int32 most);            // below 1: no limit

// Beside its damage a hit loads the defender with its element, which affixes of the attacker raise. False for a
// defender that doesn't take it.
bool LoadElement(UnitBaseInfo& defender, UnitBaseInfo& attacker, const Data::SkillHurt& sh, bool withAffixes);
void AddHitBuffs(UnitBaseInfo& defender, UnitBaseInfo& attacker, const Data::SkillHurt& sh);
