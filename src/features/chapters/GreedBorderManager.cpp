/*
 * Runs a hunt against the clock. OpenManager counts the foes that have to die, listens for their
 * deaths and starts the countdown. Every counted death lowers the number kept for its kind; when
 * the last kind is gone, Score becomes 1 and the clock is stopped. If the clock runs out first,
 * the countdown finishes the battle itself.
 */
#include "features/chapters/GreedBorderManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_drop_item.pb.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/data_foe.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/rows/Levels.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;

void GreedBorderManager::OpenManager() {
  InitMonsterDict();
  Bus::AddListener(MsgConst::Msg_MonsterDie, On<&GreedBorderManager::OnMonsterDie>(this));
  // Reset before updateShowAward, which raises it to 1 when the store already holds drop entries.
  Score = 0;
  updateShowAward();
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ShowGreedTipInfo(true);
  StopTimeCountDown();
  auto level = DataManager::Instance()->GetInstById(Store()->InstEnterId(), -1);
  timeCountDown = StartRoutine(CountDown(level->boss_time()));
}

// The counts of a kind add up over all battles of the level: 3 in one and 2 in another make 5
// deaths.
void GreedBorderManager::InitMonsterDict() {
  monsterDict.clear();
  auto data = DataManager::Instance();
  auto scene = data->GetLevelCfg(AppGlobal::nLevelID);
  if (!scene) return;
  for (int32 battle : BattleIDArr(*scene))
    for (auto& foe : data->GetBattleFoeInfoList(battle, BattleSceneManager::Instance()->CurrentSceneLevel()))
      if (foe->isneedkilled() && data->GetMonsterProperty(foe->roleid())) monsterDict[foe->roleid()] += foe->maxmount();
}

Routine GreedBorderManager::CountDown(int32 seconds) {
  for (int32 left = seconds; left >= 0; left--) {
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>())
      panel->SetTipInfo(Ex::FormatSec(left), static_cast<float>(left) / static_cast<float>(std::max(seconds, 1)));
    // Pauses are looked at between two seconds; while one lasts, the next number waits.
    AWAIT(Seconds(1));
    while (AreMonstersPaused()) AWAIT(NextFrame());
  }
  // Cleared first, so that a StopTimeCountDown during the finish doesn't stop the routine it is
  // called from.
  timeCountDown = nullptr;
  BattleSceneManager::Instance()->FinishBattleWithSendEvent(nullptr, -1);
}
void GreedBorderManager::StopTimeCountDown() {
  if (timeCountDown) StopRoutine(std::exchange(timeCountDown, nullptr));
}

void GreedBorderManager::OnMonsterDie(const Message<MsgConst>& message) {
  auto monster = message.sender.As<EntityMonsterNormal>();
  auto* left = monster ? monsterDict.Find(monster->monsterInfo->property_id) : nullptr;
  if (!left || --*left > 0) return;
  monsterDict.erase(monster->monsterInfo->property_id);
  if (!monsterDict.empty()) return;
  Score = 1;
  StopTimeCountDown();
  updateShowAward();
}

void GreedBorderManager::updateShowAward() {
  allDropItemList.clear();
  auto drops = Store()->LevelDrop;
  if (!drops) return;
  for (auto& drop : drops->drop_list()) {
    Score = 1;
    if (drop.item_count() < 1 || drop.item_id() < 1) continue;
    // A copy, since data_id is filled in from item_id and the store's own message has to stay as
    // it came.
    auto item = MakeShared<Proto::Com::InstanceDropItem>(drop);
    item->set_data_id(drop.item_id());
    allDropItemList.push_back(item);
  }
}
