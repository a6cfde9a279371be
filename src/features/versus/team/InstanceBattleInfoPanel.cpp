/*
 * Builds a ranking of damage from three sources, the players present, those who have left and the
 * robots, and shows it as rows with bars. InitInfoPanel collects and sorts everything once;
 * ShowPanel and HidePanel later only switch the panel and replay the bars.
 */
#include "features/versus/team/InstanceBattleInfoPanel.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_login.pb.h"
#include "engine/ui/Grid.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "features/versus/team/InstanceBattlePlayerInfoItem.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void InstanceBattleInfoPanel::Fields(FieldList& f) {
  f("playerInfoItemPrefab", playerInfoItemPrefab)("grid", grid)("btnClose", btnClose);
}

// Call it once, because rows are appended and never cleared. Outside a team battle the list stays
// empty, which IsEmpty reports.
void InstanceBattleInfoPanel::InitInfoPanel() {
  Show(playerInfoItemPrefab, false);
  BindClick(btnClose, On<&InstanceBattleInfoPanel::HidePanel>(this));
  if (AppGlobal::isInPvp && MultiplayManager::Instance()->SelectMode == MultiplayerType::TeamBattle)
    ShowTeamBattleInfo();
}

void InstanceBattleInfoPanel::ShowTeamBattleInfo() {
  using Fighter = NetworkTeamBattleClient::PlayerDamageRank;
  auto ranking = NetworkTeamBattleClient::GetPlayerDamageSource();
  if (auto battle = RelaySceneClient::Instance.As<NetworkTeamBattleClient>())
    ranking.insert(ranking.end(), battle->gonePlayers.begin(), battle->gonePlayers.end());
  for (auto& robot : NetworkMonsterServer::Robots())
    if (auto record = robot->RobotRole()) {
      const auto& role = record->roleinfo();
      ranking.push_back({role.id(), role.name(), NetDataMgr::GetLevelShow(role), robot->NetworkDamageNum});
    }
  // Highest damage first. Fighters with equal damage keep the order in which they were collected.
  std::ranges::stable_sort(ranking, std::greater(), &Fighter::damage);
  // The sum must be complete before the first row is made, as each row needs it for its share: 300
  // and 100 give shares of 0.75 and 0.25.
  int32 total = 0;
  for (auto& fighter : ranking) total += fighter.damage;
  for (auto& fighter : ranking) {
    auto row = AddChild(grid->object, playerInfoItemPrefab);
    row->Init(fighter.roleId, fighter.name, fighter.level, fighter.damage, total);
    playerInfoList.push_back(row);
  }
  grid->Reposition();
}

void InstanceBattleInfoPanel::ShowPanel() {
  Show(object, true);
  for (auto& row : playerInfoList) row->PlayDamageAnim();
}
void InstanceBattleInfoPanel::HidePanel() { Show(object, false); }
