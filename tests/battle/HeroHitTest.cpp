/*
 * Lets a monster strike a hero and checks lost health, toughness, motion and events. Fight builds
 * a fresh pair with a plain hit of 400; a test changes one property of a side or of the skill's
 * row and calls Hit, which goes through the hero's BeHitted. The level has to be running for hits
 * to count, and the fixture sees to that. Expected damage is written before the random spread and
 * passed through Spread, except where a limit or a shield fixes the number.
 */
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "cs/cs_equip.pb.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Random.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// A monster that keeps the events it is sent.
class Attacker : public EntityMonsterNormal {
 public:
  std::vector<StateEventType> events;
  // The base class is not called, so an event is recorded and has no further effect on the
  // monster.
  void SendEvent(StateEventType event, const Args&) override { events.push_back(event); }
};

// A hero with 1000 points of health, and a monster of level 10 with an attack of 400.
struct Fight {
  // Members are initialized in this order: unit refers into hero and foe into monster, so neither
  // reference may move above its owner.
  std::unique_ptr<EntityPlayerMain> hero;
  UnitRoleInfo& unit;
  Attacker monster;
  UnitMonsterInfo& foe = *monster.monsterInfo;
  Data::SkillHurt row;

  // unit has to be bound through the member hero, as made is empty after the move.
  explicit Fight(std::unique_ptr<EntityPlayerMain> made) : hero(std::move(made)), unit(*hero->roleInfo) {
    // The two need different camps, since a hit from the hero's own camp normally takes nothing.
    unit.Kyv2NewCamp = Data::Camp::CampFRIENDLY;
    monster.m_EntityGo = SceneObject::Create("monster");
    foe.owner = &monster;
    foe.unitType = UnitType::Monster;
    foe.Kyv2NewCamp = Data::Camp::CampENERMY;
    foe.SetLevel(10);
    Layer(foe).set_attack(400);
    row.set_hurt_base(Proto::CS::EWT_Damage);
    // A percentage of the attack: 100 makes the plain hit 400, and 300 would make it 1200.
    row.set_skill_ratio(100);
    row.set_skill_ratio_type(1);
    row.set_toughness_cutdown(10);
  }

  static Proto::Com::RoleAttrLayer& Layer(UnitBaseInfo& of) { return *of.RoleNetInfo().mutable_base_layer(); }

  // What the hit takes.
  int32 Hit(int32 reduceByEmission = 0) {
    const int32 before = unit.Hp();
    // Seeded before every hit, so that equal hits take equal damage and the spread can be
    // foretold.
    Random::Seed(1);
    hero->BeHitted(&monster, &row, Vector3::zero, false, reduceByEmission, false);
    return before - unit.Hp();
  }
};

class HeroHitTest : public BattleTest {
 protected:
  HeroHitTest() {
    // Damage and injury stand at 100 percent, so the rating leaves the numbers of the tests
    // unchanged.
    Put<Data::BattleRating>("battle_rating", {"rating_max: 100 damage_ratio: 100 injured_ratio: 100"});
    BattleSceneManager::Instance()->GoTo(LevelStage::Running);
  }
};

TEST_F(HeroHitTest, DamageByHand) {
  const struct {
    const char* what;
    // A plain function pointer, so the lambdas can't capture anything and work on the fight they
    // are given.
    void (*with)(Fight&);
    float damage;  // before the spread
  } cases[] = {
      {"plain", [](Fight& f) {}, 400},
      {"400 points of defence absorb a half", [](Fight& f) { f.Layer(f.unit).set_defense(400); }, 200},
      {"fire, of which a quarter is resisted",
       [](Fight& f) {
         f.row.set_skill_ratio_type(static_cast<int32>(HurtType::FIRE_TYPE));
         // Counted in thousandths: 250 resists a quarter, 400 * 0.75 = 300. Chance and size of a
         // critical hit below use the same scale, 1500 being one and a half times the damage.
         f.Layer(f.unit).set_fire_reduction(250);
       },
       300},
      {"critical",
       [](Fight& f) {
         f.Layer(f.foe).set_crit(1000);
         f.Layer(f.foe).set_crit_damage(1500);
       },
       600},
      {"affixes: a quarter more, a half less",
       [](Fight& f) {
         // Bonus and reduction are summed before they are applied: 400 * (1 + 0.25 - 0.5) = 300.
         // One after the other they would give 250.
         f.foe.EntryControl()->FinalHurtBonus = {0, 0.25f};
         f.unit.EntryControl()->FinalHurtReduction = {0, 0.5f};
       },
       300},
      {"a tenth of the hero's maximum on top",
       [](Fight& f) {
         // Taken from the hero's maximum of 1000 and not from the attack, so 100 join the 400.
         f.row.set_extra_pecent_damage(10);
         f.row.set_extra_pecent_damage_type(static_cast<int32>(HurtType::PHYSICS_TYPE));
       },
       500},
      {"from the opponent of a duel",
       [](Fight& f) {
         f.monster.monsterCreateType = MonsterCreateType::PVPMonster;
         // This is the percentage that gets through, not the part taken off: 25 leaves 100 of 400.
         f.unit.PvpReduction = 25;
       },
       100},
      {"an invader as strong as the hero, at full health", [](Fight& f) { f.monster.isFixedAI = true; }, 280},
      {"harmless", [](Fight& f) { f.foe.isHarmLessHit = true; }, 0},
      {"much reduction heals nobody",
       [](Fight& f) {
         f.unit.EntryControl()->FinalHurtReduction = {5000, 0};
       },
       0},
      {"invincible", [](Fight& f) { f.unit.IsInvincible = true; }, 0},
      {"invincible, but to be hit in this action", [](Fight& f) { f.unit.IsInvincible = f.unit.CanHitReturn = true; },
       400},
      {"from a friend", [](Fight& f) { f.foe.Kyv2NewCamp = f.unit.Kyv2NewCamp; }, 0},
      {"outside of levels", [](Fight& f) { BattleSceneManager::Instance()->GoTo(LevelStage::Ending); }, 0},
  };
  for (auto& [what, with, damage] : cases) {
    SCOPED_TRACE(what);
    // The last case ends the level, so the stage is set anew for each one.
    BattleSceneManager::Instance()->GoTo(LevelStage::Running);
    Fight fight(MakeHero());
    with(fight);
    EXPECT_EQ(fight.Hit(), Spread(damage));
    EXPECT_EQ(fight.unit.TotalBeHurt, Spread(damage));
    EXPECT_FALSE(fight.unit.IsDie);
  }
}

TEST_F(HeroHitTest, EmissionsFriendsLimitsAndShieldsWeakenIt) {
  Fight fight(MakeHero());
  // The reduction is a percentage: 100 leaves nothing, 50 leaves half.
  EXPECT_EQ(fight.Hit(100), 0);
  EXPECT_EQ(fight.Hit(50), Spread(200));
  // Caps a hit at 15 percent of the maximum health. The cap comes after the spread, so the result
  // is exactly 150.
  fight.unit.MaxHurtReduce = 15;
  EXPECT_EQ(fight.Hit(), 150);

  fight.unit.SetShieldCountAndValue(100, ELEMENT_RESIST_TYPE::FIRE);
  EXPECT_EQ(fight.Hit(), 0);  // of another element: nothing gets through
  fight.row.set_skill_ratio_type(static_cast<int32>(HurtType::FIRE_TYPE));
  // The earlier hit used up none of the shield, so its 100 points still stand against the capped
  // 150.
  EXPECT_EQ(fight.Hit(), 50);

  fight.row.set_anger_add(6);
  fight.hero->Hitted(&fight.monster, &fight.row);
  // In the hero's own camp a blow adds no anger, so the 6 from the first one stay.
  fight.foe.Kyv2NewCamp = fight.unit.Kyv2NewCamp;
  fight.hero->Hitted(&fight.monster, &fight.row);
  EXPECT_EQ(fight.unit.FemaleAnger(), 6) << "blows pass through friends";
  fight.row.set_teammate_damage(true);
  // With teammate damage allowed, a friend's hit takes a single point instead of the full amount.
  EXPECT_EQ(fight.Hit(), 1);
}

TEST_F(HeroHitTest, TheBossOfADuelHurtsBoth) {
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
  // For the guest the boss is in his own camp, which elsewhere means no damage. In a duel it has
  // to hurt him as much as the host.
  for (auto camp : {Data::CampFRIENDLY, Data::CampENERMY}) {  // the host, his guest
    Fight fight(MakeHero());
    fight.foe.monsterProperty = data->GetMonsterProperty(kBoss);
    fight.unit.Kyv2NewCamp = camp;
    EXPECT_EQ(fight.Hit(), Spread(400)) << camp;
  }
}

TEST_F(HeroHitTest, ABlockedHitCostsToughnessOnly) {
  Fight fight(MakeHero());
  EXPECT_EQ(fight.Hit(), Spread(400));
  // A single point of endurance is enough to hold a block.
  fight.unit.EnduranceLogic()->SetCurEndurance(1);
  fight.unit.IsBlocking = true;
  fight.unit.blockType = UnitBlockType::BlockSkill;
  // Drops what the first hit sent, so the list below holds the block's event alone.
  fight.monster.events.clear();
  const float toughness = fight.unit.ToughLogic()->Toughness();
  EXPECT_EQ(fight.Hit(), 0);
  EXPECT_EQ(fight.unit.realHurt, 0);  // not the last hit's
  EXPECT_EQ(fight.monster.events, std::vector{StateEventType::FSM_EVENT_BEBLOCK_ATTACK});
  EXPECT_EQ(fight.hero->CurrentMotionState, MotionState::Block);
  EXPECT_EQ(fight.unit.ToughLogic()->Toughness(), toughness - 10);

  // A breaking hit passes this kind of block.
  fight.foe.BreakLogic()->BInCanBreakStatus = true;
  // Both sides need their window open: the attacker to break, the hero to be broken.
  fight.unit.BreakLogic()->BInCanBeBrokenStatus = true;
  EXPECT_EQ(fight.Hit(), Spread(400));
  EXPECT_EQ(fight.hero->CurrentMotionState, MotionState::BREAKUP);
  EXPECT_TRUE(fight.unit.BreakLogic()->BInBrokenAnimStatus);
  // Leaving the hurt state must also end the broken animation's status, not just the motion.
  fight.hero->ExitHurtStatus(0);
  EXPECT_EQ(fight.hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_FALSE(fight.unit.BreakLogic()->BInBrokenAnimStatus);
}

TEST_F(HeroHitTest, ItReactsWhenItsToughnessGivesWay) {
  Fight fight(MakeHero());
  fight.row.set_atk_type(static_cast<int32>(UnitHurtType::CommonBack));
  // One percent of the attack, so health plays no part and toughness, 10 a hit, decides. The hero
  // is still idle before the fourth hit and reacts to that one.
  fight.row.set_skill_ratio(1);
  for (int32 hit = 1; hit <= 4; hit++) {
    EXPECT_EQ(fight.hero->CurrentMotionState, MotionState::IDLE) << hit;
    fight.monster.m_EntityGo->SetForward(Vector3::right);
    fight.Hit();
  }
  EXPECT_EQ(fight.hero->CurrentMotionState, MotionState::HIT);
  // The attacker looks to the right and the hero must look the opposite way, so the two directions
  // add up to nearly nothing.
  EXPECT_LT((fight.hero->GetForward() + Vector3::right).Length(), 0.001f);  // faces the attacker
}

TEST_F(HeroHitTest, DiesOnce) {
  Fight fight(MakeHero());
  fight.row.set_skill_ratio(300);
  // Health isn't cut off at zero: the full 1200 are taken from 1000. Later hits and burning then
  // add nothing, neither to the loss nor to the total.
  EXPECT_EQ(fight.Hit(), Spread(1200));
  EXPECT_TRUE(fight.unit.IsDie);
  EXPECT_EQ(fight.hero->CurrentMotionState, MotionState::DEAD);
  EXPECT_EQ(fight.Hit(), 0);
  fight.hero->ProcessNormalHurt(&fight.row, &fight.monster, 0);  // it lies in a burning place
  EXPECT_EQ(fight.unit.TotalBeHurt, Spread(1200));
}

TEST_F(HeroHitTest, AnAffixKillsAtOnce) {
  Fight fight(MakeHero());
  // An ordinary hit first, so that realHurt has a value which the killing hit must reset.
  fight.Hit();
  fight.foe.EntryControl()->KillTarget = true;
  fight.Hit();
  EXPECT_EQ(fight.hero->CurrentMotionState, MotionState::DEAD);
  EXPECT_EQ(fight.unit.realHurt, 0);  // not the last hit's
}

TEST_F(HeroHitTest, TrapsAndExecutions) {
  Fight fight(MakeHero());
  fight.hero->HurtPercent(0.25f);
  // A share of the maximum without any spread: 1000 - 250.
  EXPECT_EQ(fight.unit.Hp(), 750);
  fight.row.set_extra_damage(50);
  // Takes the row's extra damage of 50 alone; the skill's ratio doesn't count here, and no
  // attacker is needed.
  fight.hero->DirectHurt(&fight.row, true, nullptr, -1);
  EXPECT_EQ(fight.unit.Hp(), 700);
  EXPECT_FALSE(fight.hero->BeKilled(&fight.monster));  // too healthy
  // Exactly what is left, so reaching zero already counts as death.
  fight.hero->HurtDamage(700);
  EXPECT_TRUE(fight.unit.IsDie);
}

}  // namespace
