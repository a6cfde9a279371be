#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class SkillScreen2Control;

// The skills of the role, and their imprints.
class SkillScreen2 final : public Screen<SkillScreen2Control> {
 public:
  // The next time it opens with the imprints of this skill.
  static void SetUnLockImprintInfo(Shared<Proto::Com::SkillInfo> info);

  void OnLoadSuccess() override;

 private:
  void ShowTab();
  void ShowSkills();
  void OnClickClose();
};
