/*
 * Each event passes itself to the shared handler at the moments of its life that concern it, and
 * the work is done there.
 */
#include "battle/action/NormalEventData.h"

#include "battle/action/XoqActionEventInterface.h"

void ActionNormalEventData::OnActive() { Handler().PlayNormalEvent(*this); }

void ActionNormalOneEventData::OnStart() { Handler().PlayNormalOneEvent(*this); }
void ActionNormalOneEventData::OnReset() { Handler().ResetNormalOneEvent(*this); }

void ActionNormalAreaEventData::OnStart() { Handler().StartNormalAreaEvent(*this); }
void ActionNormalAreaEventData::OnActive() { Handler().UpdateNormalAreaEvent(*this); }
void ActionNormalAreaEventData::OnEnd() { Handler().EndNormalAreaEvent(*this); }
// An event whose startNormalTime is 1 or more is left as it is on reset.
void ActionNormalAreaEventData::OnReset() {
  if (startNormalTime < 1) Handler().ResetNormalAreaEvent(*this);
}

void ActionFSMEventData::OnStart() {
  EndAtOnce();
  Handler().FSMSendMessage(*this);
}
