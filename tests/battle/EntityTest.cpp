/*
 * Exercises what entities share whatever their kind: points and areas attached to a model, mounts,
 * grabbing, target locks, shadows and movement. A bare entity stands in for heroes and monsters
 * and records its events, so the outcome can be read without a state machine. The fixture
 * registers one set of action data under the name "model", and GiveModel builds a matching object
 * tree and attaches that data to it. Tests that need no model leave it out, which also shows the
 * fallbacks.
 */
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/TagManager.h"
#include "engine/physics/Collider.h"
#include "tests/battle/Battle.h"

namespace {

// An entity that keeps the events it is sent.
class Actor : public EntityBase {
 public:
  Actor() { unit.owner = this; }
  UnitBaseInfo unit;
  std::vector<StateEventType> events;
  // The base method is const but hands out a changeable unit, hence the cast. The unit lives
  // inside the actor, so the handle is of use only as long as the actor.
  Handle<UnitBaseInfo> GetUnitInfo() const override { return const_cast<UnitBaseInfo*>(&unit); }
  void SendEvent(StateEventType event, const Args&) override { events.push_back(event); }
};

class EntityTest : public BattleTest {
 protected:
  // A file with a point "top" and a hit sphere, both above the bone "Bip001".
  EntityTest() {
    RoleActionData model;
    model.virtualPointsData = {{"model/Bip001", "top", {0, 2, 0}}};
    model.getHitAreasData = {{"model/Bip001", "body", {0, 1, 0}, 0.5f}};
    model.colliderAreaData = {{"model", "shell", AreaType::Cube, {}, 0, {1, 2, 3}, {0, 90, 0}, true}};
    XoqActionEventManager::roleActionDataDic["model"] = model;
  }
  // The dictionary is static and would carry the model over into other tests.
  ~EntityTest() override { XoqActionEventManager::roleActionDataDic.clear(); }

  // The object names have to spell the paths in the data, "model/Bip001", or the points and areas
  // would find no bone to hang on.
  void GiveModel(EntityBase& entity) {
    entity.m_EntityGo = SceneObject::Create("model");
    SceneObject::Create("Bip001", entity.m_EntityGo)->localPosition = {0, 1, 0};
    entity.GetUnitInfo()->CreateActionData("model", &entity);
  }
};

TEST_F(EntityTest, AModelGetsItsPointsAndAreas) {
  Actor actor;
  // Without a model, a point 1.5 above the entity's position is used.
  EXPECT_EQ(actor.EmissionLockPostion(), Vector3(0, 1.5f, 0));
  GiveModel(actor);
  actor.SetPosition({5, 0, 0}, Vector3::right);
  // Height 3 is the bone's 1 plus the point's own 2. The turn to the right changes nothing here,
  // since the offsets lie on the vertical axis.
  EXPECT_EQ(actor.GetVirtualPoint("top")->Position(), Vector3(5, 3, 0));
  // An unknown name gives the entity's own object, not null.
  EXPECT_EQ(actor.GetVirtualPoint("none"), actor.m_EntityGo);
  ASSERT_EQ(actor.GetHitAreaDatas.size(), 1u);
  EXPECT_EQ(actor.GetHitAreaDatas[0].CurPos(), Vector3(5, 2, 0));
  EXPECT_EQ(actor.GetHitAreaDatas[0].entity.Get(), &actor);

  ASSERT_EQ(actor.ColliderAreaDatas.size(), 1u);
  auto shell = actor.ColliderAreaDatas[0];
  EXPECT_FALSE(shell->ActiveSelf());
  EXPECT_EQ(shell->Get<BoxCollider>()->size, Vector3(1, 2, 3));
  actor.OpenColliderArea("shell", true, false);
  EXPECT_TRUE(shell->ActiveSelf());
}

TEST_F(EntityTest, AMountBecomesPartOfItsRider) {
  Actor rider, mount;
  GiveModel(rider);
  GiveModel(mount);
  const auto own = rider.GetVirtualPoint("top");
  // Only the mount has this point, while both have "top". So the checks below show that the
  // rider's own point wins and the mount fills the gaps.
  mount.VirtualPoints["saddle"] = mount.m_EntityGo;
  rider.CombineEntity(&mount);
  EXPECT_EQ(rider.GetHitAreaDatas.size(), 2u);
  // Whatever strikes the mount's area now counts as striking the rider.
  EXPECT_EQ(rider.GetHitAreaDatas[1].entity.Get(), &rider);
  EXPECT_EQ(mount.unit.actionData()->entity.Get(), &rider);
  EXPECT_EQ(rider.GetVirtualPoint("top"), own);
  EXPECT_EQ(rider.GetVirtualPoint("saddle"), mount.m_EntityGo);

  rider.SeparateEntity(&mount);
  ASSERT_EQ(rider.GetHitAreaDatas.size(), 1u);
  // Shows that the area left over is the rider's own and not the mount's: its bone belongs to the
  // rider's model.
  EXPECT_EQ(rider.GetHitAreaDatas[0].parent->Parent(), rider.m_EntityGo);
  EXPECT_EQ(mount.GetHitAreaDatas[0].entity.Get(), &mount);
  EXPECT_EQ(mount.unit.actionData()->entity.Get(), &mount);
}

TEST_F(EntityTest, WhoCanBeGrabbed) {
  using E = StateEventType;
  struct Case {
    UnitBlockType block;
    UnitGrabType grab;
    bool isFrozen, isCaught;
    std::vector<E> attackerGets, defenderGets;
  };
  // The defender has IsBlocking set in all rows, so the block type alone decides whether there is
  // a guard. The last row is frozen as well, yet both sides get their events: the guard is dealt
  // with before freezing is looked at. Freezing without a guard just makes the grab fail silently.
  const Case cases[] = {
      {UnitBlockType::None, UnitGrabType::BodyOne, false, true, {}, {}},
      {UnitBlockType::None, UnitGrabType::UnGrabable, false, false, {}, {}},
      {UnitBlockType::None, UnitGrabType::BodyOne, true, false, {}, {}},
      {UnitBlockType::None, UnitGrabType::BlockStatus, false, false, {}, {}},
      {UnitBlockType::None, UnitGrabType::GrabBreak, false, false, {E::FSM_EVENT_BREAK_GRAB}, {}},
      {UnitBlockType::BlockAll,
       UnitGrabType::BodyOne,
       true,
       false,
       {E::FSM_EVENT_GRAB_BREAK_BLOCK},
       {E::FSM_EVENT_BLOCK_BREAK}},
  };
  for (auto& [block, grab, isFrozen, isCaught, attackerGets, defenderGets] : cases) {
    Actor attacker, defender;
    attacker.startGrab = true;
    defender.unit.blockType = block;
    defender.unit.IsBlocking = true;
    defender.unit.grabType = grab;
    defender.isFrozen = isFrozen;
    EXPECT_EQ(defender.ProcessGrab(&attacker), isCaught);
    EXPECT_EQ(attacker.GrabEntity == Handle<EntityBase>(&defender), isCaught);
    EXPECT_EQ(attacker.events, attackerGets);
    EXPECT_EQ(defender.events, defenderGets);
    // The second attempt is made only after a successful one, and must fail because the defender
    // is already held.
    EXPECT_FALSE(isCaught && defender.ProcessGrab(&attacker));  // one at a time
  }
}

TEST_F(EntityTest, AClosedLockTakesNoNewTarget) {
  Actor monster, hero;
  monster.SetLockTarget(&hero);
  // This flag alone leaves the target already held. With lockLockTarget added, the same call ends
  // with no target at all, and EndSpLock brings the hero back although the test resets neither
  // flag.
  monster.closeLock = true;
  monster.SetLockTarget(&hero);
  EXPECT_EQ(monster.LockTarget().Get(), &hero);
  monster.lockLockTarget = true;
  monster.SetLockTarget(&hero);
  EXPECT_FALSE(monster.LockTarget());
  monster.EndSpLock(&hero);
  EXPECT_EQ(monster.LockTarget().Get(), &hero);
}

TEST_F(EntityTest, Shadows) {
  Actor actor;
  actor.PlaneShadowGO = SceneObject::Create("plane");
  // Returns whether the plane and the projector shadow are shown, in that order. The projector may
  // not exist yet, so it is tested first.
  auto shown = [&](SHADOWTYPE type) {
    actor.UpdateShadowVisible(type);
    const bool isProjected = actor.ProjectorShadowGO && actor.ProjectorShadowGO->ActiveSelf();
    return std::pair(actor.PlaneShadowGO->ActiveSelf(), isProjected);
  };
  EXPECT_EQ(shown(SHADOWTYPE::PROJECTOR), std::pair(true, false));  // for want of a projector
  actor.ProjectorShadowGO = SceneObject::Create("projector");
  EXPECT_EQ(shown(SHADOWTYPE::PROJECTOR), std::pair(false, true));
  EXPECT_EQ(shown(SHADOWTYPE::PLANE), std::pair(true, false));
  EXPECT_EQ(shown(SHADOWTYPE::SHADOWMAP), std::pair(false, false));
  actor.IsInWater = true;
  EXPECT_EQ(shown(SHADOWTYPE::PLANE), std::pair(false, false));
}

TEST_F(EntityTest, FindsRoomAndFloor) {
  Actor actor;
  EXPECT_EQ(actor.GetEmptyPosition(2), Vector3::zero);
  GiveModel(actor);
  actor.SetPosition({0, 0.5f, 0}, Vector3::forward);
  auto wall = SceneObject::Create("wall")->Add<BoxCollider>();
  // The wall fills z from 1 to 2 and is 10 wide, so the spot 2 ahead is taken. The one returned
  // must keep the distance of 2 but lie on the near side, in another direction.
  wall->size = {10, 10, 1};
  wall->object->SetPosition({0, 0, 1.5f});
  auto floor = SceneObject::Create("floor")->Add<BoxCollider>();
  floor->object->layer = TagManager::FloorLayer;
  floor->object->SetPosition({0, -0.5f, 0});

  const Vector3 free = actor.GetEmptyPosition(2);  // not ahead
  EXPECT_NEAR(Vector3::Distance(free, actor.GetPos()), 2, 0.001f);
  EXPECT_LT(free.z, 1);

  actor.SetPosition({0, -0.2f, 0}, Vector3::forward);
  // Starting at -0.2, an unchecked move would end at -1.2; the floor lifts the actor to 0.08
  // instead.
  actor.MoveTransform({0, -1, 0});  // does not sink in
  EXPECT_NEAR(actor.GetPos().y, 0.08f, 0.001f);
}

}  // namespace
