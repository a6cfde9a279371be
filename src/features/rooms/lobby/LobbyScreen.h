#pragma once
#include <string>
#include <vector>

#include "net/relay/RelayManager.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class BaseLobbyPanel;
class LobbyControl;
enum class MultiplayerType : int32;
struct CustomRoomProperty;

// All rooms that can be joined, a page for each mode.
class LobbyScreen final : public Screen<LobbyControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

  void RefreshRoomList();  // another search text or filter of the present page
  // For a room with a password: what to do once the right one has been given.
  void OpenPasswordPanel(Shared<CustomRoomProperty> roomProperty, Action<Handle<SceneObject>> clickJoinRoomCallback);
  static bool CheckModeLock(int32 mode);  // whether it is open to this player; 0 always is

 private:
  static constexpr int32 kAllModes = 15;
  void WatchLobby();
  void UpdateRoomInfoList(const Map<std::string, RelayRoom>& roomList);
  void UpdateRoomList();
  void TakeRooms(bool checksLocks);
  void TellIfEmpty();
  void ShowCurLobbyPanel(int32 type);
  void SelectPage(int32 page, bool isClicked);
  void PlaceSelectEffect();
  void OnClickConfig(Handle<SceneObject> go);
  void OnClickCancel();
  void OnClickClose();
  void AnchorLayout();

  std::optional<CoverTitle> title_;
  Map<std::string, RelayRoom> roomInfoDic;  // as the lobby has told last
  std::vector<Shared<CustomRoomProperty>> showRoomList;
  Handle<BaseLobbyPanel> curLobbyPanel;
  bool isFirstLoad = false;  // the lobby is watched
  bool hasHeard_ = false;    // of its rooms, or that there are none
  int32 selectType = 0;      // modes of the page, a bit each
  int32 currentPage = -1;
  Handle<SceneObject> goSelectEffect;
  Shared<CustomRoomProperty> selectRoomProperty;  // whose password is asked for
  Action<Handle<SceneObject>> onClickConfigDelegate;
};
