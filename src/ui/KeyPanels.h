#pragma once
#include "player/input/CustomInputManager.h"
#include "ui/UIControlBase.h"

class Sprite;

// For a panel in a screen: a layer of keys (see CustomInputManager) that are pressed, and the picture of such a key.
void PushKeys(const std::string& name, const CustomInputManager::Actions& actions);
void PopKeys(const std::string& name);
void ShowKey(Handle<Sprite> sprite, InputEventId id);
bool HaveOneKey(InputEventId one, InputEventId other);  // as some have on a gamepad

// The key for an event (InputEventId), on a sprite. Who plays with his fingers sees none.
class KeyCapSprite final : public Component {
 public:
  int32 event = 0, padEvent = 0;  // another one for a gamepad
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override { f("event", event)("padEvent", padEvent, Optional); }

 private:
  void ShowCap();
};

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

// The same for what an NPC says, where the key for "next" does it, too.
class NpcDrawPcPanel final : public Component {
 public:
  Handle<Sprite> KeyBoard1;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void Press();
  void SetTips();
  int64 pressed_ = -1;  // frame: a gamepad has one button for both
};

// The same for dice that have been thrown: one key takes the reward, the other throws again.
class LuckyDrawPcPanel final : public Component {
 public:
  Handle<Sprite> KeyBoard1, KeyBoard2;
  Handle<SceneObject> BtnReward, BtnRefresh;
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
