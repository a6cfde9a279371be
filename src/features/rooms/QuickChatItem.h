#pragma once
#include <string>

#include "engine/scene/Component.h"

class Label;

// A ready-made phrase of a chat.
class QuickChatItem final : public Component {
 public:
  void Init(const std::string& describe, Action<const std::string&> callack);  // which gets the phrase's key

  Handle<Label> lbItemDescribe;
  void Fields(FieldList& f) override { f("lbItemDescribe", lbItemDescribe); }
};
