/*
 * Fills the rows and narrows the list for the page where rooms of different modes stand together.
 * The base panel runs FiltrateRoomList before it sorts, and a row's Init leads to InitData here.
 * Typing in the search field goes round through LobbyScreen, which gathers the rooms again and so
 * starts the filter anew.
 */
#include "features/rooms/lobby/AllRoomLobbyPanel.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using enum MultiplayerType;

// ---- Rows

void AllRoomItem::Fields(FieldList& f) {
  BaseRoomItem::Fields(f);
  f("spPlayModeBG", spPlayModeBG, Optional)("lbMode", lbMode)("lbLimitLv", lbLimitLv);
}

void AllRoomItem::InitData(const CustomRoomProperty& room) {
  Show(goLock, !room.RoomPasswordLock.empty());
  lbRoomName->SetText(NameOf(room));
  lbRoomerNum->SetText(std::to_string(room.AllRoomerNum()) + "/" + std::to_string(room.MaxRoomNum));
  lbLimitLv->SetText(LimitText(room));
  // Reads roomProperty as well, which Init has set before it calls this method.
  RefreshRoomState(room.RoomStatus);
  SetMultiplayModeInfo(room.BattleMode);
}

void AllRoomItem::SetMultiplayModeInfo(int32 mode) {
  auto show = [this](const char* key, const char* sprite) {
    lbMode->SetText(GetUIText(key));
    if (spPlayModeBG) spPlayModeBG->spriteName = sprite;
  };
  switch (MultiplayerType{mode}) {
    case PVP: return show("GameRoomDesc4", "Img_Hall_Pvp");
    case TeamBattle: return show("GameRoomDesc10", "Img_Hall_DRTB");
    case BossRush: return show("GameRoomDesc7", "Img_Hall_YZSL");
    case InstanceRank: return show("GameRoomDesc1", "Img_Hall_Rank");
    // The row keeps the label and sprite it had.
    default: return;
  }
}

// ---- The list

void AllRoomLobbyPanel::Fields(FieldList& f) {
  BaseLobbyPanel::Fields(f);
  f("iptSearchRoom", iptSearchRoom);
}

void AllRoomLobbyPanel::UIBindLisenter() {
  iptSearchRoom->onChange.Add(On<&AllRoomLobbyPanel::OnInputValueChanged>(this));
  BindClick(btnQuickEnterRoom, On<&AllRoomLobbyPanel::OnClickQuickEnterRoom>(this));
}
// Goes through the screen rather than filtering here, so that the notes about an empty list are
// brought up to date too.
void AllRoomLobbyPanel::OnInputValueChanged() { GameUIRoots::Get<LobbyScreen>()->RefreshRoomList(); }

// Keeps names that begin with the typed text, case included: "Te" keeps "Team A" but not "My
// Team". With nothing typed each name matches. The argument must not be roomInfoList itself, which
// is cleared first.
void AllRoomLobbyPanel::FiltrateRoomList(const Rooms& rooms) {
  roomInfoList.clear();
  for (auto& room : rooms)
    if (room->RoomName.starts_with(iptSearchRoom->Value())) roomInfoList.push_back(room);
}

void AllRoomLobbyPanel::OnClickQuickEnterRoom() { QuickJoinRoom(); }
