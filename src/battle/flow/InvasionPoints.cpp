#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::Level_Create_InvadesPoint(const std::vector<Ptr<Data::TombbellController>>& tombbells) {
  NOT_BUILT;
}
void BattleSceneManager::Level_Create_MonsterInvadesPoint(const Data::SceneCfg& cfg) { NOT_BUILT; }
