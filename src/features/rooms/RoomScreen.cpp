/*
 * Leads through the panels of the room hall. Loading hides them and opens the choice of modes;
 * after that, messages ask for the panel that fits the chosen settings or for the way back.
 * SetRoomProperty must have created the settings before Room_ChangePanel arrives, since their type
 * picks the panel. SetRoomPanel tells each panel which one came before it.
 */
#include "features/rooms/RoomScreen.h"

#include "account/QevCollectClient.h"
#include "core/Logger.h"
#include "core/events/DayMsg.h"
#include "data/DataManager.h"
#include "features/rooms/hall/RoomControl.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/FitScreen.h"

void RoomScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&RoomScreen::Update>(this));
  auto& c = *control;
  for (Handle<Component> panel : std::initializer_list<Handle<Component>>{
           c.selectModePanel, c.mainPanel, c.createRoomPanel, c.lobbyPanel, c.invitePanel})
    ::Show(panel, false);
  ::Show(c.pvpRoomPanel, false);
  ::Show(c.teamBattleRoomPanel, false);
  SetRoomPanel(c.selectModePanel);
  Listen(UIMsg::Room_ChangePanel, On<&RoomScreen::HandleChangeRoomInfoPanel>(this));
  Listen(UIMsg::Room_ReturnLastPanel, On<&RoomScreen::HandleReturnLastPanel>(this));
  Listen(UIMsg::Room_CloseScreen, On<&RoomScreen::OnClose>(this));
  c.selectModePanel->AddListener();
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIGameHall);
  if (c.BG) {
    c.BG->aspectRatio = 1.33333f;
    CoverDisplay(c, c.BG);
  }
}

void RoomScreen::OnClose() {
  // A second call would otherwise close the base screen and remove the listener again.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  if (control && control->selectModePanel) control->selectModePanel->RemoveListener();
}

// ---- Panels

static constexpr float kMoment = 0.3f;  // s

void RoomScreen::SetRoomPanel(Handle<SceneObject> object) {
  auto panel = object->Get<BaseRoomPanel>();
  // A panel that is opened again keeps its earlier predecessor, or it would become its own and the
  // way back would lead nowhere. curRoomPanel changes only afterwards, as it still names the
  // predecessor here.
  panel->Open(this, panel == curRoomPanel ? panel->lastPanel : curRoomPanel, property);
  curRoomPanel = panel;
  control->Invoke(On<&RoomScreen::ExplainOnce>(this), kMoment);
}

// Whoever is led on to one of the modes reads it when he comes to stay.
void RoomScreen::ExplainOnce() {
  constexpr const char* kRule = "RoomScreenRule";
  // Any saved value means that the rule has been shown.
  if (!Store()->GetSignStrValue(kRule).empty()) return;
  // While input is held back it tries again every 0.3 s.
  if (UINetWaitting::KeepsInputAway()) return control->Invoke(On<&RoomScreen::ExplainOnce>(this), kMoment);
  // Gives up without saving anything, so the next SetRoomPanel starts another attempt.
  if (!mPanelRoot->ActiveInHierarchy()) return;
  OnClickedSystemHelp();
  CClientSendMessage::SaveRoleSignStrValue(kRule, "1");
}

void RoomScreen::SetRoomProperty(MultiplayerType mode) {
  switch (mode) {
    case MultiplayerType::InstanceRank: property = MakeShared<InstanceRankRoomProperty>(); break;
    case MultiplayerType::TeamBattle: property = MakeShared<TeamBattleProperty>(); break;
    case MultiplayerType::PVP: property = MakeShared<PVPRoomProperty>(); break;
    // Any other mode leaves the former settings in place.
    default: break;
  }
}

void RoomScreen::Show(bool isShow) {
  ::Show(mPanelRoot, isShow);
  // Before the first SetRoomPanel there is no panel to take a title from.
  if (!isShow || !curRoomPanel) return;
  TittleBar::SetLittle(curRoomPanel->TittleContext());
  Update();
}
void RoomScreen::Update() {
  if (curRoomPanel == control->selectModePanel) control->selectModePanel->Show();  // the season has gone on
}
void RoomScreen::ShowInvitePanel() { control->invitePanel->Show(); }
void RoomScreen::HideInvitePanel() { control->invitePanel->Hide(); }

// ---- What happens to the room

void RoomScreen::HandleChangeRoomInfoPanel() {
  // Null until SetRoomProperty has met one of its three modes.
  if (!property) return Logger::Error(LoggerChannel::UI_CHANNEL, "The room has no settings");
  switch (property->Type()) {
    case MultiplayerType::PVP:
    case MultiplayerType::InstanceRank: return SetRoomPanel(control->pvpRoomPanel);
    case MultiplayerType::TeamBattle: return SetRoomPanel(control->teamBattleRoomPanel);
    default: return;
  }
}
void RoomScreen::HandleReturnLastPanel() {
  if (!curRoomPanel) return;
  // The title is taken off while the panel that put it there is still the current one.
  if (curRoomPanel->isShowTittleBar()) TittleBar::PopCloseNoClick();
  curRoomPanel->Close();
  // Close may have changed the current panel or ended the whole screen, so both are checked again
  // before a title is set.
  if (curRoomPanel && !IsClosed()) TittleBar::SetLittle(curRoomPanel->TittleContext());
}

SCREEN(RoomScreen);
