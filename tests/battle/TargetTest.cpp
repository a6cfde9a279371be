/*
 * Checks whom the battle manager picks: the hero's lock, the search around a fighter, the foes
 * that monsters go for, and some special queries. The fixture registers a hero at the origin and
 * the monsters that a test adds; Add numbers them from 1, and NumberOf turns a lock or a find back
 * into that number, so that expectations read as plain numbers. The tests then ask the manager
 * directly. Locks and threats persist between the calls of a test, so the order of its checks
 * matters.
 */
#include "app/GameAppStateManager.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "player/moves/MoveControl.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// A hero who looks ahead, along z, and so does the camera; monsters around him.
class TargetTest : public BattleTest {
 protected:
  using Entities = BattleLogicManager::Entities;

  TargetTest() {
    hero = MakeHero();
    hero->roleInfo->Kyv2NewCamp = Data::CampFRIENDLY;
    // Push writes the joystick into this control, so it has to be there before a test steers.
    hero->m_ActorCtrl->_moveCtrl = hero->m_EntityGo->Add<MoveControl>();
    AppGlobal::m_MainPlayer = hero.get();
    battle->AddEntity(hero.get());
    auto eye = SceneObject::Create("eye");
    eye->tag = "MainCamera";
    eye->Add<Camera>();
  }
  // Runs before the members are destroyed, so the global never points to a hero who is gone.
  ~TargetTest() override { AppGlobal::m_MainPlayer = nullptr; }

  // The returned pointer stays good when more are added: the vector may move its unique_ptrs, but
  // the monsters stay where they are.
  EntityMonsterNormal* Add(Vector3 place, int32 kind = kRat, Data::Camp camp = Data::CampENERMY) {
    auto* monster = monsters.emplace_back(MakeMonster(kind)).get();
    monster->monsterInfo->Kyv2NewCamp = camp;
    // The size after the insertion, so ids start at 1 and agree with NumberOf.
    monster->monsterInfo->FightObjId = monsters.size();
    Place(monster, place);
    return monster;
  }
  void Place(EntityBase* entity, Vector3 place) {
    entity->m_EntityGo->SetPosition(place);
    // Searches go by these spheres. One of radius 0.5 sits at the fighter's own position.
    entity->GetHitAreaDatas.push_back({entity, entity->m_EntityGo, Vector3::zero, 0.5f, "body"});
    battle->AddEntity(entity);
  }
  void Push(Vector2 stick) { hero->m_ActorCtrl->_moveCtrl->nowDirect = stick; }

  // Which monster, from 1; 0 is none.
  size_t NumberOf(Handle<EntityBase> entity) const {
    for (size_t i = 0; i < monsters.size(); i++)
      if (entity == Handle<EntityBase>(monsters[i].get())) return i + 1;
    // The hero and the crate also give 0, just as no lock does, so a test that must tell them
    // apart has to ask separately.
    return 0;
  }

  const Ptr<BattleLogicManager> battle = BattleLogicManager::Instance();
  std::unique_ptr<EntityPlayerMain> hero;
  std::vector<std::unique_ptr<EntityMonsterNormal>> monsters;
};

// Number 1 is about 12 away, behind, and number 2 is 15 away, ahead. The friend, the dead one and
// the one who ignores locks are all nearer than these and must be passed over.
TEST_F(TargetTest, TheHeroStrikesAtTheNearestThatItsLockAllows) {
  Add({1, 0, -12});
  Add({0, 0, 15});
  Add({3, 0, 45});
  Add({0, 0, 2}, kRat, Data::CampFRIENDLY);
  Add({0, 0, 3})->monsterInfo->IsDie = true;
  Add({0, 0, 4})->IgnoreLock = true;
  Add({10.1f, 0, 10.1f});  // nearer than who is straight ahead, but beside the way
  const struct {
    int32 lockType;
    Vector2 stick;
    // For lock type 4 the range decides: 14 is too short for number 2 at 15, and 16 reaches it.
    int32 range;
    size_t target;
  } cases[] = {
      {0, {}, 0, 1},         // all around, when the joystick rests
      {0, {0, 1}, 0, 2},     // ahead
      {1, {0, 1}, 0, 1},     //
      {2, {0, 1}, 0, 0},     //
      {3, {}, 0, 0},         //
      {3, {0, -1}, 0, 1},    // behind
      {4, {0, 1}, 14, 0},    //
      {4, {0, 1}, 16, 2},    //
      {7, {0, 1}, 0, 0},     // there is none
      {-1, {0, 1}, 100, 0},  //
  };
  for (auto& [lockType, stick, range, target] : cases) {
    SCOPED_TRACE(testing::Message() << lockType << " " << stick.y << " " << range);
    // Starts from a lock that no search would give. If a call left it untouched, the number would
    // be 0 as for no lock, which is why the last line of the loop asks for the hero himself.
    hero->SetLockTarget(hero.get());
    Push(stick);
    battle->BattleLockTarget(hero.get(), lockType, range);
    EXPECT_EQ(NumberOf(hero->LockTarget()), target);
    EXPECT_FALSE(hero->LockTarget() == Handle<EntityBase>(hero.get()));
  }
  Push({1, 0});
  battle->BattleLockTarget(hero.get(), 2, 0);
  EXPECT_GT(hero->m_EntityGo->Forward().x, 0.99f);  // follows the joystick

  // With locking switched off, type 1, which found number 1 above, finds nobody and also drops the
  // old lock.
  battle->canLockEnemy = false;
  hero->SetLockTarget(hero.get());
  battle->BattleLockTarget(hero.get(), 1, 0);
  EXPECT_FALSE(hero->LockTarget());
}

TEST_F(TargetTest, SeesWhoStandsExactlyBehind) {
  // At 180 degrees from where he looks, the very end of the range of angles.
  Add({0, 0, -4});
  EXPECT_TRUE(battle->SearchTarget(hero.get(), false, 40, true));
}

TEST_F(TargetTest, AnOpponentsCopyFindsOurs) {  // or his spirits strike beside him
  auto* ours = Add({0, 0, 4}, kRat, Data::CampFRIENDLY);
  // With the hero on the other side, a monster of the friendly camp becomes his foe.
  hero->roleInfo->Kyv2NewCamp = Data::CampENERMY;
  auto found = battle->SearchTarget(hero.get(), false, 40, true);
  ASSERT_TRUE(found);
  EXPECT_EQ(found->entity, Handle<EntityBase>(ours));

  // The state is static and would outlive this test, so the old value is kept and put back at the
  // end.
  const auto state = std::exchange(GameAppStateManager::mCurrentGameAppState, GameAppState::BattlePVP);
  hero->bIsNetPlayer = true;
  battle->PlayerLockTarget(hero.get(), 0);
  EXPECT_EQ(hero->LockTarget(), Handle<EntityBase>(ours));  // in a duel, too, where a monster may be nearer than we are
  GameAppStateManager::mCurrentGameAppState = state;
}

TEST_F(TargetTest, ObjectsAreTheLastChoiceAndBossesAreLarge) {
  EntitySceneObj crate;
  crate.m_EntityGo = SceneObject::Create("crate");
  crate.sceneObjInfo->Kyv2NewCamp = Data::CampNEUTRAL;
  crate.sceneObjInfo->unitType = UnitType::SceneObject;
  Place(&crate, {0, 0, 5});
  // The last argument of SearchTarget leaves objects out, so the flag is turned round here.
  auto found = [&](bool withObjects) { return battle->SearchTarget(hero.get(), false, 40, !withObjects); };
  EXPECT_EQ(found(true)->entity, Handle<EntityBase>(&crate));
  EXPECT_FALSE(found(false));

  auto* boss = Add({0, 0, 45}, kBoss);
  EXPECT_FALSE(found(false));
  // The boss itself is 45 away, beyond the 40 that are searched. A tail at 39 does not bring it
  // in, but one at 36 does, and then it is preferred to the crate, which is only 5 away.
  for (float z : {39.0f, 36.0f}) {
    auto tail = SceneObject::Create("tail");
    tail->SetPosition({0, 0, z});
    boss->GetHitAreaDatas.push_back({boss, tail, Vector3::zero, 2, "tail"});
    auto sphere = found(true);
    EXPECT_EQ(sphere->entity == Handle<EntityBase>(boss), z == 36.0f);
  }
  // What is found is the single sphere: its parent is the tail at 36, not the middle of the boss.
  EXPECT_EQ(found(true)->parent->Position().z, 36);
}

TEST_F(TargetTest, TurnsTowardsItsTarget) {
  auto* rat = Add({5, 0, 0});
  SceneObject::Create(EntityBase::BIP_POINT, rat->m_EntityGo);
  Time::deltaTime = 0.1f;
  // 180 degrees a second for 0.1 s make 18 a call. The fifth call arrives at 90, and the sixth
  // must not go past it.
  for (float angle : {18, 36, 54, 72, 90, 90}) {
    battle->updateDirection(rat, hero.get(), 180);
    EXPECT_NEAR(hero->m_EntityGo->EulerAngles().y, angle, 0.01f);
  }
  // The rat now stands at 0 degrees, but with closeLock set the hero stays at 90.
  hero->closeLock = true;
  rat->m_EntityGo->SetPosition({0, 0, 5});
  battle->updateDirection(rat, hero.get(), 180);
  EXPECT_NEAR(hero->m_EntityGo->EulerAngles().y, 90, 0.01f);
}

TEST_F(TargetTest, LocksGoRoundByDistanceAndView) {
  Add({0, 0, 30});
  Add({0, 0, -20});  // unseen
  Add({0, 0, 10});
  Add({0, 0, 5})->mGlobalStrValue.clear();  // asleep
  Add({0, 0, 15});
  // Each call moves the lock on by one, so it cannot be asked twice for the same answer.
  auto next = [&] { return NumberOf(battle->GetLockTarget()); };
  EXPECT_FALSE(battle->NowLockTarget());
  // A braced list is evaluated from left to right, so the calls happen in the order written.
  // Distances are 10, 15, 20 and 30, then it starts again; the sleeper at 5 never has a turn.
  EXPECT_EQ((std::vector{next(), next(), next(), next(), next()}), (std::vector<size_t>{3, 5, 2, 1, 3}));

  // The lock has come round to number 3, so the loss of number 5 does not touch it.
  battle->RemoveEntity(monsters[4].get());
  EXPECT_EQ(NumberOf(battle->NowLockTarget()), 3u);
  battle->RemoveEntity(monsters[2].get());
  EXPECT_EQ(NumberOf(battle->NowLockTarget()), 2u);  // the next best
  Push({0, 1});
  // The manager's lock goes before the joystick: the stick points ahead, yet he takes number 2 and
  // turns round to it.
  battle->PlayerLockTarget(hero.get(), 0);
  EXPECT_EQ(NumberOf(hero->LockTarget()), 2u);
  EXPECT_LT(hero->m_EntityGo->Forward().z, -0.99f);

  // Only the scene object goes; the manager is not told. The lock has to notice and pass to number
  // 1.
  DestroyNow(monsters[1]->m_EntityGo);
  EXPECT_EQ(NumberOf(battle->NowLockTarget()), 1u);
  monsters[0]->canBeLock = false;
  EXPECT_FALSE(battle->GetLockTarget());
  EXPECT_FALSE(battle->HaveTarget());
  // A lock set by hand holds even for one who can no longer be picked.
  battle->lockPoint = monsters[0].get();
  battle->PlayerLockTarget(hero.get(), 0);
  EXPECT_EQ(NumberOf(hero->LockTarget()), 1u);
}

TEST_F(TargetTest, ALockOutlastsSleepersWhoComeLater) {
  Add({0, 0, 10});
  EXPECT_EQ(NumberOf(battle->GetLockTarget()), 1u);
  // Nearer than the locked one, but asleep. With a single candidate the lock goes round to the
  // same monster.
  Add({0, 0, 5})->mGlobalStrValue.clear();
  EXPECT_EQ(NumberOf(battle->GetLockTarget()), 1u);
}

TEST_F(TargetTest, MonstersGoForWhoAngersThemMost) {
  auto* rat = Add({0, 0, 5});
  battle->SelectPlayer(rat);
  EXPECT_EQ(rat->CurrentAttractionPlayer(), Handle<EntityBase>(hero.get()));

  auto* near = Add({0, 0, 7}, kRat, Data::CampFRIENDLY);
  auto* far = Add({0, 0, 9}, kRat, Data::CampFRIENDLY);
  // The highest threat wins. On a tie the earlier one stays: the hero at 5 and 5, though the other
  // is nearer to the rat, and the first ally at 6 and 6.
  const struct {
    float hero, near, far;
    EntityBase* target;
  } cases[] = {
      {0, 0, 0, hero.get()}, {5, 5, 0, hero.get()}, {5, 6, 0, near}, {0, 6, 6, near}, {0, 6, 7, far},
  };
  for (auto& [ofHero, ofNear, ofFar, target] : cases) {
    // Threats are built anew for each case; the index operator below creates the entries.
    rat->attractionPlayers.clear();
    rat->attractionPlayers[hero.get()].SetThreat(ofHero);
    rat->attractionPlayers[near].SetThreat(ofNear);
    rat->attractionPlayers[far].SetThreat(ofFar);
    battle->SetTarget(rat);
    EXPECT_EQ(rat->CurrentAttractionPlayer(), Handle<EntityBase>(target));
  }
  battle->ClearSelectPlayer(hero.get(), 1);
  // Only the hero's entry goes; the two allies keep theirs.
  EXPECT_EQ(rat->attractionPlayers.size(), 2u);

  battle->SelectPlayer(near);  // an ally in a fight leaves players alone
  EXPECT_EQ(near->CurrentAttractionPlayer(), Handle<EntityBase>(rat));

  auto ally = MakeHero();  // who was there first is far behind
  ally->roleInfo->Kyv2NewCamp = Data::CampFRIENDLY;
  // 1 away from the rat, while the hero is 5 away. With no threats left, the nearer player is
  // taken.
  Place(ally.get(), {0, 0, 6});
  rat->attractionPlayers.clear();
  battle->SetTarget(rat);
  EXPECT_EQ(rat->CurrentAttractionPlayer(), Handle<EntityBase>(ally.get()));
}

TEST_F(TargetTest, OnlySoManyMonstersComeClose) {
  // Ids follow this order, so id 1 is 5 away and id 6 is 8 away.
  for (float z : {5, 1, 4, 2, 3, 8}) Add({0, 0, z});
  BattleSceneManager::Instance()->mfRadiusBtwPlayerAndMonster = 6;
  BattleSceneManager::Instance()->mnRadiusBtwPlayerAndMonsterCount = 3;
  battle->UpdateBattleInfo();
  std::string far;
  for (uint64 id = 1; id <= 6; id++) far += battle->InFarFromPlayerScope(id) ? 'x' : '.';
  // Five are within 6, but only three may come close: those at 1, 2 and 3. The ones at 5 and 4,
  // ids 1 and 3, are told to keep off, while id 6 is outside the circle and not counted.
  EXPECT_EQ(far, "x.x...");
}

TEST_F(TargetTest, SpecialChoices) {
  Add({0, 0, 9})->monsterInfo->SetHp(500);
  Add({0, 0, 3});
  Add({0, 0, 6}, kBoss)->mGlobalStrValue.clear();
  Add({0, 0, 1}, kRat, Data::CampFRIENDLY);
  const auto enemy = Data::CampENERMY, neutral = Data::CampNEUTRAL;
  auto* ally = monsters[3].get();
  // From the ally at 1, number 2 is 2 away and number 1 is 8 away; the flag turns the choice from
  // the nearer to the farther.
  EXPECT_EQ(NumberOf(battle->ForceLockEnemy(ally, kRat, false, enemy)), 2u);
  EXPECT_EQ(NumberOf(battle->ForceLockEnemy(ally, kRat, true, enemy)), 1u);
  // The camp is meant as seen by the one who asks: for an enemy monster the enemy is the friendly
  // rat.
  EXPECT_EQ(NumberOf(battle->ForceLockEnemy(monsters[0].get(), kRat, false, enemy)), 4u);
  EXPECT_FALSE(battle->ForceLockEnemy(ally, kRat, false, neutral));
  // The boss is found although it sleeps, unlike in the lists of enemies below.
  EXPECT_EQ(NumberOf(battle->GetNearFridentEnemy(kBoss, enemy, ally)), 3u);
  // Number 1 is both the farthest rat and the only wounded one, so all three ways of choosing lead
  // to it.
  EXPECT_EQ(NumberOf(battle->ChooseTarget(ally, 1)), 1u);
  EXPECT_EQ(NumberOf(battle->ChooseTarget(ally, 2)), 1u);
  EXPECT_EQ(NumberOf(battle->ChooseTarget(ally, 3)), 1u);
  monsters[0]->monsterInfo->SetHp(1000);
  EXPECT_FALSE(battle->ChooseTarget(ally, 2));  // all are at full health
  // Sorted by distance, not by the order of joining, and a distance of exactly 9 is still inside.
  // The sleeping boss at 6 is left out.
  EXPECT_EQ(battle->GetEnemy(nullptr, 9), (Entities{monsters[1].get(), monsters[0].get()}));
  EXPECT_EQ(battle->GetEnemy(nullptr, 8), Entities{monsters[1].get()});
  // The friendly camp itself has just two here, the hero and number 4; three stand against it.
  EXPECT_EQ(battle->GetNumber_EntityByCamp(Data::CampFRIENDLY, true), 3);
  // Number 1 stands at 9, so a point is taken up to a distance of 1 and free beyond that.
  EXPECT_TRUE(battle->IsEntityInPos({0, 0, 10}));
  EXPECT_FALSE(battle->IsEntityInPos({0, 0, 10.1f}));
}

}  // namespace
