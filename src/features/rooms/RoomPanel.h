#pragma once
#include "features/friends/chat/ChatPanel.h"

struct NetworkChatMessage;

// The chat of those who share a room. Its lines are with the room's host; the game server only looks at the words.
class RoomPanel final : public ChatPanel {
 public:
  void Init(Handle<ChatSystemScreen> host) override;  // nothing outside of rooms
  void OnClose();
  void OnClickBtnChannel(Handle<SceneObject> go) override;
  void OnClickBtnSend(Handle<SceneObject> go) override;

 private:
  void InitLines();
  void Add(const NetworkChatMessage& line);
  void HandleRoomMsgTrap();
};
