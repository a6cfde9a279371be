#pragma once
#include "ui/Screen.h"

class ChatScreenControl;
enum class ChannelType : int32;

// The chat with its channels, private chats and buttons for testers.
class ChatScreen final : public Screen<ChatScreenControl> {
 public:
  void OnLoadSuccess() override;
  void Show();
  void UpdateRoleSearchInfo();  // whom the private chat is with
  void ChangeChannelToPrivate();
  void OnCloseBtnClick();  // fades out first

 private:
  void OnMessageChannelSelectChanged(Handle<SceneObject> toggle);
  void OnRoleSearchBtnClick();
  void BindTestButtons();
  Routine CloseChat(float seconds);
};
