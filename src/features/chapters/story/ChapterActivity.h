#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

// Levels that are open for a short time only, on the map of a chapter. Each widget counts down to the end.

// The mark of such a level on the map.
class ChapterActivityOpenItem final : public Component {
 public:
  Handle<SceneObject> btnEnter, LOLIcon, TOSAIcon;  // icons by the kind of level
  Handle<Label> lbLeftTime;
  void UpdateInfo(int32 id, Action<int32> enterCallback);
  void OnClickEntity() { enterCallback(activityId); }
  void Fields(FieldList& f) override;

 private:
  Routine CountDown();
  Action<int32> enterCallback;
  int32 activityId = 0;
};

// What it is, what it brings, and the way in.
class ChapterActivityInfoPanel final : public Component {
 public:
  Handle<SceneObject> btnBack, btnEnter, goTimeOver, goLOL, goTOSA;
  Handle<Label> lbLeftTime, lbName, lbDesc;
  Handle<Grid> gdItemDrop;
  void UpdateInfo(int32 id);
  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void ShowTime();
  Routine CountDown();
  void OnClickBack();
  void OnClickEnter();
  int32 activityId = 0;
  int64 endTime = 0, leftTime = 0;  // ms
};

// A window that tells that such a level has opened.
class ChpterActivityOpenControl final : public Component {
 public:
  Handle<Label> ActivityName, ActivityTime;
  Handle<SceneObject> BtnActivityEnter, BtnActivityOut;
  Handle<Sprite> SprLOL, SprTOSA;
  void Show(int32 id, int64 openTime);  // ms
  void OnEnable() override;
  void OnDisable() override { StopAllRoutines(); }
  void Fields(FieldList& f) override;

 private:
  Routine CountDown();
  int64 activityEndTime = 0, activityLeftTime = -1;  // ms; -1: over
};
