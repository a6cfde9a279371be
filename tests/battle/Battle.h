#pragma once
#include <memory>
#include <string>

#include "battle/entity/EntityPlayerMain.h"
#include "battle/skill/BuffController.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "fx/AnimCtrl.h"
#include "fx/MaterialChangeCtrl.h"
#include "player/ActorCtrl.h"
#include "player/RootMotioinHandler.h"
#include "tests/data/Tables.h"

// Fighters from a few rows, each with a bare scene object as model. Put further rows before the first fighter is made.
class BattleTest : public TablesTest {
 protected:
  static constexpr int32 kJob = 1003;

  BattleTest() {
    Put<Data::RoleProperty>(
        "role_property", {"id: 1003 level: 1 hp: 1000 mp: 100 speed: 300 attack: 100 toughness_base: 40 grab_type: 1 "
                          "can_killed: true bekilled_hp: 30 bs_speed: 500 bs_property_percent: 20"});
    Put<Data::RoleResource>("role_resource", {"id: 1003 camp: 1"});
  }

  std::unique_ptr<EntityPlayerMain> MakeHero() {
    auto hero = std::make_unique<EntityPlayerMain>();
    hero->m_EntityGo = hero->m_EntityGoTemp = SceneObject::Create("hero");
    auto actor = hero->m_EntityGo->Add<ActorCtrl>();
    actor->SetEntity(hero.get());
    actor->m_AnimCtrl = actor->Add<AnimCtrl>();
    actor->mRootMotionCtrl = actor->Add<RootMotioinHandler>();
    actor->buffController = actor->Add<BuffController>();
    actor->skillUseCtrl = actor->Add<SkillUseCtrl>();
    actor->materialChangeCtrl = actor->Add<MaterialChangeCtrl>();
    hero->m_ActorCtrl = actor;
    hero->roleInfo->owner = hero.get();
    hero->roleInfo->init(kJob);
    hero->roleInfo->HpMax();  // the first look at it fills the health
    return hero;
  }
};
