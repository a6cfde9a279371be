#pragma once
#include "ui/Screen.h"

class SkillTransferScreenControl;

// After the role has taken up another style of its job: what is new.
class SkillTransferScreen final : public Screen<SkillTransferScreenControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void ShowJob();
  void ShowSkills(const std::string& leaves);
  void ShowAttributes();
};
