/*
 * Adapts the create and lobby panels to the mode of a room. Each constructor fixes the mode's
 * type, which IsCurrentPlayer compares with the BattleMode of a room's properties, and the
 * overrides change a panel passed in by the caller.
 */
#include "features/rooms/hall/RoomProperty.h"

#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/hall/CreateRoomPanel.h"
#include "features/rooms/hall/LobbyPanel.h"
#include "features/session/MultiplayManager.h"
#include "ui/SmallWords.h"

bool RoomProperty::IsCurrentPlayer(const CustomRoomProperty& property) const {
  return property.BattleMode == static_cast<int32>(type);
}

BossRushProperty::BossRushProperty() : RoomProperty(MultiplayerType::BossRush) {}
TeamBattleProperty::TeamBattleProperty() : RoomProperty(MultiplayerType::TeamBattle) {}
InstanceRankRoomProperty::InstanceRankRoomProperty() : RoomProperty(MultiplayerType::InstanceRank) {}
PVPRoomProperty::PVPRoomProperty() : RoomProperty(MultiplayerType::PVP) {}

// Honour takes the place of level and fight force.
static void AskForHonour(CreateRoomPanel& panel) {
  Show(panel.btnSetLevel, false);
  Show(panel.btnSetPower, false);
  Show(panel.btnSetHonorFight, true);
  // Runs after the buttons have changed visibility, so the grid lays out the set that is now
  // shown.
  panel.btnGrid->Reposition();
}
void InstanceRankRoomProperty::ChangeCreatePanelState(CreateRoomPanel& panel) { AskForHonour(panel); }
void PVPRoomProperty::ChangeCreatePanelState(CreateRoomPanel& panel) { AskForHonour(panel); }

void PVPRoomProperty::ChangeLobbyPanelState(LobbyPanel& panel) {
  Show(panel.object->Find("RoomTitle/Level"), false);
  auto force = panel.object->Find("RoomTitle/FightForce");
  if (!force) return;
  // The shift is relative to where the heading stands, so it counts on one call per panel
  // instance.
  force->localPosition.x -= 100;
  force->Get<Label>()->SetText(GetUIText("荣耀战力"));
}
