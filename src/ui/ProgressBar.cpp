/*
 * Moves a slider towards its maximum by steps, either one at a time or one per frame through
 * UpdateProgress, and writes the rounded percentage beside it.
 */
#include "ui/ProgressBar.h"

#include <cmath>

#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

void ProgressBar::Fields(FieldList& f) { f("_rect", _rect)("_progressText", _progressText); }

void ProgressBar::Clear() {
  Progress = 0;
  Maximum = 1;
  Minimum = 0;
  Step = 0.1f;
}

void ProgressBar::Start() {
  Clear();
  Show();
}

void ProgressBar::Show() {
  if (Maximum != 0) _rect->SetValue(Progress / Maximum);
}

void ProgressBar::ShowPercentage() { _progressText->SetText(std::to_string(std::lround(_rect->Value() * 100)) + "%"); }

void ProgressBar::PerformStep() {
  PerformStep(Step);
  ShowPercentage();
}

void ProgressBar::PerformStep(float ratio) {
  Progress += ratio;
  Show();
}

void ProgressBar::SetProgressText(const std::string& text) { _progressText->SetText("[i]" + text + "[/i]"); }

Routine ProgressBar::UpdateProgress(float curMaxValue) {
  // A new call first jumps to the target of the one before, so a cut-off run loses no ground:
  // after 0.3, a call with 0.6 starts from at least 0.3.
  Progress = std::max(Progress, curMaxValue_);
  curMaxValue_ = curMaxValue;
  while (Progress < curMaxValue_) {
    PerformStep();
    AWAIT(NextFrame());
  }
}
