/*
 * Steps AdditiveMove through short stretches of world time and checks where its owner ends up. A
 * move is started with a speed or with a distance and a time, works in World::Advance and is
 * closed by EndMove; being held goes through HandleGrab and EndGrab instead. The tests cover
 * stopping before a target, finding a way round walls and other monsters, and keeping inside the
 * fighting area. They also check the state that a move borrows, such as the body, the floor check
 * and the offset angle, which has to be given back afterwards.
 */
#include "battle/action/AdditiveMove.h"

#include "battle/flow/BattleLogicManager.h"
#include "core/TagManager.h"
#include "engine/nav/NavMesh.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "tests/battle/Battle.h"

namespace {

class AdditiveMoveTest : public BattleTest {
 protected:
  // The members below are initialised before this body, in the order of their declaration; the
  // move comes last because it is added to the rat's object.
  AdditiveMoveTest() {
    move->SetEntity(rat.get());
    rat->m_ActorCtrl->additiveMove = move;
    rat->CheckFloor = false;
    AppGlobal::m_MainPlayer = hero.get();  // whom monsters aim at when nobody else has angered them
  }
  void HeroAt(float z) { hero->m_EntityGo->SetPosition({0, 0, z}); }
  // The place is the middle of the box: a floor 1 high at y = -0.5 has its top at 0.
  static void Box(int32 layer, Vector3 place, Vector3 size) {
    auto collider = SceneObject::Create("box")->Add<BoxCollider>();
    collider->object->layer = layer;
    collider->object->SetPosition(place);
    collider->size = size;
  }

  std::unique_ptr<EntityPlayerMain> hero = MakeHero();
  std::unique_ptr<EntityMonsterNormal> rat = MakeMonster();
  Handle<AdditiveMove> move = rat->m_EntityGo->Add<AdditiveMove>();
};

// At a speed of 15 a step of 0.1 s could cover 1.5, and the move stops 2 before its target. At 30
// it goes the full 1.5, at 3 just the 1 that is left. At 2.05 the remaining 0.05 is too little to
// set off for.
TEST_F(AdditiveMoveTest, StopsBeforeItsTarget) {
  const struct {
    float target, way;
  } cases[] = {{2.05f, 0}, {3, 1}, {30, 1.5f}};
  for (auto& [target, way] : cases) {
    rat->m_EntityGo->SetPosition(Vector3::zero);
    HeroAt(target);
    move->StartMove(15, 0, false, true, 2);
    World::Advance(0.1f);
    EXPECT_NEAR(rat->GetPos().z, way, 0.001f) << target;
    move->EndMove();
  }
}

// The wall spans x from -4 to 4 with its near face at z = 2.75, between the rat at 0 and the hero
// at 8. The way round counts for walking, for Chase and for a distance move, while a plain move in
// "attack_rush" runs straight on.
TEST_F(AdditiveMoveTest, WalksRoundAWall) {
  Box(TagManager::FloorLayer, {0, -0.5f, 0}, {30, 1, 30});
  Box(TagManager::WallLayer, {0, 1, 3}, {8, 2, 0.5f});
  rat->m_EntityGo->Add<CharacterController>();
  HeroAt(8);
  rat->SetLockTarget(hero.get());
  auto walk = [&](const char* movement, auto start) {
    rat->m_EntityGo->SetPosition(Vector3::zero);
    rat->m_ActorCtrl->m_AnimCtrl->Play(movement, 0);
    start();
    // 200 steps of 0.025 s are 5 s, or 20 of way at a speed of 4, ample for the detour.
    for (int i = 0; i < 200; i++) {
      rat->m_EntityGo->SetForward((hero->GetPos() - rat->GetPos()).Flat());  // as its mind does
      World::Advance(0.025f);
    }
    move->EndMove();
    // The offset angle turns the figure while it goes round something; if it outlasted the move,
    // the monster would keep looking aside.
    EXPECT_EQ(rat->monsterInfo->offsetAngle, 0);
    return Vector3::Distance(rat->GetPos(), hero->GetPos());
  };
  auto goOn = [&] { move->StartMove(4, 0, false, true, 2); };
  auto chase = [&] { move->Chase(4, 2); };
  // A distance of 20 in 5 s is again a speed of 4, so the three ways of moving compare fairly.
  auto cover = [&] { move->StartDistanceMove(0, 20, 5, true, 2, true); };
  // Stopped at the wall, it stays at least 8 - 2.75 = 5.25 away.
  EXPECT_GT(walk("attack_rush", goOn), 4.5f);  // who charges doesn't
  NavMesh::OfLevel();                          // it is there in time
  EXPECT_LT(walk("walk", goOn), 2.5f);
  EXPECT_LT(walk("attack_rush", chase), 2.5f);
  EXPECT_LT(walk("walk", cover), 2.5f);
  hero->m_EntityGo->GetOrAdd<CharacterController>();
  BattleLogicManager::Instance()->AddEntity(hero.get());
  // With no distance to keep, only the hero's body can stop the chase, which is why he has a
  // controller and is registered first.
  EXPECT_GT(walk("attack_rush", [&] { move->Chase(4, 0); }), 0.9f);  // and not into him

  rat->m_EntityGo->SetPosition(Vector3::zero);
  chase();
  World::AdvanceFor(0.5f);
  EXPECT_NE(rat->monsterInfo->offsetAngle, 0);
  // One in front is closer than the 2 that the chase keeps, so the detour ends at once.
  hero->m_EntityGo->SetPosition(rat->GetPos() + Vector3::forward);
  World::Advance(0.025f);
  EXPECT_EQ(rat->monsterInfo->offsetAngle, 0);  // it looks at who has come to it

  // Facing away with a limited turning speed, it has not turned far enough in 0.5 s to set off.
  rat->monsterInfo->RotateSpeed = 180;
  rat->m_EntityGo->SetPosition(Vector3::zero);
  rat->m_EntityGo->SetForward(-Vector3::forward);
  HeroAt(8);
  chase();
  World::AdvanceFor(0.5f);
  EXPECT_LT(rat->GetPos().Length(), 0.01f);  // it turns first
}

// The first wall's face is at x = -1.92 and the second begins at 0, so the gap is 1.92 wide. A
// body of radius 0.64 takes 1.28 and fits; two side by side would need 2.56. The two chase first
// the same way and then towards each other, and each must get more than 3 beyond the middle on its
// own side.
TEST_F(AdditiveMoveTest, TwoDoNotHoldEachOtherInAGap) {
  Box(TagManager::FloorLayer, {0, -0.5f, 0}, {40, 1, 40});
  Box(TagManager::WallLayer, {-2.42f, 1, 0}, {1, 2, 30});
  Box(TagManager::WallLayer, {2, 1, 0}, {4, 2, 0.5f});  // one has room beside it, two haven't
  hero->m_EntityGo->SetPosition({-1.4f, 0, 12});
  auto friendBehind = MakeHero();
  friendBehind->m_EntityGo->SetPosition({-1.4f, 0, -12});
  auto other = MakeMonster();
  other->CheckFloor = false;
  other->m_ActorCtrl->additiveMove = other->m_EntityGo->Add<AdditiveMove>();
  other->m_ActorCtrl->additiveMove->SetEntity(other.get());
  for (auto* one : {rat.get(), other.get()}) {
    one->m_EntityGo->Add<CharacterController>()->radius = 0.64f;
    BattleLogicManager::Instance()->AddEntity(one);
  }
  NavMesh::OfLevel();  // it is there in time
  for (auto* aim : {hero.get(), friendBehind.get()}) {
    const bool isFromBehind = aim == hero.get();  // or it comes towards the rat
    rat->m_EntityGo->SetPosition({-1.28f, 0, -1.5f});
    other->m_EntityGo->SetPosition({0, 0, isFromBehind ? -1.2f : 1.5f});
    for (auto* one : {rat.get(), other.get()}) one->m_ActorCtrl->additiveMove->Chase(3, 2);
    for (int i = 0; i < 160; i++) {
      // Set before each step, so that both keep their aims for the whole run, whatever else
      // chooses targets meanwhile.
      rat->SetLockTarget(hero.get());
      other->SetCurrentAttractionPlayer(aim);
      other->SetLockTarget(aim);
      World::Advance(0.025f);
    }
    EXPECT_GT(rat->GetPos().z, 3);
    EXPECT_GT(other->GetPos().z * (isFromBehind ? 1 : -1), 3);
  }
}

// The third argument of StartMove switches the body off for the move. EndMove gives it back to the
// living and leaves it off for the dead. The living case runs first, so the second round begins
// with the body on again.
TEST_F(AdditiveMoveTest, WhoDiesInACutOffMoveIsInNobodysWay) {
  auto body = rat->m_EntityGo->Add<CharacterController>();
  World::Advance(0.025f);
  for (bool dies : {false, true}) {
    move->StartMove(4, 0, true, false, 0);
    EXPECT_FALSE(body->Enabled());
    rat->monsterInfo->IsDie = dies;
    move->EndMove();
    EXPECT_EQ(body->Enabled(), !dies);
  }
}

// 2 in 0.4 s is a speed of 5, so 0.1 s covers 0.5. At 90 degrees from +z the way leads along +x.
// The 0.7 s in all would carry it to 3.5 if it did not stop at 2.
TEST_F(AdditiveMoveTest, GoesADistanceInItsTime) {
  rat->SetLockTarget(nullptr);
  move->StartDistanceMove(90, 2, 0.4f, false, 0, false);
  World::Advance(0.1f);
  EXPECT_NEAR(rat->GetPos().x, 0.5f, 0.001f);
  for (int i = 0; i < 6; i++) World::Advance(0.1f);
  EXPECT_NEAR(rat->GetPos().x, 2, 0.001f);
}

// The pull takes 0.1 s: half the way after the first step, exactly at the holder after the second.
TEST_F(AdditiveMoveTest, IsPulledToWhoHoldsIt) {
  auto holder = MakeMonster();
  holder->grabPoint = holder->m_EntityGo;
  holder->GrabEntity = rat.get();
  move->HandleGrab(holder.get());
  holder->m_EntityGo->SetPosition({0, 0, 2});
  World::Advance(0.05f);
  EXPECT_NEAR(rat->GetPos().z, 1, 0.001f);
  World::Advance(0.05f);
  EXPECT_EQ(rat->GetPos().z, 2);

  auto floor = SceneObject::Create("floor")->Add<BoxCollider>();
  floor->object->layer = TagManager::FloorLayer;
  floor->object->SetPosition({0, -0.5f, 2});
  holder->m_EntityGo->SetPosition({0, 1, 2});
  // Even with the floor check on again, the held one stays at the holder's height of 1 and is not
  // set down on the floor.
  rat->CheckFloor = true;  // by what had thrown it into the air
  World::Advance(0.05f);
  EXPECT_EQ(rat->GetPos().y, 1);
  move->EndGrab();
  EXPECT_FALSE(holder->GrabEntity);
  EXPECT_TRUE(rat->CheckFloor);
}

TEST_F(AdditiveMoveTest, StaysInTheFightingArea) {
  auto area = SceneObject::Create("area")->Add<BoxCollider>();
  area->object->layer = TagManager::FightingAreaLayer;
  area->size = {10, 8, 10};
  area->isTrigger = true;
  AppGlobal::IsCheckFightingArea = true;
  rat->m_EntityGo->SetPosition({0, 0, 3});
  // This step lets the move take note of a place inside the area, which reaches to z = 5. From 20
  // the rat is put back there, not to the nearest edge.
  World::Advance(0.05f);
  rat->m_EntityGo->SetPosition({0, 0, 20});
  World::Advance(0.05f);
  // The flag is static; it is cleared before the check so that it does not reach into later tests.
  AppGlobal::IsCheckFightingArea = false;
  EXPECT_EQ(rat->GetPos().z, 3);
}

}  // namespace
