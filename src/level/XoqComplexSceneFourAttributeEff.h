#pragma once
#include "level/XoqComplexBase.h"

// Fills the picture with the element that rules an instance, as soon as the combat panel is there.
class XoqComplexSceneFourAttributeEff final : public XoqComplexBase {
 public:
  void Awake() override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;

 private:
  Routine Show(bool isShown);
  Handle<RoutineRun> waitForFightCommonUI_;
};
