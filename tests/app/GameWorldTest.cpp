#include "app/GameWorld.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"

namespace {

// An entity of any kind that writes down what happens to it.
template <class Kind>
class Actor final : public Kind {
 public:
  Actor(UnitType type, int32 property, uint64 fightId = 0, Vector3 pos = {}) : pos(pos) {
    info.unitType = type;
    info.property_id = property;
    info.FightObjId = fightId;
  }
  Handle<UnitBaseInfo> GetUnitInfo() const override { return const_cast<UnitBaseInfo*>(&info); }
  Vector3 GetPos() const override { return pos; }
  void OnEnterWorld() override { story += "enter "; }
  void OnLeaveWorld() override { story += "leave "; }
  void logicDie() { story += "die "; }

  UnitBaseInfo info;
  Vector3 pos;
  std::string story;
};

TEST(GameWorld, FindsEachKindByItsOwnKey) {
  GameWorld world;
  Actor<EntityBase> npc(UnitType::Npc, 7);
  Actor<EntityMonsterNormal> monster(UnitType::Monster, 7, 50), waiting(UnitType::Monster, 7);
  Actor<EntityPlayerMain> hero(UnitType::Player, 1, 50);
  waiting.isPreload = true;
  {
    Actor<EntityPlayerMain> gone(UnitType::Player, 1, 50);
    world.AddEntity(&gone);
  }
  for (EntityBase* entity : std::initializer_list<EntityBase*>{&monster, &npc, &waiting, &hero})
    world.AddEntity(entity);

  EXPECT_EQ(world.GetEntityBaseByID(50).Get(), &hero);  // not the monster of the same id
  EXPECT_FALSE(world.IsExistsEntityID(51));
  EXPECT_EQ(world.GetNpcByID(7).Get(), &npc);
  EXPECT_EQ(world.GetPreloadMonster(7).Get(), &waiting);
}

TEST(GameWorld, TheLivingDieBeforeTheyLeave) {
  GameWorld world;
  Actor<EntityMonsterNormal> living(UnitType::Monster, 1), dead(UnitType::Monster, 1);
  dead.info.IsDie = true;
  for (auto* monster : {&living, &dead}) {
    world.AddEntity(monster);
    world.RemoveEntity(monster);
  }
  EXPECT_EQ(living.story, "enter die leave ");
  EXPECT_EQ(dead.story, "enter leave ");
  EXPECT_TRUE(world.m_EntityList.empty());
}

TEST(GameWorld, OnlyGuildMirrorsLeaveWithTheCamp) {
  GameWorld world;
  Actor<EntityBase> first(UnitType::Npc, 1), mirror(UnitType::Player, 2), last(UnitType::Npc, 3);
  mirror.IsGuildMirror = true;
  for (auto* entity : {&first, &mirror, &last}) world.AddEntity(entity);
  world.RemoveGuildEntity();
  EXPECT_EQ(mirror.story, "enter leave ");
  ASSERT_EQ(world.m_EntityList.size(), 2u);
  EXPECT_EQ(world.m_EntityList[1].Get(), &last);
}

TEST(GameWorld, APlaceIsTakenByTheLivingUpToOneAway) {
  GameWorld world;
  Actor<EntityBase> entity(UnitType::Monster, 1, 0, {1, 0, 0});
  world.AddEntity(&entity);
  EXPECT_TRUE(world.IsEntityInPos({2, 0, 0}));
  EXPECT_FALSE(world.IsEntityInPos({2.01f, 0, 0}));
  entity.info.IsDie = true;
  EXPECT_FALSE(world.IsEntityInPos({1, 0, 0}));
}

TEST(GameWorld, HiddenShadowsRememberTheirKind) {
  GameWorld world;
  world.ShowShadow(false);
  world.SetShadowTypePre(SHADOWTYPE::PLANE);
  EXPECT_EQ(world.ShadowType(), SHADOWTYPE::NONE);
  world.ShowShadow(true);
  EXPECT_EQ(world.ShadowType(), SHADOWTYPE::PLANE);
}

}  // namespace
