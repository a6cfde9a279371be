#pragma once
#include "core/Singletons.h"

// How a row of a dialogue is shown.
enum class PlotType : int32 { PlotBase = 0, PlotCommon = 7, PlotPrefab = 8 };

// Dialogues of the story.
class PlotManager {
 public:
  static Ptr<PlotManager> Instance() { return Singleton<PlotManager>::Instance(); }
  bool IsPlotting = false;  // on the whole screen
  void EndPlot(PlotType type) { NOT_BUILT; }
  void TriggerNextPlot(int32 dialog) { NOT_BUILT; }
};
