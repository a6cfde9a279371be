#pragma once
#include <vector>

#include "battle/entries/ActivityYoke.h"
#include "engine/ui/Widgets.h"

// The button in a fight that uses the skills of bonds: one after the other, those that are ready first.
class YokeSkillMgr final : public Component {
 public:
  bool IsReady() { return !queue_.empty() && queue_[0].GetCD() <= 0; }

  void Start() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override { f("sprIcon", sprIcon)("Cd", Cd)("usedGrid", usedGrid)("temp", temp); }

 private:
  void SetIcon();  // of the first of them, with its uses
  void SetUseCount();
  void SetCD();
  void ShowCD();
  void OnPress(Handle<SceneObject> btn, bool pressed);
  Routine MoveWhenFree();
  void UseYokeSkill();
  void sortQueue();
  void YokeAniFinish();
  void YokeAniExit();

  Handle<Sprite> sprIcon, Cd;
  Handle<Grid> usedGrid;
  Handle<SceneObject> temp;                   // template of a mark for each use; its first child is lit
  std::vector<Handle<SceneObject>> uselist_;  // the marks
  std::vector<ActivityYoke> queue_;
  Handle<RoutineRun> waiting_;
};
