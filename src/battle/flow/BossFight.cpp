// How long the fight with a boss takes.
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Time.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

// Times the fight with a boss and sums up the hit points of the monsters in it. StartBossBattle
// notes the start and the hero's hit points, so the main player must exist by then; BossTime runs
// on from there until BossFightEnd freezes it.
void BattleLogicManager::StartBossBattle() {
  startBossTime_ = Time::time;
  isInBossFight = true;
  bossFightTime_ = 0;
  const auto scene = BattleSceneManager::Instance();
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) scene->StartRoutine(panel->CheckBossMove());
  startBossPlayerHp_ = AppGlobal::m_MainPlayer->roleInfo->Hp();

  const int32 difficulty = Store()->LevelDif(), instance = Store()->InstEnterId();
  if (!scene->instanceRank) QevCollectClient::UpdateBossBattleStart(difficulty, instance);
  QevCollectClient::GuideStepFromBossStart(difficulty, instance);
}

// A bossFightTime_ of 0 means that the clock still runs: started at 100 and asked at 130, it gives
// 30.
float BattleLogicManager::BossTime() const {
  return bossFightTime_ != 0 ? bossFightTime_ : static_cast<float>(Time::time - startBossTime_);
}

void BattleLogicManager::BossFightEnd() {
  if (!isInBossFight) return;  // strong foes on the way to him
  // Read while bossFightTime_ is still 0, so this takes the running time. Later calls return above
  // and leave it frozen.
  bossFightTime_ = BossTime();
  isInBossFight = false;
  // The fastest on a floor are those who beat him, not those who find its treasure.
  if (BattleSceneManager::Instance()->instanceRank) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndLevel, 0);
}

// Adds up all normal monsters in battleEntities, helpers included.
float BattleLogicManager::BossHp() const {
  float hp = 0;
  EachBackwards<EntityMonsterNormal>(battleEntities,
                                     [&](auto monster) { hp += static_cast<float>(monster->monsterInfo->Hp()); });
  return hp;
}

float BattleLogicManager::BossHpPercent() const {
  int64 most = 0;
  EachBackwards<EntityMonsterNormal>(battleEntities, [&](auto monster) { most += monster->monsterInfo->HpMax(); });
  // With no monsters it reports full health rather than divide by zero; 300 of 1200 gives 0.25.
  return most < 1 ? 1 : BossHp() / static_cast<float>(most);
}
