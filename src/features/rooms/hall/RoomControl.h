/*
 * Holds the handles through which the room screen reaches the panels of the hall. RoomMainPanel,
 * for one, takes createRoomPanel and lobbyPanel from here and hands them to SetRoomPanel.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/rooms/hall/CreateRoomPanel.h"
#include "features/rooms/hall/InvitePanel.h"
#include "features/rooms/hall/LobbyPanel.h"
#include "features/rooms/hall/RoomMainPanel.h"
#include "features/rooms/hall/RoomSelectModePanel.h"
#include "ui/UIControlBase.h"

class RoomControl final : public UIControlBase {
 public:
  Handle<RoomSelectModePanel> selectModePanel;
  Handle<RoomMainPanel> mainPanel;
  Handle<CreateRoomPanel> createRoomPanel;
  Handle<LobbyPanel> lobbyPanel;
  Handle<SceneObject> pvpRoomPanel, teamBattleRoomPanel;  // each with its own panel
  Handle<InvitePanel> invitePanel;
  Handle<Widget> BG;
  Handle<SceneObject> blackEdge;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("selectModePanel", selectModePanel)("mainPanel", mainPanel)("createRoomPanel", createRoomPanel);
    f("lobbyPanel", lobbyPanel)("pvpRoomPanel", pvpRoomPanel)("teamBattleRoomPanel", teamBattleRoomPanel);
    // These two are bound as Optional, so test BG and blackEdge before use; the handles above are
    // bound without that mark.
    f("invitePanel", invitePanel)("BG", BG, Optional)("blackEdge", blackEdge, Optional);
  }
};
