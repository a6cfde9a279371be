/*
 * Runs the hall's panels as a chain: opening one hides the panel before it, and closing it shows
 * that one again or, at the chain's end, closes the screen. Show and Hide are virtual, so a
 * derived panel's own setup and cleanup run at these points.
 */
#include "features/rooms/hall/BaseRoomPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/Language.h"
#include "engine/ui/Label.h"
#include "features/rooms/RoomScreen.h"
#include "features/session/MultiplayManager.h"
#include "ui/TittleBar.h"

void BaseRoomPanel::Open(Handle<RoomScreen> newScreen, Handle<BaseRoomPanel> previous, Shared<RoomProperty> property) {
  // Set before Show, whose overrides read them, as CreateRoomPanel does through SetBattleMode.
  screen = newScreen;
  lastPanel = previous;
  roomProperty = property;
  if (lastPanel) lastPanel->Hide();
  Show();
  BindUIListener();
  if (isShowTittleBar())
    TittleBar::ShowTittle(true, On<&BaseRoomPanel::OnClickClose>(this), TittleContext());
  else
    TittleBar::ShowTittle(false);
}
void BaseRoomPanel::Show() { ::Show(object, true); }
void BaseRoomPanel::Hide() { ::Show(object, false); }

void BaseRoomPanel::Close() {
  Hide();
  screen->curRoomPanel = lastPanel;
  // The earlier panel is shown, not opened again, so the clicks and the property from its own Open
  // still hold.
  if (lastPanel)
    lastPanel->Show();
  else
    screen->OnClose();
}
void BaseRoomPanel::OnClickClose(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Close();
}

void BaseRoomPanel::SetBattleMode(Handle<Label> lbBattleMode) {
  // Without a label or a property, and for None, the label keeps the text it has.
  if (!lbBattleMode || !roomProperty) return;
  switch (roomProperty->Type()) {
    case MultiplayerType::PVP: return lbBattleMode->SetText(GetUIText("PVP战斗"));
    case MultiplayerType::TeamBattle: return lbBattleMode->SetText(GetUIText("世界覆灭"));
    case MultiplayerType::BossRush: return lbBattleMode->SetText(GetUIText("勇者试炼"));
    case MultiplayerType::InstanceRank: return lbBattleMode->SetText(GetUIText("百层Rank"));
    case MultiplayerType::None: return;
  }
}
