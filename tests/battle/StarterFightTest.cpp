#include "battle/action/AttackEventData.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "content/ResourceManager.h"
#include "engine/scene/World.h"
#include "tests/StarterContent.h"
#include "tests/battle/Battle.h"

namespace {

// A hero and a monster as content has them: attributes, models, bodies and actions.
class StarterFight : public StarterContent, protected Fighters {
 protected:
  static constexpr int32 kThornling = 2005;

  void SetUp() override {
    StarterContent::SetUp();
    hero = MakeHero();
    monster = MakeMonster(kThornling);
    BattleSceneManager::Instance()->IsInLevel = true;
    for (EntityBase* fighter : {static_cast<EntityBase*>(hero.get()), static_cast<EntityBase*>(monster.get())}) {
      const auto unit = fighter->GetUnitInfo();
      ResourceManager::Instance()->LoadResource(
          unit->roleResource->prefab(),
          [&](Shared<ResLoadParams>, Handle<Object> model) { model.As<SceneObject>()->Copy(fighter->m_EntityGo); });
      World::AdvanceFor(0.2f);
      unit->owner = fighter;
      unit->CreateActionData(unit->roleResource->action_xml(), fighter);
      BattleLogicManager::Instance()->AddEntity(fighter);
    }
  }

  static ActionAttackAreaEventData& AttackOf(EntityBase& fighter, const std::string& action) {
    for (auto& event : *fighter.GetUnitInfo()->actionData()->ActionEvents.at(action))
      if (auto* attack = dynamic_cast<ActionAttackAreaEventData*>(event.Get())) {
        attack->entity = &fighter;
        return *attack;
      }
    Give("no attack in " + action);
  }

  std::unique_ptr<EntityPlayerMain> hero;
  std::unique_ptr<EntityMonsterNormal> monster;
};

TEST_F(StarterFight, ABlowLandsInTheNextFrame) {
  monster->m_EntityGo->SetPosition({0, 0, 2});
  monster->m_EntityGo->SetForward(Vector3::back);
  struct Blow {
    EntityBase& attacker;
    UnitBaseInfo& victim;
  };
  for (auto& [attacker, victim] : {Blow{*hero, *monster->monsterInfo}, Blow{*monster, *hero->roleInfo}}) {
    auto battle = BattleLogicManager::Instance();
    auto& attack = AttackOf(attacker, "attack01");
    const int32 before = victim.Hp();
    battle->StartAttack(&attacker, attack);
    battle->UpdateAttack(attack);
    EXPECT_EQ(victim.Hp(), before);
    World::Advance(0.02f);
    EXPECT_LT(victim.Hp(), before);
    EXPECT_GT(victim.Hp(), 0);
    const int32 after = victim.Hp();
    battle->UpdateAttack(attack);
    World::Advance(0.02f);
    EXPECT_EQ(victim.Hp(), after);  // once is enough
    battle->EndAttack(&attacker);
  }
}

}  // namespace
