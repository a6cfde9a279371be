/*
 * Plays effects through EffectManager on a clock the tests move themselves, and checks when they
 * show, whom they hurt, what they break and when they end. The fixture makes a template for each
 * path asked for, so no content is needed. An effect reaches a test through a callback, some
 * frames after the call if it has to load. When it is over it is switched off and goes back under
 * the manager to be used again, so the tests ask for ActiveSelf rather than for a null handle.
 */
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/buffs/BuffController.h"
#include "content/ResourceManager.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_buffer.pb.h"
#include "data/data_effectCfg.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/World.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "fx/avatar/WeaponAnimCtrl.h"
#include "fx/effects/BreakObject.h"
#include "fx/effects/EffectDisappearCtrl.h"
#include "fx/effects/EffectHurt.h"
#include "tests/battle/Battle.h"

namespace {

class EffectTest : public BattleTest {
 protected:
  EffectTest() {
    // The row of 'lost' has no path, so there is a known name that can't be loaded beside names
    // with no row.
    Put<Data::EffectCfg>("effectCfg", {"id: 1 name: 'spark' path: 'arts/$fx/spark.prefab'",
                                       "id: 2 name: 'blaze' path: 'arts/$fx/blaze.prefab'", "id: 3 name: 'lost'"});
    Put<Data::SkillHurt>("skill_hurt", {"id: 5 skill_level: 1 hurt_base: 2 skill_ratio: 100 skill_ratio_type: 1"});
    Put<Data::BattleRating>("battle_rating", {"rating_max: 100 damage_ratio: 100 injured_ratio: 100"});
    data->loadSkillHurtData();
    // There are no bundles here: each template is made on the spot.
    ResourceManager::makeMissing = [](const std::string& path) -> Handle<Object> {
      // The template is named by what follows the last slash: "arts/$fx/blaze.prefab" gives
      // "blaze.prefab". Without a slash, rfind gives npos, the sum wraps to 0 and the whole path
      // is kept.
      auto effect = SceneObject::CreateTemplate(path.substr(path.rfind('/') + 1));
      effect->Add<ParticleSystem>();
      if (effect->name != "blaze.prefab") return effect;
      auto area = effect->Add<EffectHurt>();
      // Points to the skill_hurt row 5 put in above; the two numbers have to change together.
      area->hurtID = 5;
      area->attackArea.size = {2, 0, 0};
      area->duration = 1;
      area->hurtTimes = 3;
      area->hurtWait = 0.2f;
      return effect;
    };
    ResourceManager::Instance()->Init();
    World::AdvanceFor(5);  // until it has given up the list of bundles
  }
  // The hook is static and would outlive the fixture, so later tests would get these templates
  // too.
  ~EffectTest() override { ResourceManager::makeMissing = nullptr; }

  // Waits at most 10 frames of 0.02 seconds for the callback and returns null if none came, as
  // with a name that can't be loaded. A place makes the effect hang on it, one unit up; without a
  // place it stands at (0, 1, 0).
  Handle<EffectPrefabCtrl> Play(const char* name, float seconds, Handle<SceneObject> place = nullptr) {
    Handle<EffectPrefabCtrl> played;
    effects->PlayEffectTransform(place, name, {0, 1, 0}, seconds, static_cast<bool>(place),
                                 [&](Handle<EffectPrefabCtrl> effect) { played = effect; });
    for (int32 frames = 0; frames < 10 && !played; frames++) World::Advance(0.02f);
    return played;
  }
  const Handle<EffectManager> effects = EffectManager::Instance();
};

TEST_F(EffectTest, OnesThatAreOverAreUsedAgain) {
  auto hand = SceneObject::Create("hand");
  hand->SetPosition({3, 0, 0});
  auto first = Play("spark", 0.5f, hand), second = Play("spark", 0.5f);
  ASSERT_TRUE(first && second);
  EXPECT_FALSE(first == second);
  // The hand is at (3, 0, 0) and Play adds (0, 1, 0).
  EXPECT_EQ(first->object->Position(), (Vector3{3, 1, 0}));
  // Set so that the check after the next Play can show that a used effect doesn't keep it.
  SetRealTime(*first->object, true);  // in a slow motion
  World::AdvanceFor(0.6f);
  EXPECT_FALSE(first->object->ActiveSelf() || second->object->ActiveSelf());
  // A finished effect must leave the hand, or it would be hidden, moved or destroyed with it while
  // it waits to be used again.
  EXPECT_EQ(first->object->Parent(), effects->object);
  // With the second one destroyed, the first is the only spark left to reuse, and the manager must
  // not stumble over the one that is gone.
  DestroyNow(second->object);
  EXPECT_TRUE(Play("spark", 0.5f) == first);
  EXPECT_FALSE(first->object->Get<ParticleSystem>()->main.useUnscaledTime);
  EXPECT_FALSE(Play("lost", 1) || Play("unknown", 1));

  // This one was running before the hand was hidden, so its half second counts on and it must be
  // over when the hand returns. The next one is started under a hidden hand, where its time must
  // not begin, so it still shows after a second.
  auto hidden = Play("spark", 0.5f, hand);  // on a hero who has another shape meanwhile
  hand->SetActive(false);
  World::AdvanceFor(1);
  hand->SetActive(true);
  World::Advance(0.02f);
  EXPECT_FALSE(hidden->object->ActiveSelf());
  hand->SetActive(false);
  auto unseen = Play("spark", 0.5f, hand);  // begins when it is first seen
  World::AdvanceFor(1);
  hand->SetActive(true);
  World::Advance(0.02f);
  EXPECT_TRUE(unseen->object->ActiveSelf());
}

// The hand is destroyed before a single frame passes. The spark still arrives, with -1 as its time
// and so no end of its own, and has to lie switched off under the manager instead of showing
// without a place.
TEST_F(EffectTest, WhoeverGoesWhileTheyLoadHasNone) {
  auto hand = SceneObject::Create("hand");
  effects->PlayEffectTransform(hand, "spark", {0, 1, 0}, -1, true);
  DestroyNow(hand);
  World::AdvanceFor(0.5f);
  // The true takes in objects that are switched off, as the one expected here is.
  const auto loaded = effects->object->GetAllBelow<EffectPrefabCtrl>(true);
  ASSERT_EQ(loaded.size(), 1u);
  EXPECT_FALSE(loaded[0]->object->ActiveSelf());
}

// One blow that hits two foes: while a spark waits for its direction it isn't free.
TEST_F(EffectTest, EachHitHasItsOwn) {
  // Leaves one finished spark to be reused, since it lives 0.1 seconds and 0.2 go by. The first
  // hit can take it, and the second, asked for in the same frame, must get another.
  Play("spark", 0.1f);
  World::AdvanceFor(0.2f);
  auto weapon = SceneObject::Create("sword")->Add<WeaponAnimCtrl>();
  weapon->weaponDirection = weapon->object;
  std::vector<Handle<EffectPrefabCtrl>> sparks;
  for (int32 hit = 0; hit < 2; hit++)
    effects->PlayEffect(
        nullptr, "spark", {}, 1,
        [&](Handle<EffectPrefabCtrl> spark) {
          sparks.push_back(spark);
          // A callback may come after the sword is destroyed below, so the handle is tested first.
          if (weapon) weapon->SetEffectDirection(spark->object, "slash");
        },
        true);
  // The sword goes while the sparks may still wait for its direction; they must show all the same.
  DestroyNow(weapon->object);
  World::AdvanceFor(0.2f);
  ASSERT_EQ(sparks.size(), 2u);
  EXPECT_FALSE(sparks[0] == sparks[1]);
  EXPECT_TRUE(sparks[0]->object->ActiveSelf());
}

// The trail runs for 1 second after finishEffect. The place is hidden from 0.5 to 1.5 seconds,
// just when the end is due, and at 3 seconds the effect must be gone, not stuck because its
// countdown was cut off.
TEST_F(EffectTest, EndEvenIfTheirPlaceIsHiddenWhileTheTrailRunsOut) {
  auto place = SceneObject::Create("hero");
  auto effect = Play("blaze", -1, place);
  effect->Add<EffectDisappearCtrl>()->DelayTime = 1;
  effect->finishEffect();
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(effect->object->ActiveSelf());
  place->SetActive(false);
  World::AdvanceFor(1);
  place->SetActive(true);
  World::AdvanceFor(1.5f);
  EXPECT_FALSE(effect->object->ActiveSelf());
}

TEST_F(EffectTest, StandStillInAPauseAndGoWithTheirOwner) {
  auto owner = MakeHero();
  auto timed = Play("spark", 0.5f), endless = Play("spark", -1);
  // Started with -1, it has no end of its own and goes only when its owner does.
  endless->role = owner.get();
  // One static flag stops all effects. It has to be false again before the test ends, or those of
  // later tests would stand still too.
  EffectPrefabCtrl::isPause = true;
  World::AdvanceFor(2);
  // Two seconds have passed for an effect of half a second, so the pause must hold its remaining
  // time as well as its particles.
  EXPECT_TRUE(timed->object->ActiveSelf());
  EXPECT_EQ(timed->Get<ParticleSystem>()->main.simulationSpeed, 0);
  EffectPrefabCtrl::isPause = false;
  World::AdvanceFor(1);
  EXPECT_FALSE(timed->object->ActiveSelf());
  EXPECT_TRUE(endless->object->ActiveSelf());
  owner.reset();
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(endless->object->ActiveSelf());
}

TEST_F(EffectTest, HurtTheEnemiesOfWhoeverPlaysThem) {
  auto hero = MakeHero();
  auto near = MakeMonster(), far = MakeMonster();
  // Out of reach: the area is 2 wide, and even counted as 2 to one side, with 0.5 for the body, it
  // ends at 2.5.
  far->m_EntityGo->SetPosition({5, 0, 0});
  auto battle = BattleLogicManager::Instance();
  BattleSceneManager::Instance()->GoTo(LevelStage::Running);
  for (EntityBase* fighter : {static_cast<EntityBase*>(hero.get()), static_cast<EntityBase*>(near.get()),
                              static_cast<EntityBase*>(far.get())}) {
    fighter->GetUnitInfo()->RoleNetInfo().mutable_base_layer()->set_attack(100);
    fighter->GetHitAreaDatas = {{fighter, fighter->m_EntityGo, {}, 0.5f, "body"}};
    battle->battleEntities.push_back(fighter);
  }
  // Tells whether the near monster and the hero, in this order, lost hp. The blaze lasts 2 seconds
  // and the clock runs 2.5, so it is over and free before the next call, which then gets the same
  // object.
  auto hits = [&](EntityBase* owner) {
    const int32 before = near->monsterInfo->Hp(), hero_before = hero->roleInfo->Hp();
    effects->PlayEffect(nullptr, "blaze", {}, 2, [&](Handle<EffectPrefabCtrl> effect) { effect->role = owner; });
    World::AdvanceFor(2.5f);
    return std::pair(near->monsterInfo->Hp() < before, hero->roleInfo->Hp() < hero_before);
  };
  EXPECT_EQ(hits(hero.get()), std::pair(true, false));
  EXPECT_EQ(far->monsterInfo->Hp(), far->monsterInfo->HpMax());
  // Owner and foes must be taken anew at each use: left over from the first call, they would hurt
  // the monster again.
  EXPECT_EQ(hits(near.get()), std::pair(false, true));  // the same object, another owner
  // The manager outlives this test and holds plain pointers to fighters that are destroyed at its
  // end.
  battle->battleEntities.clear();
}

TEST_F(EffectTest, BreakWhatIsNearIntoPiecesThatFlyOff) {
  auto crate = SceneObject::Create("crate"), lid = SceneObject::Create("lid", crate);
  crate->SetPosition({0.5f, 1, 0});
  crate->Add<BoxCollider>();
  crate->Add<BreakObject>();
  lid->localPosition = {0, 1, 0};
  lid->Add<RigidBody>();
  World::Advance(0.02f);
  // The spark stands at (0, 1, 0), half a unit to the left of the crate, so the lid is expected to
  // fly to the right.
  ASSERT_TRUE(Play("spark", 0.5f));
  World::AdvanceFor(2);
  EXPECT_GT(lid->localPosition.x, 0.3f);
  // It began at 1 above the crate's origin, so 0 means that it has fallen to that level and
  // stopped there.
  EXPECT_EQ(lid->localPosition.y, 0);
  World::AdvanceFor(2.5f);
  EXPECT_FALSE(crate->ActiveSelf());
}

// The buff has no end (-1) and plays effect 1, the spark, at the point named 'chest'. The point
// has to be in VirtualPoints before the buff is added.
TEST_F(EffectTest, ThoseOfABuffGoOverToTheHerosOtherModel) {
  Put<Data::Buffer>("buffer",
                    {"id: 1 level: 1 buff_value_need: 1 hurt_type: '9' value: '0' duration: -1 effect_id: '1' "
                     "parent_vp: 'chest'"});
  auto hero = MakeHero();
  auto buffs = hero->m_ActorCtrl->buffController;
  buffs->SetEntity(hero.get());
  auto man = SceneObject::Create("man"), wolf = SceneObject::Create("wolf");
  hero->VirtualPoints["chest"] = man;
  hero->roleInfo->AddBuffValue(1, 1, false);
  World::AdvanceFor(0.2f);
  EXPECT_EQ(man->ChildCount(), 1u);
  hero->VirtualPoints["chest"] = wolf;
  // The wolf is checked with no frame in between, so the effect must have moved by the time this
  // call returns.
  buffs->FollowModel();
  EXPECT_EQ(wolf->ChildCount(), 1u);
}

}  // namespace
