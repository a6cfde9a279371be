/*
 * Keeps a copy of the rooms that the relay lobby reports and shows it page by page. Each update,
 * search, filter or sort rebuilds curRoomInfoList from roomInfonDic, then fills the rows and the
 * page number from startIndex. A repeated check starts the lobby connection whenever none is
 * running. Joining goes from the row through its limits and, if there is one, the password to
 * Join, which closes the screen.
 */
#include "features/rooms/hall/LobbyPanel.h"

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"
#include "features/session/MultiplayManager.h"
#include "lang/Numbers.h"
#include "net/NetDataMgr.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

using CommonUtil::Typed;

static constexpr const char* kWait = RoomScreen::ROOM_NET_WAITING_TAG;

// ---- A room

void RoomInfoItem::Fields(FieldList& f) {
  f("isLock", isLock)("roomName", roomName)("roomNum", roomNum)("roomMode", roomMode)("levelLimit", levelLimit);
  f("fightForceLimit", fightForceLimit)("btnJoinRoom", btnJoinRoom)("friend", friendMark, Optional);
}

// The overload for a mode's number; Init also calls one that takes the whole property. A mode
// without a case here still gets a text.
static const char* NameOf(int32 mode) {
  switch (MultiplayerType{mode}) {
    case MultiplayerType::PVP: return "PVP";
    case MultiplayerType::TeamBattle: return "世界覆灭";
    case MultiplayerType::BossRush: return "勇者试炼";
    case MultiplayerType::InstanceRank: return "百层Rank";
    default: return "新模式";
  }
}

// Rows are reused from page to page, so everything is set anew, even the visibility that
// RefreshRoomItemList may have taken away.
void RoomInfoItem::Init(Shared<CustomRoomProperty> property, Handle<LobbyPanel> owner) {
  roomProperty = property;
  lobby = owner;
  Show(object, true);
  Show(isLock, !property->RoomPasswordLock.empty());
  roomName->SetText(NameOf(*property));
  roomNum->SetText(std::to_string(property->AllRoomerNum()) + "/" + std::to_string(property->MaxRoomNum));
  roomMode->SetText(GetUIText(NameOf(property->BattleMode)));
  const int32 minLevel = property->MatchingMinLevel, maxLevel = property->MatchingMaxLevel;
  const int32 minPower = property->MatchingFightForce, maxPower = property->MatchingFightForceMax;
  levelLimit->SetText(LevelLimitText(minLevel, maxLevel));
  fightForceLimit->SetText(FightForceLimitText(minPower, maxPower));
  // The limits are compared with the player's own level and force, to mark the ones he doesn't
  // meet.
  ShowLack(levelLimit, !IsWithin(Store()->RoleBaseInfo->level(), minLevel, maxLevel));
  ShowLack(fightForceLimit, !IsWithin(Store()->FightForce(), minPower, maxPower));
  BindClick(btnJoinRoom, On<&RoomInfoItem::OnClickJoinRoom>(this));
  // An id that isn't a number means no friend's mark.
  const auto creator = ParseNumber<uint64>(property->CreatorId);
  Show(friendMark, creator && Store()->FriendInfo()->IsInFriendDic(*creator));
}

void RoomInfoItem::OnClickJoinRoom() {
  // Limits come first, so nobody is asked for the password of a room he can't enter. Behind a
  // password, the test whether the room is still listed is left to LobbyPanel::OnClickJoinRoom.
  if (auto* whyNot = WhyNot(*roomProperty)) return Refuse(whyNot);
  if (!roomProperty->RoomPasswordLock.empty()) return lobby->OpenInputPasswordUI(roomProperty);
  if (lobby->CheckRoomContains(roomProperty->RoomName)) lobby->Join(roomProperty);
}

// ---- The page

// Who is in a trial's lobby can only join other trials.
static bool IsInTrial() { return DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active; }

void LobbyPanel::Fields(FieldList& f) {
  f("roomItemPrefab", roomItemPrefab)("roomGrid", roomGrid)("leftArrow", leftArrow)("rightArrow", rightArrow);
  f("lbPageNum", lbPageNum)("iptPasswordPanel", iptPasswordPanel)("uiMask", uiMask)("lbCurRoomName", lbCurRoomName);
  f("iptPassword", iptPassword)("btnJoinRoom", btnJoinRoom)("iptSerachRoom", iptSerachRoom)("btnSerach", btnSerach);
  f("btnFilter", btnFilter)("btnCloseFilterPanel", btnCloseFilterPanel)("filterPanel", filterPanel);
  f("tgFilter", tgFilter, 4)("btnSort", btnSort)("btnCloseSortPanel", btnCloseSortPanel)("sortPanel", sortPanel);
  f("tgSort", tgSort, 3)("tgSortOrder", tgSortOrder, 2)("noRooms", noRooms, Optional);
}

std::string LobbyPanel::TittleContext() const { return GetUIText("房间大厅"); }

void LobbyPanel::Show() {
  BaseRoomPanel::Show();
  // The bits of the four filter toggles together: 1 + 2 + 4 + 8. The toggles are switched on below
  // to match.
  constexpr int32 kAllModes = 15;
  isShow = true;
  filter = kAllModes;
  type = 0;
  isAscending = true;
  ::Show(btnFilter, !IsInTrial());
  ::Show(noRooms, false);
  ::Show(roomItemPrefab, false);
  for (auto& toggle : tgFilter) toggle->SetValue(true);
  if (!tgSort.empty()) tgSort[0]->SetValue(true);
  if (!tgSortOrder.empty()) tgSortOrder[0]->SetValue(true);
  startIndex = 0;
  // No room is shown until the lobby reports or the list is rebuilt.
  for (auto& row : roomInfoList) ::Show(row, false);
  GameNetPortal::Instance()->StopConnection(true);
  // UpdateRoomDicRuntime takes this wait away when the first list arrives.
  UINetWaitting::WaitForSeconds(kWait, 10, nullptr, true);
  iptSerachRoom->SetValue("");
  // First after one second, then every five, until Hide cancels it.
  InvokeRepeating(On<&LobbyPanel::WatchLobby>(this), 1, 5);
}
// Begins anew after a lost line or an invitation that has led nowhere.
void LobbyPanel::WatchLobby() {
  auto portal = GameNetPortal::Instance();
  // A running connection is left alone, so the repeated call only acts once the line is down.
  if (AppGlobal::isInPvp || portal->NetManager()->IsRunning()) return;
  portal->StartLobbyRelayTransport(GameNetPortal::OwnId(), On<&LobbyPanel::UpdateRoomDicRuntime>(this));
}
void LobbyPanel::Hide() {
  BaseRoomPanel::Hide();
  // Without this, WatchLobby would go on starting connections for a hidden panel. An update that
  // still arrives is dropped because isShow is false.
  CancelInvoke();
  isShow = false;
  ::Show(iptPasswordPanel, false);
}

void LobbyPanel::BindUIListener() {
  auto bind = [this](auto button, auto act) { BindClick(button, {this, [act] { act(); }}); };
  bind(leftArrow, [this] { TurnPage(-ROOM_MAX_NUM); });
  bind(rightArrow, [this] { TurnPage(ROOM_MAX_NUM); });
  bind(uiMask, [this] { ::Show(iptPasswordPanel, false); });
  bind(btnJoinRoom, [this] { OnClickJoinRoom(); });
  bind(btnSerach, [this] { UpdateCurrentRoom(); });
  bind(btnFilter, [this] { ::Show(filterPanel, true); });
  bind(btnCloseFilterPanel, [this] { ::Show(filterPanel, false); });
  bind(btnSort, [this] { ::Show(sortPanel, true); });
  bind(btnCloseSortPanel, [this] { ::Show(sortPanel, false); });
  for (size_t i = 0; i < tgFilter.size(); i++)
    bind(tgFilter[i], [this, i] {
      const int32 mode = 1 << i;
      // Toggle i stands for bit i: switching off the third turns 15 into 15 & ~4 = 11, switching
      // it on again gives 15.
      filter = tgFilter[i]->Value() ? filter | mode : filter & ~mode;
      RefreshRoomList();
    });
  for (size_t i = 0; i < tgSort.size(); i++)
    bind(tgSort[i], [this, i] {
      // The index is cast to RoomSortType later, so the toggles must stand in the order of that
      // enum.
      type = static_cast<int32>(i);
      RefreshRoomList();
    });
  for (size_t i = 0; i < tgSortOrder.size(); i++)
    bind(tgSortOrder[i], [this, i] {
      isAscending = i == 0;
      RefreshRoomList();
    });
}

void LobbyPanel::UpdateRoomDicRuntime(const Map<std::string, RelayRoom>& roomDic) {
  // The connection can outlast the panel's showing, so a late list is ignored.
  if (!isShow) return;
  roomInfonDic = roomDic;
  UpdateCurrentRoom();
  UINetWaitting::RemoveByTag(kWait);
}

void LobbyPanel::UpdateCurrentRoom() {
  GetRoomListBySerach();
  // The page is kept as long as it exists: at startIndex 8, nine rooms leave it, while eight send
  // the player back to the first page. An empty list gives 0 as well.
  if (startIndex >= static_cast<int32>(curRoomInfoList.size())) startIndex = 0;
  RefreshRoomItemList();
  UpdatePage();
}
void LobbyPanel::GetRoomListBySerach() {
  // In a trial's lobby the player's filter doesn't count. BattleMode is tested as a bit, like the
  // filter's modes.
  const int32 offered = IsInTrial() ? static_cast<int32>(MultiplayerType::BossRush) : filter;
  curRoomInfoList.clear();
  for (auto& [name, room] : roomInfonDic) {
    // The search matches the beginning of the name, case included; an empty text matches every
    // room.
    if (!name.starts_with(iptSerachRoom->Value())) continue;
    auto property = CustomRoomProperty::Of(room);
    if (property->BattleMode & offered) curRoomInfoList.push_back(property);
  }
  CustomRoomProperty::SortRoom(curRoomInfoList, CustomRoomProperty::RoomSortType{type}, isAscending);
}
void LobbyPanel::RefreshRoomItemList() {
  const size_t first = static_cast<size_t>(startIndex);
  // Needs first to be no larger than the list, or the unsigned subtraction would wrap. With nine
  // rooms and startIndex 8, one row is filled and the others are hidden.
  const size_t shown = std::min(curRoomInfoList.size() - first, static_cast<size_t>(ROOM_MAX_NUM));
  for (size_t i = 0; i < shown; i++) {
    // Rows are made when first needed and then kept, so there are never more than ROOM_MAX_NUM.
    if (i == roomInfoList.size()) roomInfoList.push_back(AddChild(roomGrid->object, roomItemPrefab));
    roomInfoList[i]->Init(curRoomInfoList[first + i], this);
  }
  for (size_t i = shown; i < roomInfoList.size(); i++) ::Show(roomInfoList[i], false);
  roomGrid->Reposition();
}
void LobbyPanel::UpdatePage() {
  const int32 page = startIndex / ROOM_MAX_NUM;
  // Nine rooms give (9 - 1) / 4 = 2, so three pages; eight give two. The cast comes before the
  // subtraction, so that an empty list gives -1 / 4 = 0 and reads "1/1".
  const int32 last = (static_cast<int32>(curRoomInfoList.size()) - 1) / ROOM_MAX_NUM;
  lbPageNum->SetText(std::to_string(page + 1) + "/" + std::to_string(last + 1));
  ::Show(leftArrow, page > 0);
  ::Show(rightArrow, page < last);
  ::Show(noRooms, curRoomInfoList.empty());
}
void LobbyPanel::TurnPage(int32 by) {
  // Has no bounds check of its own: UpdatePage hides the arrow that would lead past either end.
  startIndex += by;
  RefreshRoomItemList();
  UpdatePage();
}
void LobbyPanel::RefreshRoomList() {
  iptSerachRoom->SetValue("");
  UpdateCurrentRoom();
}

// ---- Joining

bool LobbyPanel::CheckRoomContains(const std::string& roomName) {
  if (!roomName.empty() && roomInfonDic.contains(roomName)) return true;
  // An empty name gets no tip, but the list is refreshed all the same.
  if (!roomName.empty()) Tip("PushTipTheRoomIsShutDown", {Typed(roomName)});
  RefreshRoomList();
  return false;
}

void LobbyPanel::OpenInputPasswordUI(Shared<CustomRoomProperty> property) {
  // Kept for OnClickJoinRoom, which runs once the password is entered.
  curRoomProperty = property;
  ::Show(iptPasswordPanel, true);
  lbCurRoomName->SetText(NameOf(*property));
  iptPassword->SetValue("");
}
void LobbyPanel::OnClickJoinRoom() {
  // The room may have closed while the player was typing, so it is looked up again.
  if (!CheckRoomContains(curRoomProperty->RoomName)) return ::Show(iptPasswordPanel, false);
  // The callback holds its own room, so opening the password panel for another one meanwhile can't
  // change which is joined.
  GameNetPortal::Instance()->TryPassword(curRoomProperty, iptPassword,
                                         {this, [room = curRoomProperty, this] { Join(room); }});
}

void LobbyPanel::Join(Shared<CustomRoomProperty> room) {
  // The screen stays open here, since a player who declines is still in the lobby.
  if (InstanrankRoomItem::WaitsForHelp(*room)) return InstanrankRoomItem::AskAndJoin(this, room);  // he may decline
  // room is held by value, so it outlives whatever the closing screen lets go.
  screen->OnClose();
  GameNetPortal::Instance()->JoinRoom(room);
}
