#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class EntityBase;
class XoqActionEventInterface;

NAMED_ENUM(ActionEventType, NONE, PLAY_SOUND, PLAY_EFFECT, ADD_ATTACK_AREA, PLAY_SPEED, PLAY_HERO_CAMERA,
           SET_MOTION_SCALE, NORMAL_ONE, CHECK_QTE_AREA, QTE_QUICK_HIT, QTE_SERIES_HIT, QTE_SLIDER, MOVE_UP,
           FSM_MESSAGE, NORMAL_AREA, ADD_ATTACK_SPHERE, ADD_ATTACK_LINE, PLAY_EFFECT_WATER);

// What an action does at one point of its time or over a span of it. Times are shares of the action's animation.
class ActionEventDataBase {
 public:
  virtual ~ActionEventDataBase() = default;
  virtual Shared<ActionEventDataBase> Clone() const = 0;

  ActionEventType eventType{};
  float startNormalTime = 0, endNormalTime = 0;
  int32 level = 0;           // for those who edit the file
  std::string anotherParam;  // each kind has its own use for it

  Handle<EntityBase> entity;  // who acts
  Handle<SceneObject> entityGO;
  float CurNormalLizedTime = 0;

  // Goes past the start or past the end, never past both in one step.
  virtual void update(float normalTime);
  void reset();  // for the next time that the action plays

 protected:
  virtual void OnStart() {}
  virtual void OnActive() {}  // in each step from the start on
  virtual void OnEnd() {}
  virtual void OnLeft() {}      // instead, when the action is left before
  virtual void OnFinished() {}  // in each step from the end on
  virtual void OnReset() {}
  void EndAtOnce() { isPlayEndNormalTime = true; }

  static XoqActionEventInterface& Handler();

 private:
  bool isPlayStartNormalTime = false;
  bool isPlayEndNormalTime = false;
};

template <class Kind, class Base = ActionEventDataBase>
class ActionEventData : public Base {
 public:
  Shared<ActionEventDataBase> Clone() const override { return MakeShared<Kind>(static_cast<const Kind&>(*this)); }
};

using ActionEventList = std::vector<Shared<ActionEventDataBase>>;
