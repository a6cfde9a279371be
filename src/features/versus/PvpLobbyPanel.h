#pragma once
#include "features/rooms/lobby/BaseLobbyPanel.h"
#include "features/rooms/lobby/BaseRoomItem.h"
#include "features/rooms/lobby/RoomFilter.h"

class InputField;

// A duel's room in the lobby.
class PvpRoomItem final : public BaseRoomItem {
 public:
  Handle<Label> lbInstance;  // which attributes count
  Handle<Label> lbDifficulty, lbLimitLv, lbLimitFight;
  void Fields(FieldList& f) override;

 protected:
  void InitData(const CustomRoomProperty& room) override;
  void OnClickJoinRoom(Handle<SceneObject> go) override;
};

// The lobby's page of duels.
class PvpLobbyPanel final : public BaseLobbyPanel {
 public:
  Handle<SceneObject> filtrateBar, goSearchRoot;  // one of them is seen
  Handle<SceneObject> btnSelectInstance, btnSearch, btnCancel, btnQuickEnterRoom, btnConfigFiltrate;
  Handle<InputField> iptSearchRoom;
  Handle<SceneObject> filtratePanel, goSingleFiltrate;
  Handle<Grid> singleGrid;
  Handle<RoomFiltrateItem> singleFiltrateItem;
  void Fields(FieldList& f) override;

  static bool CanQuickJoin(const CustomRoomProperty& room, int32 level, int32 fightForce);

 protected:
  void FiltrateRoomList(const Rooms& rooms) override;
  void UIBindLisenter() override;
  void QuickJoinRoom() override;

 private:
  void ShowSearch(bool on);
  void OnClickOpenFiltrate();
  void OnClickConfigFiltrate();
  RoomFilter pvpModeMap;  // by PvpAttrType
  Cells<RoomFiltrateItem> singleCacheFiltrateList;
};
