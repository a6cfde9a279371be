/*
 * Gathers what the formulas need to know of a hit, and applies to a finished TotalHurt what comes
 * after them. AttackOf and DefenceOf each fill a plain record from a unit and, for the attack, the
 * hit's row; AddAffixDamage takes both records again for the extra hits of affixes.
 * WeakenByEmission and CapDamage then only scale. LoadElement and AddHitBuffs work on the defender
 * beside the damage.
 */
#include "battle/unit/HitDamage.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/FightRules.h"
#include "battle/skill/ElementResist.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_role.pb.h"
#include "core/common/Draws.h"
#include "data/data_skill_hurt.pb.h"

// In PvP only the server settles life and element gauges; outside PvP every game does so for
// itself.
bool IsLifeTakenHere() { return !AppGlobal::isInPvp || AppGlobal::isServer(); }

static bool IsBossOfDuel(const UnitBaseInfo& unit) {
  auto monster = dynamic_cast<const UnitMonsterInfo*>(&unit);
  return monster && GameAppStateManager::IsIn(GameAppState::BattlePVP) && monster->IsBoss() &&
         !monster->monster()->isRoleMonster;
}
// A boss in a PvP battle is a friend to nobody but itself, even when the camps are equal. Bosses
// marked isRoleMonster go by camp like other units.
bool AreFriends(const UnitBaseInfo& one, const UnitBaseInfo& other) {
  return one.Kyv2NewCamp == other.Kyv2NewCamp && (&one == &other || !(IsBossOfDuel(one) || IsBossOfDuel(other)));
}

bool IsFighter(const UnitBaseInfo& unit) {
  return unit.unitType == UnitType::Monster || unit.unitType == UnitType::Player;
}

// The order must be that of ReductionsOf, so that a bonus meets the reduction of the same kind.
// The first slot stays 0: its kind is neither raised nor reduced.
PerKind BonusesOf(const UnitBaseInfo& unit) {
  return {0, unit.PhyBonus(), unit.IceBonus(), unit.FireBonus(), unit.PoisonPonus(), unit.ElectricBonus()};
}

PerKind ReductionsOf(const UnitBaseInfo& unit) {
  return {0,
          unit.PhyReduction(),
          unit.IceReduction(),
          unit.FireReduction(),
          unit.PoisonReduction(),
          unit.ElectricReduction()};
}

// A ratio type of 1 means whatever element the attacker's weapon has; other numbers are taken as
// the HurtType itself.
HurtType HurtTypeOf(const Data::SkillHurt& sh, UnitBaseInfo& attacker) {
  return sh.skill_ratio_type() == 1 ? attacker.WeaponElement() : static_cast<HurtType>(sh.skill_ratio_type());
}

HurtAttack AttackOf(UnitBaseInfo& attacker, UnitBaseInfo& defender, const Data::SkillHurt& sh) {
  HurtAttack attack;
  attack.hurtType = HurtTypeOf(sh, attacker);
  attack.level = attacker.Level();
  attack.skillRadio = sh.skill_ratio();
  // Two sources add up here: what the attacker's buffs give it, and what the defender's buffs
  // grant to its enemies.
  attack.buffRadio = attacker.BuffRadio + defender.EnermyBuffRadio;
  attack.extraDamage = sh.extra_damage();
  attack.extraDamageType = static_cast<HurtType>(sh.extra_damage_type());
  // Percent of the defender's full life, not of what is left: 25 against a maximum of 800 gives
  // 200 points.
  attack.extraPercentDamage =
      ToInt(static_cast<float>(sh.extra_pecent_damage()) / 100 * static_cast<float>(defender.HpMax()));
  attack.extraPercentDamageType = static_cast<HurtType>(sh.extra_pecent_damage_type());
  // Other units leave the remaining fields at their defaults, and their attributes and affixes
  // aren't asked for.
  if (!IsFighter(attacker)) return attack;

  attack.baseVal = ToInt(attacker.GetAttr(sh.hurt_base(), true));
  attack.bonus = BonusesOf(attacker);
  attack.defencePen = attacker.DefencePen();
  attack.crit = attacker.CritProbability();
  attack.critDamage = attacker.CritDamage();
  attack.damageAdd = attacker.DamageAdd();
  auto affixes = attacker.EntryControl();
  attack.entryAddNum = affixes->CheckExDamage(&defender);
  attack.changeHurtRadio = affixes->ExchangeHurt;
  attack.changeType = affixes->ExchangeType;
  return attack;
}

HurtDefence DefenceOf(UnitBaseInfo& defender) {
  HurtDefence defence;
  defence.defense = defender.Defense();
  defence.defen_add = defender.Defen_add();
  defence.reduction = ReductionsOf(defender);
  defence.critResis = defender.CritResis();
  defence.critDamageResis = defender.CritDamageResis();
  defence.damageMinus = defender.DamageMinus();
  return defence;
}

// The order decides the result: fixed extras go in first, the percentage then raises them along
// with the rest, and the flat part comes last, unscaled. If extras bring 100 up to 120, a share of
// 0.5 makes 180, and a flat 10 makes 190.
void AddAffixDamage(TotalHurt& damage, UnitBaseInfo& attacker, const HurtAttack& attack, const HurtDefence& defence,
                    int32 hurtId) {
  auto affixes = attacker.EntryControl();
  for (auto& [entry, extra] : affixes->ExFixDamageList) {
    // Each affix rolls for itself, so one hit may get several of these extras or none.
    if (!entry->IsEnable || !CommonUtil::IsRadomTrue(extra.Probability)) continue;
    int32 points = ToInt(extra.HurtRatio * attacker.GetAttr(extra.ValueSource, true));
    damage += CalculationFormula::CalculationFixedHurt(points, extra.HurtType, attack, defence);
  }
  damage.TotalValMul(1 + affixes->GetHurtPercentAdd(hurtId));
  damage.ValAdd(static_cast<float>(affixes->GetHurtFixAdd(hurtId)), attack.hurtType);
}

// 30 leaves 0.7 of the damage and 100 leaves none. Negative numbers raise it, at -5000 to 51
// times. The upper bound keeps damage from turning negative.
void WeakenByEmission(TotalHurt& damage, int32 percent) {
  damage.TotalValMul(1 - static_cast<float>(std::clamp(percent, -5000, 100)) / 100);
}

// All kinds shrink by the same factor, so their proportions stay: with a total of 400 and a limit
// of 100 each keeps a quarter. The total is above the limit, hence above 0, when it divides.
void CapDamage(TotalHurt& damage, int32 most) {
  int32 total = damage.TotalVal();
  if (most >= 1 && total > most) damage.TotalValMul(static_cast<float>(most) / static_cast<float>(total));
}

bool LoadElement(UnitBaseInfo& defender, UnitBaseInfo& attacker, const Data::SkillHurt& sh, bool withAffixes) {
  const HurtType kind = HurtTypeOf(sh, attacker);
  if (!IsLifeTakenHere()) return false;  // the host tells
  if (sh.element_resist_record() == 0 || defender.EntryControl()->GetAbnormalImmune(kind)) return false;

  auto gauges = defender.erEntity();
  const auto& own = attacker.RoleNetInfo().base_layer();
  gauges->SetElement_value(own.burn_abnormal(), own.poison_abnormal(), own.electrified_abnormal(),
                           own.frost_abnormal());
  // The attacker's abnormal values are set on the gauges by now, even for a hit that fills none of
  // them. Kinds before ICE_TYPE count as taken but record nothing.
  if (kind < HurtType::REALHURT_TYPE || kind > HurtType::ELECTRIC_TYPE) return false;
  if (kind < HurtType::ICE_TYPE) return true;

  // Counts from 0 at ice, to index the affix lists; the gauges' own type is one higher.
  const auto element = static_cast<size_t>(kind) - static_cast<size_t>(HurtType::ICE_TYPE);
  int32 points = 0;
  float share = 0;
  if (withAffixes) {
    points = attacker.EntryControl()->GetERAdd()[element];
    share = attacker.EntryControl()->GetPerERAdd()[element];
  }
  // The share raises only the row's number, and the points come on top: 50 with a share of 0.5 and
  // 10 points records 85.
  gauges->ERRecord(static_cast<ELEMENT_RESIST_TYPE>(element + 1),
                   ToInt((1 + share) * static_cast<float>(sh.element_resist_record())) + points);
  return true;
}

void AddHitBuffs(UnitBaseInfo& defender, UnitBaseInfo& attacker, const Data::SkillHurt& sh) {
  if (sh.buff_add().empty()) return;
  // Read once before the loop, so that a buff added here doesn't change what the next one of the
  // same hit is given.
  const PerKind bonuses = BonusesOf(attacker), reductions = ReductionsOf(defender);
  for (auto& buff : Split(sh.buff_add(), '|')) defender.ParseBuffString(buff, bonuses, reductions);
}
