/*
 * Passes the quick-time events of an action on to the handler. Starts and resets go through
 * IsForPlayer, so that the prompts of another player's hero are held back, while those of an
 * entity that is no player, such as a monster, get through.
 */
#include "battle/action/QTEEventData.h"

#include "app/AppGlobal.h"
#include "battle/action/XoqActionEventInterface.h"
#include "battle/entity/player/EntityPlayerMain.h"

// Other players answer the prompts of their own heroes.
static bool IsForPlayer(const ActionEventDataBase& event) {
  return !event.entity.As<EntityPlayerBase>() || event.entity == AppGlobal::m_MainPlayer;
}

// Unfiltered: the check goes out for another player's hero, too.
void ActionCheckQTEAreaEventData::OnActive() { Handler().CheckQTEAreaEvent(*this); }

void ActionQuickHitQTEEventData::OnStart() {
  if (IsForPlayer(*this)) Handler().StartQuickHitQTEEvent(*this);
}
void ActionQuickHitQTEEventData::OnReset() {
  if (IsForPlayer(*this)) Handler().EndQuickHitQTEEvent();
}

void ActionSeriesHitQTEEventData::OnStart() {
  if (IsForPlayer(*this)) Handler().StartSeriesHitQTEEvent(*this);
}
void ActionSeriesHitQTEEventData::OnReset() {
  if (IsForPlayer(*this)) Handler().EndSeriesHitQTEEvent();
}

void ActionSliderQTEEventData::OnStart() {
  if (IsForPlayer(*this)) Handler().StartSliderQTEEvent(*this);
}
void ActionSliderQTEEventData::OnReset() {
  if (IsForPlayer(*this)) Handler().EndSliderQTEEvent();
}
