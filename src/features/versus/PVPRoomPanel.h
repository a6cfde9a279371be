#pragma once
#include "features/rooms/hall/BaseRoomInfoPanel.h"
#include "features/rooms/hall/RoomProperty.h"

class InputField;

// Duels in the game hall.
class PVPRoomProperty final : public RoomProperty {
 public:
  PVPRoomProperty();
  int32 RoomLimitNum() const override { return 2; }
  void ChangeCreatePanelState(CreateRoomPanel& createPanel) override;
  void ChangeLobbyPanelState(LobbyPanel& lobbyPanel) override;
  void ChangeRoomItemState(RoomInfoItem&) override {}
};

// The room of a duel, or of a ranked instance, in the game hall: the player and whom he has met.
class PVPRoomPanel final : public BaseRoomInfoPanel {
 public:
  bool isShowTittleBar() const override { return true; }
  std::string TittleContext() const override;
  void Show() override;
  void BindUIListener() override;

  Handle<SceneObject> player1, player2, btnStartBattle, vs;  // seats
  Handle<RoomerInfo> player1Info, player2Info;
  Handle<InputField> levelLabel, diffLabel, rankLabel;  // of a ranked instance
  void Fields(FieldList& f) override;

 protected:
  void InitRoom() override;
  void AddRoomer(const Message<UIMsg>& message) override;
  void RemoveRoomer(const Message<UIMsg>& message) override;

 private:
  bool IsRanked() const;
  void OnClickStart();
};
