#pragma once
#include "features/rooms/lobby/BaseLobbyPanel.h"
#include "features/rooms/lobby/BaseRoomItem.h"

class InputField;
class Sprite;

// A room of any mode. Joining follows the mode's own rules.
class AllRoomItem final : public BaseRoomItem {
 public:
  Handle<Sprite> spPlayModeBG;
  Handle<Label> lbMode, lbLimitLv;
  void Fields(FieldList& f) override;

 private:
  void InitData(const CustomRoomProperty& room) override;
  void SetMultiplayModeInfo(int32 mode);
  void OnClickJoinRoom(Handle<SceneObject> go) override;
  void ClientJoinRoom(Shared<CustomRoomProperty> room) override;
};

// The rooms of all modes together.
class AllRoomLobbyPanel final : public BaseLobbyPanel {
 public:
  Handle<InputField> iptSearchRoom;  // how the names begin
  Handle<SceneObject> btnQuickEnterRoom;
  void Fields(FieldList& f) override;

 private:
  void FiltrateRoomList(const Rooms& roomInfoList) override;
  void UIBindLisenter() override;
  void QuickJoinRoom() override;
  void OnInputValueChanged();
  void OnClickQuickEnterRoom();
};

// Into a room from the lobby. A trial has a lobby of its own first.
void JoinListedRoom(Shared<CustomRoomProperty> room);
