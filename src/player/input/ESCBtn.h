#pragma once
#include "engine/scene/SceneObject.h"

class Sprite;

// While the button on its object is shown, the key for "back" presses it, and a sprite beside it shows that key.
class ESCBtn final : public Component {
 public:
  Handle<Sprite> KeyBoard;
  void PushAction();
  void PopActionBtn();
  void SetTips();

  void OnEnable() override;
  void OnDisable() override { PopActionBtn(); }
  void Fields(FieldList& f) override;

 private:
  void Press();
  std::string pushKey_;  // while it has the key
};

// On the fight's menu: the same key goes on with the fight.
class ExitPcPanel final : public Component {
 public:
  Handle<SceneObject> btn_resume;
  Routine PushAction();
  void PopActionBtn();

  void OnEnable() override { pushing_ = StartRoutine(PushAction()); }
  void OnDisable() override { PopActionBtn(); }
  void Fields(FieldList& f) override;

 private:
  void Resume();
  bool isInPush = false;
  Handle<RoutineRun> pushing_;
};
