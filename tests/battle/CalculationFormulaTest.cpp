/*
 * Feeds attack and defence figures into the damage formula and compares the result by damage type.
 * The table test covers the current rule: every row goes through Attack(), which fixes the base
 * value and level, so a row states only what differs from a plain physical hit. Two further tests
 * cover the mark left by a hit that is wholly resisted and the random spread. The last one covers
 * the older rule, which works on SimpleHurt, returns a single number and reports the critical
 * flags through references.
 */
#include "battle/unit/CalculationFormula.h"

#include <gtest/gtest.h>

#include "engine/scene/Random.h"

namespace {

constexpr auto True = HurtType::REALHURT_TYPE, Phy = HurtType::PHYSICS_TYPE, Ice = HurtType::ICE_TYPE,
               Fire = HurtType::FIRE_TYPE;

// 1000 points of attack at level 10. Against 400 points of defence a half gets through: 400 / (400 + 200 + 200).
HurtAttack Attack(HurtAttack attack = {}) {
  attack.baseVal = 1000;
  attack.level = 10;
  // Switches off the random spread; with it on, the exact comparisons in the table would fail from
  // run to run.
  attack.bDynamic = false;
  return attack;
}

struct Case {
  const char* what;
  HurtAttack attack;
  HurtDefence defence;
  int32 trueVal, phy, ice, fire;
};

TEST(CalculationFormula, HurtOfOneHit) {
  // Bonus, reduction, penetration and critical figures count in thousandths, skillRadio and
  // buffRadio in hundredths. The arrays are indexed by damage type: slot 1 physical, 2 ice, 3
  // fire. For example, the fire row ignores the 900s in slot 1 and gives 1000 * 0.5 * 1.2 = 600.
  // Critical rows leave a chance of exactly 1000 or 0 after resistance, as in 1200 - 200, so no
  // seed is needed. Converted damage meets the reduction of its new type: 250 turned to ice is
  // halved to 125.
  const Case cases[] = {
      {"as it is", {}, {}, 0, 1000, 0, 0},
      {"half a skill", {.skillRadio = 50}, {}, 0, 500, 0, 0},
      {"defence", {}, {.defense = 400}, 0, 500, 0, 0},
      {"no defence left", {.defencePen = 1200}, {.defense = 400}, 0, 1000, 0, 0},
      {"penetration helps no element", {.hurtType = Ice, .defencePen = 1200}, {.defense = 400}, 0, 0, 500, 0},
      {"more defence", {}, {.defense = 400, .defen_add = 200}, 0, 400, 0, 0},
      {"reduction, rounded up", {}, {.reduction = {0, 333}}, 0, 667, 0, 0},
      {"bonus after reduction, cut off", {.bonus = {0, 501}}, {.reduction = {0, 333}}, 0, 1001, 0, 0},
      {"fire", {.hurtType = Fire, .bonus = {0, 900, 0, 200}}, {.reduction = {0, 900, 0, 500}}, 0, 0, 0, 600},
      {"true damage knows no defence", {.hurtType = True}, {.defense = 400, .reduction = {0, 500}}, 1000, 0, 0, 0},
      {"three parts",
       {.extraDamage = 30, .extraDamageType = Ice, .extraPercentDamage = 200, .extraPercentDamageType = Fire},
       {},
       0,
       1000,
       30,
       200},
      {"a quarter turns to ice",
       {.changeHurtRadio = 250, .changeType = Ice},
       {.reduction = {0, 0, 500}},
       0,
       750,
       125,
       0},
      {"added damage grows with the rest", {.buffRadio = 50, .damageAdd = 30}, {.damageMinus = 10}, 30, 1500, 0, 0},
      {"never less than nothing", {.damageAdd = 10}, {.damageMinus = 30}, 0, 1000, 0, 0},
      {"critical", {.crit = 1200, .critDamage = 1800}, {.critResis = 200, .critDamageResis = 300}, 0, 1500, 0, 0},
      {"a critical hit is no weaker", {.crit = 1000, .critDamage = 1100}, {.critDamageResis = 900}, 0, 1000, 0, 0},
      {"resists every critical hit", {.crit = 500, .critDamage = 3000}, {.critResis = 500}, 0, 1000, 0, 0},
      {"affixes against this one", {.entryAddNum = 100}, {}, 0, 1100, 0, 0},
  };
  for (auto& [what, attack, defence, trueVal, phy, ice, fire] : cases) {
    const TotalHurt hurt = CalculationFormula::CalculationHurt(Attack(attack), defence).damage;
    EXPECT_EQ(hurt.GetValByType(True), trueVal) << what;
    EXPECT_EQ(hurt.GetValByType(Phy), phy) << what;
    EXPECT_EQ(hurt.GetValByType(Ice), ice) << what;
    EXPECT_EQ(hurt.GetValByType(Fire), fire) << what;
    // The sum would also show a part booked under a type that the four checks above don't ask for.
    EXPECT_EQ(hurt.TotalVal(), trueVal + phy + ice + fire) << what;
  }
}

// With the whole 1000 thousandths taken off, the ice value is 0, yet its type must stay marked as
// struck, so a resisted hit can be told from no hit.
TEST(CalculationFormula, MarksWhatTheDefenderIsImmuneTo) {
  auto hurt = CalculationFormula::CalculationHurt(Attack({.hurtType = Ice}), {.reduction = {0, 0, 1000}}).damage;
  EXPECT_TRUE(hurt.CheckHurt(Ice));
  EXPECT_FALSE(hurt.CheckHurt(Phy));
  EXPECT_EQ(hurt.TotalVal(), 0);
}

TEST(CalculationFormula, SpreadsBy5Percent) {
  // A fixed seed makes the 500 draws repeatable. They are enough for the extremes to come within 2
  // of both ends of 950 to 1050.
  Random::Seed(1);
  HurtAttack attack = Attack();
  attack.bDynamic = true;
  float low = 2000, high = 0;
  for (int i = 0; i < 500; i++) {
    const float damage = CalculationFormula::CalculationHurt(attack, {}).damage.Val(Phy);
    low = std::min(low, damage);
    high = std::max(high, damage);
  }
  EXPECT_NEAR(low, 950, 2);
  EXPECT_NEAR(high, 1050, 2);
}

TEST(CalculationFormula, TheOlderRule) {
  SimpleHurt hurt{.atk = {0, 100, 0, 50}, .skillRadio = {0, 150, 0, 200}, .extraDamage = {0, 5, -7, 3}};
  // Both flags start as true to prove that the call overwrites them. In the sum below, the -7
  // counts as nothing instead of lowering the damage.
  bool isCrit = true, isCritDef = true;
  EXPECT_EQ(CalculationFormula::CalculationHurt(hurt, isCrit, isCritDef), 150 + 100 + 5 + 3);
  EXPECT_FALSE(isCrit || isCritDef);

  // 50 of defence take three quarters; the part from the maximum HP does not grow with the critical hit.
  hurt = {.atk = {0, 100},
          .def = {0, 50},
          .skillRadio = {0, 100},
          .crit = 100,
          .critdamagePercent = 200,
          .buffRadio = 10,
          .extraPercentDamage = 50};
  // The 25 that get through are doubled to 50, the extra 50 is added, and buffRadio raises both by
  // a tenth to 110. Here a crit of 100 is already certain.
  EXPECT_FLOAT_EQ(CalculationFormula::CalculationHurt(hurt, isCrit, isCritDef), 1.1f * (2 * 25 + 50));
  EXPECT_TRUE(isCrit);
}

}  // namespace
