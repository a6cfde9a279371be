#include "features/rooms/lobby/AllRoomLobbyPanel.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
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

void JoinListedRoom(Shared<CustomRoomProperty> room) {
  const MultiplayerType mode{room->BattleMode};
  if (mode != BossRush) return MultiplayManager::Instance()->StartClientConnect(room, true);
  if (!MayComeIn(*room)) return;
  Store()->ttobLobbyIn = true;
  MultiplayManager::Instance()->StartClientConnect(room, false);
  GameNetPortal::Instance()->SetRoomNameAndPassword(room->RoomName, room->RoomPasswordLock, mode);
}

// ---- Rows

void AllRoomItem::Fields(FieldList& f) {
  BaseRoomItem::Fields(f);
  f("spPlayModeBG", spPlayModeBG, Optional)("lbMode", lbMode)("lbLimitLv", lbLimitLv);
}

void AllRoomItem::InitData(const CustomRoomProperty& room) {
  Show(goLock, !room.RoomPasswordLock.empty());
  lbRoomName->SetText(CommonUtil::Typed(room.RoomName));
  lbRoomerNum->SetText(std::to_string(room.AllRoomerNum()) + "/" + std::to_string(room.MaxRoomNum));
  lbLimitLv->SetText(LimitText(room));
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
    default: return;
  }
}

void AllRoomItem::OnClickJoinRoom(Handle<SceneObject> go) { JoinIfWelcome(go); }

void AllRoomItem::ClientJoinRoom(Shared<CustomRoomProperty> room) {
  const MultiplayerType mode{room->BattleMode};
  MultiplayManager::Instance()->SetPlayerMode(mode);
  if (mode == TeamBattle && !IsOpenToMe(*room)) return Tip("PushTipNeedSameGroup");
  if (mode == PVP || mode == TeamBattle || mode == BossRush || mode == InstanceRank) JoinListedRoom(room);
}

// ---- The list

void AllRoomLobbyPanel::Fields(FieldList& f) {
  BaseLobbyPanel::Fields(f);
  f("iptSearchRoom", iptSearchRoom)("btnQuickEnterRoom", btnQuickEnterRoom);
}

void AllRoomLobbyPanel::UIBindLisenter() {
  iptSearchRoom->onChange.Add(On<&AllRoomLobbyPanel::OnInputValueChanged>(this));
  BindClick(btnQuickEnterRoom, On<&AllRoomLobbyPanel::OnClickQuickEnterRoom>(this));
}
void AllRoomLobbyPanel::OnInputValueChanged() { GameUIRoots::Get<LobbyScreen>()->RefreshRoomList(); }

void AllRoomLobbyPanel::FiltrateRoomList(const Rooms& rooms) {
  roomInfoList.clear();
  for (auto& room : rooms)
    if (Lower(room->RoomName).starts_with(Lower(iptSearchRoom->Value()))) roomInfoList.push_back(room);
}

void AllRoomLobbyPanel::OnClickQuickEnterRoom() {
  Click();
  QuickJoinRoom();
}

static bool CheckQuickEnterRoom(const CustomRoomProperty& room) {
  if (!room.RoomPasswordLock.empty() || room.IsFull()) return false;
  const bool isWaiting = room.RoomStatus <= static_cast<int32>(TeamRoomStatus::Organizing);
  switch (MultiplayerType{room.BattleMode}) {
    case PVP:
    case BossRush: return isWaiting;
    case TeamBattle: return isWaiting && IsOpenToMe(room);
    case InstanceRank: return room.RoomStatus <= static_cast<int32>(TeamRoomStatus::Fighting);  // waits for help
    default: return false;
  }
}
void AllRoomLobbyPanel::QuickJoinRoom() {
  auto found = std::ranges::find_if(roomInfoList, [](auto& room) {
    return CheckQuickEnterRoom(*room) && MultiplayManager::Instance()->IsMatchRoomProperty(room, false);
  });
  if (found == roomInfoList.end()) return Tip("uiNotContainsEnterRoomTips");
  JoinListedRoom(*found);
}
