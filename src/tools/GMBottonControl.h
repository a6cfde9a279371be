#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Label;
class TableLayout;

// A button that runs a set of commands for testers.
class GMBottonInfo final : public Component {
 public:
  Handle<Label> lbName;
  int32 dataId = 0;  // row of the table of buttons; 0: its click does something else
  void Init(const Data::GmButton& info);
  void onClick();
  void Fields(FieldList& f) override;
};

// All such buttons, beside the chat.
class GMBottonControl final : public Component {
 public:
  Handle<GMBottonInfo> btnTemple;  // to copy from
  Handle<TableLayout> table;
  void Init();
  Handle<GMBottonInfo> AddBtn(const std::string& name, Action<Handle<SceneObject>> eventCallback);  // at the top
  void Fields(FieldList& f) override;
};
