#pragma once
#include "engine/ui/EventListener.h"

class Widget;

// On or off. In a group other than 0 only one can be on.
class Toggle final : public Component, public PointerEvents {
 public:
  int32 group = 0;
  bool startsActive = false;    // comes on at its start, and says so
  bool canBeNone = false;       // a click may switch off the one that is on in its group
  Handle<Widget> activeSprite;  // seen while it is on
  Event<> onChange;
  static Handle<Toggle> current;  // the one that has just changed, while its listeners run

  bool Value() const { return value_; }
  void SetValue(bool on);
  static Handle<Toggle> ActiveOf(int32 group);

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnClick() override;
  void Fields(FieldList& f) override;

 private:
  void Change(bool on);
  void Show();
  bool value_ = false;
};
