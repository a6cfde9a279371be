/*
 * Strikes targets with areas, spheres, lines and traps through BattleLogicManager and counts who
 * is hit. Starting an attack opens a new round, updating it finds bodies in reach and queues their
 * hits, and UpdateHurts lets the queued ones land one at a time. Finding and landing are thus
 * separate, and the tests look at both: how many are found in an update, in which order they land,
 * and what happens when an attack ends or a target leaves in between.
 */
#include "battle/action/AttackEventData.h"
#include "battle/flow/BattleLogicManager.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Time.h"
#include "level/traps/XoqTrapItemData.h"
#include "tests/battle/Battle.h"

namespace {

// Notes the order in which everybody is hit.
class Target : public EntityMonsterNormal {
 public:
  // Shared by all targets, so that the order among them can be seen; the fixture empties both
  // lists for each test.
  static inline std::vector<Handle<EntityBase>> hits;
  static inline std::vector<int32> reductions;
  // Replaces the real reaction, so a hit costs no life and a target can be struck again and again.
  // DirectHurt notes the hit without a reduction.
  void BeHitted(Handle<EntityBase>, Ptr<Data::SkillHurt>, Vector3, bool, int32 reduceByEmission, bool) override {
    hits.push_back(this);
    reductions.push_back(reduceByEmission);
  }
  void DirectHurt(Ptr<Data::SkillHurt>, bool, Handle<EntityBase>, int32) override { hits.push_back(this); }
};

class AttackTest : public BattleTest {
 protected:
  AttackTest() {
    // The single row in the table: 5 is a valid hurt id here and 6 is not.
    Put<Data::SkillHurt>("skill_hurt", {"id: 5 skill_level: 1 hitpower: -1"});
    data->loadSkillHurtData();
    hero = MakeHero();
    Target::hits.clear();
    Target::reductions.clear();
  }

  // The reference stays valid while more targets are added, since the vector holds pointers and
  // not the targets themselves. The body is one sphere, by default of radius 0.5.
  Target& AddTarget(Vector3 place, float radius = 0.5f) {
    Target& target = *targets.emplace_back(MakeMonster<Target>());
    target.m_EntityGo->SetPosition(place);
    target.GetHitAreaDatas.push_back({&target, target.m_EntityGo, Vector3::zero, radius, "body"});
    battle->AddEntity(&target);
    return target;
  }

  ActionAttackAreaEventData Area(AttackAreaPoint point) {
    ActionAttackAreaEventData data;
    data.entity = hero.get();
    data.hurtID = 5;
    data.points = {point};
    return data;
  }
  ActionAttackAreaEventData Sphere(float radius) { return Area({{}, {}, AreaType::Sphere, {radius, 0, 0}, radius}); }

  // Lets the queued hits land until a call brings no new one, and returns their number. It empties
  // the list first, so hits that landed earlier do not count.
  size_t Land() {  // hits that wait
    Target::hits.clear();
    for (size_t landed = 0;; landed++) {
      battle->UpdateHurts();
      if (Target::hits.size() == landed) return landed;
    }
  }

  const Ptr<BattleLogicManager> battle = BattleLogicManager::Instance();
  std::unique_ptr<EntityPlayerMain> hero;
  std::vector<std::unique_ptr<Target>> targets;
};

// Twelve targets stand within reach and one far outside. An update finds at most 10, and one start
// hits each target once, so the counts are 10, 2 and 0. Each hit that lands is reduced by 20 more
// than the one before: 0, 20, 40. After three of the twelve, 9 still wait.
TEST_F(AttackTest, HitsEachOnceAndLetsOneLandInAFrame) {
  for (int32 i = 0; i < 12; i++) AddTarget({0, 0, 1});
  AddTarget({0, 0, 9});
  ActionAttackAreaEventData attack = Sphere(1);
  attack.EmissionReduceByEnemy = 20;
  battle->UpdateAttack(attack);  // has not begun
  battle->StartAttack(hero.get(), attack);
  battle->UpdateAttack(attack);
  EXPECT_EQ(hero->CurHitNum, 10);
  battle->UpdateAttack(attack);
  EXPECT_EQ(hero->CurHitNum, 2);
  battle->UpdateAttack(attack);
  EXPECT_EQ(hero->CurHitNum, 0);

  battle->UpdateHurts();
  EXPECT_EQ(Target::hits, std::vector<Handle<EntityBase>>{targets[11].get()});  // who came last
  battle->UpdateHurts();
  battle->UpdateHurts();
  EXPECT_EQ(Target::reductions, (std::vector{0, 20, 40}));
  EXPECT_EQ(Land(), 9u);

  // A new start forgets who was hit, so the same targets are found again. Ending the attack in a
  // later frame stops further finds but leaves the 10 that wait in the queue.
  battle->StartAttack(hero.get(), attack);
  battle->UpdateAttack(attack);
  EXPECT_EQ(hero->CurHitNum, 10);
  Time::frameCount++;
  battle->EndAttack(hero.get());
  EXPECT_EQ(Land(), 10u) << "whom it has hit isn't hurt";
  battle->UpdateAttack(attack);
  EXPECT_EQ(hero->CurHitNum, 0);
}

TEST_F(AttackTest, ABlowTurnsAPointOfTheFighterAndNeverHim) {
  hero->m_EntityGo->SetForward({1, 0, 0});
  ActionAttackAreaEventData attack = Sphere(1);
  // A name that is not found must not fall back to the fighter's own object, or the start of the
  // blow would turn him.
  attack.hitDirectionParent = "body";  // he has none
  battle->StartAttack(hero.get(), attack);
  EXPECT_NEAR(hero->GetForward().x, 1, 0.001f);
}

// A body is hit when its sphere of 0.5 touches the shape. The sphere of 1 thus reaches 1.5; the
// turned box covers z from 0 to 4 and x to 0.5, so it reaches 4.5 and 1; the line from 0 to 3 with
// radius 0.5 reaches 1 around itself, also behind its start.
TEST_F(AttackTest, ShapesReachTheSpheresOfBodies) {
  const AttackAreaPoint box{{0, 0, 2}, {0, 90, 0}, AreaType::Cube, {4, 1, 1}};  // turned: 4 along z
  const struct {
    Vector3 at;
    bool inSphere, inBox, inLine;
  } cases[] = {
      {{0, 0, 1.4f}, true, true, true},      // of radius 0.5
      {{0, 0, 1.6f}, false, true, true},     // beyond the sphere
      {{0, 0, 4.4f}, false, true, false},    // the line ends at 3, and reaches 1 further
      {{0, 0, 3.9f}, false, true, true},     //
      {{0.9f, 0, 2}, false, true, true},     //
      {{1.1f, 0, 2}, false, false, false},   //
      {{0, 0, -0.6f}, true, false, true},    // behind
      {{0, 0, -1.6f}, false, false, false},  //
  };
  for (auto& [at, inSphere, inBox, inLine] : cases) {
    SCOPED_TRACE(testing::Message() << at.x << " " << at.z);
    // Removes the target of the last case, which would otherwise be struck and counted too.
    battle->Clear();
    AddTarget(at);
    auto strikes = [&](ActionAttackAreaEventData attack) {
      // Each strike starts anew, so the one target can be hit by every shape in turn.
      battle->StartAttack(hero.get(), attack);
      battle->UpdateAttack(attack);
      return Land() == 1;
    };
    EXPECT_EQ(strikes(Sphere(1)), inSphere);
    EXPECT_EQ(strikes(Area(box)), inBox);

    ActionAttackLineData line;
    line.entity = hero.get();
    line.hurtID = 5;
    line.endDeltaPos = {0, 0, 3};
    line.radius = 0.5f;
    battle->StartLineAttack(line);
    battle->UpdateLineAttack(line);
    EXPECT_EQ(Land() == 1, inLine);
  }
}

TEST_F(AttackTest, TheLeavingAndTheDeadAreOut) {
  Target& leaving = AddTarget({});
  AddTarget({});
  AddTarget({}).monsterInfo->IsDie = true;
  ActionAttackSphereData attack;
  attack.entity = hero.get();
  attack.hurtID = 5;
  attack.CurrentRadius = 1;
  battle->StartSphereAttack(attack);
  // It leaves after the start and before the update, so the update must go by who is there now and
  // not by who was there at the start.
  battle->RemoveEntity(&leaving);
  battle->UpdateSphereAttack(attack);
  EXPECT_EQ(Land(), 1u);
  // An attack without a hurt row must not block the queue: the valid one after it still lands.
  attack.hurtID = 6;  // that there is not
  battle->StartSphereAttack(attack);
  battle->UpdateSphereAttack(attack);
  attack.hurtID = 5;
  battle->StartSphereAttack(attack);
  battle->UpdateSphereAttack(attack);
  battle->UpdateHurts();
  EXPECT_EQ(Land(), 1u);
}

// The two with 100 HP are weak enough and the one with 1000 is not. Of the weak ones the last
// added is taken, and further updates of the same attack take nobody else.
TEST_F(AttackTest, AnExecutionTakesOne) {
  for (int32 i = 0; i < 3; i++) AddTarget({0, 0, 1}).monsterInfo->SetHp(i == 2 ? 1000 : 100);
  ActionAttackAreaEventData attack = Sphere(1);
  attack.attackAreaType = AttackAreaType::Killed;
  battle->StartAttack(hero.get(), attack);
  for (int32 frame = 0; frame < 3; frame++) battle->UpdateAttack(attack);
  EXPECT_FALSE(targets[0]->monsterInfo->IsDie);
  EXPECT_TRUE(targets[1]->monsterInfo->IsDie);
  EXPECT_FALSE(targets[2]->monsterInfo->IsDie);  // too healthy
}

// The trap's turn of 90 degrees carries its points from +z to +x, so the target at x = 2 is hit
// and the one at z = 2 is not. Both spheres touch the same target, and the trap strikes twice, but
// the list passed in remembers who was hurt, so there is one hit. Whoever calls TrapHurt must keep
// that list between calls.
TEST_F(AttackTest, TrapsHurtWhoeverStandsInThem) {
  AddTarget({2, 0, 0});
  AddTarget({0, 0, 2});
  XoqTrapItemData trap;
  trap.rotation = Quaternion::Euler(0, 90, 0);
  trap.hurtID = 5;
  trap.dataArea = {{{0, 0, 2}, 0.6f}, {{0, 0, 2.5f}, 0.6f}};
  BattleLogicManager::Entities hurt;
  battle->TrapHurt(trap, hurt);
  battle->TrapHurt(trap, hurt);
  EXPECT_EQ(Target::hits, std::vector<Handle<EntityBase>>{targets[0].get()});
}

}  // namespace
