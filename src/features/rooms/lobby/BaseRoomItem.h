#pragma once
#include "engine/scene/SceneObject.h"

class Button;
class Label;
class Panel;
struct CustomRoomProperty;

// A room in the list of a lobby. Each mode fills its own rows.
class BaseRoomItem : public Component {
 public:
  void Init(Shared<CustomRoomProperty> roomProperty);  // another room
  void Init(Shared<CustomRoomProperty> roomProperty, Handle<Panel> scrollView);

  Handle<SceneObject> goLock;  // it has a password
  Handle<Label> lbRoomName, lbRoomerNum, lbRoomState;
  Handle<Button> btnJoinRoom;  // its first child is the caption
  Shared<CustomRoomProperty> roomProperty;

  float ItemHeight() const;       // of its collider
  float ItemFloorBorder() const;  // in the units of the window's parent
  float ItemCeilBorder() const;

  void Fields(FieldList& f) override;

 protected:
  virtual void BindeClick();
  virtual void InitData(const CustomRoomProperty& room) = 0;
  virtual void OnClickJoinRoom();  // or says why not
  virtual void RefreshRoomState(int32 rstate);

  void ShowState(const char* color, const char* key, bool canJoin);
  void ShowJoin(const char* obstacle);  // none: null

 private:
  Handle<Panel> scrollViewWindow;
};

// Into a room from the lobby. A trial has a lobby of its own first.
void JoinListedRoom(Shared<CustomRoomProperty> room);
