/*
 * Tests how strong a monster is and how it behaves on the edge of death. Its strength is worked
 * out while it is created: from table rows for level, kind and instance, from the duellists it
 * faces, or from the hero it mirrors. So the tests first fill tables, store and managers, then
 * call MakeMonster and read the result from monsterInfo. Others change its hp or scale afterwards
 * and watch what follows. The last two deal with vectors written as text and with scene objects
 * that break.
 */
#include "app/GameAppStateManager.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/RoleActionData.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/entity/VectorString.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "data/data_exlevel_monstervalue.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance_diffpram.pb.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "level/XoqSceneObjData.h"
#include "net/NetDataMgr.h"
#include "tests/battle/Battle.h"

namespace {

// Notes what the entity is told. The list gathers the calls of SetWeakState in their order, so a
// repeated one would show, and action keeps the first argument of the latest event, or 0 if that
// is no int32. Neither override passes the call on to the base class.
class Rat : public EntityMonsterNormal {
 public:
  std::vector<bool> weakness;
  int32 action = 0;
  void SetWeakState(bool weak) override { weakness.push_back(weak); }
  void ForceSendEvent(StateEventType, const Args& args) override { action = args.at(0).Or<int32>(0); }
};

class MonsterTest : public BattleTest {};

TEST_F(MonsterTest, ItsTablesSayHowStrongItIs) {
  Put<Data::MonsterValue>("monster_value",
                          {"monster_level: 10 monster_lv: 10 hp: 1000 atk: 100 crit: 1500 sp_base: 100 "
                           "toughness_base: 40 burn_resistance: 100",
                           "monster_level: 77 monster_lv: 60 hp: 5000 atk: 90"});
  Put<Data::MonsterFeature>("monster_feature", {"feature: 1 hp: 200 atk: 150 crit: 50 spmax_rate: 2 "
                                                "toughnessmax_rate: 1.5 burn_resistance: 0.5"});
  // The rows multiply. In the feature row hp, atk and crit are percentages, the other values plain
  // factors; here they are all factors. So atk is 100 * 150 % * 2 = 300, crit 1500 * 50 % * 1 =
  // 750, endurance 100 * 2 * 0.5 = 100, toughness 40 * 1.5 * 2 = 120 and fire resistance 100 * 0.5
  // * 3 = 150.
  Put<Data::InstanceDiffpram>("instance_diffpram", {"instance_id: 0 diffcult: 1 hp: 1.2 atk: 2 crit: 1 spmax_rate: 0.5 "
                                                    "toughnessmax_rate: 2 burn_resistance: 3"});
  Put<Data::HardmodeExlevel>("hardmode_exlevel", {"hardmode_id: 2 exlevel_min: 5 exlevel_max: 9"});
  Put<Data::ExlevelMonstervalue>("exlevel_monstervalue", {"role_exlevel: 9 monster_value: 77"});
  auto& role = *Store()->RoleBaseInfo;
  role.set_top_level(30);
  BattleLogicManager::Instance()->MonsterHpMultiplying = 1.5f;

  auto monster = MakeMonster();
  UnitMonsterInfo& unit = *monster->monsterInfo;
  EXPECT_EQ(unit.Name(), "rat");
  EXPECT_EQ(unit.Level(), 10);
  EXPECT_EQ(unit.Hp(), 3600);  // 1000 * 1.5 * 200 % * 1.2
  EXPECT_EQ(unit.HpMax(), 3600);
  EXPECT_EQ(unit.Atk(), 300);
  EXPECT_EQ(unit.CritDamage(), 750);
  EXPECT_EQ(unit.EnduranceLogic()->MaxEndurance(), 100);
  EXPECT_EQ(unit.ToughLogic()->ToughnessMax(), 120);
  EXPECT_EQ(unit.erEntity()->FireResist()->MaxER(), 150);
  EXPECT_EQ(unit.grabType, UnitGrabType::BodyOne);
  EXPECT_EQ(unit.monsterProperty->grab_type(), 0);  // all rats share the row

  role.set_difficulty_mode(2);  // players of level 30 meet those of level 9, the highest of this mode
  // Exlevel 9 leads to monster value 77 and so to level 60. The atk of that row would come to 90 *
  // 150 % * 2 = 270, less than the 300 of the normal mode, so 300 * 1.2 = 360 is expected instead.
  auto harder = MakeMonster();
  EXPECT_EQ(harder->monsterInfo->Level(), 60);
  EXPECT_EQ(harder->monsterInfo->Atk(), 360);  // a fifth more than at home, where the mode has less
}

TEST_F(MonsterTest, AgainstDuellistsItIsAsStrongAsAllOfThem) {
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
  auto none = MakeMonster();
  // With no players to measure itself by, it must end up with zeros instead of the values of its
  // table row.
  EXPECT_EQ(none->monsterInfo->Hp(), 0);
  EXPECT_EQ(none->monsterInfo->Atk(), 0);

  auto hero = MakeHero(), other = MakeHero();
  auto strength = [](EntityPlayerMain& player, int32 hp, int32 defence, int32 attack) {
    auto& layer = *player.roleInfo->RoleNetInfo().mutable_base_layer();
    layer.set_hp(hp);
    layer.set_defense(defence);
    layer.set_attack(attack);
  };
  strength(*hero, 8000, 300, 900);
  strength(*other, 6000, 500, 701);
  auto duel = SceneObject::Create("duel")->Add<NetworkSoloMgrClient>();
  duel->playerMain = hero.get();
  duel->networkPlayerList = {other.get()};
  RelaySceneClient::Instance = duel;
  // The duel has to be in place by now, as the strength is taken at creation. Hp is twice the sum,
  // (8000 + 6000) * 2, defence the higher of the two, and attack half of the higher one, 900 / 2.
  auto monster = MakeMonster();
  EXPECT_EQ(monster->monsterInfo->Hp(), 28000);
  EXPECT_EQ(monster->monsterInfo->HpMax(), 28000);
  EXPECT_EQ(monster->monsterInfo->Defense(), 500);
  EXPECT_EQ(monster->monsterInfo->Atk(), 450);
}

TEST_F(MonsterTest, MirrorsHaveTheStrengthOfTheHero) {
  auto net = Store();
  net->RoleBaseInfo->set_name("Anna");
  net->RoleAttackInfo->mutable_base_layer()->set_hp(500);
  net->RoleAttackInfo->mutable_equip_layer()->set_hp(300);
  EntityMonsterNormal mirror;
  mirror.monsterInfo->InitRoleId(kJob, 0, kRat);
  EXPECT_EQ(mirror.monsterInfo->monsterProperty->name(), "Annacopy");
  // The layers are added up: 500 of the base and 300 of the equipment.
  EXPECT_EQ(mirror.monsterInfo->Hp(), 800);
  EXPECT_EQ(mirror.monsterInfo->HpMax(), 800);

  // Its job is no monster of the table.
  mirror.m_EntityGo = SceneObject::Create("mirror");
  mirror.monsterInfo->CreateActionData("sword", &mirror);
  EXPECT_TRUE(mirror.monsterInfo->actionData()->entity.Get() == &mirror);
  // The scale is a raise over the unscaled value, 800 * (1 + 0.5) = 1200, so 0 brings back the
  // 800.
  mirror.monsterInfo->SetPropertyScale(0.5f);
  EXPECT_EQ(mirror.monsterInfo->HpMax(), 1200);
  mirror.monsterInfo->SetPropertyScale(0);
  EXPECT_EQ(mirror.monsterInfo->HpMax(), 800);
}

TEST_F(MonsterTest, WeaknessIsToldOnce) {
  auto monster = MakeMonster<Rat>();
  UnitMonsterInfo& unit = *monster->monsterInfo;
  // Of 1000 hp, 300 is the highest that counts as weak. 301 tells nothing, 300 tells true, 200 is
  // no change, 301 tells false, 10 tells true again, and 0 adds no further call.
  for (int32 hp : {301, 300, 200, 301, 10, 0}) unit.SetHp(hp);
  EXPECT_EQ(monster->weakness, (std::vector{true, false, true, false}));
}

TEST_F(MonsterTest, ItsScaleCanBeUndone) {
  auto monster = MakeMonster();
  UnitMonsterInfo& unit = *monster->monsterInfo;
  unit.SetHp(400);
  unit.ToughLogic()->SetToughness(20);
  unit.SetPropertyScale(0.5f);
  EXPECT_EQ(unit.Hp(), 600);
  EXPECT_EQ(unit.HpMax(), 1500);
  EXPECT_EQ(unit.Atk(), 150);
  EXPECT_EQ(unit.ToughLogic()->Toughness(), 30);
  unit.SetHp(300);
  // Current values are scaled back along with the maximum, so hp lost meanwhile stays lost: 300 /
  // 1.5 = 200, not the 400 from before.
  unit.SetPropertyScale(0);
  EXPECT_EQ(unit.Hp(), 200);
  EXPECT_EQ(unit.HpMax(), 1000);
  EXPECT_EQ(unit.Atk(), 100);
  EXPECT_EQ(unit.ToughLogic()->Toughness(), 20);
}

TEST_F(MonsterTest, WeakOnesAreExecutedOneWayAfterTheOther) {
  auto hero = MakeHero();
  hero->m_EntityGo->Add<AdditiveMove>()->SetEntity(hero.get());
  // The ways take turns across monsters: the loop makes a new one each round, yet the action still
  // alternates. The places lie 1 to the side of the monster at {10, 0, 0}, or 1.5 along z.
  const struct {
    int32 action;
    Vector3 hero;
  } ways[] = {{4, {9, 0, 0}}, {6, {10, 0, 1.5f}}, {4, {9, 0, 0}}};
  for (auto& way : ways) {
    auto monster = MakeMonster<Rat>();
    monster->m_EntityGo->SetPosition({10, 0, 0});
    hero->SetPosition({10, 0, -3}, Vector3::right);
    // At full hp the attempt is refused; at 300, where weakness begins, it succeeds and kills at
    // once.
    EXPECT_FALSE(monster->BeKilled(hero.get()));
    monster->monsterInfo->SetHp(300);
    EXPECT_TRUE(monster->BeKilled(hero.get()));
    EXPECT_TRUE(monster->monsterInfo->IsDie);
    EXPECT_EQ(monster->action, way.action);
    // The hero is carried to his place over some frames, so the world has to run before his
    // position is compared.
    World::AdvanceFor(0.5f);
    EXPECT_LT(Vector3::Distance(hero->GetPos(), way.hero), 0.001f);
  }
}

TEST_F(MonsterTest, AForcedTargetStays) {
  auto hero = MakeHero();
  auto monster = MakeMonster(), other = MakeMonster();
  // While this is set, choosing another target must have no effect.
  monster->forceLockEntity = hero.get();
  monster->SetCurrentAttractionPlayer(other.get());
  EXPECT_EQ(monster->CurrentAttractionPlayer(), Handle<EntityBase>(hero.get()));
}

TEST(VectorString, InHundredths) {
  int32 direction = 0;
  EXPECT_EQ(ParseVectorString("150|0|-50", &direction), Vector3(1.5f, 0, -0.5f));
  // Without a fourth part the direction becomes 1, overwriting the 0 from above.
  EXPECT_EQ(direction, 1);
  EXPECT_EQ(ParseVectorString("150|0|-50|-1", &direction), Vector3(1.5f, 0, -0.5f));
  EXPECT_EQ(direction, -1);
  // Two parts are too few for a vector, which gives zero and not a half-filled one. The direction
  // pointer may be left out.
  EXPECT_EQ(ParseVectorString("150|0"), Vector3::zero);
}

TEST_F(MonsterTest, SceneObjectsBreakAfterSomeHits) {
  auto hero = MakeHero();
  EntitySceneObj barrel;
  XoqSceneObjData data;
  data.animationStates = "hit,break";
  data.hp = 3;
  data.roleID = kRat;
  data.sceneObjPath = "no longer there";
  barrel.CreateWithData(data);
  // With hp 3 a hit costs one point, whatever the hero's attack, so the third one breaks it. The
  // path above leads to no object, and the barrel has to work without it.
  for (bool isBroken : {false, false, true}) {
    barrel.BeHitted(hero.get(), nullptr, Vector3::zero, false, 0, false);
    EXPECT_EQ(barrel.sceneObjInfo->IsDie, isBroken);
  }
}

}  // namespace
