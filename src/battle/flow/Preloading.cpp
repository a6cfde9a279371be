#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::PreloadEntityMonsters(const std::vector<int32>& monstersID, Action<> preloadFinish) {
  NOT_BUILT;
}
void BattleSceneManager::SetMonstersPreloaded() { NOT_BUILT; }
