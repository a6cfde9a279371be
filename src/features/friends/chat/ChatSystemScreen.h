#pragma once
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/Component.h"

class ChatPanel;
class Label;
class SelectionMark;
enum class Alignment : int32;

// The server's announcement above the lines.
class SystemMessageItem final : public Component {
 public:
  void Init(const std::string& name, const std::string& context, const std::string& level, bool showTime,
            const std::string& sendTime);
  void Fields(FieldList& f) override;

 private:
  Handle<Label> PlayerName, ChatContext, lbSendTime, lbLevel;
  Alignment originalAlignment{};
  int32 ChatMaxWidth = -1;  // from there on the text wraps; below 1: never
};

// The channels of the server.
class ChatSystemScreen final : public Component {
 public:
  void Init();
  void OnClose();
  void InitSystemMessage();  // after the lists have been put in their places
  Handle<ChatPanel> GetChatPanelByChannelType(int32 channel) const;
  Handle<SelectionMark> Mark() const;

  Handle<ChatPanel> currentPanel;
  std::vector<Handle<ChatPanel>> chatPanelList;
  Handle<SystemMessageItem> SystemTopMessage;
  void Fields(FieldList& f) override;

 private:
  void HandleMessage(const Message<UIMsg>& message);
};
