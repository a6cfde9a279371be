// How far the level has come, and what it holds by that: the hero, the foes, the fight.
#include "audio/SoundManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "features/quests/QuestNetInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

bool BattleSceneManager::GoTo(LevelStage stage) {
  if (stage != LevelStage::Running && stage <= stage_) return false;
  stage_ = stage;
  waits_ = stage >= LevelStage::Decided;
  ended_ = stage == LevelStage::Result;
  stands_ = false;
  if (waits_)  // others may end it behind his menu
    if (auto fight = GameUIRoots::Get<FightUICommonPanel>(); fight && fight->control) fight->onToPause(nullptr);
  return true;
}

// The level's panel is there.
void BattleSceneManager::OnLevelStart() {
  GoTo(LevelStage::Running);
  wasShared = false;
  SoundManager::ResetSettingVolume();
  auto drops = SceneDropingManager::Instance();
  for (auto* list : {&drops->allDropItemList, &drops->guildPlunderDropList, &drops->exDropItem, &drops->firstDrop})
    list->clear();
  drops->drop3D.clear();
}

// Its page holds the hero now, and may let him run to what has fallen.
void BattleSceneManager::OnResultShown() {
  GoTo(LevelStage::Result);
  waits_ = stage_ == LevelStage::Left;
  QuestNetInfo::SendDeeds();
}

// What he has won is shown: heroes stand, too.
void BattleSceneManager::OnLevelEnd() {
  OnResultShown();
  ended_ = stands_ = true;
  SoundManager::SetVolumeZero();
}
