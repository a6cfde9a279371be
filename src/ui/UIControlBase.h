#pragma once
#include "engine/scene/Component.h"

class Button;
class ScreenBase;
class Widget;

// The widgets of a screen, by name. Its fields are their only list.
class UIControlBase : public Component {
 public:
  Handle<ScreenBase> screenBase;
  Handle<Button> btnSystemHelper;
  std::string systemHelperStrId;  // key of the text that it shows
  Handle<Widget> fitScreenWidget, fitFullScreenWidget;

  virtual void BindControls() {}  // what can't be told by a field
  void Awake() override { BindControls(); }
  void Fields(FieldList& f) override;
};
