/*
 * Shows a long sorted list through a few rows that are used again and again. ShowPanel measures
 * the window at the first showing, then InitRoomList filters, sorts and places the rows the window
 * needs. From then on OnClipMove carries rows from one end to the other as the view scrolls.
 * startIndex and endIndex tell which stretch of roomInfoList the rows stand for, so a changed list
 * has to go through InitRoomList, which sets them anew.
 */
#include "features/rooms/lobby/BaseLobbyPanel.h"

#include "core/Logger.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/BaseRoomItem.h"
#include "features/session/MultiplayManager.h"
#include "lang/Lists.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

void BaseLobbyPanel::Fields(FieldList& f) {
  f("scrollViewWindow", scrollViewWindow)("roomItemPrefab", roomItemPrefab)("btnQuickEnterRoom", btnQuickEnterRoom);
}

void BaseLobbyPanel::ShowPanel(const Rooms& roomList) {
  Show(object, true);
  // std::exchange returns the old flag, so this block runs at the first showing only. It has to
  // come before InitRoomList, which needs the borders and start position measured here.
  if (!std::exchange(isInit, true)) {
    SetPanelBorder();
    HideTemplateItem();
    UIBindLisenter();
    LobbyInit();
  }
  InitRoomList(roomList);
}
void BaseLobbyPanel::HidePanel() { Show(object, false); }

// The borders are in the units of the window's parent and stay fixed while the window itself
// moves. With the window at y 0 and a view 400 high they are 200 and -200.
void BaseLobbyPanel::SetPanelBorder() {
  scrollStartClipOffset = scrollViewWindow->clipOffset;
  scrollStartPosition = scrollViewWindow->object->localPosition;
  const float half = scrollViewWindow->ViewSize().y * 0.5f;
  scrollCeilBorder = scrollStartPosition.y + half;
  scrollFloorBorder = scrollStartPosition.y - half;
}
void BaseLobbyPanel::HideTemplateItem() {
  Show(roomItemPrefab, false);
  scrollViewWindow->onClipMove.Add(On<&BaseLobbyPanel::OnClipMove>(this));
}

void BaseLobbyPanel::InitScrollView() {
  for (auto& row : roomItemLinkedList) Show(row, false);  // or the view would go back to where they stand
  scrollViewWindow->clipOffset = scrollStartClipOffset;
  scrollViewWindow->object->localPosition = scrollStartPosition;
  // OnClipMove compares with this value. If it stayed behind, the jump back to the start would
  // count as scrolling.
  clipOffset = scrollStartClipOffset.y;
  scrollViewWindow->Get<ScrollView>()->ResetPosition();
}

void BaseLobbyPanel::InitRoomList(const Rooms& roomList) {
  FiltrateRoomList(roomList);
  Sort(roomInfoList, [this](auto& a, auto& b) { return Compare(*a, *b); });
  const float height = roomItemPrefab->ItemHeight();
  float top = scrollCeilBorder;
  InitScrollView();
  // Rows go on for one height below the window. With borders at 200 and -200 and a height of 100
  // the tops are 200, 100, 0, -100 and -200: five rows, one more than fits.
  for (size_t i = 0; top > scrollFloorBorder - height && i < roomInfoList.size(); i++) {
    if (i == roomItemLinkedList.size()) {
      auto row = AddChild(scrollViewWindow->object, roomItemPrefab);
      row->Init(roomInfoList[i], scrollViewWindow);
      roomItemLinkedList.push_back(row);
    } else {
      roomItemLinkedList[i]->Init(roomInfoList[i]);
      Show(roomItemLinkedList[i], true);
    }
    auto& row = roomItemLinkedList[i];
    // top is the row's upper edge in the units of the window's parent. Half a height down is its
    // middle, and taking off the window's position makes that local to the window.
    row->object->localPosition = {0, top - row->ItemHeight() / 2 - scrollViewWindow->object->localPosition.y};
    top -= row->ItemHeight();
  }
  startIndex = 0;
  // 12 rooms in 5 rows give 4, and an empty list gives -1.
  endIndex = static_cast<int32>(std::min(roomItemLinkedList.size(), roomInfoList.size())) - 1;
  MarkMain(*btnQuickEnterRoom, static_cast<bool>(FirstOpenRoom()));
}

void BaseLobbyPanel::UpdateRoomList(const Rooms& roomList) {
  auto view = scrollViewWindow->Get<ScrollView>();
  // InitRoomList goes back to the top, so the position is kept here and the difference is scrolled
  // again afterwards.
  const Vector3 scrolled = view->object->localPosition;
  InitRoomList(roomList);
  view->MoveRelative(scrolled - view->object->localPosition);
  OnClipMove();
  // The new list may be shorter, and the old position may then lie past its end.
  view->RestrictWithinBounds();
}

// A row that has left the window at one end becomes the next one at the other.
void BaseLobbyPanel::OnClipMove() {
  auto& rows = roomItemLinkedList;
  const float offset = scrollViewWindow->clipOffset.y, before = std::exchange(clipOffset, offset);
  if (rows.empty()) return;
  const int32 last = static_cast<int32>(roomInfoList.size()) - 1;
  auto isAbove = [&] { return rows.front()->ItemFloorBorder() > scrollCeilBorder; };
  auto isBelow = [&] { return rows.back()->ItemCeilBorder() < scrollFloorBorder; };
  if (offset < before && endIndex < last && isAbove()) {
    Logger::Log(LoggerChannel::UI_CHANNEL, " ------- The rooms begin to scroll down ------ ");
    // One move can pass several rows, hence the loop. Rows showing rooms 0 to 4 come to show 1 to
    // 5: the first takes room 5, is placed one height under the last and only then rotated to the
    // end, because rotating changes which rows front and back mean.
    do {
      startIndex++;
      rows.front()->Init(roomInfoList[++endIndex]);
      rows.front()->object->localPosition = {0, rows.back()->object->localPosition.y - rows.front()->ItemHeight()};
      std::rotate(rows.begin(), rows.begin() + 1, rows.end());
      Logger::Log(LoggerChannel::UI_CHANNEL, " ------- The rooms scroll down ------ ");
    } while (endIndex < last && isAbove());
  } else if (offset > before && startIndex > 0 && isBelow()) {
    Logger::Log(LoggerChannel::UI_CHANNEL, " ------- The rooms begin to scroll up ------ ");
    do {
      endIndex--;
      rows.back()->Init(roomInfoList[--startIndex]);
      rows.back()->object->localPosition = {0, rows.front()->object->localPosition.y + rows.back()->ItemHeight()};
      std::rotate(rows.begin(), rows.end() - 1, rows.end());
      Logger::Log(LoggerChannel::UI_CHANNEL, " ------- The rooms scroll up ------ ");
    } while (startIndex > 0 && isBelow());
  }
}

// Walks the filtered and sorted list, so a quick join keeps to the search and takes the room that
// stands highest.
Shared<CustomRoomProperty> BaseLobbyPanel::FirstOpenRoom() const {
  for (auto& room : roomInfoList)
    if (room->RoomPasswordLock.empty() && MultiplayManager::Instance()->IsMatchRoomProperty(room, false)) return room;
  return nullptr;
}
void BaseLobbyPanel::QuickJoinRoom() {
  auto room = FirstOpenRoom();
  room ? JoinListedRoom(room) : Tip("uiNotContainsEnterRoomTips");
}

// Among rooms in a fight the ranked ones come first. Otherwise the lower status number wins, and
// within one status rooms without a password lead: an open a against a locked b gives 0 - 1 = -1.
int32 BaseLobbyPanel::Compare(const CustomRoomProperty& a, const CustomRoomProperty& b) const {
  auto isRanked = [](auto& room) { return MultiplayerType{room.BattleMode} == MultiplayerType::InstanceRank; };
  constexpr auto kFighting = static_cast<int32>(TeamRoomStatus::Fighting);
  if (a.RoomStatus == kFighting && b.RoomStatus == kFighting && isRanked(a) != isRanked(b)) return isRanked(a) ? -1 : 1;
  if (a.RoomStatus != b.RoomStatus) return a.RoomStatus < b.RoomStatus ? -1 : 1;
  return static_cast<int32>(!a.RoomPasswordLock.empty()) - static_cast<int32>(!b.RoomPasswordLock.empty());
}
