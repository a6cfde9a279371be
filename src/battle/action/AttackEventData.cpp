/*
 * Hands the phases of three kinds of attack event, area, sphere and line, to the matching calls of
 * the action event handler, along with the event itself; only the sphere works something out on
 * the way, its present radius.
 */
#include "battle/action/AttackEventData.h"

#include "battle/action/XoqActionEventInterface.h"

void ActionAttackAreaEventData::OnStart() { Handler().StartPlayAttackAreaEvent(*this); }
void ActionAttackAreaEventData::OnActive() { Handler().PlayAttackAreaEvent(*this); }
void ActionAttackAreaEventData::OnEnd() { Handler().EndPlayAttackAreaEvent(*this); }
void ActionAttackAreaEventData::OnLeft() { Handler().ResetPlayAttackAreaEvent(*this); }

void ActionAttackSphereData::OnStart() { Handler().StartAttackSphere(*this); }
void ActionAttackSphereData::OnActive() {
  const float span = endNormalTime - startNormalTime;
  // A sphere without a span would divide by zero below, so it starts and ends but gets no updates.
  if (span <= 0) return;
  // From radius 1 to 3 between 0.2 and 0.6, time 0.3 gives 1 + 0.1 * 2 / 0.4 = 1.5.
  CurrentRadius = startRadius + (CurNormalLizedTime - startNormalTime) * (endRadius - startRadius) / span;
  Handler().UpdateAttackSphere(*this);
}
void ActionAttackSphereData::OnEnd() { Handler().EndAttackSphere(*this); }

void ActionAttackLineData::OnStart() { Handler().StartAttackLine(*this); }
void ActionAttackLineData::OnActive() { Handler().UpdateAttackLine(*this); }
void ActionAttackLineData::OnEnd() { Handler().EndAttackLine(*this); }
