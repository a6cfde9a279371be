#pragma once
#include "core/UIMsg.h"
#include "features/rooms/hall/BaseRoomPanel.h"
#include "features/rooms/hall/RoomProperty.h"
#include "ui/Screen.h"

class RoomControl;

// The game hall of the modes for several players. Its panels take turns in front; it opens with the choice of a mode.
class RoomScreen final : public Screen<RoomControl> {
 public:
  static constexpr const char* ROOM_NET_WAITING_TAG = "RoomNetWaiting";  // while the way into a room is being made

  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;

  void SetRoomPanel(Handle<SceneObject> panel);  // to the front
  void SetRoomPanel(Handle<Component> panel) { SetRoomPanel(panel->object); }
  void SetRoomProperty(MultiplayerType mode);  // a trial leaves it as it was
  void Show(bool isShow);                      // its content; the room stays
  void ShowInvitePanel();
  void HideInvitePanel();

  Handle<BaseRoomPanel> curRoomPanel;  // in front
  Shared<RoomProperty> property;       // of the mode; absent until one has been set

 private:
  void HandleChangeRoomInfoPanel();
  void HandleReturnLastPanel();
  void ExplainOnce();
};
