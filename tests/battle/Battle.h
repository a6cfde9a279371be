/*
 * Builds a hero or a monster by hand for the battle tests and supplies the table rows that they
 * are made from. Fighters only assembles: it puts the controllers on a fresh scene object, ties
 * them to the entity and then initialises the info from the tables, so the rows have to be there
 * before a Make call. BattleTest puts such rows in its constructor, while a fixture with other
 * content can take Fighters alone. The caller owns the returned entity and has to keep it as long
 * as its actor is in use. Spread gives the damage to expect from a hit with a known seed.
 */
#pragma once
#include <memory>
#include <string>

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "data/data_monster_feature.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_monster_value.pb.h"
#include "data/data_role_hurt_anim.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "engine/scene/Random.h"
#include "fx/AnimCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/moves/RootMotioinHandler.h"
#include "tests/data/Tables.h"

// Fighters from the rows that there are, each with a bare scene object as model.
class Fighters {
 protected:
  // The same number stands in role_property, role_hurt_anim and role_resource below, so they have
  // to change together.
  static constexpr int32 kJob = 1003;
  // Both are ids of monster_property rows. The two rows differ in monster_type, and only the boss
  // has stages of health.
  static constexpr int32 kRat = 7, kBoss = 8;

  std::unique_ptr<EntityPlayerMain> MakeHero() {
    auto hero = std::make_unique<EntityPlayerMain>();
    // Both fields share one object, so whatever moves one moves the other.
    hero->m_EntityGo = hero->m_EntityGoTemp = SceneObject::Create("hero");
    auto actor = hero->m_EntityGo->Add<ActorCtrl>();
    actor->SetEnabled(false);  // tests keep it going
    actor->SetEntity(hero.get());
    actor->m_AnimCtrl = actor->Add<AnimCtrl>();
    actor->mRootMotionCtrl = actor->Add<RootMotioinHandler>();
    actor->buffController = actor->Add<BuffController>();
    actor->skillUseCtrl = actor->Add<SkillUseCtrl>();
    actor->skillUseCtrl->SetEnity(hero.get());
    actor->materialChangeCtrl = actor->Add<MaterialChangeCtrl>();
    hero->m_ActorCtrl = actor;
    hero->roleInfo->owner = hero.get();
    hero->roleInfo->init(kJob);
    hero->roleInfo->HpMax();  // the first look at it fills the health
    return hero;
  }

  // It fights already.
  template <class Monster = EntityMonsterNormal>
  std::unique_ptr<Monster> MakeMonster(int32 id = kRat) {
    auto monster = std::make_unique<Monster>();
    monster->m_EntityGo = SceneObject::Create("monster");
    // The word template is needed because the type of monster depends on the parameter; without it
    // the compiler would read the bracket as a comparison.
    auto actor = monster->m_EntityGo->template Add<ActorMonsterCtrl>();
    actor->SetEntity(monster.get());
    actor->m_AnimCtrl = actor->template Add<AnimCtrl>();
    actor->buffController = actor->template Add<BuffController>();
    actor->materialChangeCtrl = actor->template Add<MaterialChangeCtrl>();
    monster->m_ActorCtrl = actor;
    monster->monsterInfo->init(id);
    // This entry is what counts as fighting: after a test has cleared the map, HaveMonsterInFight
    // no longer finds this monster in a fight.
    monster->mGlobalStrValue[EntityAIBase::Fight] = "2";
    return monster;
  }
};

// Put further rows before the first fighter is made.
class BattleTest : public TablesTest, protected Fighters {
 protected:
  // The rows are put here and not in SetUp, because the constructors of derived fixtures run next
  // and may already make fighters.
  BattleTest() {
    Put<Data::RoleProperty>(
        "role_property", {"id: 1003 level: 1 hp: 1000 mp: 100 speed: 300 attack: 100 toughness_base: 40 grab_type: 1 "
                          "can_killed: true bekilled_hp: 30 bs_speed: 500 bs_property_percent: 20"});
    Put<Data::RoleHurtAnim>("role_hurt_anim",
                            {"roleId: 1003 atk_type: 2 hurt_anim: 'back' stagger_anim: 'reel' be_broken_anim: 'broken'",
                             "roleId: 1003 atk_type: 5 is_in_air: true hurt_anim: 'fall'",
                             "roleId: 1003 atk_type: 6 hurt_anim: 'blow' be_broken_anim: 'blown'",
                             "roleId: 1003 atk_type: 20 hurt_anim: 'back'"});
    // Both monsters point to resource 7 by their role_res_id, so they share camp 2 until a test
    // sets another one.
    Put<Data::RoleResource>("role_resource", {"id: 1003 camp: 1", "id: 7 camp: 2"});
    Put<Data::MonsterProperty>("monster_property",
                               {"id: 7 name: 'rat' monster_type: 1 feature: 1 role_res_id: 7 can_buff: true "
                                "can_killed: true bekilled_hp: 30 bekilled_actions: '4:5:100|0|0,6:7:0|0|150|-1' "
                                "speed_rate: 300 switch_target_duration: 3000",
                                "id: 8 name: 'troll' monster_type: 3 feature: 1 role_res_id: 7 "
                                "hp_stage_limit: '70,40,0'"});
    Put<Data::MonsterValue>("monster_value",
                            {"monster_level: 10 monster_lv: 10 hp: 1000 atk: 100 sp_base: 100 toughness_base: 40 "
                             "burn_resistance: 100 frost_resistance: 100"});
    Put<Data::MonsterFeature>("monster_feature",
                              {"feature: 1 hp: 100 mp: 100 atk: 100 defense: 100 spmax_rate: 1 toughnessmax_rate: 1 "
                               "burn_resistance: 1 frost_resistance: 1"});
  }
};

// A hit varies by a few percent. After the same seed it always does by the same: what is left of this damage.
inline int32 Spread(float damage) {
  // This leaves the shared generator two draws further on, so the same seed has to be set again
  // before the hit that is compared.
  Random::Seed(1);
  // The drawn number is thrown away. It only moves the generator on by one, so that the factor
  // below comes from the second draw. With a damage of 100 the result lies between 95 and 105.
  Random::Range(0, 1000);
  return ToInt(damage * Random::Range(0.95f, 1.05f));
}
