/*
 * Exercises the registry of entities: lookup, entering and leaving, visibility, shadows, touches
 * and the clean-up at a scene change. Most tests register actors from the stack in a local
 * GameWorld; an actor appends its callbacks to a string, so their order can be compared as text.
 * Tests that depend on the game state set the static mCurrentGameAppState before they build the
 * world.
 */
#include "app/GameWorld.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitBaseInfo.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Device.h"
#include "engine/scene/Layers.h"
#include "engine/ui/EventCamera.h"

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
  // The method is const but hands out a mutable handle, hence the cast. It points into the actor
  // itself, so a later change to info, such as IsDie, is what the world sees at its next query.
  Handle<UnitBaseInfo> GetUnitInfo() const override { return const_cast<UnitBaseInfo*>(&info); }
  Vector3 GetPos() const override { return pos; }
  void OnEnterWorld() override { story += "enter "; }
  void OnLeaveWorld() override { story += "leave "; }
#pragma clang diagnostic ignored "-Winconsistent-missing-override"  // only some bases have it
  // Marking this override would not compile for a Kind whose base has no such virtual method, so
  // the warning is silenced instead.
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
    // Shares fight id 50 with hero and is destroyed while still registered, so the lookup below
    // has to pass over an expired handle and go on to hero.
    Actor<EntityPlayerMain> gone(UnitType::Player, 1, 50);
    world.AddEntity(&gone);
  }
  for (EntityBase* entity : std::initializer_list<EntityBase*>{&monster, &npc, &waiting, &hero})
    world.AddEntity(entity);

  EXPECT_EQ(world.GetEntityBaseByID(50).Get(), &hero);  // not the monster of the same id
  EXPECT_FALSE(world.IsExistsEntityID(51));
  EXPECT_EQ(world.GetNpcByID(7).Get(), &npc);
  EXPECT_EQ(world.GetPreloadMonster(7).Get(), &waiting);
  // The other monster also has property 7 but is not a preloaded one, so once this one is taken
  // the search must come back empty.
  waiting.isTaken = true;
  EXPECT_FALSE(world.GetPreloadMonster(7));
}

TEST(GameWorld, TheLivingDieBeforeTheyLeave) {
  GameWorld world;
  Actor<EntityMonsterNormal> living(UnitType::Monster, 1), dead(UnitType::Monster, 1);
  // Already dead when it is removed: logicDie must not run again, but OnLeaveWorld still has to.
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
  // The mirror stands between two others, so its removal has to close the gap without skipping or
  // losing a neighbour: last moves from index 2 to index 1.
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
  // The entity stands at x = 1. A point at x = 2 is exactly 1 away and still counts as taken,
  // while 2.01 is just beyond; the dead take up no place, not even their own.
  EXPECT_TRUE(world.IsEntityInPos({2, 0, 0}));
  EXPECT_FALSE(world.IsEntityInPos({2.01f, 0, 0}));
  entity.info.IsDie = true;
  EXPECT_FALSE(world.IsEntityInPos({1, 0, 0}));
}

TEST(GameWorld, HiddenShadowsRememberTheirKind) {
  GameWorld world;
  world.ShowShadow(false);
  // Setting the kind while shadows are hidden only stores it. ShadowType() reports NONE until they
  // are shown again.
  world.SetShadowTypePre(SHADOWTYPE::PLANE);
  EXPECT_EQ(world.ShadowType(), SHADOWTYPE::NONE);
  world.ShowShadow(true);
  EXPECT_EQ(world.ShadowType(), SHADOWTYPE::PLANE);
}

TEST(GameWorld, InTheCityTheHeroStaysInView) {
  GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
  GameWorld world;
  Actor<EntityPlayerMain> hero(UnitType::Player, 1), other(UnitType::Player, 1), late(UnitType::Player, 1);
  other.bIsNetPlayer = late.bIsNetPlayer = true;
  auto isSeen = [](auto& actor) { return actor.m_EntityGo->template Get<MeshRenderer>()->Enabled(); };
  // isSeen dereferences the renderer, so the actors need their scene object and MeshRenderer
  // before the first check.
  for (auto* actor : {&hero, &other, &late}) {
    actor->m_EntityGo = SceneObject::Create("player");
    actor->m_EntityGo->template Add<MeshRenderer>();
  }
  AppGlobal::m_MainPlayer = &hero;
  world.AddEntity(&hero);
  world.AddEntity(&other);
  world.DisplayAnotherPlayerBody(false);
  // Joins after the others were hidden, so the choice has to be remembered and applied to
  // newcomers too.
  world.AddEntity(&late);
  EXPECT_TRUE(isSeen(hero));
  EXPECT_FALSE(isSeen(other) || isSeen(late));
  world.ShowEntitiesInNpcMode(false, nullptr);
  EXPECT_FALSE(isSeen(hero));
}

TEST(GameWorld, ATouchReachesWhoStandsBehindNoWidget) {
  GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
  struct Touchable final : EntityBase {
    void RecieveTouch(Handle<SceneObject>) override { touches++; }
    int touches = 0;
  } npc;
  auto camera = SceneObject::Create("camera");
  camera->tag = "MainCamera";
  camera->Add<Camera>();
  npc.m_EntityGo = SceneObject::Create("npc");
  npc.m_EntityGo->SetPosition({0, 0, 10});
  npc.m_EntityGo->Add<BoxCollider>();
  GameWorld world;
  world.AddEntity(&npc);
  // The middle of the screen looks straight at the npc 10 units ahead, whereas the corner {0, 0}
  // misses it.
  const Vector2 middle(static_cast<float>(Display::width) / 2, static_cast<float>(Display::height) / 2);
  world.RecieveTouch({0, 0});
  EXPECT_EQ(npc.touches, 0);
  world.RecieveTouch(middle);
  EXPECT_EQ(npc.touches, 1);

  auto ui = SceneObject::Create("ui");
  ui->Add<Camera>();
  ui->Add<EventCamera>();
  auto widget = SceneObject::Create("widget");
  widget->layer = Layers::kUI;
  // At z = 2 the widget covers the npc at z = 10 on the same line of sight, so the count staying
  // at 1 means the widget has kept the touch from it.
  widget->SetPosition({0, 0, 2});
  widget->Add<BoxCollider>();
  world.RecieveTouch(middle);
  EXPECT_EQ(npc.touches, 1);
}

}  // namespace

namespace {

TEST(GameWorld, WhatItHasMadeGoesWithTheScene) {
  GameWorld world;
  auto fallen = world.Make<Actor<EntityMonsterNormal>>(UnitType::Monster, 1);
  world.AddEntity(fallen);
  world.RemoveEntity(fallen);
  World::AdvanceFor(1);
  // Reading the story also shows that a removed entity outlives its removal; what Make created
  // survives even ClearCurrentWorld and goes only when the next scene loads.
  EXPECT_EQ(fallen->story, "enter die leave ");
  world.ClearCurrentWorld();
  World::AdvanceFor(1);
  EXPECT_TRUE(fallen);
  auto late = world.Make<Actor<EntityMonsterNormal>>(UnitType::Monster, 2);
  BattleLogicManager::Instance()->battleEntities.push_back(late);  // it would stand in the way of the next level's
  Scenes::LoadAsync("next");
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(fallen);
  EXPECT_TRUE(BattleLogicManager::Instance()->battleEntities.empty());
}

}  // namespace
