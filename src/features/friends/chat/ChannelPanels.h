/*
 * Specialises ChatPanel for the channels of the server: an override adds its channel's stored
 * lines, name, condition for opening or way of sending, and the rest is left to the base.
 */
#pragma once
#include "features/friends/chat/ChatPanel.h"

class WorldChatPanel final : public ChatPanel {
 public:
  void Init(Handle<ChatSystemScreen> host) override;
  void OnClickBtnSend(Handle<SceneObject> go) override;

 private:
  int32 coolDown = -1;           // s between two lines; -1: not read yet
  // A count of 0 skips the check of the bag.
  int32 price_ = 0, count_ = 0;  // item and count that a line costs
};

class GuildChatPanel final : public ChatPanel {
 public:
  void Init(Handle<ChatSystemScreen> host) override;
  void OnClickBtnChannel(Handle<SceneObject> go) override;
  void OnClickBtnSend(Handle<SceneObject> go) override;

 private:
  void ShowName();
  void Leave();
};

class CampChatPanel final : public ChatPanel {
 public:
  void Init(Handle<ChatSystemScreen> host) override;
  void OnClickBtnChannel(Handle<SceneObject> go) override;
  void OnClickBtnSend(Handle<SceneObject> go) override;

 private:
  void ShowName();
};

// Keeps the base behaviour, whose send button sends nothing.
class SystemChatPanel final : public ChatPanel {};
