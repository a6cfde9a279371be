#pragma once
#include <array>

#include "Forward.h"
#include "ui/Screen.h"

class SkillScreen2Control;
enum class SkillChoosePos : int32;

// The skills of the role, and their imprints.
class SkillScreen2 final : public Screen<SkillScreen2Control> {
 public:
  // The next time it opens with the imprints of this skill.
  static void SetUnLockImprintInfo(Shared<Proto::Com::SkillInfo> info);

  void OnClickSkillChoose(SkillChoosePos position);  // the carousel turns that skill to the middle
  void OnLoadSuccess() override;

 private:
  void ShowTab();
  void ShowSkills();
  void ShowCarousel();
  void OnClickClose();

  std::array<int32, 3> carousel_{};  // skills in the middle, left, right
};
