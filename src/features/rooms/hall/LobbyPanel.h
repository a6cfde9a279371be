#pragma once
#include <string>
#include <vector>

#include "features/rooms/hall/BaseRoomPanel.h"
#include "net/relay/RelayManager.h"

class Grid;
class InputField;
class LobbyPanel;
class Toggle;
struct CustomRoomProperty;

// A room in the hall's own lobby.
class RoomInfoItem final : public Component {
 public:
  void Init(Shared<CustomRoomProperty> property, Handle<LobbyPanel> lobby);

  Handle<SceneObject> isLock, btnJoinRoom, friendMark;  // its creator is a friend
  Handle<Label> roomName, roomNum, roomMode, levelLimit, fightForceLimit;
  Shared<CustomRoomProperty> roomProperty;
  Handle<LobbyPanel> lobby;
  void Fields(FieldList& f) override;

 private:
  void OnClickJoinRoom();
};

// Rooms of all modes in the game hall, four a page.
class LobbyPanel final : public BaseRoomPanel {
 public:
  bool isShowTittleBar() const override { return true; }
  std::string TittleContext() const override;
  void Show() override;
  void Hide() override;
  void BindUIListener() override;

  void UpdateRoomDicRuntime(const Map<std::string, RelayRoom>& roomDic);
  bool CheckRoomContains(const std::string& roomName);  // still listed; otherwise the player is told
  void OpenInputPasswordUI(Shared<CustomRoomProperty> property);
  void Join(Shared<CustomRoomProperty> room);

  Handle<RoomInfoItem> roomItemPrefab;
  Handle<Grid> roomGrid;
  Handle<SceneObject> leftArrow, rightArrow, noRooms;  // says that none is listed
  Handle<Label> lbPageNum, lbCurRoomName;
  Handle<SceneObject> iptPasswordPanel, uiMask, btnJoinRoom;
  Handle<InputField> iptPassword, iptSerachRoom;
  Handle<SceneObject> btnSerach, btnFilter, btnCloseFilterPanel, filterPanel, btnSort, btnCloseSortPanel, sortPanel;
  std::vector<Handle<Toggle>> tgFilter;     // a mode each
  std::vector<Handle<Toggle>> tgSort;       // by name, level, fight force
  std::vector<Handle<Toggle>> tgSortOrder;  // up, down
  void Fields(FieldList& f) override;

 private:
  static constexpr int32 ROOM_MAX_NUM = 4;  // a page
  void WatchLobby();
  void UpdateCurrentRoom();
  void GetRoomListBySerach();
  void RefreshRoomItemList();
  void UpdatePage();
  void RefreshRoomList();  // without a search text
  void TurnPage(int32 by);
  void OnClickJoinRoom();

  bool isShow = false;  // rooms are taken only meanwhile
  int32 startIndex = 0;
  int32 filter = 0;  // modes, a bit each
  int32 type = 0;    // a CustomRoomProperty::RoomSortType
  bool isAscending = true;
  Map<std::string, RelayRoom> roomInfonDic;
  std::vector<Shared<CustomRoomProperty>> curRoomInfoList;
  std::vector<Handle<RoomInfoItem>> roomInfoList;
  Shared<CustomRoomProperty> curRoomProperty;  // whose password is asked for
};
