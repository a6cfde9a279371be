/*
 * Enters a soul core trial without asking the server, and marks the moment when a particular level
 * is first completed. Entering sets the trial, instance and level ids, then updates equipment,
 * soul cores and skills, and last asks for the change to battle.
 */
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_area_shade.pb.h"
#include "data/data_instance.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"

// No reply is awaited: the server isn't asked.
void NetDataMgr::HandlerTrialRoomEnterRes(int32 levelId, int32 soulCoreId) {
  mSoulCoreTrialId = soulCoreId;
  SetInstEnterId(levelId);
  AppGlobal::nLevelID = DataManager::Instance()->GetInstLevelId(levelId);
  UpdateRoleBagEquipsTolevel();
  UpdateSoulCoreItemsTolevel();
  UpdateSoulCoresOnSkillsTolevel();
  // Battle starts from the main city or the guild camp; in another state the data is prepared and
  // the state stays.
  const auto now = GameAppStateManager::GetCurrentWorldState();
  if (now == GameAppState::MainCity || now == GameAppState::GuildCamp)
    GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}

void NetDataMgr::UpdateInstanceAllComplete(Shared<Proto::CS::InstanceLeaveRes> reply) {
  // All three must hold: difficulty 2, this level, and a first completion.
  if (LevelDif() == 2 && reply->leave_instance_id() == kSluicemasterLevel && reply->is_first())
    CClientSendMessage::SaveRoleSignStrValue("IsAllComplete", "true");
}
