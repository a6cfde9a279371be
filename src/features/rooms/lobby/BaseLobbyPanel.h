#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class BaseRoomItem;
class Panel;
struct CustomRoomProperty;

// The rooms of a mode as a long list with few rows, which go from one end to the other. Each page of the lobby has its
// own: it chooses the row, which rooms are listed in which order, and which one a quick join takes.
class BaseLobbyPanel : public Component {
 public:
  using Rooms = std::vector<Shared<CustomRoomProperty>>;

  virtual void ShowPanel(const Rooms& roomList);
  virtual void HidePanel();
  void InitRoomList(const Rooms& roomList);    // filters, sorts and begins at the top
  void UpdateRoomList(const Rooms& roomList);  // the same where the player has scrolled to

  Handle<Panel> scrollViewWindow;                        // with the scroll view that moves it
  Handle<BaseRoomItem> roomItemPrefab;                   // the row to copy
  Handle<SceneObject> btnQuickEnterRoom;                 // golden while it leads somewhere
  Rooms roomInfoList;                                    // as shown
  int32 startIndex = 0, endIndex = -1;                   // rooms in the first and in the last row
  std::vector<Handle<BaseRoomItem>> roomItemLinkedList;  // the rows, from the top

  void Fields(FieldList& f) override;

 protected:
  virtual void FiltrateRoomList(const Rooms& roomInfoList) { this->roomInfoList = roomInfoList; }
  virtual void UIBindLisenter() {}  // these two once, when it is shown first
  virtual void LobbyInit() {}
  virtual int32 Compare(const CustomRoomProperty& a, const CustomRoomProperty& b) const;  // below 0: a comes first
  virtual void QuickJoinRoom();
  Shared<CustomRoomProperty> FirstOpenRoom() const;  // that takes the player without a password

 private:
  void SetPanelBorder();
  void HideTemplateItem();
  void InitScrollView();
  void OnClipMove();

  bool isInit = false;
  float scrollCeilBorder = 0, scrollFloorBorder = 0;
  Vector2 scrollStartClipOffset;
  Vector3 scrollStartPosition;
  float clipOffset = 0;
};
