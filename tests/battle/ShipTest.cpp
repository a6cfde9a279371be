/*
 * Tests the ship's weapons and the fight against the world boss. The fixture places hit spheres
 * before a camera, and a shot is a point on the screen that the weapon turns into an entity, a
 * place and whether it met the weak point. WorldBossManager holds the state of the weak point,
 * which the shots read. The last test lets the manager run the fight itself, with hp that arrives
 * by message.
 */
#include "app/GameWorld.h"
#include "battle/entity/EntityShipWeapon.h"
#include "battle/entity/player/EntityPlayerShip.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitShipInfo.h"
#include "core/MsgConst.h"
#include "data/data_player_ship.pb.h"
#include "data/data_ship_weapon.pb.h"
#include "engine/render/Camera.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "tests/battle/Battle.h"

namespace {

// A boss 20 ahead, with the weak point behind its body, and a monster beside it.
class ShipTest : public BattleTest {
 protected:
  // The monsters are members and so already exist when this body runs. The weapon rows have to be
  // there before AddWeapon.
  ShipTest() {
    Put<Data::ShipWeapon>("ship_weapon", {"id: 1 level: 1 resource_id: 7 cd: 1500 bullet_radius: 0.5",
                                          "id: 2 level: 1 resource_id: 7", "id: 101001 level: 1 resource_id: 7",
                                          "id: 101002 level: 1 resource_id: 7", "id: 101003 level: 1 resource_id: 7"});
    Put<Data::PlayerShip>("player_ship", {"id: 101 level: 1 resource_id: 7"});
    auto eye = SceneObject::Create("eye");
    eye->tag = "MainCamera";
    camera = eye->Add<Camera>();
    AddSphere(boss.get(), "body", {0, 0, 20}, 2);
    AddSphere(boss.get(), "tail", {0, 0, 30}, 1);
    AddSphere(other.get(), "body", {8, 0, 20}, 1);
    BattleLogicManager::Instance()->battleEntities = {other.get(), boss.get()};
    ship.AddWeapon(1);
    ship.AddWeapon(2);
  }

  // The name matters: the weak point is chosen by it. The place comes from the node, with no
  // offset of its own.
  static void AddSphere(Handle<EntityBase> entity, const char* name, Vector3 place, float radius) {
    auto node = SceneObject::Create(name);
    node->SetPosition(place);
    entity->GetHitAreaDatas.push_back({entity, node, Vector3::zero, radius, name});
  }
  // Lets the tests aim at places of the world, though the weapon takes a point on the screen.
  EntityShipWeapon::Target Aim(Vector3 at) { return ship.GetWeapon(1)->HitEnermy(camera->WorldToScreenPoint(at)); }

  Handle<Camera> camera;
  std::unique_ptr<EntityMonsterNormal> boss = MakeMonster(kBoss), other = MakeMonster();
  EntityPlayerShip ship;
};

TEST_F(ShipTest, OneWeaponIsInUse) {
  ship.UseWeapon(1);
  ship.UseWeapon(2);
  ship.UseWeapon(3);  // that it doesn't have
  // Choosing an unknown weapon leaves the second one in use.
  EXPECT_EQ(ship.InUsedWeapon(), ship.GetWeapon(2));
  EXPECT_TRUE(ship.GetWeapon(2)->IsWeaponInUse());
  EXPECT_FALSE(ship.GetWeapon(1)->IsWeaponInUse());
}

TEST_F(ShipTest, ShotsMeetBodiesOrTheWeakPointBehindThem) {
  auto shot = Aim({0, 0, 20});
  EXPECT_EQ(shot.entity, Handle<EntityBase>(boss.get()));
  // The hit lies on the front of the body, 20 - 2 = 18.
  EXPECT_LT(Vector3::Distance(shot.pos, {0, 0, 18}), 0.01f);
  EXPECT_FALSE(shot.isWeakness);
  // The sphere's radius 1 and the bullet's 0.5 reach 1.5 together, so 1.4 beside the centre still
  // hits and 1.7 misses.
  EXPECT_EQ(Aim({8, 1.4f, 20}).entity, Handle<EntityBase>(other.get()));  // the bullet is as wide
  EXPECT_FALSE(Aim({8, 1.7f, 20}).entity);

  auto manager = WorldBossManager::Instance();
  manager->IsInWeakness = true;
  manager->CurrentWeaknessPoint = "tail";
  // The same aim now goes through the body to the tail, whose front is at 30 - 1 = 29.
  shot = Aim({0, 0, 20});
  EXPECT_TRUE(shot.isWeakness);
  EXPECT_LT(Vector3::Distance(shot.pos, {0, 0, 29}), 0.01f);
  // This line still meets the body, but has risen to about 3.15 at the tail's distance and passes
  // over it.
  EXPECT_FALSE(Aim({0, 2.1f, 20}).isWeakness);
}

TEST_F(ShipTest, TheBossShowsWeakPointsAndHitsTheShip) {
  data->GetRoleResource(7, 0)->set_prefab("ship");
  SceneObject::Create("ship");
  auto manager = WorldBossManager::Instance();
  manager->EnterWorldEnd();
  auto world = AppGlobal::ActiveGameWrold;
  world->AddEntity(boss.get());
  auto hear = [](int64 hp) {
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateBossHp, 0, static_cast<uint64>(hp));
  };
  // The low 32 bits of this number are zero, so cutting it to an int32 would leave the boss with
  // no hp.
  hear(int64{1} << 40);
  EXPECT_GT(boss->monsterInfo->Hp(), 0);
  hear(boss->monsterInfo->HpMax() / 4);
  EXPECT_EQ(manager->GetBossHpPer(), 25);

  manager->PlayerShip->ShipInfo->SetHp(90);
  manager->BossAttack(true);
  World::AdvanceFor(2);
  EXPECT_EQ(manager->PlayerShip->ShipInfo->Hp(), 60);

  std::string changes;
  // Covers 20 seconds and notes the changes alone. More may follow the first three, so just the
  // beginning is compared.
  for (int32 i = 0; i < 200; i++) {
    const bool was = manager->IsInWeakness;
    World::Advance(0.1f);
    if (manager->IsInWeakness != was) changes += was ? "hidden " : "shown ";
  }
  EXPECT_TRUE(changes.starts_with("shown hidden shown")) << changes;
  // The fixture owns the boss and is about to free it, so the world must let go of it first.
  world->RemoveEntity(boss.get());
}

}  // namespace
