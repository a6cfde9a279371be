/*
 * Declares the overrides by which action events take effect in the game. They form groups by kind
 * of event: a lasting event has a start, mostly updates, and an end, and some have a reset that
 * undoes the start when the action is cut short. The class has no fields, so whatever must last
 * from one call to the next lies in the event data or in the managers.
 */
#pragma once
#include "battle/action/XoqActionEventInterface.h"

class ActionEventDataBase;

// Does what the events of actions say, for every fighter.
class ActionEventHandler final : public XoqActionEventInterface {
 public:
  void Update() override;  // emissions fly on

  void PlayNormalEvent(const ActionNormalEventData& data) override;
  void PlayNormalOneEvent(const ActionNormalOneEventData& data) override;
  void ResetNormalOneEvent(const ActionNormalOneEventData& data) override;
  void StartNormalAreaEvent(ActionNormalAreaEventData& data) override;
  void UpdateNormalAreaEvent(ActionNormalAreaEventData& data) override;
  void EndNormalAreaEvent(ActionNormalAreaEventData& data) override;
  void ResetNormalAreaEvent(ActionNormalAreaEventData& data) override;
  void FSMSendMessage(const ActionFSMEventData& data) override;

  // The data isn't const, because the start writes hitReturnTarget into it and the end or the
  // reset reads it.
  void StartPlayAttackAreaEvent(ActionAttackAreaEventData& data) override;
  void PlayAttackAreaEvent(ActionAttackAreaEventData& data) override;
  void EndPlayAttackAreaEvent(ActionAttackAreaEventData& data) override;
  // Cuts the attack short, or ends it in full if its endNormalTime is 1 or more.
  void ResetPlayAttackAreaEvent(ActionAttackAreaEventData& data) override;
  void StartAttackSphere(const ActionAttackSphereData& data) override;
  void UpdateAttackSphere(const ActionAttackSphereData& data) override;
  void EndAttackSphere(const ActionAttackSphereData& data) override;
  void StartAttackLine(const ActionAttackLineData& data) override;
  void UpdateAttackLine(const ActionAttackLineData& data) override;
  void EndAttackLine(const ActionAttackLineData& data) override;

  // Shared and not a reference: the callback of the effect keeps the data until the effect has
  // been made.
  void PlayEffectEvent(Shared<ActionPlayEffectEventData> data) override;
  void DestroyEffect(const ActionPlayEffectEventData& data) override;
  void PlayPlaySoundEvent(const ActionPlaySoundEventData& data) override;
  void PlayPlayHeroCameraEvent(const ActionPlayHeroCameraEventData& data) override;
  void PlayPlaySpeedEvent(const ActionPlaySpeedEventData& data) override;
  void ResetSpeed(const ActionPlaySpeedEventData& data) override;
  void SetMotionScale(const ActionSetMotionScaleEventData& data) override;
  void ResetMotionScale(const ActionSetMotionScaleEventData& data) override;
  // Works out the speed anew from the present time, so it has to be called in each step of the
  // span; outside the span it does nothing.
  void UpdateMoveEvent(const ActionMoveEventData& data) override;

  void CheckQTEAreaEvent(const ActionCheckQTEAreaEventData& data) override;
  void StartQuickHitQTEEvent(const ActionQuickHitQTEEventData& data) override;
  void EndQuickHitQTEEvent() override;
  void StartSeriesHitQTEEvent(const ActionSeriesHitQTEEventData& data) override;
  void EndSeriesHitQTEEvent() override;
  void StartSliderQTEEvent(const ActionSliderQTEEventData& data) override;
  void EndSliderQTEEvent() override;

 private:
  // Models that only show skills take no part in a fight.
  static bool IsInFight(const ActionEventDataBase& data);
};
