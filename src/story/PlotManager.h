#pragma once
#include <string>

#include "core/Singletons.h"

enum class PlotType : int32 { PlotBase = 0 };

// Dialogues of the story.
class PlotManager {
 public:
  static Ptr<PlotManager> Instance() { return Singleton<PlotManager>::Instance(); }
  bool IsPlotting = false;  // on the whole screen
  void EndPlot(PlotType type) { NOT_BUILT; }
};
