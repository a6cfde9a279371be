#include "features/versus/team/InstanceBattleInfoPanel.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "core/ExUIEvent.h"
#include "engine/ui/Grid.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "features/versus/team/InstanceBattlePlayerInfoItem.h"
#include "ui/SmallWords.h"

void InstanceBattleInfoPanel::Fields(FieldList& f) {
  f("playerInfoItemPrefab", playerInfoItemPrefab)("grid", grid)("btnClose", btnClose);
}

void InstanceBattleInfoPanel::InitInfoPanel() {
  Show(playerInfoItemPrefab, false);
  BindClick(btnClose, On<&InstanceBattleInfoPanel::HidePanel>(this));
  if (AppGlobal::isInPvp && MultiplayManager::Instance()->SelectMode == MultiplayerType::TeamBattle)
    ShowTeamBattleInfo();
}

void InstanceBattleInfoPanel::ShowTeamBattleInfo() {
  const auto ranking = NetworkTeamBattleClient::GetPlayerDamageSource();
  int32 total = 0;
  for (auto& member : ranking) total += member.damage;
  for (auto& member : ranking) {
    auto row = AddChild(grid->object, playerInfoItemPrefab);
    row->Init(member.player->UID, member.player->UserName, member.player->UserLevel, member.damage, total);
    playerInfoList.push_back(row);
  }
  grid->Reposition();
}

void InstanceBattleInfoPanel::ShowPanel() {
  Show(object, true);
  for (auto& row : playerInfoList) row->PlayDamageAnim();
}
void InstanceBattleInfoPanel::HidePanel() { Show(object, false); }
