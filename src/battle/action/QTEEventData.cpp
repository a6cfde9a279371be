#include "battle/action/QTEEventData.h"

#include "battle/action/XoqActionEventInterface.h"

void ActionCheckQTEAreaEventData::OnActive() { Handler().CheckQTEAreaEvent(*this); }

void ActionQuickHitQTEEventData::OnStart() { Handler().StartQuickHitQTEEvent(*this); }
void ActionQuickHitQTEEventData::OnReset() { Handler().EndQuickHitQTEEvent(); }

void ActionSeriesHitQTEEventData::OnStart() { Handler().StartSeriesHitQTEEvent(*this); }
void ActionSeriesHitQTEEventData::OnReset() { Handler().EndSeriesHitQTEEvent(); }

void ActionSliderQTEEventData::OnStart() { Handler().StartSliderQTEEvent(*this); }
void ActionSliderQTEEventData::OnReset() { Handler().EndSliderQTEEvent(); }
