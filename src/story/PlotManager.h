#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// How a row of a dialogue is shown. PlotCommon and PlotPrefab stand in a small box over the running game, the others on
// a screen of their own.
enum class PlotType : int32 {
  PlotBase,
  PlotSelf,
  PlotChoice,
  PlotGetItem,
  PlotAside,
  PlotStory,
  PlotShowSite,
  PlotCommon,
  PlotPrefab,
  SpecialEvent,
  PlotModel
};

// Plays the dialogues of the story, row after row.
class PlotManager {
 public:
  static inline bool IsPlotting = false;        // one plays on the screen
  static inline bool IsSimplePlotting = false;  // one plays in the box
  static Ptr<Data::PlotDialog> CurPlot() { return curPlot_; }

  // Begins with a row. While another one plays nothing happens. One that has only been in the box ends without a word.
  static void TriggerPlot(int32 id, Action<> ended = nullptr, Action<> started = nullptr);
  static void TriggerNextPlot(int32 id);
  static void EndPlot(PlotType type);  // of the row with which it ends
  static void ClearPlot();             // at once and without a word
  static void ClearCommonPlot();       // the same for the box only

  static void CheckTaskCompletedDialog(int32 taskId);

 private:
  static void Finish();
  static inline Ptr<Data::PlotDialog> curPlot_;
  static inline Action<> ended_, started_;
};
