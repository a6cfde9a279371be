#pragma once
#include "lang/Abandon.h"
#include "lang/Action.h"
#include "lang/Types.h"

// How a row of a dialogue is shown.
enum class PlotType : int32 { PlotBase = 0, PlotCommon = 7, PlotPrefab = 8 };

// Plays the dialogues of the story.
class PlotManager {
 public:
  static inline bool IsPlotting = false;  // one plays now

  static void TriggerPlot(int32 id, Action<> ended = nullptr, Action<> started = nullptr) { NOT_SHOWN; }
  static void TriggerNextPlot(int32 dialog) { NOT_SHOWN; }
  static void EndPlot(PlotType type) { NOT_SHOWN; }
  static void EndPlot() { NOT_SHOWN; }
  static void ClearPlot() { NOT_SHOWN; }        // with its box
  static void ClearCommonPlot() { NOT_SHOWN; }  // only the box
};
