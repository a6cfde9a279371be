#pragma once
#include "battle/flow/Pauses.h"
#include "ui/Holds.h"
#include "ui/Screen.h"
#include "ui/UIControlBase.h"

class ScenePostProcessingControl;

class TestScenceCon final : public UIControlBase {
 public:
  Handle<SceneObject> VaLa_Normal, VaLa_Ass, VaLa_Sabel, YiSiTe_Normal, YiSiTe_1, YiSiTe_2;
  Handle<SceneObject> Chaos_Normal, Chaos_1, Chaos_2;
  Handle<SceneObject> Level_diff1, Level_diff2, Level_diff3;
  Handle<SceneObject> ShowSelectPanel, HideSelectPanel, SelectPaenle;
  void Update() override;  // it goes with the combat panel
  void Fields(FieldList& f) override;
};

// Another hero or another look of the world, in the middle of a test. The fight pauses while one chooses.
class TestScencePanel final : public Screen<TestScenceCon> {
  Held<PauseBattle> battle_;
  Held<StopTime> time_;

 public:
  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // the fight goes on
  void ShowSelectPanel(bool show);
  void ChangeJob(int32 jobId, int32 jobSign);
  void ChangeWorld(int32 diff);

 private:
  void GetWorldChangeScr();
  Handle<ScenePostProcessingControl> sppc;
};

class TestOverScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> goTestOver, goNONet;
  void Fields(FieldList& f) override;
};

// The end of a test: its time is over, or there is no network.
class TestOverScreen final : public Screen<TestOverScreenControl> {
 public:
  static inline bool IsTimeOver = false;
  void OnLoadSuccess() override;
  void show(bool isOver);
};
