/*
 * Lets a hero strike a monster and compares health, events and bookkeeping with figures worked out
 * by hand. Fight couples the two with a row of the skill table, and its Hit sends one blow through
 * BeHitted and returns the health lost. Tests change attributes or flags first and then hit.
 * Within one Fight the blows add up, since health, toughness, threat and element gauges carry
 * over, so the order of the hits matters to the numbers.
 */
#include "app/GameAppStateManager.h"
#include "battle/StateEventType.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_equip.pb.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Keeps the events that it is sent.
class Rat : public EntityMonsterNormal {
 public:
  std::vector<StateEventType> events;
  // The event is recorded and not passed on, so a blow cannot set off reactions that would disturb
  // the figures.
  void SendEvent(StateEventType event, const Args&) override { events.push_back(event); }
};

// A hero of level 10 with an attack of 400, and a monster with 1000 points of health.
struct Fight {
  // The order of the members matters: unit and foe are bound to what hero and monster own, so the
  // owners must be initialised first.
  std::unique_ptr<EntityPlayerMain> hero;
  UnitRoleInfo& unit;
  std::unique_ptr<Rat> monster;
  UnitMonsterInfo& foe;
  Data::SkillHurt row;

  Fight(std::unique_ptr<EntityPlayerMain> made, std::unique_ptr<Rat> rat)
      : hero(std::move(made)), unit(*hero->roleInfo), monster(std::move(rat)), foe(*monster->monsterInfo) {
    unit.SetLevel(10);
    Layer(unit).set_attack(400);
    row.set_hurt_base(Proto::CS::EWT_Damage);
    // The ratio is a percentage of the attack: 100 gives 400 points, 300 gives 1200 and 1 gives 4.
    row.set_skill_ratio(100);
    row.set_skill_ratio_type(1);
    row.set_extra_hurt_rate(1.5f);
    row.set_toughness_cutdown(10);
    row.set_threat(7);
  }

  // Attributes are set in the base layer of the unit's net data, for hero and monster alike.
  static Proto::Com::RoleAttrLayer& Layer(UnitBaseInfo& of) { return *of.RoleNetInfo().mutable_base_layer(); }

  int32 Hit(int32 reduceByEmission = 0) {  // what it takes
    const int32 before = foe.Hp();
    // Cleared so that front and back speak of this blow alone.
    monster->events.clear();
    // The same seed before each blow gives the same spread of damage, so results can be compared
    // with Spread exactly.
    Random::Seed(1);
    monster->BeHitted(hero.get(), &row, Vector3::zero, false, reduceByEmission, false);
    // This is the health really lost. It is less than the blow where health runs out or a limit
    // holds, and then realHurt or TotalHurt shows the rest.
    return before - foe.Hp();
  }
};

class MonsterHitTest : public BattleTest {
 protected:
  MonsterHitTest() {
    // Gives the battle rating a row with both ratios at 100, which leaves the plain blow at its
    // 400 points.
    Put<Data::BattleRating>("battle_rating", {"rating_max: 100 damage_ratio: 100 injured_ratio: 100"});
  }
  // The switch is static, so it is put back even if a test ends early.
  ~MonsterHitTest() override { UnitMonsterInfo::Hurt9999 = false; }

  Fight MakeFight(int32 monster = kRat) { return {MakeHero(), MakeMonster<Rat>(monster)}; }
};

TEST_F(MonsterHitTest, DamageByHand) {
  // Each case changes a new Fight through a lambda without captures, which is why a plain function
  // pointer can hold it. The expected damage is worked out from the 400 of a plain blow.
  const struct {
    const char* what;
    void (*with)(Fight&);
    float damage;  // before the spread
  } cases[] = {
      {"plain", [](Fight&) {}, 400},
      {"400 points of defence absorb a half", [](Fight& f) { f.Layer(f.foe).set_defense(400); }, 200},
      {"fire, of which a quarter is resisted",
       [](Fight& f) {
         f.row.set_skill_ratio_type(static_cast<int32>(HurtType::FIRE_TYPE));
         // Reductions count in thousandths: 250 takes a quarter of 400 and leaves 300.
         f.Layer(f.foe).set_fire_reduction(250);
       },
       300},
      {"critical",
       [](Fight& f) {
         // Here too 1000 is the whole: the critical hit is certain, and 1500 makes it one and a
         // half times 400.
         f.Layer(f.unit).set_crit(1000);
         f.Layer(f.unit).set_crit_damage(1500);
       },
       600},
      {"affixes: a quarter more, a half less",
       [](Fight& f) {
         // Bonus and reduction are added up before they are applied: 1 + 0.25 - 0.5 = 0.75, which
         // gives 300. Multiplied one after the other they would give 250.
         f.unit.EntryControl()->FinalHurtBonus = {0, 0.25f};
         f.foe.EntryControl()->FinalHurtReduction = {0, 0.5f};
       },
       300},
      {"an affix of this very hit: half the ratio more, and 10 percent",
       [](Fight& f) {
         // The id ties the row to the affix. The ratio grows by half before the 10 is added: 100 ×
         // 1.5 + 10 = 160 percent, so 640. The other way round it would be 660.
         f.row.set_id(3);
         f.unit.EntryControl()->skillHurtUp[3] = {10, 0.5f};
       },
       640},
      {"staggered",
       [](Fight& f) {
         // A staggered monster takes the row's extra_hurt_rate on top: 400 × 1.5 = 600.
         f.foe.EnduranceLogic()->SetCurEndurance(-1);
         f.foe.CommonEndurance()->PreEnterStaggerStatus();
       },
       600},
      {"an image of a player, hit by one",
       [](Fight& f) {
         f.monster->isRoleMonster = true;
         // The value is the percentage that remains, not the one taken off: 25 percent of 400 is
         // 100.
         f.foe.PvpReduction = 25;
       },
       100},
      {"harmless", [](Fight& f) { f.unit.isHarmLessHit = true; }, 0},
      {"invincible", [](Fight& f) { f.foe.IsInvincible = true; }, 0},
      {"asleep", [](Fight& f) { f.monster->mGlobalStrValue.clear(); }, 0},
      {"from a friend", [](Fight& f) { f.foe.Kyv2NewCamp = f.unit.Kyv2NewCamp; }, 0},
  };
  for (auto& [what, with, damage] : cases) {
    SCOPED_TRACE(what);
    Fight fight = MakeFight();
    with(fight);
    EXPECT_EQ(fight.Hit(), Spread(damage));
    EXPECT_EQ(fight.unit.TotalHurt, Spread(damage));
    // The comparison yields 0 or 1, which is just the combo expected after one blow: hits without
    // damage do not count.
    EXPECT_EQ(fight.unit.ComboNumber(), damage > 0);
    EXPECT_FALSE(fight.foe.IsDie);
  }
}

TEST_F(MonsterHitTest, EmissionsLimitsAndShieldsWeakenIt) {
  Fight fight = MakeFight();
  EXPECT_EQ(fight.Hit(100), 0);
  // The emission's reduction is a percentage: 100 takes everything, 50 leaves 200 before the
  // spread.
  EXPECT_EQ(fight.Hit(50), Spread(200));
  fight.foe.MaxHurtReduce = 15;
  // The limit is 15 percent of the full 1000 points. It cuts off the spread as well, so the number
  // is exact.
  EXPECT_EQ(fight.Hit(), 150);

  fight.foe.SetShieldCountAndValue(100, ELEMENT_RESIST_TYPE::FIRE);
  EXPECT_EQ(fight.Hit(), 0);  // of another element: nothing gets through
  fight.row.set_skill_ratio_type(static_cast<int32>(HurtType::FIRE_TYPE));
  // The limit of 150 still applies, and the shield takes 100 of it.
  EXPECT_EQ(fight.Hit(), 50);

  fight.foe.Kyv2NewCamp = fight.unit.Kyv2NewCamp;
  // Without this flag a hit on a friend does nothing, as the table of cases above shows.
  fight.row.set_teammate_damage(true);
  EXPECT_EQ(fight.Hit(), 2);  // friends do no more
}

TEST_F(MonsterHitTest, BothOfADuelCanSlayItsBoss) {
  for (auto camp : {Data::CampFRIENDLY, Data::CampENERMY}) {  // the host, his guest
    Fight fight = MakeFight(kBoss);
    fight.unit.Kyv2NewCamp = camp;
    GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
    fight.Hit();
    // The damage itself is compared, because the boss's first stage keeps it from losing more than
    // 300 points.
    EXPECT_EQ(fight.foe.realHurt, Spread(400)) << camp;
  }
}

TEST_F(MonsterHitTest, ABlockedHitTiresButDoesNoDamage) {
  Fight fight = MakeFight();
  EXPECT_EQ(fight.Hit(), Spread(400));
  fight.foe.IsBlocking = true;
  fight.foe.blockType = UnitBlockType::BlockSkill;
  EXPECT_EQ(fight.Hit(), 0);
  EXPECT_EQ(fight.foe.realHurt, 0);
  EXPECT_EQ(fight.unit.ComboNumber(), 1);  // of the hit before
  EXPECT_EQ(fight.monster->events.front(), StateEventType::FSM_EVENT_BLOCK_SUCCESS);
  // A blocked hit wears down toughness as well: two hits of 10 leave 20 of the 40.
  EXPECT_EQ(fight.foe.ToughLogic()->Toughness(), 20);

  // A hit that breaks passes this kind of block, and earns its reward.
  fight.unit.BreakLogic()->BInCanBreakStatus = true;
  fight.foe.BreakLogic()->BInCanBeBrokenStatus = true;
  fight.unit.SetHp(500);
  fight.unit.SetExtraReward(0, 0, 30);  // percent
  EXPECT_EQ(fight.Hit(), Spread(400));
  // 30 percent of the maximum of 1000 is added to the 500.
  EXPECT_EQ(fight.unit.Hp(), 800);
  // The break is announced before the hurt, and no block is reported this time.
  EXPECT_EQ(fight.monster->events, (std::vector{StateEventType::FSM_EVENT_BREAKUP, StateEventType::FSM_EVENT_HURT}));
}

TEST_F(MonsterHitTest, ItFlinchesWhenItsToughnessGivesWay) {
  Fight fight = MakeFight();
  // At 4 points a blow the monster is far from dying when its toughness is gone after four hits of
  // 10.
  fight.row.set_skill_ratio(1);
  for (int32 hit = 1; hit <= 4; hit++) {
    fight.Hit();
    const bool flinches = fight.monster->events.front() == StateEventType::FSM_EVENT_HIT;
    EXPECT_EQ(flinches, hit == 4) << hit;
  }
  const ThreatValue& threat = fight.monster->attractionPlayers.at(fight.hero.get());
  EXPECT_TRUE(threat.isPlayer);
  // Threat is summed up for each striker: four hits at the row's 7.
  EXPECT_EQ(threat.Threat(), 28);
}

TEST_F(MonsterHitTest, ElementsLoadTheirGauge) {
  Fight fight = MakeFight();
  fight.row.set_skill_ratio(1);
  fight.row.set_element_resist_record(50);
  fight.unit.EntryControl()->WeaponElement = HurtType::FIRE_TYPE;
  fight.unit.EntryControl()->elementERAdd[1] = {5, 0.2f};
  fight.Hit();
  // The affix raises the row's 50 by a fifth and then adds 5: 50 × 1.2 + 5 = 65. The weapon's
  // element decides that the fire gauge is loaded.
  EXPECT_EQ(fight.foe.erEntity()->FireResist()->CurER(), 65);
  EXPECT_TRUE(fight.foe.IsInElementResistStatus(ELEMENT_RESIST_TYPE::FIRE, ELEMENT_RESIST_STATUS::NORMAL));
  EXPECT_EQ(fight.monster->m_ActorCtrl->buffController->enemy, Handle<EntityBase>(fight.hero.get()));
  fight.Hit();
  // Another 65 would make 130, but the gauge stops at 100, and reaching that changes the status.
  EXPECT_EQ(fight.foe.erEntity()->FireResist()->CurER(), 100);
  EXPECT_TRUE(fight.foe.IsInElementResistStatus(ELEMENT_RESIST_TYPE::FIRE, ELEMENT_RESIST_STATUS::EXCEPT));
}

// Notes the number sent with each death; a message without one shows up as -1.
struct DeathListener {
  std::vector<int32> groups;
  void OnDeath(const Message<MsgConst>& message) { groups.push_back(message.data.Or<int32>(-1)); }
};

TEST_F(MonsterHitTest, DiesOnceAndTellsTheBattle) {
  Fight fight = MakeFight();
  DeathListener battle;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_MonsterDie, On<&DeathListener::OnDeath>(&battle));
  // This number travels with the death message, so the listener can tell whose death it heard.
  fight.foe.refreshGroup = 12;
  fight.foe.isElectrified = true;  // by a hit that no table knows
  fight.row.set_skill_ratio(300);
  EXPECT_EQ(fight.Hit(), 1000);
  EXPECT_TRUE(fight.foe.IsDie);
  EXPECT_EQ(fight.unit.TotalHurt, Spread(1200));
  // The total counts the whole blow of 1200, the real total just the health that was there to
  // take.
  EXPECT_EQ(fight.unit.RealTotalHurt, 1000);  // no more than there was
  EXPECT_EQ(fight.monster->events.back(), StateEventType::FSM_EVENT_DIE);
  EXPECT_EQ(fight.Hit(), 0);
  // One entry after two hits: the dead monster neither loses health nor reports its death again.
  EXPECT_EQ(battle.groups, std::vector{12});
  // The dispatcher was given a pointer to a local, which must be withdrawn before the test
  // returns.
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_MonsterDie, On<&DeathListener::OnDeath>(&battle));
}

TEST_F(MonsterHitTest, ABossKeepsTheHealthOfItsStage) {
  Fight fight = MakeFight(kBoss);
  fight.unit.EntryControl()->KillTarget = true;
  // Even a blow meant to kill stops at the end of the first stage, at 70 percent: 1000 falls to
  // 700.
  EXPECT_EQ(fight.Hit(), 300);
  EXPECT_FALSE(fight.foe.IsDie);
  fight.monster->EnterNextStage(10);
  // Entering the next stage took ten percent of the full 1000 from the 700 left.
  EXPECT_EQ(fight.foe.Hp(), 600);
  fight.foe.IsLimitHP = true;
  fight.foe.LimiteHp = 1;
  // The limit is a floor: from 600 the blow goes down to 1 and no further.
  EXPECT_EQ(fight.Hit(), 599);
  fight.foe.IsLimitHP = false;
  for (int32 stage = 0; stage < 2; stage++) fight.monster->EnterNextStage(0);
  EXPECT_EQ(fight.Hit(), 1);  // past the last stage nothing holds it
  EXPECT_TRUE(fight.foe.IsDie);
}

TEST_F(MonsterHitTest, AHugeBossHasItsStagesToo) {
  Fight fight = MakeFight(kBoss);
  fight.Layer(fight.foe).set_hp(100'000'000);
  // 100,000,000 × 70 is 7,000,000,000, more than 32 bits can hold, so the share has to be worked
  // out in a wider type.
  EXPECT_EQ(fight.foe.GetStageLimitHP(1), 70'000'000);
}

TEST_F(MonsterHitTest, AutoFightDecidesTheDamage) {
  Fight fight = MakeFight();
  UnitMonsterInfo::Hurt9999 = true;
  fight.Hit();
  // The switch overrides whatever the row and attributes say. realHurt is read because the monster
  // has just 1000 points to lose.
  EXPECT_EQ(fight.foe.realHurt, 49999);
  Fight boss = MakeFight(kBoss);
  AppGlobal::iAutoFightStage = 2;
  EXPECT_EQ(boss.Hit(), 20);
  // A global, so it goes back to 0 for the tests that follow.
  AppGlobal::iAutoFightStage = 0;
}

TEST_F(MonsterHitTest, TrapsAndDirectHurts) {
  Fight fight = MakeFight();
  fight.monster->HurtPercent(0.25f);
  EXPECT_EQ(fight.foe.Hp(), 750);
  fight.row.set_extra_damage(50);
  fight.monster->DirectHurt(&fight.row, true, nullptr, -1);
  // A direct hurt takes the row's flat extra damage without any spread: 750 - 50 = 700.
  EXPECT_EQ(fight.foe.Hp(), 700);
  fight.monster->BeHittedByEntry(fight.hero.get(), 100, static_cast<int32>(HurtType::PHYSICS_TYPE));  // as of thorns
  EXPECT_LT(fight.foe.Hp(), 700);
  EXPECT_EQ(fight.unit.ComboNumber(), 0);
  fight.monster->NOFightHurt = true;
  // While this flag is up, a blow of any strength in this setup costs one point.
  EXPECT_EQ(fight.Hit(), 1);
  fight.monster->NOFightHurt = false;
  // The entry's damage and the single point have brought the health below 699, so this is enough
  // to kill.
  fight.monster->HurtDamage(699);
  EXPECT_TRUE(fight.foe.IsDie);
  fight.monster->events.clear();
  fight.monster->BeHittedByEntry(fight.hero.get(), 100, static_cast<int32>(HurtType::PHYSICS_TYPE));
  EXPECT_TRUE(fight.monster->events.empty());  // its last missile meets thorns: it falls once

  Fight boss = MakeFight(kBoss);  // whose first stage ends at 70 %
  boss.row.set_extra_damage(500);
  boss.monster->DirectHurt(&boss.row, true, nullptr, -1);
  // 500 points would halve its health, but the stage holds at 700 for direct hurts as well.
  EXPECT_EQ(boss.foe.Hp(), 700);
}

}  // namespace
