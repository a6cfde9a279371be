/*
 * Declares a chat row with two labels; Init takes the message, and Fields names the labels.
 */
#pragma once
#include "engine/scene/Component.h"

class Label;
struct NetworkChatMessage;

// A line of a room's chat.
class TeamBattleChatMessageItem final : public Component {
 public:
  void Init(const NetworkChatMessage& message);
  Handle<Label> lbName, lbMessage;
  void Fields(FieldList& f) override { f("lbName", lbName)("lbMessage", lbMessage); }
};
