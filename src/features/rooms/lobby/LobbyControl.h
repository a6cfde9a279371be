#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class LobbyControl final : public UIControlBase {
 public:
  // Pages: all modes, duels, team battles, trials, ranked instances. Buttons have "goSelect" and "goUnSelect".
  std::vector<Handle<SceneObject>> btnPageList, btnPageLockList;  // the first page has no lock
  Handle<SceneObject> btnClose;
  Handle<SceneObject> allModeLobby, teamBattleLobby, instanceLobby, bossRushLobby, pvpLobby;  // a BaseLobbyPanel each

  Handle<SceneObject> noRooms, noneFound;  // say so: no room is open, or none that was looked for
  Handle<SceneObject> iptPasswordPanel, btnConfig, btnCancel;
  Handle<Label> lbPasswordRoomName;
  Handle<InputField> iptPassward;

  // Placed by the display's size.
  Handle<SceneObject> leftMenuBg, uiMask;
  std::vector<Handle<SceneObject>> rightBg, roomTitle;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnPageList", btnPageList, 5)("btnPageLockList", btnPageLockList, 5)("btnClose", btnClose);
    f("allModeLobby", allModeLobby)("teamBattleLobby", teamBattleLobby)("instanceLobby", instanceLobby);
    f("bossRushLobby", bossRushLobby)("pvpLobby", pvpLobby)("iptPasswordPanel", iptPasswordPanel);
    f("lbPasswordRoomName", lbPasswordRoomName)("iptPassward", iptPassward)("btnConfig", btnConfig);
    f("btnCancel", btnCancel)("leftMenuBg", leftMenuBg, Optional)("uiMask", uiMask, Optional);
    f("rightBg", rightBg, Optional)("roomTitle", roomTitle, Optional)("noRooms", noRooms, Optional);
    f("noneFound", noneFound, Optional);
  }
};
