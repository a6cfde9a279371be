/*
 * Switches off the AI of the present foes and moves them out to x 80, z 80.
 */
#include "tests/tools/Sandbox.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"

void Sandbox::SendFoesAway() {
  // A copy keeps the loop valid if the list changes.
  for (auto& enemy : std::vector(BattleLogicManager::Instance()->enimyEntities)) {
    enemy.As<EntityMonsterNormal>()->m_ActorCtrl->SetAIEnable(false);
    enemy->SetPosition({80, 0, 80}, Vector3::forward);
  }
}
