#include "tests/tools/Sandbox.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/EnergyView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Slider.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarUI.h"

static float Share(UnitBaseInfo& unit) { return static_cast<float>(unit.Hp()) / static_cast<float>(unit.HpMax()); }

void Sandbox::SendFoesAway() {
  for (auto& enemy : std::vector(BattleLogicManager::Instance()->enimyEntities)) {
    enemy.As<EntityMonsterNormal>()->m_ActorCtrl->SetAIEnable(false);
    enemy->SetPosition({80, 0, 80}, Vector3::forward);
  }
}

void Sandbox::ExpectShown() {
  if (!Panel()) return;
  auto& panel = Widgets();
  if (!panel.tAllStateRoot[0]->ActiveInHierarchy()) return;  // during the final skill
  UnitRoleInfo& role = Hero();
  EXPECT_NEAR(panel.spHpStrands[0]->fillAmount, Share(role), 0.002);
  const int32 combo = role.ComboNumber();
  EXPECT_EQ(panel.hitTitle->ActiveSelf(), combo != 0);
  EXPECT_TRUE(combo == 0 || panel.hitValue->Text() == std::to_string(combo)) << panel.hitValue->Text();

  // These are drawn before the frame's blows fall.
  auto endurance = role.ThisEnduranceSys();
  EXPECT_NEAR(panel.roleEnduranceView->full.OuterSlider->Value(),
              Maths::Clamp01(endurance->CurEndurance() / endurance->MaxEndurance()), 0.3);
  EXPECT_NEAR(panel.roleEnergyView->normal_barSprite->fillAmount, role.EnergyLogic()->GetEnergyPer(), 0.31);
  std::map<uint64, int32> health;
  for (auto& enemy : BattleLogicManager::Instance()->enimyEntities) {
    auto unit = enemy->GetUnitInfo();
    health[unit->FightObjId] = unit->Hp();
    const bool isHit = seenHealth_[unit->FightObjId] != unit->Hp();
    for (auto& bar : MonsterHpBarManager::Instance()->MonsterHpBarList()) {
      if (isHit || !bar || bar->Monster() != enemy->m_EntityGo || !bar->slider->object->ActiveInHierarchy()) continue;
      EXPECT_NEAR(bar->slider->Value(), std::max(Share(*unit), 0.02f), 0.001);  // who lives has some left to be seen
    }
  }
  seenHealth_ = std::move(health);
}
