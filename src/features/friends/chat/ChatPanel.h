#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "features/friends/chat/MessageList.h"

class ChatSystemScreen;
class InputField;
class Label;

// A chat: its button among the channels, its lines and a field to write in.
class ChatPanel : public Component {
 public:
  virtual void Init(Handle<ChatSystemScreen> host);  // absent for the chat with a friend
  virtual void OnClickBtnSend(Handle<SceneObject> go);
  virtual void OnClickBtnChannel(Handle<SceneObject> go);  // absent: chosen by the program, without a sound
  virtual void UpdateNewMessage(Shared<ChatMessage> message);
  void InitMessageList(const std::vector<Shared<ChatMessage>>& messages);
  void SetSelect(bool isSelected);

  int32 panelChannel = 0;  // a Proto::CS::ChannelType
  Handle<SceneObject> btnChannel, spSelect, goPanel, btnSend, btnPic;
  Handle<Label> lbChannelName;
  Handle<InputField> inputField;
  MessageList messages;
  void Fields(FieldList& f) override;

 protected:
  bool CheckInvalidation();  // the line can go out; otherwise the player is told why not
  std::string TakeInput();
  void RestoreToggles();  // the player stays where he was
  Handle<ChatSystemScreen> mControl;

 private:
  Handle<ConverseItem> selfMessageTemp, otherMessageTemp;
};
