/*
 * Declares the calls by which an action's events reach the component that carries them out, mostly
 * with the event itself as argument. Kinds that last have several calls, such as start, update and
 * end; others, such as sounds, have just one. XoqActionEventManager::ActionEventHandler refers to
 * the component in use. The calls are pure virtual, so a component must define them all before it
 * can be created.
 */
#pragma once
#include "engine/scene/Component.h"

// Declarations are enough here, since the signatures use these types only by reference or through
// Shared; whoever implements the calls needs the full types.
class ActionAttackAreaEventData;
class ActionAttackLineData;
class ActionAttackSphereData;
class ActionCheckQTEAreaEventData;
class ActionFSMEventData;
class ActionMoveEventData;
class ActionNormalAreaEventData;
class ActionNormalEventData;
class ActionNormalOneEventData;
class ActionPlayEffectEventData;
class ActionPlayHeroCameraEventData;
class ActionPlaySoundEventData;
class ActionPlaySpeedEventData;
class ActionQuickHitQTEEventData;
class ActionSeriesHitQTEEventData;
class ActionSetMotionScaleEventData;
class ActionSliderQTEEventData;

// Whom the events of actions tell that their time has come. Resets come whether or not an event had started.
class XoqActionEventInterface : public Component {
 public:
  virtual void PlayNormalEvent(const ActionNormalEventData& data) = 0;  // in each step
  virtual void PlayNormalOneEvent(const ActionNormalOneEventData& data) = 0;
  virtual void ResetNormalOneEvent(const ActionNormalOneEventData& data) = 0;
  // Not const: the handler may write to an area's event, for instance to keep state from start to
  // end.
  virtual void StartNormalAreaEvent(ActionNormalAreaEventData& data) = 0;
  virtual void UpdateNormalAreaEvent(ActionNormalAreaEventData& data) = 0;
  virtual void EndNormalAreaEvent(ActionNormalAreaEventData& data) = 0;
  virtual void ResetNormalAreaEvent(ActionNormalAreaEventData& data) = 0;
  virtual void FSMSendMessage(const ActionFSMEventData& data) = 0;

  virtual void StartPlayAttackAreaEvent(ActionAttackAreaEventData& data) = 0;
  virtual void PlayAttackAreaEvent(ActionAttackAreaEventData& data) = 0;
  virtual void EndPlayAttackAreaEvent(ActionAttackAreaEventData& data) = 0;
  virtual void ResetPlayAttackAreaEvent(ActionAttackAreaEventData& data) = 0;
  virtual void StartAttackSphere(const ActionAttackSphereData& data) = 0;
  virtual void UpdateAttackSphere(const ActionAttackSphereData& data) = 0;
  virtual void EndAttackSphere(const ActionAttackSphereData& data) = 0;
  virtual void StartAttackLine(const ActionAttackLineData& data) = 0;
  virtual void UpdateAttackLine(const ActionAttackLineData& data) = 0;
  virtual void EndAttackLine(const ActionAttackLineData& data) = 0;

  // Shared, unlike the others, so that the handler can hold on to the event after the call.
  virtual void PlayEffectEvent(Shared<ActionPlayEffectEventData> data) = 0;
  virtual void DestroyEffect(const ActionPlayEffectEventData& data) = 0;
  virtual void PlayPlaySoundEvent(const ActionPlaySoundEventData& data) = 0;
  virtual void PlayPlayHeroCameraEvent(const ActionPlayHeroCameraEventData& data) = 0;
  virtual void PlayPlaySpeedEvent(const ActionPlaySpeedEventData& data) = 0;
  virtual void ResetSpeed(const ActionPlaySpeedEventData& data) = 0;
  virtual void SetMotionScale(const ActionSetMotionScaleEventData& data) = 0;
  virtual void ResetMotionScale(const ActionSetMotionScaleEventData& data) = 0;
  virtual void UpdateMoveEvent(const ActionMoveEventData& data) = 0;

  virtual void CheckQTEAreaEvent(const ActionCheckQTEAreaEventData& data) = 0;
  virtual void StartQuickHitQTEEvent(const ActionQuickHitQTEEventData& data) = 0;
  // Carries no event, so the handler has to know what it has started. It comes from OnReset and
  // must do no harm when nothing is running.
  virtual void EndQuickHitQTEEvent() = 0;
  virtual void StartSeriesHitQTEEvent(const ActionSeriesHitQTEEventData& data) = 0;
  virtual void EndSeriesHitQTEEvent() = 0;
  virtual void StartSliderQTEEvent(const ActionSliderQTEEventData& data) = 0;
  virtual void EndSliderQTEEvent() = 0;
};
