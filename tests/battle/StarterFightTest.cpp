/*
 * Plays out whole fights in the engine's world, with a hero and a monster that carry their real
 * models and action files. The fixture makes both and joins them to the battle; a test then places
 * them, steps their actions or motion states by hand and advances World, since loading, blows and
 * flights take effect in frames and not in the call that starts them. Tests that need a main
 * player point AppGlobal::m_MainPlayer at the fixture's hero, and those that leave him to the
 * fixture clear it again at the end.
 */
#include "app/EventHandlerManager.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/action/RoleActionData.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/Drop.h"
#include "battle/skill/SoulManager.h"
#include "com/com_ghost_god.pb.h"
#include "content/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "fx/materials/DissolveCtrl.h"
#include "player/MotionState.h"
#include "tests/StarterContent.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// A hero and a monster as content has them: attributes, models, bodies and actions.
class StarterFight : public StarterContent, protected Fighters {
 protected:
  static constexpr int32 kThornling = 2005;

  void SetUp() override {
    StarterContent::SetUp();
    EventHandlerManager::Instance()->InitHandlers();
    hero = MakeHero();
    monster = MakeMonster(kThornling);
    BattleSceneManager::Instance()->GoTo(LevelStage::Running);
    Join(*hero);
    Join(*monster);
  }
  // Brings a fighter into the battle in a fixed order: the model comes below m_EntityGo, the unit
  // learns its owner, the actions are created for that owner, and the manager hears of him last,
  // when he is complete.
  static void Join(EntityBase& fighter) {
    const auto unit = fighter.GetUnitInfo();
    ResourceManager::Instance()->LoadResource(
        unit->roleResource->prefab(),
        [&](Shared<ResLoadParams>, Handle<Object> model) { model.As<SceneObject>()->Copy(fighter.m_EntityGo); });
    // The model arrives through a callback that may come some frames later, so the world runs on
    // for 0.2 s before the actions are created.
    World::AdvanceFor(0.2f);
    unit->owner = &fighter;
    unit->CreateActionData(unit->roleResource->action_xml(), &fighter);
    BattleLogicManager::Instance()->AddEntity(&fighter);
  }

  std::unique_ptr<EntityPlayerMain> hero;
  std::unique_ptr<EntityMonsterNormal> monster;
};

// Steps each attack through its normalised time, 0 to 1, by 0.05. Health may not change within
// Update, only in the frame after it.
TEST_F(StarterFight, ABlowOfAnAttackLandsOnceInTheNextFrame) {
  monster->m_EntityGo->SetPosition({0, 0, 2});
  // The monster stands 2 ahead on z and faces back along it, so that its own blow points at the
  // hero.
  monster->m_EntityGo->SetForward(Vector3::back);
  struct Blow {
    EntityBase& attacker;
    UnitBaseInfo& victim;
  };
  // The elements of the list are const, but a Blow holds references, so the fighters behind them
  // can still change.
  for (auto& [attacker, victim] : {Blow{*hero, *monster->monsterInfo}, Blow{*monster, *hero->roleInfo}}) {
    auto attack = attacker.GetUnitInfo()->actionData();
    // Starts with the full reading and grows by one whenever health changes: a size of 2 means
    // exactly one loss, 1 a miss and 3 a double hit.
    std::vector<int32> health{victim.Hp()};
    for (float time = 0; time < 1; time += 0.05f) {
      attack->Update("attack01", time);
      if (victim.Hp() != health.back()) ADD_FAILURE() << "at once";
      World::Advance(0.02f);
      if (victim.Hp() != health.back()) health.push_back(victim.Hp());
    }
    attack->Reset("attack01");
    // This has to stop the test, because health[1] does not exist after a miss.
    ASSERT_EQ(health.size(), 2u);
    EXPECT_LT(health[1], health[0]);
    // The monster must outlive the first round, as it is the attacker in the second.
    EXPECT_GT(health[1], 0);
  }
}

// In long frames, too, and whatever becomes of the attacks of those who are struck.
TEST_F(StarterFight, ABlowLandsOnAll) {
  auto other = MakeMonster(kThornling);
  Join(*other);
  monster->m_EntityGo->SetPosition({-0.5f, 0, 1.5f});
  other->m_EntityGo->SetPosition({0.5f, 0, 1.5f});
  auto blow = hero->GetUnitInfo()->actionData(), answer = monster->GetUnitInfo()->actionData();
  // Checks both foes and then makes all ready for the next case: health goes back to the maximum,
  // and both attacks are reset. Without the refill an old wound would pass for a new hit.
  auto expectBothHit = [&](const char* when) {
    for (auto* foe : {monster.get(), other.get()}) {
      EXPECT_LT(foe->monsterInfo->Hp(), foe->monsterInfo->HpMax()) << when;
      foe->monsterInfo->SetHp(foe->monsterInfo->HpMax());
    }
    blow->Reset("attack01");
    answer->Reset("attack01");
  };
  // Strides of 0.3 leave just three updates for the whole attack, so a blow has to be found by the
  // span that was crossed and not by meeting its exact moment.
  for (float time : {0.1f, 0.4f, 0.7f}) {
    blow->Update("attack01", time);
    World::Advance(0.12f);
  }
  expectBothHit("in two long frames");

  std::vector<std::unique_ptr<EntityMonsterNormal>> crowd;
  // The eight stand 1.5 away, the two foes about 1.58, the root of 0.5² + 1.5². Whoever struck
  // only a limited number of the nearest would miss the two that are checked.
  for (int32 i = 0; i < 8; i++) {
    Join(*crowd.emplace_back(MakeMonster(kThornling)));
    crowd.back()->m_EntityGo->SetPosition({0, 0, 1.5f});
  }
  for (float time : {0.1f, 0.4f, 0.7f}) {
    blow->Update("attack01", time);
    World::Advance(0.12f);
  }
  expectBothHit("in a crowd");
  // The crowd leaves the battle before the next cases, though the vector keeps its members alive
  // until the test ends.
  for (auto& foe : crowd) BattleLogicManager::Instance()->RemoveEntity(foe.get());

  // No frame passes between these updates, so the hero's blow and the end of the monster's attack
  // wait for the same 0.12 s frame. Neither may cancel the other.
  answer->Update("attack01", 0.5f);
  for (float time : {0.6f, 0.6f}) blow->Update("attack01", time);
  answer->Update("attack01", 0.7f);
  World::Advance(0.12f);
  expectBothHit("in one frame that holds the whole blow, and the end of another");

  answer->Update("attack01", 0.5f);
  blow->Update("attack01", 0.4f);
  World::Advance(0.02f);
  // The monster's attack is cut off just after the hero's blow has begun; the hit on it must come
  // through all the same.
  answer->Reset("attack01");
  World::AdvanceFor(0.1f);
  expectBothHit("while one of them is interrupted in his attack");
}

TEST_F(StarterFight, ARollLeadsAhead) {
  auto animator = hero->m_EntityGo->GetBelow<Animator>(true);
  animator->Play("roll", 0);
  float way = 0;
  // The comma keeps both steps in the loop. Adding lengths measures the path of the animation's
  // own root motion, whatever the object's position does.
  for (float time = 0; time < 1; time += 0.02f) World::Advance(0.02f), way += animator->deltaPosition.Length();
  EXPECT_NEAR(way, 3, 0.5f);
}

TEST_F(StarterFight, SoulsOfTheFallenHeal) {
  AppGlobal::m_MainPlayer = hero.get();
  monster->m_EntityGo->SetPosition({0, 0, 6});
  monster->m_ActorCtrl->dissolveCtrl = monster->m_ActorCtrl->Add<DissolveCtrl>();
  // Two souls of 10, each of which is worth 10 % of the hero's maximum.
  monster->monsterInfo->soulDataList = {{SoulType::HP_SOUL, 10}, {SoulType::HP_SOUL, 10}};
  monster->monsterInfo->IsDie = true;
  UnitRoleInfo& unit = *hero->roleInfo;
  // Half health leaves room for the 20 % to come, which a full bar could not show.
  const int32 half = unit.HpMax() / 2;
  unit.SetHp(half);
  monster->GetUnitInfo()->actionData()->Update("die", 0);
  World::AdvanceFor(2.5f);
  // Each soul is rounded down by itself: with a maximum of 255 it gives 25, so both give 50 and
  // not 51.
  EXPECT_EQ(unit.Hp(), half + 2 * (10 * unit.HpMax() / 100));
  EXPECT_FALSE(Scenes::Find("soul_r")) << "what has arrived flies no further";
  AppGlobal::m_MainPlayer = nullptr;
}

// In his own game he is the friendly one.
TEST_F(StarterFight, AnOpponentsSpiritComesForWhomItIsCalledAgainst) {
  AppGlobal::m_MainPlayer = hero.get();
  hero->roleInfo->Kyv2NewCamp = Data::Camp::CampFRIENDLY;
  auto opponent = MakeHero();
  Join(*opponent);
  opponent->bIsNetPlayer = true;
  opponent->roleInfo->Kyv2NewCamp = Data::Camp::CampENERMY;
  opponent->m_EntityGo->SetPosition({0, 0, 6});
  auto spirit = MakeShared<Proto::Com::GhoestGodBaseInfo>();
  // The spirit is set to the same place that the motion state below is given as its argument,
  // which is how the two are matched.
  spirit->set_pos(Proto::Com::GGQ_PosOne);
  spirit->set_skill_id(5111);
  opponent->roleInfo->InitGhostSkill({spirit});
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVP;
  const int32 health = hero->roleInfo->Hp();
  opponent->ForceChangeMotionState(MotionState::GHOST_GOD_SKILL, {Proto::Com::GGQ_PosOne});
  World::AdvanceFor(2);
  EXPECT_LT(hero->roleInfo->Hp(), health);
  AppGlobal::m_MainPlayer = nullptr;
}

TEST_F(StarterFight, TheIconOfAStateGoesWithIt) {
  constexpr int32 kSlowed = 1002;
  UnitRoleInfo& unit = *hero->roleInfo;
  // Join does not tell the buff controller and the entry control whom they serve, so both are told
  // here before a state is added.
  hero->m_ActorCtrl->buffController->SetEntity(hero.get());
  unit.EntryControl()->SetEntity(hero.get());
  unit.ParseBuffString("1002,1", {}, {});
  // Runs the given time in steps of 0.1 s and ticks the entries by hand after each frame. Time
  // adds up over calls: the state is there after about 4 s and gone after about 6.
  auto hasIcon = [&](float seconds) {
    for (float time = 0; time < seconds; time += 0.1f) {
      World::Advance(0.1f);
      unit.EntryControl()->EntryUpdate();
      unit.EntryControl()->EntryDurationUpdate();
    }
    return unit.EntryControl()->BuffDic.contains(kSlowed);
  };
  EXPECT_TRUE(hasIcon(4));
  EXPECT_FALSE(hasIcon(2));
}

TEST_F(StarterFight, ASprayReachesWhoStandsAway) {
  monster->m_EntityGo->SetPosition({0, 0, 7});
  const int32 health = monster->monsterInfo->Hp();
  auto skill = hero->GetUnitInfo()->actionData();
  // Animation and world advance by the same step, so whatever the skill sends out has frames to
  // cross the 7 units. Only a loss of health is asked for, not the number of hits.
  for (float time = 0; time < 1; time += 0.02f) {
    skill->Update("skill_spray", time);
    World::Advance(0.02f);
  }
  skill->Reset("skill_spray");
  EXPECT_LT(monster->monsterInfo->Hp(), health);
}

TEST_F(StarterFight, LootShowsItsIcon) {
  AppGlobal::m_MainPlayer = hero.get();
  Handle<Drop> drop;
  ResourceManager::Instance()->LoadResource(
      "arts/effect/3d_prefeb/$DropItem/DropItemNormal",
      [&](Shared<ResLoadParams>, Handle<Object> asset) { drop = asset.As<SceneObject>()->Copy()->Get<Drop>(); });
  World::AdvanceFor(0.2f);
  // The callback fills the handle during the frames above; the lines below dereference it.
  ASSERT_TRUE(drop);
  drop->InitEff(true, 1001, 5, nullptr);
  drop->object->SetActive(true);
  World::AdvanceFor(2);
  auto plane = drop->object->FindBelow("Plane");
  ASSERT_TRUE(plane);
  auto icon = plane->Get<Renderer>()->SharedMaterial()->GetTexture("_MainTex");
  ASSERT_TRUE(icon);
  EXPECT_EQ(icon->name, "Item_1001");
  EXPECT_EQ(icon->width, 100);
  DestroyNow(drop->object);
  World::AdvanceFor(0.1f);
  // A handle turns false once its object is gone, so this shows that the icon's texture is
  // released along with the loot and not kept loaded.
  EXPECT_FALSE(icon);
  AppGlobal::m_MainPlayer = nullptr;
}

TEST_F(StarterFight, TheLeftWorldIsQuiet) {
  auto& world = *AppGlobal::ActiveGameWrold;
  AppGlobal::m_MainPlayer = hero.get();
  // Ownership passes from the fixture to the world, which clears both away below. The fixture's
  // pointers are null from here on; had they kept the fighters, these would be deleted twice.
  world.Keep(hero.release());
  world.Keep(monster.release());
  // Recording starts before the frames and the clearing, so that messages from either are caught.
  Console::Recording log;
  World::AdvanceFor(0.2f);
  world.ClearCurrentWorld();
  World::AdvanceFor(1);
  EXPECT_FALSE(log.Has("abandoned"));
}

}  // namespace
