#pragma once
#include "features/rooms/lobby/BaseLobbyPanel.h"
#include "features/rooms/lobby/BaseRoomItem.h"

class InputField;
class Sprite;

// A room of any mode.
class AllRoomItem final : public BaseRoomItem {
 public:
  Handle<Sprite> spPlayModeBG;
  Handle<Label> lbMode, lbLimitLv;
  void Fields(FieldList& f) override;

 private:
  void InitData(const CustomRoomProperty& room) override;
  void SetMultiplayModeInfo(int32 mode);
};

// The rooms of all modes together.
class AllRoomLobbyPanel final : public BaseLobbyPanel {
 public:
  Handle<InputField> iptSearchRoom;  // how the names begin
  void Fields(FieldList& f) override;

 private:
  void FiltrateRoomList(const Rooms& roomInfoList) override;
  void UIBindLisenter() override;
  void OnInputValueChanged();
  void OnClickQuickEnterRoom();
};
