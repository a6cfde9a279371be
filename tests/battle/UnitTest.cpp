/*
 * Checks the numbers a unit works out for attributes, healing, shields, hit limits, buffs,
 * toughness, transformations, combos and skill hurts. Table rows are put in first, then a hero or
 * a bare UnitBaseInfo is built, changed and compared with values worked out by hand. Health
 * depends on the order of calls: a changed maximum reaches Hp once HpMax has been read, so the
 * order of the expectations matters. Time passes only through World::Advance.
 */
#include "tests/battle/Battle.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "com/com_skill.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/data_buffer.pb.h"
#include "data/data_crit_level.pb.h"
#include "data/data_imprint_upgrade.pb.h"
#include "data/data_monster_mechanism_buff.pb.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/World.h"

namespace {

class UnitTest : public BattleTest {};

// Writes the layer behind the maximum without calling the unit, which finds out when it next works
// out HpMax.
void SetHpLayer(UnitBaseInfo& unit, int32 hp) { unit.RoleNetInfo().mutable_base_layer()->set_hp(hp); }

TEST_F(UnitTest, HealthFollowsItsMaximum) {
  UnitBaseInfo unit;
  EXPECT_EQ(unit.HpMax(), 1);
  SetHpLayer(unit, 1000);
  EXPECT_EQ(unit.HpMax(), 1000);
  unit.SetHp(500);
  SetHpLayer(unit, 1200);
  EXPECT_EQ(unit.HpMax(), 1200);
  // What the maximum gains is added to the health that was there: 500 + (1200 - 1000).
  EXPECT_EQ(unit.Hp(), 700);
  SetHpLayer(unit, 400);
  EXPECT_EQ(unit.HpMax(), 400);
  // A falling maximum cuts off only what is above it, so 700 becomes 400 and the loss of 800 isn't
  // subtracted.
  EXPECT_EQ(unit.Hp(), 400);
}

TEST_F(UnitTest, AttributesAreTheSumOfTheLayers) {
  Put<Data::CritLevel>("crit_level", {"level_max: 9 pram_a: 10 pram_b: 2 pram_c: 5"});
  UnitBaseInfo unit;
  unit.SetLevel(1);
  unit.RoleNetInfo().mutable_base_layer()->set_ice_bonus(100);
  unit.RoleNetInfo().mutable_equip_layer()->set_ice_bonus(50);
  unit.RoleNetInfo().mutable_equip_append_layer()->set_attack(33);
  unit.MagicAtkPercent = 0.5f;
  unit.NormalAtkPercent = 0.1f;
  unit.atkWeakPercent = -0.6f;
  EXPECT_EQ(unit.IceBonus(), 225);
  // Percentages are added up before they apply: 33 * (1 + 0.1 - 0.6) is 16.5, cut to 16. One after
  // the other they would give 33 * 1.1 * 0.4, which is 14.
  EXPECT_EQ(unit.Atk(), 16);
  EXPECT_EQ(unit.GetAttr(Proto::CS::EWT_FullAttack, false), 225);
  EXPECT_EQ(unit.GetAttr(Proto::CS::EWT_Damage, true), 16);
  EXPECT_EQ(unit.GetAttr(Proto::CS::EWT_AllResistance, true), 16);  // whatever has no attribute of its own

  unit.RoleNetInfo().mutable_base_layer()->set_crit(40);
  unit.RoleNetInfo().mutable_base_layer()->set_crit_rating(30);
  EXPECT_EQ(unit.CritProbability(), 40 + 50);
}

TEST_F(UnitTest, Heals) {
  auto hero = MakeHero(), healer = MakeHero();
  auto& unit = *hero->roleInfo;
  // The amount keeps its type, because a float and a whole number are treated differently. Each
  // call starts from 100 again.
  auto heal = [&](auto amount, Handle<EntityBase> by) {
    unit.SetHp(100);
    unit.RecoverHP(amount, by);
    return unit.Hp() - 100;
  };
  // A fraction is a share of the maximum of 1000, but 2.0 is above one and counts as two points.
  EXPECT_EQ(heal(0.5f, nullptr), 500);
  EXPECT_EQ(heal(2.0f, nullptr), 2);
  EXPECT_EQ(heal(-30, nullptr), -30);
  EXPECT_EQ(heal(5000, nullptr), 900);
  unit.EntryControl()->GetHpRecAdd = {5, 0.5f};
  healer->roleInfo->EntryControl()->SendHpRecAdd = {7, 1};
  EXPECT_EQ(heal(100, nullptr), 155);
  // Both factors multiply, and both fixed parts are added after them: 100 * 1.5 * 2 + 5 + 7.
  EXPECT_EQ(heal(100, healer.get()), 312);
  unit.EntryControl()->GetHpRecAdd = {-500, 0};
  // 100 - 500 would be a loss, but the receiver's addition can't turn healing into one; the result
  // stops at 0.
  EXPECT_EQ(heal(100, nullptr), 0);
}

TEST_F(UnitTest, AShieldStopsAllButItsOwnElement) {
  UnitBaseInfo unit;
  unit.SetShieldCountAndValue(500, ELEMENT_RESIST_TYPE::FIRE);
  EXPECT_EQ(unit.Deductionshield(800, HurtType::PHYSICS_TYPE), 0);
  EXPECT_EQ(unit.ShieldHp, 500);
  EXPECT_EQ(unit.Deductionshield(200, HurtType::FIRE_TYPE), 0);
  // The fire hit before left 500 - 200 = 300 of the shield, so 800 - 300 get through.
  EXPECT_EQ(unit.Deductionshield(800, HurtType::FIRE_TYPE), 500);
  EXPECT_EQ(unit.ShieldHp, 0);
}

TEST_F(UnitTest, OneHitMayBeLimited) {
  auto hero = MakeHero();
  auto& unit = *hero->roleInfo;
  auto& limits = unit.EntryControl()->DicBeHurtLessMaxHp;
  EXPECT_EQ(unit.GetOnceMaxHurt(), 0);
  unit.MaxHurtReduce = 40;
  EXPECT_EQ(unit.GetOnceMaxHurt(), 400);
  limits[nullptr] = {0, 0.3f};
  // An entry holds a fixed value and a share of the maximum, and a part that is 0 sets no limit.
  // The lowest limit wins: 0.3 * 1000 against the 400 that still apply.
  EXPECT_EQ(unit.GetOnceMaxHurt(), 300);
  limits[nullptr] = {250, 0};
  EXPECT_EQ(unit.GetOnceMaxHurt(), 250);
}

TEST_F(UnitTest, BuffsGrowByTheirValue) {
  Put<Data::Buffer>(
      "buffer", {"id: 7 level: 1 buff_value_need: 10 magic_type: 2", "id: 7 level: 2 buff_value_need: 50 magic_type: 2",
                 "id: 8 level: 1 buff_value_need: 1"});
  Put<Data::MonsterMechanismBuff>("monster_mechanism_buff", {"monster_BuffID: 8 monster_buff_cd: 1500"});
  auto hero = MakeHero();
  auto& unit = *hero->roleInfo;
  auto level = [&](int32 buff) {
    auto row = unit.currentbuffs.Or(buff);
    return row ? row->level() : 0;
  };
  // 300 / (300 + 100) makes the three quarters below. Against a reduction without any bonus
  // nothing of the value is left, and with neither of them the whole value counts.
  const PerKind bonus{0, 0, 0, 300}, reduction{0, 0, 0, 100};
  unit.ParseBuffString("7,12", bonus, reduction);  // three quarters: 9
  EXPECT_EQ(level(7), 0);
  // None of these three calls adds anything: the first has no value, the second has three parts,
  // the third has no bonus. The 9 stays, which is why a single point then reaches the 10 of level
  // 1.
  unit.ParseBuffString("7", bonus, reduction);
  unit.ParseBuffString("7,12,1", bonus, reduction);
  unit.ParseBuffString("7,12", {}, reduction);
  EXPECT_EQ(level(7), 0);
  unit.ParseBuffString("7,1", {}, {});
  EXPECT_EQ(level(7), 1);
  unit.AddBuffValue(7, 40, false);
  EXPECT_EQ(level(7), 2);
  unit.SetBuffValue(7, 20);
  EXPECT_EQ(level(7), 2);  // never goes down by itself

  unit.AddBuffValue(8, 1, true);
  unit.CleanBuffByType(0);  // mechanism buffs stay
  // Cleaning empties the entry but leaves its key, so contains alone doesn't tell whether a buff
  // is active.
  EXPECT_TRUE(unit.currentbuffs.contains(7));
  EXPECT_EQ(level(7), 0);
  EXPECT_EQ(level(8), 1);

  // The cooldown outlives the buff: erasing the entry doesn't end it, but setting the mechanism
  // value to 0 does.
  unit.currentbuffs.erase(8);
  unit.AddBuffValue(8, 1, true);  // not yet again
  EXPECT_EQ(level(8), 0);
  unit.SetBuffIsmechanisValue(8, 0);
  unit.AddBuffValue(8, 1, true);
  EXPECT_EQ(level(8), 1);
}

TEST_F(UnitTest, TheStrongestDebuffThatIsLeftFollows) {
  Put<Data::Buffer>("buffer",
                    {"id: 1 level: 1 buff_value_need: 1", "id: 2 level: 1 buff_value_need: 1",
                     "id: 2 level: 2 buff_value_need: 5", "id: 3 level: 3 buff_value_need: 1 buff_type: 1"});
  auto hero = MakeHero();
  auto& unit = *hero->roleInfo;
  // Buff 3 has the row with the highest level, but its buff_type is 1 and it is passed over. Buff
  // 2 wins with level 2 against level 1.
  for (int32 buff : {1, 2, 3}) unit.AddBuffValue(buff, 5, false);
  unit.currentDebuff = unit.currentbuffs[1];
  unit.ChangeNewBuff();
  ASSERT_TRUE(unit.currentDebuff);
  EXPECT_EQ(unit.currentDebuff->id(), 2);
  EXPECT_EQ(unit.currentDebuff->level(), 2);
  unit.currentbuffs.clear();  // the buff controller runs none of them
  unit.ResetBuff(2);
  EXPECT_FALSE(unit.currentDebuff);
}

TEST_F(UnitTest, ToughnessBreaksAndRecovers) {
  ToughnessSystem tough;
  tough.SetToughnessMax(30);
  tough.Recover2Max();
  tough.SetSkillToughness(20);
  EXPECT_FALSE(tough.DeductToughness(30));  // the skill's goes first, with 10 to carry over
  EXPECT_EQ(tough.Toughness(), 30);
  EXPECT_FALSE(tough.DeductToughness(5));
  // The 10 carried over are taken in place of this hit's own 5. That uses them up, so the next hit
  // takes just its 5.
  EXPECT_EQ(tough.Toughness(), 20);
  EXPECT_FALSE(tough.DeductToughness(5));
  EXPECT_EQ(tough.Toughness(), 15);

  // Nothing comes back in the first 1.4 seconds, and by 1.8 all of it has. The frames keep clear
  // of the exact moment, since sums of 0.1f aren't exact.
  for (int frame = 0; frame < 14; frame++) World::Advance(0.1f);
  EXPECT_EQ(tough.Toughness(), 15);
  for (int frame = 0; frame < 4; frame++) World::Advance(0.1f);
  EXPECT_EQ(tough.Toughness(), 30);

  EXPECT_TRUE(tough.DeductToughness(30));
  // A break refills the toughness, so the return value tells of it and Toughness doesn't.
  EXPECT_EQ(tough.Toughness(), 30);
  EXPECT_TRUE(tough.DeductToughness(1));  // until somebody has dealt with it
  tough.ResetArmorBreakStatus();
  EXPECT_FALSE(tough.DeductToughness(1));

  tough.SetExtraToughness(30);
  // The second value replaces the first, hence 30 + 50 and not 30 + 30 + 50.
  tough.SetExtraToughness(50);
  EXPECT_EQ(tough.ToughnessMax(), 80);
}

class HeroUnitTest : public BattleTest {};

TEST_F(HeroUnitTest, TransformsAndBack) {
  auto hero = MakeHero();
  auto& unit = *hero->roleInfo;
  EXPECT_EQ(unit.HpMax(), 1000);
  unit.ThisEnduranceSys()->SetMaxEndurance(100);
  unit.ThisEnduranceSys()->SetCurEndurance(50);

  unit.SetHp(800);
  unit.StartBS();
  EXPECT_EQ(unit.Hp(), 960);
  EXPECT_EQ(unit.MoveSpeed(), 500);
  EXPECT_EQ(unit.grabType, UnitGrabType::UnGrabable);
  EXPECT_FLOAT_EQ(unit.ThisEnduranceSys()->CurEndurance(), 60);
  unit.EndBS();
  EXPECT_EQ(unit.Hp(), 799);  // 960 / 1.2 is 799.99994
  EXPECT_EQ(unit.HpMax(), 1000);
  EXPECT_EQ(unit.MoveSpeed(), 300);
  EXPECT_EQ(unit.grabType, UnitGrabType::BodyOne);
  EXPECT_FLOAT_EQ(unit.ThisEnduranceSys()->CurEndurance(), 50);

  unit.SetHp(800);
  unit.StartBS();
  // Unlike in the first round, HpMax is read before Hp here. So the health is 800 * 1.2 = 960 and
  // the 200 that the maximum has gained.
  EXPECT_EQ(unit.HpMax(), 1200);
  EXPECT_EQ(unit.Hp(), 1160);  // the new maximum brings its own
  unit.EndBS();
  EXPECT_EQ(unit.Hp(), 966);

  hero->bIsNetPlayer = true;  // others see the same
  unit.StartBS();
  EXPECT_EQ(unit.Hp(), 1159);
}

TEST_F(HeroUnitTest, APropertyScaleAppliesOnce) {
  auto hero = MakeHero();
  auto& unit = *hero->roleInfo;
  unit.SetHp(400);
  unit.SetPropertyScale(0.5f);
  unit.SetPropertyScale(0.5f);
  // Applied twice it would be 400 * 1.5 * 1.5 = 900. The scale of 0 below takes the factor out
  // again, 600 / 1.5.
  EXPECT_EQ(unit.Hp(), 600);
  unit.SetPropertyScale(0);
  EXPECT_EQ(unit.Hp(), 400);
  EXPECT_EQ(unit.HpMax(), 1000);
  unit.SetPropertyScale(0.00005f);
  EXPECT_EQ(unit.Hp(), 400);
}

TEST_F(HeroUnitTest, ComesBackAsStrongAsItWas) {
  auto hero = MakeHero();
  auto& unit = *hero->roleInfo;
  Proto::Com::RoleAttrInfo server;
  server.mutable_base_layer()->set_hp(5000);
  server.mutable_base_layer()->set_attack(700);
  server.mutable_equip_layer()->set_hp(1000);
  unit.InitNetRoleInfo(&server);
  unit.InitBaseInfo("Anna", 30, 0);
  // The plus turns both lambdas into plain function pointers, which gives the list a single type.
  // Either reset has to rebuild the unit from the server's layers, 5000 + 1000 health.
  for (auto reset :
       {+[](UnitRoleInfo& role) { role.ResetData(); }, +[](UnitRoleInfo& role) { role.ResetDataTTOB(); }}) {
    unit.SetHp(0);
    unit.IsDie = true;
    reset(unit);
    EXPECT_EQ(unit.Hp(), 6000);
    EXPECT_EQ(unit.HpMax(), 6000);
    EXPECT_EQ(unit.Atk(), 700);
    EXPECT_EQ(unit.Level(), 30);
  }
}

TEST_F(HeroUnitTest, CanBeExecutedWhenWeak) {
  auto hero = MakeHero();
  hero->roleInfo->SetHp(301);
  EXPECT_FALSE(hero->roleInfo->CanKilled());
  hero->roleInfo->SetHp(300);
  EXPECT_TRUE(hero->roleInfo->CanKilled());
}

TEST_F(HeroUnitTest, ForgetsACombo) {
  auto hero = MakeHero(), friendOfHis = MakeHero();
  friendOfHis->roleInfo->FightObjId = 2;
  hero->roleInfo->EntryControl()->AddComber = 2;
  hero->roleInfo->SetComboNumber(5);
  EXPECT_EQ(hero->roleInfo->ComboNumber(), 7);
  World::Advance(2.9f);
  // Somebody else's combo doesn't renew the hero's time, which runs out between 2.9 and 3.1
  // seconds after his own number was set.
  friendOfHis->roleInfo->SetComboNumber(1);
  EXPECT_EQ(hero->roleInfo->ComboNumber(), 7);
  World::Advance(0.2f);
  EXPECT_EQ(hero->roleInfo->ComboNumber(), 0);
}

TEST_F(HeroUnitTest, CombosAreThoseOfTheWeapon) {
  Put<Data::SkillCombo>("skill_combo", {"id: 1001 trigger_type: 1 job: 1003 combo_value: '1,2,'",
                                        "id: 1002 trigger_type: 1 job: 1003 combo_value: '2'",
                                        "id: 1101 trigger_type: 1 job: 1003 combo_value: '1'",
                                        "id: 4213 trigger_type: 1 job: 1003 combo_value: '1'"});
  auto hero = MakeHero();
  auto id = [&](ComboTriggerType trigger, int32 value) {
    auto row = hero->roleInfo->GetCurComboSkill(trigger, value);
    return row ? row->id() : 0;
  };
  EXPECT_EQ(id(ComboTriggerType::LAttack, 1), 1001);
  EXPECT_EQ(id(ComboTriggerType::LAttack, 2), 1001);  // the first keeps its place
  EXPECT_EQ(id(ComboTriggerType::HAttack, 1), 0);
  // A new set replaces the one before instead of adding to it: 1101 has only the value 1, so 2
  // finds nothing afterwards.
  hero->roleInfo->InitRole3ComboSkill(1);
  EXPECT_EQ(id(ComboTriggerType::LAttack, 1), 1101);
  EXPECT_EQ(id(ComboTriggerType::LAttack, 2), 0);
  hero->roleInfo->InitHammerComboSkill();
  EXPECT_EQ(id(ComboTriggerType::LAttack, 1), 4213);
}

TEST_F(HeroUnitTest, TheSkillTreeRaisesTheHerosOwnHurts) {
  Put<Data::SkillUpgrade>("skill_upgrade", {"id: 11 level: 1 skill_type: 1", "id: 12 level: 1 skill_type: 1"});
  Put<Data::SkillHurt>("skill_hurt", {"id: 5 skill_level: 1 skill_ratio: 100 buff_add: '1001,10|2002,3'"});
  Put<Data::SkillTreeHurt>("skill_tree_hurt",
                           {"id: 11 skill_stagemax: 9 hurt_id: '5' para_type: 1 para_value: '20'",
                            "id: 12 skill_stagemax: 9 hurt_id: '5,6,5' para_type: 12 para_value: '1001,5|7,7'"});
  data->loadSkillHurtData();
  data->loadSkillUpgradeData();
  auto hero = MakeHero();
  std::vector<Shared<Proto::Com::SkillInfo>> skills;
  for (int32 id : {11, 12}) {
    skills.push_back(MakeShared<Proto::Com::SkillInfo>());
    skills.back()->set_data_id(id);
    skills.back()->set_level(3);
  }
  for (int times = 0; times < 2; times++) {  // a revival gives no more
    hero->roleInfo->InitNetSkill(skills);
    EXPECT_EQ(hero->roleInfo->GetCurSkill(UnitSkillSlotType::Hurt_slot)->id(), 12);
    // At level 3 the 20 counts twice, 100 + 40. If the second pass started from the raised value,
    // it would give 180.
    EXPECT_EQ(hero->roleInfo->GetNetSkillHurt(5)->skill_ratio(), 140);
    // Hurt 5 is named twice but gets the 5 once, 10 + 5. Buff 7 isn't in buff_add and isn't put
    // there either.
    EXPECT_EQ(hero->roleInfo->GetNetSkillHurt(5)->buff_add(), "1001,15|2002,3");
    EXPECT_FALSE(hero->roleInfo->GetNetSkillHurt(6));
  }
  // The hero raises a copy of its own, and the table's row keeps its 100.
  EXPECT_EQ(data->getSkillHurtOrigin(5)->skill_ratio(), 100);
}

}  // namespace
