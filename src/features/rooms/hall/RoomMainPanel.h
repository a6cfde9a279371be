#pragma once
#include "features/rooms/hall/BaseRoomPanel.h"

// The way into a room: make one, or look for one.
class RoomMainPanel final : public BaseRoomPanel {
 public:
  bool isShowTittleBar() const override { return false; }
  std::string TittleContext() const override { return ""; }
  void Show() override;
  void Hide() override;
  void BindUIListener() override;
  void ClickCreateRoom() { OnClickCreateRoom(); }  // for other screens

  Handle<SceneObject> btnCreateRoom, btnQuickMatch, btnEnterLobby, uiMask;
  void Fields(FieldList& f) override;

 private:
  void OnClickCreateRoom();
  void OnClickEnterLobby();
};
