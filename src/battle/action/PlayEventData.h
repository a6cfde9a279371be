#pragma once
#include "battle/action/ActionEventDataBase.h"

class Routine;

class ActionPlaySoundEventData final : public ActionEventData<ActionPlaySoundEventData> {
 public:
  int32 soundID = 0;
  std::string soundName;  // instead of the id, if there is one
  std::string soundParamName;

 protected:
  void OnStart() override;
};

// An effect on a model. Whoever plays one describes it with this.
class ActionPlayEffectEventData : public ActionEventData<ActionPlayEffectEventData>,
                                  public std::enable_shared_from_this<ActionPlayEffectEventData> {
 public:
  std::string parentTransformName = "hero";  // the model, "MainCamera", or "model/node"
  std::string parentVP;
  Vector3 deltaPos;
  int32 effectID = 0;
  std::string effectName;
  Vector3 effectEluAngles;
  bool isFollowParent = false;
  float endFollowTime = 0;  // s; 0: to its end
  float effectExistTime = 1;
  bool canbeForceDestroy = true;  // ends with the action
  bool useUnscaledTime = false;
  bool showUPofUI = false;
  bool segmentEffect = false;                      // three effects, one after the other, instead of one:
  std::string startEffect, exisEffect, endEffect;  // "name,seconds"

 protected:
  void OnStart() override;
  void OnReset() override;

 private:
  static Routine PlaySegments(std::shared_ptr<ActionPlayEffectEventData> event);
  double startTime_ = 0;
};

// Only plays while the hero is not in water.
class ActionPlayEffectEventData_Water final
    : public ActionEventData<ActionPlayEffectEventData_Water, ActionPlayEffectEventData> {
 public:
  void update(float normalTime) override;
};

class ActionPlayHeroCameraEventData final : public ActionEventData<ActionPlayHeroCameraEventData> {
 public:
  std::string heroCameraName;

 protected:
  void OnStart() override;
};

NAMED_ENUM(ActionSpeedType, SELF, GLOBAL);

class ActionPlaySpeedEventData final : public ActionEventData<ActionPlaySpeedEventData> {
 public:
  ActionSpeedType speedType{};  // of the animation, or of the whole game
  float speed = 1;

 protected:
  void OnActive() override;
  void OnFinished() override;
  void OnReset() override;
};

// How far the animation moves the hero.
class ActionSetMotionScaleEventData final : public ActionEventData<ActionSetMotionScaleEventData> {
 public:
  float scale = 0;

 protected:
  void OnActive() override;
  void OnFinished() override;
  void OnReset() override;
};

// Lifts whoever acts, faster and faster or slower and slower.
class ActionMoveEventData final : public ActionEventData<ActionMoveEventData> {
 public:
  float startKeySpeed = 0, endKeySpeed = 0;  // units a second

 protected:
  void OnActive() override;
};
