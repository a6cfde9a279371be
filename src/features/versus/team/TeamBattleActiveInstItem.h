#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Label;
class PositionTween;
class Sprite;
class TeamBattleSelectInstanceScreen;

// An instance of the present season, to be chosen from a list. One that isn't open counts down to its opening.
class TeamBattleActiveInstItem final : public Component {
 public:
  void Init(Shared<Proto::CS::TeamBattleInstanceInfo> instInfo, Handle<TeamBattleSelectInstanceScreen> screen);
  void SetSelect(bool isShow);
  void SetUIEffectPosition(Handle<SceneObject> uiEffect);  // which marks it
  std::string OpenTime() const;

  Shared<Proto::CS::TeamBattleInstanceInfo> instData;

  Handle<Label> lbInstanceName, lbBossName, lbOpenTime;
  Handle<Sprite> spBossHeadIcon;
  Handle<SceneObject> spBossLockMask, Lock, Select, effectRoot;
  Handle<PositionTween> tweener;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  Routine TimeCount();
  void OnClickSelect();
  Handle<TeamBattleSelectInstanceScreen> instScreen;
  Handle<RoutineRun> timeCountCoro;
};
