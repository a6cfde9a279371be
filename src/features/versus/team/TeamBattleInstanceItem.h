/*
 * Declares the card: handles to its widgets, the server's record behind it and the routine that
 * counts down.
 */
#pragma once
#include "Forward.h"
#include "core/time/DateTime.h"
#include "engine/scene/Component.h"

class Button;
class Grid;
class Label;
class SceneObject;
class Sprite2D;

// The card of an instance of the story.
class TeamBattleInstanceItem final : public Component {
 public:
  void Init(Shared<Proto::CS::TeamBattleInstanceInfo> info);

  Handle<SceneObject> goInstanceInfo, goLockInstance;
  Handle<Label> lbInstanceTypeName, lbInstanceTime, lbInstanceTimeDesc, bossName;
  Handle<Sprite2D> bossDraw;
  Handle<Grid> rewardGrid;
  Handle<Button> btnSelectInstance;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  Routine InstanceTimeShow(DateTime until);
  void OnClickInstanceSelect();
  // Null until Init. The click handler dereferences it, and is bound only there.
  Shared<Proto::CS::TeamBattleInstanceInfo> data;
  // Kept so that Init can stop the clock before it starts another.
  Handle<RoutineRun> timeCoro;
};
