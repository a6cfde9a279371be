/*
 * Shows the entry panel of the hall and turns its clicks into panel changes on the room screen.
 * The title bar is hidden while it shows, and the title of the panel before it is put back on
 * hiding.
 */
#include "features/rooms/hall/RoomMainPanel.h"

#include "features/rooms/RoomScreen.h"
#include "features/rooms/hall/RoomControl.h"
#include "ui/TittleBar.h"

void RoomMainPanel::Fields(FieldList& f) {
  f("btnCreateRoom", btnCreateRoom)("btnQuickMatch", btnQuickMatch, Optional)("btnEnterLobby", btnEnterLobby);
  f("uiMask", uiMask);
}

void RoomMainPanel::Show() {
  BaseRoomPanel::Show();
  TittleBar::ShowTittle(false);
}
void RoomMainPanel::Hide() {
  BaseRoomPanel::Hide();
  // Without an earlier panel there is no title to restore.
  if (lastPanel) TittleBar::SetLittle(lastPanel->TittleContext());
}
void RoomMainPanel::BindUIListener() {
  BindClick(btnCreateRoom, On<&RoomMainPanel::OnClickCreateRoom>(this));
  BindClick(btnEnterLobby, On<&RoomMainPanel::OnClickEnterLobby>(this));
  BindClick(uiMask, On<&RoomMainPanel::OnClickClose>(this));
}
void RoomMainPanel::OnClickCreateRoom() { screen->SetRoomPanel(screen->control->createRoomPanel); }
void RoomMainPanel::OnClickEnterLobby() { screen->SetRoomPanel(screen->control->lobbyPanel); }
