// The whole road of a hit, with the rows that the game starts with.
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/ElementResist.h"
#include "data/data_skill_hurt.pb.h"
#include "net/NetDataMgr.h"
#include "tests/StarterContent.h"
#include "tests/battle/Battle.h"

namespace {

constexpr int32 kThornling = 2005;
// Rows of the hurt table, read at level 1 below.
constexpr int32 kHerosBlow = 1, kMonstersBlow = 101;

class StarterHitTest : public StarterContent, protected Fighters {
 protected:
  void SetUp() override {
    StarterContent::SetUp();
    Store()->SetInstEnterId(1011);
    BattleLogicManager::Instance()->InstMonsterLevel = 1;
    BattleSceneManager::Instance()->GoTo(LevelStage::Running);
    for (auto row : DataManager::Instance()->_roleResourceDatas()) row->clear_action_xml();  // of the models' bones
  }
};

// Returns the unit's own layer for writing, so a case can change one attribute of one fighter.
Proto::Com::RoleAttrLayer& Layer(UnitBaseInfo& of) { return *of.RoleNetInfo().mutable_base_layer(); }

// The hero has an attack of 300 and a defence of 100, the monster 100 and 50, both are of level 1: defence absorbs
// 100 / 320 of what the monster does, and 50 / 270 of what the hero does. Parts are rounded up.
TEST_F(StarterHitTest, HeroAndMonsterHitEachOther) {
  // Each case runs twice, once in each direction. Its function changes the fighters or the row
  // just before the blow.
  const struct {
    const char* what;
    void (*with)(UnitBaseInfo& attacker, UnitBaseInfo& defender, Data::SkillHurt& row);
    // Hero on monster: 300 * 220 / 270 = 244.4, so 245. Monster on hero: 100 * 220 / 320 = 68.75,
    // so 69. A critical hit makes that half as much again, 367.5 and 103.5, and a quarter resisted
    // leaves 183.75 and 51.75, so 184 and 52.
    float onMonster, onHero;  // before the spread
    // Taken off after the spread, so a shield of 50 absorbs exactly 50 whatever the spread gives.
    int32 shield = 0;
    float load = 0;
    bool isLethal = false;
  } cases[] = {
      {"plain", [](auto&, auto&, auto&) {}, 245, 69},
      {"twice as hard", [](auto&, auto&, auto& row) { row.set_skill_ratio(200); }, 489, 138},
      {"critical", [](auto& attacker, auto&, auto&) { Layer(attacker).set_crit(1000); }, 367.5f, 103.5f},
      {"fire, of which a quarter is resisted",
       [](auto&, auto& defender, auto& row) {
         Layer(defender).set_fire_reduction(250);
         row.set_skill_ratio_type(static_cast<int32>(HurtType::FIRE_TYPE));
         row.set_element_resist_record(40);
       },
       184, 52, 0, 40},
      {"blocked",
       [](auto&, auto& defender, auto&) {
         defender.IsBlocking = true;
         defender.blockType = UnitBlockType::BlockAll;
       },
       0, 0},
      {"fire on a shield against it",
       [](auto&, auto& defender, auto& row) {
         defender.SetShieldCountAndValue(50, ELEMENT_RESIST_TYPE::FIRE);
         row.set_skill_ratio_type(static_cast<int32>(HurtType::FIRE_TYPE));
       },
       245, 69, 50},
      {"lethal", [](auto&, auto& defender, auto&) { defender.SetHp(30); }, 245, 69, 0, 0, true},
  };

  for (auto& c : cases) {
    for (const bool onHero : {false, true}) {
      SCOPED_TRACE(std::string(c.what) + (onHero ? ", on the hero" : ", on the monster"));
      // Both fighters are new in each round, so that wounds, shields and blocks of one case do not
      // reach the next.
      auto hero = MakeHero();
      hero->roleInfo->ResetNetRoleData(true);
      auto monster = MakeMonster(kThornling);
      // The cast gives both branches one type; the reference then binds to the fighter itself.
      EntityBase& attacker = onHero ? static_cast<EntityBase&>(*monster) : *hero;
      EntityBase& defender = onHero ? static_cast<EntityBase&>(*hero) : *monster;
      UnitBaseInfo& unit = *defender.GetUnitInfo();
      // A copy, since the case may change the row and the table is shared by all rounds.
      Data::SkillHurt row = *DataManager::Instance()->GetSkillHurt(onHero ? kMonstersBlow : kHerosBlow, 1);
      c.with(*attacker.GetUnitInfo(), unit, row);

      const int32 before = unit.Hp();
      const int32 damage = Spread(onHero ? c.onHero : c.onMonster) - c.shield;
      // Seeded right before the blow, so that each round draws the same random numbers.
      Random::Seed(1);
      defender.BeHitted(&attacker, &row, Vector3::zero, false, 0, false);
      EXPECT_EQ(unit.realHurt, damage);
      EXPECT_EQ(unit.IsDie, c.isLethal);
      // In the lethal case 30 health meet a blow of about 245: realHurt is still the full damage,
      // and health may fall below zero, so both sides are cut at 0.
      EXPECT_EQ(std::max(unit.Hp(), 0), std::max(before - damage, 0));
      EXPECT_EQ(unit.erEntity()->FireResist()->CurER(), c.load);
    }
  }
}

}  // namespace
