#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

class Label;
class RoomProperty;
class RoomScreen;

// A panel of the game hall. It remembers which one it took the place of, and brings it back when it closes.
class BaseRoomPanel : public Component {
 public:
  virtual bool isShowTittleBar() const = 0;
  virtual std::string TittleContext() const = 0;
  virtual void Open(Handle<RoomScreen> screen, Handle<BaseRoomPanel> lastPanel, Shared<RoomProperty> property);
  virtual void Show();
  virtual void BindUIListener() {}
  virtual void Hide();
  virtual void Close();
  virtual void OnClickClose(Handle<SceneObject> go);
  virtual void SetBattleMode(Handle<Label> lbBattleMode);

  Handle<BaseRoomPanel> lastPanel;
  Handle<RoomScreen> screen;
  Shared<RoomProperty> roomProperty;  // the screen's when it was opened; may be absent
};
