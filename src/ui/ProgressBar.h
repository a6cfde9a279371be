#pragma once
#include <string>

#include "engine/scene/Component.h"

class Label;
class Slider;

// A bar with its percentage in words. It goes from 0 to its maximum.
class ProgressBar final : public Component {
 public:
  float Progress = 0;
  float Maximum = 1;
  float Minimum = 0;  // stored only
  float Step = 0.1f;

  void PerformStep();
  void PerformStep(float ratio);  // its text stays
  void SetProgressText(const std::string& text);
  Routine UpdateProgress(float curMaxValue);  // a step each frame until it is there
  void Clear();

  void Start() override;
  void Update() override { Show(); }
  void Fields(FieldList& f) override;

 private:
  void Show();
  void ShowPercentage();

  Handle<Slider> _rect;
  Handle<Label> _progressText;
  float curMaxValue_ = 0;  // where the latest UpdateProgress goes
};
