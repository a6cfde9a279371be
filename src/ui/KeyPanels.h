#pragma once
#include "engine/scene/Component.h"
#include "ui/UIControlBase.h"

class Sprite;

// While it is enabled, the key for "submit" presses the button on its object, and a sprite shows that key. Others do
// nothing.
class JiaohuPcPanel final : public Component {
 public:
  Handle<Sprite> KeyBoard;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void Press();
  void SetTips();
};

// The same for the panel of an NPC.
class NpcDrawPcPanel final : public Component {
 public:
  Handle<Sprite> KeyBoard1;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void SetTips();
};

// While it is enabled, as long as a dialog asks, no key does anything.
class PopDialogScreenFunc final : public UIControlBase {
 public:
  void OnEnable() override;
  void OnDisable() override;
};
