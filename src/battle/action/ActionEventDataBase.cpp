/*
 * Turns the progress of an action into calls of the hooks: update sets one flag as the start is
 * passed and one as the end is, and reset clears both for the next run.
 */
#include "battle/action/ActionEventDataBase.h"

#include "battle/action/XoqActionEventInterface.h"
#include "battle/action/XoqActionEventManager.h"

void ActionEventDataBase::update(float normalTime) {
  CurNormalLizedTime = normalTime;
  if (!isPlayStartNormalTime) {
    if (normalTime < startNormalTime) return;
    isPlayStartNormalTime = true;
    OnStart();
  } else if (!isPlayEndNormalTime && normalTime > endNormalTime) {
    isPlayEndNormalTime = true;
    OnEnd();
  }
  // OnStart may have called EndAtOnce, and then this same step already counts as finished, without
  // an OnEnd.
  if (isPlayEndNormalTime)
    OnFinished();
  else
    OnActive();
}

void ActionEventDataBase::reset() {
  const bool isLeft = isPlayStartNormalTime && !isPlayEndNormalTime;
  isPlayStartNormalTime = isPlayEndNormalTime = false;
  if (isLeft) OnLeft();
  OnReset();
}

XoqActionEventInterface& ActionEventDataBase::Handler() { return *XoqActionEventManager::ActionEventHandler; }
