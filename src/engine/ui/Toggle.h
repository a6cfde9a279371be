#pragma once
#include "engine/ui/EventListener.h"

class Widget;

// On or off. In a group other than 0 only one can be on.
class Toggle final : public Component, public PointerEvents {
 public:
  int32 group = 0;
  bool startsActive = false;
  bool canBeNone = false;       // the group may be left without one that is on
  Handle<Widget> activeSprite;  // shown while on
  Event<> onChange;
  static Handle<Toggle> current;  // the one that has just changed, while its listeners run

  bool Value() const { return value_; }
  void SetValue(bool on);
  static Handle<Toggle> ActiveOf(int32 group);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnClick() override;
  void Fields(FieldList& f) override;

 private:
  void Put(bool on);
  bool value_ = false;
};
