#pragma once
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"

class AlphaTween;
class ChatTemplateControl;
class InputField;
class ScrollView;
class TableLayout;
enum class ChannelType : int32;
enum class MsgConst : int32;
struct ChatMessageType;

// A line of the chat whose links can be clicked.
class ChatContentFunc final : public Component {
  void Awake() override;
};

// The lines of one channel, and a field to write in.
class ChatView final : public Component {
 public:
  ChannelType CurChannel{};
  Handle<TableLayout> tableMsgBox;
  Handle<ScrollView> MsgBoxView;
  Handle<ChatTemplateControl> MsgTemplate;
  Handle<SceneObject> btnSend;
  Handle<InputField> SendInfo;
  Handle<AlphaTween> TAAfterSec;  // lets the lines fade after a while
  void UpdateChannel(ChannelType channel);

  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void OnMessage(const Message<MsgConst>& message);
  void Refresh();
  void AddMessage(const ChatMessageType& message, size_t place);
  void OnClickSend();
  Routine DelayHideTable();
  std::vector<Handle<ChatTemplateControl>> lstMessageObjList;  // rows, used again
  int64 lastSendTime = 0;                                      // ms
};
