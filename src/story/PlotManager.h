#pragma once
#include "lang/Abandon.h"
#include "lang/Action.h"
#include "lang/Types.h"

// Plays the dialogues of the story.
class PlotManager {
 public:
  static inline bool IsPlotting = false;  // one plays now

  static void TriggerPlot(int32 id, Action<> ended = nullptr, Action<> started = nullptr) { NOT_SHOWN; }
  static void ClearPlot() { NOT_SHOWN; }        // with its box
  static void ClearCommonPlot() { NOT_SHOWN; }  // only the box
};
