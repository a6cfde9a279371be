// After some battles the soul of the beaten is shown, and the player sacrifices or saves it.
#include "app/AppGlobal.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SoulCoreEffCtrl.h"
#include "com/com_drop_item.pb.h"
#include "core/Util.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_dead_alive.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/rows/Levels.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/session/MultiplayManager.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "story/CameraDragCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {
constexpr float kImageDelay = 3, kRewardDelay = 3, kCameraDelay = 1;  // s
}

// doa_idid is a comma-separated list that runs parallel to the row's battles: "0,12" with battles
// 501 and 502 gives only 502 an entry, since 0 stands for no soul. A chaos instance takes the
// first id alone and files it under its own battle id.
void SceneDropingManager::initDeadOrAlive(const Data::SceneCfg& row) {
  if (row.doa_idid().empty()) return;
  auto tables = DataManager::Instance();
  auto store = Store();
  const auto ids = Util::GetIntArrayFromString(row.doa_idid(), ',').value_or(std::vector<int32>());
  if (store->IsChaosInstance) {
    if (!ids.empty()) deadOrAliveData_[store->ChaosBattleId] = tables->GetDeadAliveData(ids[0]);
  } else {
    const auto& battles = BattleIDArr(row);
    // The shorter of the two lists sets the end, so surplus ids or battles are passed over.
    for (size_t i = 0; i < std::min(battles.size(), ids.size()); i++)
      if (ids[i] != 0) deadOrAliveData_[battles[i]] = tables->GetDeadAliveData(ids[i]);
  }
  if (deadOrAliveData_.empty()) return;
  // The effect comes through a callback, so DOAEffCtrl is filled in at some later point;
  // ShowSoulImage checks it for that reason and shows nothing until then.
  SoulCoreEffCtrl::LoadSoulImageBaseEff({this, [this](Handle<SoulCoreEffCtrl> effect) {
                                           DOAEffCtrl = effect;
                                           if (effect) effect->Init(deadOrAliveData_);
                                         }});
}

void SceneDropingManager::ShowSoulImage(int32 battleId, Vector3 place) {
  auto store = Store();
  auto row = deadOrAliveData_.Or(battleId);
  if (!row || !DOAEffCtrl || (store->IsChaosInstance && store->IsChaosNPCBoss)) return;
  // A position group in the row overrides the given place with its first point; if the group has
  // no points, the given place stays.
  if (row->soulcore_pos() != 0)
    if (const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(row->soulcore_pos()); !places.empty())
      place = places[0]->Position();
  const bool isHost = AppGlobal::isServer();  // of a fight, or of a room that still waits for help
  // Only a host looks for the ranked room. Everywhere else the handle stays empty, which leads to
  // the local display below.
  auto ranked = isHost ? RelaySceneClient::Room<NetworkInstanceRankServer>() : Handle<NetworkInstanceRankServer>();
  if (ranked)
    ranked->DOAEffShowServerRpc(row->monstername(), place, kImageDelay);
  else
    DOAEffCtrl->ShowDeadOrAlive(row->monstername(), place, kImageDelay);
  // A host that has a relay client but no ranked room leaves the room's state as it is.
  if (ranked || (isHost && !RelaySceneClient::Instance)) MultiplayManager::Instance()->ChangeRoomStateToFinish();
}

// Each path ends with LuckyDrawFinish set: at once if no drop was prepared for this fight,
// otherwise through finish, which is handed on as the callback.
void SceneDropingManager::DropDOAReward(int32 fightIndex, bool dead, int32 diceMulti, Items rewards) {
  isDead = dead;
  const bool isPrepared =
      std::ranges::any_of(Store()->InstanceDoaDropList, [&](auto& drop) { return drop->index() == fightIndex; });
  if (!isPrepared) {
    LuckyDrawControl::LuckyDrawFinish = true;
    return;
  }
  const Vector3 place = DOAEffCtrl->GetDropPos(dead);
  const auto done = On<&SceneDropingManager::finish>(this);
  // Without a multiplier the rewards burst out after three seconds and no dice are shown.
  if (diceMulti < 1) return DelayDropReward(std::move(rewards), place, kRewardDelay, done);
  // When the dice can't be shown, finish is called here, so that the flag is set and the camera
  // reset all the same.
  if (!LuckyDrawControl::ShouDice(kRewardDelay, rewards, place, diceMulti, done)) finish();
}

// The flag is set right away, while the camera goes back a second later.
void SceneDropingManager::finish() {
  StartRoutine(DelayResetCamera());
  LuckyDrawControl::LuckyDrawFinish = true;
}

Routine SceneDropingManager::DelayResetCamera() {
  AWAIT(Seconds(kCameraDelay));
  CameraDragCtrl::Instance()->OnClickReset();
}
